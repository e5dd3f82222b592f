using System.Collections;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Events;

/// <summary>
/// One of the box's two lists, a page at a time. The pages up to the current one are cached, so turning back asks for
/// nothing, and turning on asks for what follows the last cached entry.
/// </summary>
public sealed partial class PresentListScrollView : Component
{
    public enum ListType { NotReceived, Received }

    public const int DATA_COUNT_PER_PAGE = 100;
    const int INSTANTIATE_CELL_COUNT_PER_FRAME = 4;

    readonly List<PresentData> cachePresentDataList = [];
    readonly List<PresentCell> cellList = [];
    Routine? instantiateCellRoutine;
    int pageIndex;
    ulong presentRecordCount;

    public required ListType Kind { get; init; }
    public required ScrollView ScrollView { get; init; }
    public required Grid PresentCellGrid { get; init; }
    public required SceneObject EmptyMessage { get; init; }
    public required Label CurrentPageLabel { get; init; }
    public required Label MaxPageLabel { get; init; }
    public required ArrowButton LeftArrowButton { get; init; }
    public required ArrowButton RightArrowButton { get; init; }

    /// <summary>Only the list of waiting presents has one.</summary>
    public VaskUIButton? BulkReceiveButton { get; init; }

    int MaxPage => (int)((presentRecordCount + DATA_COUNT_PER_PAGE - 1) / DATA_COUNT_PER_PAGE);

    int pageTopDataIndex => pageIndex * DATA_COUNT_PER_PAGE;

    public void RequestFirstPage(Action<PresentPage> then) =>
        Request(after: null, DATA_COUNT_PER_PAGE, AfterInterruptionType.Restart, then);

    public void Init(PresentPage firstPage)
    {
        Clear();
        UpdateList(firstPage);
    }

    public void Clear()
    {
        pageIndex = 0;
        cachePresentDataList.Clear();
        DestroyCell(from: 0);
    }

    public void OnClickLeftArrow()
    {
        pageIndex = Math.Max(0, pageIndex - 1);
        ForgetFrom(pageTopDataIndex + DATA_COUNT_PER_PAGE);
        ShowPage();
    }

    public void OnClickRightArrow() => RequestMore(DATA_COUNT_PER_PAGE, AfterInterruptionType.Restart, page =>
    {
        pageIndex++;
        UpdateList(page);
    });

    void RequestMore(int limit, AfterInterruptionType afterFailure, Action<PresentPage> then) =>
        Request(cachePresentDataList.LastOrDefault()?.PresentId, limit, afterFailure, then);

    void Request(ulong? after, int limit, AfterInterruptionType afterFailure, Action<PresentPage> then)
    {
        if (Kind == ListType.NotReceived)
            new GetPresentListAPI(after, limit).Send(answer => then(PresentPage.Of(answer)), AfterErrorDetectionType.Ok, afterFailure);
        else
            new GetPresentHistoryListAPI(after, limit)
                .Send(answer => then(PresentPage.Of(answer)), AfterErrorDetectionType.Ok, afterFailure);
    }

    void UpdateList(PresentPage page)
    {
        AddCachePresentDataList(page.Entries);
        presentRecordCount = page.RecordCount;
        ShowPage();
    }

    void AddCachePresentDataList(IEnumerable<PresentData> entries) =>
        cachePresentDataList.AddRange(
            [.. entries.ExceptBy(cachePresentDataList.Select(known => known.PresentId), entry => entry.PresentId)]);

    void ForgetFrom(int index)
    {
        if (index < cachePresentDataList.Count)
            cachePresentDataList.RemoveRange(index, cachePresentDataList.Count - index);
    }

    List<PresentData> getCurrentPagePresent() => [.. cachePresentDataList.Skip(pageTopDataIndex).Take(DATA_COUNT_PER_PAGE)];

    /// <summary>A list that has shrunk below the current page shows its last one.</summary>
    void ShowPage()
    {
        pageIndex = Math.Clamp(MaxPage - 1, 0, pageIndex);
        CreatePresentList(getCurrentPagePresent());
        setPage();
    }

    void setPage()
    {
        EmptyMessage.Active = presentRecordCount == 0;
        BulkReceiveButton?.Enabled = cellList.Count > 0;
        (CurrentPageLabel.Text, MaxPageLabel.Text) = ($"{Math.Min(pageIndex + 1, MaxPage)}", $"{MaxPage}");
        LeftArrowButton.SetShown(pageIndex > 0);
        RightArrowButton.SetShown(pageIndex < MaxPage - 1 && cellList.Count > 0);
    }

    /// <summary>
    /// Cells that are in their place already stay, so that a receipt keeps the scroll position; a new page begins at the top.
    /// </summary>
    void CreatePresentList(List<PresentData> page)
    {
        var kept = cellList.Zip(page).TakeWhile(pair => pair.First.PresentId == pair.Second.PresentId).Count();
        DestroyCell(from: kept);
        // On the screen's object, so that it goes on while the other tab shows.
        instantiateCellRoutine = Object.GetAbove<ScreenLayer>()!.StartRoutine(InstantiateCells(page[kept..]));
        if (kept == 0)
            ScrollView.ResetPosition();
        else
            ScrollView.RestrictWithinBounds();
    }

    /// <summary>A few cells in each frame, so that a full page stalls none.</summary>
    IEnumerator InstantiateCells(List<PresentData> entries)
    {
        PresentCellGrid.Reposition();
        foreach (var batch in entries.Chunk(INSTANTIATE_CELL_COUNT_PER_FRAME))
        {
            foreach (var entry in batch)
            {
                var cell = WidgetUtil.InstantiateTemplate(PresentCell.Template, PresentCellGrid, $"PresentCell{entry.PresentId}");
                cellList.Add(cell.Get<PresentCell>()!);
                cellList[^1].Init(entry, onReceivePresent, Kind);
            }
            PresentCellGrid.Reposition();
            ScrollView.ShowBar();
            yield return null;
        }
    }

    void DestroyCell(int from)
    {
        instantiateCellRoutine?.Stop();
        for (var i = cellList.Count - 1; i >= from; i--)
            cellList[i].Object.Destroy();
        cellList.RemoveRange(from, cellList.Count - from);
    }
}
