/*
 * Asks for consent to a purchase of boosts and shows the star balance before and after it.
 * Template builds the labels empty, and Setup has to fill them for each purchase. The dialog
 * itself spends nothing.
 */
using Lanelight.Client;

namespace Lanelight.Events;

/// <summary>Asks before stars are spent on boosts, and shows how many will be left.</summary>
public sealed class LiveBoostRecoverConfirmDialog : SelectableCommonDialog, ITemplate
{
    public required Label DescriptionLabel { get; init; }
    public required Label BeforeStarLabel { get; init; }
    public required Label AfterStarLabel { get; init; }

    public static new SceneObject Template()
    {
        var dialog = new LiveBoostRecoverConfirmDialog
        {
            DescriptionLabel = Label("Description", Type.Body).Within(540),
            BeforeStarLabel = Label("Before", Type.Page).ToTheLeft().Within(110).At(26, 0),
            AfterStarLabel = Label("After", Type.Page.In(Palette.Pink)).ToTheRight().Within(120).At(134, 0),
        };
        var contents = Column(22,
            StaminaObject.Signs(1, 84),
            dialog.DescriptionLabel,
            LiveBoostLackDialog.AmountRow("dialog_liveBoost_stars", dialog.BeforeStarLabel)
                .AddChildren(PlayerRankUpDialog.Chevrons("Chevrons").At(80, 0), dialog.AfterStarLabel));
        return Window(dialog, DialogSize.M, "dialog_liveBoostRecoverConfirm_title", contents);
    }

    /// <summary>
    /// Needs the user's data to be loaded, and a cost no higher than the stars held, because the
    /// difference is shown as it comes out. With 1,200 stars and a cost of 100, the labels read
    /// "1,200" and "1,100".
    /// </summary>
    public void Setup(uint cost, uint healAmount)
    {
        DescriptionLabel.Text = Word("dialog_liveBoostRecoverConfirm_message", cost, healAmount);
        var held = UserDataManager.Instance.UserInfo!.Stars;
        (BeforeStarLabel.Text, AfterStarLabel.Text) = ($"{held:#,##0}", $"{held - cost:#,##0}");
    }
}
