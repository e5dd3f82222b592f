using SkiaSharp;
using Svg.Skia.TypefaceProviders;

namespace Lanelight.Studio.Pictures;

/// <summary>Words in drawings are set in the fonts of assets/, whatever the computer has: in the one whose weight is nearest.</summary>
sealed class HouseFonts : ITypefaceProvider
{
    public static readonly string[] Files =
        Directory.Exists("assets/fonts") ? [.. Directory.EnumerateFiles("assets/fonts", "*.ttf").Order()] : [];

    public static readonly ITypefaceProvider[] Providers = [new HouseFonts()];

    readonly SKTypeface[] faces = [.. Files.Select(file => SKTypeface.FromFile(file))];

    public SKTypeface? FromFamilyName(string fontFamily, SKFontStyleWeight weight, SKFontStyleWidth width, SKFontStyleSlant slant) =>
        faces.MinBy(face => Math.Abs(face.FontWeight - (int)weight));
}
