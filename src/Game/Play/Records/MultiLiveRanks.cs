/*
 * Looks up the co-op score row and the clear rank for the play that the start data describes. Both
 * methods pick the table lookup by room type: a Normal room passes its difficulty id, a Weekly one
 * its difficulty type. A new room type needs a branch in both.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.MultiLive.VaskRoomProperties;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Play;

/// <summary>How good a score is in the co-op room that a play was started from.</summary>
public static class MultiLiveRanks
{
    public static MasterMultiLiveScore? GetMasterMultiLiveScore(this MasterDataManager master, RhythmGameStartData play)
    {
        if (play.RoomType == RoomType.Normal)
            return master.GetMasterMultiLiveScore(play.MusicId, play.MultiLiveDifficultyId, play.Difficulty);
        if (play.RoomType == RoomType.Weekly)
            return master.GetMasterMultiLiveScore(play.MusicId, play.MultiLiveDifficultyType, play.Difficulty);
        Log.Error($"GetMasterMultiLiveScore > room type is invalid : {play.RoomType}");
        return null;
    }

    /// <summary>
    /// Any other room type gives D whatever the score, and without the error that the row lookup
    /// logs.
    /// </summary>
    public static LiveClearRank GetMultiLiveClearRank(this MasterDataManager master, RhythmGameStartData play, uint score) =>
        play.RoomType switch
        {
            RoomType.Normal => master.GetMultiLiveClearRank(play.MusicId, play.MultiLiveDifficultyId, play.Difficulty, score),
            RoomType.Weekly => master.GetMultiLiveClearRank(play.MusicId, play.MultiLiveDifficultyType, play.Difficulty, score),
            _ => LiveClearRank.D,
        };
}
