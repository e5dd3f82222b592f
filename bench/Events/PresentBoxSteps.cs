using System.Diagnostics;
using System.Runtime;
using Lanelight.Boot;
using Lanelight.Engine;
using Lanelight.Events;
using Lanelight.Frame;

namespace Lanelight.Bench.Events;

/// <summary>
/// The worst step of each thing that a player does in a box of 250 presents, the first time and at the speed of the
/// clock.
/// </summary>
static class PresentBoxSteps
{
    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("lanelight-bench-").FullName;
        using (var session = new Session(new ProgramOptions().With(["--player", "regular", "--data", folder]), offscreen: true))
            Measure(session);
        Directory.Delete(folder, recursive: true);
    }

    static void Measure(Session session)
    {
        while (Scene.Find<ScreenLayerHeader>() == null || !ScreenManager.Instance.IsAtRest)
            Step(session, null);
        session.Server!.Order("presents 240");
        Report("at rest", () => { });
        Report("opening", () => ScreenManager.Instance.PushUIScreen(MenuScreenType.PresentList));
        Report("leaving", () => ScreenManager.Instance.BackUIScreen());
        Report("opening again", () => ScreenManager.Instance.PushUIScreen(MenuScreenType.PresentList));

        var list = Scene.Find<ScreenLayerPresentList>()!.NotReceivedList;
        Report("next page", list.OnClickRightArrow);
        Report("one present", list.Object.GetBelow<PresentCell>()!.OnClickReceiveButton);
        Report("closing", Scene.Find<PresentReceiveSingleDialog>()!.Close);
        Report("a whole page", list.OnClickReceivePresentBulk);

        void Report(string name, Action act)
        {
            var steps = Enumerable.Range(0, 2 * Time.StepsPerSecond).Select(i => Step(session, i == 0 ? act : null)).Order().ToList();
            var (spent, compiling, collecting) = steps[^1];
            Console.WriteLine($"{name,-14} worst step {spent:0.0} ms (compiling {compiling:0.0}, collecting {collecting:0.0}), "
                + $"next {steps[^2].Spent:0.0} ms");
        }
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
