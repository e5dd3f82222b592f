/*
 * Benchmarks Mixer.BeginStep with few or many looping voices, at two pitches. Play loads the
 * embedded song and starts the voices for each combination of parameters; MixOneSecond then moves
 * the same mixer on by sixty steps.
 */
using BenchmarkDotNet.Attributes;
using Lanelight.Engine;
using Lanelight.Engine.Formats;

namespace Lanelight.Bench.Sound;

/// <summary>What one second of sound costs the mixing thread.</summary>
[MemoryDiagnoser]
public class MixingBench
{
    readonly Mixer mixer = new();
    int steps;

    [Params(1, 64)]
    public int Voices { get; set; }

    [Params(0, 30)]
    public float Pitch { get; set; }

    [GlobalSetup]
    public void Play()
    {
        using var file = typeof(MixingBench).Assembly.GetManifestResourceStream("song.ogg")!;
        var data = new byte[file.Length];
        file.ReadExactly(data);
        mixer.Load("bench", new CueSheet([new Cue("song", [data])]));
        for (var i = 0; i < Voices; i++)
            new SoundSource(mixer) { Loop = true, Volume = 0.02f, Pitch = Pitch }.Play("bench", "song", i * 0.04);
        mixer.BeginStep(0);
    }

    [Benchmark]
    public void MixOneSecond()
    {
        // The count goes on from one invocation to the next, so the mixer's time only grows: 1/60,
        // 2/60, and 61/60 when the second invocation begins.
        for (var i = 0; i < 60; i++)
            mixer.BeginStep(++steps / 60.0);
    }
}
