/*
 * Checks the overlays that ScreenManager shows on behalf of holders, and its fades. An overlay
 * must last until its last holder lets go, also when it is asked for again while leaving. The
 * fields first and second are such holders, told apart as objects, and waits of about a second let
 * an overlay come or go before the result is read.
 */
using Lanelight.Frame;

namespace Lanelight.Game.Tests.Frame;

public sealed class OverlayTests : FrameTest
{
    readonly object first = new(), second = new();

    public OverlayTests()
    {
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
            // The first holder asks twice but releases once. If requests were counted instead of
            // holders, the overlay would still be there at the end.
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
        // Four steps catch the overlay on its way out. The leaving that has begun must neither
        // close it for the new holder nor stop his download.
        Step(4);
        var isFinished = false;
        Screens.ShowLoadingScreen(second).SetupDummyDownload(0.1f, 0, _ => isFinished = true, null);
        Seconds(1.5);
        Assert.True(Screens.IsActiveScreen(MenuScreenType.Loading));
        Assert.True(isFinished);

        Screens.ReleaseLoadingScreen(second);
        Seconds(1);
        Assert.False(Screens.IsActiveScreen(MenuScreenType.Loading));
    }

    [Fact]
    public void A_download_that_is_dropped_before_its_start_ends_the_wait_for_it()
    {
        var loading = Screens.ShowLoadingScreen(first);
        Seconds(1);
        // The download is set up and the screen forced away within the same turn of a routine, so
        // it has no chance to start; the wait must end in Error rather than go on.
        Screens.StartRoutine(SetUpAndForceAway());
        Seconds(1);
        Assert.Equal(ScreenLayerLoading.LoadState.Error, loading.CurrentLoadState);

        // Routines run after the screen's update, in which the download would have begun.
        System.Collections.IEnumerator SetUpAndForceAway()
        {
            yield return null;
            loading.SetupDummyDownload(1, 0, null, null);
            Screens.ReleaseLoadingScreenForce();
        }
    }

    [Fact]
    public void Fades_report_their_end_and_let_touches_through()
    {
        var ends = 0;
        Screens.FadeOut(0, 0.3f, () => ends++);
        Seconds(0.5);
        // The fade has to reach full cover and then stay there until the next one is asked for.
        Assert.Equal(1, Screens.FadeController.CurrentColor.A);
        Screens.FadeIn(0.1f, 0, () => ends++);
        Seconds(0.5);
        Assert.Equal(2, ends);
        // An inactive object can't catch touches, so the cover must be switched off and not just
        // transparent.
        Assert.False(Screens.FadeController.Object.Active);
    }
}
