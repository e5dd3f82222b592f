using System.Collections.Concurrent;
using Lanelight.Engine.Formats;

namespace Lanelight.Engine;

/// <summary>
/// The pictures and atlases of one bundle by name, whose pixels stay in the file until they are needed. What is missing or
/// damaged is reported once and shows as such. May be asked beside the main thread, to read ahead.
/// </summary>
public sealed class PictureBook(string file)
{
    readonly Lazy<Bundle?> bundle = new(() => Try(Path.GetFileName(file), () => new Bundle(file)));
    readonly ConcurrentDictionary<string, Lazy<SpriteAtlas>> atlases = [];
    readonly ConcurrentDictionary<string, Lazy<SpriteImage>> pictures = [];

    /// <summary>All atlases of the bundle.</summary>
    public IReadOnlyList<SpriteAtlas> Atlases => bundle.Value is not { } source
        ? [SpriteAtlas.Missing(file)]
        : [.. source.Entries.Where(entry => entry.Type == AssetType.Atlas).Select(entry => Atlas(entry.Name))];

    /// <summary>The named atlas. Its pages are small, and each is unpacked when one of its pictures is asked for.</summary>
    public SpriteAtlas Atlas(string name) =>
        atlases.GetOrAdd(name, name => new(() => Read(name, AtlasOf) ?? SpriteAtlas.Missing(name))).Value;

    /// <summary>Reads the atlases in these folders beside the main thread; their pages stay packed.</summary>
    public void ReadAhead(params string[] folders) => Background.Run(() =>
    {
        foreach (var entry in bundle.Value?.Entries ?? [])
            if (entry.Type == AssetType.Atlas && folders.Any(folder => entry.Name.StartsWith(folder, StringComparison.Ordinal)))
                Atlas(entry.Name);
    });

    /// <summary>The named picture, in its natural size. It is unpacked beside the main thread, so ask for it early.</summary>
    public SpriteImage Picture(string name)
    {
        var picture = pictures.GetOrAdd(name, name => new(() => Read(name, PictureOf) ?? SpriteImage.Missing)).Value;
        picture.Texture.Prepare();
        return picture;
    }

    /// <summary>The named picture as it lies in the bundle, for what isn't drawn by the game.</summary>
    public IPicture? Pixels(string name) => Read(name, static (source, entry) => PackedPicture.FromBytes(source.Read(entry)));

    static SpriteAtlas AtlasOf(Bundle source, BundleEntry entry)
    {
        var atlas = Formats.Atlas.FromBytes(source.Read(entry));
        IPicture[] pages = [.. atlas.Pages.Select(page => page.Pack().LeftIn(source, entry))];
        return new SpriteAtlas(entry.Name, atlas with { Pages = pages }, onDemand: true);
    }

    static SpriteImage PictureOf(Bundle source, BundleEntry entry)
    {
        var texture = Texture.Unpacking(PackedPicture.FromBytes(source.Read(entry)).LeftIn(source, entry), entry.Name);
        return SpriteImage.Of(texture, texture.Scale);
    }

    T? Read<T>(string name, Func<Bundle, BundleEntry, T> make) where T : class => bundle.Value is { } source
        ? Try($"'{name}'", () => make(source, source.Find(name) ?? throw new FileNotFoundException($"{file} has no such asset")))
        : null;

    static T? Try<T>(string what, Func<T> read) where T : class
    {
        try
        {
            return read();
        }
        catch (Exception e)
        {
            Log.Error($"{what} can't be shown", e);
            return null;
        }
    }
}
