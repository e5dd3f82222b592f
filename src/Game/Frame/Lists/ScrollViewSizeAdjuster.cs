using System.Numerics;

namespace Lanelight.Frame;

/// <summary>
/// Makes the panel on its object as large as a frame, and puts the first row of the list at the panel's upper edge. It
/// does so a step after it starts, when the frame has found its size, and on demand.
/// </summary>
public sealed class ScrollViewSizeAdjuster : Component
{
    public required Widget FrameWidget { get; init; }

    public required Grid Grid { get; init; }

    public Vector2 PositionOffset { get; init; }

    public Vector2 SizeOffset { get; set; }

    public Action? OnFinishedAdjust { get; set; }

    public bool IsAdjusted { get; private set; }

    public void Adjust()
    {
        var panel = Get<Panel>()!;
        (panel.ClipCenter, panel.ClipSize) = (PositionOffset, FrameWidget.Size + SizeOffset);
        Grid.Object.Y = (panel.ClipSize.Y - Grid.CellHeight) / 2;
        IsAdjusted = true;
        OnFinishedAdjust?.Invoke();
    }

    protected override void OnStart() => StartRoutine(AdjustSoon());

    System.Collections.IEnumerator AdjustSoon()
    {
        yield return null;
        Adjust();
    }
}
