/*
 * Builds one row of the list and fills it from a card. Template lays out the parts; Setup then
 * writes the texts, lets the offer draw both thumbnails and the materials, and wires up the taps.
 * Setup belongs to a fresh row and runs once, because the offer adds new material thumbnails each
 * time it is shown.
 */
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>A card before and after its special training, with the materials. The dialog checks whether they suffice.</summary>
public sealed class SpecialTrainingCell : Component, ITemplate
{
    public const float Width = 1226, Height = 160;

    /// <summary>
    /// The offer stands at -438 in the row, so the first material lands at 530 - 438 = 92 and the
    /// next ones at 218 and 344, left of the button.
    /// </summary>
    readonly SpecialTrainingOffer offer = SpecialTrainingOffer.Template(530, 0, 126);
    readonly Label prefixLabel = Label("Prefix", Type.Caption).ToTheRight().Within(280);
    readonly Label nameLabel = Label("Name", Type.Heading).ToTheRight().Within(280);
    readonly Label limitLabel = Label("Limit", Type.Strong.Sized(18).In(Palette.Pink)).ToTheRight().Within(280);
    readonly VaskUIButton button = Button("TrainButton", Look.Primary, Word("specialTraining_start"), 176);

    public static SceneObject Template()
    {
        var cell = new SpecialTrainingCell();
        return Group(nameof(SpecialTrainingCell),
            Picture("Tray", "tray", Width, Height),
            cell.offer.At(-438, 0),
            cell.prefixLabel.At(-258, 36),
            cell.nameLabel.At(-258, 6),
            cell.limitLabel.At(-258, -32),
            cell.button.At(503, 2)).Add(cell);
    }

    /// <param name="onTapCard">Called for taps and long presses alike.</param>
    public void Setup(UserSituation userSituation, Action<CardThumbnail> onTapCard, Action<UserSituation> onClickSpecialTraining)
    {
        var card = DeckUtility.GetMasterSituationData(userSituation.situationId)!;
        prefixLabel.Text = card.prefix ?? "";
        nameLabel.Text = MasterDataManager.Instance.GetMasterCharacterInfo(card.characterId)?.characterName ?? "";
        limitLabel.Text = SpecialTrainingOffer.LevelLimitText(card);
        // Lacking materials only change the look here; the press is still passed on, and the
        // dialog then tells what is missing.
        button.Look = offer.Show(userSituation) ? Look.Primary : Look.Quiet;
        offer.Before.RegisterClickCallback(onTapCard, onTapCard);
        offer.Before.EnableCollider();
        offer.Before.AddDragScrollView();
        // The scroll view is searched for above this row, so the row must already hang in the list
        // when Setup runs.
        button.Calls(() => onClickSpecialTraining(userSituation)).Object.Add(new DragToScroll { View = Object.GetAbove<ScrollView>() });
    }
}
