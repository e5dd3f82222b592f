using System.Collections.Concurrent;
using System.Text;
using Lanelight.Engine.Formats;

namespace Lanelight.Content;

/// <summary>
/// An open bundle and what was read from it. Read as an object, an asset is what its type says: a texture, an atlas, a cue
/// sheet, a string or bytes. A picture can also be read as a sprite, and anything as a string or as bytes.
/// </summary>
/// <param name="onDamaged">Hears that an asset is not as it was built, on the thread that read it.</param>
public sealed class AssetBundle(Bundle bundle, Action? onDamaged = null)
{
    /// <summary>Weak, so that a bundle that stays open doesn't keep pictures that nobody shows.</summary>
    readonly ConcurrentDictionary<(BundleEntry, System.Type), WeakReference> read = [];

    /// <summary>The opening itself and each read under way; the file is closed when none is left.</summary>
    int users = 1;
    bool isUnloaded;

    public bool IsDamaged { get; private set; }

    public IReadOnlyCollection<BundleEntry> Entries => bundle.Entries;

    /// <summary>Names of the bundles that have to be there whenever this one is used.</summary>
    public string[] Dependencies => Load<string>(Bundle.DependenciesAsset)?.Split('\n', StringSplitOptions.RemoveEmptyEntries) ?? [];

    /// <summary>Also knows a name without its last extension.</summary>
    public bool Contains(string assetName) => bundle.Find(assetName) != null;

    /// <summary>The asset as a T; none when it is missing, damaged or of another kind. May be called beside the main thread.</summary>
    public T? Load<T>(string assetName) where T : class
    {
        Interlocked.Increment(ref users);
        return LoadAndLeave<T>(assetName);
    }

    /// <summary>Reads and decodes beside the main thread. The read is finished even if the bundle is unloaded meanwhile.</summary>
    public Task<T?> LoadAsync<T>(string assetName) where T : class
    {
        Interlocked.Increment(ref users);
        return Background.Run(() => LoadAndLeave<T>(assetName));
    }

    /// <summary>Closes the file, unless sounds play from it. What was read stays usable, unless it is to go as well.</summary>
    public void Unload(bool unloadLoadedAssets)
    {
        if (unloadLoadedAssets)
            foreach (var asset in read.Values)
                (asset.Target as IDisposable)?.Dispose();
        read.Clear();
        if (!Interlocked.Exchange(ref isUnloaded, true))
            Leave();
    }

    /// <summary>Whether an asset can be shown at once; one whose pixels were unloaded or disposed is read anew.</summary>
    internal static bool IsLoaded(object asset) => TexturesOf(asset).All(static texture => texture.IsLoaded);

    internal static IReadOnlyList<Texture> TexturesOf(object? asset) => asset switch
    {
        Texture texture => [texture],
        SpriteImage image => [image.Texture],
        SpriteAtlas atlas => atlas.Pages,
        SkeletonAtlas figure => figure.Pages,
        _ => [],
    };

    T? LoadAndLeave<T>(string assetName) where T : class
    {
        try
        {
            return bundle.Find(assetName) is { } entry ? View(entry, typeof(T)) as T : null;
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            Log.Error($"'{assetName}' of {bundle.Path} can't be read", e);
            IsDamaged = true;
            onDamaged?.Invoke();
            return null;
        }
        catch (ObjectDisposedException)
        {
            return null;
        }
        finally
        {
            Leave();
        }
    }

    void Leave()
    {
        if (Interlocked.Decrement(ref users) == 0)
            bundle.Dispose();
    }

    object? View(BundleEntry entry, System.Type wanted)
    {
        var view = wanted == typeof(object) ? NaturalView(entry.Type) : wanted;
        if (read.GetValueOrDefault((entry, view))?.Target is { } known && IsLoaded(known))
            return known;
        var asset = Decode(entry, view);
        read[(entry, view)] = new WeakReference(asset);
        return asset;
    }

    object? Decode(BundleEntry entry, System.Type view) => entry.Type switch
    {
        _ when view == typeof(string) => TextOf(entry),
        _ when view == typeof(byte[]) => bundle.Read(entry),
        AssetType.Picture when view == typeof(SpriteImage) && View(entry, typeof(Texture)) is Texture texture =>
            SpriteImage.Of(texture, texture.Scale),
        AssetType.Text when view == typeof(SkeletonFile) => SkeletonFile.Parse(entry.Name, TextOf(entry)),
        AssetType.Text when view == typeof(SkeletonDataAsset) => SkeletonDataAsset.Parse(entry.Name, TextOf(entry)),
        AssetType.Text when view == typeof(VaskSkeletalBuildData) => VaskSkeletalBuildData.Parse(entry.Name, TextOf(entry)),
        _ when view != NaturalView(entry.Type) => null,
        AssetType.Picture => Texture.Unpacked(PackedPicture.FromBytes(bundle.Read(entry)), entry.Name),
        AssetType.Atlas => new SpriteAtlas(entry.Name, Atlas.FromBytes(bundle.Read(entry))),
        AssetType.SkeletonAtlas => SkeletonAtlas.FromBytes(bundle.Read(entry)),
        AssetType.CueSheet => CueSheet.Read(bundle.Locate(entry)),
        _ => null,
    };

    string TextOf(BundleEntry entry) => Encoding.UTF8.GetString(bundle.Read(entry));

    static System.Type NaturalView(AssetType type) => type switch
    {
        AssetType.Picture => typeof(Texture),
        AssetType.Atlas => typeof(SpriteAtlas),
        AssetType.SkeletonAtlas => typeof(SkeletonAtlas),
        AssetType.CueSheet => typeof(CueSheet),
        AssetType.Text => typeof(string),
        _ => typeof(byte[]),
    };
}
