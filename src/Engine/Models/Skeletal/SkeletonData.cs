using System.Numerics;

namespace Lanelight.Engine;

/// <summary>A skeleton joined to its atlases. It never changes: a figure keeps its looks whatever becomes of the asset.</summary>
public sealed class SkeletonData
{
    /// <summary>Of two atlases that have the same picture or joint, the later holds.</summary>
    public SkeletonData(SkeletonFile file, params IEnumerable<SkeletonAtlas?> atlases)
    {
        File = file;
        Atlases = [.. atlases.OfType<SkeletonAtlas>()];
        Attachments = [.. file.Slots.Select(slot => slot.Pictures.Select(FindPicture).ToArray())];
        Places = new Vector2[file.Bones.Length];
        for (var i = 0; i < Places.Length; i++)
        {
            var bone = file.Bones[i];
            Places[i] = bone.Parent < 0 ? bone.Place : bone.Place - file.Bones[bone.Parent].Place + Places[bone.Parent];
            foreach (var atlas in Atlases)
                Places[i] = atlas.Joints.GetValueOrDefault(bone.Name, Places[i]);
        }
    }

    public SkeletonFile File { get; }

    public SkeletonAtlas[] Atlases { get; }

    public float Width => File.Size.X;

    public float Height => File.Size.Y;

    /// <summary>The attachment for each slot and picture; none where the figure has no such part.</summary>
    internal Attachment?[][] Attachments { get; }

    /// <summary>Where each bone lies in the figure as drawn.</summary>
    internal Vector2[] Places { get; }

    Attachment? FindPicture(string name) => Atlases.Select(atlas => atlas.Find(name)).LastOrDefault(found => found != null);
}

/// <summary>A skeleton file and a fixed number of slots for atlases, from which figures are built.</summary>
public sealed class SkeletonDataAsset(SkeletonFile? file, int atlasSlots = 1)
{
    SkeletonData? built;

    public SkeletonFile? File { get; set; } = file;

    public SkeletonAtlas?[] Atlases { get; } = new SkeletonAtlas?[atlasSlots];

    /// <summary>Whether <see cref="Replace"/> builds at once, for an asset whose atlases are exchanged again and again.</summary>
    public bool KeepsParse { get; set; }

    /// <summary>A line with the number of atlas slots, then the text of the skeleton, if it comes with one.</summary>
    /// <exception cref="SkeletonException">The text holds a mistake.</exception>
    public static SkeletonDataAsset Parse(string name, string text)
    {
        var parts = text.Split('\n', 2);
        if (!byte.TryParse(parts[0], out var slots))
            throw new SkeletonException(name, 1, "expected the number of atlases");
        return new SkeletonDataAsset(parts is [_, { Length: > 0 } skeleton] ? SkeletonFile.Parse(name, skeleton) : null, slots);
    }

    /// <summary>The joined skeleton, built once until the next reset; null without a skeleton file.</summary>
    public SkeletonData? GetSkeletonData() => built ??= File == null ? null : new SkeletonData(File, Atlases);

    public void Reset() => built = null;

    /// <summary>Builds the skeleton anew after an atlas was exchanged.</summary>
    public void Replace() => built = KeepsParse && built != null ? new SkeletonData(built.File, Atlases) : null;
}
