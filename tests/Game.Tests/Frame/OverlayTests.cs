using Lanelight.Engine;
using Lanelight.Frame;

namespace Lanelight.Game.Tests.Frame;

public sealed class OverlayTests : FrameTest
{
    readonly object first = new(), second = new();
    readonly Downloads downloads = new();

    public OverlayTests()
    {
        Services.Downloads = downloads;
        Open(ScreenLayerLoading.Record, ScreenLayerNetworkIndicator.Record, ScreenLayerTransmitting.Record);
    }

    [Fact]
    public void Each_overlay_stays_while_anybody_holds_it()
    {
        (MenuScreenType Type, Action<object> Show, Action<object> Release)[] overlays =
        [
            (MenuScreenType.Loading, holder => Screens.ShowLoadingScreen(holder), Screens.ReleaseLoadingScreen),
            (MenuScreenType.NetworkIndicator, holder => Screens.ShowNetworkIndicatorScreen(holder), Screens.ReleaseNetworkIndicatorScreen),
            (MenuScreenType.Transmitting, holder => Screens.ShowTransmittingScreen(holder), Screens.ReleaseTransmittingScreen),
        ];
        foreach (var (type, show, release) in overlays)
        {
            show(first);
            show(first);
            show(second);
            release(first);
            Seconds(1);
            Assert.True(Screens.IsActiveScreen(type));
            release(second);
            Seconds(1);
            Assert.False(Screens.IsActiveScreen(type));
        }
    }

    [Fact]
    public void An_overlay_that_is_leaving_comes_back_for_its_new_owner_with_his_download()
    {
        Screens.ShowLoadingScreen(first);
        Seconds(1);
        Screens.ReleaseLoadingScreen(first);
        Step(4);
        DownloadInfo? finished = null;
        Screens.ShowLoadingScreen(second).SetupFileListDownload(["a"], info => finished = info, null);
        Seconds(1);
        Assert.True(Screens.IsActiveScreen(MenuScreenType.Loading));
        downloads.Finish();
        Assert.NotNull(finished);

        Screens.ReleaseLoadingScreen(second);
        Seconds(1);
        Assert.False(Screens.IsActiveScreen(MenuScreenType.Loading));
    }

    [Fact]
    public void A_second_download_on_the_shown_screen_follows_the_first()
    {
        List<string> told = [];
        var loading = Screens.ShowLoadingScreen(first);
        loading.SetupFileListDownload(["a"], _ => told.Add("a"), null);
        Step(5);
        Screens.ShowLoadingScreen(second).SetupFileListDownload(["b"], _ => told.Add("b"), null);
        downloads.Finish();
        Assert.Equal(ScreenLayerLoading.LoadState.Downloading, loading.CurrentLoadState);
        downloads.Finish();
        Assert.Equal(["a", "b"], told);
        Assert.Equal(ScreenLayerLoading.LoadState.Finish, loading.CurrentLoadState);
    }

    [Fact]
    public void A_failing_download_is_tried_three_times_more_and_then_reported()
    {
        var failures = 0;
        var loading = Screens.ShowLoadingScreen(first);
        loading.SetupCategoryDownload(["StartApp"], null, _ => failures++);
        Step(5);
        for (var i = 0; i < 3; i++)
        {
            Assert.Equal(DownloadErrorAction.None, downloads.Fail().errorAction);
            Seconds(2.1);
            Assert.Equal(DownloadErrorAction.Retry, downloads.Info.errorAction);
            Assert.Equal((0, ScreenLayerLoading.LoadState.Downloading), (failures, loading.CurrentLoadState));
        }
        Assert.Equal(DownloadErrorAction.Cancel, downloads.Fail().errorAction);
        Assert.Equal((1, ScreenLayerLoading.LoadState.Error), (failures, loading.CurrentLoadState));
    }

    [Fact]
    public void A_download_that_cannot_be_prepared_is_reported_once_as_an_error()
    {
        List<string> told = [];
        (downloads.Files, downloads.IsBroken) = (0, true);
        var loading = Screens.ShowLoadingScreen(first);
        loading.SetupFileListDownload(["a"], _ => told.Add("finish"), _ => told.Add("error"));
        Step(5);
        Assert.Equal(["error"], told);
        Assert.Equal(ScreenLayerLoading.LoadState.Error, loading.CurrentLoadState);
    }

    [Fact]
    public void Nothing_to_fetch_is_a_finished_download()
    {
        downloads.Files = 0;
        var isFinished = false;
        Screens.ShowLoadingScreen(first).SetupFileListDownload([], info => isFinished = info.resultCode == DownloadResultCode.Success, null);
        Step(5);
        Assert.True(isFinished);
    }

    [Fact]
    public void Fades_report_their_end_and_let_touches_through()
    {
        var ends = 0;
        Screens.FadeOut(0, 0.3f, () => ends++);
        Seconds(0.5);
        Assert.Equal(1, Screens.FadeController.CurrentColor.A);
        Screens.FadeIn(0.1f, 0, () => ends++);
        Seconds(0.5);
        Assert.Equal(2, ends);
        Assert.False(Screens.FadeController.Object.Active);
    }

    sealed class Downloads : IDownloads
    {
        Action<DownloadInfo> finish = _ => { };
        Action<DownloadInfo> error = _ => { };

        public int Files { get; set; } = 1;

        public bool IsBroken { get; set; }

        public DownloadInfo Info { get; private set; } = new();

        public int StartCategoryDownload(IReadOnlyList<string> categories, Action<DownloadInfo> onProgress, Action<DownloadInfo> onFinish, Action<DownloadInfo> onError) =>
            StartBundleListDownload(categories, onProgress, onFinish, onError);

        public int StartBundleListDownload(IReadOnlyList<string> bundles, Action<DownloadInfo> onProgress, Action<DownloadInfo> onFinish, Action<DownloadInfo> onError)
        {
            (finish, error) = (onFinish, onError);
            if (IsBroken)
                onFinish(new DownloadInfo { resultCode = DownloadResultCode.ExceptionError });
            return Files;
        }

        public void Finish() => finish(new DownloadInfo { resultCode = DownloadResultCode.Success });

        public DownloadInfo Fail()
        {
            Info = new DownloadInfo { resultCode = DownloadResultCode.DownloadError };
            error(Info);
            return Info;
        }
    }
}
