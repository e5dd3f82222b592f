/*
 * Cuts a skeleton's text into lines of words and turns single words into numbers. Split builds two
 * levels, unindented lines with the indented ones in their Inner, and the accessors then read
 * words by position. A missing or unusable word ends in Wrong, whose exception carries file and
 * line number.
 */
using System.Globalization;
using System.Numerics;

namespace Lanelight.Engine;

/// <summary>A line of a skeleton's text: its words, and the indented lines that follow it.</summary>
sealed record SkeletonLine(string File, int Number, string[] Words)
{
    public List<SkeletonLine> Inner { get; } = [];

    public string this[int word] => word < Words.Length ? Words[word] : throw Wrong($"the line ends too early after '{Words[^1]}'");

    public static List<SkeletonLine> Split(string file, string text)
    {
        var (top, number) = (new List<SkeletonLine>(), 0);
        foreach (var raw in text.Split('\n'))
        {
            // The number rises for blank lines too, so it matches an editor's count. A semicolon
            // starts a remark, and a carriage return vanishes as white space.
            var line = new SkeletonLine(file, ++number, raw.Split(';')[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
            if (line.Words.Length == 0)
                continue;
            // A line with words has a first character. Depth is not kept: two or eight spaces both
            // lead to the last unindented line.
            if (!char.IsWhiteSpace(raw[0]))
                top.Add(line);
            else
                (top.Count > 0 ? top[^1].Inner : throw line.Wrong("the first line must not be indented")).Add(line);
        }
        return top;
    }

    public SkeletonException Wrong(string what) => new(File, Number, what);

    public float Float(int word) => Float(this[word]);

    /// <summary>
    /// The invariant culture reads "0.5" alike under any system language; NaN and infinities are
    /// refused.
    /// </summary>
    public float Float(ReadOnlySpan<char> text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && float.IsFinite(value)
            ? value
            : throw Wrong($"'{text}' is no number");

    public float Positive(int word) => Float(word) is > 0 and var value ? value : throw Wrong($"'{this[word]}' must be more than 0");

    public Vector2 Point(int word) => new(Float(word), Float(word + 1));
}
