using System.Numerics;
using System.Runtime.InteropServices;

namespace Lanelight.Engine;

/// <summary>What a label does with a text that is larger than itself.</summary>
public enum Overflow
{
    /// <summary>Makes the letters smaller until the text fits.</summary>
    Shrink,

    /// <summary>Leaves out the lines that don't fit.</summary>
    Cut,

    /// <summary>Gives the label the text's size.</summary>
    Resize,

    /// <summary>Keeps the label's width and gives it the text's height.</summary>
    ResizeHeight,
}

public enum Align { Left, Center, Right }

public enum TextEffect { None, Outline, Shadow }

/// <summary>
/// A text. "[RRGGBB]…[-]" colours a part of it, multiplied by the label's own colour; "\n" starts a line.
/// </summary>
public sealed class Label : Widget
{
    const float LineHeight = 1.25f;

    /// <summary>The middle of capital letters above the baseline; texts stand with it in the middle of their line.</summary>
    const float Middle = 0.365f;

    readonly List<char> text = [];
    TextLayout layout = new();
    bool isArranged;
    float shownSize;
    int rasterSize;
    int wantedSize;

    /// <summary>Where it was drawn last; unknown when it has just appeared.</summary>
    Vector2? lastCorner;

    /// <summary>The font of labels that name none of their own.</summary>
    public static Font? DefaultFont { get; set; }

    public Font? Font { get; set => Change(ref field, value); }

    public float FontSize { get; set => Change(ref field, value); } = 24;

    public string Text
    {
        get => new(CollectionsMarshal.AsSpan(text));
        set => SetText(value);
    }

    /// <summary>Changes the text without making a string.</summary>
    public void SetText(ReadOnlySpan<char> value)
    {
        if (CollectionsMarshal.AsSpan(text).SequenceEqual(value))
            return;
        text.Clear();
        text.AddRange(value);
        isArranged = false;
    }

    /// <summary>The same for a short text that was put together in a builder.</summary>
    public void SetText(System.Text.StringBuilder value)
    {
        Span<char> letters = stackalloc char[value.Length];
        value.CopyTo(0, letters, value.Length);
        SetText(letters);
    }

    /// <summary>Whether brackets show as letters, as in what players write, and hold no colours.</summary>
    public bool ShowsBrackets { get; set => Change(ref field, value); }

    /// <summary>How lines are aligned. Centred lines come out about equally long.</summary>
    public Align Align { get; set => Change(ref field, value); } = Align.Center;

    public Overflow Overflow { get; set => Change(ref field, value); }

    /// <summary>The most lines that the label shows; 0 for as many as there is room.</summary>
    public int MaxLines { get; set => Change(ref field, value); }

    /// <summary>Units added between letters.</summary>
    public float LetterSpacing { get; set => Change(ref field, value); }

    /// <summary>Units added between lines.</summary>
    public float LineSpacing { get; set => Change(ref field, value); }

    public TextEffect Effect { get; set; }

    public Color EffectColor { get; set; } = Color.Black;

    /// <summary>How far the outline or the shadow reaches, in units.</summary>
    public float EffectDistance { get; set; } = 1.5f;

    public override float Width
    {
        get
        {
            if (Overflow == Overflow.Resize)
                Arrange();
            return base.Width;
        }
        set
        {
            if (base.Width != value)
                isArranged = false;
            base.Width = value;
        }
    }

    public override float Height
    {
        get
        {
            if (Overflow is Overflow.Resize or Overflow.ResizeHeight)
                Arrange();
            return base.Height;
        }
        set
        {
            if (base.Height != value)
                isArranged = false;
            base.Height = value;
        }
    }

    /// <summary>The size of the letters' block as it shows now.</summary>
    public Vector2 PrintedSize
    {
        get
        {
            Arrange();
            return new Vector2(layout.Width, BlockHeight(layout.LineWidths.Count, shownSize));
        }
    }

    /// <summary>Where a letter of a single line begins, in the label's units; behind the last one, where the line ends.</summary>
    internal float PlaceOf(int character)
    {
        Arrange();
        var letter = 0;
        for (var i = 0; i < character && i < text.Count; i++)
            if (!char.IsLowSurrogate(text[i]))
                letter++;
        var width = layout.Width;
        return LineStart(width) + (letter < layout.Letters.Length ? layout.Letters[letter].X : width);
    }

    protected internal override void OnDisable() => lastCorner = null;

    internal override void OnCopied() => (layout, isArranged) = (new TextLayout(), false);

    protected internal override void Draw(Canvas canvas, float alpha)
    {
        if (text.Count == 0 || Color.A * alpha <= 0)
            return;
        Arrange();
        var font = FontInUse;
        if (font == null)
            return;

        var transform = canvas.Transform;
        var scale = MathF.Sqrt(transform.M21 * transform.M21 + transform.M22 * transform.M22);
        ChooseRasterSize(shownSize * scale);
        if (rasterSize == 0)
            return;

        // A text at rest stands on whole pixels; one that moves, turns or grows is drawn where it is.
        var corner = new Vector2(transform.M31, transform.M32);
        var isStill = corner == (lastCorner ?? corner) && transform.M12 == 0 && transform.M11 > 0 && transform.M22 < 0 &&
                      MathF.Abs(shownSize * scale - rasterSize) < 0.51f;
        lastCorner = corner;

        if (Effect == TextEffect.Outline)
            DrawLetters(canvas, font, alpha, isStill, (int)MathF.Round(EffectDistance * scale * 4), default);
        else if (Effect == TextEffect.Shadow)
            DrawLetters(canvas, font, alpha, isStill, 0, new Vector2(EffectDistance, -EffectDistance));
        DrawLetters(canvas, font, alpha, isStill, -1, default);
    }

    /// <summary>An outline of -1 draws the letters themselves; any other the effect behind them, in its colour.</summary>
    void DrawLetters(Canvas canvas, Font font, float alpha, bool isStill, int outline, Vector2 shift)
    {
        var transform = canvas.Transform;
        var box = Bounds;
        var lines = layout.LineWidths;
        var unitsPerPixel = shownSize / rasterSize;
        var firstMiddle = box.Center.Y + (BlockHeight(lines.Count, shownSize) - shownSize * LineHeight) / 2;

        foreach (ref readonly var letter in layout.Letters)
        {
            if (letter.Codepoint == ' ')
                continue;
            var x = LineStart(lines[letter.Line]) + letter.X + shift.X;
            var baseline = firstMiddle - letter.Line * LineStep(shownSize) - Middle * shownSize + shift.Y;
            var color = outline < 0 ? layout.ColorOf(letter) * Color : EffectColor.WithAlpha(EffectColor.A * Color.A);

            var phase = 0;
            if (isStill)
            {
                var pixel = x * transform.M11 + transform.M31;
                var whole = MathF.Floor(pixel + 0.5f / GlyphSheet.Phases);
                phase = Math.Clamp((int)((pixel - whole) * GlyphSheet.Phases + 0.5f), 0, GlyphSheet.Phases - 1);
                x = (whole - transform.M31) / transform.M11;
                baseline = (MathF.Round(baseline * transform.M22 + transform.M32) - transform.M32) / transform.M22;
                unitsPerPixel = 1 / transform.M11;
            }
            var glyph = GlyphSheet.Get(font, letter.Codepoint, rasterSize, Math.Max(0, outline), phase);
            if (glyph.Texture == null)
                continue;
            canvas.Quad(glyph.Texture, new Box(x + glyph.Left * unitsPerPixel,
                baseline - (glyph.Top + glyph.Height) * unitsPerPixel,
                glyph.Width * unitsPerPixel, glyph.Height * unitsPerPixel), glyph.Region, color, alpha);
        }
    }

    float LineStart(float width) => Align switch
    {
        Align.Left => Bounds.Left,
        Align.Right => Bounds.Right - width,
        _ => Bounds.Center.X - width / 2,
    };

    /// <summary>Letters are drawn anew for a size that stays; while it changes, those of the last one are stretched.</summary>
    void ChooseRasterSize(float pixels)
    {
        var wanted = Math.Clamp((int)MathF.Round(pixels), 1, 400);
        if (pixels < 0.5f)
            return;
        if (rasterSize == 0 || wanted == wantedSize || wanted > rasterSize * 2)
            rasterSize = wanted;
        wantedSize = wanted;
    }

    void Arrange()
    {
        if (isArranged || FontInUse is not { } font)
            return;
        isArranged = true;
        shownSize = FontSize;
        layout.HasColors = !ShowsBrackets;
        var characters = CollectionsMarshal.AsSpan(text);
        var width = Overflow == Overflow.Resize ? 0 : base.Width;
        if (Overflow == Overflow.Shrink)
        {
            ArrangeToFit(characters, font);
            return;
        }

        var room = Overflow == Overflow.Cut ? Math.Max(1, LinesInHeight(shownSize)) : 0;
        var most = MaxLines > 0 && room > 0 ? Math.Min(MaxLines, room) : Math.Max(MaxLines, room);
        layout.Arrange(characters, font, shownSize, LetterSpacing, width, most);
        if (most == 0)
            EvenOutLines(characters, font, width);
        if (Overflow == Overflow.Resize)
            base.Width = MathF.Ceiling(layout.Width);
        if (Overflow != Overflow.Cut)
            base.Height = MathF.Ceiling(BlockHeight(layout.LineWidths.Count, shownSize));
    }

    void ArrangeToFit(ReadOnlySpan<char> characters, Font font)
    {
        while (true)
        {
            var most = MaxLines > 0 ? MaxLines : Math.Max(1, LinesInHeight(shownSize));
            // A single line never breaks: it gets smaller instead.
            var width = most == 1 ? 0 : base.Width;
            layout.Arrange(characters, font, shownSize, LetterSpacing, width, 0);
            var fits = layout.Width <= base.Width + 0.5f && layout.LineWidths.Count <= most;
            if (fits || shownSize <= 6)
            {
                EvenOutLines(characters, font, width);
                return;
            }
            var share = most == 1 ? Math.Clamp(base.Width / layout.Width, 0.3f, 0.98f) : 0.94f;
            shownSize = MathF.Max(6, shownSize * share);
        }
    }

    /// <summary>Narrows centred lines as far as that adds none, so that no single word is left over for the last.</summary>
    /// <param name="width">The width that they were laid out for; 0 if they break only where the text does.</param>
    void EvenOutLines(ReadOnlySpan<char> characters, Font font, float width)
    {
        var lines = layout.LineWidths.Count;
        if (Align != Align.Center || lines < 2)
            return;
        var (tooNarrow, fitting) = (0f, width > 0 ? width : layout.Width);
        while (fitting - tooNarrow > shownSize / 2)
        {
            var middle = (tooNarrow + fitting) / 2;
            layout.Arrange(characters, font, shownSize, LetterSpacing, middle, 0);
            if (layout.LineWidths.Count > lines || layout.HasBrokenWord)
                tooNarrow = middle;
            else
                fitting = middle;
        }
        layout.Arrange(characters, font, shownSize, LetterSpacing, fitting, 0);
    }

    int LinesInHeight(float size) =>
        (int)((base.Height - size * LineHeight) / LineStep(size) + 1.3f);

    float LineStep(float size) => size * LineHeight + LineSpacing;

    float BlockHeight(int lines, float size) => lines == 0 ? 0 : size * LineHeight + (lines - 1) * LineStep(size);

    Font? FontInUse => Font ?? DefaultFont;

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        isArranged = false;
    }
}
