using Lanelight.Client;

namespace Lanelight.Content;

partial class AssetBundleManager
{
    public enum DownloadResultCode { None, Success, DownloadError, StorageError, ExceptionError }

    public enum DownloadErrorAction { None, Cancel, Retry }

    public delegate void DownloadEventHandler(DownloadInfo info);

    /// <summary>Tells the player why a download has failed.</summary>
    public static Phrase FailureText(DownloadResultCode result) =>
        result == DownloadResultCode.StorageError ? SaveTrouble.Reason : "dialog_downLoadError_body";

    /// <summary>A set of bundles to fetch, how far its download is, and how it went.</summary>
    public sealed class DownloadInfo
    {
        public int fileNumber { get; set; }

        public int completedNumber { get; set; }

        /// <summary>Of the present file, from 0 to 1.</summary>
        public float singleProgress { get; set; }

        /// <summary>Of the whole set, from 0 to 1; each file counts the same.</summary>
        public float allProgress { get; set; }

        /// <summary>Bundle names in the order in which they are fetched.</summary>
        public List<string> bundles { get; } = [];

        public DownloadResultCode resultCode { get; set; }

        /// <summary>The answer to a failed file, given at once or in a later frame; the download waits for it.</summary>
        public DownloadErrorAction errorAction { get; set; }

        /// <summary>Of the last file that failed.</summary>
        public HttpResult? httpResult { get; set; }

        /// <summary>Of the last file that was tried.</summary>
        public string? bundleUrl { get; set; }

        /// <summary>In bytes.</summary>
        public long totalFileSize { get; set; }
    }
}
