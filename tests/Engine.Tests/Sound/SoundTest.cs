using Lanelight.Engine.Formats;

namespace Lanelight.Engine.Tests.Sound;

/// <summary>
/// A mixer that runs with the steps, what it mixed, and two recordings: a quarter second of a steady tone (480 Hz,
/// half of full scale) and a song of three seconds whose pitch tells every place apart.
/// </summary>
public abstract class SoundTest
{
    protected const int StepFrames = 800;

    /// <summary>A short recording is kept in 16 bits a sample.</summary>
    protected const float Rounding = 0.0001f;

    static readonly byte[] ToneFile = Read("tone.ogg");
    static readonly byte[] SongFile = Read("song.ogg");
    protected static readonly float[] Tone = Decode(ToneFile);
    internal static readonly float[] Song = Decode(SongFile);

    int steps;

    protected SoundTest()
    {
        Mixer.Mixed += block => Heard.AddRange(block);
        Mixer.BeginStep(0);
        Mixer.Load("test", Sheet);
    }

    protected static CueSheet Sheet { get; } = new(
    [
        new Cue("tone", [ToneFile]),
        new Cue("half tone", [ToneFile]) { Volume = 0.5f },
        new Cue("turns", [ToneFile, SongFile]),
        new Cue("short song", [SongFile]),
        new Cue("song", [SongFile]) { Streamed = true },
        new Cue("looped song", [SongFile]) { Streamed = true, LoopStart = 30_000, LoopEnd = 100_000 },
        new Cue("looped short song", [SongFile]) { LoopStart = 30_000, LoopEnd = 100_000 },
        new Cue("damaged", [new byte[] { 1, 2, 3 }]),
    ]);

    protected Mixer Mixer { get; } = new();

    /// <summary>All that was mixed: stereo, interleaved.</summary>
    protected List<float> Heard { get; } = [];

    protected void Step(int count = 1)
    {
        for (var i = 0; i < count; i++)
            Mixer.BeginStep(++steps / 60.0);
    }

    protected SoundSource Play(string cue, double start = 0, float volume = 1)
    {
        var source = new SoundSource(Mixer) { Volume = volume };
        source.Play("test", cue, start);
        return source;
    }

    protected float[] HeardFrames(int from, int count) => [.. Heard.Skip(from * 2).Take(count * 2)];

    protected static float[] Frames(float[] recording, int from, int count) => recording[(from * 2)..((from + count) * 2)];

    /// <summary>Sample by sample, but for rounding.</summary>
    internal static void AssertSame(IReadOnlyList<float> expected, IReadOnlyList<float> heard)
    {
        Assert.Equal(expected.Count, heard.Count);
        for (var i = 0; i < heard.Count; i++)
            if (MathF.Abs(expected[i] - heard[i]) > Rounding)
                Assert.Fail($"Sample {i} is {heard[i]} instead of {expected[i]}");
    }

    /// <summary>The largest step between neighbouring samples of a side: a click is one.</summary>
    protected static float SharpestEdge(IReadOnlyList<float> sound)
    {
        var edge = 0f;
        for (var i = 2; i < sound.Count; i++)
            edge = Math.Max(edge, Math.Abs(sound[i] - sound[i - 2]));
        return edge;
    }

    internal static byte[] Read(string name)
    {
        using var file = typeof(SoundTest).Assembly.GetManifestResourceStream(name)!;
        var data = new byte[file.Length];
        file.ReadExactly(data);
        return data;
    }

    static float[] Decode(byte[] file)
    {
        using var vorbis = new VorbisFrames(file);
        var frames = new float[vorbis.Length * 2];
        Assert.Equal(vorbis.Length, vorbis.Read(frames));
        return frames;
    }
}
