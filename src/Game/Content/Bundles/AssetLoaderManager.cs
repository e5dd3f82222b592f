namespace Lanelight.Content;

/// <summary>Keeps one loader for each bundle, so that a bundle is open only once however many need it.</summary>
public sealed class AssetLoaderManager : ContentManager<AssetLoaderManager>
{
    public delegate void AssetLoaderFinishHandler(AssetLoader loader);

    public delegate void AssetLoaderResouceFinishHandler<in T>(T? asset);

    readonly Dictionary<string, AssetLoader> loadAssets = [];

    public AssetLoader? this[string bundleName] => loadAssets.GetValueOrDefault(bundleName);

    public bool Exists(string bundleName) => loadAssets.ContainsKey(bundleName);

    /// <summary>Gives the loader at once; the callback comes when its bundle is open, or can't be opened.</summary>
    public AssetLoader CreateAssetLoaderAsync(string bundleName, AssetLoaderFinishHandler? onFinish = null)
    {
        var loader = Register(bundleName);
        if (NeedsOpening(loader))
            loader.LoadAssetBundleAsync(bundleName, this, onFinish);
        else
            loader.CallWhenOpen(onFinish);
        return loader;
    }

    /// <summary>The bundle is open when the call returns, or its state tells of an error.</summary>
    public AssetLoader CreateAssetLoader(string bundleName)
    {
        var loader = Register(bundleName);
        if (NeedsOpening(loader) || loader.AssetbundleLoadState == AssetLoader.LoadState.Loading)
            loader.LoadAssetBundle(bundleName);
        return loader;
    }

    public void Dispose(string bundleName, bool unloadLoadedAssets)
    {
        if (loadAssets.Remove(bundleName, out var loader))
            loader.Unload(unloadLoadedAssets);
    }

    public void Dispose(AssetLoader? loader, bool unloadLoadedAssets)
    {
        if (loader != null && loadAssets.ContainsValue(loader))
            Dispose(loader.BundleName, unloadLoadedAssets);
    }

    public void DisposeAll()
    {
        foreach (var bundleName in loadAssets.Keys.ToArray())
            Dispose(bundleName, true);
    }

    /// <summary>A bundle that could not be opened, or was found damaged, is tried again: it may have been fetched anew.</summary>
    static bool NeedsOpening(AssetLoader loader) =>
        loader is { AssetbundleLoadState: AssetLoader.LoadState.Ready or AssetLoader.LoadState.Error }
            or { AssetbundleLoadState: AssetLoader.LoadState.Done, AB.IsDamaged: true };

    AssetLoader Register(string bundleName)
    {
        if (!loadAssets.TryGetValue(bundleName, out var loader))
            loadAssets.Add(bundleName, loader = new AssetLoader());
        return loader;
    }
}
