using System.Globalization;

namespace Lanelight.Studio;

/// <summary>
/// A line of a text that people edit: its words, and the indented lines that follow it.
/// What stands behind a semicolon is a remark.
/// </summary>
public sealed record Line(string File, int Number, string Text)
{
    public List<Line> Inner { get; } = [];

    public string[] Words { get; } = Text.Split((char[])[' ', '\t'], StringSplitOptions.RemoveEmptyEntries);

    public string Name => Words[0];

    /// <summary>Everything behind the first word.</summary>
    public string Rest => Text[Name.Length..].Trim();

    public BadAssetException Wrong(string what) => new(File, Number, what);

    public double Double(int word) =>
        word < Words.Length && IsNumber(Words[word], out var value) ? value : throw Wrong($"'{Name}' needs a number as word {word + 1}");

    public int Int(int word) =>
        word < Words.Length && int.TryParse(Words[word], out var value)
            ? value
            : throw Wrong($"'{Name}' needs a whole number as word {word + 1}");

    /// <summary>Refuses lines indented below one that takes none, which would be lost in silence.</summary>
    public void RefuseInner()
    {
        if (Inner is [var inner, ..])
            throw inner.Wrong($"nothing can be indented below '{Name}'");
    }

    /// <summary>Finite, and without thousands separators, so that "0,5" isn't taken for 5.</summary>
    public static bool IsNumber(string word, out double value) =>
        double.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite((float)value);

    public static List<Line> Read(string file) =>
        Parse(file, System.IO.File.Exists(file) ? System.IO.File.ReadAllText(file) : throw BadAssetException.Missing(file));

    public static List<Line> Parse(string file, string text)
    {
        var (top, number) = (new List<Line>(), 0);
        foreach (var raw in text.Split('\n'))
        {
            number++;
            var content = raw.Split(';')[0].TrimEnd();
            if (content.Trim().Length == 0)
                continue;
            var line = new Line(file, number, content.Trim());
            if (content[0] is not (' ' or '\t'))
                top.Add(line);
            else if (top.Count > 0)
                top[^1].Inner.Add(line);
            else
                throw line.Wrong("the first line must not be indented");
        }
        return top;
    }
}
