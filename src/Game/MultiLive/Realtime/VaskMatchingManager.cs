using Lanelight.MultiLive.Rooms;
using static Lanelight.Protocol.MultiPlayState;

namespace Lanelight.MultiLive;

/// <summary>The room while its members gather. The master closes it when it is full, and opens it when a place comes free.</summary>
public sealed class VaskMatchingManager : RoomStageManager
{
    public const string PLAYER_CATEGORY_OWNER = "owner", PLAYER_CATEGORY_GUEST = "guest";
    public const float LIVE_START_KICK_SECOND = 10;
    public const int INVALID_MEMBER_INDEX = -1;

    public RealTimeNetworkPlayerHandler? onRelayPlayerConnected { get; set; }
    public RealTimeNetworkPlayerHandler? onMasterClientSwitched { get; set; }

    public static string GetPlayerCategory(bool isMasterClient) => isMasterClient ? PLAYER_CATEGORY_OWNER : PLAYER_CATEGORY_GUEST;

    public void LeaveRoom() => VaskRelayUtil.LeaveRoom(this);

    /// <summary>The master writes the party table anew; a member's display index is its place in the list.</summary>
    public VaskRoomMember[]? UpdateRoomMemberInfo(List<ulong> userDisplayOrderList) => VaskRelayUtil.WriteParty(this, userId =>
    {
        if (userDisplayOrderList.IndexOf(userId) is >= 0 and var index)
            return index;
        Log.Error($"<VaskMatchingManager.UpdateRoomMemberInfo> user display order is not exist : user id = {userId}");
        return null;
    });

    public VaskRoomMember[]? GetPartyMember() => GetRoomMemberArray();

    /// <summary>Whether any player's properties have arrived.</summary>
    public bool IsExistPlayer() => Players.Any(player => GetUserId(player) != 0);

    /// <summary>The member's slot in the party table, which is not its display index.</summary>
    public int GetPlayerIndex(ulong userId) => Array.FindIndex(GetPartyMember() ?? [], slot => !slot.IsEmpty && slot.UserId == userId);

    public void SetPlayerStateMatchingFinished() => VaskRelayUtil.AddMyMultiPlayState(this, MULTIPLAY_STATE_MATCHING_FINISHED);

    public void SetReadyCancel(bool raiseEvent) => VaskRelayUtil.SubMyMultiPlayState(this, MULTIPLAY_STATE_MATCHING_FINISHED, raiseEvent);

    public void SetLiveStartForMember()
    {
        if (!IsMaster)
            VaskRelayUtil.AddMyMultiPlayState(this, MULTIPLAY_STATE_READY_LIVE | MULTIPLAY_STATE_MATCHING_FINISHED);
    }

    public void AddStateStartLive() => VaskRelayUtil.AddMyMultiPlayState(this, MULTIPLAY_STATE_START_LIVE);

    public void SetDownloadCompleted() => VaskRelayUtil.AddMyMultiPlayState(this, MULTIPLAY_STATE_DONWLOAD_COMPLETE);

    public bool CheckAllMemberDownloadCompleted() => checkAllMemberState(0, MULTIPLAY_STATE_DONWLOAD_COMPLETE);

    /// <summary>Whether every player is at a flag or out; the master kicks others after <see cref="LIVE_START_KICK_SECOND"/>.</summary>
    public bool checkAllMemberState(float time, int state)
    {
        var late = Players.FirstOrDefault(player => !CheckMultiPlayState(GetMultiPlayState(player), state | MULTIPLAY_STATE_KICKED));
        if (late != null && time >= LIVE_START_KICK_SECOND)
            KickPlayer(late);
        return late == null;
    }

    public override void OnPlayerJoined(RoomPlayer player)
    {
        if (IsMaster && Players.Count >= MyRoom!.MaxPlayers)
            Client.SetOpen(false);
        onRelayPlayerConnected?.Invoke(player);
    }

    public override void OnMasterSwitched(RoomPlayer master) => onMasterClientSwitched?.Invoke(master);

    protected override void onRelayPlayerDisconnectedCallback(RoomPlayer player)
    {
        if (IsMaster && !CheckMultiPlayState(MyMultiPlayState, MULTIPLAY_STATE_READY_LIVE | MULTIPLAY_STATE_MATCHING_FINISHED))
            Client.SetOpen(true);
        base.onRelayPlayerDisconnectedCallback(player);
    }
}
