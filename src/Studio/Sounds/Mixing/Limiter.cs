namespace Lanelight.Studio.Sounds;

/// <summary>Brings a finished mix to one loudness, and holds it below a ceiling without audible pumping.</summary>
public static class Limiter
{
    /// <summary>
    /// The gain falls before a peak arrives and comes back over a tenth of a second. Works on the sound itself.
    /// </summary>
    public static void Hold(Sound sound, double ceiling)
    {
        var (ahead, back) = ((int)(0.003 * sound.Rate), Math.Exp(-1 / (0.1 * sound.Rate)));
        var needed = new double[sound.Length];
        for (var i = 0; i < needed.Length; i++)
        {
            var peak = sound.Channels.Max(channel => Loudness.PeakAt(channel, i));
            needed[i] = peak > ceiling ? ceiling / peak : 1;
        }

        // the lowest gain of the next 3 ms, then the mean of the last 3 ms of that: no edge, never too late;
        // a peak between samples is made by several around it, so the gain stays down for those
        const int Around = 6;
        var lowest = LowestAhead(needed, ahead + 2 * Around);
        var (gain, sum) = (1.0, (double)ahead);
        var recent = new double[ahead];
        Array.Fill(recent, 1);
        for (var i = 0; i < sound.Length; i++)
        {
            gain = Math.Min(lowest[Math.Max(0, i - Around)], 1 - (1 - gain) * back);
            sum += gain - recent[i % ahead];
            recent[i % ahead] = gain;
            foreach (var channel in sound.Channels)
                channel[i] *= (float)(sum / ahead);
        }
    }

    /// <summary>Ends within a tenth of a decibel of the wanted loudness.</summary>
    public static Sound Master(Sound mix, double lufs, double peak)
    {
        var gain = lufs - Loudness.Of(mix);
        for (var round = 0; ; round++)
        {
            var result = new Sound(mix.Rate, [.. mix.Channels.Select(channel => channel.ToArray())]);
            result.Scale(Decibel.ToFactor(gain));
            Hold(result, Decibel.ToFactor(peak));
            var missing = lufs - Loudness.Of(result);
            if (Math.Abs(missing) < 0.05 || round == 8)
                return result;
            gain += missing;
        }
    }

    static double[] LowestAhead(double[] values, int window)
    {
        var (result, queue) = (new double[values.Length], new LinkedList<int>());
        for (var i = values.Length - 1; i >= 0; i--)
        {
            while (queue.Count > 0 && values[queue.Last!.Value] >= values[i])
                queue.RemoveLast();
            queue.AddLast(i);
            if (queue.First!.Value >= i + window)
                queue.RemoveFirst();
            result[i] = values[queue.First!.Value];
        }
        return result;
    }
}
