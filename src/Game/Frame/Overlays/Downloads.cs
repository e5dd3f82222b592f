namespace Lanelight.Frame;

public enum DownloadResultCode { None, Success, DownloadError, StorageError, ExceptionError }

public enum DownloadErrorAction { None, Cancel, Retry }

/// <summary>How far a download is, and how it went. After an error it waits for its <see cref="errorAction"/>.</summary>
public sealed class DownloadInfo
{
    public int fileNumber { get; set; }
    public int completedNumber { get; set; }

    /// <summary>From 0 to 1, of the present file and of all.</summary>
    public float singleProgress { get; set; }
    public float allProgress { get; set; }

    public DownloadResultCode resultCode { get; set; }
    public DownloadErrorAction errorAction { get; set; }
    public string bundleUrl { get; set; } = "";

    /// <summary>What the server or the network said.</summary>
    public string failure { get; set; } = "";
    public long totalFileSize { get; set; }
}

/// <summary>Fetches what is missing, by category or by name. Both return how many files that are; for none they call nobody.</summary>
public interface IDownloads
{
    int StartCategoryDownload(IReadOnlyList<string> categories, Action<DownloadInfo> onProgress, Action<DownloadInfo> onFinish, Action<DownloadInfo> onError);

    int StartBundleListDownload(IReadOnlyList<string> bundles, Action<DownloadInfo> onProgress, Action<DownloadInfo> onFinish, Action<DownloadInfo> onError);
}

/// <summary>Everything is there already.</summary>
sealed class NoDownloads : IDownloads
{
    public int StartCategoryDownload(IReadOnlyList<string> categories, Action<DownloadInfo> onProgress, Action<DownloadInfo> onFinish, Action<DownloadInfo> onError) => 0;

    public int StartBundleListDownload(IReadOnlyList<string> bundles, Action<DownloadInfo> onProgress, Action<DownloadInfo> onFinish, Action<DownloadInfo> onError) => 0;
}
