using System.Collections;

namespace Lanelight.Content;

/// <summary>
/// Serves single assets: downloads the bundle where needed, reads the asset beside the main thread and calls back once.
/// Callbacks come in the order of the requests, except that none waits for the download of another bundle.
/// </summary>
public sealed partial class SpotAssetManager : ContentManager<SpotAssetManager>
{
    const int ReadsAtOnce = 8;

    /// <summary>Bytes of pixels handed out in a frame, since each picture goes to the graphics card when it is first drawn.</summary>
    const long FrameBudget = 3 << 20;

    readonly List<ItemElement> loadQueue = [];
    readonly List<(ItemElement Element, Task<object?> Read)> reading = [];
    readonly AssetCache cache = new();

    /// <summary>Requests that wait for their turn to be read.</summary>
    public int CurrentLoadingCount => loadQueue.Count;

    public int CurrentAllLoadingCount => CurrentLoadingCount + CurrentDownloadingCount;

    /// <summary>Whether nothing waits and nothing is being worked on.</summary>
    public bool IsIdle => CurrentAllLoadingCount == 0 && reading.Count == 0 && currentDownloadElement == null;

    /// <summary>A cached asset calls back before this returns. The request is returned so that it can be aborted.</summary>
    public ItemElement LoadAsset(string bundleName, string fileName, bool doCache, bool showDLIndicator, Action<ItemElement>? callback)
    {
        var element = new ItemElement(LoadMode.AllLoad, bundleName, fileName, doCache, showDLIndicator, callback);
        element.loadedResource = cache.Find(bundleName, fileName);
        if (element.loadedResource != null)
            element.Finish(LoadStatus.Success);
        else
            Enqueue(element);
        return element;
    }

    /// <summary>Drops the requests that wait to be read, without their callbacks. Reads that have begun go on.</summary>
    public void AbortLoad()
    {
        loadQueue.ForEach(element => element.Abort());
        loadQueue.Clear();
    }

    public void AbortAll()
    {
        AbortDownload();
        AbortLoad();
    }

    /// <summary>The asset as a finished request, while it is cached.</summary>
    public ItemElement? GetCache(string bundleName, string fileName) => cache.Find(bundleName, fileName) is { } asset
        ? new(LoadMode.AllLoad, bundleName, fileName, true, false, null) { loadedResource = asset, loadStatus = LoadStatus.Success }
        : null;

    public void ClearCache(string bundleName) => cache.Remove(key => key.Bundle == bundleName);

    public void ClearCache(string bundleName, string fileName) => cache.Remove(key => key == (bundleName, fileName));

    public void ClearCacheAll() => cache.Remove(_ => true);

    public IEnumerator WaitForAllLoadFinished()
    {
        while (!IsIdle)
            yield return null;
    }

    /// <summary>Late, so that what was asked for in this frame is decoded while the frame is drawn.</summary>
    protected override void OnLateUpdate() => loadMain();

    void loadMain()
    {
        HandOut();
        loadQueue.RemoveAll(static element => element.loadStatus is LoadStatus.Abort or LoadStatus.Error);
        while (reading.Count < ReadsAtOnce && loadQueue.Find(static element => element.loadStatus == LoadStatus.Downloded) is { } next)
        {
            loadQueue.Remove(next);
            reading.Add((next, Read(next)));
        }
    }

    void Enqueue(ItemElement element)
    {
        loadQueue.Add(element);
        if (!EnqueueDownload(element))
            element.loadStatus = LoadStatus.Downloded;
    }

    /// <summary>Only the bundle's index is read on the spot. The request's status tells how far a read came that brings nothing.</summary>
    static Task<object?> Read(ItemElement element)
    {
        var bundle = AssetLoaderManager.Instance.CreateAssetLoader(element.bundleName).AB;
        element.loadStatus = bundle == null ? LoadStatus.AssetLoading : LoadStatus.ResourceLoading;
        return bundle?.LoadAsync<object>(element.fileName) ?? Task.FromResult<object?>(null);
    }

    void HandOut()
    {
        var handedOut = 0L;
        while (handedOut < FrameBudget && reading is [(var element, { IsCompleted: true } read), ..] && IsPrepared(read))
        {
            reading.RemoveAt(0);
            if (!read.IsCompletedSuccessfully || read.Result is not { } asset)
            {
                HealOrFail(element, read.Exception?.InnerException);
                continue;
            }
            handedOut += AssetCache.SizeOf(asset);
            element.loadedResource = element.doCache ? cache.Add(element.bundleName, element.fileName, asset) : asset;
            element.Finish(LoadStatus.Success);
        }
    }

    /// <summary>A large picture has its memory fetched before it is handed out, since its first drawing would take several frames for it.</summary>
    static bool IsPrepared(Task<object?> read) =>
        !read.IsCompletedSuccessfully || read.Result is not Texture { Bytes: > FrameBudget } picture || Texture.PrepareUpload(picture);

    void HealOrFail(ItemElement element, Exception? cause)
    {
        if (!element.IsHealing && Bundles.CheckNeedsDownload(element.bundleName))
        {
            element.IsHealing = true;
            Enqueue(element);
            return;
        }
        Log.Error(element.loadStatus == LoadStatus.AssetLoading
            ? $"[SpotAssetManager]AssetBundleLoadError  bundleName:{element.bundleName}"
            : $"[SpotAssetManager]ResourceLoadError  bundleName:{element.bundleName} currentLoadElement.fileName:{element.fileName}",
            cause);
        element.Finish(LoadStatus.Error);
    }
}
