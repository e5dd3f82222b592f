using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.MultiLive.VaskRoomProperties;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Play;

/// <summary>How good a score is in the co-op room that a play was started from, for as many players as it began with.</summary>
public static class MultiLiveRanks
{
    public static MasterMultiLiveScore? GetMasterMultiLiveScore(this MasterDataManager master, RhythmGameStartData play)
    {
        if (!Enum.IsDefined(play.RoomType))
            Log.Error($"GetMasterMultiLiveScore > room type is invalid : {play.RoomType}");
        return Find(master, play);
    }

    public static LiveClearRank GetMultiLiveClearRank(this MasterDataManager master, RhythmGameStartData play, uint score) =>
        Find(master, play)?.RankOf(score) ?? LiveClearRank.D;

    static MasterMultiLiveScore? Find(MasterDataManager master, RhythmGameStartData play) => (play.RoomType switch
    {
        RoomType.Normal => master.GetMasterMultiLiveScore(play.MusicId, play.MultiLiveDifficultyId, play.Difficulty),
        RoomType.Weekly => master.GetMasterMultiLiveScore(play.MusicId, play.MultiLiveDifficultyType, play.Difficulty),
        _ => null,
    })?.For(play.TeamSize);
}
