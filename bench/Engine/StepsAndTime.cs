/*
 * Runs the real frame loop in a window while busy threads compete for the processor, and prints
 * the steps taken against those due. Run puts a Counter into the scene and stays inside the game
 * loop until that component calls App.Quit. Only then does it cancel the busy threads and read the
 * counter's totals.
 */
using System.Diagnostics;
using Lanelight.Engine;
using Lanelight.Engine.Desktop;

namespace Lanelight.Bench.Engine;

/// <summary>A minute of the real frame loop beside busy cores: whether each sixtieth of a second gets its one step.</summary>
static class StepsAndTime
{
    [Measure("steps")]
    static void BesideBusyThreads(int seconds = 60, int? busyThreads = null) => Run(seconds, busyThreads ?? Environment.ProcessorCount);

    public static void Run(int seconds, int busyThreads)
    {
        App.Begin();
        using var window = new Window(new WindowOptions("Steps and time"));
        using var over = new CancellationTokenSource();
        BusyThreads.Start(busyThreads, over);

        var counter = new Counter(seconds);
        Scene.Add(new SceneObject("Counter", counter));
        new GameLoop(window).Run();
        over.Cancel();

        Console.WriteLine($"{counter.Steps} steps in {counter.Real:0.000} s of real time ({counter.Real * Time.StepsPerSecond:0.0} due)");
        Console.WriteLine(
            $"steps that were late by a step or more, and made up for: {counter.Late}; the latest by {counter.Latest * 1000:0.0} ms");
    }

    sealed class Counter(int seconds) : Component
    {
        long start;

        public int Steps { get; private set; }

        public double Real { get; private set; }

        public int Late { get; private set; }

        public double Latest { get; private set; }

        protected internal override void OnUpdate()
        {
            // The first second makes up for opening the window.
            if (Time.Frame < Time.StepsPerSecond)
                return;
            if (start == 0)
                start = Stopwatch.GetTimestamp();
            Real = Stopwatch.GetElapsedTime(start).TotalSeconds;
            // Steps holds the steps counted before this one, so at 60 a second and Steps = 120
            // this one is due at 2.000 s. At Real = 2.020 it is 0.020 s late, more than 1/60 =
            // 0.0167, and adds to Late.
            var late = Real - (double)Steps / Time.StepsPerSecond;
            if (late > 1.0 / Time.StepsPerSecond)
                Late++;
            Latest = Math.Max(Latest, late);
            if (Real >= seconds)
                App.Quit();
            else
                Steps++;
        }
    }
}
