using System.Collections;
using Lanelight.Content;

namespace Lanelight.Map;

/// <summary>A template of the map and the bundle that its assets come from. Loading what is there already does nothing.</summary>
public abstract class BundleCacheData : IMapResourceCacheData
{
    AssetLoader? loader;

    public string bundleName { get; protected set; } = "";

    public bool IsFinishLoadBundle => loader?.AB != null;

    /// <summary>None until the assets are loaded.</summary>
    protected Func<SceneObject>? Template { get; private set; }

    public abstract void Init(uint id);

    public void Init(string id) { }

    public bool LoadBundle()
    {
        loader = AssetLoaderManager.Instance.CreateAssetLoader(bundleName);
        return IsFinishLoadBundle;
    }

    /// <summary>Downloads the bundle first where need be.</summary>
    public IEnumerator LoadBundleAsync(Component parent, Action onError)
    {
        if (IsFinishLoadBundle)
            yield break;
        var download = SpotAssetManager.Instance.DownloadAsset(bundleName, showDLIndicator: true, null);
        while (download.loadStatus is not (LoadStatus.Success or LoadStatus.Error or LoadStatus.Abort))
            yield return null;
        if (download.loadStatus != LoadStatus.Success || !LoadBundle())
            onError();
    }

    public bool LoadResource() => Template != null || Take(Read());

    public IEnumerator LoadResourceAsync(Component parent, Action onError)
    {
        if (Template != null)
            yield break;
        var reading = Background.Run(Read);
        while (!reading.IsCompleted)
            yield return null;
        if (!Take(reading.Result))
            onError();
    }

    /// <summary>What was built from the template keeps showing.</summary>
    public void Destroy()
    {
        AssetLoaderManager.Existing?.Dispose(loader, false);
        (Template, loader) = (null, null);
    }

    /// <summary>The template that holds the assets; none when one is missing. May be called beside the main thread.</summary>
    protected abstract Func<SceneObject>? Read(AssetBundle bundle);

    protected abstract string MissingMessage { get; }

    Func<SceneObject>? Read() => loader?.AB is { } bundle ? Read(bundle) : null;

    bool Take(Func<SceneObject>? read)
    {
        Template = read;
        if (Template == null)
            Log.Error(MissingMessage);
        return Template != null;
    }
}
