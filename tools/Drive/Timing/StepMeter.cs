using System.Diagnostics;

namespace Lanelight.Drive;

/// <summary>Measures a step as it would be in a window, where sound is decoded and mixed beside the main thread.</summary>
/// <param name="isOn">Each reading asks the system, which a script that nobody measures is spared.</param>
sealed class StepMeter(bool isOn)
{
    /// <summary>A step of a window, in milliseconds.</summary>
    const double Step = 1000 / 60.0;

    Cost start;
    Cost leftOutSince;

    /// <summary>When the last step began, on the monotonic clock.</summary>
    public TimeSpan Began { get; private set; }

    public void Start() => (Began, start) = (Stopwatch.GetElapsedTime(0), Read());

    /// <summary>
    /// Begins or ends a time that doesn't count, but for its collections: those stop every thread. In a window, a long time goes
    /// beside many steps, and its collections with it.
    /// </summary>
    public void LeaveOut(bool begins)
    {
        if (begins)
        {
            leftOutSince = Read();
            return;
        }
        var time = Read() - leftOutSince;
        var elsewhere = time.Collecting * (1 - Math.Min(1, Step / time.Total));
        start += time with { Total = time.Total - time.Collecting + elsewhere, Collecting = elsewhere };
    }

    public Cost Stop() => Read() - start;

    Cost Read() => isOn ? Cost.Read() : default;
}
