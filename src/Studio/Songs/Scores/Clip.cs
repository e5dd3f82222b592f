namespace Lanelight.Studio.Songs.Scores;

/// <summary>How a sound of a clip finds its pitch.</summary>
public enum Tone
{
    /// <summary>The keys stand in the score.</summary>
    Keys,
    /// <summary>Steps of the chord that sounds at that moment; where a score writes a chart, its lanes.</summary>
    Degree,
    /// <summary>The whole chord, in the instrument's own voicing.</summary>
    Chord,
    /// <summary>A semitone below or above the next chord's bass: leads into it.</summary>
    Approach,
}

public enum Stress { Ghost, Soft, Plain, Accent }

/// <summary>A sound of a clip, in 192nds of a bar from the clip's start.</summary>
public sealed record Stroke(int Start, Tone Tone, int[] Values, Stress Stress, bool Short, bool Glides)
{
    public int Length { get; set; }
    /// <summary>Whether `-` makes it longer than its own sign.</summary>
    public bool Held { get; set; }
}

/// <summary>
/// Music that sections call by name. A bar is shared out evenly among its signs:
/// four signs are quarters, eight are eighths, twelve are triplets; [ ] shares out one sign's time again.
/// `-` holds the last sound, `.` is a rest.
/// </summary>
public sealed class Clip(int bars, List<Stroke> strokes)
{
    public const int Bar = 192;

    public int Bars => bars;
    public IReadOnlyList<Stroke> Strokes => strokes;

    /// <summary>
    /// Notes are names (F#4, then G: the octave stays until another is written), several at once joined by +,
    /// chord steps (1 3 5 8, 1+5), x for the whole chord, and the two approach signs. Marks behind a sound:
    /// ! accent, ? soft, ' short, ~ glides into the next.
    /// </summary>
    public static Clip Read(Line header, bool swing)
    {
        var (strokes, bar, octave) = (new List<Stroke>(), 0, 4);
        Stroke? held = null;
        foreach (var line in header.Inner)
            foreach (var text in line.Text.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            {
                Share(line, Signs(line, text), bar * Bar, Bar);
                bar++;
            }
        if (bar == 0)
            throw header.Wrong($"'{header.Rest}' has no bars");
        if (swing)
            Swing(strokes);
        return new Clip(bar, strokes);

        void Share(Line line, List<string> signs, int start, int length)
        {
            if (length % signs.Count != 0)
                throw line.Wrong($"{signs.Count} signs don't fit into {(length == Bar ? "a bar" : "brackets")}");
            var each = length / signs.Count;
            foreach (var sign in signs)
            {
                if (sign[0] == '[')
                    Share(line, Signs(line, sign[1..^1]), start, each);
                else if (sign == "-")
                {
                    held?.Length += each;
                    held?.Held = true;
                }
                else if (sign == ".")
                    held = null;
                else
                    strokes.Add(held = ReadStroke(line, sign, start, ref octave));
                if (held is { Length: 0 })
                    held.Length = each;
                start += each;
            }
        }
    }

    static List<string> Signs(Line line, string text)
    {
        var signs = new List<string>();
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] is ' ' or '\t')
                continue;
            var start = i;
            for (var depth = 0; i < text.Length && (depth > 0 || text[i] is not (' ' or '\t')); i++)
                depth += text[i] == '[' ? 1 : text[i] == ']' ? -1 : 0;
            var sign = text[start..i];
            if (sign[0] == '[' && sign[^1] != ']')
                throw line.Wrong($"'{sign}' has no closing bracket");
            if (sign.Length > 1 && sign.All(c => c is 'x' or 'X' or 'o' or '.' or '-'))
                signs.AddRange(sign.Select(c => c.ToString()));
            else
                signs.Add(sign);
        }
        return signs.Count > 0 ? signs : throw line.Wrong("an empty bar: write . for a rest");
    }

    static Stroke ReadStroke(Line line, string sign, int start, ref int octave)
    {
        var body = sign.TrimEnd('!', '?', '\'', '~');
        var marks = sign[body.Length..];
        var stress = marks.Contains('!') ? Stress.Accent : marks.Contains('?') ? Stress.Soft : Stress.Plain;
        Stroke Make(Tone tone, Stress stress, params int[] values) =>
            new(start, tone, values, stress, marks.Contains('\''), marks.Contains('~'));

        switch (body)
        {
            case "x":
                return Make(Tone.Chord, stress);
            case "X":
                return Make(Tone.Chord, Stress.Accent);
            case "o":
                return Make(Tone.Chord, Stress.Ghost);
            case "<":
                return Make(Tone.Approach, stress, -1);
            case ">":
                return Make(Tone.Approach, stress, 1);
        }
        if (char.IsDigit(body.FirstOrDefault()))
            return Make(Tone.Degree, stress, [.. body.Split('+').Select(step => int.TryParse(step, out var degree) && degree is > 0 and < 30
                ? degree
                : throw line.Wrong($"no chord has a step {step}"))]);

        var keys = new List<int>();
        foreach (var name in body.Split('+'))
        {
            if (Pitch.ReadClass(name, out var used) is not { } tone)
                throw line.Wrong($"'{sign}' is no sound");
            if (used < name.Length && !int.TryParse(name[used..], out octave))
                throw line.Wrong($"'{sign}' is no sound");
            // names count within the octave as written: B# and Cb lie across its border
            keys.Add(12 * (octave + 1) + tone + (name.StartsWith("Cb") ? -12 : name.StartsWith("B#") ? 12 : 0));
        }
        return Make(Tone.Keys, stress, [.. keys]);
    }

    /// <summary>Straight eighths become long and short; what is written in triplets stays.</summary>
    static void Swing(List<Stroke> strokes)
    {
        static int Bend(int tick) => tick % 48 is var part && part <= 24 ? tick + part / 3 : tick + (48 - part) / 3;

        for (var i = 0; i < strokes.Count; i++)
        {
            var (start, end) = (strokes[i].Start, strokes[i].Start + strokes[i].Length);
            if (start % 12 == 0)
                strokes[i] = strokes[i] with { Start = Bend(start), Length = (end % 12 == 0 ? Bend(end) : end) - Bend(start) };
        }
    }

    /// <summary>One line for each drum, a character for each step; blanks are only for the eye.</summary>
    public static Clip ReadBeat(Line header, bool swing)
    {
        var (strokes, bars, stepsInBar) = (new List<Stroke>(), 0, 0);
        foreach (var line in header.Inner)
        {
            if (!Drums.Keys.TryGetValue(line.Name, out var key))
                throw line.Wrong($"no drum is called '{line.Name}'");
            var written = line.Rest.Split('|', StringSplitOptions.RemoveEmptyEntries);
            for (var bar = 0; bar < written.Length; bar++)
            {
                var steps = written[bar].Replace(" ", "");
                if (steps.Length == 0 || Bar % steps.Length != 0)
                    throw line.Wrong($"{steps.Length} steps don't fit into a bar");
                if (stepsInBar > 0 && steps.Length != stepsInBar)
                    throw line.Wrong($"{steps.Length} steps beside bars of {stepsInBar}: fill up with dots");
                stepsInBar = steps.Length;
                for (var i = 0; i < steps.Length; i++)
                    if (steps[i] != '.')
                        strokes.Add(new Stroke(bar * Bar + i * Bar / steps.Length, Tone.Keys, [key], steps[i] switch
                        {
                            'o' => Stress.Ghost,
                            's' => Stress.Soft,
                            'x' => Stress.Plain,
                            'X' => Stress.Accent,
                            _ => throw line.Wrong($"'{steps[i]}' is no drum step: use X x s o or ."),
                        }, false, false)
                        { Length = Bar / steps.Length });
            }
            bars = Math.Max(bars, written.Length);
        }
        if (bars == 0)
            throw header.Wrong($"'{header.Rest}' has no bars");
        if (swing)
            Swing(strokes);
        return new Clip(bars, [.. strokes.OrderBy(stroke => stroke.Start)]);
    }
}

/// <summary>The drums by name, as General MIDI numbers them.</summary>
public static class Drums
{
    public const int Kick = 36, Snare = 38, Clap = 39, Crash = 49;

    public static readonly IReadOnlyDictionary<string, int> Keys = new Dictionary<string, int>
    {
        ["kick"] = Kick,
        ["side"] = 37,
        ["snare"] = Snare,
        ["clap"] = Clap,
        ["rim"] = 40,
        ["hat"] = 42,
        ["pedal"] = 44,
        ["open"] = 46,
        ["tom1"] = 50,
        ["tom2"] = 48,
        ["tom3"] = 45,
        ["tom4"] = 43,
        ["tom5"] = 41,
        ["crash"] = Crash,
        ["crash2"] = 57,
        ["splash"] = 55,
        ["china"] = 52,
        ["ride"] = 51,
        ["bell"] = 53,
        ["tambourine"] = 54,
        ["cowbell"] = 56,
        ["bongo"] = 60,
        ["conga"] = 63,
        ["shaker"] = 70,
        ["block"] = 76,
        ["triangle"] = 81,
    };
}
