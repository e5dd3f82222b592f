/*
 * Paints a drawing, trims it to the pixels that aren't clear, and records what is needed to place
 * it as if it were whole. Filled finds the rectangle, and From combines it with the first stretch
 * rule that fits the name. Page and position stay 0 until the atlas is packed, and whoever
 * receives the cut must dispose its pixels.
 */
using System.Runtime.InteropServices;
using Lanelight.Engine.Formats;
using SkiaSharp;

namespace Lanelight.Studio.Pictures;

/// <summary>What is left of a painted drawing without its transparent margins, and how it sits in the whole.</summary>
public sealed record Cut(AtlasSprite Sprite, SKBitmap Pixels)
{
    public static Cut From(Drawing drawing, float scale, IReadOnlyList<Stretch> rules)
    {
        var name = drawing.Name;
        var rule = rules.FirstOrDefault(r => r.Fits(name)) ?? new Stretch(name, new int[4], new int[4]);
        int Scaled(int units) => (int)MathF.Round(units * scale);

        using var whole = drawing.Paint(scale);
        var part = Filled(whole);
        using var view = new SKBitmap();
        whole.ExtractSubset(view, part);

        // With a whole 200 wide, a part that starts at 4, Beyond 10 at left and right, a left
        // border of 20 and scale 1, FullWidth is 180, OffsetX -6 and BorderLeft 16. A border that
        // lies wholly in the trimmed margin becomes 0.
        var sprite = new AtlasSprite(name, 0, 0, 0, part.Width, part.Height)
        {
            FullWidth = whole.Width - Scaled(rule.Beyond[0] + rule.Beyond[2]),
            FullHeight = whole.Height - Scaled(rule.Beyond[1] + rule.Beyond[3]),
            OffsetX = part.Left - Scaled(rule.Beyond[0]),
            OffsetY = part.Top - Scaled(rule.Beyond[1]),
            BorderLeft = Math.Max(0, Scaled(rule.Borders[0]) - part.Left),
            BorderTop = Math.Max(0, Scaled(rule.Borders[1]) - part.Top),
            BorderRight = Math.Max(0, Scaled(rule.Borders[2]) - (whole.Width - part.Right)),
            BorderBottom = Math.Max(0, Scaled(rule.Borders[3]) - (whole.Height - part.Bottom)),
        };
        // The view shares the pixels and row length of the whole, which is disposed here; the copy
        // has its own, without gaps between rows.
        return new Cut(sprite, view.Copy());
    }

    /// <summary>Keeps one clear pixel around soft edges, so that they stay soft when scaled.</summary>
    static SKRectI Filled(SKBitmap bitmap)
    {
        var (width, height) = (bitmap.Width, bitmap.Height);
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        var (left, top, right, bottom) = (width, height, 0, 0);
        for (var y = 0; y < height; y++)
        {
            var row = pixels.Slice(y * width, width);
            // Colours are multiplied by alpha, so a clear pixel is 0 in all four bytes.
            var first = row.IndexOfAnyExcept(0u);
            if (first < 0)
                continue;
            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1);
            top = Math.Min(top, y);
            bottom = y + 1;
        }
        // Right and bottom lie one past the last filled pixel, so right is 0 only if nothing was
        // found. One clear pixel is kept then, since copying reads the ends of a row.
        return right == 0
            ? new SKRectI(0, 0, 1, 1)
            : new SKRectI(Math.Max(0, left - 1), Math.Max(0, top - 1), Math.Min(width, right + 1), Math.Min(height, bottom + 1));
    }
}
