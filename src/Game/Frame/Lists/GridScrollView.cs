using System.Collections;
using System.Numerics;

namespace Lanelight.Frame;

/// <summary>
/// A column of which only the cells around the view exist: they are made when they come near it and destroyed when they
/// have gone far. For cells that can take on other data, a <see cref="DynamicScrollView"/> costs less.
/// </summary>
public sealed class GridScrollView : Component
{
    readonly Dictionary<int, SceneObject> cells = [];
    Func<SceneObject>? cellTemplate;
    Action<SceneObject, int>? initCellEvent;
    Action<IReadOnlyList<SceneObject>>? onStartShow;
    Action<SceneObject>? onDeleteCell;
    int listDataCount;
    int invisibleCellCount;

    /// <summary>The first and the last cell that exist.</summary>
    (int Top, int Bottom) kept;

    public required ScrollView ListScrollView { get; init; }

    /// <summary>Below the scroll view; its cells' height is the step from row to row.</summary>
    public required Grid ListGrid { get; init; }

    /// <summary>The widget whose box the list is to fill.</summary>
    public required Widget ClipRangeWidget { get; init; }

    public CameraAnchorSetting? CameraAnchorSetting { get; init; }

    public required ScrollViewSizeAdjuster ScrollViewSizeAdjuster { get; init; }

    /// <summary>The cells that exist at this moment, from the top.</summary>
    public IReadOnlyList<SceneObject> CellObjectList => [.. cells.OrderBy(cell => cell.Key).Select(cell => cell.Value)];

    /// <summary>Makes the first cells. Besides those that show, so many are kept, and at least one on either side.</summary>
    public void Init(Func<SceneObject> cellTemplate, int listDataCount, Action<SceneObject, int> initCellEvent,
        Action<IReadOnlyList<SceneObject>>? onShowStart = null, Action<SceneObject>? onDeleteCell = null, int invisibleCellCount = 0)
    {
        Clear();
        (this.cellTemplate, this.listDataCount, this.initCellEvent) = (cellTemplate, listDataCount, initCellEvent);
        (onStartShow, this.onDeleteCell, this.invisibleCellCount) = (onShowStart, onDeleteCell, invisibleCellCount);
    }

    /// <summary>Where an edge of the list is held, as in <see cref="Frame.CameraAnchorSetting"/>; so the next three.</summary>
    public void SetClipRanceLeftAnchor(CameraAnchorSetting.eHorizonAnchorBaseType anchorBaseLeft, int absoluteLeft, float relativeLeft) =>
        (CameraAnchorSetting!.AnchorBaseLeft, CameraAnchorSetting.AbsoluteLeft, CameraAnchorSetting.RelativeLeft) =
            (anchorBaseLeft, absoluteLeft, relativeLeft);

    public void SetClipRanceRightAnchor(CameraAnchorSetting.eHorizonAnchorBaseType anchorBaseRight, int absoluteRight,
        float relativeRight) =>
        (CameraAnchorSetting!.AnchorBaseRight, CameraAnchorSetting.AbsoluteRight, CameraAnchorSetting.RelativeRight) =
            (anchorBaseRight, absoluteRight, relativeRight);

    public void SetClipRanceBottomAnchor(CameraAnchorSetting.eVerticalAnchorBaseType anchorBaseBottom, int absoluteBottom,
        float relativeBottom) =>
        (CameraAnchorSetting!.AnchorBaseBottom, CameraAnchorSetting.AbsoluteBottom, CameraAnchorSetting.RelativeBottom) =
            (anchorBaseBottom, absoluteBottom, relativeBottom);

    public void SetClipRanceTopAnchor(CameraAnchorSetting.eVerticalAnchorBaseType anchorBaseTop, int absoluteTop, float relativeTop) =>
        (CameraAnchorSetting!.AnchorBaseTop, CameraAnchorSetting.AbsoluteTop, CameraAnchorSetting.RelativeTop) =
            (anchorBaseTop, absoluteTop, relativeTop);

    public void SetClipRangeWidth(int width) => ClipRangeWidget.Width = width;

    public void SetClipRangeHeight(int height) => ClipRangeWidget.Height = height;

    public void SetCellSize(int width, int height) => (ListGrid.CellWidth, ListGrid.CellHeight) = (width, height);

    public void SetScrollViewSizeAdjusterSizeOffset(float x, float y) => ScrollViewSizeAdjuster.SizeOffset = new Vector2(x, y);

    /// <summary>Shows the first cells as soon as the list has found its size.</summary>
    public IEnumerator Show()
    {
        while (!ScrollViewSizeAdjuster.IsAdjusted)
            yield return null;
        // The view can be scrolled as far as its content reaches, whichever cells exist.
        var content = ListGrid.Get<Image>() ?? ListGrid.Object.Put(new Image());
        content.Size = new Vector2(ListGrid.CellWidth, ListGrid.CellHeight * listDataCount);
        content.Pivot = new Vector2(0.5f, listDataCount == 0 ? 1 : 1 - 0.5f / listDataCount);
        (ListGrid.Enabled, kept) = (false, default);
        ListScrollView.ResetPosition();
        KeepCells();
        onStartShow?.Invoke(CellObjectList);
        yield return null;
    }

    protected override void OnLateUpdate()
    {
        if (cells.Count > 0)
            KeepCells();
    }

    void KeepCells()
    {
        var displayableCellCount = (int)(ListScrollView.Panel.ClipSize.Y / ListGrid.CellHeight);
        var firstSeen = (int)MathF.Floor(-ListScrollView.Panel.ClipOffset.Y / ListGrid.CellHeight);
        var top = Math.Max(0, firstSeen - 1 - invisibleCellCount / 2);
        var bottom = Math.Min(listDataCount, firstSeen + displayableCellCount + 1 + (invisibleCellCount + 1) / 2) - 1;
        if (cells.Count > 0 && kept == (top, bottom))
            return;

        kept = (top, bottom);
        foreach (var index in cells.Keys.Where(index => index < top || index > bottom).ToArray())
            Delete(index);
        for (var index = top; index <= bottom; index++)
            if (!cells.ContainsKey(index))
                Add(index);
    }

    void Add(int index)
    {
        var cell = WidgetUtil.InstantiateTemplate(cellTemplate!, ListGrid, "Cell");
        cell.At(0, -index * ListGrid.CellHeight);
        cell.Jump();
        foreach (var collider in cell.GetAllBelow<BoxCollider>(withInactive: true))
            collider.Object.Add(new DragToScroll { View = ListScrollView });
        cells.Add(index, cell);
        initCellEvent!(cell, index);
    }

    void Delete(int index)
    {
        cells.Remove(index, out var cell);
        onDeleteCell?.Invoke(cell!);
        cell!.Destroy();
    }

    void Clear()
    {
        foreach (var index in cells.Keys.ToArray())
            Delete(index);
    }
}
