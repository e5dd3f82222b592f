/*
 * Plays looping music and a regular tap through the speakers while other threads keep the
 * processor busy, and prints how far both stray from the clock. Run paces itself at sixty steps a
 * second, wraps each in BeginStep and EndStep, and collects samples between the two. The
 * statistics are worked out after the last step. The run must be long enough to yield samples of
 * both kinds, or Min and the indexing throw.
 */
using System.Diagnostics;
using Lanelight.Engine;
using Lanelight.Engine.Desktop;
using Lanelight.Engine.Formats;

namespace Lanelight.Bench.Sound;

/// <summary>
/// A minute of music through the real output, with every core busy: how far it gets from the clock, how evenly its
/// time runs from step to step, and how long a tap takes to reach the buffer.
/// </summary>
static class MusicAndClock
{
    [Measure("music")]
    static void BesideBusyThreads(int seconds = 60, int? busyThreads = null) => Run(seconds, busyThreads ?? Environment.ProcessorCount);

    public static void Run(int seconds, int busyThreads)
    {
        var start = Stopwatch.GetTimestamp();
        double Now() => Stopwatch.GetElapsedTime(start).TotalSeconds;
        using var mixer = new Mixer(Now);
        using var speakers = new SpeakerOutput(mixer);
        using var over = new CancellationTokenSource();
        BusyThreads.Start(busyThreads, over);

        var (music, tap) = (Load(mixer), new SoundSource(mixer, layers: 16) { Volume = 0.1f });
        music.Play("bench", "song");
        var (offsets, taps) = (new List<double>(), new List<double>());
        var tapped = 0.0;
        for (var step = 1; step <= seconds * 60; step++)
        {
            var moment = step / 60.0;
            // Milliseconds are cut to whole ones, so with less than one left this becomes Sleep(0)
            // and the loop polls the clock until the moment has come.
            while (Now() < moment)
                Thread.Sleep(Math.Max(0, (int)((moment - Now()) * 1000)));
            mixer.BeginStep(moment);
            // The first half second of music is left out, so that starting up doesn't count as
            // drift.
            if (music.Time > 0.5)
                offsets.Add((music.Time - moment) * 1000);
            // Four steps after each tap, the time passed minus the time played is its delay. If
            // 66.7 ms have passed and the tap stands at 50 ms, it took 16.7 ms. At step 4 nothing
            // has been tapped yet, which the second condition sorts out.
            if (step % 8 == 4 && tap.Time > 0)
                taps.Add((moment - tapped - tap.Time) * 1000);
            if (step % 8 == 0)
            {
                tap.Play("bench", "tap");
                tapped = Now();
            }
            mixer.EndStep();
        }
        over.Cancel();

        var jitter = offsets.Zip(offsets.Skip(1), (a, b) => Math.Abs(b - a)).ToList();
        // Measured from the first offset, so a constant delay of the output cancels out and only
        // drift is left.
        var (least, most, last) = (offsets.Min() - offsets[0], offsets.Max() - offsets[0], offsets[^1] - offsets[0]);
        taps.Sort();
        Console.WriteLine($"""
            {seconds} s beside {busyThreads} busy threads, buffers of {speakers.BufferFrames} frames
            music against clock: {least:+0.00;-0.00} to {most:+0.00;-0.00} ms, {last:+0.00;-0.00} ms at the end
            unevenness from step to step: at most {jitter.Max():0.000} ms
            from a tap to its buffer: {taps[taps.Count / 2]:0.0} ms, 99 in 100 within {taps[taps.Count * 99 / 100]:0.0} ms
            gaps: {speakers.Gaps}
            """);
    }

    static SoundSource Load(Mixer mixer)
    {
        using var file = typeof(MusicAndClock).Assembly.GetManifestResourceStream("song.ogg")!;
        var data = new byte[file.Length];
        file.ReadExactly(data);
        mixer.Load("bench", new CueSheet([new Cue("song", [data]) { Streamed = true }, new Cue("tap", [data])]));
        return new SoundSource(mixer) { Loop = true };
    }
}
