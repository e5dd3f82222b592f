using System.Collections;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Content;

/// <summary>Downloads: one set at a time, file after file. Each is recorded when whole, so an interruption costs only one.</summary>
partial class AssetBundleManager
{
    const int DOWNLOAD_TEMPBUFFER_SIZE = 131072;

    Routine? downloading;
    DownloadEventHandler? onProgress;
    DownloadEventHandler? onFinishedDownload;
    DownloadEventHandler? onErrorDownload;

    /// <summary>The set that is being fetched. When it changes without a call of the finish callback, the set was given up.</summary>
    public DownloadInfo? RunningDownload { get; private set; }

    public bool IsDownloading => RunningDownload != null;

    /// <summary>As <see cref="StartBundleListDownload"/>. Before a catalogue has arrived, it finishes at once with an error.</summary>
    public int StartCategoryDownload(IReadOnlyList<string> categories, DownloadEventHandler? onDownloadProgress,
        DownloadEventHandler? onFinished, DownloadEventHandler? onError)
    {
        if (InitCategoryDownloadInfo(categories) >= 0)
            return Start(downloadInfo!, onDownloadProgress, onFinished, onError);
        onFinished?.Invoke(new DownloadInfo { resultCode = DownloadResultCode.ExceptionError });
        return 0;
    }

    /// <summary>
    /// Fetches what is missing of these bundles and returns how many files that are. For none, nobody is called; otherwise a
    /// download that runs is given up. The error callback answers with an error action; without one, a failure cancels.
    /// </summary>
    public int StartBundleListDownload(IReadOnlyList<string> bundleNames, DownloadEventHandler? onDownloadProgress,
        DownloadEventHandler? onFinished, DownloadEventHandler? onError)
    {
        InitBundleListDownloadInfo(bundleNames);
        return Start(downloadInfo!, onDownloadProgress, onFinished, onError);
    }

    public void ReplaceEventHandler(DownloadEventHandler? onFinished, DownloadEventHandler? onError) =>
        (onFinishedDownload, onErrorDownload) = (onFinished, onError);

    /// <summary>Gives up the download that runs, without its finish callback.</summary>
    public void StopDownload()
    {
        downloading?.Stop();
        ForgetDownload();
    }

    /// <summary>Its callbacks would keep their scene in memory.</summary>
    void ForgetDownload() => (RunningDownload, onProgress, onFinishedDownload, onErrorDownload) = (null, null, null, null);

    int Start(DownloadInfo set, DownloadEventHandler? progress, DownloadEventHandler? finished, DownloadEventHandler? error)
    {
        if (set.fileNumber == 0)
        {
            set.resultCode = DownloadResultCode.Success;
            return 0;
        }
        StopDownload();
        (RunningDownload, onProgress, onFinishedDownload, onErrorDownload) = (set, progress, finished, error);
        downloading = StartRoutine(startDownload(set));
        return set.fileNumber;
    }

    /// <summary>Its parts are stepped in line, since a nested routine would cost a frame for each file.</summary>
    IEnumerator startDownload(DownloadInfo set)
    {
        // No callback comes before the start has returned.
        yield return null;
        DownloadEventHandler? finished;
        try
        {
            foreach (var name in set.bundles.TakeWhile(_ => set.errorAction != DownloadErrorAction.Cancel))
                foreach (var frame in downloadOne(set, name))
                    yield return frame;
        }
        finally
        {
            finished = onFinishedDownload;
            if (RunningDownload == set)
                ForgetDownload();
        }
        finished?.Invoke(set);
    }

    IEnumerable downloadOne(DownloadInfo set, string name)
    {
        do
        {
            (set.bundleUrl, set.errorAction) = (AddressOf(name), DownloadErrorAction.None);
            if (ServerEntry(name) is not { } entry || name.Contains("..", StringComparison.Ordinal)
                || cache!.FileFor(entry.hash) is not { } file)
            {
                Log.Error($"The catalogue has no usable entry for {name}");
                (set.resultCode, set.httpResult, set.errorAction) = (DownloadResultCode.DownloadError, new(), DownloadErrorAction.Cancel);
                yield break;
            }
            foreach (var frame in Transfer(set, entry, file))
                yield return frame;
            if (set.resultCode == DownloadResultCode.Success)
            {
                cache.Add(name, entry);
                set.completedNumber++;
                yield break;
            }

            if (onErrorDownload == null)
                set.errorAction = DownloadErrorAction.Cancel;
            onErrorDownload?.Invoke(set);
            while (set.errorAction == DownloadErrorAction.None || RunningDownload != set)
                yield return null;
        }
        while (set.errorAction == DownloadErrorAction.Retry);
    }

    /// <summary>One try at one file; the set's result code tells how it went.</summary>
    IEnumerable Transfer(DownloadInfo set, AssetBundleElement entry, string file)
    {
        using var handler = new AssetBundleDownloadHandler(file, entry) { ChunkSize = DOWNLOAD_TEMPBUFFER_SIZE };
        var client = new WebRequestClient();
        try
        {
            client.Get(set.bundleUrl!, handler);
            client.SendRequest();
            for (var waiting = client.WaitForResponse(_ => Report(set, client.Progress)); waiting.MoveNext();)
                yield return waiting.Current;

            var isStored = handler.status == AssetBundleDownloadHandler.WriteStatus.Succcess;
            set.resultCode = isStored ? DownloadResultCode.Success
                : handler.isFullDisk ? DownloadResultCode.StorageError
                : DownloadResultCode.DownloadError;
            if (isStored)
                yield break;
            set.httpResult = client.ResultInfo;
            if (client.ResultInfo.HttpStatus == HttpResult.Status.Success)
                client.ResultInfo.SetErrorMessage("What arrived is not the bundle that the catalogue describes, or can't be stored");
        }
        finally
        {
            client.Close();
        }
    }

    void Report(DownloadInfo set, float progress)
    {
        (set.singleProgress, set.allProgress) = (progress, (progress + set.completedNumber) / set.fileNumber);
        onProgress?.Invoke(set);
    }
}
