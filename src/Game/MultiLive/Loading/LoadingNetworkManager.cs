using static Lanelight.Protocol.MultiPlayState;
using static Lanelight.Protocol.RoomKeys;

namespace Lanelight.MultiLive;

/// <summary>The room while its members fetch what the live needs.</summary>
public sealed class LoadingNetworkManager : RoomStageManager
{
    /// <summary>Which live of the room this is, from 1; the master counts it up and pushes it.</summary>
    public uint LiveSequenceCount
    {
        get => (uint)Math.Max(0, RoomProperties.Int(KEY_LIVE_SEQUENCE_COUNT));
        set => SetRoomCustomProperty(KEY_LIVE_SEQUENCE_COUNT, (int)value, true);
    }

    public void EnableMultiPlayStateCreateRoomInfoFinished() =>
        VaskRelayUtil.AddMyMultiPlayState(this, MULTIPLAY_STATE_CREATE_ROOM_INFO_FINISHED);

    public void EnableMultiPlayStateDownloadComplete() => VaskRelayUtil.AddMyMultiPlayState(this, MULTIPLAY_STATE_DONWLOAD_COMPLETE);
}
