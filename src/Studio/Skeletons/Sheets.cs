/*
 * Paints each outermost group of an SVG drawing by itself and cuts it to what it covers, giving
 * one part for each group in the drawing's order. PartsOf looks up the file and scale, and on a
 * miss Paint opens the drawing, then lets its overload draw group after group on one shared
 * bitmap, which Covered measures. A part's pixels must therefore be copied before the next group
 * is drawn.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Xml;
using System.Xml.Linq;
using Lanelight.Studio.Pictures;
using SkiaSharp;
using Svg.Skia;

namespace Lanelight.Studio.Skeletons;

/// <summary>A painted part without its clear margins. Its area is in pixels, counted from the drawing's own 0, 0.</summary>
public sealed record SheetPart(string File, int Line, string Name, SKRectI Area, byte[] Pixels);

/// <summary>Paints drawings whose outermost groups are the parts of a figure; each once, however many atlases take it.</summary>
public sealed class Sheets
{
    /// <summary>Clear pixels kept around a part, so that its edge stays soft at half size too.</summary>
    const int Margin = 2;

    /// <summary>
    /// Threads that ask at once may each make a Lazy, but only the stored one runs, so the painting
    /// happens once. It keeps an exception too: a faulty drawing fails again for each caller
    /// without being painted anew.
    /// </summary>
    readonly ConcurrentDictionary<(string, float), Lazy<List<SheetPart>>> painted = [];

    /// <exception cref="BadAssetException">The drawing can't be painted, or a part is empty or has no name.</exception>
    public IReadOnlyList<SheetPart> PartsOf(string file, float scale) =>
        painted.GetOrAdd((file, scale), _ => new(() => Paint(file, scale))).Value;

    static List<SheetPart> Paint(string file, float scale)
    {
        using var whole = new Drawing(file);
        var root = XElement.Load(file, LoadOptions.SetLineInfo);
        var corner = root.Attribute("viewBox")?.Value.Split(' ') is [var left, var top, _, _]
            ? new SKPoint(float.Parse(left, CultureInfo.InvariantCulture), float.Parse(top, CultureInfo.InvariantCulture))
            : default;
        // With a viewBox starting at -50 -100 and scale 2, the origin is -100, -200; a part found
        // at pixel 30, 40 then gets the area's corner -70, -160.
        var origin = new SKPointI((int)MathF.Round(corner.X * scale), (int)MathF.Round(corner.Y * scale));
        var size = new SKSize(whole.Size.Width * scale, whole.Size.Height * scale).ToSizeI();
        using var bitmap = new SKBitmap(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));

        List<SheetPart> parts = [];
        foreach (var group in root.Elements().Where(element => element.Name.LocalName != "defs"))
        {
            var line = ((IXmlLineInfo)group).LineNumber;
            var name = group.Attribute("id")?.Value ?? throw new BadAssetException(file, line, "a part needs an id");
            // Removes the attribute, so that a group hidden by display="none" is painted too.
            group.SetAttributeValue("display", null);
            // The group still has a parent, so XElement takes a copy and the loaded tree stays
            // whole for the loop.
            Paint(new XElement(root.Name, root.Attributes(), root.Elements(root.Name.Namespace + "defs"), group), bitmap, scale);
            var area = Covered(bitmap) ?? throw new BadAssetException(file, line, $"nothing of '{name}' lies inside the drawing");
            using var cut = new SKBitmap();
            bitmap.ExtractSubset(cut, area);
            // The subset shares the bitmap's memory and its long rows; the copy has rows only as
            // wide as the part.
            using var copy = cut.Copy();
            // Only after the cut, which needs the bitmap's own coordinates.
            area.Offset(origin);
            parts.Add(new SheetPart(file, line, name, area, copy.Bytes));
        }
        return parts;
    }

    static void Paint(XElement drawing, SKBitmap bitmap, float scale)
    {
        using var svg = new SKSvg();
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Scale(scale);
        // Without a picture the bitmap stays clear, and the caller reports the part as empty.
        if (svg.FromSvg(drawing.ToString(SaveOptions.DisableFormatting)) is { } picture)
            canvas.DrawPicture(picture);
    }

    static SKRectI? Covered(SKBitmap bitmap)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        SKRectI? covered = null;
        for (var (y, width) = (0, bitmap.Width); y < bitmap.Height; y++)
        {
            var row = pixels.Slice(y * width, width);
            // An empty row gives -1 as Left and is skipped; pixels 3 to 7 give Left 3 and Right 8.
            var run = new SKRectI(row.IndexOfAnyExcept(0u), y, row.LastIndexOfAnyExcept(0u) + 1, y + 1);
            if (run.Left >= 0)
                covered = SKRectI.Union(covered ?? run, run);
        }
        return covered is { } area ? SKRectI.Intersect(SKRectI.Inflate(area, Margin, Margin), bitmap.Info.Rect) : null;
    }
}
