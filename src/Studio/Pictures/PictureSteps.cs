using System.Globalization;
using System.Text.RegularExpressions;

namespace Lanelight.Studio.Pictures;

/// <summary>
/// Reads bundles.txt: which drawings go to which bundle and asset. A name in braces stands for any text and carries
/// it over to the bundle and the asset. Drawings named with a star are gathered in one atlas, others are pictures of their own.
/// </summary>
public static partial class PictureSteps
{
    const float DefaultScale = 2;

    /// <summary>A drawing and where a row sends it.</summary>
    sealed record Use(Row Row, string Bundle, string Asset, bool InAtlas, string File, float Scale);

    public static IEnumerable<IStep> All(string folder = "assets/pictures")
    {
        var files = Directory.EnumerateFiles(folder, "*.svg", SearchOption.AllDirectories)
            .Select(f => Path.GetRelativePath(folder, f).Replace('\\', '/'))
            .Order(StringComparer.Ordinal)
            .ToList();
        return Row.Read($"{folder}/bundles.txt")
            .SelectMany(row => UsesIn(row, folder, files))
            .GroupBy(use => (use.Bundle, use.Asset))
            .Select(asset => StepFor([.. asset]));
    }

    static List<Use> UsesIn(Row row, string folder, List<string> files)
    {
        if (row.Cells is not [var drawings, var bundle, var asset, .. var rest] || rest.Length > 1)
            throw row.Fault("expected: drawings bundle asset [scale]");
        var scale = DefaultScale;
        if (rest is [var given] && !float.TryParse(given, CultureInfo.InvariantCulture, out scale))
            throw row.Fault($"'{given}' is no scale");

        var start = drawings[..drawings.IndexOfAny(['{', '*', '.'])];
        var pattern = new Regex($"^{Star().Replace(Brace().Replace(Regex.Escape(drawings), "(?<$1>[^/]+?)"), "[^/]*")}$");
        var uses = files.Where(f => f.StartsWith(start, StringComparison.Ordinal))
            .Select(f => (File: $"{folder}/{f}", Match: pattern.Match(f)))
            .Where(f => f.Match.Success)
            .Select(f => new Use(row, Fill(bundle, f.Match), Fill(asset, f.Match), drawings.Contains('*'), f.File, scale))
            .ToList();
        return uses.Count > 0 ? uses : throw row.Fault($"no drawing is called {drawings}");
    }

    static IStep StepFor(List<Use> uses)
    {
        var (first, last) = (uses[0], uses[^1]);
        if (uses.Exists(use => use.InAtlas != first.InAtlas || use.Scale != first.Scale) || (!first.InAtlas && uses.Count > 1))
            throw last.Row.Fault($"{first.File} and {last.File} can't both be {first.Asset} of {first.Bundle}");
        return first.InAtlas
            ? new AtlasStep(first.Bundle, first.Asset, [.. uses.Select(use => use.File)], first.Scale)
            : new PictureStep(first.Bundle, first.Asset, first.File, first.Scale);
    }

    static string Fill(string name, Match match) => Name().Replace(name, m => match.Groups[m.Groups[1].Value].Value);

    [GeneratedRegex(@"\\\{(\w+)}")]
    private static partial Regex Brace();

    [GeneratedRegex(@"\\\*")]
    private static partial Regex Star();

    [GeneratedRegex(@"\{(\w+)}")]
    private static partial Regex Name();
}
