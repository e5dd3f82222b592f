namespace Lanelight.Studio.Sounds;

/// <summary>Loudness as people hear it, in LUFS (ITU-R BS.1770), and peaks between the samples.</summary>
public static class Loudness
{
    /// <summary>The whole recording's loudness; silent and much softer parts don't count.</summary>
    public static double Of(Sound sound)
    {
        var blocks = Blocks(sound, 0.4, 0.1);
        var heard = blocks.Where(power => ToLufs(power) > -70).ToList();
        if (heard.Count == 0)
            return double.NegativeInfinity;

        var gate = ToLufs(heard.Average()) - 10;
        return ToLufs(heard.Where(power => ToLufs(power) > gate).Average());
    }

    /// <summary>One stroke of so many equal ones, as loud as a second of what gives the same sum.</summary>
    public static double OfStrokes(Sound sound, double strokes) =>
        ToLufs(Blocks(sound, sound.Seconds + 1, 1)[0] * sound.Seconds / strokes);

    /// <summary>Loudness over time: one value each `step` seconds, over the last `window` seconds.</summary>
    public static double[] Curve(Sound sound, double window, double step) =>
        [.. Blocks(sound, window, step).Select(ToLufs)];

    /// <summary>The highest value that the sound reaches once it is played, four times finer than its samples.</summary>
    public static double Peak(Sound sound)
    {
        var peak = 0.0;
        foreach (var channel in sound.Channels)
            for (var i = 0; i < channel.Length; i++)
                peak = Math.Max(peak, PeakAt(channel, i));
        return peak;
    }

    /// <summary>The highest value between this sample and the next.</summary>
    internal static double PeakAt(float[] samples, int index)
    {
        var peak = (double)Math.Abs(samples[index]);
        if (peak < 0.4)
            return peak;
        foreach (var taps in Between)
        {
            var sum = 0.0;
            for (var t = 0; t < taps.Length; t++)
                if ((uint)(index + t - 5) < (uint)samples.Length)
                    sum += samples[index + t - 5] * taps[t];
            peak = Math.Max(peak, Math.Abs(sum));
        }
        return peak;
    }

    static readonly double[][] Between = [Interpolation(0.25), Interpolation(0.5), Interpolation(0.75)];

    static double[] Interpolation(double part)
    {
        var taps = new double[12];
        for (var t = 0; t < taps.Length; t++)
        {
            var x = t - 5 - part;
            taps[t] = Math.Sin(Math.PI * x) / (Math.PI * x) * (0.5 + 0.5 * Math.Cos(Math.PI * x / 6.5));
        }
        return taps;
    }

    static double ToLufs(double power) => -0.691 + 10 * Math.Log10(power + 1e-12);

    static List<double> Blocks(Sound sound, double window, double step)
    {
        var (length, hop) = ((int)(window * sound.Rate), (int)(step * sound.Rate));
        var sums = new double[sound.Length + 1];
        foreach (var channel in sound.Channels)
        {
            Filter head = Filter.HighShelf(sound.Rate, 1500, 4), low = Filter.LowCut(sound.Rate, 38, 0.5);
            var total = 0.0;
            for (var i = 0; i < channel.Length; i++)
            {
                var heard = low.Next(head.Next(channel[i]));
                total += heard * heard;
                sums[i + 1] += total;
            }
        }

        // one channel comes out of both loudspeakers
        var weight = sound.Channels.Length == 1 ? 2.0 : 1.0;
        if (sound.Length < length)
            return [weight * sums[^1] / Math.Max(1, sound.Length)];
        var blocks = new List<double>();
        for (var i = 0; i + length <= sound.Length; i += hop)
            blocks.Add(weight * (sums[i + length] - sums[i]) / length);
        return blocks;
    }
}
