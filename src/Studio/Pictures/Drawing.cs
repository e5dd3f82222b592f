using System.Xml;
using SkiaSharp;
using Svg.Skia;
using Svg.Skia.TypefaceProviders;

namespace Lanelight.Studio.Pictures;

/// <summary>An SVG file, tested and ready to be painted at any scale.</summary>
public sealed class Drawing(string file, SKPicture picture)
{
    static readonly List<ITypefaceProvider> Fonts =
        [.. Directory.Exists("assets/fonts") ? Directory.EnumerateFiles("assets/fonts", "*.ttf").Order().Select(f => new CustomTypefaceProvider(f, 0)) : []];

    public string File => file;
    public SKSize Size => picture.CullRect.Size;

    public static Drawing Load(string file)
    {
        Check(file);
        var svg = new SKSvg();
        svg.Settings.TypefaceProviders = Fonts;
        try
        {
            return new Drawing(file, svg.Load(file) ?? throw new BadAssetException(file, 1, "the drawing is empty"));
        }
        catch (Exception e) when (e is not BadAssetException)
        {
            throw new BadAssetException(file, 1, e.Message);
        }
    }

    public SKBitmap Paint(float scale)
    {
        var info = new SKImageInfo(Pixels(Size.Width, scale), Pixels(Size.Height, scale), SKColorType.Rgba8888, SKAlphaType.Premul);
        var bitmap = new SKBitmap(info);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Scale(scale);
        canvas.DrawPicture(picture);
        return bitmap;
    }

    static int Pixels(float units, float scale) => Math.Max(1, (int)MathF.Round(units * scale));

    /// <summary>Finds what the painter would skip in silence, with its line.</summary>
    static void Check(string file)
    {
        var ids = new HashSet<string>();
        var uses = new List<(string Id, int Line)>();
        using var reader = XmlReader.Create(file);
        try
        {
            while (reader.Read())
            {
                if (reader.Depth == 0 && reader.NodeType == XmlNodeType.Element && reader.LocalName != "svg")
                    throw new BadAssetException(file, 1, "not a drawing: the first element must be svg");
                while (reader.MoveToNextAttribute())
                {
                    if (reader.LocalName == "id")
                        ids.Add(reader.Value);
                    else if (IdIn(reader) is { } id)
                        uses.Add((id, ((IXmlLineInfo)reader).LineNumber));
                }
            }
        }
        catch (XmlException e)
        {
            throw new BadAssetException(file, e.LineNumber, e.Message);
        }
        if (uses.Find(use => !ids.Contains(use.Id)) is { Id: not null } missing)
            throw new BadAssetException(file, missing.Line, $"nothing here has the id '{missing.Id}'");
    }

    static string? IdIn(XmlReader attribute)
    {
        var value = attribute.Value;
        if (attribute.LocalName == "href" && value.StartsWith('#'))
            return value[1..];
        return value.StartsWith("url(#", StringComparison.Ordinal) ? value[5..value.IndexOf(')')] : null;
    }
}
