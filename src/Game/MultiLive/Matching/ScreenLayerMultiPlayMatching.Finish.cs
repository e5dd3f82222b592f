using System.Collections;
using Lanelight.Content;
using Lanelight.MultiLive.Rooms;
using Lanelight.Protocol;
using static Lanelight.MultiLive.VaskRoomProperties;
using static Lanelight.Protocol.MultiPlayState;
using static Lanelight.Protocol.RoomKeys;

namespace Lanelight.MultiLive;

/// <summary>The end of matching: the master closes the room and says so each second, until every member has answered.</summary>
partial class ScreenLayerMultiPlayMatching
{
    const float MATCHING_FINISH_SEND_INTERVAL = 1;

    /// <summary>Whether the own flag word has been replaced; an answer given before that would be wiped.</summary>
    bool hasArrived;
    bool isFinishing;

    public void OnClickStartNow() => FinishMatching();

    /// <summary>Whether a player's word is this round's: one who comes from a live still carries all of that round's flags.</summary>
    bool HasArrived(RoomPlayer player) => matchingManager.GetMultiPlayState(player) == MULTIPLAY_STATE_MATCHING;

    void onReceiveMatchingFinish(SocketMatchingFinishData message)
    {
        if (!matchingManager.IsMaster)
            FinishMatching();
    }

    void FinishMatching()
    {
        if (isFinishing || !hasArrived)
            return;
        isFinishing = true;
        if (matchingManager.IsMaster)
            Screens.DisableTapScreen(this);
        Screens.DisableHeaderButton();
        CloseDegreeDialog();
        setupStartNowButton();
        matchingManager.SetPlayerStateMatchingFinished();
        if (matchingManager.IsMaster)
            CloseRoom();
        StartRoutine(waitAllUserMatchingFinished());
    }

    /// <summary>A private room stays listed, so that a friend who comes late hears that it has begun.</summary>
    void CloseRoom()
    {
        matchingManager.UpdateMemberSyncInfo();
        var members = matchingManager.HashMatchingPlayerInfo.Values.ToDictionary(member => member.userId, member => member.userName);
        matchingManager.SetRoomCustomProperty(KEY_MATCHING_USER_MAP, members, false);
        matchingManager.SetRoomCustomProperty(KEY_STATUS, Status.END_MATCHING, true);
        matchingManager.Client.SetOpen(false);
        matchingManager.Client.SetVisible(IsPrivate);
        StartRoutine(sendMatchingFinish());
    }

    IEnumerator sendMatchingFinish()
    {
        while (matchingManager.IsConnectRoom && !matchingManager.CheckAllMemberSameState(MULTIPLAY_STATE_MATCHING_FINISHED, 0))
        {
            socketManager.SendMatchingFinish();
            yield return Wait.Seconds(MATCHING_FINISH_SEND_INTERVAL);
        }
    }

    IEnumerator waitAllUserMatchingFinished()
    {
        yield return matchingManager.WaitForAll(MULTIPLAY_STATE_MATCHING_FINISHED);
        if (Disconnects.IsActiveDisconnectedErrorDialog)
            yield break;
        messagePlateController.ShowMessage();
        SoundManager.Instance.PlaySEOneShot("SE_UI_MEMBERS");
    }

    void changeMusicSelectScreen()
    {
        if (matchingManager.IsConnectRoom && ScreenLayerState == State.Playing && !Disconnects.IsActiveDisconnectedErrorDialog)
            Screens.ChangeUIScreen(MenuScreenType.MultiPlayMusicSelect);
    }
}
