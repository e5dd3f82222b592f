using System.Diagnostics;
using Lanelight.Boot;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Engine.Desktop;
using Lanelight.Play;

namespace Lanelight.Bench.Play;

/// <summary>A whole song played perfectly: what each of its steps costs, and how well its notes keep to the music.</summary>
static class PlayMeasures
{
    /// <summary>Steps between two pictures; a graphics card made of software can't follow more.</summary>
    const int PictureEvery = 12;

    /// <summary>As fast as it goes: time and memory of every step between the first note and the last.</summary>
    public static void Steps(int song, string difficulty)
    {
        using var session = Open(song, difficulty);
        var (steps, pictures) = (new List<(double Time, long Memory)>(), new List<(double Time, long Memory)>());
        while (!App.IsEnding)
        {
            Background.WaitForIdle(TimeSpan.FromSeconds(1));
            var isPlaying = Scene.Find<InGameManager>() is { GameStateCurrent_: GameState.PlayingSound };
            // Mixing comes first and isn't counted: with speakers it has a thread of its own.
            Time.Advance();
            Mixer.Main.BeginStep(Time.RealTime);
            var step = Cost(static () => Scene.Step(double.PositiveInfinity));
            Mixer.Main.EndStep();
            if (isPlaying)
                steps.Add(step);
            if (Time.Frame % PictureEvery == 0)
                pictures.Add(Cost(() => session.Loop.Draw()));
        }

        // Other programs take the processor now and then; medians leave that out.
        var busiest = steps.Chunk(Time.StepsPerSecond).Max(static second => Median(second.Select(static step => step.Time)));
        Console.WriteLine($"""
            song {song}, {difficulty}: {steps.Count} steps
            a step takes {Median(steps.Select(static step => step.Time)):0.000} ms, {busiest:0.000} ms in the busiest second, at most {steps.Max(static step => step.Time):0.0} ms
            {steps.Count(static step => step.Memory > 0)} steps allocate, at most {steps.Max(static step => step.Memory)} bytes
            """);
    }

    static Session Open(int song, string difficulty, params Component[] observers)
    {
        var session = new Session(new ProgramOptions { Song = song, Difficulty = difficulty }, offscreen: true);
        var hand = new SceneObject("Hand", [new PlayerHand(0), .. observers]);
        Scene.Add(hand);
        Scene.Keep(hand);
        return session;
    }

    static double Median(IEnumerable<double> values) => values.Order().ToArray() is var ordered ? ordered[ordered.Length / 2] : 0;

    static (double Time, long Memory) Cost(Action work)
    {
        var (memory, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
        work();
        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - memory);
    }

    /// <summary>In real time, beside busy threads and without pictures. Every ten seconds everything stands still for half of one.</summary>
    public static void Clock(int song, string difficulty, int busyThreads)
    {
        var clock = new ClockObserver();
        using var session = Open(song, difficulty, clock);
        using var over = new CancellationTokenSource();
        for (var i = 0; i < busyThreads; i++)
            new Thread(() => { while (!over.IsCancellationRequested) Thread.SpinWait(1000); }) { IsBackground = true }.Start();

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
            notes ahead of the music by {clock.Leads[0]:+0.0;-0.0} to {clock.Leads[^1]:+0.0;-0.0} ms, mostly {clock.Leads[clock.Leads.Count / 2]:+0.0;-0.0} ms
            steps more than 16 ms off: {clock.Leads.Count(static lead => Math.Abs(lead) > 16)} of {clock.Leads.Count}
            """);
    }

    /// <summary>Compares what the notes go by with what is heard when their picture is seen: one refresh after the step.</summary>
    sealed class ClockObserver : Component
    {
        public List<double> Leads { get; } = [];

        protected internal override void OnLateUpdate()
        {
            if (Scene.Find<InGameManager>() is { GameStateCurrent_: GameState.PlayingSound, MusicManager_: { HasStarted: true, IsPlaying: true } music } play && music.PlaybackTime > 0.1)
                Leads.Add((play.GetInGameSec() - Time.Delta - (music.PlaybackTime - music.LatencySec_)) * 1000);
        }
    }
}
