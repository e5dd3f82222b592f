using System.Collections;

namespace Lanelight.Content;

/// <summary>The bundles that requests lack, one after another. Any other download goes first, and is never disturbed.</summary>
partial class SpotAssetManager
{
    const int DOWNLOAD_RETRY_MAX = 3;
    const float RetryDelay = 0.5f;

    readonly List<ItemElement> downloadQueue = [];
    ItemElement? currentDownloadElement;
    Routine? downloadWorker;
    DownloadResultCode result;
    int retryCount;

    /// <summary>Requests that wait for their turn to be downloaded.</summary>
    public int CurrentDownloadingCount => downloadQueue.Count;

    /// <summary>From a download that asked for the network indicator until the last one has ended.</summary>
    public bool WantsIndicator { get; private set; }

    /// <summary>Of the bundle that is being fetched, from 0 to 1.</summary>
    public float DownloadProgress { get; private set; }

    static AssetBundleManager Bundles => AssetBundleManager.Instance;

    /// <summary>Only brings a bundle into the cache. One that is there already calls back before this returns.</summary>
    public ItemElement DownloadAsset(string bundleName, bool showDLIndicator, Action<ItemElement>? callback)
    {
        var element = new ItemElement(LoadMode.OnlyDownload, bundleName, "", false, showDLIndicator, callback);
        if (!EnqueueDownload(element))
            element.Finish(LoadStatus.Success);
        return element;
    }

    /// <summary>Drops the first request that waits for this bundle, without its callback. The running download goes on.</summary>
    public void AbortDownload(string bundleName)
    {
        if (downloadQueue.Find(element => element.bundleName == bundleName) is not { } first)
            return;
        downloadQueue.Remove(first);
        first.Abort();
    }

    public void AbortDownload()
    {
        downloadQueue.ForEach(element => element.Abort());
        downloadQueue.Clear();
    }

    /// <summary>False when the request needs no download.</summary>
    bool EnqueueDownload(ItemElement element)
    {
        if (!Bundles.CheckNeedsDownload(element.bundleName))
            return false;
        element.loadStatus = LoadStatus.Downloading;
        downloadQueue.Add(element);
        WantsIndicator |= element.showDLIndicator;
        if (downloadWorker is not { HasEnded: false })
            downloadWorker = StartRoutine(downloadMain());
        return true;
    }

    IEnumerator downloadMain()
    {
        // No callback comes before the request has returned, and the requests of one frame are all queued.
        yield return null;
        while (downloadQueue is [var element, ..])
        {
            downloadQueue.RemoveAt(0);
            if (element.loadStatus == LoadStatus.Abort)
                continue;
            currentDownloadElement = element;
            foreach (var frame in Download(element.bundleName))
                yield return frame;
            currentDownloadElement = null;
            EndDownload(element);
        }
        WantsIndicator = false;
    }

    /// <summary>Ends when the bundle is there or can't be had. A download that another start has displaced is started again.</summary>
    IEnumerable Download(string bundleName)
    {
        (retryCount, DownloadProgress, result) = (0, 0, DownloadResultCode.None);
        while (result == DownloadResultCode.None && Bundles.CheckNeedsDownload(bundleName))
        {
            if (!Bundles.IsDownloading
                && Bundles.StartBundleListDownload([bundleName], Report, info => result = info.resultCode, onDownloadError) == 0)
                yield break;
            yield return null;
        }
    }

    /// <summary>All requests for the bundle share the outcome, so that a list of its pictures doesn't try it once for each.</summary>
    void EndDownload(ItemElement first)
    {
        var hasFailed = Bundles.CheckNeedsDownload(first.bundleName);
        if (hasFailed)
            Log.Error($"[SpotAssetManager]DownloadError  bundleName:{first.bundleName}");
        List<ItemElement> waiting = [first, .. downloadQueue.Where(element => element.bundleName == first.bundleName)];
        downloadQueue.RemoveAll(element => element.bundleName == first.bundleName);
        foreach (var element in waiting.Where(element => element.loadStatus != LoadStatus.Abort))
        {
            element.downloadResult = result;
            if (hasFailed || element.Mode == LoadMode.OnlyDownload)
                element.Finish(hasFailed ? LoadStatus.Error : LoadStatus.Success);
            else
                element.loadStatus = LoadStatus.Downloded;
        }
    }

    void Report(DownloadInfo info) => DownloadProgress = info.singleProgress;

    void onDownloadError(DownloadInfo info)
    {
        Log.Error($"[SpotAssetManager]onDownloadError  retry:{++retryCount}");
        if (retryCount <= DOWNLOAD_RETRY_MAX)
            StartRoutine(RetryLater(info));
        else
            info.errorAction = DownloadErrorAction.Cancel;
    }

    static IEnumerator RetryLater(DownloadInfo info)
    {
        yield return Wait.Seconds(RetryDelay);
        info.errorAction = DownloadErrorAction.Retry;
    }
}
