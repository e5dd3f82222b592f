using System.Collections;
using Lanelight.Engine.Formats;

namespace Lanelight.Content;

/// <summary>Opening bundles. A cached one that turns out damaged, on opening or at a later read, needs a download again.</summary>
partial class AssetBundleManager
{
    public delegate void LoadAssetBundleFinishHandler(AssetBundle? bundle);

    public delegate void LoadAssetFinishHandler<in T>(T? asset);

    /// <summary>The opened bundle; none when it hasn't been downloaded, or when it is damaged.</summary>
    public AssetBundle? LoadAssetBundle(string bundleName) => Open(bundleName, cache);

    /// <summary>The same on any thread, and before the manager has been made.</summary>
    public static AssetBundle? Open(string bundleName) => Open(bundleName, Existing?.cache);

    /// <summary>Opens it beside the main thread. Every way it can end calls back, with none for a failure.</summary>
    public IEnumerator LoadAssetBundleAsync(string bundleName, LoadAssetBundleFinishHandler? onFinished) =>
        Deliver(() => LoadAssetBundle(bundleName), bundle => onFinished?.Invoke(bundle));

    /// <summary>Opens a bundle, reads one asset and closes the bundle; the asset stays.</summary>
    public IEnumerator LoadAssetAsync<T>(string bundleName, string assetName, LoadAssetFinishHandler<T>? onFinished) where T : class =>
        Deliver(() => ReadOne<T>(bundleName, assetName), asset => onFinished?.Invoke(asset));

    T? ReadOne<T>(string bundleName, string assetName) where T : class
    {
        var bundle = LoadAssetBundle(bundleName);
        var asset = bundle?.Load<T>(assetName);
        bundle?.Unload(false);
        return asset;
    }

    /// <summary>Never within the call that starts it, however quick the work is.</summary>
    static IEnumerator Deliver<T>(Func<T> work, Action<T> receive)
    {
        var working = Background.Run(work);
        do
            yield return null;
        while (!working.IsCompleted);
        receive(working.Result);
    }

    static AssetBundle? Open(string bundleName, BundleCache? cache)
    {
        if (ContentFolder.IsBuiltIn(bundleName))
            cache = null;
        if (getStorageAssetBundleName(bundleName, cache) is not { } file)
        {
            Log.Error($"[LoadAssetBundle]bundleName is not found.bundleName={bundleName}");
            return null;
        }
        try
        {
            return new AssetBundle(new Bundle(file), () => cache?.MarkDamaged(bundleName));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("[LoadAssetBundle]Failed to load AssetBundle!", e);
            cache?.MarkDamaged(bundleName);
            return null;
        }
    }

    static string? getStorageAssetBundleName(string bundleName, BundleCache? cache)
    {
        if (cache != null)
            return cache.FileFor(cache.HashOf(bundleName));
        return ContentFolder.FileOf(bundleName) is var file && File.Exists(file) ? file : null;
    }
}
