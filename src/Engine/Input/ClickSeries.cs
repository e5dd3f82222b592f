namespace Lanelight.Engine;

/// <summary>
/// Clicks or key presses in quick succession, as of somebody who clicks through something. Nobody has seen yet what comes in
/// between, so it gets none of them before it has been there for a moment.
/// </summary>
sealed class ClickSeries
{
    /// <summary>The longest time between two clicks of a series, and the shortest from a target's coming to its first click, in seconds.</summary>
    const double Pause = 0.5;

    /// <summary>They may go with their scene, so they are held weakly.</summary>
    readonly WeakReference<SceneObject?> clicked = new(null), met = new(null);
    double last = double.NegativeInfinity;
    double metSince;

    bool IsOn => Time.RealTime - last is >= 0 and < Pause;

    /// <summary>A target that has been clicked already may be clicked as fast as one likes.</summary>
    public bool IsTooSoonFor(SceneObject? target) => IsOn && !Is(clicked, target) && Time.RealTime - SinceWhen(target) < Pause;

    /// <summary>A press on nothing goes on with a series, but begins none.</summary>
    public void Add(SceneObject? target)
    {
        if (target == null && !IsOn)
            return;
        if (!IsTooSoonFor(target))
            clicked.SetTarget(target);
        (metSince, last) = (SinceWhen(target), Time.RealTime);
        met.SetTarget(target);
    }

    public void End() => last = double.NegativeInfinity;

    /// <summary>What the last press hasn't met may have come right after it.</summary>
    double SinceWhen(SceneObject? target) => !IsOn ? double.NegativeInfinity : Is(met, target) ? metSince : last;

    static bool Is(WeakReference<SceneObject?> known, SceneObject? target) => known.TryGetTarget(out var item) && item == target;
}
