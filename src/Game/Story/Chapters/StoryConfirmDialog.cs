/*
 * Asks how to read a story chapter: with voices, without them, or not now. The owner hands over
 * both play actions with RegisterVoicePlayHandler and fills the note with SetupStory. A press on
 * either play button goes through CloseThen with the action kept for it. At the tutorial's
 * "confirm" step SetupStory also takes the cancel button away and moves the tutorial on.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Tutorial;

namespace Lanelight.Story;

/// <summary>Asks whether to read a chapter with voices, without them, or not now.</summary>
public sealed class StoryConfirmDialog : SelectableCommonDialog, ITemplate
{
    static readonly DialogSize Size = new(820, 320);

    readonly Label note = Label("Note", Type.Body).Within(720, 2);
    Action? onClickVoicePlay;
    Action? onClickNoVoicePlay;

    public static new SceneObject Template()
    {
        var dialog = new StoryConfirmDialog();
        var silent = Button("WithoutVoice", Look.Second, Word("story_readWithoutVoice")).Calls(dialog.OnPressNoVoicePlayButton);
        dialog.OkButtonLabel!.Text = Word("story_readWithVoice");
        return Window(dialog, Size, "dialog_storyConfirm_title", dialog.note, [dialog.CancelButton, silent, dialog.OkButton]);
    }

    /// <summary>The window keeps its size, which three buttons need.</summary>
    public override void InitSelectableDialog(string title, string contents, Action? onPressOK, Action? onPressCancel,
        string okButtonLabel, string cancelButtonLabel, DialogManager.eDialogSize dialogSize) =>
        base.InitSelectableDialog(title, contents, onPressOK, onPressCancel, okButtonLabel, cancelButtonLabel,
            DialogManager.eDialogSize.Default);

    /// <summary>
    /// Replaces both actions together, so a null clears the one kept from an earlier use.
    /// </summary>
    public void RegisterVoicePlayHandler(Action? onClickVoicePlay, Action? onClickNoVoicePlay) =>
        (this.onClickVoicePlay, this.onClickNoVoicePlay) = (onClickVoicePlay, onClickNoVoicePlay);

    /// <summary>Names the chapter, or says that its voices are still to come. In the tutorial the player can only read.</summary>
    public void SetupStory(string title)
    {
        // The chapter title appears only once the additional voices are downloaded; until then the
        // note about them takes its place.
        note.Text = ClientConfig.IsAdditionalVoiceDL ? title : Word("story_voiceNote");
        var tutorial = TutorialManager.Instance;
        if (!tutorial.IsAtStoryStep("confirm"))
            return;
        // The collider goes first, so that cancel cannot be pressed in the 0.1 seconds before the
        // routine disables the button itself.
        CancelButton.Get<BoxCollider>()!.Enabled = false;
        StartRoutine(delayCancelDisable(0.1f));
        tutorial.DestoryUIHighlightArrow();
        tutorial.Next();
    }

    public void OnPressNoVoicePlayButton() => CloseThen(onClickNoVoicePlay);

    protected override void OnPressOKButton() => CloseThen(onClickVoicePlay);

    IEnumerator delayCancelDisable(float seconds)
    {
        yield return Wait.Seconds(seconds);
        CancelButton.Enabled = false;
    }
}
