using System.IO.Enumeration;
using System.IO.Hashing;
using Lanelight.Engine.Formats;
using Lanelight.Protocol;

namespace Lanelight.Studio;

/// <summary>Lists the bundles for the content server, each with its hash and the category that says when it is fetched.</summary>
public static class Catalogue
{
    const string StartApp = "StartApp", AdditionalVoice = "AdditionalVoice", OnDemand = "OnDemand";

    /// <summary>
    /// The first pattern that fits a bundle's name gives its category. What the game opens without asking for a download must be
    /// StartApp, as every bundle is that has no other rule; all players wait for those at their first start, so keep them few and small.
    /// </summary>
    static readonly (string Category, string[] Patterns)[] Rules =
    [
        (StartApp, ["sound/common", "sound/ingame", "sound/chorus*", "sound/voice/gacha/*", "bg/common"]),
        (AdditionalVoice, ["sound/voice/*"]),
        (OnDemand,
        [
            "sound/*", "musicscore/*", "characters/*", "chara/*", "deform/*", "scenario/*", "story/*", "bg/*", "band/image/*",
            "event/*", "gacha/screen/*", "multiplay/*", "loading/startappdownloading",
        ]),
        (StartApp, ["*"]),
    ];

    /// <summary>Whether a bundle ships with the program instead of being downloaded.</summary>
    public static bool IsBuiltIn(string bundle) => bundle.StartsWith("builtin/", StringComparison.Ordinal);

    public static string CategoryOf(string bundle) =>
        Rules.First(rule => rule.Patterns.Any(pattern => FileSystemName.MatchesSimpleExpression(pattern, bundle))).Category;

    /// <summary>Writes "catalogue.bin" beside the bundles. Its version changes whenever anything in it does.</summary>
    public static void Write(string output)
    {
        var elements = Directory.EnumerateFiles(output, "*.bundle", SearchOption.AllDirectories)
            .Select(file => (File: file, Name: Path.ChangeExtension(Path.GetRelativePath(output, file), null).Replace('\\', '/')))
            .Where(bundle => !IsBuiltIn(bundle.Name))
            .AsParallel()
            .Select(bundle => Describe(bundle.Name, bundle.File))
            .ToList();
        var catalogue = new AssetBundleInfo();
        foreach (var element in elements.OrderBy(element => element.bundleName, StringComparer.Ordinal))
            catalogue.bundles!.Add(element.bundleName!, element);

        var serializer = new QovSerializer();
        catalogue.version = Convert.ToHexStringLower(XxHash3.Hash(serializer.Serialize(catalogue)));
        var file = Path.Combine(output, "catalogue.bin");
        var side = $"{file}.{Environment.ProcessId}.new";
        File.WriteAllBytes(side, serializer.Serialize(catalogue));
        File.Move(side, file, overwrite: true);
    }

    static AssetBundleElement Describe(string name, string path)
    {
        using var bundle = new Bundle(path);
        var file = File.ReadAllBytes(path);
        var hash = Convert.ToHexStringLower(XxHash128.Hash(file));
        return new()
        {
            bundleName = name,
            hash = hash,
            version = hash[..8],
            category = CategoryOf(name),
            crc = Crc32.HashToUInt32(file),
            dependencies = bundle.Dependencies,
            fileSize = file.Length,
        };
    }
}
