using System.Diagnostics;
using Lanelight.Boot;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Protocol;

namespace Lanelight.Bench.Content;

/// <summary>How large the content is, and how long a player waits for it.</summary>
static class StartMeasures
{
    const string Folder = "artifacts/bench/start";

    [Measure("content sizes")]
    public static void Sizes()
    {
        var built = File.ReadAllBytes(Path.Combine(ContentFolder.Path, "catalogue.bin"));
        var catalogue = new QovSerializer().Deserialize<AssetBundleInfo>(built);
        foreach (var category in catalogue.bundles!.Values.GroupBy(bundle => bundle.category))
            Console.WriteLine($"{category.Sum(bundle => bundle.fileSize) / 1e6,6:0.0} MB  {category.Key}, {category.Count()} bundles");
        var files = new DirectoryInfo(ContentFolder.Path).EnumerateFiles("*", SearchOption.AllDirectories);
        Console.WriteLine($"{files.Sum(file => file.Length) / 1e6,6:0.0} MB  all built content, with what ships inside the program");
    }

    [Measure("content first")]
    static void First() => Start(isFirst: true);

    [Measure("content again")]
    static void Again() => Start(isFirst: false);

    /// <summary>In real time and without pictures, from the end of the tap's animation until the first menu is uncovered.</summary>
    /// <param name="isFirst">Without the files of an earlier run.</param>
    public static void Start(bool isFirst)
    {
        if (isFirst && Directory.Exists(Folder))
            Directory.Delete(Folder, recursive: true);
        var options = new ProgramOptions { DataFolder = Path.GetFullPath(Folder), ShowsSplash = false };
        using var session = new Session(options, offscreen: true);
        var pace = new Pace();
        // The splash takes longer than this even when it is skipped.
        while (Time.RealTime < 3)
            pace.Step();
        session.Loop.Draw();

        var (clock, steps) = (Stopwatch.StartNew(), new List<(double Time, string Scene, bool IsDownloading)>());
        Scene.Find<TitleController>()!.StartWithoutTouch();
        while (!MenuBootData.Instance.Initialized || ScreenManager.Instance.IsActiveScreen(MenuScreenType.Loading))
        {
            var wasDownloading = AssetBundleManager.Instance.IsDownloading;
            steps.Add((pace.Step(), Scene.Name, wasDownloading && AssetBundleManager.Instance.IsDownloading));
        }
        Console.WriteLine($"{clock.Elapsed.TotalSeconds:0.00} s to the first menu, {steps.Count} steps");
        foreach (var phase in steps.GroupBy(step => step.IsDownloading ? "while downloads run" : $"otherwise in {step.Scene}"))
            Console.WriteLine($"  {phase.Key}: {phase.Count()} steps, the worst {Worst(phase.Select(step => step.Time))} ms");
    }

    static string Worst(IEnumerable<double> times) => string.Join(", ", times.OrderDescending().Take(4).Select(time => $"{time:0.0}"));
}

/// <summary>Takes sixty steps a second.</summary>
sealed class Pace
{
    readonly Stopwatch sinceStep = Stopwatch.StartNew();

    /// <summary>Waits for the step's moment and returns the milliseconds that it took.</summary>
    public double Step()
    {
        while (sinceStep.Elapsed.TotalSeconds < 1.0 / Time.StepsPerSecond - 0.0005)
            Thread.Sleep(1);
        sinceStep.Restart();
        App.Step();
        return sinceStep.Elapsed.TotalMilliseconds;
    }
}
