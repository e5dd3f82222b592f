namespace Lanelight.Studio.Sounds;

/// <summary>
/// A second-order filter. Run it once over each channel: it remembers the samples before.
/// </summary>
public sealed class Filter
{
    readonly double b0, b1, b2, a1, a2;
    double z1, z2;

    Filter(double b0, double b1, double b2, double a0, double a1, double a2) =>
        (this.b0, this.b1, this.b2, this.a1, this.a2) = (b0 / a0, b1 / a0, b2 / a0, a1 / a0, a2 / a0);

    /// <summary>Takes away what lies below the frequency.</summary>
    public static Filter LowCut(int rate, double hertz, double q = 0.7071)
    {
        var (cos, alpha) = Angle(rate, hertz, q);
        return new((1 + cos) / 2, -1 - cos, (1 + cos) / 2, 1 + alpha, -2 * cos, 1 - alpha);
    }

    /// <summary>Takes away what lies above the frequency.</summary>
    public static Filter HighCut(int rate, double hertz, double q = 0.7071)
    {
        var (cos, alpha) = Angle(rate, hertz, q);
        return new((1 - cos) / 2, 1 - cos, (1 - cos) / 2, 1 + alpha, -2 * cos, 1 - alpha);
    }

    /// <summary>Leaves only a band around the frequency, with a gain of 1 in its middle.</summary>
    public static Filter Band(int rate, double hertz, double q)
    {
        var (cos, alpha) = Angle(rate, hertz, q);
        return new(alpha, 0, -alpha, 1 + alpha, -2 * cos, 1 - alpha);
    }

    /// <summary>Raises or lowers a band around the frequency.</summary>
    public static Filter Bell(int rate, double hertz, double decibels, double q = 1)
    {
        var (cos, alpha) = Angle(rate, hertz, q);
        var gain = Math.Pow(10, decibels / 40);
        return new(1 + alpha * gain, -2 * cos, 1 - alpha * gain, 1 + alpha / gain, -2 * cos, 1 - alpha / gain);
    }

    /// <summary>Raises or lowers everything above the frequency.</summary>
    public static Filter HighShelf(int rate, double hertz, double decibels)
    {
        var (cos, alpha) = Angle(rate, hertz, 0.7071);
        var gain = Math.Pow(10, decibels / 40);
        var root = 2 * Math.Sqrt(gain) * alpha;
        return new(
            gain * (gain + 1 + (gain - 1) * cos + root), -2 * gain * (gain - 1 + (gain + 1) * cos),
            gain * (gain + 1 + (gain - 1) * cos - root),
            gain + 1 - (gain - 1) * cos + root, 2 * (gain - 1 - (gain + 1) * cos), gain + 1 - (gain - 1) * cos - root);
    }

    public double Next(double sample)
    {
        var result = b0 * sample + z1;
        z1 = b1 * sample - a1 * result + z2;
        z2 = b2 * sample - a2 * result;
        return result;
    }

    public void Run(Span<float> samples)
    {
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (float)Next(samples[i]);
    }

    static (double Cos, double Alpha) Angle(int rate, double hertz, double q)
    {
        var angle = 2 * Math.PI * Math.Min(hertz, rate * 0.49) / rate;
        return (Math.Cos(angle), Math.Sin(angle) / (2 * q));
    }
}
