using System.Collections;

namespace Lanelight.Frame;

/// <summary>
/// Covers the menus during a download. Its owner shows it through <see cref="ScreenManager.ShowLoadingScreen"/> and says
/// in the same frame what to fetch; without that it only covers. Failed files are tried three times more.
/// </summary>
public sealed partial class ScreenLayerLoading() : HeldScreenLayer(MenuScreenType.Loading), IMenuScreen
{
    public enum LoadState { Ready, Downloading, Finish, Error }

    /// <summary>Where the comic stands, with the gauge below it and without.</summary>
    const float SHOW_GAUGE_WINDOW_POS_Y = 60, HIDE_GAUGE_WINDOW_POS_Y = 0;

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

    /// <summary>Begins what was set up and doesn't run yet. The screen does so by itself.</summary>
    public void StartDownload()
    {
        if (current != null || ScreenLayerState is not (State.InitComponent or State.Playing) || !waiting.TryDequeue(out var job))
            return;
        (current, CurrentLoadState, retryCount) = (job, LoadState.Downloading, 0);
        Show(job);
        // One that can't even be prepared has reported that by now.
        if (!job.Start() && current == job)
            Finish(new DownloadInfo { resultCode = DownloadResultCode.Success });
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
        StartDownload();
    }

    /// <summary>Who comes while the screen already shows, has his download started when the present one is over.</summary>
    void Setup(Job job)
    {
        waiting.Enqueue(job);
        Comic.Mode = ComicController.ExecuteMode.Normal;
        CurrentLoadState = LoadState.Downloading;
        StartDownload();
    }

    void Show(Job? job)
    {
        DownloadProgressGaugeObj.Active = job != null;
        Comic.Object.Y = job != null ? SHOW_GAUGE_WINDOW_POS_Y : HIDE_GAUGE_WINDOW_POS_Y;
        if (job is { IsStartApp: true })
        {
            Comic.HideCommicWindow();
            BandIntroduction.LoadBandIntroduction();
            BandIntroduction.ShowBandIntroduction();
            Background.ChangeBg(LoadingBgController.LoadingBgType.StartApp);
        }
        else
        {
            BandIntroduction.HideBandIntroduction();
            Comic.LoadComic();
            Comic.ShowCommicWindow();
            Background.ChangeBg(LoadingBgController.LoadingBgType.Other);
        }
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
        StartDownload();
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
