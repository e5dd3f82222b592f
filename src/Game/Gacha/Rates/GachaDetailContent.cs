/*
 * Builds a gacha's rate page at run time on one sheet inside a scroll area. Init picks the
 * rarities and their rates, then works downwards with a falling y: AddNotes and AddTotals report
 * how much room they took, and a GachaMemberRarityInfo block per rarity follows. The owner must
 * run Init to its end as a routine, since the area stays inactive until then. Init adds parts
 * without removing earlier ones, so it is meant for one run per page.
 */
using System.Collections;
using System.Globalization;
using Lanelight.Cards;
using Lanelight.Protocol;
using static Lanelight.Gacha.ScreenLayerGachaTop;

namespace Lanelight.Gacha;

/// <summary>A scrolling page of rates: the gacha's notes, the rate of each rarity, and below them the rate of every card.</summary>
public sealed class GachaDetailContent : Component
{
    internal const float Width = 800;
    const int NoteHeight = 34, TotalsLine = 30, Spacing = 20;

    readonly SceneObject sheet = Group("Sheet");
    readonly ScrollView panel;

    /// <summary>
    /// The sheet's origin lies at the upper edge of the area, half its height above the centre, so
    /// content starts at y = 0 and goes down into negative values.
    /// </summary>
    GachaDetailContent(float height) => panel = ScrollArea("Area", Width + 20, height, sheet.At(0, height / 2));

    public static GachaDetailContent Template(string name, float height)
    {
        var content = new GachaDetailContent(height);
        return Group(name, content.panel.Object.Parent!).Put(content);
    }

    /// <summary>Builds the page, one rarity in each frame, and shows it when it is whole.</summary>
    /// <param name="frameOfCommited">Whether the rates are those of the guaranteed card.</param>
    public IEnumerator Init(GachaElement gachaElement, bool frameOfCommited)
    {
        SetPanelActive(false);
        var gacha = gachaElement.master;
        var guarantee = frameOfCommited ? gacha.paymentMethods?.FirstOrDefault(method => method.GuaranteesOneCard) : null;
        // Stays 0 on the ordinary page, or when no payment method guarantees a card; then no
        // rarity is dropped for being too low.
        var least = guarantee?.GuaranteedRarity ?? 0;
        var rarities = (gacha.rates ?? [])
            .Where(row => row.rarityIndex >= least && gacha.details?.Any(card => card.rarityIndex == row.rarityIndex) == true)
            .OrderByDescending(row => row.rarityIndex)
            .Select(row => new RarityRate(row, gacha.RateOf(row.rarityIndex, least))).ToList();

        // With two notes and three totals, the totals start at -68 - 20 = -88. They are 3 * 30 +
        // 24 = 114 high, so the first block starts at -88 - (114 + 20) = -222.
        var y = AddNotes(gacha.annotation) - Spacing;
        // A rarity whose rate is 0 is left out of the totals, yet its cards are still listed
        // below.
        y -= AddTotals(rarities.FindAll(rarity => rarity.Rate > 0), y) + Spacing;
        foreach (var (row, rate) in rarities)
        {
            yield return null;
            var block = new GachaMemberRarityInfo(gacha, row, rate);
            sheet.AddChild(block.Object.At(0, y).SetLayerBelow(Object.Layer));
            y -= block.TotalContentSize;
        }
        SetPanelActive(true);
        panel.ResetPosition();
    }

    /// <summary>
    /// Switches the scroll area's root, a child of this component's object. An owner can thus show
    /// or hide the whole page, as the tabs do, without undoing the hiding during Init.
    /// </summary>
    public void SetPanelActive(bool active) => panel.Object.Parent!.Active = active;

    /// <summary>Returns where the notes end.</summary>
    float AddNotes(string? annotation)
    {
        string[] lines = annotation is { Length: > 0 } ? annotation.Split('\n') : [];
        foreach (var (i, line) in lines.Index())
            Add(Label($"label_{i}", Type.Row, line).ToTheRight().Within(Width - 16).At(8 - Width / 2, -(i + 0.5f) * NoteHeight));
        return -lines.Length * NoteHeight;
    }

    /// <summary>Returns the section's height.</summary>
    float AddTotals(List<RarityRate> rarities, float top)
    {
        var height = rarities.Count * TotalsLine + 24;
        var stars = rarities.Select(rarity => SituationUtility.GetRarityStarString(rarity.Row.rarityIndex));
        // Seven significant digits drop the noise of float arithmetic, and the invariant culture
        // fixes the dot as decimal mark.
        var rates = rarities.Select(rarity => rarity.Rate.ToString("G7", CultureInfo.InvariantCulture) + "%");
        Add(Group("TotalRate",
            Picture("Tray", "tray", Width, height),
            Label("Title", Type.Strong, Word("dialog_gachaDetail_totals")).ToTheRight().At(24 - Width / 2, 0),
            Lines("Rarities", Palette.Coral, stars).ToTheRight().At(90, 0),
            Lines("Rates", Palette.Ink, rates).ToTheLeft().At(Width / 2 - 24, 0)).At(0, top - height / 2f));
        return height;
    }

    void Add(SceneObject part) => sheet.AddChild(part.SetLayerBelow(Object.Layer));

    /// <summary>
    /// The size is 30 / 1.25 = 24, which ties the text's line pitch to the TotalsLine that the
    /// tray's height is reckoned with. Names and rates are two such labels, so both must have the
    /// same number of lines to stay level.
    /// </summary>
    static Label Lines(string name, Color color, IEnumerable<string> lines) =>
        Label(name, Type.Strong.Sized(TotalsLine / 1.25f).In(color), string.Join('\n', lines));

    /// <summary>A class, since LINQ over values would be compiled as the page opens.</summary>
    sealed record RarityRate(MasterGachaRarityRate Row, float Rate);
}
