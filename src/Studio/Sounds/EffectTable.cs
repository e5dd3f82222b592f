/*
 * Reads the table of effects and renders each effect to sounds. Read goes from top to bottom and
 * hands the latest sheet and its loudness to the effects below it; ReadEffect takes the options of
 * an effect's own line, and ReadStrokes makes one stroke of each tone in the lines inside it.
 * Effect.Play then renders those strokes once for each form, folds loops and sets the level. Times
 * stand in the table in milliseconds and are held in seconds.
 */
using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Sounds;

/// <summary>An effect of the table: what is struck, how loud it comes out, and in how many slightly different forms.</summary>
public sealed record Effect(string Name, string Sheet, double Loudness, int Forms, double LoopSeconds, IReadOnlyList<Stroke> Strokes)
{
    /// <summary>Forms differ by a few cents and tenths of a decibel, so that runs don't rattle.</summary>
    public IEnumerable<Sound> Play(int rate)
    {
        for (var form = 0; form < Forms; form++)
        {
            // Even forms go up and odd ones down: sides 0, -1, 2, -3 give 0, -5, 10 and -15 cents,
            // and lie 0, 0.4, 0.8 and 1.2 dB below the effect's loudness.
            var side = form % 2 == 0 ? form : -form;
            var sound = Sounds.Strokes.Play(Strokes, rate, Name.Length * 31 + form, cents: side * 5);
            if (LoopSeconds > 0)
                sound = Wrap(sound, (int)(LoopSeconds * rate));
            // Comes after the wrapping, because the folded tail adds to the beginning and changes
            // both loudness and peak.
            Level(sound, Loudness - 0.4 * Math.Abs(side));
            yield return sound;
        }
    }

    /// <summary>What still sounds at a loop's end sounds on over its beginning.</summary>
    static Sound Wrap(Sound sound, int length)
    {
        // With a length of 1000, sample 1200 is added to sample 200. A sound shorter than the loop
        // leaves silence up to its end.
        var loop = new float[length];
        for (var i = 0; i < sound.Length; i++)
            loop[i % length] += sound.Channels[0][i];
        return new Sound(sound.Rate, loop);
    }

    /// <summary>Short sounds are as loud as their strongest tenth of a second.</summary>
    static void Level(Sound sound, double lufs)
    {
        var loudest = Sounds.Loudness.Curve(sound, 0.1, 0.01).Max();
        var most = sound.Channels[0].Max(Math.Abs);
        // The smaller factor wins, so no sample ends above 0.89: a sound whose highest sample is
        // 0.5 is raised at most 1.78 times, even if it then stays softer than wanted.
        sound.Scale(Math.Min(Decibel.ToFactor(lufs - loudest), 0.89 / most));
    }
}

/// <summary>
/// assets/sounds/effects.txt: the sheets, their effects, and the strokes that each is made of.
/// </summary>
public static class EffectTable
{
    public const string File = "assets/sounds/effects.txt";

    /// <summary>
    /// Checked only as the result is enumerated. The loudness, the fourth word, is left to Read.
    /// </summary>
    public static IEnumerable<(string Name, string Bundle)> Sheets() =>
        Line.Read(File).Where(line => line.Name == "sheet").Select(line =>
            line.Words.Length == 4
                ? (line.Words[1], line.Words[2])
                : throw line.Wrong("a sheet needs a name, its bundle and its loudness"));

    public static List<Effect> Read()
    {
        // An effect's name must be unique in the whole table, not just in its sheet.
        var (effects, sheet, loudness) = (new List<Effect>(), "", 0.0);
        foreach (var line in Line.Read(File))
            if (line.Name == "sheet")
                (sheet, loudness) = (line.Words[1], line.Double(3));
            else if (effects.Exists(effect => effect.Name == line.Name))
                throw line.Wrong($"'{line.Name}' is there twice");
            else
                effects.Add(ReadEffect(line, sheet, loudness));
        return effects;
    }

    static Effect ReadEffect(Line header, string sheet, double loudness)
    {
        var (forms, loop) = (1, 0.0);
        // Each option takes the word after it by ++i, so the loop goes on at the next option.
        for (var i = 1; i < header.Words.Length; i++)
            switch (header.Words[i])
            {
                case "forms": forms = header.Int(++i); break;
                // Added to the sheet's loudness: -20 with a level of 3 gives -17.
                case "level": loudness += header.Double(++i); break;
                case "loops": loop = header.Double(++i) / 1000; break;
                default: throw header.Wrong($"an effect has no '{header.Words[i]}'");
            }
        // ToList runs the lazy reading here, so errors in the strokes come up before the effect is
        // made.
        var strokes = header.Inner.SelectMany(ReadStrokes).ToList();
        return strokes.Count > 0
            ? new Effect(header.Name, sheet, loudness, forms, loop, strokes)
            : throw header.Wrong($"'{header.Name}' has no strokes");
    }

    /// <summary>`glass D5 F#5 A5 every 40 for 200 gain -3`: tones one after another, or at once without `every`.</summary>
    static IEnumerable<Stroke> ReadStrokes(Line line)
    {
        if (!Strokes.Names.Contains(line.Name))
            throw line.Wrong($"no instrument is called '{line.Name}': use {string.Join(", ", Strokes.Names)}");
        // The stroke gathers what all tones of the line share. Spacing and fall wait until the
        // tones are counted, so options and tones may stand in any order.
        var (tones, stroke, every, fall) = (new List<double>(), new Stroke(line.Name, 0), 0.0, 0.0);
        for (var i = 1; i < line.Words.Length; i++)
            switch (line.Words[i])
            {
                case "at": stroke = stroke with { At = line.Double(++i) / 1000 }; break;
                case "for": stroke = stroke with { Length = line.Double(++i) / 1000 }; break;
                case "rise": stroke = stroke with { Rise = line.Double(++i) / 1000 }; break;
                case "gain": stroke = stroke with { Gain = Decibel.ToFactor(line.Double(++i)) }; break;
                case "width": stroke = stroke with { Width = line.Double(++i) }; break;
                case "to": stroke = stroke with { To = Hertz(line, line.Words[++i]) }; break;
                case "every": every = line.Double(++i) / 1000; break;
                case "fall": fall = line.Double(++i); break;
                default: tones.Add(Hertz(line, line.Words[i])); break;
            }
        if (tones.Count == 0)
            throw line.Wrong("which tone? Write notes such as D5, or Hertz");
        // Tones that start at 0 with `every 40` begin at 0, 0.04 and 0.08 s; with `gain -3 fall 2`
        // they have -3, -5 and -7 dB.
        return tones.Select((hertz, n) => stroke with
        {
            Hertz = hertz,
            At = stroke.At + n * every,
            Gain = stroke.Gain * Decibel.ToFactor(-fall * n),
        });
    }

    static double Hertz(Line line, string word)
    {
        // A number counts as Hertz only between 20 and 20000, both excluded; any other word must
        // be a note with its octave.
        if (double.TryParse(word, out var hertz) && hertz is > 20 and < 20000)
            return hertz;
        // Counts semitones from 69, which is 440 Hz: tone 9 in octave 4 gives 60 + 9 - 69 = 0, so
        // 440, and twelve more double it.
        if (Pitch.ReadClass(word, out var used) is { } tone && int.TryParse(word[used..], out var octave))
            return 440 * Math.Pow(2, (12 * (octave + 1) + tone - 69) / 12.0);
        throw line.Wrong($"'{word}' is no tone");
    }
}
