using System.Diagnostics;
using Lanelight.Boot;
using Lanelight.Engine;
using Lanelight.Engine.Desktop;
using Lanelight.Play;

namespace Lanelight.Bench.Play;

/// <summary>A whole song played perfectly: what each of its steps costs, and how well its notes keep to the music.</summary>
static class PlayMeasures
{
    /// <summary>Steps between two pictures; a graphics card made of software can't follow more.</summary>
    const int PictureEvery = 12;

    /// <summary>With busy threads it is a play in real time.</summary>
    [Measure("play")]
    static void Alone(int song, string difficulty, int? busyThreads = null)
    {
        if (busyThreads is { } count)
            Clock(song, difficulty, count);
        else
            Steps(song, difficulty, players: null);
    }

    [Measure("fever")]
    static void WithFever(int song, string difficulty) => Steps(song, difficulty, players: 5);

    /// <summary>In a real window and in real time: the pictures of each second while the music plays.</summary>
    [Measure("window")]
    static void InWindow(int song, string difficulty, int? players = null)
    {
        var counter = new PictureCounter();
        using var session = Open(song, difficulty, players, offscreen: false, new PlayerHand(0), counter);
        counter.Loop = session.Loop;
        session.Run();
        var rates = counter.Rates;
        Console.WriteLine($"pictures a second: {rates.Average():0.0} on average, at least {rates.Min()}\n{string.Join(' ', rates)}");
    }

    /// <summary>As fast as it goes: time and memory of every step between the first note and the last, the hand's apart.</summary>
    /// <remarks>With players it is a co-op play, which has a fever.</remarks>
    public static void Steps(int song, string difficulty, int? players)
    {
        var hand = new HandMeter();
        using var session = Open(song, difficulty, players, offscreen: true, hand.Before, new PlayerHand(0), hand.After);
        List<Step> steps = [], hands = [], cutins = [];
        List<(double Wall, double Processor)> pictures = [];
        while (!App.IsEnding)
        {
            Background.WaitForIdle(TimeSpan.FromSeconds(1));
            var cutinBefore = Scene.Find<InGameCutinController>()?.CurrentCutin;
            // Mixing comes first and isn't counted: with speakers it has a thread of its own.
            Time.Advance();
            Mixer.Main.BeginStep(Time.RealTime);
            var start = Step.Now;
            Scene.Step(double.PositiveInfinity);
            var step = Step.Now - start;
            Mixer.Main.EndStep();
            var isPlaying = Scene.Find<InGameManager>() is { GameStateCurrent_: GameState.PlayingSound };
            if (isPlaying)
            {
                steps.Add(step - hand.Cost);
                hands.Add(hand.Cost);
                if (Scene.Find<InGameCutinController>()?.CurrentCutin is { } cutin && cutin != cutinBefore)
                    cutins.Add(steps[^1]);
            }
            if (Time.Frame % PictureEvery == 0 && PictureTime(session) is var time && isPlaying)
                pictures.Add(time);
        }

        Console.WriteLine($"song {song}, {difficulty}: {steps.Count} steps");
        Report("the game", steps);
        Report("the scripted hand", hands);
        var (first, worst) = (cutins.FirstOrDefault().Time, cutins.DefaultIfEmpty().Max(static step => step.Time));
        Console.WriteLine($"a step that begins a cut-in: the first {first:0.00} ms, the worst {worst:0.00} ms");
        ReportPictures("by the clock", [.. pictures.Select(static picture => picture.Wall)]);
        ReportPictures("of all processors", [.. pictures.Select(static picture => picture.Processor)]);
    }

    /// <summary>Reading the picture back makes a graphics card of software finish it.</summary>
    static (double Wall, double Processor) PictureTime(Session session)
    {
        var (start, used) = (Stopwatch.GetTimestamp(), Environment.CpuUsage.TotalTime);
        session.Loop.TakePicture();
        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds, (Environment.CpuUsage.TotalTime - used).TotalMilliseconds);
    }

    static void ReportPictures(string measure, double[] times) => Console.WriteLine(
        $"a picture, drawn and read back, {measure}: {Median(times):0.0} ms, at best {times.Min():0.0} ms, " +
        $"{times.Chunk(10).Max(Median):0.0} ms in the busiest two seconds");

    static void Report(string whose, List<Step> steps)
    {
        // Other programs take the processor now and then; medians leave that out.
        var busiest = steps.Chunk(Time.StepsPerSecond).Max(static second => Median(second.Select(static step => step.Time)));
        var (usual, worst) = (Median(steps.Select(static step => step.Time)), steps.Index().MaxBy(static step => step.Item.Time));
        var allocating = steps.Index().Where(static step => step.Item.Memory > 0).ToList();
        var first = allocating.Take(40).Select(static step => $" step {step.Index}: {step.Item.Memory} B");
        Console.WriteLine($"""
            {whose}: {usual:0.000} ms a step, {busiest:0.000} ms in the busiest second
              at most {worst.Item.Time:0.0} ms (step {worst.Index})
              {allocating.Count} steps allocate{string.Join(',', first)}
            """);
    }

    static Session Open(int song, string difficulty, int? players, bool offscreen, params Component[] handAndObservers)
    {
        // A folder of its own: the player's settings would change what is measured.
        var folder = Directory.CreateTempSubdirectory("lanelight-bench-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
        var options = new ProgramOptions { Song = song, Difficulty = difficulty, Players = players, DataFolder = folder };
        var session = new Session(options, offscreen);
        var hand = new SceneObject("Hand", handAndObservers);
        Scene.Add(hand);
        Scene.Keep(hand);
        return session;
    }

    static double Median(IEnumerable<double> values) => values.Order().ToArray() is var ordered ? ordered[ordered.Length / 2] : 0;

    /// <summary>In real time, beside busy threads and without pictures. Every ten seconds all stands still for half of one.</summary>
    public static void Clock(int song, string difficulty, int busyThreads)
    {
        var clock = new ClockObserver();
        using var session = Open(song, difficulty, null, offscreen: true, new PlayerHand(0), clock);
        using var over = new CancellationTokenSource();
        BusyThreads.Start(busyThreads, over);

        var start = Stopwatch.GetTimestamp();
        double Now() => Stopwatch.GetElapsedTime(start).TotalSeconds;
        using var mixer = Mixer.Main = new Mixer(Now);
        using var speakers = new SpeakerOutput(mixer);
        while (!App.IsEnding)
        {
            if (Time.Frame % (10 * Time.StepsPerSecond) == 0)
                Thread.Sleep(500);
            while (Now() < Time.RealTime + Time.UnscaledDelta)
                Thread.Sleep(1);
            App.Step();
        }
        over.Cancel();
        clock.Leads.Sort();
        Console.WriteLine($"""
            song {song}, {difficulty}, beside {busyThreads} busy threads
            notes ahead of the music by {clock.Leads[0]:+0.0;-0.0} to {clock.Leads[^1]:+0.0;-0.0} ms
              mostly {clock.Leads[clock.Leads.Count / 2]:+0.0;-0.0} ms
            steps more than 16 ms off: {clock.Leads.Count(static lead => Math.Abs(lead) > 16)} of {clock.Leads.Count}
            """);
    }

    /// <summary>Milliseconds, and bytes allocated on the main thread.</summary>
    readonly record struct Step(double Time, long Memory)
    {
        public static Step Now => new(Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency, GC.GetAllocatedBytesForCurrentThread());

        public static Step operator -(Step a, Step b) => new(a.Time - b.Time, a.Memory - b.Memory);
    }

    /// <summary>Measures the late update that runs between those of its two components.</summary>
    sealed class HandMeter
    {
        public Stamp Before { get; } = new();

        public Stamp After { get; } = new();

        public Step Cost => After.At - Before.At;

        public sealed class Stamp : Component
        {
            public Step At { get; private set; }

            protected internal override void OnLateUpdate() => At = Step.Now;
        }
    }

    sealed class PictureCounter : Component
    {
        long counted;

        public GameLoop? Loop { get; set; }

        public List<long> Rates { get; } = [];

        protected internal override void OnLateUpdate()
        {
            if (Time.Frame % Time.StepsPerSecond != 0)
                return;
            if (Scene.Find<InGameManager>() is { GameStateCurrent_: GameState.PlayingSound })
                Rates.Add(Loop!.Pictures - counted);
            counted = Loop!.Pictures;
        }
    }

    /// <summary>Compares what the notes go by with what is heard when their picture is seen: one refresh after the step.</summary>
    sealed class ClockObserver : Component
    {
        public List<double> Leads { get; } = [];

        protected internal override void OnLateUpdate()
        {
            if (Scene.Find<InGameManager>() is
                { GameStateCurrent_: GameState.PlayingSound, MusicManager_: { HasStarted: true, IsPlaying: true } music } play &&
                music.PlaybackTime > 0.1)
                Leads.Add((play.GetInGameSec() - Time.Delta - (music.PlaybackTime - music.LatencySec_)) * 1000);
        }
    }
}
