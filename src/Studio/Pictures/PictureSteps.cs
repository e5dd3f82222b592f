using System.Text.RegularExpressions;

namespace Lanelight.Studio.Pictures;

/// <summary>
/// Reads bundles.txt: which drawings go to which bundle and asset. A name in braces stands for any text and carries
/// it over to the bundle and the asset. Drawings named with a star are gathered in one atlas, others are pictures of their own.
/// </summary>
public static partial class PictureSteps
{
    const float DefaultScale = 2;

    public static IEnumerable<IStep> All(string folder = "assets/pictures")
    {
        var files = Directory.EnumerateFiles(folder, "*.svg", SearchOption.AllDirectories)
            .Select(f => Path.GetRelativePath(folder, f).Replace('\\', '/'))
            .Order(StringComparer.Ordinal)
            .ToList();
        return Row.Read($"{folder}/bundles.txt").SelectMany(row => StepsOf(row, folder, files));
    }

    static IEnumerable<IStep> StepsOf(Row row, string folder, List<string> files)
    {
        if (row.Cells is not [var drawings, var bundle, var asset, .. var rest] || rest.Length > 1)
            throw row.Fault("expected: drawings bundle asset [scale]");
        var scale = DefaultScale;
        if (rest is [var given] && !float.TryParse(given, out scale))
            throw row.Fault($"'{given}' is no scale");

        var start = drawings[..drawings.IndexOfAny(['{', '*', '.'])];
        var pattern = new Regex($"^{Star().Replace(Brace().Replace(Regex.Escape(drawings), "(?<$1>[^/]+?)"), "[^/]*")}$");
        var found = files.Where(f => f.StartsWith(start, StringComparison.Ordinal))
            .Select(f => (File: $"{folder}/{f}", Match: pattern.Match(f)))
            .Where(f => f.Match.Success)
            .GroupBy(f => (Bundle: Fill(bundle, f.Match), Asset: Fill(asset, f.Match)), f => f.File)
            .ToList();
        if (found.Count == 0)
            throw row.Fault($"no drawing is called {drawings}");

        foreach (var (key, inputs) in found.Select(g => (g.Key, g.ToList())))
        {
            if (drawings.Contains('*'))
                yield return new AtlasStep(key.Bundle, key.Asset, inputs, scale);
            else if (inputs is [var only])
                yield return new PictureStep(key.Bundle, key.Asset, only, scale);
            else
                throw row.Fault($"{inputs[0]} and {inputs[1]} would both be {key.Asset} of {key.Bundle}");
        }
    }

    static string Fill(string name, Match match) => Name().Replace(name, m => match.Groups[m.Groups[1].Value].Value);

    [GeneratedRegex(@"\\\{(\w+)}")]
    private static partial Regex Brace();

    [GeneratedRegex(@"\\\*")]
    private static partial Regex Star();

    [GeneratedRegex(@"\{(\w+)}")]
    private static partial Regex Name();
}
