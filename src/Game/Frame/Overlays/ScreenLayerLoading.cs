using System.Collections;

namespace Lanelight.Frame;

/// <summary>
/// Covers the menus during a download. Its owner shows it through <see cref="ScreenManager.ShowLoadingScreen"/> and says
/// in the same frame what to fetch; without that it only covers. Failed files are tried three times more.
/// </summary>
public sealed partial class ScreenLayerLoading() : HeldScreenLayer(MenuScreenType.Loading), IMenuScreen
{
    public enum LoadState { Ready, Downloading, Finish, Error }

    const int Retries = 3;
    const float RetryDelay = 2;

    /// <summary>The first of these categories brings the introduction of the bands.</summary>
    const string StartApp = "StartApp";

    readonly Queue<Job> waiting = new();
    Job? current;
    int retryCount;

    public required SceneObject DownloadProgressGaugeObj { get; init; }
    public required GaugeController DownloadProgress { get; init; }
    public required Label DownloadLabel { get; init; }
    public required BandIntroductionController BandIntroduction { get; init; }
    public required ComicController Comic { get; init; }
    public required LoadingBgController Background { get; init; }

    public LoadState CurrentLoadState { get; private set; }

    /// <summary>Fetches all that these categories lack.</summary>
    public void SetupCategoryDownload(IReadOnlyList<string> categoryNames, Action<DownloadInfo>? onFinish, Action<DownloadInfo>? onError) =>
        Setup(new Job(() => Services.Downloads.StartCategoryDownload(categoryNames, ShowProgress, Finish, Fail) > 0, onFinish, onError)
        {
            IsStartApp = categoryNames is [StartApp, ..],
        });

    public void SetupFileListDownload(IReadOnlyList<string> fileList, Action<DownloadInfo>? onFinish, Action<DownloadInfo>? onError) =>
        Setup(new Job(() => Services.Downloads.StartBundleListDownload(fileList, ShowProgress, Finish, Fail) > 0, onFinish, onError));

    /// <summary>Fetches nothing, and takes about so many seconds for it.</summary>
    public void SetupDummyDownload(float downloadTime, float randomTimeRange, Action<DownloadInfo>? onFinish, Action<DownloadInfo>? onError)
    {
        var time = downloadTime + (Random.Shared.NextSingle() * 2 - 1) * randomTimeRange;
        Setup(new Job(() => !StartRoutine(DummyDownload(time)).HasEnded, onFinish, onError));
    }

    public IEnumerator WaitForFinished()
    {
        while (CurrentLoadState is not (LoadState.Finish or LoadState.Error))
            yield return null;
    }

    protected override void OnInitComponent()
    {
        Show(null);
        CurrentLoadState = LoadState.Finish;
        StartNext();
    }

    /// <summary>Who comes while the screen already shows, has his download started when the present one is over.</summary>
    void Setup(Job job)
    {
        waiting.Enqueue(job);
        Comic.Mode = ComicController.ExecuteMode.Normal;
        if (ScreenLayerState == State.Playing && CurrentLoadState != LoadState.Downloading)
            StartNext();
        else
            CurrentLoadState = LoadState.Downloading;
    }

    void StartNext()
    {
        if (!waiting.TryDequeue(out var job))
            return;
        (current, CurrentLoadState, retryCount) = (job, LoadState.Downloading, 0);
        Show(job);
        // One that can't even be prepared has reported that by now.
        if (!job.Start() && current == job)
            Finish(new DownloadInfo { resultCode = DownloadResultCode.Success });
    }

    void Show(Job? job)
    {
        var isStartApp = job is { IsStartApp: true };
        DownloadProgressGaugeObj.Active = job != null;
        BandIntroduction.Object.Active = isStartApp;
        Comic.Object.Active = !isStartApp;
        Background.ChangeBg(isStartApp);
        if (isStartApp)
            BandIntroduction.LoadBandIntroduction();
        else
            Comic.LoadComic();
        ShowProgress(new DownloadInfo());
    }

    void ShowProgress(DownloadInfo info)
    {
        DownloadProgress.Init(0, 1, info.allProgress);
        DownloadLabel.Text = $"{(int)(info.allProgress * 100)}%";
    }

    void Finish(DownloadInfo info)
    {
        var isGood = info.resultCode is DownloadResultCode.None or DownloadResultCode.Success;
        End(isGood ? LoadState.Finish : LoadState.Error, isGood ? current?.OnFinish : current?.OnError, info);
    }

    void Fail(DownloadInfo info)
    {
        Log.Error($"onDownloadError:{info.resultCode} bundleUrl:{info.bundleUrl} {info.failure}");
        if (retryCount++ < Retries)
        {
            StartRoutine(Retry(info));
            return;
        }
        info.errorAction = DownloadErrorAction.Cancel;
        End(LoadState.Error, current?.OnError, info);
    }

    void End(LoadState state, Action<DownloadInfo>? tell, DownloadInfo info)
    {
        (CurrentLoadState, current) = (state, null);
        tell?.Invoke(info);
        if (current == null && ScreenLayerState != State.Exiting)
            StartNext();
    }

    static IEnumerator Retry(DownloadInfo info)
    {
        yield return Wait.Seconds(RetryDelay);
        info.errorAction = DownloadErrorAction.Retry;
    }

    IEnumerator DummyDownload(float time)
    {
        yield return Wait.Seconds(0.05f + Random.Shared.NextSingle() * 0.7f);
        for (var passed = 0f; passed < time; passed += Time.Delta)
        {
            // It moves in fits and starts, as a real one does.
            if (Random.Shared.Next(10000) <= 3800)
                ShowProgress(new DownloadInfo { allProgress = passed / time });
            yield return null;
        }
        ShowProgress(new DownloadInfo { allProgress = 1 });
        yield return null;
        Finish(new DownloadInfo { resultCode = DownloadResultCode.Success });
    }

    /// <summary>Start says whether there is anything to fetch.</summary>
    sealed record Job(Func<bool> Start, Action<DownloadInfo>? OnFinish, Action<DownloadInfo>? OnError)
    {
        public bool IsStartApp { get; init; }
    }
}
