using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>Offers to go on from where the life ran out, and shows what that leaves of the player's stars.</summary>
public sealed class RhythmGameContinueDialog : SelectableCommonDialog, ITemplate
{
    /// <summary>Bought or given, they pay alike.</summary>
    public static long Stars => UserDataManager.Instance?.UserInfo is { } player ? (long)player.freeStar + player.paidStar : 0;

    public required Label BeforeLabel { get; init; }

    public required Label AfterLabel { get; init; }

    public static new SceneObject Template()
    {
        var message = Label("Text", Type.Body, Word("dialog_rhythmgameGameOver_message", GameDefine.CONTINUE_STAR)).Within(540, 4);
        var before = Label("Before", Type.Strong).ToTheLeft().At(-26, 0);
        var after = Label("After", Type.Strong).ToTheRight().At(26, 0);
        var stars = Group("Stars",
            Picture("Star", "icon_header_star", 44, 44).At(-120, 2), before, Label("Arrow", Type.Strong, "→"), after);
        var dialog = new RhythmGameContinueDialog { BeforeLabel = before, AfterLabel = after };
        return Window(dialog, DialogSize.M, "dialog_rhythmgameGameOver_title", Column(40, message, stars),
            "dialog_rhythmgameGameOver_continue", "dialog_rhythmgameGameOver_giveUp");
    }

    protected override void OnEnable() => (BeforeLabel.Text, AfterLabel.Text) = ($"{Stars}", $"{Stars - GameDefine.CONTINUE_STAR}");
}
