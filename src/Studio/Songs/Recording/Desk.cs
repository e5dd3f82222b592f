using Lanelight.Studio.Songs.Scores;
using Lanelight.Studio.Sounds;

namespace Lanelight.Studio.Songs.Recording;

/// <summary>
/// The mixing desk. Every part first comes to the same loudness, so that its gain alone says how loud it is
/// beside the others; then it goes through its filters into the mix and the two rooms.
/// </summary>
sealed class Desk(Score score, int rate)
{
    const double Level = -23;

    /// <summary>The recording may come out nearly a decibel higher.</summary>
    const double Ceiling = -2.4;

    readonly Sound mix = Sound.Silence(rate, 2, (int)(Player.SecondsOf(score) * rate));
    readonly Sound room = Sound.Silence(rate, 2, (int)(Player.SecondsOf(score) * rate));
    readonly Sound hall = Sound.Silence(rate, 2, (int)(Player.SecondsOf(score) * rate));
    readonly int[] kicks = [.. score.Parts.Where(part => part.IsDrums).SelectMany(part => part.Notes)
        .Where(note => note.Key == Drums.Kick).Select(note => (int)(score.Tempo.SecondsAt(note.Start) * rate)).Order()];

    /// <summary>Changes the sound, which is not used again.</summary>
    /// <param name="strokes">Of drums that are heard now and then: how many, a soft one being less than one. Each is as loud in any song.</param>
    public void Add(Instrument strip, double gain, Sound sound, double? strokes = null)
    {
        foreach (var channel in sound.Channels)
        {
            Filter.LowCut(rate, strip.LowCut).Run(channel);
            foreach (var (hertz, decibels, width) in strip.Bells)
                Filter.Bell(rate, hertz, decibels, width).Run(channel);
            if (strip.Air != 0)
                Filter.HighShelf(rate, 8000, strip.Air).Run(channel);
        }
        if (strip.Press > 0)
            Press(sound, strip.Press, 0.004, 0.09);

        var loudness = strokes is { } count ? Loudness.OfStrokes(sound, count) : Loudness.Of(sound);
        if (double.IsInfinity(loudness))
            return;
        sound.Scale(Decibel.ToFactor(Level - loudness + strip.Gain + gain));
        if (strip.Duck > 0)
            Duck(sound, strip.Duck);
        if (strip.Echo > 0)
            Echo(sound, strip.Echo);
        lock (mix)
        {
            Sum(sound, mix, 1);
            Sum(sound, room, strip.Room);
            Sum(sound, hall, strip.Hall);
        }
    }

    public Sound Finish()
    {
        new Reverb(rate, 0.5, 0.45, 7000, 0.002).Add(room, mix);
        new Reverb(rate, 2.2, 1.0, 5000, 0.022).Add(hall, mix);
        foreach (var channel in mix.Channels)
            Filter.LowCut(rate, 28).Run(channel);
        Widen();
        Ride();
        Colour();
        Press(mix, 2.5, 0.012, 0.16);
        return score.Loops ? Limiter.Master(Wrap(mix), -17, Ceiling) : Limiter.Master(Trim(mix), -14, Ceiling);
    }

    /// <summary>Spreads everything above the bass by 3 dB; both sides together sound as before.</summary>
    void Widen()
    {
        var (left, right, cut) = (mix.Channels[0], mix.Channels[1], Filter.LowCut(rate, 250));
        for (var i = 0; i < mix.Length; i++)
        {
            var more = 0.4f * (float)cut.Next((left[i] - right[i]) / 2);
            (left[i], right[i]) = (left[i] + more, right[i] - more);
        }
    }

    /// <summary>Lifts what is so soft that it would be lost: a lonely music box stays softer than the band, but near.</summary>
    void Ride()
    {
        const double Step = 0.5, Soft = -22;
        var lifts = Loudness.Curve(mix, 3, Step).Select(level => 0.7 * Math.Clamp(Soft - level, 0, 10)).ToArray();
        for (var i = 0; i < mix.Length; i++)
        {
            // a window of three seconds tells about its middle
            var place = Math.Clamp(((double)i / rate - 1.5) / Step, 0, lifts.Length - 1.001);
            var lift = lifts[(int)place] + (place - (int)place) * (lifts[(int)place + 1] - lifts[(int)place]);
            var gain = (float)Decibel.ToFactor(lift);
            mix.Channels[0][i] *= gain;
            mix.Channels[1][i] *= gain;
        }
    }

    /// <summary>
    /// Brings the mix two thirds of the way to the colour of a well-made record: full below, each octave above
    /// 150 Hz a little softer than the one before. What plays behind menus and talk is softer still.
    /// </summary>
    void Colour()
    {
        var slope = score.Loops ? 2.2 : 1.3;
        int[] centres = [63, 125, 250, 500, 1000, 2000, 4000, 8000, 14000];
        var levels = centres.Select(hertz => Spectrum.Level(mix, hertz, 1) + slope * Math.Max(0, Math.Log2(hertz / 150.0))).ToArray();
        var mean = levels.Average();
        for (var i = 0; i < centres.Length; i++)
            foreach (var channel in mix.Channels)
                Filter.Bell(rate, centres[i], Math.Clamp((mean - levels[i]) * 0.66, -5, 5), 1.2).Run(channel);
    }

    /// <summary>Turns the loudest tenth down by so many decibels, and what lies below less and less.</summary>
    void Press(Sound sound, double most, double attack, double release)
    {
        const double Ratio = 3;
        var (rise, fall) = (Math.Exp(-1 / (attack * rate)), Math.Exp(-1 / (release * rate)));
        var (levels, level) = (new float[sound.Length], 0.0);
        for (var i = 0; i < levels.Length; i++)
        {
            var now = Math.Max(Math.Abs(sound.Channels[0][i]), Math.Abs(sound.Channels[1][i]));
            level = now + (level - now) * (now > level ? rise : fall);
            levels[i] = (float)level;
        }

        var heard = levels.Where((value, i) => i % 480 == 0 && value > 0.001).Order().ToArray();
        if (heard.Length == 0)
            return;
        var threshold = Decibel.FromFactor(heard[heard.Length * 9 / 10]) - most * Ratio / (Ratio - 1);
        for (var i = 0; i < levels.Length; i++)
        {
            // a soft knee of 6 dB
            var over = Decibel.FromFactor(levels[i]) - threshold;
            var bent = over <= -3 ? 0 : over >= 3 ? over : (over + 3) * (over + 3) / 12;
            var gain = (float)Decibel.ToFactor(-bent * (1 - 1 / Ratio));
            sound.Channels[0][i] *= gain;
            sound.Channels[1][i] *= gain;
        }
    }

    void Duck(Sound sound, double decibels)
    {
        var back = 0.22 * rate;
        for (var (i, kick) = (0, -1); i < sound.Length; i++)
        {
            while (kick + 1 < kicks.Length && kicks[kick + 1] <= i)
                kick++;
            if (kick < 0 || i - kicks[kick] > back)
                continue;
            var part = (i - kicks[kick]) / back;
            var gain = (float)Decibel.ToFactor(-decibels * (1 - part) * (1 - part) * Math.Min(1, part * 40));
            foreach (var channel in sound.Channels)
                channel[i] *= gain;
        }
    }

    /// <summary>Repeats on the dotted eighth, from side to side, duller each time.</summary>
    void Echo(Sound sound, double level)
    {
        var step = (int)(score.Tempo.SecondsAt(36) * rate);
        var (left, right) = (sound.Channels[0], sound.Channels[1]);
        var lines = new float[2][] { new float[sound.Length], new float[sound.Length] };
        Filter[] dull = [Filter.HighCut(rate, 3500), Filter.HighCut(rate, 3500)];
        for (var i = step; i < sound.Length; i++)
        {
            var before = (left[i - step] + right[i - step]) / 2;
            lines[0][i] = (float)dull[0].Next(before * level + lines[1][i - step] * 0.45);
            lines[1][i] = (float)dull[1].Next(lines[0][i - step] * 0.8);
        }
        for (var i = 0; i < sound.Length; i++)
        {
            left[i] += lines[0][i];
            right[i] += lines[1][i];
        }
    }

    static void Sum(Sound from, Sound to, double gain)
    {
        if (gain == 0)
            return;
        for (var c = 0; c < 2; c++)
            for (var i = 0; i < from.Length; i++)
                to.Channels[c][i] += (float)(from.Channels[c][i] * gain);
    }

    /// <summary>What sounds after a loop's last bar sounds over its first.</summary>
    Sound Wrap(Sound sound)
    {
        var length = (int)Math.Round(score.Tempo.SecondsAt(score.Bars * Clip.Bar) * rate);
        return new Sound(rate, [.. sound.Channels.Select(channel =>
        {
            var loop = channel[..length];
            for (var i = length; i < channel.Length; i++)
                loop[i - length] += channel[i];
            return loop;
        })]);
    }

    /// <summary>Ends where nothing can be heard any more.</summary>
    static Sound Trim(Sound sound)
    {
        var last = Array.FindLastIndex(sound.Channels[0], sample => Math.Abs(sample) > 0.0015);
        return sound.Cut(0, Math.Min(sound.Seconds, (double)last / sound.Rate + 0.3), 0, 0.3);
    }
}
