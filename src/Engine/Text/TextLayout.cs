using System.Globalization;
using System.Text;

namespace Lanelight.Engine;

/// <summary>A letter in its line: places are in units from the start of the line and the top of the text.</summary>
struct PlacedLetter
{
    public int Codepoint;
    public float X;
    public int Line;

    /// <summary>The letter's colour, as an index into the text's colours; 0 is the label's own.</summary>
    public int Color;
}

/// <summary>
/// Breaks a text into lines and places its letters. "[RRGGBB]" starts a colour, "[-]" ends it, "\n" starts a line.
/// Its lists are reused, so that a text may change in every frame.
/// </summary>
sealed class TextLayout
{
    readonly List<PlacedLetter> letters = [];
    readonly List<float> lineWidths = [];
    readonly List<Color> colors = [Color.White];
    readonly Stack<int> openColors = new();

    public IReadOnlyList<float> LineWidths => lineWidths;

    public ReadOnlySpan<PlacedLetter> Letters => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(letters);

    public float Width { get; private set; }

    /// <summary>Whether a word was too long for a line of its own.</summary>
    public bool HasBrokenWord { get; private set; }

    /// <summary>Whether brackets in the text may hold colours.</summary>
    public bool HasColors { get; set; } = true;

    public Color ColorOf(in PlacedLetter letter) => colors[letter.Color];

    /// <summary>Lays the text out in lines of at most this width; a width of 0 breaks only where the text does.</summary>
    public void Arrange(ReadOnlySpan<char> text, Font font, float size, float spacing, float width, int mostLines)
    {
        letters.Clear();
        lineWidths.Clear();
        openColors.Clear();
        colors.RemoveRange(1, colors.Count - 1);
        (Width, HasBrokenWord) = (0, false);

        var x = 0f;
        var color = 0;
        var previous = 0;
        var wordStart = 0;
        for (var i = 0; i < text.Length;)
        {
            if (TakeColor(text[i..], ref color, out var skipped))
            {
                i += skipped;
                continue;
            }
            Rune.DecodeFromUtf16(text[i..], out var rune, out var used);
            i += used;
            if (rune.Value == '\n')
            {
                EndLine(x);
                (x, previous, wordStart) = (0, 0, letters.Count);
                if (IsFull(mostLines))
                    return;
                continue;
            }

            // What players write is shown without colours, and may hold any letter: that is no fault of the game.
            if (HasColors)
                font.Check(rune.Value);
            var advance = (font.Advance(rune.Value) * size) + spacing;
            x += font.Kerning(previous, rune.Value) * size;
            if (width > 0 && x + advance - spacing > width + 0.01f && rune.Value != ' ' && x > 0)
            {
                x = BreakLine(rune.Value, x, ref wordStart);
                if (IsFull(mostLines))
                {
                    DropLinesFrom(mostLines);
                    return;
                }
            }
            letters.Add(new PlacedLetter { Codepoint = rune.Value, X = x, Line = lineWidths.Count, Color = color });
            x += advance;
            if (rune.Value == ' ' || rune.Value == '-' || IsIdeograph(rune.Value))
                wordStart = letters.Count;
            previous = rune.Value;
        }
        EndLine(x - (letters.Count > 0 ? spacing : 0));
    }

    /// <summary>Takes the word that has begun along into the next line, unless it fills the whole line.</summary>
    float BreakLine(int next, float x, ref int wordStart)
    {
        var line = lineWidths.Count;
        var first = wordStart;
        var takesWord = !IsIdeograph(next) && first < letters.Count && first > 0 && letters[first - 1].Line == line;
        if (!takesWord)
        {
            HasBrokenWord |= !IsIdeograph(next) && first < letters.Count;
            EndLine(TrimmedWidth(letters.Count, x));
            wordStart = letters.Count;
            return 0;
        }

        var shift = letters[first].X;
        EndLine(TrimmedWidth(first, x));
        for (var i = first; i < letters.Count; i++)
        {
            var letter = letters[i];
            (letter.X, letter.Line) = (letter.X - shift, line + 1);
            letters[i] = letter;
        }
        return x - shift;
    }

    /// <summary>Where the line, now x long, ends if the letters from here on go to the next one, without the space before them.</summary>
    float TrimmedWidth(int first, float x)
    {
        for (var i = first; i > 0; i--)
            if (letters[i - 1].Codepoint != ' ')
                return i < letters.Count ? letters[i].X : x;
        return 0;
    }

    void DropLinesFrom(int line)
    {
        var kept = letters.Count;
        while (kept > 0 && letters[kept - 1].Line >= line)
            kept--;
        letters.RemoveRange(kept, letters.Count - kept);
    }

    void EndLine(float width)
    {
        lineWidths.Add(width);
        Width = MathF.Max(Width, width);
    }

    bool IsFull(int mostLines) => mostLines > 0 && lineWidths.Count >= mostLines;

    bool TakeColor(ReadOnlySpan<char> text, ref int color, out int length)
    {
        length = 0;
        if (!HasColors || text[0] != '[')
            return false;
        if (text.StartsWith("[-]"))
        {
            color = openColors.TryPop(out var outer) ? outer : 0;
            length = 3;
            return true;
        }
        var end = text.IndexOf(']');
        if (end is not (7 or 9) || !uint.TryParse(text[1..end], NumberStyles.HexNumber, CultureInfo.InvariantCulture, out _))
            return false;
        openColors.Push(color);
        color = colors.Count;
        colors.Add(Color.FromHex(text[1..end]));
        length = end + 1;
        return true;
    }

    static bool IsIdeograph(int codepoint) => codepoint is >= 0x2e80 and < 0xfb00 or >= 0xff00;
}
