/*
 * Holds samples in memory, with the means to scale and cut them and to turn decibels into factors
 * and back. `Scale` changes the arrays in place, while `Cut` works on copies. `Length` is read
 * from the first channel, so there must be one.
 */
namespace Lanelight.Studio.Sounds;

/// <summary>A recording: one array of samples for each channel, full scale at 1.</summary>
public sealed class Sound(int rate, params float[][] channels)
{
    public int Rate { get; } = rate;
    public float[][] Channels { get; } = channels;
    public int Length => Channels[0].Length;
    public double Seconds => (double)Length / Rate;

    public static Sound Silence(int rate, int channels, int length) =>
        new(rate, [.. Enumerable.Range(0, channels).Select(_ => new float[length])]);

    public void Scale(double factor)
    {
        foreach (var channel in Channels)
            for (var i = 0; i < channel.Length; i++)
                channel[i] *= (float)factor;
    }

    /// <summary>A part of the recording, eased in and out so that it starts and ends without a click.</summary>
    public Sound Cut(double from, double seconds, double fadeIn, double fadeOut)
    {
        var start = (int)(from * Rate);
        var length = Math.Min((int)(seconds * Rate), Length - start);
        // At least one sample, or a fade of 0 would divide by zero below. Even then the first and
        // last samples become 0, as `Ease(0)` is 0.
        var (rise, fall) = (Math.Max(1, fadeIn * Rate), Math.Max(1, fadeOut * Rate));
        var cut = Channels.Select(channel => channel.AsSpan(start, length).ToArray()).ToArray();
        foreach (var channel in cut)
            for (var i = 0; i < length; i++)
                channel[i] *= Ease(i / rise) * Ease((length - 1 - i) / fall);
        return new Sound(Rate, cut);
    }

    static float Ease(double part) => part >= 1 ? 1 : (float)(0.5 - 0.5 * Math.Cos(Math.PI * part));
}

public static class Decibel
{
    public static double ToFactor(double decibels) => Math.Pow(10, decibels / 20);

    /// <summary>
    /// The lower bound turns silence into −180 dB instead of minus infinity.
    /// </summary>
    public static double FromFactor(double factor) => 20 * Math.Log10(Math.Max(factor, 1e-9));
}
