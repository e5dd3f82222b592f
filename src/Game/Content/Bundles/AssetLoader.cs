using System.Collections;
using static Lanelight.Content.AssetLoaderManager;

namespace Lanelight.Content;

/// <summary>One open bundle, shared by all who need it, and the latest asset that was asked for beside the main thread.</summary>
public sealed class AssetLoader
{
    /// <summary>Seconds of frame time that an opening may take before waiters give up.</summary>
    const float LongestWait = 5;

    public enum LoadState { Ready, Loading, Done, Error }

    Routine? opening;
    AssetLoaderFinishHandler? onFinish;
    object? loadedResource;

    public AssetBundle? AB { get; private set; }

    public string BundleName { get; private set; } = "";

    public LoadState AssetbundleLoadState { get; private set; }

    /// <summary>Of the latest asset that was asked for with <see cref="LoadResourceAsync"/>.</summary>
    public LoadState ResourceLoadState { get; private set; }

    /// <summary>Opens the bundle before it returns, also when somebody already waits for it to open.</summary>
    public void LoadAssetBundle(string bundleName)
    {
        BundleName = bundleName;
        opening?.Stop();
        onLoadAssetBundleFinished(AssetBundleManager.Instance.LoadAssetBundle(bundleName));
    }

    public void LoadAssetBundleAsync(string bundleName, Component component, AssetLoaderFinishHandler? onFinish)
    {
        BundleName = bundleName;
        opening?.Stop();
        AssetbundleLoadState = LoadState.Loading;
        this.onFinish = onFinish;
        opening = component.StartRoutine(AssetBundleManager.Instance.LoadAssetBundleAsync(bundleName, onLoadAssetBundleFinished));
    }

    public IEnumerator WaitForLoadedAssetBundle()
    {
        for (var waited = 0f; AssetbundleLoadState == LoadState.Loading; waited += Time.Delta)
        {
            if (waited >= LongestWait)
                AssetbundleLoadState = LoadState.Error;
            else
                yield return null;
        }
    }

    public T? LoadResource<T>(string assetName) where T : class =>
        AssetbundleLoadState == LoadState.Done ? AB?.Load<T>(assetName) : null;

    /// <summary>One at a time: a second request takes the place of the first.</summary>
    public IEnumerator LoadResourceAsync<T>(string assetName, AssetLoaderResouceFinishHandler<T>? onFinish = null) where T : class
    {
        (ResourceLoadState, loadedResource) = (LoadState.Loading, null);
        T? asset = null;
        if (AssetbundleLoadState == LoadState.Done && AB is { } bundle)
        {
            var reading = bundle.LoadAsync<T>(assetName);
            while (!reading.IsCompleted)
                yield return null;
            asset = reading.Result;
        }
        loadedResource = asset;
        ResourceLoadState = asset == null ? LoadState.Error : LoadState.Done;
        onFinish?.Invoke(asset);
    }

    public void LoadResourceAsync<T>(string assetName, Component component, AssetLoaderResouceFinishHandler<T>? onFinish)
        where T : class =>
        component.StartRoutine(LoadResourceAsync(assetName, onFinish));

    public IEnumerator WaitForLoadedResource()
    {
        while (ResourceLoadState == LoadState.Loading)
            yield return null;
    }

    public T? GetAsyncLoadedResource<T>() where T : class => loadedResource as T;

    public bool ExistsAsset(string assetName) => AB?.Contains(assetName) ?? false;

    public void Unload(bool unloadLoadedAssets = false)
    {
        if (AB == null)
            return;
        AB.Unload(unloadLoadedAssets);
        (AB, AssetbundleLoadState) = (null, LoadState.Ready);
    }

    /// <summary>Adds somebody who wants to know when the opening that is under way has ended.</summary>
    internal void CallWhenOpen(AssetLoaderFinishHandler? callback)
    {
        if (AssetbundleLoadState == LoadState.Loading)
            onFinish += callback;
        else
            callback?.Invoke(this);
    }

    void onLoadAssetBundleFinished(AssetBundle? bundle)
    {
        AB?.Unload(false);
        (AB, AssetbundleLoadState) = (bundle, bundle == null ? LoadState.Error : LoadState.Done);
        var told = onFinish;
        onFinish = null;
        told?.Invoke(this);
    }
}
