using System.Diagnostics;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Engine.Desktop;
using Lanelight.Frame;

namespace Lanelight.Bench.Models;

/// <summary>How long half-figures take to appear, what five cost while they move and speak, and what stays of those that went.</summary>
static class HalfFigureMeasures
{
    const int MeasuredSteps = 600, FiguresPerVisit = 4;

    /// <summary>A software renderer holds on to the textures of its last few dozen frames, so each figure must stay for some.</summary>
    const int FramesPerFigure = 16;

    /// <summary>
    /// Enough drawings for the runtime to have optimised the renderer. It then binds SDL's functions once more, which allocates 32 B each.
    /// </summary>
    const int WarmingRounds = 3;

    static readonly string[] Keys = ["001_stage", "007_casual", "016_casual", "021_stage", "025_casual"];
    static readonly string[] Motions = ["wave", "laugh", "think", "cheer", "sing"];
    static readonly TimeSpan StepTime = TimeSpan.FromSeconds(1.0 / Time.StepsPerSecond);

    [Measure("half-figures")]
    public static void Run()
    {
        App.Begin();
        using var window = new Window(new WindowOptions("Bench") { Offscreen = true });
        var loop = new GameLoop(window);
        var root = Scene.Add(new SceneObject("UI Root", new UIRoot(), new Camera()) { Layer = RenderLayer.UI });
        Scene.Add(new SceneObject("Managers", new SoundManager(), new VaskDeformUtil()));

        // What the game has done long before it shows a member: drawn something, and read a bundle.
        root.AddChild(new SceneObject("Ground", new Image { Texture = Texture.White }) { Layer = RenderLayer.UI });
        AssetLoaderManager.Instance.CreateAssetLoader("musicjacket/01").LoadResource<Texture>("jacket");
        Background.WaitForIdle(TimeSpan.FromSeconds(5));
        App.Step();
        loop.Draw();
        loop.Present();

        var figures = Keys.Select((key, i) => Appear(loop, root, key, (i - 2) * 260)).ToList();
        foreach (var key in Keys)
            Finish(SoundManager.Instance.LoadSoundBundleAsync(AssetBundleNames.GetSystemDeformVoiceBundleName(uint.Parse(key[..3]))));
        for (var round = 0; round < WarmingRounds; round++)
            Speak(loop, figures);
        Speak(loop, figures, report: true);
        figures.ForEach(figure => figure.Object.Destroy());
        ComeAndGo(loop, root);
    }

    /// <summary>Every model in turn, several times over, with the collection that a member's screen or a story starts on leaving.</summary>
    static void ComeAndGo(GameLoop loop, SceneObject root)
    {
        var files = Directory.GetFiles(Path.Combine(ContentFolder.Path, "deform", "chara"));
        var figure = new VaskDeformModel();
        root.AddChild(new SceneObject("Visitor", figure) { Layer = RenderLayer.UI });
        Console.Write($"{files.Length} figures come and go: {Environment.WorkingSet >> 20} MB before; the most in each round:");
        for (var round = 0; round < 3; round++)
        {
            var most = 0L;
            foreach (var (index, file) in files.Index())
            {
                if (index % FiguresPerVisit == 0)
                    GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
                Finish(figure.LoadModelFromLocalCache(Path.GetFileNameWithoutExtension(file), loaded => loaded.IsRender = true));
                for (var frame = 0; frame < FramesPerFigure; frame++)
                {
                    App.Step();
                    loop.Draw();
                }
                most = Math.Max(most, Environment.WorkingSet);
            }
            Console.Write($" {most >> 20} MB");
        }
        Console.WriteLine();
    }

    /// <summary>
    /// In real time. Only the step that first shows the figure is drawn: a graphics card made of software can't keep up.
    /// </summary>
    static VaskDeformModel Appear(GameLoop loop, SceneObject root, string key, float x)
    {
        var figure = new VaskDeformModel();
        root.AddChild(new SceneObject(key, figure) { Layer = RenderLayer.UI }.At(x, 0));
        var (start, worst, steps) = (Stopwatch.GetTimestamp(), TimeSpan.Zero, 0);
        for (var isShown = false; !isShown; steps++)
        {
            Thread.Sleep(TimeSpan.FromTicks(Math.Max(0, (StepTime * steps - Stopwatch.GetElapsedTime(start)).Ticks)));
            var before = Stopwatch.GetTimestamp();
            isShown = figure.IsRender;
            App.Step();
            if (steps == 0)
                figure.StartRoutine(figure.LoadModelFromLocalCache(key, loaded => loaded.IsRender = true));
            worst = TimeSpan.FromTicks(Math.Max(worst.Ticks, Stopwatch.GetElapsedTime(before).Ticks));
        }
        Console.WriteLine($"{key} appears after {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms, in {steps} steps, " +
                          $"four of them the loader's own pauses; the worst takes {worst.TotalMilliseconds:0.0} ms");
        loop.Draw();
        loop.Present();
        figure.Voice!.SetLipSyncParam(true, 1, VaskDeformVoice.Mouth);
        figure.Expression!.ChangeMotion("smile");
        return figure;
    }

    /// <summary>Mixing isn't counted: with speakers it has a thread of its own.</summary>
    static void Speak(GameLoop loop, List<VaskDeformModel> figures, bool report = false)
    {
        var (times, allocated) = (new List<double>(MeasuredSteps), 0L);
        for (var step = 0; step < MeasuredSteps; step++)
        {
            for (var i = 0; i < figures.Count && step % 100 == 0; i++)
            {
                figures[i].Motion!.ChangeMotion(Motions[(i + step / 100) % Motions.Length]);
                figures[i].Voice!.Play($"voice_{Keys[i][..3]}_smile", 1, null, null);
            }
            Time.Advance();
            Mixer.Main.BeginStep(Time.RealTime);
            var (before, memory) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            Scene.Step(double.PositiveInfinity);
            times.Add(Stopwatch.GetElapsedTime(before).TotalMilliseconds);
            if (step % 20 == 0)
                loop.Submit();
            allocated += GC.GetAllocatedBytesForCurrentThread() - memory;
            Mixer.Main.EndStep();
            if (step % 20 == 0)
                loop.Present();
        }
        times.Sort();
        if (report)
            Console.WriteLine($"five speaking half-figures: {times[times.Count / 2]:0.000} ms a step, " +
                              $"{times[times.Count * 99 / 100]:0.000} ms at the 99th percentile; " +
                              $"{allocated} B allocated in {MeasuredSteps} steps");
    }

    static void Finish(System.Collections.IEnumerator steps)
    {
        for (var routine = SoundManager.Instance.StartRoutine(steps); !routine.HasEnded; App.Step())
            Background.WaitForIdle(TimeSpan.FromSeconds(1));
    }
}
