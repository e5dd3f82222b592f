/*
 * Shows what an exchange would bring before the player agrees to it: the duplicates and seals in
 * total and by rarity, and the seal balance before and after. Template builds the window around
 * one dialog instance, whose labels stay without figures until Setup gets the selected cards. The
 * total and the rows all come from SealOffer.For over that same list, so they agree as long as
 * each card's rarity has a row.
 */
using Lanelight.Client;

namespace Lanelight.Cards;

/// <summary>Asks before duplicates are exchanged, with what those of each rarity bring.</summary>
public sealed class SituationExchangeConfirmDialog : SelectableCommonDialog, ITemplate
{
    /// <summary>
    /// Rows stand for rarities 4 down to 1, at heights 112, 54, -4 and -62. A fifth would land at
    /// -120, almost on the seals line at -142.
    /// </summary>
    const int Rarities = 4;

    readonly Label bodyLabel = Label("Body", Type.Body).Within(780, 2).At(0, 180);
    readonly Label beforeSealLabel = Label("Before", Type.Heading.In(Palette.Ink2)).ToTheLeft().Within(130).At(130, 0);
    readonly Label afterSealLabel = Label("After", Type.Page.In(Palette.Pink)).ToTheLeft().Within(130).At(310, 0);

    /// <summary>From the highest rarity down.</summary>
    readonly SituationExchangeToSealInfoRow[] infoRowArray =
        [.. Enumerable.Range(0, Rarities).Select(i => SituationExchangeToSealInfoRow.Template(Rarities - i).At(0, 112 - 58 * i))];

    public static new SceneObject Template()
    {
        var dialog = new SituationExchangeConfirmDialog();
        var seals = Group("Seals",
            Picture("Seal", "icon_seal", 44, 44).At(-292, 0),
            Label("Name", Type.Strong, Word("word_murvetteSeal")).ToTheRight().Within(240).At(-258, 0),
            dialog.beforeSealLabel,
            Picture("Arrow", "icon_font_triangle_pink", 20, 20).At(168, 0),
            dialog.afterSealLabel).At(0, -142);
        return Window(dialog, DialogSize.L, "dialog_waitingRoomExchangeConfirm_title",
            Group("Contents", [dialog.bodyLabel, .. dialog.infoRowArray.Select(row => row.Object), seals]), "waitingRoom_exchange");
    }

    public void Setup(IReadOnlyList<SituationData> selected)
    {
        var offer = SealOffer.For(selected);
        // Without user info the balance counts as 0, so the second figure is then the offer alone.
        var held = UserDataManager.Instance.UserInfo?.seal ?? 0;
        bodyLabel.Text = Word("dialog_waitingRoomExchangeConfirm_body", offer.Cards, offer.Seals);
        (beforeSealLabel.Text, afterSealLabel.Text) = ($"{held:N0}", $"{held + offer.Seals:N0}");
        // Rows without a matching card are set too, which clears figures from an earlier call.
        foreach (var row in infoRowArray)
            row.Setup(SealOffer.For(selected.Where(entry => entry.CharacterSituation.rarity == row.Rarity)));
    }

    protected override void OnPressOKButton() => CloseThen(onPressOK);
}

/// <summary>The duplicates of one rarity, and their seals.</summary>
public sealed class SituationExchangeToSealInfoRow : Component
{
    readonly Label situationCountLabel = Label("Cards", Type.Row).ToTheLeft().Within(180).At(130, 0);
    readonly Label sealCountLabel = Label("Seals", Type.Strong).ToTheLeft().Within(160).At(310, 0);

    public int Rarity { get; private init; }

    public static SituationExchangeToSealInfoRow Template(int rarity)
    {
        var row = new SituationExchangeToSealInfoRow { Rarity = rarity };
        // Stars run rightwards in steps of 34: rarity 3 puts them at -294, -260 and -226.
        var stars = Enumerable.Range(0, rarity).Select(i => Picture($"Star{i}", "icon_rarity_yellow", 32, 32).At(-294 + 34 * i, 0).Object);
        return Group($"Rarity{rarity}", [Picture("Tray", "tray", 668, 52), .. stars, row.situationCountLabel, row.sealCountLabel]).Put(row);
    }

    public void Setup(SealOffer offer)
    {
        (situationCountLabel.Text, sealCountLabel.Text) = (Word("word_memberUnit", offer.Cards), Word("word_murvetteUnit", offer.Seals));
        // A rarity without duplicates keeps its row, told apart only by colour and zeros.
        situationCountLabel.Color = sealCountLabel.Color = offer.Cards > 0 ? Palette.Ink : Palette.Ink3;
    }
}
