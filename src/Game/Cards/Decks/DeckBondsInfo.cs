/*
 * Sums up a deck's bonds on a small plate and leads to the full list. SetupBondsLabel keeps the
 * deck and fills the texts, but leaves the button alone; UpdateMoreInfoButtonState then judges by
 * those texts, so it has to be called afterwards. A press hands the kept deck to DeckBondsDialog,
 * whose list works out the effects again with the same EffectsOf.
 */
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>A small plate with the names of the bonds that act in a deck, their count, and a button that opens all of them.</summary>
public sealed class DeckBondsInfo : Component
{
    const float Width = 200;

    UserDeck? currentDeck;

    public required Label[] BondsLabelArray { get; init; }

    public required VaskUIButton MoreInfoButton { get; init; }

    public required Label CountLabel { get; init; }

    /// <summary>Stands in place of the names while there are none.</summary>
    public required Label NoneLabel { get; init; }

    /// <summary>The plate, 200 by 150, around its object's place.</summary>
    public static DeckBondsInfo Template()
    {
        const float Left = 16 - Width / 2;
        // The four lines lie at 11, -11, -33 and -55, and the label for no bonds at -22, the
        // middle between them.
        var info = new DeckBondsInfo
        {
            BondsLabelArray = [.. Enumerable.Range(0, 4).Select(line =>
                Label($"Line{line}", Type.Caption.In(Palette.Ink)).ToTheRight().Within(Width - 32).At(Left, 11 - 22 * line))],
            MoreInfoButton = RoundButton("MoreButton", "thin_info").At(Width / 2 - 32, 46),
            CountLabel = Label("Number", Type.Strong.Sized(16).In(Palette.Paper)),
            NoneLabel = Label("None", Type.Caption.In(Palette.Ink3), Word("deck_bonds_none")).Within(Width - 32, 3).At(0, -22),
        };
        info.MoreInfoButton.Object.Sized(0.82f);
        return Group("Bonds",
        [
            Picture("Plate", "plate", Width, 150),
            Label("Name", Type.Strong.In(Palette.Ink2), Word("deck_bonds")).ToTheRight().Within(70).At(Left, 46),
            Group("Count", Picture("Disc", "pill", 28, 28).Tinted(Palette.Pink), info.CountLabel).At(0, 46),
            info.MoreInfoButton.Calls(info.OnPressMoreBondsInfoButton),
            info.NoneLabel,
            .. info.BondsLabelArray.Select(line => line.Object),
        ]).Put(info);
    }

    /// <summary>The effects that the server found for a deck, in its order.</summary>
    public static List<MasterBondsEffect> EffectsOf(UserDeck? deck) =>
        [.. (deck?.bondsEffectIds ?? []).Select(MasterDataManager.Instance.GetMasterBondsEffect).OfType<MasterBondsEffect>()];

    public void SetupBondsLabel(UserDeck? userDeck)
    {
        currentDeck = userDeck;
        var effects = EffectsOf(userDeck);
        (CountLabel.Text, NoneLabel.Object.Active) = ($"{effects.Count}", effects.Count == 0);
        // The count covers all effects, the lines only the first four: six effects show four names
        // and a 6. Lines left over are emptied, so that no name stays from the deck before.
        foreach (var (i, line) in BondsLabelArray.Index())
            line.Text = i < effects.Count ? $"◆ {effects[i].bondsEffectName}" : "";
    }

    /// <summary>
    /// A filled line has at least its mark in front, so even an effect without a name counts as one
    /// to show.
    /// </summary>
    public void UpdateMoreInfoButtonState() => OfferMore(BondsLabelArray.Any(line => line.Text != ""));

    public void DisableMoreInfoButton() => OfferMore(false);

    public void OnPressMoreBondsInfoButton() => Dialogs.Show<DeckBondsDialog>().List.Init(currentDeck);

    /// <summary>
    /// The label's parent is the group that also holds the disc, so number and disc vanish
    /// together, while the button is only disabled.
    /// </summary>
    void OfferMore(bool isOffered) => MoreInfoButton.Enabled = CountLabel.Object.Parent!.Active = isOffered;
}
