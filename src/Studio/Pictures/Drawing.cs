using System.Text;
using System.Text.RegularExpressions;
using System.Xml;
using SkiaSharp;
using Svg.Skia;
using Svg.Skia.TypefaceProviders;

namespace Lanelight.Studio.Pictures;

/// <summary>An SVG file, tested and ready to be painted at any scale.</summary>
public sealed partial class Drawing(string name, SKPicture picture)
{
    static readonly ITypefaceProvider[] Fonts = [new HouseFonts()];

    public string Name => name;
    public SKSize Size => picture.CullRect.Size;

    public static Drawing Load(string file)
    {
        Check(file);
        var svg = new SKSvg();
        svg.Settings.TypefaceProviders = Fonts;
        try
        {
            return new Drawing(Path.GetFileNameWithoutExtension(file), svg.FromSvg(WithThoseShown(file)) ?? throw new BadAssetException(file, 1, "the drawing is empty"));
        }
        catch (Exception e) when (e is not BadAssetException)
        {
            throw new BadAssetException(file, 1, e.Message);
        }
    }

    /// <summary>The drawing and all others that it shows.</summary>
    public static IReadOnlyCollection<string> FilesOf(string file)
    {
        var files = new HashSet<string>();
        Collect(file, files);
        return files;
    }

    static void Collect(string file, HashSet<string> files)
    {
        if (!File.Exists(file) || !files.Add(file))
            return;
        var text = File.ReadAllBytes(file).AsSpan();
        if (text.IndexOf(".svg\""u8) < 0)
            return;
        foreach (Match shown in Shown().Matches(Encoding.UTF8.GetString(text)))
            Collect(Beside(file, shown.Groups[1].Value), files);
    }

    /// <summary>
    /// The drawing's text with all others that it shows inside. Left to itself, the painter reads them through the thread
    /// pool and waits, with no thread left to do so while all cores paint.
    /// </summary>
    static string WithThoseShown(string file) => Shown().Replace(File.ReadAllText(file), shown =>
        $"href=\"data:image/svg+xml;base64,{Convert.ToBase64String(Encoding.UTF8.GetBytes(WithThoseShown(Beside(file, shown.Groups[1].Value))))}\"");

    /// <summary>The drawing, or a part of it, in pixels.</summary>
    public SKBitmap Paint(float scale, SKRectI? part = null)
    {
        var area = part ?? new SKRectI(0, 0, (int)MathF.Ceiling(Size.Width), (int)MathF.Ceiling(Size.Height));
        var bitmap = new SKBitmap(new SKImageInfo(Pixels(area.Width, scale), Pixels(area.Height, scale), SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Scale(scale);
        canvas.Translate(-area.Left, -area.Top);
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
                    else if (reader.LocalName == "href" && reader.Value.EndsWith(".svg", StringComparison.Ordinal) && !File.Exists(Beside(file, reader.Value)))
                        throw new BadAssetException(file, ((IXmlLineInfo)reader).LineNumber, $"there is no drawing {reader.Value}");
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

    static string Beside(string file, string other) => Path.GetRelativePath(".", Path.Combine(Path.GetDirectoryName(file)!, other));

    [GeneratedRegex("href=\"([^\"]+\\.svg)\"")]
    private static partial Regex Shown();

    static string? IdIn(XmlReader attribute)
    {
        var value = attribute.Value;
        if (attribute.LocalName == "href" && value.StartsWith('#'))
            return value[1..];
        return value.StartsWith("url(#", StringComparison.Ordinal) ? value[5..].TrimEnd(')') : null;
    }
}
