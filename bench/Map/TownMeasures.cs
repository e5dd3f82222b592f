using System.Diagnostics;
using Lanelight.Bench.Frame;
using Lanelight.Boot;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Home;
using Lanelight.Map;

namespace Lanelight.Bench.Map;

/// <summary>For each area: how long the change to it takes, and what a step of its day costs. Then the same behind a cover.</summary>
static class TownMeasures
{
    const int StepsOfADay = 96 * Time.StepsPerSecond;

    static MapController Town => MapController.Instance!;

    [Measure("town")]
    public static void Run() => MenuSteps.Run(session =>
    {
        // Not the map's: the music, which is decoded within the steps where there is no device, and the banners.
        // The boosts' timer goes on: its text, once a second, is all that a day allocates, as the day behind the cover shows.
        Scene.Find<ScreenLayerHome>()!.Object.Active = Scene.Find<ScreenLayerHeader>()!.Object.Active = false;
        SoundManager.Instance.StopBGM(0);
        foreach (var area in (uint[])[1, 2, 3, 4, 5, 1])
        {
            Change(session, area);
            Day($"{Town.SpawnCharacters.Count} members");
        }
        ScreenManager.Instance.ShowCoverBg("deckBG");
        while (Town.IsLive)
            MenuSteps.Step(session, null);
        Day("covered");
        Console.WriteLine($"  {Scene.FindAll<Drawable>().Count(part => part.Object.Layer == MapLayers.Map)} of the map's parts are drawn");
    });

    /// <summary>Counted in steps, of which the closing of the cover and its shortest stay are 45.</summary>
    static void Change(Session session, uint area)
    {
        List<(double Spent, double Compiling, double Collecting)> steps = [MenuSteps.Step(session, () => Town.ChangeArea(area, default))];
        while (ScreenManager.Instance.IsTapDisabled)
            steps.Add(MenuSteps.Step(session, null));
        var (spent, compiling, collecting) = steps.Max();
        Console.WriteLine($"area {area}: opens after {steps.Count / (double)Time.StepsPerSecond:0.00} s, "
            + $"worst step {spent:0.0} ms (compiling {compiling:0.0}, collecting {collecting:0.0})");
    }

    /// <summary>The second of two days, when every line has been said once.</summary>
    static void Day(string name)
    {
        for (var i = 0; i < StepsOfADay; i++)
            App.Step();
        var (before, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
        for (var i = 0; i < StepsOfADay; i++)
            App.Step();
        var (time, bytes) = (Stopwatch.GetElapsedTime(start), GC.GetAllocatedBytesForCurrentThread() - before);
        Console.WriteLine($"  {name}: {time.TotalMilliseconds / StepsOfADay:0.000} ms a step, {bytes} bytes allocated in the day");
    }
}
