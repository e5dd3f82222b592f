using System.Numerics;

namespace Lanelight.Frame;

/// <summary>
/// Scrolls a grid of equal cells, one of which is meant to be looked at. A swipe lets it run out and settle on a cell;
/// it clamps or springs at its ends, or has none. With a fixed number of cells it stays in place and tells its owner to
/// shift what the cells show.
/// </summary>
public class VaskScrollView : Component
{
    public enum ScrollState { None, Scroll, Snap, Spring, CommandedMove }

    public enum ListScrollType { Horizontal, Vertical }

    public enum ListLoopType { None, Loop }

    public enum ListSnapType { None, Forward, Near, Backward }

    public enum CellSwitchDirection { Forward, Backward }

    /// <summary>Swipes of these speeds, in units a second, start with the list's least and nearly its greatest speed.</summary>
    const float SWIPE_MOVEMENT_MIN = 1000, SWIPE_MOVEMENT_MAX = 10000;

    /// <summary>Slower than this, in units a step, a list stands.</summary>
    const float Slowest = 0.01f;

    /// <summary>A finger that lifts slower than this, in units a second, doesn't swipe.</summary>
    const float StillFinger = 60;

    int listCellCount;
    float scrollMovement;
    float target;
    WholeNotches wheel;
    bool isDrag;

    /// <summary>Whether a finger has moved it since the last one lifted. A touch that moves nothing is for the cell below it.</summary>
    bool hasMoved;

    public required Grid CellGrid { get; init; }

    public ListScrollType ScrollType { get; init; } = ListScrollType.Vertical;
    public ListLoopType LoopType { get; init; }
    public ListSnapType SnapType { get; init; }

    /// <summary>Whether the list can be pulled beyond its ends and comes back.</summary>
    public bool IsEnableSpring { get; init; }
    public bool FixedNumberCell { get; init; }

    /// <summary>Units a step: of the slowest swipe and a snap, and of the fastest swipe and a commanded move.</summary>
    public float ScrollMovementMin { get; init; } = 10;
    public float ScrollMovementMax { get; init; } = 30;
    public float ScrollFriction { get; init; } = 0.95f;
    public float SpringStrength { get; init; } = 8;

    /// <summary>Cells of a fixed list went out at one end and come in at the other, by themselves and below a finger.</summary>
    public Action<int, CellSwitchDirection>? OnAdjustListPositionCallback { get; set; }
    public Action<int, CellSwitchDirection>? OnSwitchCellInDraggingCallback { get; set; }

    public Action? OnBeginDragCallback { get; set; }
    public Action? OnDragCallback { get; set; }
    public Action? OnEndDragCallback { get; set; }

    /// <summary>Called after each step that moved the list.</summary>
    public Action? OnScrollCallback { get; set; }

    /// <summary>Called when the list has come to rest.</summary>
    public Action<Grid>? OnFinishScrollCallback { get; set; }
    public Action? OnStopScrollList { get; set; }

    public ScrollState CurrentScrollState { get; private set; }

    /// <summary>The grid's place with the last cell in view.</summary>
    public float GridPositionLimit => IsHorizontal ? -End : End;

    /// <summary>Fills the grid by a method that says how many cells it made.</summary>
    public virtual void Init(Func<Grid, int> cellCreateMethod, Action? onInitialize = null) =>
        Init(cellCreateMethod(CellGrid), onInitialize);

    public virtual void Init(int cellCount, Action? onInitialize = null)
    {
        StopScroll();
        InitCellPosition();
        (isDrag, hasMoved, listCellCount) = (false, false, cellCount);
        CellGrid.Reposition();
        onInitialize?.Invoke();
    }

    public void InitCellPosition() => Way = 0;

    public void ScrollList(float scrollMovement) =>
        (this.scrollMovement, CurrentScrollState) = (IsHorizontal ? -scrollMovement : scrollMovement, ScrollState.Scroll);

    /// <summary>Moves the grid to a place at full speed.</summary>
    public void ScrollToCommandedPosition(Vector2 targetPosition)
    {
        target = WayOf(targetPosition);
        scrollMovement = target > Way ? ScrollMovementMax : -ScrollMovementMax;
        CurrentScrollState = ScrollState.CommandedMove;
    }

    /// <summary>Puts the grid at a place at once; that, too, counts as a finished scroll.</summary>
    public void ScrollToPositionNoInterval(Vector2 targetPosition)
    {
        Way = WayOf(targetPosition);
        Rest();
    }

    public void SetScrollPosition(Vector2 targetPos) => ScrollToPositionNoInterval(targetPos);

    public void StopScroll() => (scrollMovement, CurrentScrollState) = (0, ScrollState.None);

    /// <summary>Forgets who listened, but for the end of drags and the cells that go by below a finger.</summary>
    public void clearCallback()
    {
        (OnAdjustListPositionCallback, OnScrollCallback, OnDragCallback) = (null, null, null);
        (OnBeginDragCallback, OnFinishScrollCallback, OnStopScrollList) = (null, null, null);
    }

    /// <summary>Removes all cells, and forgets who listened to them.</summary>
    public void DestoryCell()
    {
        clearCallback();
        CellGrid.Object.DestroyChildrenNow();
    }

    public void OnTouchStartList(Gesture gesture) => isDrag = true;

    public void OnTouchUpList(Gesture gesture)
    {
        var wasMoved = hasMoved;
        (isDrag, hasMoved) = (false, false);
        if (CurrentScrollState != ScrollState.None || !wasMoved)
            return;
        if (LoopType == ListLoopType.None && IsOutside)
        {
            CurrentScrollState = ScrollState.Spring;
            return;
        }
        var speed = gesture.Seconds <= 0 ? 0 : Units(gesture.Delta) / gesture.Seconds;
        var share = (Math.Clamp(MathF.Abs(speed), SWIPE_MOVEMENT_MIN, SWIPE_MOVEMENT_MAX) - SWIPE_MOVEMENT_MIN) / SWIPE_MOVEMENT_MAX;
        var swipe = Between.At(ScrollMovementMin, ScrollMovementMax, share);
        scrollMovement = MathF.Abs(speed) < StillFinger ? 0 : MathF.CopySign(swipe, speed);
        CurrentScrollState = ScrollState.Scroll;
        OnEndDragCallback?.Invoke();
    }

    public void OnDragStart(Gesture gesture)
    {
        if (LoopType == ListLoopType.None || !IsOutside)
            OnBeginDragCallback?.Invoke();
    }

    public void OnDragList(Gesture gesture)
    {
        (CurrentScrollState, hasMoved) = (ScrollState.None, true);
        Move(Units(gesture.Delta));
        OnDragCallback?.Invoke();
        if (FixedNumberCell)
            Wrap(OnSwitchCellInDraggingCallback);
    }

    public void OnDragEndList(Gesture gesture) => OnEndDragCallback?.Invoke();

    protected override void OnUpdate()
    {
        TakeArrows();
        if (CurrentScrollState == ScrollState.Scroll && !isDrag && SnapType != ListSnapType.None &&
            MathF.Abs(scrollMovement) <= ScrollMovementMin)
            Settle();
        switch (CurrentScrollState)
        {
            case ScrollState.None:
                return;
            case ScrollState.Spring:
                Spring();
                break;
            case ScrollState.Scroll:
                StepOn(isThere: false);
                scrollMovement *= ScrollFriction;
                if (!isDrag && CurrentScrollState == ScrollState.Scroll && MathF.Abs(scrollMovement) < Slowest)
                    Rest();
                break;
            case ScrollState.Snap:
                StepOn(isThere: MathF.Abs(target - Way - scrollMovement) <= ScrollMovementMin);
                break;
            case ScrollState.CommandedMove:
                StepOn(isThere: scrollMovement > 0 ? Way + scrollMovement >= target : Way + scrollMovement <= target);
                break;
        }
        OnScrollCallback?.Invoke();
    }

    /// <summary>Arrows turn the list where a wheel in its middle would.</summary>
    void TakeArrows()
    {
        var (back, on) = IsHorizontal ? (Key.Left, Key.Right) : (Key.Up, Key.Down);
        var cells = (Keys.WentDown(on) ? 1 : 0) - (Keys.WentDown(back) ? 1 : 0);
        if (cells != 0 && Scene.ObjectAt(CellGrid.Object.Parent!)?.Get<WheelToScroll>()?.View == this)
            TurnBy(cells);
    }

    bool IsHorizontal => ScrollType == ListScrollType.Horizontal;

    float CellSize => IsHorizontal ? CellGrid.CellWidth : CellGrid.CellHeight;

    float End => CellSize * Math.Max(0, listCellCount - 1);

    bool IsOutside => Way < 0 || Way > End;

    /// <summary>How far the list has moved on from its first cell: upwards, or to the left.</summary>
    float Way
    {
        get => IsHorizontal ? -CellGrid.Object.X : CellGrid.Object.Y;
        set => CellGrid.Object.At(IsHorizontal ? -value : 0, IsHorizontal ? 0 : value, CellGrid.Object.Z);
    }

    float WayOf(Vector2 position) => IsHorizontal ? -position.X : position.Y;

    float Units(Vector2 pixels) => WayOf(pixels) * Display.ManualWidth / Display.Width;

    internal void Turn(float notches) => TurnBy(-wheel.Take(notches));

    /// <summary>Goes on by so many cells from the one that the list is at, or on its way to.</summary>
    internal void TurnBy(int cells)
    {
        if (cells == 0)
            return;
        var from = CurrentScrollState is ScrollState.CommandedMove or ScrollState.Snap ? target : Way;
        StopScroll();
        var to = (MathF.Round(from / CellSize) + cells) * CellSize;
        if (LoopType == ListLoopType.None)
            to = Math.Clamp(to, 0, End);
        if (to == Way)
            return;
        OnBeginDragCallback?.Invoke();
        ScrollToCommandedPosition(IsHorizontal ? new Vector2(-to, 0) : new Vector2(0, to));
    }

    /// <summary>One step at the present speed; it rests at the target or at an end.</summary>
    void StepOn(bool isThere)
    {
        var isStopped = Move(scrollMovement) && !isDrag;
        if (isThere)
            Way = target;
        if (isThere || isStopped)
            Rest();
        if (!FixedNumberCell)
            return;
        Wrap(OnAdjustListPositionCallback);
        if (CurrentScrollState == ScrollState.None)
            OnStopScrollList?.Invoke();
    }

    /// <summary>True when an end held it back.</summary>
    bool Move(float units)
    {
        var wanted = Way + units;
        var isFree = LoopType == ListLoopType.Loop || IsEnableSpring;
        Way = isFree ? wanted : Math.Clamp(wanted, 0, End);
        return !isFree && (wanted < 0 || wanted > End);
    }

    /// <summary>Moves a fixed list back by whole cells, so that only the owner's contents go on.</summary>
    void Wrap(Action<int, CellSwitchDirection>? tell)
    {
        var cells = (int)(Way / CellSize);
        if (cells == 0)
            return;
        Way -= cells * CellSize;
        target -= cells * CellSize;
        CellGrid.Object.Jump();
        tell?.Invoke(Math.Abs(cells), cells > 0 ? CellSwitchDirection.Forward : CellSwitchDirection.Backward);
    }

    void Settle()
    {
        if (LoopType == ListLoopType.None && IsEnableSpring && IsOutside)
        {
            CurrentScrollState = ScrollState.Spring;
            return;
        }
        var cell = SnapType switch
        {
            ListSnapType.Forward => MathF.Truncate(Way / CellSize) + 1,
            ListSnapType.Backward => MathF.Truncate(Way / CellSize),
            _ => MathF.Round(Way / CellSize, MidpointRounding.AwayFromZero),
        };
        target = cell * CellSize;
        scrollMovement = ScrollMovementMin * MathF.Sign(target - Way);
        CurrentScrollState = ScrollState.Snap;
    }

    void Spring()
    {
        var end = Math.Clamp(Way, 0, End);
        // The spring takes a thousandth of its strength from the way in each millisecond.
        Way = end + (Way - end) * MathF.Pow(1 - 0.001f * SpringStrength, MathF.Round(Time.UnscaledDelta * 1000));
        if (MathF.Abs(Way - end) > 0.5f)
            return;
        Way = end;
        Rest();
    }

    void Rest()
    {
        StopScroll();
        OnFinishScrollCallback?.Invoke(CellGrid);
    }
}

/// <summary>The wheel goes from cell to cell.</summary>
sealed class WheelToScroll : Component, ITouchable
{
    public required VaskScrollView View { get; init; }

    void ITouchable.OnWheel(float notches) => View.Turn(notches);
}
