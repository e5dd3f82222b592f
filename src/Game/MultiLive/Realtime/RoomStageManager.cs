using Lanelight.Client;
using Lanelight.MultiLive.Rooms;
using Lanelight.Protocol.Rooms;

namespace Lanelight.MultiLive;

/// <summary>The manager of a screen inside a room: it keeps the members' snapshots, and hands the room's events to the screen.</summary>
public abstract class RoomStageManager : RealTimeNetworkBase
{
    readonly Dictionary<ulong, VaskSyncMatchingUserInfo> hashMatchingPlayerInfo = [];

    public RealTimeNetworkHandler? onRelayCustomRoomPropertiesChanged { get; set; }
    public RealTimeNetworkPlayerHandler? onRelayPlayerPropertiesChanged { get; set; }
    public RealTimeNetworkPlayerHandler? onRelayPlayerDisconnected { get; set; }

    /// <summary>This client, as the master, has kicked a player, whose leaving is heard of later.</summary>
    public RealTimeNetworkPlayerHandler? onKickPlayer { get; set; }

    /// <summary>The connection broke, or this member was kicked; not called for a disconnect that was asked for.</summary>
    public RealTimeNetworkExceptionHandler? onErrorDisconected { get; set; }

    /// <summary>By user id, as of the last <see cref="UpdateMemberSyncInfo"/>.</summary>
    public IReadOnlyDictionary<ulong, VaskSyncMatchingUserInfo> HashMatchingPlayerInfo => hashMatchingPlayerInfo;

    /// <summary>The song that was drawn; none before the draw, and for an id that the tables lack.</summary>
    public MusicData? ThemeMusic => MasterMusicUtil.GetMusicData(RoomProperties.Id(Protocol.RoomKeys.KEY_THEME_MUSIC_ID));

    public void UpdateMemberSyncInfo() => VaskRelayUtil.UpdateMemberSyncInfo(this, hashMatchingPlayerInfo);

    public VaskSyncMatchingUserInfo? GetUserSyncInfo(ulong userId) => hashMatchingPlayerInfo.GetValueOrDefault(userId);

    /// <inheritdoc cref="VaskRelayUtil.UpdateRoomMemberInfo"/>
    public VaskRoomMember[]? UpdateRoomMemberInfo() => VaskRelayUtil.UpdateRoomMemberInfo(this);

    public override void OnRoomPropertiesChanged(IReadOnlyCollection<string> keys) => onRelayCustomRoomPropertiesChanged?.Invoke();

    public override void OnPlayerPropertiesChanged(RoomPlayer player, IReadOnlyCollection<string> keys) =>
        onRelayPlayerPropertiesChanged?.Invoke(player);

    public override void OnConnectionFailed(DisconnectCause cause)
    {
        base.OnConnectionFailed(cause);
        onErrorDisconected?.Invoke(errorInfo);
    }

    protected override void OnKickPlayer(RoomPlayer player) => onKickPlayer?.Invoke(player);

    protected override void onRelayPlayerDisconnectedCallback(RoomPlayer player) => onRelayPlayerDisconnected?.Invoke(player);
}
