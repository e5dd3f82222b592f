using Lanelight.Engine.Formats;

namespace Lanelight.Engine;

/// <summary>Where the parts of a skeletal character lie; its bundle holds this as "buildData".</summary>
/// <param name="model">The skeleton data asset.</param>
/// <param name="textures">Atlases, each for the slot of its index.</param>
/// <param name="motions">Skeleton files; a model is built from the first.</param>
public sealed record VaskSkeletalBuildData(BundlePathData model, string skinName, BundlePathData[] textures, BundlePathData[] motions)
{
    public const string AssetName = "buildData";

    /// <exception cref="SkeletonException">The text holds a mistake.</exception>
    public static VaskSkeletalBuildData Parse(string name, string text)
    {
        var lines = SkeletonLine.Split(name, text).ToLookup(line => line[0]);
        BundlePathData[] Paths(string kind) => [.. lines[kind].Select(line => new BundlePathData(line[1], line[2]))];
        return Paths(nameof(model)) is [var skeleton]
            ? new(skeleton, lines[nameof(skinName)].FirstOrDefault()?[1] ?? "", Paths(nameof(textures)), Paths(nameof(motions)))
            : throw new SkeletonException(name, 1, "expected one model");
    }

    public string ToText()
    {
        static IEnumerable<string> Lines(string kind, params BundlePathData[] paths) =>
            paths.Select(path => $"{kind} {path.bundleName} {path.fileName}");
        var skin = skinName.Length == 0 ? "" : $"{nameof(skinName)} {skinName}";
        return string.Join('\n',
            [.. Lines(nameof(model), model), skin, .. Lines(nameof(textures), textures), .. Lines(nameof(motions), motions)]);
    }
}
