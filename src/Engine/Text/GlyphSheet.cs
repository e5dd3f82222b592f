using SkiaSharp;

namespace Lanelight.Engine;

/// <summary>A letter as it was drawn for one size: its pixels, and where they lie from the letter's origin.</summary>
readonly record struct Glyph(Texture? Texture, Region Region, int Left, int Top, int Width, int Height);

/// <summary>Letters are drawn once for each size, outline and quarter of a pixel, and kept on shared textures.</summary>
static class GlyphSheet
{
    const int SheetSize = 1024;
    const int MostSheets = 12;
    public const int Phases = 4;

    static readonly Dictionary<ulong, Glyph> Glyphs = [];
    static readonly List<Texture> Sheets = [];
    static int x, y, rowHeight;

    /// <summary>
    /// The glyph of a letter for a size and an outline in pixels; the phase says how many quarters of a pixel it stands to the right.
    /// </summary>
    public static Glyph Get(Font font, int codepoint, int size, int outline, int phase)
    {
        var key = (ulong)(uint)codepoint | (ulong)(uint)size << 24 | (ulong)(uint)outline << 36 |
                  (ulong)(uint)phase << 46 | (ulong)(uint)font.Id << 50;
        if (Glyphs.TryGetValue(key, out var known))
            return known;
        return Glyphs[key] = Draw(font, codepoint, size, outline, phase);
    }

    /// <summary>Starts new sheets when there are too many. Call it before a picture, never while it is drawn.</summary>
    public static void MakeRoom(int mostSheets = MostSheets)
    {
        if (Sheets.Count > mostSheets)
            Reset();
    }

    public static void Reset()
    {
        foreach (var sheet in Sheets)
            sheet.Dispose();
        Sheets.Clear();
        Glyphs.Clear();
    }

    static Glyph Draw(Font font, int codepoint, int size, int outline, int phase)
    {
        using var drawn = new SKFont(font.Typeface, size) { Hinting = SKFontHinting.None, Subpixel = true };
        using var path = drawn.GetGlyphPath(font.GlyphOf(codepoint));
        if (path == null || path.IsEmpty)
            return default;

        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        if (outline > 0)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeJoin = SKStrokeJoin.Round;
            paint.StrokeWidth = outline / 4f * 2;
        }

        var bounds = path.Bounds;
        var margin = outline / 4f + 1;
        var left = (int)MathF.Floor(bounds.Left - margin);
        var top = (int)MathF.Floor(bounds.Top - margin);
        var width = (int)MathF.Ceiling(bounds.Right + margin + 1) - left;
        var height = (int)MathF.Ceiling(bounds.Bottom + margin) - top;

        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(-left + phase / (float)Phases, -top);
            canvas.DrawPath(path, paint);
        }

        var place = Reserve(width, height);
        var sheet = Sheets[^1];
        sheet.Change(place, bitmap.GetPixelSpan());
        var region = new Region(place.X / (float)SheetSize, place.Y / (float)SheetSize,
            (place.X + width) / (float)SheetSize, (place.Y + height) / (float)SheetSize);
        return new Glyph(sheet, region, left, top, width, height);
    }

    static PixelBox Reserve(int width, int height)
    {
        if (x + width > SheetSize)
            (x, y, rowHeight) = (0, y + rowHeight, 0);
        if (Sheets.Count == 0 || y + height > SheetSize)
        {
            Sheets.Add(Texture.Sheet(SheetSize, SheetSize));
            (x, y, rowHeight) = (0, 0, 0);
        }
        var place = new PixelBox(x, y, width, height);
        x += width;
        rowHeight = Math.Max(rowHeight, height);
        return place;
    }
}
