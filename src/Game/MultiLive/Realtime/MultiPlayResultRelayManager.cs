using System.Collections;
using Lanelight.MultiLive.Rooms;
using static Lanelight.Protocol.MultiPlayState;

namespace Lanelight.MultiLive;

/// <summary>The room after a live, for the result screen and the reward screen.</summary>
public sealed class MultiPlayResultRelayManager : RealTimeNetworkBase
{
    public RealTimeNetworkHandler? onJoinedLobby { get; set; }
    public RealTimeNetworkHandler? onJoinedRoom { get; set; }
    public RealTimeNetworkPlayerHandler? onMasterClientSwiched { get; set; }

    /// <summary>Called for every end of the connection, also one that was asked for; not for one that the play has heard of.</summary>
    public RealTimeNetworkExceptionHandler? onErrorDisconected { get; set; }

    public NetworkRetryStatus ConnectRetryStatus { get; private set; }

    /// <summary>As <see cref="RealTimeNetworkBase.CheckAllMemberSameState"/>, for those of a live's members who are still here.</summary>
    public bool CheckMemberSameState(IEnumerable<ulong> userIds, int mState, float time) =>
        userIds.All(userId => SearchPlayer(userId) is not { } player || checkPlayerState(player, mState, time));

    /// <summary>
    /// The player wants to play once more with the same members. What the live has made of the player and their leader travels in the same
    /// push, so that everybody's next room shows it.
    /// </summary>
    public void AddPlayerStatResultFinish()
    {
        if (!IsNullPlayerCustomProperty(MyPlayer))
            VaskSyncMatchingUserInfo.Mine.Describe(MyPlayer.Properties);
        VaskRelayUtil.AddMyMultiPlayState(this, MULTIPLAY_STATE_RESULT_FINISH);
    }

    public void LeaveRoom() => VaskRelayUtil.LeaveRoom(this);

    /// <summary>Ends the connection, and takes away the stamps, the message hub and the local record of the room.</summary>
    public void Quit()
    {
        onErrorDisconected = null;
        ScreenLayerStampSelect.Remove();
        MultiPlayMenuSocketManager.Find()?.Object.Destroy();
        MatchingDataFile.DeleteFile();
        DisconnectRelay(true);
    }

    public void ConnectLobby()
    {
        ConnectRetryStatus = NetworkRetryStatus.NONE;
        ConnectRelay();
    }

    public IEnumerator retryConnect(float wait_time)
    {
        ConnectRetryStatus = NetworkRetryStatus.DOING;
        yield return Wait.Seconds(wait_time);
        ConnectLobby();
        ConnectRetryStatus = NetworkRetryStatus.WAIT_RESPONSE;
    }

    public override void OnJoinedLobby()
    {
        ConnectRetryStatus = NetworkRetryStatus.FINISHED;
        SetMultiPlayState(MULTIPLAY_STATE_LOBBY);
        onJoinedLobby?.Invoke();
    }

    public override void OnJoinedRoom()
    {
        SetMultiPlayState(MULTIPLAY_STATE_MATCHING);
        onJoinedRoom?.Invoke();
    }

    public override void OnMasterSwitched(RoomPlayer master) => onMasterClientSwiched?.Invoke(master);

    public override void OnDisconnected() => onErrorDisconected?.Invoke(errorInfo);
}
