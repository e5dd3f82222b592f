/*
 * Fills a scrolling list with a shop's offers, a few cells at a time. Both LoadData overloads hand
 * Fill a delegate that shows one offer, and Fill runs a routine that calls it for the offers in
 * turn. Cell finds or makes the cell named after an offer's index. Starting a fill stops the one
 * before it, and so does Initialize, which also deletes the cells.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>A shop's offers, in the server's order. Loading them again refills the cells, so the scroll position stays.</summary>
public sealed class AreaShopGridController : Component
{
    const float Height = 584, Spacing = 10;
    const int CellsPerStep = 4;

    /// <summary>
    /// (584 - 128) / 2 = 228 is the centre of the first cell, so its top edge, 64 higher, meets the
    /// area's top at 292.
    /// </summary>
    readonly Grid grid = Group("Grid").At(0, (Height - OfferRow.Height) / 2)
        .Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = OfferRow.Height + Spacing });

    Routine? filling;

    public required Action<ShopItemCell> BuyButtonCallback { get; init; }

    public required Action<MusicShopItemCell> MusicBuyButtonCallback { get; init; }

    ScrollView View => grid.Object.GetAbove<ScrollView>()!;

    public SceneObject Template() => ScrollArea("Offers", OfferRow.Width, Height, grid).Grows().Object.Parent!.Add(this);

    /// <summary>Empties the list and scrolls it to its top.</summary>
    public void Initialize()
    {
        filling?.Stop();
        WidgetUtil.DeleteGridCells(grid);
        View.Stop();
        View.Move(-View.Object.Y);
    }

    /// <param name="runner">Makes the cells, also while the list is hidden.</param>
    public void LoadData(IEnumerable<UserShoplist>? offers, Component runner) => Fill(offers, runner, (offer, index) =>
    {
        if (MasterDataManager.Instance.GetMasterAreaItem(offer.areaItemId) is not { } item)
            return;
        // Compared by category and not by areaItemId, so a placed thing with another id of the
        // same category counts too.
        var placed = MapController.Instance?.GetInstallationSameSpawnPointAreaItem(item.areaItemId);
        Cell<ShopItemCell>(index).Setup(offer, item, isPutting: placed?.categoryId == item.categoryId, BuyButtonCallback);
    });

    /// <summary>Songs that aren't published yet get no cell.</summary>
    public void LoadData(IEnumerable<UserMusicShop>? offers, Component runner) => Fill(offers, runner, (offer, index) =>
    {
        if (MasterMusicUtil.GetMusicData(offer.musicId) is { } song
            && song.PublishedAt <= MasterDataManager.Instance.GetCurrentServerTime())
            Cell<MusicShopItemCell>(index).Setup(offer, song, MusicBuyButtonCallback);
    });

    void Fill<T>(IEnumerable<T>? offers, Component runner, Action<T, int> show)
    {
        filling?.Stop();
        filling = runner.StartRoutine(Cells());

        IEnumerator Cells()
        {
            foreach (var (index, offer) in (offers ?? []).Index())
            {
                show(offer, index);
                grid.Reposition();
                // Pauses after index 0, 4, 8 and so on: ten offers appear as 1, 4, 4 and 1.
                // Skipped offers count as well.
                if (index % CellsPerStep == 0)
                    yield return null;
            }
            View.ShowBar();
        }
    }

    /// <summary>
    /// Reuses the cell that an earlier load left under this index. That cell must already be a T,
    /// so Initialize has to run before the list changes from things to songs.
    /// </summary>
    T Cell<T>(int index) where T : Component, ITemplate =>
        (grid.Object.Child($"cell{index}") ?? WidgetUtil.InstantiateTemplate(T.Template, grid, $"cell{index}")).Get<T>()!;
}
