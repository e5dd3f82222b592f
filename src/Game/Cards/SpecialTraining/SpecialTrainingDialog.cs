/*
 * Repeats the card's offer in a window and lets OK through only if the materials suffice. Template
 * builds the window and Setup, called once after it is shown, fills it. Pressing OK closes the
 * window and hands on to the callback that was given when it was opened.
 */
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>Asks before a special training. Without all the materials it can only be cancelled.</summary>
public sealed class SpecialTrainingDialog : SelectableCommonDialog, ITemplate
{
    readonly Label messageLabel = Label("Message", Type.Body).AsWritten().Within(800);
    /// <summary>
    /// Three materials stand at -146, 0 and 146, centred; their height, 56 - 176 = -120, is that of
    /// the tray.
    /// </summary>
    readonly SpecialTrainingOffer offer = SpecialTrainingOffer.Template(-146, -176, 146);
    readonly Label noteLabel = Label("Note", Type.Strong.In(Palette.Pink)).Within(500);

    public static new SceneObject Template()
    {
        var dialog = new SpecialTrainingDialog();
        var contents = Group("Contents",
            dialog.messageLabel.At(0, 164),
            Picture("Tray", "tray", 500, 120).At(0, -120),
            dialog.offer.At(0, 56),
            dialog.noteLabel.At(0, -34));
        return Window(dialog, DialogSize.L, "specialTraining_title", contents, "specialTraining_start");
    }

    public void Setup(UserSituation userSituation)
    {
        var card = DeckUtility.GetMasterSituationData(userSituation.situationId)!;
        var member = MasterDataManager.Instance.GetMasterCharacterInfo(card.characterId);
        messageLabel.Text = Word("dialog_specialTraining_message", card.prefix, member?.characterName);
        // Show both draws the offer and gives the verdict. It has to come before the note, which
        // reads the button's state to choose between the new level limit and the warning.
        OkButton.Enabled = offer.Show(userSituation);
        noteLabel.Text = OkButton.Enabled ? SpecialTrainingOffer.LevelLimitText(card) : Word("specialTraining_lacking");
    }

    protected override void OnPressOKButton() => CloseThen(onPressOK);
}
