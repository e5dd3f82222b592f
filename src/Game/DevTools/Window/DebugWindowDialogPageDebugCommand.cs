/*
 * Builds the debug window's page of commands: switches for play flags, steppers for charts and
 * songs, and keys that open screens and dialogs. Template makes the component and its parts
 * together and binds them, and OnStart then takes the chart name and fills the labels. The
 * switches and the variant stepper write straight into shared state, so a change counts at once.
 * The test song steppers change just this page's indexes and labels, until the "Test music" key
 * copies them into the start data and starts the live.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Events;
using Lanelight.Home;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.DevTools.DebugParts;

namespace Lanelight.DevTools;

/// <summary>Switches of the play, the chart of the next one, and short cuts to screens and dialogs. Nothing here is saved.</summary>
public sealed class DebugWindowDialogPageDebugCommand(DebugWindowDialog debugWindowDialog) : Component
{
    /// <summary>
    /// Test songs are numbered from 0, so the names run from music_0 to music_9.
    /// </summary>
    const int S3_TEST_MUSIC_COUNT = 10;

    /// <summary>
    /// These words become part of the test chart's file name, and their order is the order of
    /// stepping.
    /// </summary>
    static readonly string[] difficultyTable = ["easy", "normal", "hard", "expert"];
    /// <summary>
    /// The chosen entry is put between the chart's name and its ".bms" ending.
    /// </summary>
    static readonly string[] musicScoreTypeDictionary = ["", "_2", "_3", "_4", "_draft", "_tutorial"];
    static readonly string[] RewardTypes = ["coin", "practice_ticket", "situation", "star", "item", "area_item", "degree", "stamp"];
    /// <summary>
    /// Static, so the round of rewards goes on where it stopped when the page is built anew.
    /// </summary>
    static int staticIndex;

    readonly Label musicScoreLabel = Value(), remoteTestMusicCueSheetLabel = Value(), remoteTestMusicScoreLabel = Value();
    int musicScoreTypeIndex, remoteTestMusicIndex, remoteTestMusicDifficultyIndex;

    /// <summary>The chart of the next play as it was when the page opened, so that variants don't pile up.</summary>
    string bmsName = "";

    static RhythmGameStartData Start => RhythmGameStartData.Instance;

    static ScreenManager Screens => ScreenManager.Instance;

    /// <summary>
    /// The page has to exist before the parts, because their handlers and labels belong to it. It
    /// is added to the finished group at the end.
    /// </summary>
    public static SceneObject Template(DebugWindowDialog window)
    {
        var page = new DebugWindowDialogPageDebugCommand(window);
        // A switch takes its first state from the flag as it is now. The first flag means
        // "stopped" while the switch means "on", so it is negated both when read and when written.
        var switches = Row(180,
            Switch("Play debug", !RhythmGameDebugWindow.stopDebugFlag, isOn => RhythmGameDebugWindow.stopDebugFlag = !isOn),
            Switch("Hide it", RhythmGameDebugWindow.invisibleMode, isOn => RhythmGameDebugWindow.invisibleMode = isOn),
            Switch("Remote chart", Start.rgMusicScoreRemotemode, isOn => Start.rgMusicScoreRemotemode = isOn),
            Switch("No damage", InGameManager.DebugNoDamageFlag, isOn => InGameManager.DebugNoDamageFlag = isOn),
            Switch("Higher score", InGameManager.DebugHigherScoreFlag, isOn => InGameManager.DebugHigherScoreFlag = isOn));
        // Made ahead of the row because both forms of the row hold it: without a player it is the
        // one key on offer.
        var server = Key("Server", page.OnClickDevelopAPIChangeButton, 166);
        var keys = !HasPlayer ? Row(server) : Row(12,
            Key("Choose song", OnClickForcePlayButton, 166),
            Key("Test music", page.OnClickRemoteTestMusicPlayButton, 166),
            Key("Event", OnClickSuspendButton, 166),
            server,
            Key("Reward", page.OnClickOneButtonTestDialog, 166),
            Key("Comics", OnClickComicButton, 166));
        return Group("Commands",
            switches.At(-70, 140),
            Stepper("Chart variant", page.musicScoreLabel, () => page.StepVariant(-1), () => page.StepVariant(1)).At(40, 60),
            Stepper("Test song", page.remoteTestMusicCueSheetLabel, () => page.StepTestMusic(-1, 0), () => page.StepTestMusic(1, 0))
                .At(40, -8),
            Stepper("Test chart", page.remoteTestMusicScoreLabel, () => page.StepTestMusic(0, -1), () => page.StepTestMusic(0, 1))
                .At(40, -76),
            keys.At(0, -176)).Add(page);
    }

    /// <summary>Presses the song select's button, if that screen shows.</summary>
    public static void OnClickForcePlayButton() => Scene.Find<ScreenLayerMusicSelect>()?.OnClickMusicSelectButton();

    /// <summary>Goes to the event that is open now, if the menus show and no story is being told.</summary>
    public static void OnClickSuspendButton()
    {
        // The screens are checked first, so the event is looked up only when the menus show and
        // neither event screen is active. The last pattern also names the event found, for use
        // below.
        if (Scene.Name != SceneNames.Menu || Screens.IsActiveScreen(MenuScreenType.StoryEvent)
            || Screens.IsActiveScreen(MenuScreenType.Event)
            || EventUtility.GetEvent(MasterEvent.EventType.story, EventUtility.EventState.Open) is not { } open)
            return;
        ScreenLayerStoryEvent.Open(open.eventId);
        Screens.ShowCoverBg("normalBG");
    }

    /// <summary>
    /// Without a cartoon list the window opens with no pages, and a missing bundle name or title
    /// becomes an empty text.
    /// </summary>
    public static void OnClickComicButton()
    {
        var window = Dialogs.Show<DebugComicSlideWindow>(layer: DisplayLayerType.Layer_TopMost);
        foreach (var comic in MasterDataManager.Instance.GetMasterSingleFrameCartoonList()?.entries ?? [])
            window.AddPage(AssetBundleNames.DownloadingBundleName, comic.assetBundleName ?? "", comic.title ?? "");
    }

    /// <summary>Starts the live of the deck select, if that screen shows, with a song and a chart that aren't the game's.</summary>
    public void OnClickRemoteTestMusicPlayButton()
    {
        // The start data is written before the live starts, so that the start finds it. With song
        // 2 and "hard", the song is "music_2" and the chart "music_2_hard.bms". If the deck select
        // doesn't show, none of this is set, but the debug window closes all the same.
        if (Scene.Find<ScreenLayerSoloLiveDeckSelect>() is { } deckSelect)
        {
            (Start.remoteTestMusicFlag, Start.rgMusicScoreRemotemode) = (true, true);
            (Start.BgmId, Start.BMSFileName) = ($"music_{remoteTestMusicIndex}", remoteTestMusicScoreLabel.Text);
            deckSelect.OnClickLiveStart();
        }
        debugWindowDialog.ForceClose();
    }

    public void OnClickDevelopAPIChangeButton()
    {
        Dialogs.Show<DebugChangeAPIDialog>();
        debugWindowDialog.ForceClose();
    }

    /// <summary>Each press shows the next kind of reward.</summary>
    public void OnClickOneButtonTestDialog()
    {
        // The index grows after it is used: the first press gives "coin", the eighth "stamp", and
        // the ninth has index 8 % 8 = 0, "coin" again.
        var type = RewardTypes[staticIndex++ % RewardTypes.Length];
        // Cards, items and things for the town have no number 1.
        var id = type is "situation" or "item" or "area_item" ? 11u : 1;
        PlayerResource reward = new() { resourceType = type, resourceId = id, quantity = 5 };
        Dialogs.Show<GetTotalEventPointRewardDialog>(layer: DisplayLayerType.Layer_DialogTop).SetupReward(reward, 9999);
        debugWindowDialog.ForceClose();
    }

    /// <summary>
    /// The chart name has to be kept before StepVariant runs, since that overwrites it in the start
    /// data. Steps of 0 fill the labels without a press.
    /// </summary>
    protected override void OnStart()
    {
        (Start.remoteTestMusicFlag, bmsName) = (false, Start.BMSFileName);
        StepVariant(0);
        StepTestMusic(0, 0);
    }

    static VaskUICheckBox Switch(string text, bool isOn, Action<bool> set)
    {
        // The box is ticked before its handler is attached, so showing the present state can't
        // write the flag.
        var box = CheckBox(text.Replace(" ", ""), text, 160);
        if (isOn)
            box.Check();
        box.OnChange = set;
        return box;
    }

    void StepVariant(int by)
    {
        musicScoreTypeIndex = Turn(musicScoreTypeIndex, by, musicScoreTypeDictionary.Length);
        // A name of five characters or fewer counts as no song, and the start data is left alone.
        // Otherwise "_2" turns "song_hard.bms" into "song_hard_2.bms": 13 characters less 4 puts
        // it at place 9.
        if (bmsName.Length > 5)
            musicScoreLabel.Text = Start.BMSFileName =
                bmsName.Insert(bmsName.Length - ".bms".Length, musicScoreTypeDictionary[musicScoreTypeIndex]);
        else
            musicScoreLabel.Text = "No song is chosen";
    }

    /// <summary>
    /// Serves both steppers: each passes 0 for the part that it doesn't change.
    /// </summary>
    void StepTestMusic(int songs, int difficulties)
    {
        remoteTestMusicIndex = Turn(remoteTestMusicIndex, songs, S3_TEST_MUSIC_COUNT);
        remoteTestMusicDifficultyIndex = Turn(remoteTestMusicDifficultyIndex, difficulties, difficultyTable.Length);
        remoteTestMusicCueSheetLabel.Text = $"music_{remoteTestMusicIndex}.cues";
        // This text is more than display: OnClickRemoteTestMusicPlayButton reads it back as the
        // chart's file name, so its format has to stay a valid one.
        remoteTestMusicScoreLabel.Text = $"music_{remoteTestMusicIndex}_{difficultyTable[remoteTestMusicDifficultyIndex]}.bms";
    }
}
