namespace Lanelight.Content;

partial class SpotAssetManager
{
    /// <summary>A request ends in Success or Error; one that was given up stands at Abort and is never called back.</summary>
    public enum LoadStatus
    {
        Ready, Downloading, Downloded, AssetLoading, AssetLoaded, ResourceLoading, ResourceLoaded, Abort, Success, Error,
    }

    public enum LoadMode { AllLoad, OnlyDownload }

    /// <summary>One request, and what came of it.</summary>
    public sealed class ItemElement(
        LoadMode mode, string bundleName, string fileName, bool doCache, bool showDLIndicator, Action<ItemElement>? onLoadFinished)
    {
        public LoadMode Mode { get; } = mode;

        public string bundleName { get; } = bundleName;

        public string fileName { get; } = fileName;

        public bool doCache { get; } = doCache;

        public bool showDLIndicator { get; } = showDLIndicator;

        public LoadStatus loadStatus { get; internal set; }

        /// <summary>A texture, an atlas, a cue sheet, a string or bytes. Others may use it too: let go of it, don't dispose it.</summary>
        public object? loadedResource { get; internal set; }

        /// <summary>How its download ended; None when it needed none.</summary>
        public DownloadResultCode downloadResult { get; internal set; }

        /// <summary>None when the request failed, or when the asset is no picture.</summary>
        public Texture? Texture => loadedResource as Texture;

        internal Action<ItemElement>? onLoadFinished { get; private set; } = onLoadFinished;

        /// <summary>Whether its bundle was found damaged and asked for again; that is tried only once.</summary>
        internal bool IsHealing { get; set; }

        /// <summary>Closes the bundle for all its users; what was read from it stays.</summary>
        public void UnloadBundle() => AssetLoaderManager.Instance.Dispose(bundleName, false);

        /// <summary>Gives the request up: what hasn't begun of it is skipped, and its callback doesn't come.</summary>
        public void Abort()
        {
            onLoadFinished = null;
            if (loadStatus < LoadStatus.AssetLoading)
                loadStatus = LoadStatus.Abort;
        }

        /// <summary>Calls back, once. A callback that fails is logged, so that other requests go on.</summary>
        internal void Finish(LoadStatus outcome)
        {
            (loadStatus, var callback, onLoadFinished) = (outcome, onLoadFinished, null);
            try
            {
                callback?.Invoke(this);
            }
            catch (Exception e)
            {
                Log.Error($"The receiver of '{fileName}' of {bundleName} failed", e);
            }
        }
    }
}
