using System.Collections;
using Lanelight.Engine.Formats;

namespace Lanelight.Content;

/// <summary>Opens bundles by name. They lie where the build put them, until they are downloaded.</summary>
public static class AssetBundleManager
{
    /// <summary>The opened bundle; none when there is no such bundle, or when it is damaged.</summary>
    public static AssetBundle? LoadAssetBundle(string bundleName)
    {
        var file = ContentFolder.FileOf(bundleName);
        if (!File.Exists(file))
        {
            Log.Error($"[LoadAssetBundle]bundleName is not found.bundleName={bundleName}");
            return null;
        }
        try
        {
            return new AssetBundle(new Bundle(file));
        }
        catch (IOException e)
        {
            Log.Error("[LoadAssetBundle]Failed to load AssetBundle!", e);
            return null;
        }
    }

    /// <summary>Opens it beside the main thread. Every way it can end calls back, with none for a failure.</summary>
    public static IEnumerator LoadAssetBundleAsync(string bundleName, Action<AssetBundle?>? onFinished)
    {
        var opening = Background.Run(() => LoadAssetBundle(bundleName));
        while (!opening.IsCompleted)
            yield return null;
        onFinished?.Invoke(opening.Result);
    }

    /// <summary>Opens a bundle, reads one asset and closes the bundle; the asset stays.</summary>
    public static IEnumerator LoadAssetAsync<T>(string bundleName, string assetName, Action<T?>? onFinished) where T : class
    {
        var reading = Background.Run(() =>
        {
            var bundle = LoadAssetBundle(bundleName);
            var asset = bundle?.Load<T>(assetName);
            bundle?.Unload(false);
            return asset;
        });
        while (!reading.IsCompleted)
            yield return null;
        onFinished?.Invoke(reading.Result);
    }
}
