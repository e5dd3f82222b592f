using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.MultiLive;
using Lanelight.MultiLive.Rooms;
using Lanelight.Protocol;
using static Lanelight.Protocol.MultiPlayState;
using static Lanelight.Protocol.RoomKeys;

namespace Lanelight.Results;

/// <summary>After a co-op live: the others' stamps, and the way back to the matching when all who stay want to play once more.</summary>
partial class ScreenLayerLiveReward
{
    const int StampDepth = 10;

    ScreenLayerStampSelect stampSelect = null!;
    MatchingData? localMatchingData;
    AbstractDialog? onceMoreConfirmDialog;
    Routine? onceMoreWait;

    MultiPlayResultRelayManager Room => ResultRelayManager;

    /// <summary>A penalty bars this way into a live as it bars the entrance.</summary>
    public void onClickPlayLiveOnceMore()
    {
        if (UserDataManager.Instance.UserBadPenalty is { } penalty && penalty.penaltyDate > TimeUtility.GetNowTime())
            Dialogs.Show<PenaltyMessageDialog>().Init(penalty.penaltyDate);
        else if (!Room.IsConnectRoom)
            showMoveToHomeDisconnectedDialog();
        else
            onceMoreWait = StartRoutine(waitAllUserDecideOnceMore());
    }

    /// <summary>The stamps' button takes the corner of the boosts' label.</summary>
    void setupStamp()
    {
        localMatchingData = MatchingDataFile.ReadMatchingData();
        stampSelect = ScreenLayerStampSelect.Open(onReceiveStamp);
        LbLabelLarge.Object.X += 180;
    }

    void onReceiveStamp(SocketStampData stamp)
    {
        var sender = localMatchingData?.members?.GetValueOrDefault($"{stamp.UserId}");
        StampAreaRange.Show(stampSelect.Selector, stamp, sender?.userName ?? "", (int)(sender?.displayIndex ?? 0), StampDepth);
    }

    /// <summary>The others may take as long as they like, so the dialog's button leads on without them.</summary>
    IEnumerator waitAllUserDecideOnceMore()
    {
        onceMoreConfirmDialog = Dialogs.Show<LivePlayOnceMoreWaitDialog>(onClickCancelOnceMore);
        Room.onErrorDisconected = _ => showMoveToHomeDisconnectedDialog();
        Room.AddPlayerStatResultFinish();
        yield return Wait.Until(() => onceMoreConfirmDialog.CurrentState == AbstractDialog.DialogState.Show
            && Room.IsConnectRoom && Room.Players.All(HasDecided));
        onMoveToMatchingScreen();
    }

    /// <summary>Also true of a member who is back at the matching already, and has begun their flags anew.</summary>
    bool HasDecided(RoomPlayer player) => Room.checkPlayerState(player, MULTIPLAY_STATE_RESULT_FINISH, 0)
        || !CheckMultiPlayState(Room.GetMultiPlayState(player), MULTIPLAY_STATE_RESULT_SHOW_READY);

    void onClickCancelOnceMore()
    {
        onceMoreConfirmDialog = null;
        StopWaiting();
        OnClickNext();
    }

    void onMoveToMatchingScreen()
    {
        StopWaiting();
        MatchingDataFile.DeleteFile();
        if (Room.IsMaster)
        {
            foreach (var key in (string[])[KEY_THEME_MUSIC_ID, KEY_THEME_SELECTED_USER_ID, KEY_INGAME_RESULT_JSON])
                Room.SetRoomCustomProperty(key, "", false);
            Room.SetRoomCustomProperty(KEY_STATUS, VaskRoomProperties.Status.MATHING, true);
        }
        SoundManager.Instance.PlayBGM("before_live", 0, 0);
        Room.SetPlayerCustomProperty(Room.MyPlayer, PlayerKeys.KEY_SELECTED_MUSIC_ID, "", false);
        Room.SetMultiPlayState(MULTIPLAY_STATE_RESULT_FINISH | MULTIPLAY_STATE_LOBBY);
        ScreenLayerResultHeader.Dismiss();
        Screens.ClearScreenStack();
        Screens.ChangeUIScreen(MenuScreenType.MultiPlayMatching);
    }

    void showMoveToHomeDisconnectedDialog()
    {
        StopWaiting();
        DisconnectedMessageManager.Instance.ShowDisconnectedDialog("word_error", "multiPlay_roomNetworkError_messageToHome", moveToHome);
    }

    void moveToHome()
    {
        Room.Quit();
        ScreenLayerResultHeader.Dismiss();
        AfterLiveController.GoHome();
    }

    void StopWaiting()
    {
        onceMoreWait?.Stop();
        Room.onErrorDisconected = null;
        if (onceMoreConfirmDialog.Exists())
            onceMoreConfirmDialog.Close();
    }
}
