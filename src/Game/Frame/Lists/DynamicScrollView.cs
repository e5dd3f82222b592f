namespace Lanelight.Frame;

/// <summary>What a <see cref="DynamicScrollView"/> lays its cells into, and the room around them.</summary>
public sealed class DynamicScrollViewContainer
{
    /// <summary>Holds the cells, and is as high as all rows together. It hangs from the middle of the view's upper edge.</summary>
    public required Widget Grid { get; init; }

    public required ScrollView ScrollView { get; init; }

    /// <summary>Units of room above the first row and below the last.</summary>
    public float TopSpacing { get; set; }

    public float BottomSpacing { get; init; }

    /// <summary>Units of room on either side of each cell.</summary>
    public float CellVerticalSpacing { get; init; }

    public float CellHorizontalSpacing { get; init; }
}

/// <summary>
/// Lays a few cells out as the part of a long list that shows, and moves them on as it scrolls. Rows may differ in height.
/// </summary>
public sealed class DynamicScrollView : Component
{
    /// <summary>The entry that each cell shows; -1 for none.</summary>
    int[] shown = [];

    /// <summary>How far below the list's top each row begins, and after the last one where it ends.</summary>
    float[] rowTops = [0];
    IReadOnlyList<Widget> cellsList = [];
    int cellsPerRow = 1;
    int cellsCount;
    bool isScrollInit;
    float lastOffset;

    public required DynamicScrollViewContainer Container { get; init; }

    /// <summary>Called for each cell that takes another entry: the cell's index, the entry's.</summary>
    public Action<int, int>? OnSwitchCell { get; set; }

    /// <summary>Takes the cells, which are all of one width. There must be enough for the view and a row more.</summary>
    public void Init(IReadOnlyList<Widget> cells, int cellsPerRow)
    {
        (cellsList, this.cellsPerRow, shown) = (cells, cellsPerRow, new int[cells.Count]);
        ForgetCells();
    }

    /// <summary>
    /// Lays out so many entries from the top on. Without sizes, which count for a row's first entry, all rows are as high as a
    /// cell.
    /// </summary>
    public void ResetScroll(int cellsCount, IReadOnlyList<float>? rowsSizes = null)
    {
        Resize(cellsCount, rowsSizes);
        GoToTop();
        RefreshScrollContentCheck();
    }

    /// <summary>Lays out so many entries like <see cref="ResetScroll"/>, but leaves the list where it stands.</summary>
    public void Refresh(int cellsCount, IReadOnlyList<float>? rowsSizes = null)
    {
        Resize(cellsCount, rowsSizes);
        Container.ScrollView.RestrictWithinBounds();
        RefreshScrollContentCheck();
    }

    /// <summary>Brings the cells in line with where the list stands now. It happens by itself in each step.</summary>
    public void RefreshScrollContentCheck()
    {
        lastOffset = Container.ScrollView.Panel.ClipOffset.Y;
        var passed = -lastOffset - Container.TopSpacing;
        var rows = rowTops.Length - 1;
        var firstRow = Math.Clamp(RowAt(passed), 0, Math.Max(0, rows - shown.Length / cellsPerRow));
        var first = firstRow * cellsPerRow;
        var last = Math.Min(first + shown.Length, cellsCount);
        for (var entry = first; entry < last; entry++)
            Show(entry);
        for (var cell = 0; cell < shown.Length; cell++)
            cellsList[cell].Object.Active = shown[cell] >= first && shown[cell] < last;
    }

    public void GoToTop() => Container.ScrollView.ScrollTo(0);

    public void GoToBottom() => Container.ScrollView.ScrollTo(1);

    public void DestroyScroll()
    {
        isScrollInit = false;
        Init([], 1);
    }

    protected override void OnLateUpdate()
    {
        if (isScrollInit && Container.ScrollView.Panel.ClipOffset.Y != lastOffset)
            RefreshScrollContentCheck();
    }

    float CellHeight => cellsList.Count == 0 ? 0 : cellsList[0].Height * cellsList[0].Object.Scale.Y + 2 * Container.CellVerticalSpacing;

    float CellWidth => cellsList.Count == 0 ? 0 : cellsList[0].Width * cellsList[0].Object.Scale.X + 2 * Container.CellHorizontalSpacing;

    void Resize(int cellsCount, IReadOnlyList<float>? rowsSizes)
    {
        (this.cellsCount, isScrollInit) = (cellsCount, true);
        rowTops = new float[(cellsCount + cellsPerRow - 1) / cellsPerRow + 1];
        for (var row = 1; row < rowTops.Length; row++)
            rowTops[row] = rowTops[row - 1] + (rowsSizes?[(row - 1) * cellsPerRow] ?? CellHeight);
        Container.Grid.Height = Container.TopSpacing + rowTops[^1] + Container.BottomSpacing;
        ForgetCells();
    }

    void ForgetCells()
    {
        for (var cell = 0; cell < shown.Length; cell++)
        {
            // What lies below the new end would count as content.
            if (shown[cell] >= cellsCount)
                cellsList[cell].Object.Active = false;
            shown[cell] = -1;
        }
    }

    int RowAt(float way)
    {
        var (first, last) = (0, rowTops.Length - 1);
        while (first < last)
        {
            var middle = (first + last + 1) / 2;
            if (rowTops[middle] <= way)
                first = middle;
            else
                last = middle - 1;
        }
        return first;
    }

    void Show(int entry)
    {
        var cell = entry % shown.Length;
        if (shown[cell] == entry)
            return;
        shown[cell] = entry;
        var (row, column) = (entry / cellsPerRow, entry % cellsPerRow);
        var item = cellsList[cell].Object;
        item.At((column - (cellsPerRow - 1) / 2f) * CellWidth, -Container.TopSpacing - (rowTops[row] + rowTops[row + 1]) / 2, item.Z);
        item.Active = true;
        item.Jump();
        OnSwitchCell?.Invoke(cell, entry);
    }
}
