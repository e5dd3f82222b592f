using Lanelight.Content;

namespace Lanelight.Frame;

/// <summary>The pictures that all menus share, by name. They are in memory from the first use on.</summary>
public static class Art
{
    static readonly PictureBook Book = new(ContentFolder.FileOf("builtin/menu"));
    static readonly Lazy<IReadOnlyList<SpriteAtlas>> Atlases = new(static () => Book.Atlases);
    static readonly HashSet<string> Reported = [];

    /// <summary>Reads the small pictures ahead of their first use; may be called beside the main thread.</summary>
    public static void Load() => _ = Atlases.Value;

    /// <summary>The named picture. One that is missing is reported and shows as such; no name at all shows nothing.</summary>
    public static SpriteImage? Image(string name)
    {
        if (name.Length == 0)
            return null;
        if (Find(name) is { } image)
            return image;
        if (!Atlases.Value.Any(atlas => atlas.IsMissing) && Reported.Add(name))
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
    public static Texture Texture(string path) => Book.Picture(path).Texture;
}
