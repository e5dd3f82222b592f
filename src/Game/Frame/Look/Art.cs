using Lanelight.Content;
using Lanelight.Engine.Formats;

namespace Lanelight.Frame;

/// <summary>The pictures that all menus share, by name. They are in memory from the first use on.</summary>
public static class Art
{
    const string BundleName = "builtin/menu";

    static readonly Lazy<List<SpriteAtlas>> Atlases = new(LoadAtlases);

    /// <summary>Reads the pictures ahead of their first use; may be called beside the main thread.</summary>
    public static void Load() => _ = Atlases.Value;

    /// <summary>The named picture. One that is missing is reported and shows as such; no name at all shows nothing.</summary>
    public static SpriteImage? Image(string name)
    {
        if (name.Length == 0)
            return null;
        if (Find(name) is { } image)
            return image;
        Log.Error($"No menu picture is called '{name}'");
        return SpriteImage.Missing;
    }

    public static SpriteImage? Find(string name)
    {
        foreach (var atlas in Atlases.Value)
            if (atlas.Find(name) is { } image)
                return image;
        return null;
    }

    static List<SpriteAtlas> LoadAtlases()
    {
        using var bundle = new Bundle(ContentFolder.FileOf(BundleName));
        return [.. bundle.Entries.Where(entry => entry.Type == AssetType.Atlas)
            .Select(entry => new SpriteAtlas(entry.Name, Atlas.FromBytes(bundle.Read(entry))))];
    }
}
