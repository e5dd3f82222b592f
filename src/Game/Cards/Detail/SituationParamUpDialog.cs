/*
 * Shows one card's performance, technique and visual before and after a rise, with a message and
 * the card's thumbnail. Template lays out the window from labels and rows that the dialog made as
 * its own fields. Init then fills them from the stored card: the value read is the one after the
 * rise, and the one before is computed from it. Open adds a sound to the usual opening.
 */
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>A card's three values before and after a lasting rise. Whoever shows it names the title.</summary>
public sealed class SituationParamUpDialog : ConfirmCommonDialog, ITemplate
{
    readonly Label paramUpMessageLabel = Label("Message", Type.Body).AsWritten().Within(560, 2);
    readonly SceneObject thumbnailPlace = Group("Thumbnail");
    readonly Rise performance = new("Performance", "card_performance");
    readonly Rise technique = new("Technique", "card_technique");
    readonly Rise visual = new("Visual", "card_visual");

    public static new SceneObject Template()
    {
        var dialog = new SituationParamUpDialog();
        return Window(dialog, DialogSize.M, null, Group("Contents",
            dialog.paramUpMessageLabel.At(0, 100),
            dialog.thumbnailPlace.At(-212, -30),
            Column(8, dialog.performance.Row(), dialog.technique.Row(), dialog.visual.Row()).At(76, -30)), "dialog_button_ok");
    }

    /// <summary>The player's tables must hold the rise already: the values before it are found by subtracting.</summary>
    public void Init(UserSituation userSituation, uint addPerformance, uint addTechnique, uint addVisual)
    {
        performance.Show(SituationUtility.GetParameter(userSituation, SituationParameter.Performance), addPerformance);
        technique.Show(SituationUtility.GetParameter(userSituation, SituationParameter.Technique), addTechnique);
        visual.Show(SituationUtility.GetParameter(userSituation, SituationParameter.Visual), addVisual);
        // The numbers are set by now. A card missing from the master tables leaves the message and
        // the thumbnail place empty.
        if (DeckUtility.GetMasterSituationData(userSituation.situationId) is not { } card)
            return;
        var member = MasterDataManager.Instance.GetMasterCharacterInfo(card.characterId);
        paramUpMessageLabel.Text = $"[{card.prefix}] {member?.characterName}{Word("dialog_episodeParamUp_description")}";

        var thumbnail = ThumbnailFactory.Instantiate<CardThumbnail>(thumbnailPlace, "Card");
        thumbnail.Setup(card.situationId, card.characterId, userSituation.illust, null, null);
        thumbnail.IsShowLevel = false;
        thumbnail.SetCardInfo(card.situationId, userSituation.trainingStatus);
        thumbnail.SetThumbnailSize(ThumbnailBase.ThumbnailSizeType.M);
        thumbnail.LoadThumbnail();
        // The picture is only for looking at here, so it takes no touches.
        thumbnail.DisableCollider();
    }

    public override void Open()
    {
        base.Open();
        SoundManager.Instance.PlaySEOneShot("SE_RANKUP");
    }

    /// <summary>
    /// One line of the table. Its two number labels exist from construction, so Show can write to
    /// them whenever Init runs.
    /// </summary>
    sealed class Rise(string name, string captionKey)
    {
        readonly Label before = Label("Before", Type.Row.In(Palette.Ink2)).ToTheLeft();
        readonly Label after = Label("After", Type.Heading).ToTheLeft();

        /// <summary>
        /// The numbers end at their places, 50 and 182, so they grow leftwards and the arrow at 74
        /// stays clear.
        /// </summary>
        public SceneObject Row() => Picture(name, "tray", 400, 48).Object.AddChildren(
            Label("Caption", Type.Row, Word(captionKey)).ToTheRight().Within(150).At(-182, 0),
            before.At(50, 0),
            Picture("Arrow", "thin_right", 22, 22).Tinted(Palette.Pink).At(74, 0),
            after.At(182, 0));

        /// <summary>
        /// With value 5200 and added 150 it shows 5050, then 5200 in pink. With added 0 both
        /// numbers are equal and the second keeps the ink colour. As both are unsigned, added must
        /// not exceed value.
        /// </summary>
        public void Show(uint value, uint added) =>
            (before.Text, after.Text, after.Color) = ($"{value - added}", $"{value}", added > 0 ? Palette.Pink : Palette.Ink);
    }
}
