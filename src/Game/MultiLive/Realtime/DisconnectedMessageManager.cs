/*
 * Shows a single error dialog when a co-op session ends, and runs what has to follow once the
 * player confirms it. The public Show methods differ in wording, in whose disconnect they record
 * and in whether the player is then sent back to the level choice. They all end in one private
 * method, which opens the dialog and holds the follow-up steps until the confirmation. The weakly
 * held dialog and the recorded user are the state they share.
 */
using Lanelight.Home;

namespace Lanelight.MultiLive;

public enum DisconnectionUserType { None, Me, OtherUser }

/// <summary>
/// The dialogs that end the co-op road. While one is open no other opens, and none is kept from taps by a screen's cover. All but
/// <see cref="ShowDisconnectedDialog"/> lead back to the choice of a level, after the caller's action.
/// </summary>
public sealed class DisconnectedMessageManager : SingletonComponent<DisconnectedMessageManager>
{
    public const string DISCONNECTED_MESSAGE_CONTROLLER_NAME = "DisconnectedMessageManager";

    readonly WeakComponent<AbstractDialog> disconnectedErrorDialog = new();

    /// <summary>Made when it is first needed.</summary>
    public static new DisconnectedMessageManager Instance
    {
        // Hides the base property, which is asked first and read again after the object is added;
        // access through the base type skips this creation.
        get
        {
            if (!SingletonComponent<DisconnectedMessageManager>.Instance.Exists())
                Scene.Add(new SceneObject(DISCONNECTED_MESSAGE_CONTROLLER_NAME, new DisconnectedMessageManager()));
            return SingletonComponent<DisconnectedMessageManager>.Instance;
        }
    }

    public bool IsActiveDisconnectedErrorDialog => disconnectedErrorDialog.Target != null;

    /// <summary>Whose disconnect is shown.</summary>
    public DisconnectionUserType DisconnectedUser { get; private set; }

    public void DestoryDisconnectedMessageManager() => Object.DestroyNow();

    public void ShowDisconnectedDialogForBackgroundApplication() =>
        ShowToLevelSelect(DisconnectionUserType.Me, "word_error", "multiPlay_roomDisconnected_message", null);

    public void ShowDisconnectedDialogToLevelSelect(Action? onCloseErrorDialog = null) =>
        ShowToLevelSelect(DisconnectionUserType.Me, "word_error", "multiPlay_roomNetworkError_message", onCloseErrorDialog);

    /// <param name="disconnectedUserName">As <see cref="VaskSyncMatchingUserInfo.NameOf(string)"/> gives it.</param>
    public void ShowOtherUserDisconnectedDialog(string disconnectedUserName, Action? onCloseErrorDialog = null) =>
        ShowToLevelSelect(DisconnectionUserType.OtherUser, "word_error",
            Phrase.Of("multiPlay_userDisconnected_messageWithName", disconnectedUserName), onCloseErrorDialog);

    /// <summary>
    /// Running out of time is recorded as Me, like the player's own disconnect.
    /// </summary>
    public void ShowPassedLimitedTimeDialog(Action? onCloseErrorDialog = null) => ShowToLevelSelect(DisconnectionUserType.Me,
        "multiPlay_limitedTimeOverDialog_title", "multiPlay_limitedTimeOverDialog_contents", onCloseErrorDialog);

    /// <summary>The caller's action decides where to go.</summary>
    public void ShowDisconnectedDialog(Phrase title, Phrase message, Action? onCloseErrorDialog) =>
        Show(DisconnectionUserType.Me, title, message, onCloseErrorDialog, null);

    void ShowToLevelSelect(DisconnectionUserType user, Phrase title, Phrase message, Action? onCloseDialog) =>
        Show(user, title, message, onCloseDialog, BackToLevelSelect);

    /// <summary>
    /// A null leave changes no screen after the caller's action.
    /// </summary>
    void Show(DisconnectionUserType user, Phrase title, Phrase message, Action? onCloseDialog, Action? leave)
    {
        // A call that comes while a dialog is open is dropped whole: its action never runs, and
        // DisconnectedUser keeps the value of the first.
        if (IsActiveDisconnectedErrorDialog)
            return;
        var screens = ScreenManager.Instance;
        screens.EnableTapScreenForce();
        DisconnectedUser = user;
        var dialog = disconnectedErrorDialog.Target = Dialogs.Tell(title, message, Confirm, layer: DisplayLayerType.Layer_DialogTop);
        // The message can contain another player's name, so its label must not interpret the text.
        dialog.ContentsText!.AsWritten();

        void Confirm()
        {
            // The order matters: the caller's action can still read DisconnectedUser, for example
            // OtherUser after a member dropped out, while leave runs last and already finds None.
            onCloseDialog?.Invoke();
            if (screens.IsActiveScreen(MenuScreenType.MultiPlayStampSelect))
                screens.RemoveScreen(MenuScreenType.MultiPlayStampSelect);
            DisconnectedUser = DisconnectionUserType.None;
            leave?.Invoke();
        }
    }

    static void BackToLevelSelect()
    {
        ScreenManager.Instance.ChangeUIScreen(MenuScreenType.MultiPlayLiveLevelSelect, isForward: false);
        SampleMusicController.Instance.RemoveAllSoundBundle(true);
    }
}
