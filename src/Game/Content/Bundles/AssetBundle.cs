using System.Text;
using Lanelight.Engine.Formats;

namespace Lanelight.Content;

/// <summary>
/// An open bundle and what was read from it. One name has several views: a picture is a texture or a sprite, an atlas
/// can be read whole or as its first page. Reading may happen beside the main thread.
/// </summary>
public sealed class AssetBundle(Bundle bundle)
{
    readonly Dictionary<(string, System.Type), object> read = [];
    readonly Lock reading = new();

    /// <summary>Also knows a name without its last extension.</summary>
    public bool Contains(string assetName) => bundle.Find(assetName) != null;

    /// <summary>The asset as a T; none when it is missing, damaged or of another kind.</summary>
    public T? Load<T>(string assetName) where T : class
    {
        lock (reading)
        {
            if (read.TryGetValue((assetName, typeof(T)), out var known))
                return (T)known;
            if (bundle.Find(assetName) is not { } entry || Read<T>(entry) is not { } asset)
                return null;
            read.Add((assetName, typeof(T)), asset);
            return asset;
        }
    }

    /// <summary>Closes the file. What was read stays usable, unless it is to go as well.</summary>
    public void Unload(bool unloadLoadedAssets)
    {
        lock (reading)
        {
            bundle.Dispose();
            if (unloadLoadedAssets)
                foreach (var asset in read.Values.OfType<IDisposable>())
                    asset.Dispose();
            read.Clear();
        }
    }

    T? Read<T>(BundleEntry entry) where T : class
    {
        try
        {
            object? asset = entry.Type switch
            {
                AssetType.Picture => AsPicture<T>(entry),
                AssetType.Atlas when typeof(T) == typeof(SpriteAtlas) => new SpriteAtlas(entry.Name, Atlas.FromBytes(bundle.Read(entry))),
                AssetType.CueSheet when typeof(T) == typeof(CueSheet) => CueSheet.FromBytes(bundle.Read(entry)),
                _ when typeof(T) == typeof(string) => Encoding.UTF8.GetString(bundle.Read(entry)),
                _ when typeof(T) == typeof(byte[]) => bundle.Read(entry),
                _ => null,
            };
            return (T?)asset;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or ObjectDisposedException)
        {
            Log.Error($"'{entry.Name}' of {bundle.Path} can't be read", e);
            return null;
        }
    }

    object? AsPicture<T>(BundleEntry entry)
    {
        if (typeof(T) != typeof(Texture) && typeof(T) != typeof(SpriteImage))
            return null;
        var picture = Engine.Formats.Picture.FromBytes(bundle.Read(entry));
        var texture = new Texture(picture);
        return typeof(T) == typeof(Texture) ? texture : SpriteImage.Of(texture, picture.Scale);
    }
}
