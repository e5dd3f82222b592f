using System.Globalization;
using Lanelight.Engine.Formats;
using SkiaSharp;

namespace Lanelight.Studio.Pictures;

/// <summary>One drawing, or a part of it, as a picture of its own. Its size is what was drawn: no margin is cut off.</summary>
public sealed class PictureStep(string bundle, string asset, string file, float scale, SKRectI? part) : IStep
{
    public string Bundle => bundle;
    public string Asset => asset;
    public AssetType Type => AssetType.Picture;
    public IReadOnlyList<string> Inputs => [.. Drawing.FilesOf(file)];
    public string Settings => string.Create(CultureInfo.InvariantCulture, $"{scale} {part}");

    public byte[] Build()
    {
        using var drawing = new Drawing(file);
        using var pixels = drawing.Paint(scale, part);
        return new Picture(pixels.Width, pixels.Height, pixels.Bytes, scale) { IsLossy = !Catalogue.IsBuiltIn(bundle) }.ToBytes();
    }
}
