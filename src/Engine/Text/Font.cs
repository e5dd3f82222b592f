using System.Text;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Lanelight.Engine;

/// <summary>A typeface with its measures, all given for a size of 1.</summary>
public sealed class Font
{
    static int count;

    readonly SKFont letters;
    /// <summary>Both libraries read the font from here for as long as it lives.</summary>
    readonly SKData bytes;
    readonly Face face;
    readonly HarfBuzzSharp.Font shaper;
    readonly Dictionary<int, float> advances = [];
    readonly Dictionary<long, float> kernings = [];
    readonly HashSet<int> checkedLetters = [];

    public Font(string name, byte[] data)
    {
        Name = name;
        bytes = SKData.CreateCopy(data);
        Typeface = SKTypeface.FromData(bytes)
                   ?? throw new Formats.DamagedFileException($"The font '{name}' can't be read");
        letters = new SKFont(Typeface);

        face = new Face(new Blob(bytes.Data, data.Length, MemoryMode.ReadOnly), 0);
        shaper = new HarfBuzzSharp.Font(face);
        shaper.SetScale(1000, 1000);
        Id = count++;
    }

    public string Name { get; }

    internal SKTypeface Typeface { get; }

    internal int Id { get; }

    /// <summary>A letter's advance: how far the next letter stands from it.</summary>
    public float Advance(int codepoint)
    {
        if (advances.TryGetValue(codepoint, out var known))
            return known;
        return advances[codepoint] = shaper.GetHorizontalGlyphAdvance(GlyphOf(codepoint)) / 1000f;
    }

    /// <summary>The kerning of a pair of letters: what they move closer together.</summary>
    public float Kerning(int left, int right)
    {
        // Ideographs and kana stand on a grid of their own.
        if (left >= 0x2e80 || right >= 0x2e80 || left <= ' ' || right <= ' ')
            return 0;
        var pair = (long)left << 32 | (uint)right;
        if (kernings.TryGetValue(pair, out var known))
            return known;

        using var buffer = new Buffer();
        buffer.AddUtf16(new Rune(left).ToString() + new Rune(right));
        buffer.GuessSegmentProperties();
        shaper.Shape(buffer);
        var kerning = buffer.GlyphPositions.Length == 2 ? buffer.GlyphPositions[0].XAdvance / 1000f - Advance(left) : 0;
        return kernings[pair] = MathF.Abs(kerning) < 0.002f ? 0 : kerning;
    }

    /// <summary>Whether the font has every letter of a text.</summary>
    public bool Has(string text) => letters.ContainsGlyphs(text);

    /// <summary>A letter that the font lacks shows as the font's empty box.</summary>
    internal ushort GlyphOf(int codepoint) => letters.GetGlyph(codepoint);

    /// <summary>Reports a letter that the font lacks, once.</summary>
    internal void Check(int codepoint)
    {
        if (checkedLetters.Add(codepoint) && GlyphOf(codepoint) == 0)
            Log.Error($"The font '{Name}' has no letter U+{codepoint:X4}");
    }
}
