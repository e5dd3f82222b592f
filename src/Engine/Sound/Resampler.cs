using System.Runtime.CompilerServices;

namespace Lanelight.Engine;

/// <summary>Plays a recording faster or slower: a cubic curve through the four nearest frames.</summary>
struct Resampler
{
    const int Around = 4;
    const int FastestStep = 8;

    [InlineArray(Around * 2)]
    struct Recent
    {
        float first;
    }

    Recent recent;
    double phase;

    public bool IsPrimed { get; private set; }

    /// <summary>Fills up to a block of frames, each a step of recorded frames on from the one before.</summary>
    [SkipLocalsInit]
    public int Read(Span<float> frames, double step, Deck deck)
    {
        step = Math.Min(step, FastestStep);
        if (!IsPrimed)
            Prime(deck);

        var count = frames.Length / 2;
        var needed = (int)(phase + count * step);
        Span<float> input = stackalloc float[(Around + Mixer.BlockFrames * FastestStep + 1) * 2];
        ((ReadOnlySpan<float>)recent).CopyTo(input);
        var fresh = input.Slice(Around * 2, needed * 2);
        var got = deck.ReadRecorded(fresh);
        fresh[(got * 2)..].Clear();

        for (var i = 0; i < count; i++)
        {
            var at = phase + i * step;
            var from = (int)at;
            var share = (float)(at - from);
            frames[i * 2] = Curve(input[(from * 2)..], share);
            frames[i * 2 + 1] = Curve(input[(from * 2 + 1)..], share);
        }
        input.Slice(needed * 2, Around * 2).CopyTo(recent);
        phase = phase + count * step - needed;
        return got == needed ? count : (int)(got / step);
    }

    /// <summary>Reads ahead, so that the first frame played is the first one recorded.</summary>
    void Prime(Deck deck)
    {
        IsPrimed = true;
        Span<float> ahead = recent;
        deck.ReadRecorded(ahead[2..]);
    }

    /// <summary>The value between the second and the third of four samples, which lie two apart.</summary>
    static float Curve(ReadOnlySpan<float> samples, float share)
    {
        var (a, b, c, d) = (samples[0], samples[2], samples[4], samples[6]);
        return b + 0.5f * share * (c - a + share * (2 * a - 5 * b + 4 * c - d + share * (3 * (b - c) + d - a)));
    }
}
