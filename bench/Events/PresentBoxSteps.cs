using System.Diagnostics;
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

        var list = Scene.Find<ScreenLayerPresentList>()!.NotReceivedList;
        Report("next page", list.OnClickRightArrow);
        Report("one present", list.Object.GetBelow<PresentCell>()!.OnClickReceiveButton);
        Report("closing", Scene.Find<PresentReceiveSingleDialog>()!.Close);
        Report("a whole page", list.OnClickReceivePresentBulk);

        void Report(string name, Action act)
        {
            var times = Enumerable.Range(0, 2 * Time.StepsPerSecond).Select(i => Step(session, i == 0 ? act : null)).Order().ToList();
            Console.WriteLine($"{name,-14} median {times[times.Count / 2]:0.00} ms, worst {times[^1]:0.0} ms, next {times[^2]:0.0} ms");
        }
    }

    /// <summary>Milliseconds of the step; then it is drawn, and the rest of its sixtieth of a second passes.</summary>
    static double Step(Session session, Action? act)
    {
        var watch = Stopwatch.StartNew();
        act?.Invoke();
        App.Step();
        var spent = watch.Elapsed.TotalMilliseconds;
        session.Loop.Draw();
        Thread.Sleep(Math.Max(0, 16 - (int)watch.ElapsedMilliseconds));
        return spent;
    }
}
