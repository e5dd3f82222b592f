using System.Diagnostics;
using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Drive;

/// <summary>
/// Writes a line for each step that takes more than half of its time, also behind a cover or long after an opening: its cost, the
/// script's line, what was shown, and its seconds on the monotonic clock, by which a profiler's samples can be picked.
/// </summary>
sealed class LongSteps(Driver driver, string file)
{
    const double Milliseconds = 8;

    public void Look(Cost step)
    {
        if (step.Total < Milliseconds)
            return;
        var shown = Scene.FindAll<ScreenLayer>().Concat<Component>(Scene.FindAll<AbstractDialog>())
            .Where(part => part.IsLive)
            .Select(part => part.GetType().Name.Replace(nameof(ScreenLayer), ""));
        var when = $"step {Time.Frame} at {driver.StepMeter.Began.TotalSeconds:0.0000},{Stopwatch.GetElapsedTime(0).TotalSeconds:0.0000}";
        File.AppendAllLines(file, [$"{step}  {when}  [{driver.Line}]  {Scene.Name}: {string.Join(' ', shown)}"]);
    }
}
