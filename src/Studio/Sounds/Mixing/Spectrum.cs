namespace Lanelight.Studio.Sounds;

public static class Spectrum
{
    /// <summary>
    /// How strong a band is, in decibels. Bands are so many octaves wide; pink noise, and music close to it, has
    /// the same level in all of them.
    /// </summary>
    public static double Level(Sound sound, double hertz, double octaves)
    {
        var q = 1.2 / (Math.Pow(2, octaves / 2) - Math.Pow(2, -octaves / 2));
        var sum = 0.0;
        foreach (var channel in sound.Channels)
        {
            Filter first = Filter.Band(sound.Rate, hertz, q), second = Filter.Band(sound.Rate, hertz, q);
            foreach (var sample in channel)
                sum += Math.Pow(second.Next(first.Next(sample)), 2);
        }
        return 10 * Math.Log10(sum / sound.Length / sound.Channels.Length + 1e-12);
    }
}
