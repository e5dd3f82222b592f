using System.Collections.Concurrent;
using Lanelight.Content;
using Lanelight.Engine.Formats;

namespace Lanelight.Frame;

/// <summary>The pictures that all menus share, by name. They are in memory from the first use on.</summary>
public static class Art
{
    static readonly Lazy<Bundle> Source = new(static () => new Bundle(ContentFolder.FileOf("builtin/menu")));
    static readonly Lazy<List<SpriteAtlas>> Atlases = new(LoadAtlases);
    static readonly ConcurrentDictionary<string, Lazy<Texture?>> Textures = [];

    /// <summary>Reads the small pictures ahead of their first use; may be called beside the main thread.</summary>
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

    /// <summary>A large picture by its path: "Images/Menu/normalBG".</summary>
    public static Texture? Texture(string path) => Textures.GetOrAdd(path, static path => new(() =>
    {
        if (Source.Value.Find(path) is { Type: AssetType.Picture } entry)
            return new Texture(Engine.Formats.Picture.FromBytes(Source.Value.Read(entry)));
        Log.Error($"The menus have no picture '{path}'");
        return null;
    })).Value;

    static List<SpriteAtlas> LoadAtlases() =>
        [.. Source.Value.Entries.Where(entry => entry.Type == AssetType.Atlas)
            .Select(entry => new SpriteAtlas(entry.Name, Atlas.FromBytes(Source.Value.Read(entry))))];
}
