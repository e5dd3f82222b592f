using System.Diagnostics;
using System.Runtime;
using Lanelight.Boot;
using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Bench.Frame;

/// <summary>Plays the menus as the regular player at the speed of the clock, and prints the worst step of each action.</summary>
static class MenuSteps
{
    public static void Run(Action<Session> measure)
    {
        var folder = Directory.CreateTempSubdirectory("lanelight-bench-").FullName;
        using (var session = new Session(new ProgramOptions().With(["--player", "regular", "--data", folder]), offscreen: true))
        {
            while (Scene.Find<ScreenLayerHeader>() == null || !ScreenManager.Instance.IsAtRest)
                Step(session, null);
            measure(session);
        }
        Directory.Delete(folder, recursive: true);
    }

    public static void Report(Session session, string name, Action act, int seconds = 2)
    {
        var steps = Enumerable.Range(0, seconds * Time.StepsPerSecond).Select(i => Step(session, i == 0 ? act : null)).Order().ToList();
        var (spent, compiling, collecting) = steps[^1];
        Console.WriteLine($"{name,-16} worst step {spent:0.0} ms (compiling {compiling:0.0}, collecting {collecting:0.0}), "
            + $"next {steps[^2].Spent:0.0} ms");
    }

    /// <summary>
    /// Milliseconds of the step, and its shares of the compiler, which the published game mostly spares, and of the collector.
    /// Then it is drawn, and the rest of its sixtieth of a second passes.
    /// </summary>
    public static (double Spent, double Compiling, double Collecting) Step(Session session, Action? act)
    {
        var (compiled, collected) = (JitInfo.GetCompilationTime(currentThread: true), GC.GetTotalPauseDuration());
        var watch = Stopwatch.StartNew();
        act?.Invoke();
        App.Step();
        var step = (watch.Elapsed.TotalMilliseconds, (JitInfo.GetCompilationTime(currentThread: true) - compiled).TotalMilliseconds,
            (GC.GetTotalPauseDuration() - collected).TotalMilliseconds);
        session.Loop.Draw();
        Thread.Sleep(Math.Max(0, 16 - (int)watch.ElapsedMilliseconds));
        return step;
    }
}
