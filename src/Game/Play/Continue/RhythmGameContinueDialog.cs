using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>Offers to go on from where the life ran out, and shows what that leaves of the player's stars.</summary>
public sealed class RhythmGameContinueDialog : SelectableCommonDialog, ITemplate
{
    public required Label BeforeLabel { get; init; }

    public required Label AfterLabel { get; init; }

    /// <summary>Bought or given, they pay alike.</summary>
    public static long Stars => UserDataManager.Instance?.UserInfo is { } player ? (long)player.freeStar + player.paidStar : 0;

    public static new SceneObject Template()
    {
        var title = Label("Title", Type.Heading, Word("dialog_rhythmgameGameOver_title"));
        var message = Label("Text", Type.Body, string.Format(Word("dialog_rhythmgameGameOver_message"), GameDefine.CONTINUE_STAR)).Within(540, 4);
        var before = Label("Before", Type.Strong).ToTheLeft().At(-26, 0);
        var after = Label("After", Type.Strong).ToTheRight().At(26, 0);
        var stars = Group("Stars", Picture("Star", "icon_header_star", 44, 44).At(-120, 2), before, Label("Arrow", Type.Strong, "→"), after);
        var giveUp = Button("CancelButton", Look.Quiet, Word("dialog_rhythmgameGameOver_giveUp"));
        var goOn = Button("OkButton", Look.Primary, Word("dialog_rhythmgameGameOver_continue"));

        return Window("RhythmGameContinueDialog", DialogSize.M, title, Column(40, message, stars), giveUp, goOn)
            .Add(new RhythmGameContinueDialog { OkButton = goOn, CancelButton = giveUp, BeforeLabel = before, AfterLabel = after });
    }

    public override void InitSelectableDialog(string title, string contents, Action? onPressOK, Action? onPressCancel,
        string okButtonLabel, string cancelButtonLabel, DialogManager.eDialogSize dialogSize)
    {
        base.InitSelectableDialog(title, contents, onPressOK, onPressCancel, okButtonLabel, cancelButtonLabel, dialogSize);
        BeforeLabel.Text = $"{Stars}";
        AfterLabel.Text = $"{Stars - GameDefine.CONTINUE_STAR}";
    }
}
