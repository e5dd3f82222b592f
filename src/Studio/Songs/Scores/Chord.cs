namespace Lanelight.Studio.Songs.Scores;

/// <summary>
/// A chord as musicians write it: C, F#m7, Bbmaj7, Gsus4, D/F#. Roots count from C = 0, tones from the root.
/// </summary>
public sealed record Chord(string Name, int Root, int Bass, int[] Tones)
{
    static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["5"] = [0, 7],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["mmaj7"] = [0, 3, 7, 11],
        ["9"] = [0, 4, 7, 10, 14],
        ["m9"] = [0, 3, 7, 10, 14],
        ["maj9"] = [0, 4, 7, 11, 14],
        ["add9"] = [0, 4, 7, 14],
        ["madd9"] = [0, 3, 7, 14],
        ["sus2"] = [0, 2, 7],
        ["sus4"] = [0, 5, 7],
        ["7sus4"] = [0, 5, 7, 10],
        ["7b9"] = [0, 4, 7, 10, 13],
        ["dim"] = [0, 3, 6],
        ["dim7"] = [0, 3, 6, 9],
        ["m7b5"] = [0, 3, 6, 10],
        ["aug"] = [0, 4, 8],
    };

    public static Chord? Parse(string text)
    {
        var slash = text.Split('/');
        if (slash.Length > 2 || Pitch.ReadClass(slash[0], out var used) is not { } root
            || !Kinds.TryGetValue(slash[0][used..], out var tones))
            return null;
        if (slash.Length == 1)
            return new Chord(text, root, root, tones);
        return Pitch.ReadClass(slash[1], out used) is { } bass && used == slash[1].Length
            ? new Chord(text, root, bass, tones)
            : null;
    }

    public Chord Up(int semitones) =>
        this with { Root = Pitch.Class(Root + semitones), Bass = Pitch.Class(Bass + semitones) };

    public bool Holds(int key) => Tones.Any(tone => Pitch.Class(Root + tone) == Pitch.Class(key));

    /// <summary>
    /// Semitones above the root: 1 root, 3 third, 5 fifth, 7 seventh, 8 the root above, 10 the third above, ...
    /// A suspended chord gives its fourth or second as the third, a chord without a seventh its octave.
    /// </summary>
    public int Degree(int number)
    {
        var (octave, step) = ((number - 1) / 7, (number - 1) % 7 + 1);
        var tone = step switch
        {
            1 => 0,
            2 => 2,
            3 => Among(2, 5, 4),
            4 => 5,
            5 => Among(6, 8, 7),
            6 => Tones.Contains(3) ? 8 : 9,
            _ => Among(10, 11, 12),
        };
        return 12 * octave + tone;
    }

    int Among(int from, int to, int otherwise) =>
        Tones.Where(tone => tone >= from && tone <= to).DefaultIfEmpty(otherwise).Last();
}

/// <summary>Notes by name: F#4, Bb3, C5 is 72. Keys are MIDI's.</summary>
public static class Pitch
{
    const string Letters = "C D EF G A B";

    static readonly string[] Names = ["C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"];

    public static int Class(int key) => (key % 12 + 12) % 12;

    public static string Name(int key) => Names[Class(key)] + (key / 12 - 1);

    /// <summary>Reads a letter and its sharp or flat at the start of the text.</summary>
    public static int? ReadClass(string text, out int used)
    {
        used = 0;
        if (text.Length == 0 || text[0] == ' ' || Letters.IndexOf(text[0]) is var letter && letter < 0)
            return null;

        used = 1;
        if (text.Length > 1 && text[1] is '#' or 'b')
            used = 2;
        return Class(letter + (used == 1 ? 0 : text[1] == '#' ? 1 : -1));
    }
}
