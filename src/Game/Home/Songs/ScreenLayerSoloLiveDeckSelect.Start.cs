/*
 * Runs the start of a live as a chain in which each step is called by the end of the one before.
 * OnClickLiveStart may ask for the speed setting first, liveStart saves the deck as the main one,
 * and ReloadUser fetches the user again. Download then gets what is missing, startGame fades out,
 * and LoadPlay changes the scene, after a call to the server unless the tutorial is running.
 * OnDownloaded and Stay are the ways back when a step fails.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Play;
using Lanelight.Tutorial;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Client.OfferContentController;

namespace Lanelight.Home;

/// <summary>From the start button to the play: save the deck, download, fade out, tell the server.</summary>
partial class ScreenLayerSoloLiveDeckSelect
{
    const float FADE_OUT_DURATION_BEFORE_START_RHYTHM_GAME = 0.5f, FadeBackTime = 0.2f;

    public void OnClickLiveStart()
    {
        TutorialLive.RemoveArrow();
        // Only a stored wish not to see the dialog skips it; without cache data it is shown, and
        // liveStart follows as its callback.
        if (PersistentDataUtility.LoadInAppCacheData() is { isNeverShowHiSpeedDialog: true })
            liveStart();
        else
            hiSpeedSettingDialog = Dialogs.Show<HiSpeedSettingDialog>(liveStart);
    }

    void liveStart()
    {
        // Checked before anything is sent, so an incomplete deck changes nothing on the server.
        if (!DeckUtility.IsComplete(deckSelectViewer.SelectedDeck))
        {
            Dialogs.Tell("dialog_soloLiveLackOfMember_title", "dialog_soloLiveLackOfMember_message");
            return;
        }
        var player = UserDataManager.Instance.RegistrationInfo;
        var deckId = deckSelectViewer.SelectedDeckId;
        // The selected deck becomes the main deck, while name and tutorial status are sent back as
        // they were. The later steps work with the main deck, so they wait for this answer.
        new PutUserAPI(new() { userName = player?.userName, tutorialStatus = player?.tutorialStatus, mainDeck = deckId })
            .Send(_ => ReloadUser(), AfterErrorDetectionType.Ok, AfterInterruptionType.Restart);
    }

    void ReloadUser() => new GetUserAPI(new() { clientVersion = ClientConfig.ClientVersion }).Send(user =>
    {
        // The fresh user data has to be in place before Download, which lists the bundles with the
        // main deck's own.
        UserDataManager.Instance.UpdateUserInfoData(user);
        DeckUtility.SetupRhythmGameDeckUserSituation(DeckUtility.PlacedAreaItems);
        deckSelectViewer.DeckSelector.SetupDeckSelectUI();
        if (TutorialLive.IsRunning)
        {
            TutorialLive.Pass("play");
            StartData.BMSFileName = TutorialChart(StartData.BMSFileName);
            StartData.BMSCommandFileName = TutorialChart(StartData.BMSCommandFileName);
        }
        Download();
        TrackEvent(TrackCategory.Live, LIVE_PLAY_MUSIC_EVENT_NAME, StartData.MusicTitle, StartData.Difficulty, 1);
        TrackEvent(TrackCategory.Live, LIVE_PLAY_EVENT_NAME, LIVE_PLAY_EVENT_PARAM_FREE, "", 1);
    });

    /// <summary>
    /// Puts the suffix before the ending: "song.bms" has 8 letters, so it goes in at 4 and gives
    /// "song_tutorial.bms". A name shorter than the ending's 4 letters would throw.
    /// </summary>
    static string TutorialChart(string fileName) => fileName.Insert(fileName.Length - ".bms".Length, "_tutorial");

    void Download()
    {
        List<string> bundles = [.. PlayContent.BundlesWithMainDeck()];
        var loading = Screens.ShowLoadingScreen(this);
        // Below 1 there is nothing to fetch, and the play starts without waiting for a download.
        if (AssetBundleManager.Instance.InitBundleListDownloadInfo(bundles) < 1)
            startGame();
        else
            loading.SetupFileListDownload(bundles, OnDownloaded, null);
    }

    /// <summary>Comes at every end of the download, also after a file has failed for good.</summary>
    void OnDownloaded(DownloadInfo download)
    {
        if (download.resultCode == DownloadResultCode.Success)
        {
            startGame();
            return;
        }
        Log.Error("soloDeckSelect:onDownloadError");
        Dialogs.Tell("word_error", AssetBundleManager.FailureText(download.resultCode), () =>
        {
            // After the tutorial the player stays on this screen and can try again; within it the
            // game goes back to the title.
            if (TutorialManager.Instance.IsComplete)
                Screens.ReleaseLoadingScreen(this);
            else
                Scene.Load(SceneNames.Title);
        }, layer: DisplayLayerType.Layer_TopMost);
    }

    void startGame()
    {
        // Picture and music fade over the same half second, and the next step runs only once the
        // screen is dark.
        Screens.FadeOut(0, FADE_OUT_DURATION_BEFORE_START_RHYTHM_GAME, startRhythmGame);
        SoundManager.Instance.StopBGM(FADE_OUT_DURATION_BEFORE_START_RHYTHM_GAME);
    }

    /// <summary>The server hears nothing of the tutorial's live before its result.</summary>
    void startRhythmGame()
    {
        if (TutorialLive.IsRunning)
            LoadPlay();
        else
            excutePreProcessApi();
    }

    /// <summary>
    /// Stay is called if the request is broken off; the scene is loaded only after an answer.
    /// </summary>
    void excutePreProcessApi() => UserMusicPreProcessAPI.ForComingPlay().Send(_ => LoadPlay()).OnInterruption = Stay;

    /// <summary>The player has given up on the server: the deck select comes back with its music.</summary>
    void Stay()
    {
        // Takes back what the start has done so far: the fade, the loading screen and the stopped
        // music. The music is this song's chorus, and stays off if the song isn't found.
        Screens.FadeIn(0, FadeBackTime);
        Screens.ReleaseLoadingScreen(this);
        if (MasterMusicUtil.GetMusicData(StartData.MusicId) is { } song)
            SampleMusicController.Instance.PlaySampleMusic(song.BgmChorousId, song.MusicId);
    }

    static void LoadPlay()
    {
        SampleMusicController.Instance.RemoveAllSoundBundle(isRemoveCurrentBgm: true);
        PreRhythmGame.LoadScene();
    }
}
