/*
 * Fetches the asset bundles for a play and then fades into the rhythm game. OnInitComponent
 * collects the bundle names and resets the progress, and Download begins once the start animation
 * has finished. If no file is needed the play starts at once; otherwise OnDownloaded starts it,
 * offers another try or leads home. Meanwhile OnUpdate animates the dots after the title.
 */
using Lanelight.Content;
using Lanelight.Home;
using Lanelight.MultiLive;
using Lanelight.Play;

namespace Lanelight.Story;

/// <summary>Downloads what a play of the main deck needs, then starts it. Whoever opens it has filled the play's start record.</summary>
public sealed class ScreenLayerStoryLiveLoading : ScreenLayer, IMenuScreen
{
    const int ASSETBUNDLE_DOWNLOAD_RETRY_COUNT_MAX = 5;
    const float FADE_OUT_DURATION_BEFORE_START_RHYTHM_GAME = 0.5f;
    const float SecondsPerDot = 0.3f;

    static readonly string[] Dots = ["", ".", "..", "..."];

    readonly UserDownloadProgress downloadProgress = UserDownloadProgress.Template();
    readonly Label dotLabel = Label("Dots", Type.Page).ToTheRight();
    List<string> downloadTargetAssetBundleNames = [];
    int downloadRetryCount;
    float periodTimer;
    int periodPat;

    public static ScreenLayerData Record { get; } = new(MenuScreenType.StoryLiveLoading, DisplayLayerType.Layer_UI, Template)
    {
        StartAnimationType = ScreenInAnimType.AlphaIn,
        ExitAnimationType = ScreenOutAnimType.AlphaOut,
        DisplayHeader = HeaderDisplay.Hide,
    };

    static SceneObject Template()
    {
        var screen = new ScreenLayerStoryLiveLoading();
        return Group("StoryLiveLoading", Group("Root",
            Plate("Plate", 680, 300),
            LoadingLanes("Lanes", 1).At(0, 84),
            Label("Title", Type.Page, Word("storyLive_loading")).ToTheLeft().At(132, 14),
            screen.dotLabel.At(134, 14),
            screen.downloadProgress.At(0, -74))).Add(new Panel()).Add(screen);
    }

    protected override void OnInitComponent()
    {
        downloadRetryCount = 0;
        // Copied into a list of its own, so that each retry asks for the same bundles.
        downloadTargetAssetBundleNames = [.. PlayContent.BundlesWithMainDeck()];
        downloadProgress.InitializeForStoryLive();
        downloadProgress.SetProgress(0);
    }

    protected override void OnFinishStartAnimation() => Download();

    /// <summary>
    /// Moves one step on at most per frame and then restarts the timer from zero. The four patterns
    /// take about 4 * 0.3 = 1.2 seconds, and after index 3 the remainder (3 + 1) % 4 = 0 leads back
    /// to no dots.
    /// </summary>
    protected override void OnUpdate()
    {
        periodTimer += Time.Delta;
        if (periodTimer < SecondsPerDot)
            return;
        (periodTimer, periodPat) = (0, (periodPat + 1) % Dots.Length);
        dotLabel.Text = Dots[periodPat];
    }

    void Download()
    {
        var files = AssetBundleManager.Instance.StartBundleListDownload(downloadTargetAssetBundleNames,
            download => downloadProgress.SetProgress(download.allProgress), OnDownloaded, null);
        // A count of zero means that there is nothing to wait for, so the play starts from here.
        if (files == 0)
            StartPlay();
    }

    void OnDownloaded(DownloadInfo download)
    {
        if (download.resultCode == DownloadResultCode.Success)
        {
            // The music fades over the same half second as the screen does in StartPlay.
            SoundManager.Instance.StopBGM(FADE_OUT_DURATION_BEFORE_START_RHYTHM_GAME);
            StartPlay();
        }
        else if (downloadRetryCount <= ASSETBUNDLE_DOWNLOAD_RETRY_COUNT_MAX)
        {
            Dialogs.Tell("word_errorNetwork", "multiPlay_abDownloadRetryableError_message", Retry, "dialog_button_retry");
        }
        else
        {
            Dialogs.Tell("word_errorNetwork", "multiPlay_abDownloadNotRetryableError_message",
                () => StoryScreens.GoHome(waitsForExit: true, isForward: true));
        }
    }

    void Retry()
    {
        // Counts the retries the player has accepted, not the failures; OnDownloaded reads it to
        // choose between the two dialogs.
        downloadRetryCount++;
        Download();
    }

    void StartPlay()
    {
        // Fills the bar even when no download has reported any progress.
        downloadProgress.SetProgress(1);
        ScreenManager.Instance.FadeOut(0, FADE_OUT_DURATION_BEFORE_START_RHYTHM_GAME, () =>
        {
            // Runs in the fade's callback, so the menu's sounds are removed and the scene is
            // loaded only behind the faded screen.
            SampleMusicController.Instance.RemoveAllSoundBundle(isRemoveCurrentBgm: true);
            PreRhythmGame.LoadScene();
        });
    }
}
