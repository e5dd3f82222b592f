/*
 * Opens card episodes, event stories, story lives and talks through the calls that other screens
 * make, then plays them on by script. Each test calls Start itself, with the options for its
 * player, and must do so before it touches the managers. Data that a screen reads when it opens,
 * such as the story cache, the chosen song or the equipped costume, is put in place between Start
 * and the opening. SkipScene is woven into the scripts wherever a scene would otherwise have to be
 * read to its end.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.DevTools;
using Lanelight.Engine;
using Lanelight.Events;
using Lanelight.Frame;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Server;
using Lanelight.Story;
using Lanelight.Tutorial;
using static Lanelight.Story.ScreenLayerEvent;

namespace Lanelight.Flows;

/// <summary>The story menus that other screens open with arguments, and so no script can.</summary>
public sealed class StoryMenuFlows : BuiltInServerTest
{
    /// <summary>
    /// Waits for the menu button first, since a scene that isn't up yet can't be skipped. Each line
    /// becomes a script line of its own where the text is inserted.
    /// </summary>
    const string SkipScene = """
        expect MenuButton
        key Escape
        tap OkButton
        """;

    /// <summary>
    /// Tries the Memorial episode, for which the card's level is too low, and then reads the
    /// Standard one twice.
    /// </summary>
    [Fact]
    public void An_episode_needs_its_level_and_a_second_reading_brings_nothing()
    {
        Start("--player", "regular");
        Play("expect Stories");
        var card = DeckUtility.GetUserSituationData(73)!;
        ScreenLayerSituationDetail.Open(card);
        Play("tap \"Got it\"\ntap Memorial\nshot episode-too-early");
        Assert.False(Scene.Find<EpisodeUnlockDialog>()!.OkButton.Enabled);
        // Taken before the first reading. At the end the value must have grown by the episode's
        // bonus exactly once, so a second bonus from the second reading would be noticed.
        var before = SituationUtility.GetParameter(card, GameDefine.SituationParameter.Visual);
        // The first reading ends with two dialogs, for the raised parameter and for the reward.
        // After the second the script only waits half a second, and no dialog at all may be open
        // then.
        Play($"""
            key Escape
            tap Standard
            tap EpisodeUnlockDialog/material
            expect CommonItemDetailDialog
            key Escape
            tap "Open it"
            expect EpisodePlayDialog "A new episode"
            tap WithoutVoice
            {SkipScene}
            tap SituationParamUpDialog/ConfirmButton
            tap GetRewardItemDialog/ConfirmButton
            tap Standard
            tap WithVoice
            {SkipScene}
            gone ScreenLayerEvent
            wait 0.5
            """);
        Assert.Null(Scene.Find<AbstractDialog>());
        Assert.Equal(before + Scene.Find<SituationEpisodeController>()!.Standard.Episode!.appendVisual,
            SituationUtility.GetParameter(card, GameDefine.SituationParameter.Visual));
    }

    /// <summary>
    /// Watches the change from the event's page to its opening each time the wait asks, and
    /// remembers what was seen in flags that are never reset.
    /// </summary>
    [Fact]
    public void An_events_page_does_not_shine_through_while_its_opening_is_fetched()
    {
        Start("--player", "regular");
        Play("wait 1\ntap HomeBanner");
        var (screens, wasDark, wasLoading, wasBare) = (ScreenManager.Instance, false, false, false);
        Game.WaitUntil(() =>
        {
            // The playing scenario ends the watch; until then the text below is returned and the
            // wait goes on.
            if (Scene.Find<ScenarioPlayer>() is { IsPlaying: true })
                return null;
            // Only full opacity counts as covered. At an alpha of 0.9 the page would still shine
            // through.
            var isDark = screens.FadeController.CurrentColor.A >= 1;
            var isLoading = screens.IsActiveScreen(MenuScreenType.Loading)
                && screens.GetLayerComponent<ScreenLayerLoading>(MenuScreenType.Loading)!.Get<Panel>()!.Alpha >= 1;
            // Nothing counts before the screen has been fully dark on the event's page, since the
            // page is meant to be seen until then. From there on, a moment with neither full
            // darkness nor a full loading screen makes wasBare true.
            wasDark |= isDark && screens.CurrentScreenType == MenuScreenType.Event;
            wasLoading |= wasDark && isLoading;
            wasBare |= wasDark && !isDark && !isLoading;
            return "The opening doesn't begin";
        });
        // The loading screen must really have been seen, or else a watch that never got to the
        // fetch would pass too.
        Assert.Equal((true, false), (wasLoading, wasBare));
    }

    /// <summary>
    /// Three chapters are unread. At first 1 is active, 2 is shown locked and 3 isn't shown; once 1
    /// is read, 2 is active and 3 appears locked.
    /// </summary>
    [Fact]
    public void An_event_shows_its_chapters_up_to_the_first_unread_one()
    {
        // In the middle of a season, whenever the test runs.
        using var server = LocalServer.Start(new(Path.Combine(Folder, "events"), ServerOptions.BuiltContent) { DemoPlayer = "regular" });
        // 300 whole seasons and ten more days after the first, which is ten days into a season.
        // The clock is set before the game connects.
        server.Order($"time {Season.First.AddDays((300 * Season.Days) + 10):s}");
        Start("--player", "regular", "--server", server.Address.AbsoluteUri);
        UserStoryEventStoryList reached = new() { entries = [Unread(1), Unread(2), Unread(3)] };
        // The chapters reached are stored under the event's id 1, the same id with which the page
        // is opened below.
        UserDataManager.Instance.SetTemporaryCache(UserDataManager.TemporaryCacheType.UserEventStory,
            new Dictionary<uint, UserStoryEventStoryList> { [1] = reached });

        ScreenLayerStorySelect.Open(ScreenLayerStorySelect.ShowMode.EventStory, 1);
        Play($"""
            expect ActiveCell "Who Stole the Tide"
            expect story1_2/Lock
            gone story1_3
            tap Read
            tap WithoutVoice
            {SkipScene}
            tap GetRewardItemDialog/ConfirmButton
            expect ActiveCell "A Thousand Paper Moons"
            expect story1_3/Lock
            expect ScreenLayerHeader "2,475"
            """);

        // Two chapters and a band story are reported one right after the other. Their dialogs must
        // queue up in that order, and each Escape brings the next.
        EventUtility.NotifyUnlockEventStories(new() { entries = [Unread(3), Unread(4)] });
        UserGameDataUtility.NotifyUnlockNewlyContents(
            new() { entries = [new() { contentType = NewlyOpenedContent.BAND_STORY, contentId = 402 }] });
        Play("""
            expect StoryUnlockDialog "“The Longest Beach” is open on the event's page."
            key Escape
            expect StoryUnlockDialog "“A Song That You Hum Outwards” is open on the event's page."
            key Escape
            expect StoryUnlockDialog "Solvinette: * is open."
            expect LogoBack
            shot story-unlock-band
            """);

        static UserStoryEventStory Unread(uint seq) => new() { eventId = 1, seq = seq, status = UserStory.STATUS_UNREAD };
    }

    /// <summary>
    /// One failed download brings up the dialog, and a single retry then carries the loading to
    /// 100% and into the play.
    /// </summary>
    [Fact]
    public void A_story_live_retries_its_download_and_reaches_the_play()
    {
        StartStoryLive(failures: 1);
        Play("""
            expect ConfirmCommonDialog "Connection lost"
            tap "Try again"
            expect Progress "100%"
            wait 0.15
            shot story-live now
            wait for InGameManager
            """);
    }

    /// <summary>
    /// The first attempt and six retries make the seven failures. After the seventh the dialog has
    /// no "Try again" any more, and its only way on is back to where the stories can be tapped.
    /// </summary>
    [Fact]
    public void A_story_live_whose_download_fails_seven_times_leads_back()
    {
        StartStoryLive(failures: 7);
        for (var retry = 0; retry < 6; retry++)
            Play("tap \"Try again\"\nwait 0.3");
        Play("""
            expect ConfirmCommonDialog
            gone "Try again"
            shot story-live-given-up
            tap ConfirmButton
            gone ScreenLayerStoryLiveLoading
            tap Stories
            """);
    }

    [Fact]
    public void A_talk_in_equipped_costumes_fetches_and_shows_them_and_the_next_scene_has_its_own_again()
    {
        const uint Marisol = 16, HerLanternDress = 163;
        Start("--player", "regular");
        Play("expect Stories");
        // Replaces the whole list, so that character 16 is the only one with an equipped costume.
        // It stays equipped for both visits.
        UserDataManager.Instance.Character!.entries = new() { [Marisol] = new() { characterId = Marisol, costumeId = HerLanternDress } };
        (ValidCostumeType, string)[] visits =
            [(ValidCostumeType.EquipCostume, "016_lantern"), (ValidCostumeType.ScenarioPlayer, "016_casual")];
        // The first visit follows the equipped costume and shows the lantern dress. The second
        // follows the scene's own rule and must show the casual one, though the same dress is
        // still equipped.
        foreach (var (rule, model) in visits)
        {
            var screen = StoryScenes.Open("afterlive002", withVoices: false);
            // Set before the script lets the game step, so that the rule is there when the
            // characters are loaded.
            screen.ValidCostume = rule;
            Play($"read 2\nshot talk-{model}");
            Assert.Equal(model, screen.EventCharacters[(int)Marisol].Object.Name);
            // Reads to the end and waits until the screen is gone, so the next visit doesn't open
            // on top of this one.
            Play("read 20\ngone ScreenLayerEvent\nwait 0.5");
        }
    }

    /// <summary>
    /// Goes through one chapter under the tutorial's guidance, then ends the tutorial and uses the
    /// same menu freely.
    /// </summary>
    [Fact]
    public void The_tutorial_leads_through_a_chapter_and_leaves_the_menus_usable()
    {
        Start("--player", "newcomer", "--tutorial", "read_story_1");
        Play("""
            wait 0.6
            shot home-tutorial
            tap Home/Stories
            wait 1
            shot story-tutorial-types
            """);
        Assert.False(Scene.Find("BandStory")!.Get<VaskUIButton>()!.Enabled);
        // The Escape comes while the choice of voices is open and must not close it, as the next
        // line still taps WithoutVoice there.
        Play($"""
            tap MainStory
            expect ActiveCell "Five Kinds of Noise"
            shot story-tutorial-list
            tap Read
            wait 0.3
            key Escape
            tap WithoutVoice
            {SkipScene}
            tap GetRewardItemDialog/ConfirmButton
            gone ScreenLayerStorySelect
            """);
        Assert.Equal(TutorialState.area_talk, TutorialManager.Instance.CurrentTutorialState);

        // With the tutorial ended by force, the list must scroll again: the drag has to bring up
        // another chapter.
        TutorialManager.Instance.CompleteForce();
        Play("""
            open StoryTypeSelect
            wait 1
            tap MainStory
            drag Chapters/Touch 0 120
            expect ActiveCell "The Last Bus Down"
            """);
    }

    /// <summary>
    /// Chooses song 7 and sets up the deck before the loading screen opens, since that screen takes
    /// no arguments in the script. The given number of failures is ordered from the server first,
    /// one order for each request that is to fail.
    /// </summary>
    void StartStoryLive(int failures)
    {
        Start("--player", "regular");
        RhythmGameStartData.Instance.Choose(MasterMusicUtil.GetMusicDataList().Single(song => song.MusicId == 7), DifficultyType.easy);
        DeckUtility.SetupRhythmGameDeckUserSituation(null);
        Game.Play(["allow assetbundle", .. Enumerable.Repeat("server fail GET assetbundle/musicscore/007 404", failures)]);
        Play("open StoryLiveLoading");
    }
}
