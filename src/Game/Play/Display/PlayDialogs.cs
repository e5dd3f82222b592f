namespace Lanelight.Play;

/// <summary>The questions that a play may ask. Each lies on the play's own dialog layer.</summary>
static class PlayDialogs
{
    public static void ShowPause(InGameManager play, Action resume, Action retire)
    {
        var dialog = Ask(play, Word("dialog_rhythmgamePause_title", "Paused"), Word("dialog_rhythmgamePause_body", "The band waits for you."), resume, retire,
            Word("dialog_rhythmgamePause_resume", "Go on"), Word("dialog_rhythmgamePause_retire", "Leave"));
        dialog?.SetReplaceBackKeyTargetButtonFlag();
        dialog?.SetCancelButtonSeToPositive();
    }

    public static void ShowLackOfStar(InGameManager play, Action back) => DialogManager.Instance.ShowConfirmCommonDialog(play.DialogLayer,
        Word("dialog_rhythmgameGameOverLackOfStar_title", "Not enough stars"),
        Word("dialog_rhythmgameGameOverLackOfStar_message", "You don't have the stars to go on."), back,
        Word("dialog_button_ok", "OK"), dialogSize: DialogManager.eDialogSize.VerySmall);

    public static void ShowRetire(InGameManager play, Action leave, Action back) => Ask(play,
        Word("dialog_rhythmgameGameOverRetire_title", "Give up?"),
        Word("dialog_rhythmgameGameOverRetire_message", "This play won't count."), leave, back,
        Word("dialog_button_yes", "Yes"), Word("dialog_button_no", "No"));

    public static void ShowBrokenSong(InGameManager play) => DialogManager.Instance.ShowConfirmCommonDialog(play.DialogLayer,
        Word("dialog_rhythmgameBroken_title", "This song can't be played"),
        Word("dialog_rhythmgameBroken_message", "Its music or its notes are missing or damaged."), play.EscapeGame,
        Word("dialog_button_ok", "OK"), dialogSize: DialogManager.eDialogSize.VerySmall);

    static SelectableCommonDialog? Ask(InGameManager play, string title, string message, Action ok, Action cancel, string okLabel, string cancelLabel) =>
        DialogManager.Instance.ShowSelectableDialog(play.DialogLayer, title, message, ok, cancel, okLabel, cancelLabel,
            dialogSize: DialogManager.eDialogSize.VerySmall)?.Get<SelectableCommonDialog>();
}
