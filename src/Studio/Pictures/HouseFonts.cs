using SkiaSharp;
using Svg.Skia.TypefaceProviders;

namespace Lanelight.Studio.Pictures;

/// <summary>Words in drawings are set in the fonts of assets/, whatever the computer has: in the one whose weight is nearest.</summary>
sealed class HouseFonts : ITypefaceProvider
{
    public static readonly string[] Files =
        Directory.Exists("assets/fonts") ? [.. Directory.EnumerateFiles("assets/fonts", "*.ttf").Order()] : [];

    public static readonly ITypefaceProvider[] Providers = [new HouseFonts()];

    readonly Lazy<SKTypeface[]> faces = new(() => [.. Files.Select(Read)]);

    /// <exception cref="BadAssetException">The font is damaged.</exception>
    public static SKTypeface Read(string file) =>
        SKTypeface.FromFile(file) ?? throw new BadAssetException(file, 1, "the font is damaged");

    public SKTypeface? FromFamilyName(string fontFamily, SKFontStyleWeight weight, SKFontStyleWidth width, SKFontStyleSlant slant) =>
        faces.Value.MinBy(face => Math.Abs(face.FontWeight - (int)weight));
}
