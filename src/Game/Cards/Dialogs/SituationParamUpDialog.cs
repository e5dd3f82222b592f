/*
 * Presents a card's rise as three rows of old and new values, under a message that names the card
 * and its character. One array of parameter kinds drives everything: Template makes a pair of
 * labels and a row for each kind, and Init fills the pairs by the same index. Init reads the
 * values after the rise and works back to those before. Open plays the sound, so it comes with the
 * window and not with Init.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>Tells how an episode or a special training has raised a card. Whoever shows it names the title.</summary>
public sealed class SituationParamUpDialog : ConfirmCommonDialog, ITemplate
{
    /// <summary>
    /// The order here decides which row, which labels and which rise belong together. A change must
    /// be matched in the array of rises in Init.
    /// </summary>
    static readonly SituationParameter[] Kinds = [SituationParameter.Performance, SituationParameter.Technique, SituationParameter.Visual];

    public required Label ParamUpMessageLabel { get; init; }

    /// <summary>Performance, technique and visual, like <see cref="AfterLabels"/>.</summary>
    public required Label[] BeforeLabels { get; init; }

    public required Label[] AfterLabels { get; init; }

    public required SceneObject ThumbnailRoot { get; init; }

    public static new SceneObject Template()
    {
        var dialog = new SituationParamUpDialog
        {
            ParamUpMessageLabel = Label("Message", Type.Body).AsWritten().Within(560, 2).At(0, 92),
            BeforeLabels = [.. Kinds.Select(_ => Label("Before", Type.Row.In(Palette.Ink2)).ToTheLeft().Within(80).At(50, 0))],
            AfterLabels = [.. Kinds.Select(_ => Label("After", Type.Heading.In(Palette.Pink)).ToTheLeft().Within(96).At(188, 0))],
            ThumbnailRoot = Group("Thumbnail").At(-214, -40),
        };
        // Rows sit 52 apart, at heights 12, -40 and -92, so the middle one is level with the
        // thumbnail. The query is lazy and builds its objects when the group below spreads it,
        // which must happen just once.
        var rows = Kinds.Select((kind, i) => Group(kind.ToString(),
            Picture("Tray", "tray", 408, 46),
            Label("Name", Type.Row, Word($"band_sortingKind_param{kind}")).ToTheRight().Within(150).At(-188, 0),
            dialog.BeforeLabels[i],
            Picture("Arrow", "icon_font_triangle_pink", 20, 20).At(76, 0),
            dialog.AfterLabels[i]).At(76, 12 - 52 * i));
        var contents = Group("Contents", [dialog.ParamUpMessageLabel, dialog.ThumbnailRoot, .. rows]);
        return Window(dialog, DialogSize.M, null, contents, "dialog_button_ok");
    }

    /// <summary>Takes the card as it is stored after the rise. It may be called while the dialog waits in the queue.</summary>
    public void Init(UserSituation userSituation, uint addPerformance, uint addTechnique, uint addVisual)
    {
        uint[] rises = [addPerformance, addTechnique, addVisual];
        foreach (var (i, kind) in Kinds.Index())
        {
            // The rise is capped at the value, so the unsigned subtraction can't wrap: 5200 with a
            // rise of 150 gives 5050 before, while 100 with a rise of 150 gives 0.
            var after = SituationUtility.GetParameter(userSituation, kind);
            (BeforeLabels[i].Text, AfterLabels[i].Text) = ($"{after - Math.Min(after, rises[i]):N0}", $"{after:N0}");
        }

        // The card has to be in the master tables, as it is read without a check. A missing
        // character only leaves the name out.
        var card = DeckUtility.GetMasterSituationData(userSituation.situationId)!;
        var member = MasterDataManager.Instance.GetMasterCharacterInfo(card.characterId);
        ParamUpMessageLabel.Text = $"[{card.prefix}] {member?.characterName}{Word("dialog_episodeParamUp_description")}";

        // Nothing here removes an earlier thumbnail, so Init is meant to run once for a dialog.
        var thumbnail = ThumbnailFactory.Instantiate<CardThumbnail>(ThumbnailRoot, "Card");
        thumbnail.Setup(card.situationId, card.characterId, userSituation.illust);
        thumbnail.IsShowLevel = false;
        thumbnail.SetCardInfo(card.situationId, userSituation.trainingStatus);
        thumbnail.SetThumbnailSize(ThumbnailBase.ThumbnailSizeType.M);
        thumbnail.LoadThumbnail();
        thumbnail.DisableCollider();
    }

    public override void Open()
    {
        base.Open();
        SoundManager.Instance.PlaySEOneShot("SE_RANKUP");
    }
}
