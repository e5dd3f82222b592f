using System.Text;
using System.Text.RegularExpressions;
using System.Xml;
using SkiaSharp;
using Svg.Model.Services;

namespace Lanelight.Studio.Pictures;

/// <summary>An SVG file, tested and ready to be painted at any scale.</summary>
public sealed partial class Drawing : IDisposable
{
    readonly Layers layers;

    public string Name { get; }
    public SKSize Size => layers.Size;

    /// <exception cref="BadAssetException">It, or one that it shows, can't be painted as it stands.</exception>
    public Drawing(string file)
    {
        Name = Path.GetFileNameWithoutExtension(file);
        foreach (var shown in FilesOf(file).Where(f => f.EndsWith(".svg", StringComparison.Ordinal)))
            Check(shown);

        try
        {
            layers = new Layers(SvgService.FromSvg(WithThoseShown(file, [])) ?? throw new BadAssetException(file, 1, "the drawing is empty"));
        }
        catch (Exception e) when (e is not BadAssetException)
        {
            throw new BadAssetException(file, 1, e.Message);
        }
    }

    public void Dispose() => layers.Dispose();

    /// <summary>All that the drawing is made from: itself, others that it shows, the fonts of its words.</summary>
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
        if (text.IndexOf("<text"u8) >= 0)
            files.UnionWith(HouseFonts.Files);
        if (text.IndexOf("<image"u8) < 0)
            return;
        foreach (Match shown in Shown().Matches(Encoding.UTF8.GetString(text)))
            Collect(Beside(file, shown.Groups[1].Value), files);
    }

    /// <summary>
    /// The drawing's text with all others that it shows inside. Left to itself, the painter reads them through the thread
    /// pool and waits, with no thread left to do so while all cores paint.
    /// </summary>
    static string WithThoseShown(string file, string[] within)
    {
        if (within.Contains(file))
            throw new BadAssetException(file, 1, "the drawing shows itself");
        return Shown().Replace(File.ReadAllText(file), shown =>
        {
            var inner = Beside(file, shown.Groups[1].Value);
            var (type, bytes) = inner.EndsWith(".jpg", StringComparison.Ordinal)
                ? ("jpeg", ReadPhoto(inner))
                : ("svg+xml", Encoding.UTF8.GetBytes(WithThoseShown(inner, [.. within, file])));
            return $"href=\"data:image/{type};base64,{Convert.ToBase64String(bytes)}\"";
        });
    }

    /// <summary>Refuses what the painter would leave out, or paint by half, in silence.</summary>
    static byte[] ReadPhoto(string file)
    {
        var photo = File.ReadAllBytes(file);
        using var codec = SKCodec.Create(new MemoryStream(photo));
        return codec?.GetPixels(out _) == SKCodecResult.Success ? photo : throw new BadAssetException(file, 1, "the picture is damaged");
    }

    /// <summary>The drawing, or a part of it, in pixels.</summary>
    public SKBitmap Paint(float scale, SKRectI? part = null)
    {
        var area = part ?? new SKRectI(0, 0, (int)MathF.Ceiling(Size.Width), (int)MathF.Ceiling(Size.Height));
        var (width, height) = (Pixels(area.Width, scale), Pixels(area.Height, scale));
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Scale(scale);
        canvas.Translate(-area.Left, -area.Top);
        layers.Paint(canvas, bitmap.Info, scale);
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
                    else if (reader.LocalName == "href" && Path.GetExtension(reader.Value) is ".svg" or ".jpg"
                        && !File.Exists(Beside(file, reader.Value)))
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

    /// <summary>The path of another file that is named from a file's own folder.</summary>
    static string Beside(string file, string other)
    {
        var path = Path.GetFullPath(Path.Combine(Path.GetDirectoryName(file)!, other));
        return (Path.IsPathRooted(file) ? path : Path.GetRelativePath(".", path)).Replace('\\', '/');
    }

    [GeneratedRegex("href=\"([^\"]+\\.(?:svg|jpg))\"")]
    private static partial Regex Shown();

    static string? IdIn(XmlReader attribute)
    {
        var value = attribute.Value;
        if (attribute.LocalName == "href" && value.StartsWith('#'))
            return value[1..];
        return value.StartsWith("url(#", StringComparison.Ordinal) ? value[5..].TrimEnd(')') : null;
    }
}
