using System.Globalization;
using Lanelight.Engine.Formats;
using SkiaSharp;

namespace Lanelight.Studio.Pictures;

/// <summary>
/// A large drawing in tiles: sprites that are all as large as the whole, each with its own part of it. The memory of a tile is
/// soon used again; a block as large as the whole would find no gap.
/// </summary>
public sealed class TilesStep(string bundle, string asset, string file, float scale) : IStep
{
    const int Side = 1000;

    public string Bundle => bundle;
    public string Asset => asset;
    public AssetType Type => AssetType.Atlas;
    public IReadOnlyList<string> Inputs => [.. Drawing.FilesOf(file)];
    public string Settings => scale.ToString(CultureInfo.InvariantCulture);

    public byte[] Build()
    {
        using var drawing = new Drawing(file);
        using var whole = drawing.Paint(scale);
        var (pages, sprites) = (new List<IPicture>(), new List<AtlasSprite>());
        for (var top = 0; top < whole.Height; top += Side)
            for (var left = 0; left < whole.Width; left += Side)
            {
                var (right, bottom) = (Math.Min(left + Side, whole.Width), Math.Min(top + Side, whole.Height));
                // With what lies beside it, so that no seam shows between two tiles.
                var page = SKRectI.Intersect(whole.Info.Rect, SKRectI.Inflate(new(left, top, right, bottom), AtlasStep.Gutter, AtlasStep.Gutter));
                sprites.Add(new($"{left},{top}", pages.Count, left - page.Left, top - page.Top, right - left, bottom - top)
                {
                    FullWidth = whole.Width,
                    FullHeight = whole.Height,
                    OffsetX = left,
                    OffsetY = top,
                });
                pages.Add(PictureOf(whole, page));
            }
        return new Atlas(scale, pages, sprites).ToBytes();
    }

    Picture PictureOf(SKBitmap whole, SKRectI part)
    {
        using var view = new SKBitmap();
        whole.ExtractSubset(view, part);
        using var pixels = view.Copy();
        return new Picture(part.Width, part.Height, pixels.Bytes, scale) { IsLossy = !Catalogue.IsBuiltIn(bundle) };
    }
}
