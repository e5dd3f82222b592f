/*
 * Tests the loading screen against a local content server, with real and pretended downloads.
 * Download shows the screen for one shared owner, asks for one bundle and writes both outcomes
 * into the told list, whose order and length the tests wait for and compare. Failures are ordered
 * from the server before the download starts.
 */
using Lanelight.Engine;
using Lanelight.Frame;
using static Lanelight.Frame.ScreenLayerLoading;

namespace Lanelight.Game.Tests.Content;

public sealed class LoadingScreenTests : ContentTest
{
    readonly object owner = new();
    readonly List<string> told = [];

    public LoadingScreenTests() => Open(ScreenLayerLoading.Record, ScreenLayerNetworkIndicator.Record);

    /// <summary>
    /// "a" is asked for again while the queue is at work and still reports its own end, in the
    /// order of asking.
    /// </summary>
    [Fact]
    public void Downloads_follow_each_other_and_only_a_pretended_one_sets_its_end_to_100_percent()
    {
        var loading = Download("a");
        Step(5);
        Download("b");
        Download("a");
        Until(() => loading.CurrentLoadState == LoadState.Finish);
        Assert.Equal(["a Success", "b Success", "a Success"], told);
        Assert.Equal("0%", loading.DownloadLabel.Text);

        // The list holds three entries here, so it becomes empty only through this callback, and
        // Until can't pass too early.
        loading.SetupDummyDownload(0.2f, 0, _ => told.Clear(), null);
        Until(() => told.Count == 0);
        Assert.Equal("100%", loading.DownloadLabel.Text);
    }

    [Fact]
    public void It_speaks_of_a_download_only_while_there_is_one()
    {
        var loading = Download("a");
        Until(() => told.Count == 1);
        Seconds(1);
        Assert.Equal(0, loading.Contents.Get<Panel>()!.Alpha);

        loading.SetupDummyDownload(30, 0, null, null);
        Seconds(1);
        Assert.Equal((1, false), (loading.Contents.Get<Panel>()!.Alpha, loading.DownloadWord.Object.Active));
    }

    /// <summary>
    /// Each order makes one request fail. Three failures leave the fourth attempt to succeed; a
    /// fourth uses up the last attempt, and then the error callback comes before the finishing one.
    /// The lower bound of 6 s proves that the attempts are spaced out.
    /// </summary>
    [Theory]
    [InlineData(3, LoadState.Finish, "a Success")]
    [InlineData(4, LoadState.Error, "a error", "a DownloadError")]
    public void A_failing_download_is_tried_three_times_more(int failures, LoadState end, params string[] expected)
    {
        for (var i = 0; i < failures; i++)
            Server.Order("fail GET assetbundle/a 503");
        var loading = Download("a");
        Until(() => told.Count == expected.Length);
        Assert.Equal(expected, told);
        Assert.Equal(end, loading.CurrentLoadState);
        Assert.InRange(Time.RealTime, 6, 20);
    }

    /// <summary>
    /// Clearing the cache beforehand is what makes the preparation fail. The finishing callback
    /// gets the error code, and the error callback stays silent.
    /// </summary>
    [Fact]
    public async Task A_download_that_cannot_be_prepared_finishes_with_its_error()
    {
        await Bundles.ClearCache();
        var loading = Screens.ShowLoadingScreen(owner);
        loading.SetupCategoryDownload(["StartApp"], info => told.Add($"{info.resultCode}"), _ => told.Add("error"));
        Step(5);
        Assert.Equal(["ExceptionError"], told);
        Assert.Equal(LoadState.Error, loading.CurrentLoadState);
    }

    /// <summary>
    /// The ordered failure keeps the real download busy with its retry when the screen is taken
    /// away. Afterwards only "b" may report, so neither old callback may survive the release.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_screen_that_was_forced_away_while_it_worked_serves_its_next_owner(bool pretends)
    {
        Server.Order("fail GET assetbundle/a 503");
        if (pretends)
            Screens.ShowLoadingScreen(owner).SetupDummyDownload(30, 0, _ => told.Add("pretended"), null);
        else
            Download("a");
        Until(() => pretends || Errors.Exists(error => error.Contains("bundleUrl")));
        Seconds(1);
        Screens.ReleaseLoadingScreenForce();
        Seconds(1);
        Assert.False(Bundles.IsDownloading || App.StaysAwake);

        Download("b");
        Until(() => told.Count > 0);
        Assert.Equal(["b Success"], told);
    }

    /// <summary>
    /// Fetch starts its own download while "a" waits to retry.
    /// </summary>
    [Fact]
    public void A_download_that_another_start_has_displaced_goes_on_afterwards()
    {
        Server.Order("fail GET assetbundle/a 503");
        Download("a");
        Until(() => Errors.Exists(error => error.Contains("bundleUrl")));
        Fetch("b");
        Until(() => told.Count > 0);
        Assert.Equal(["a Success"], told);
    }

    ScreenLayerLoading Download(string bundle)
    {
        var loading = Screens.ShowLoadingScreen(owner);
        loading.SetupFileListDownload([bundle], info => told.Add($"{bundle} {info.resultCode}"), _ => told.Add($"{bundle} error"));
        return loading;
    }
}
