using System.Collections;

namespace Lanelight.Frame;

/// <summary>One of several pages with a grid each. Its owner fills the grid, over as many frames as that takes.</summary>
public sealed class GridScrollPage : Component
{
    Component? routineExecutor;
    Func<Grid, IEnumerator>? onLoadCells;

    public required Grid Grid { get; init; }

    public required ScrollView ScrollView { get; init; }

    /// <summary>The page is filled on the executor, so that it can be while it doesn't show.</summary>
    public void Initialize(Component routineExecutor, Func<Grid, IEnumerator>? onLoadCellsHandler) =>
        (this.routineExecutor, onLoadCells) = (routineExecutor, onLoadCellsHandler);

    public void Build(Action? onFinished = null) => (routineExecutor ?? this).StartRoutine(build(onFinished));

    IEnumerator build(Action? onFinished)
    {
        if (onLoadCells != null)
            yield return onLoadCells(Grid);
        ScrollView.ResetPosition();
        onFinished?.Invoke();
    }
}
