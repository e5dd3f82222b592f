/*
 * Lists the exchanges that can be entered now as a scroll of buttons. Template puts the grid
 * controller on the list and gives it the cell's template. On opening, a routine prepares the
 * scroll and the seal banner, then passes the rows to LoadData, and bindEntry hands each row to
 * its cell's Setup. The rows are a snapshot, so an exchange that ends meanwhile stays listed.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Events.ExchangeListCellData;

namespace Lanelight.Events;

/// <summary>The door to every exchange: that for seals, and those of the events whose badges can be spent now.</summary>
public sealed class ScreenLayerExchangeList : ScreenLayer, IMenuScreen
{
    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.ExchangeList, Template, "exchangeList_title");

    public required ExchangeListGridController GridController { get; init; }

    static SceneObject Template()
    {
        var view = DynamicList("Exchanges", ExchangeListCell.Width + 48, 638, cellSpacing: Gap).Grows();
        var list = view.Object.Parent!
            .Put(new ExchangeListGridController { DynamicScrollView = view, EntryTemplate = ExchangeListCell.Template });
        return Group("ExchangeList", Group("Contents", list.At(0, -32))).Add(new ScreenLayerExchangeList { GridController = list });
    }

    /// <summary>The seals first; then the events, the one whose exchange lasts longest first.</summary>
    public static List<ExchangeListCellData> loadExchangePagesData()
    {
        var now = TimeUtility.GetNowTime();
        // Both ends count as open, and a null end compares as false, which drops events without an
        // exchange. At 100, an exchange from 50 to 100 is listed, but one from 50 to 99 is not.
        var open =
            from known in MasterDataManager.Instance.GetMasterEventForExchangesMap()?.entries?.Values ?? Enumerable.Empty<MasterEvent>()
            where known.publicStartAt <= now && now <= known.eventExchangesEndAt
            orderby known.eventExchangesEndAt descending
            select new ExchangeListCellData(ExchangePageType.EventBadgeExchange, known.eventId, known.eventExchangesEndAt);
        // The seal row doesn't depend on the master table, so the list has at least one row.
        return [new(ExchangePageType.MurvetteSealExchange), .. open];
    }

    protected override void OnInitComponent()
    {
        ScreenManager.Instance.SetBackButtonEventToDefault();
        StartRoutine(loadData());
    }

    protected override void OnExit() => GridController.DestroyScroll();

    IEnumerator loadData()
    {
        // Reading the property here decodes the banner beside the main thread while the scroll is
        // prepared. The rows wait for it, because binding the seal row reads the same texture and
        // would otherwise hold up a frame.
        var banner = Background.Run(() => ExchangeListCell.SealBanner);
        yield return GridController.InitScroll(1, 4);
        while (!banner.IsCompleted)
            yield return null;
        GridController.LoadData(loadExchangePagesData());
    }
}

/// <summary>A row of the list of exchanges.</summary>
/// <param name="EndAt">The last moment of an event's exchange.</param>
public sealed record ExchangeListCellData(ExchangeListCellData.ExchangePageType PageType, uint EventId = 0, ulong? EndAt = null)
{
    public enum ExchangePageType { MurvetteSealExchange, EventBadgeExchange }
}

public sealed class ExchangeListGridController : DynamicScrollController<ExchangeListCellData, ExchangeListCell>
{
    /// <summary>
    /// Replaces the rows: without the clearing, a second load would add to the first. The view is
    /// built last, from the filled model.
    /// </summary>
    public void LoadData(IEnumerable<ExchangeListCellData> rows)
    {
        clear();
        entriesFilteredModel.AddRange(rows);
        loadEntriesView();
    }

    protected override void bindEntry(ExchangeListCell entryView, ExchangeListCellData entryModel) => entryView.Setup(entryModel);
}
