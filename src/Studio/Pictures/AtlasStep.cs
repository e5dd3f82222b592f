/*
 * Turns a list of SVG drawings into the bytes of one atlas, with trimmed sprites on shared pages.
 * Build reads the stretch rules of each folder, lets Cut.From paint and trim the drawings in
 * parallel, and refuses repeated names and oversized pictures. Packer then chooses pages and
 * places, and CopyWithGutter moves the pixels there. Cuts, sizes and places are matched by
 * position alone, so all must keep the order of the drawings.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using Lanelight.Engine.Formats;
using SkiaSharp;

namespace Lanelight.Studio.Pictures;

/// <summary>Drawings painted side by side on as few pages as they need; in a built-in bundle on small ones, which load singly.</summary>
public sealed class AtlasStep(string bundle, string asset, IReadOnlyList<string> drawings, float scale) : IStep
{
    /// <summary>
    /// Edge pixels are repeated around each sprite, so that filtering never meets a neighbour. Since sprites also lie on
    /// multiples of this width, that holds for copies of half and of quarter size.
    /// </summary>
    public const int Gutter = 4;

    /// <summary>
    /// Distinct leaves one path for each folder; the dictionary in Build relies on that, as it
    /// throws on a repeated key.
    /// </summary>
    readonly string[] stretches = [.. drawings.Select(d => $"{Path.GetDirectoryName(d)}/stretch.txt").Distinct().Where(File.Exists)];

    public string Bundle => bundle;
    public string Asset => asset;
    public AssetType Type => AssetType.Atlas;
    public IReadOnlyList<string> Inputs => [.. drawings.SelectMany(Drawing.FilesOf), .. stretches];
    public string Settings => scale.ToString(CultureInfo.InvariantCulture);

    public byte[] Build()
    {
        // A folder's rules are for its own drawings only.
        var rules = stretches.ToDictionary(file => Path.GetDirectoryName(file)!, file => Stretch.Read(file).ToList());
        var cuts = new Cut[drawings.Count];
        // Each turn writes just its own slot, so no lock is needed and the order doesn't depend on
        // which drawing is done first.
        Parallel.For(0, cuts.Length, i =>
        {
            using var drawing = new Drawing(drawings[i]);
            cuts[i] = Cut.From(drawing, scale, rules.GetValueOrDefault(Path.GetDirectoryName(drawings[i])!, []));
        });
        for (var i = 0; i < cuts.Length; i++)
        {
            // FindIndex gives the first cut of that name, so an index below i means that an
            // earlier drawing has it. Names lack folder and extension, so files from two folders
            // can clash.
            if (Array.FindIndex(cuts, c => c.Sprite.Name == cuts[i].Sprite.Name) < i)
                throw new BadAssetException(drawings[i], 1, $"{asset} already has a sprite called {cuts[i].Sprite.Name}");
            if (Math.Max(cuts[i].Pixels.Width, cuts[i].Pixels.Height) > Packer.Largest - (2 * Gutter))
                throw new BadAssetException(drawings[i], 1, $"too large for a page of {Packer.Largest} pixels");
        }

        List<(int, int)> sizes = [.. cuts.Select(c => (c.Pixels.Width + 2 * Gutter, c.Pixels.Height + 2 * Gutter))];
        var packed = Catalogue.IsBuiltIn(bundle) ? Packer.PackOnSmallPages(sizes) : Packer.Pack(sizes);
        var pages = packed.Pages
            .Select(size => new SKBitmap(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul))).ToList();
        var sprites = new List<AtlasSprite>();
        foreach (var (cut, place) in cuts.Zip(packed.Places))
        {
            CopyWithGutter(cut.Pixels, pages[place.Page], place.X, place.Y);
            // A place is the corner of the gutter and the sprite begins inside it: a place at 8
            // gives X = 12.
            sprites.Add(cut.Sprite with { Page = place.Page, X = place.X + Gutter, Y = place.Y + Gutter });
            cut.Pixels.Dispose();
        }
        var pictures = pages.Select(p => new Picture(p.Width, p.Height, p.Bytes, scale) { IsLossy = !Catalogue.IsBuiltIn(bundle) });
        return new Atlas(scale, [.. pictures], sprites).ToBytes();
    }

    /// <summary>
    /// Takes a bitmap's width as the length of its rows, so both need 4 bytes a pixel and no
    /// padding.
    /// </summary>
    static void CopyWithGutter(SKBitmap from, SKBitmap to, int left, int top)
    {
        var source = MemoryMarshal.Cast<byte, uint>(from.GetPixelSpan());
        var target = MemoryMarshal.Cast<byte, uint>(to.GetPixelSpan());
        var (width, height, stride) = (from.Width, from.Height, to.Width);
        for (var y = 0; y < height + 2 * Gutter; y++)
        {
            // Rows outside the picture repeat its first or last one: with a height of 10, y from 0
            // to 4 takes row 0 and from 13 to 17 row 9.
            var row = source.Slice(Math.Clamp(y - Gutter, 0, height - 1) * width, width);
            var place = target.Slice((top + y) * stride + left, width + 2 * Gutter);
            place[..Gutter].Fill(row[0]);
            row.CopyTo(place[Gutter..]);
            place[^Gutter..].Fill(row[^1]);
        }
    }
}
