namespace Lanelight.Studio.Sounds;

/// <summary>
/// One stroke on an instrument of our own: soft mallets, plucked glass, strings, a skin, air.
/// Times are in seconds; `Length` is how long it takes to fade to a thousandth.
/// </summary>
public sealed record Stroke(string Instrument, double Hertz)
{
    public double At { get; init; }
    public double Length { get; init; } = 0.3;
    public double Gain { get; init; } = 1;
    /// <summary>Where the pitch slides to.</summary>
    public double To { get; init; }
    /// <summary>How softly it starts.</summary>
    public double Rise { get; init; } = 0.001;
    /// <summary>Of air: how wide the band is, in octaves.</summary>
    public double Width { get; init; } = 1;
}

/// <summary>Plays strokes. The same strokes with the same seed give the same samples.</summary>
public static class Strokes
{
    /// <summary>Each partial: its pitch beside the first, its strength, and how long it sounds beside the first.</summary>
    static readonly Dictionary<string, (double Ratio, double Gain, double Length)[]> Partials = new()
    {
        ["mallet"] = [(1, 1, 1), (3.93, 0.22, 0.25), (9.2, 0.08, 0.08)],
        ["glass"] = [(1, 1, 1), (2.32, 0.42, 0.7), (4.25, 0.28, 0.45), (6.63, 0.16, 0.3), (9.38, 0.08, 0.2)],
        ["bell"] = [(0.5, 0.3, 1.2), (1, 1, 1), (1.19, 0.35, 0.8), (1.5, 0.3, 0.7), (2, 0.5, 0.6), (2.74, 0.2, 0.4), (4.1, 0.14, 0.25)],
        ["wood"] = [(1, 1, 1), (2.57, 0.5, 0.6), (4.95, 0.25, 0.35)],
        ["skin"] = [(1, 1, 1), (1.59, 0.35, 0.6), (2.14, 0.2, 0.45)],
        ["whistle"] = [(1, 1, 1), (2, 0.12, 1), (3, 0.04, 1)],
        ["reed"] = [(1, 1, 1), (2, 0.6, 0.9), (3, 0.45, 0.8), (4, 0.3, 0.7), (5, 0.2, 0.6), (6, 0.12, 0.5), (7, 0.08, 0.4)],
    };

    public static IEnumerable<string> Names => Partials.Keys.Append("string").Append("air");

    public static Sound Play(IEnumerable<Stroke> strokes, int rate, int seed, double cents = 0)
    {
        var all = strokes.ToList();
        var samples = new float[(int)((all.Max(stroke => stroke.At + stroke.Length) + 0.005) * rate)];
        var random = new Random(seed);
        foreach (var stroke in all)
        {
            var tuned = stroke with { Hertz = stroke.Hertz * Math.Pow(2, cents / 1200), To = stroke.To * Math.Pow(2, cents / 1200) };
            var at = samples.AsSpan((int)(stroke.At * rate), (int)(stroke.Length * rate));
            if (stroke.Instrument == "air")
                Blow(tuned, at, rate, random);
            else if (stroke.Instrument == "string")
                Pluck(tuned, at, rate, random);
            else
                Ring(tuned, at, rate);
        }
        return new Sound(rate, samples);
    }

    static void Ring(Stroke stroke, Span<float> samples, int rate)
    {
        foreach (var (ratio, gain, length) in Partials[stroke.Instrument])
        {
            if (stroke.Hertz * ratio > rate * 0.45)
                continue;
            var phase = 0.0;
            for (var i = 0; i < samples.Length; i++)
            {
                phase += 2 * Math.PI * HertzAt(stroke, i / (double)samples.Length) * ratio / rate;
                samples[i] += (float)(stroke.Gain * gain * Math.Sin(phase) * Envelope(stroke, i, rate, stroke.Length * length));
            }
        }
    }

    /// <summary>Noise in a band that may move.</summary>
    static void Blow(Stroke stroke, Span<float> samples, int rate, Random random)
    {
        var q = 1 / (Math.Pow(2, stroke.Width / 2) - Math.Pow(2, -stroke.Width / 2));
        var (low, band) = (0.0, 0.0);
        for (var i = 0; i < samples.Length; i++)
        {
            // a filter whose frequency may change at every sample
            var speed = 2 * Math.Sin(Math.PI * Math.Min(HertzAt(stroke, i / (double)samples.Length), rate / 6.5) / rate);
            low += speed * band;
            band += speed * (random.NextDouble() * 2 - 1 - low - band / q);
            samples[i] += (float)(stroke.Gain * band / Math.Sqrt(q) * Envelope(stroke, i, rate, stroke.Length));
        }
    }

    /// <summary>A burst that runs around a loop as long as one swing of the string and loses its edge.</summary>
    static void Pluck(Stroke stroke, Span<float> samples, int rate, Random random)
    {
        var period = rate / stroke.Hertz;
        var loop = new double[(int)period + 2];
        var soft = 0.0;
        for (var i = 0; i < loop.Length; i++)
            loop[i] = soft += 0.55 * (random.NextDouble() * 2 - 1 - soft);
        var decay = Math.Pow(0.001, period / rate / stroke.Length);
        var (place, last) = (0.0, 0.0);
        for (var i = 0; i < samples.Length; i++)
        {
            var index = (int)place;
            var next = loop[index] + (place - index) * (loop[(index + 1) % loop.Length] - loop[index]);
            last = decay * (0.6 * next + 0.4 * last);
            loop[index] = last;
            place = (place + 1) % period;
            samples[i] += (float)(stroke.Gain * 1.6 * next * Math.Min(1, (samples.Length - i) / (0.01 * rate)));
        }
    }

    static double HertzAt(Stroke stroke, double part) =>
        stroke.To == 0 ? stroke.Hertz : stroke.Hertz * Math.Pow(stroke.To / stroke.Hertz, Math.Sqrt(part));

    static double Envelope(Stroke stroke, int sample, int rate, double length)
    {
        var time = sample / (double)rate;
        var rise = Math.Min(1, time / stroke.Rise);
        return rise * rise * (3 - 2 * rise) * Math.Pow(0.001, Math.Max(0, time - stroke.Rise) / length);
    }
}
