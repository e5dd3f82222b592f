namespace Lanelight.Frame;

/// <summary>Tells which part of a long row shows: its thumb is as wide as that part and stands where it is.</summary>
public sealed class VaskScrollBar : Component
{
    float scrollRange;
    float scrollBarMoveRangeHalf;

    /// <summary>The bar's thumb.</summary>
    public required Sprite ScrollBarForground { get; init; }

    /// <summary>The bar's track; the thumb runs around its middle.</summary>
    public required Sprite ScrollBarBackground { get; init; }

    /// <summary>Sets how far the row can be scrolled, and how much of it shows at once.</summary>
    public void Init(float scrollRange, float displayRange)
    {
        this.scrollRange = scrollRange;
        ScrollBarForground.Width = MathF.Round(MathF.Min(1, MathF.Abs(displayRange / scrollRange)) * ScrollBarBackground.Width);
        scrollBarMoveRangeHalf = (ScrollBarBackground.Width - ScrollBarForground.Width) / 2;
        UpdateScrollBarPosition(0);
    }

    public void UpdateScrollBarPosition(float scrollPosition)
    {
        var share = scrollRange == 0 ? 0 : Math.Clamp(scrollPosition / scrollRange, 0, 1);
        ScrollBarForground.Object.X = Between.At(-scrollBarMoveRangeHalf, scrollBarMoveRangeHalf, share);
    }
}
