using System.Collections;
using Lanelight.Content;
using static Lanelight.Content.AssetBundleManager;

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

    /// <summary>The dancing lanes are at the gauge's end or, without it, below the middle of the comic.</summary>
    const float ProgressX = -75, LanesByGauge = 394, LanesAlone = -ProgressX;

    /// <summary>Seconds before there is something to look at: what loads at once only dims the screen for a moment.</summary>
    const float Patience = 0.35f;

    const int Retries = 3;
    const float RetryDelay = 2;

    /// <summary>The first of these categories brings the introduction of the bands.</summary>
    const string StartApp = nameof(AssetBundleCategory.StartApp);

    readonly Queue<Job> waiting = new();
    Job? current;
    DownloadInfo? download;
    Routine? pretending;
    int retryCount;

    /// <summary>All but the ground.</summary>
    public required SceneObject Contents { get; init; }
    public required SceneObject DownloadProgressGaugeObj { get; init; }
    public required GaugeController DownloadProgress { get; init; }
    public required Label DownloadLabel { get; init; }
    public required Label DownloadWord { get; init; }
    public required SceneObject Lanes { get; init; }
    public required BandIntroductionController BandIntroduction { get; init; }
    public required ComicController Comic { get; init; }
    public required LoadingBgController Background { get; init; }

    public LoadState CurrentLoadState { get; private set; }

    static AssetBundleManager Bundles => AssetBundleManager.Instance;

    /// <summary>
    /// Fetches all that these categories lack. The finish callback comes at every end, with the result code; when a file
    /// has failed for good, the error callback comes before it.
    /// </summary>
    public void SetupCategoryDownload(IReadOnlyList<string> categoryNames,
        DownloadEventHandler? onFinish, DownloadEventHandler? onError) =>
        Setup(new Job(() => Follow(Bundles.StartCategoryDownload(categoryNames, ShowProgress, Finish, Fail)), onFinish, onError)
        {
            IsStartApp = categoryNames is [StartApp, ..],
        });

    public void SetupFileListDownload(IReadOnlyList<string> fileList, DownloadEventHandler? onFinish, DownloadEventHandler? onError) =>
        Setup(new Job(() => Follow(Bundles.StartBundleListDownload(fileList, ShowProgress, Finish, Fail)), onFinish, onError));

    /// <summary>Fetches nothing, and takes about so many seconds for it.</summary>
    public void SetupDummyDownload(float downloadTime, float randomTimeRange,
        DownloadEventHandler? onFinish, DownloadEventHandler? onError)
    {
        var time = downloadTime + (Random.Shared.NextSingle() * 2 - 1) * randomTimeRange;
        Setup(new Job(() => pretending = StartRoutine(DummyDownload(time)), onFinish, onError) { IsPretended = true });
    }

    /// <summary>Begins what was set up and doesn't run yet. The screen does so by itself.</summary>
    public void StartDownload()
    {
        if (current != null || ScreenLayerState is not (State.InitComponent or State.Playing) || !waiting.TryDequeue(out var job))
            return;
        (current, CurrentLoadState, retryCount) = (job, LoadState.Downloading, 0);
        Appear();
        Show(job);
        App.StaysAwake = true;
        job.Start();
    }

    public IEnumerator WaitForFinished()
    {
        while (CurrentLoadState is not (LoadState.Finish or LoadState.Error))
            yield return null;
    }

    /// <summary>Below a dark cover, whose place it takes, it stands at once.</summary>
    protected override void OnInitComponent()
    {
        if (ScreenManager.Instance.FadeController.CurrentColor.A >= 1)
            ChangeStartAnimationType(ScreenInAnimType.None);
        Contents.Get<Panel>()!.Alpha = 0;
        Appear();
        if (waiting.Count > 0 || current != null)
        {
            StartDownload();
            return;
        }
        Show(null);
        CurrentLoadState = LoadState.Finish;
    }

    /// <summary>Starts the next job that waits; a download that another start has displaced goes on when that one is over.</summary>
    protected override void OnUpdate()
    {
        if (download != null && !Bundles.IsDownloading)
            current?.Start();
        StartDownload();
    }

    /// <summary>What runs or waits when the screen leaves ends with it as an error, without callbacks.</summary>
    protected override void OnExiting()
    {
        Contents.StopTween("Appear");
        if (waiting.Count > 0)
            CurrentLoadState = LoadState.Error;
        waiting.Clear();
        GiveUp();
    }

    protected override void OnDisable() => GiveUp();

    void GiveUp()
    {
        if (current == null)
            return;
        pretending?.Stop();
        if (download != null && AssetBundleManager.Existing is { } bundles && bundles.RunningDownload == download)
            bundles.StopDownload();
        (current, download, CurrentLoadState, App.StaysAwake) = (null, null, LoadState.Error, false);
    }

    void Appear()
    {
        if (Contents.Get<Panel>()!.Alpha == 0)
            Contents.FadeTo(1, 0.15f, Ease.Linear).After(Patience).Named("Appear");
    }

    /// <summary>Who comes while the screen already shows, has his download started when the present one is over.</summary>
    void Setup(Job job)
    {
        waiting.Enqueue(job);
        Comic.Mode = ComicController.ExecuteMode.Normal;
        CurrentLoadState = LoadState.Downloading;
    }

    void Show(Job? job)
    {
        DownloadProgressGaugeObj.Active = job != null;
        DownloadWord.Object.Active = job is { IsPretended: false };
        Lanes.X = job != null ? LanesByGauge : LanesAlone;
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

    /// <summary>A download without files calls nobody, unless it couldn't even be prepared: that has been reported by now.</summary>
    void Follow(int files)
    {
        if (files > 0)
            download = Bundles.RunningDownload;
        else if (current != null)
            Finish(new DownloadInfo { resultCode = DownloadResultCode.Success });
    }

    void Finish(DownloadInfo info)
    {
        var (job, isGood) = (current, info.resultCode == DownloadResultCode.Success);
        // What is over before anybody has seen it doesn't flash up while its owner goes on.
        if (isGood && job is { IsStartApp: false } && Contents.Get<Panel>()!.Alpha == 0)
            Contents.StopTween("Appear");
        (CurrentLoadState, current, download, App.StaysAwake) = (isGood ? LoadState.Finish : LoadState.Error, null, null, false);
        job?.OnFinish?.Invoke(info);
        if (waiting.Count > 0)
            CurrentLoadState = LoadState.Downloading;
    }

    void Fail(DownloadInfo info)
    {
        Log.Error($"onDownloadError:{info.resultCode} bundleUrl:{info.bundleUrl} HttpStatus:{info.httpResult?.HttpStatus} " +
            $"ErrorMessage:{info.httpResult?.ErrorMessage} StatusCode:{info.httpResult?.StatusCode}");
        if (retryCount++ < Retries)
        {
            StartRoutine(Retry(info));
            return;
        }
        (info.errorAction, CurrentLoadState) = (DownloadErrorAction.Cancel, LoadState.Error);
        current?.OnError?.Invoke(info);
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

    sealed record Job(Action Start, DownloadEventHandler? OnFinish, DownloadEventHandler? OnError)
    {
        public bool IsStartApp { get; init; }
        public bool IsPretended { get; init; }
    }
}
