using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Lanelight.Studio.Pictures;

/// <summary>
/// Reads bundles.txt: which drawings go to which bundle and asset. A name in braces stands for any text and carries
/// it over to the bundle and the asset. Drawings named with a star are gathered in one atlas, others are pictures of their own.
/// A part (left,top,width,height) cuts the picture out of its drawing.
/// </summary>
public static partial class PictureSteps
{
    const float DefaultScale = 2;

    /// <summary>A file and where a row sends it.</summary>
    sealed record Use(Row Row, string Bundle, string Asset, string File, bool InAtlas, float Scale, SKRectI? Part);

    public static IEnumerable<IStep> All(string folder = "assets/pictures")
    {
        var files = Directory.EnumerateFiles(folder, "*.*", SearchOption.AllDirectories)
            .Select(f => Path.GetRelativePath(folder, f).Replace('\\', '/'))
            .Order(StringComparer.Ordinal)
            .ToList();
        return Row.Read($"{folder}/bundles.txt")
            .SelectMany(row => UsesIn(row, folder, files))
            .GroupBy(use => (use.Bundle, use.Asset))
            .Select(asset => StepFor([.. asset]));
    }

    /// <summary>The drawing from which an asset would be made, by the names in bundles.txt; null where no row makes one like it.</summary>
    public static string? DrawingOf(string bundle, string asset, string folder = "assets/pictures")
    {
        foreach (var row in Row.Read($"{folder}/bundles.txt"))
        {
            HashSet<string> named = [];
            var names = Brace().Replace(Regex.Escape($"{row.Cells[1]} {row.Cells[2]}"),
                name => named.Add(name.Groups[1].Value) ? $"(?<{name.Groups[1]}>[^/]+?)" : $@"\k<{name.Groups[1]}>");
            if (Regex.Match($"{bundle} {asset}", $"^{names}$") is { Success: true } match)
                return $"{folder}/{Fill(row.Cells[0], match)}";
        }
        return null;
    }

    static List<Use> UsesIn(Row row, string folder, List<string> files)
    {
        if (row.Cells is not [var drawings, var bundle, var asset, .. var rest])
            throw row.Fault("expected: drawings bundle asset [scale] [part]");
        var scale = rest is [var given, ..] ? ScaleIn(row, given) : DefaultScale;
        var part = rest is [_, var cut, ..] ? PartIn(row, cut) : (SKRectI?)null;

        var start = drawings[..drawings.IndexOfAny(['{', '*', '.'])];
        var pattern = new Regex($"^{Star().Replace(Brace().Replace(Regex.Escape(drawings), "(?<$1>[^/]+?)"), "[^/]*")}$");
        var uses = files.Where(f => f.StartsWith(start, StringComparison.Ordinal))
            .Select(f => (File: $"{folder}/{f}", Match: pattern.Match(f)))
            .Where(f => f.Match.Success)
            .Select(f => new Use(row, Fill(bundle, f.Match), Fill(asset, f.Match), f.File, drawings.Contains('*'), scale, part))
            .ToList();
        return uses.Count > 0 ? uses : throw row.Fault($"no file is called {drawings}");
    }

    static float ScaleIn(Row row, string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out var scale) ? scale : throw row.Fault($"'{text}' is no scale");

    static SKRectI PartIn(Row row, string text)
    {
        Exception Fault() => row.Fault($"'{text}' is no part: left,top,width,height");
        var numbers = text.Split(',').Select(n => int.TryParse(n, out var number) ? number : throw Fault()).ToArray();
        return numbers.Length == 4 ? SKRectI.Create(numbers[0], numbers[1], numbers[2], numbers[3]) : throw Fault();
    }

    static IStep StepFor(List<Use> uses)
    {
        var (first, last) = (uses[0], uses[^1]);
        if (uses.Exists(use => use.InAtlas != first.InAtlas || use.Scale != first.Scale) || (!first.InAtlas && uses.Count > 1))
            throw last.Row.Fault($"{first.File} and {last.File} can't both be {first.Asset} of {first.Bundle}");
        if (first.InAtlas)
            return new AtlasStep(first.Bundle, first.Asset, [.. uses.Select(use => use.File)], first.Scale);
        return first.File.EndsWith(".svg", StringComparison.Ordinal)
            ? new PictureStep(first.Bundle, first.Asset, first.File, first.Scale, first.Part)
            : new TextStep(first.Bundle, first.Asset, first.File);
    }

    static string Fill(string name, Match match) => Name().Replace(name, m => match.Groups[m.Groups[1].Value].Value);

    [GeneratedRegex(@"\\\{(\w+)}")]
    private static partial Regex Brace();

    [GeneratedRegex(@"\\\*")]
    private static partial Regex Star();

    [GeneratedRegex(@"\{(\w+)}")]
    private static partial Regex Name();
}
