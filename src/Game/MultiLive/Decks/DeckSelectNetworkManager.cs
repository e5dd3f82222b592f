using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.MultiLive.VaskRoomProperties;
using static Lanelight.Protocol.MultiPlayState;
using static Lanelight.Protocol.RoomKeys;

namespace Lanelight.MultiLive;

/// <summary>The room while its members get ready.</summary>
public sealed class DeckSelectNetworkManager : RoomStageManager
{
    /// <summary>The difficulty and the flag travel in one push, so that nobody sees the one without the other.</summary>
    public void EnableMultiPlayStateReadyLive(DifficultyType difficulty)
    {
        SetPlayerCustomProperty(MyPlayer, PlayerKeys.KEY_MUSIC_DIFFICULTY, difficulty, false);
        VaskRelayUtil.AddMyMultiPlayState(this, MULTIPLAY_STATE_READY_LIVE);
    }

    public void DisableMultiPlayStateReadyLive() => VaskRelayUtil.SubMyMultiPlayState(this, MULTIPLAY_STATE_READY_LIVE);

    public void EnableMultiPlayStateStartLive() => VaskRelayUtil.AddMyMultiPlayState(this, MULTIPLAY_STATE_START_LIVE);

    /// <summary>The master closes the room.</summary>
    public void SetRoomSettingForLiveStart()
    {
        if (!IsMaster)
            return;
        SetRoomCustomProperty(KEY_STATUS, Status.END_MATCHING, true);
        Client.SetOpen(false);
    }

    /// <summary>The scores of the ranks for the room's song and level; none for a level that the tables lack.</summary>
    public MasterMultiLiveScore? getMultiLiveScore(DifficultyType difficulty)
    {
        var (master, room, song) = (MasterDataManager.Instance, RoomProperties, RoomProperties.Id(KEY_THEME_MUSIC_ID));
        return (RoomType)room.Int(KEY_ROOM_TYPE) switch
        {
            RoomType.Normal => master.GetMasterMultiLiveScore(song, room.Id(KEY_LIVE_DIFFICULTY_ID), $"{difficulty}"),
            RoomType.Weekly => master.GetMasterMultiLiveScore(song, room.Text(KEY_LIVE_DIFFICULTY_TYPE), $"{difficulty}"),
            _ => null,
        };
    }
}
