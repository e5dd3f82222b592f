/*
 * Puts the play's questions to the player through DialogManager and hands the caller's actions to
 * the buttons. Pausing and giving up have two answers and go through Ask, while a lack of stars
 * and a broken song have one button and go straight to the manager. The pause dialog is also
 * rearranged once it is open: its text moves down and a card from SongSoFar takes the space above.
 */
namespace Lanelight.Play;

/// <summary>The questions that a play may ask. Each lies on the play's own dialog layer.</summary>
static class PlayDialogs
{
    /// <summary>
    /// Looked up anew at each use, and null while there is no InGameScreenManager; the dialogs are
    /// then asked for with a null layer.
    /// </summary>
    public static SceneObject? Layer => InGameScreenManager.Instance?.GetLayerObject(InGameDisplayLayerType.Layer_Dialog);

    public static void ShowPause(InGameManager play, Action resume, Action retire)
    {
        var dialog = Ask(Word("dialog_rhythmgamePause_title", "Paused"), Word("dialog_rhythmgamePause_body", "The band waits for you."), resume, retire,
            Word("dialog_rhythmgamePause_resume", "Go on"), Word("dialog_rhythmgamePause_retire", "Leave"), DialogManager.eDialogSize.Small);
        // Covers both no dialog and a dialog without a contents text. A dialog that did open then
        // keeps its plain form, without the card.
        if (dialog is not { ContentsText: { } text })
            return;
        dialog.SetReplaceBackKeyTargetButtonFlag();
        dialog.SetCancelButtonSeToPositive();
        // Y grows upwards, so this lowers the text by 76. The card is added to the text's parent,
        // not to the text, and so doesn't move down with it.
        text.Object.Y -= 76;
        text.Object.Parent!.AddChild(SongSoFar(play.MusicManager_).At(0, 68).SetLayerBelow(text.Object.Layer));
    }

    public static void ShowLackOfStar(Action back) => DialogManager.Instance.ShowConfirmCommonDialog(Layer,
        Word("dialog_rhythmgameGameOverLackOfStar_title", "Not enough stars"),
        Word("dialog_rhythmgameGameOverLackOfStar_message", "You don't have the stars to go on."), back,
        Word("dialog_button_ok", "OK"), dialogSize: DialogManager.eDialogSize.VerySmall);

    public static void ShowRetire(Action leave, Action back) => Ask(
        Word("dialog_rhythmgameGameOverRetire_title", "Give up?"),
        Word("dialog_rhythmgameGameOverRetire_message", "This play won't count."), leave, back,
        Word("dialog_button_yes", "Yes"), Word("dialog_button_no", "No"));

    public static void ShowBrokenSong(InGameManager play) => DialogManager.Instance.ShowConfirmCommonDialog(Layer,
        Word("dialog_rhythmgameBroken_title", "This song can't be played"),
        Word("dialog_rhythmgameBroken_message", "Its music or its notes are missing or damaged."), play.EscapeGame,
        Word("dialog_button_ok", "OK"), dialogSize: DialogManager.eDialogSize.VerySmall);

    static SelectableCommonDialog? Ask(string title, string message, Action ok, Action cancel, string okLabel, string cancelLabel,
        DialogManager.eDialogSize size = DialogManager.eDialogSize.VerySmall) =>
        DialogManager.Instance.ShowSelectableDialog(Layer, title, message, ok, cancel, okLabel, cancelLabel, dialogSize: size)?.Get<SelectableCommonDialog>();

    /// <summary>What is being played, and how far it has come.</summary>
    static SceneObject SongSoFar(MusicManager music)
    {
        const float Left = -116, Width = 388;
        // Fractions are cut off, not rounded: 125.9 becomes 125 and reads "2:05". Minutes run on
        // past the hour.
        static string Clock(double seconds) => $"{(int)seconds / 60}:{(int)seconds % 60:00}";

        var start = RhythmGameStartData.Instance;
        var gauge = Gauge("Progress", Width, 10).At(Left + Width / 2, -24);
        // The time is read once, while the card is built; nothing here moves the gauge afterwards.
        gauge.Init(0, (float)music.Length, (float)music.PlaybackTime);
        return Group("Song", PlayTemplates.Jacket(128).At(-208, 0),
            Label("Title", Type.Heading, start.MusicTitle).ToTheRight().Within(Width).At(Left, 40),
            Label("Chart", Type.Strong with { Color = Palette.OfDifficulty(start.Difficulty) }, $"{start.Difficulty.ToUpperInvariant()} {start.PlayLevel}").ToTheRight().At(Left, 4),
            gauge, Label("Played", Type.Caption, Clock(music.PlaybackTime)).ToTheRight().At(Left, -48),
            Label("Length", Type.Caption, Clock(music.Length)).ToTheLeft().At(Left + Width, -48));
    }
}
