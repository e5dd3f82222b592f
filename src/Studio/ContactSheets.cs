/*
 * Turns the pictures and atlas pages of built bundles into PNG files, several bundles at a time.
 * Draw opens each bundle and hands its pictures, and each page of its atlases with the sprites
 * that lie on it, to Save, which paints them on a coloured ground, writes the names over them and
 * encodes the result.
 */
using Lanelight.Engine.Formats;
using SkiaSharp;

namespace Lanelight.Studio;

/// <summary>Writes every picture and every atlas page of the built bundles as a PNG file to look at, with names.</summary>
public static class ContactSheets
{
    public static void Draw(string content, string folder)
    {
        var files = Directory.EnumerateFiles(content, "*.bundle", SearchOption.AllDirectories);
        Parallel.ForEach(files, file =>
        {
            using var bundle = new Bundle(file);
            // "deform/model.bundle" becomes "deform.model". With the bundle's name in front, all
            // sheets can lie in one flat folder.
            var name = Path.GetRelativePath(content, file)[..^".bundle".Length].Replace(Path.DirectorySeparatorChar, '.');
            foreach (var entry in bundle.Entries)
            {
                var target = Path.Combine(folder, $"{name}.{entry.Name.Replace('/', '.')}");
                if (entry.Type == AssetType.Picture)
                    Save(Picture.FromBytes(bundle.Read(entry)), [], target);
                if (entry.Type == AssetType.Atlas)
                {
                    var atlas = Atlas.FromBytes(bundle.Read(entry));
                    for (var i = 0; i < atlas.Pages.Count; i++)
                        Save(Picture.Of(atlas.Pages[i]), atlas.Sprites.Where(s => s.Page == i), $"{target}.{i}");
                }
            }
        });
    }

    static void Save(Picture picture, IEnumerable<AtlasSprite> sprites, string file)
    {
        // The pixels are copied as they are, so the format here must agree with their layout: four
        // bytes each, colour already multiplied by alpha.
        using var bitmap = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        picture.Pixels.CopyTo(bitmap.GetPixelSpan());
        using var surface = SKSurface.Create(bitmap.Info);
        surface.Canvas.Clear(new SKColor(0x8c, 0x88, 0xa8));
        surface.Canvas.DrawImage(SKImage.FromBitmap(bitmap), 0, 0, SKSamplingOptions.Default);

        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var font = new SKFont(SKTypeface.Default, 16);
        // Text is placed by its baseline, so a name stands on the lower edge of its sprite, from
        // the left corner.
        foreach (var sprite in sprites)
            surface.Canvas.DrawText(sprite.Name, sprite.X, sprite.Y + sprite.Height, SKTextAlign.Left, font, ink);

        Directory.CreateDirectory(Path.GetDirectoryName(file + ".png")!);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 90);
        using var target = File.Create(file + ".png");
        data.SaveTo(target);
    }
}
