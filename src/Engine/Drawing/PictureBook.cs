using System.Collections;
using System.Collections.Concurrent;
using Lanelight.Engine.Formats;

namespace Lanelight.Engine;

/// <summary>
/// The pictures and atlases of one bundle by name, in memory from their first use on. What is missing or damaged is
/// reported once and shows as such. May be asked beside the main thread, to read ahead.
/// </summary>
public sealed class PictureBook(string file)
{
    readonly Lazy<Bundle?> bundle = new(() => Try(Path.GetFileName(file), () => new Bundle(file)));
    readonly ConcurrentDictionary<string, Lazy<SpriteAtlas>> atlases = [];
    readonly ConcurrentDictionary<string, Lazy<SpriteImage>> pictures = [];

    /// <summary>All of its atlases.</summary>
    public IReadOnlyList<SpriteAtlas> Atlases => bundle.Value is not { } source
        ? [SpriteAtlas.Missing(file)]
        : [.. source.Entries.Where(entry => entry.Type == AssetType.Atlas).AsParallel().AsOrdered().Select(entry => Atlas(entry.Name))];

    public SpriteAtlas Atlas(string name) => atlases.GetOrAdd(name, name => new(() =>
        Read(name, data => new SpriteAtlas(name, Formats.Atlas.FromBytes(data))) ?? SpriteAtlas.Missing(name))).Value;

    /// <summary>A picture of its own, in its natural size.</summary>
    public SpriteImage Picture(string name) => pictures.GetOrAdd(name, name => new(() =>
        Read(name, data => SpriteImage.Of(Formats.Picture.FromBytes(data))) ?? SpriteImage.Missing)).Value;

    /// <summary>Sends all that was read so far to the graphics card, so that no first drawing costs anything.</summary>
    public IEnumerator MakeReady()
    {
        foreach (var atlas in atlases.Values)
        {
            atlas.Value.Ready();
            yield return null;
        }
        foreach (var picture in pictures.Values)
        {
            picture.Value.Texture.Ready();
            yield return null;
        }
    }

    T? Read<T>(string name, Func<byte[], T> make) where T : class =>
        bundle.Value is { } source ? Try($"'{name}'", () => make(source.Read(name))) : null;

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
