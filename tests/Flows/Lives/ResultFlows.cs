/*
 * Tests what follows a live without playing one: Finish puts a song, a score and a boot screen
 * into the shared singletons and loads the menu scene, which then opens on the result. Play runs
 * scripts of taps and expectations against that screen, while Server.Order sets up the server's
 * answers or gives the player experience beforehand. After the scripts, some tests read client
 * state, such as the stored unsent results, the user's experience or the tutorial state. Orders
 * for the server have to come before Finish, because loading the menu starts the exchange they are
 * meant to influence.
 */
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Results;
using Lanelight.Story;
using Lanelight.Tutorial;

namespace Lanelight.Flows;

/// <summary>The screens after a live, for outcomes that a script would have to play long for.</summary>
public sealed class ResultFlows : FlowTest
{
    /// <summary>
    /// Played after Start("device"), where the program is back at its title and needs a touch to go
    /// on.
    /// </summary>
    const string TapTitle = "wait 1.5\ntap Title/Touch";

    /// <summary>
    /// Pasted into longer scripts by interpolation. It leaves the result by its own Next, then the
    /// score panel by another, so whatever follows it in a script begins at the rewards.
    /// </summary>
    const string ToRewards = """
        wait for ScreenLayerSoloLiveResult/Next
        tap ScreenLayerSoloLiveResult/Next
        tap LiveResultMyScore/Next
        """;

    public ResultFlows()
    {
        StartAtHome();
        Play("expect StaminaView/Amount \"10\"");
    }

    [Fact]
    public void A_failed_live_that_counts_for_no_event_ends_with_a_talk_and_leaves_no_way_back()
    {
        // Score 0 makes the live a failed one, yet it still pays 12 experience, the number the
        // script expects as "+ 12".
        Finish(song: 7, score: 0);
        Play($"""
            wait for SuccesBand/failed
            wait 0.9
            shot result-failed now
            {ToRewards}
            expect PlayerRank/Total "+ 12"
            gone HiScoreAnimator
            wait for ScreenLayerLiveReward/Next
            expect PlayerRank/Total "+ 0"
            gone LiveBoostLabelLarge
            tap ScreenLayerLiveReward/Next
            expect "After the show"
            gone ResultHall
            tap ScenarioMenu/MenuButton
            tap ScenarioMenu/End
            tap SelectableCommonDialog/OkButton
            wait for ScreenLayerHome
            """);
        // With no previous screen recorded, going back from home can't lead into the result that
        // has just been left.
        Assert.Equal(MenuScreenType.None, ScreenManager.Instance.GetPrevScreenType());
    }

    [Fact]
    public void Skipping_every_step_still_shows_the_end_and_tells_each_new_rank_and_chapter()
    {
        // Its first chapter read, and one short of the rank that opens Corvanta's second, and of the player's second rank.
        new PostSuiteUserBandStoryAPI(1, 101).Send(static _ => { });
        Play("wait 1");
        var ranks = MasterDataManager.Instance.GetMasterBandExpTableMap()!;
        // The experience is the sum for ranks 2 and 3, less one. If those took 100 and 200, the
        // order would give 299, so whatever the live adds carries band 1 past both. That is why
        // the dialog below goes from rank 1 straight to 3, and why the chapter dialog follows it.
        Server.Order($"give band_exp 1 {ranks.Get(2)!.exp + ranks.Get(3)!.exp - 1}");
        Finish(song: 7, score: 2_000_000, DifficultyType.expert);
        Play($"""
            wait for SuccesBand/success
            wait 1.2
            shot result-s now
            {ToRewards}
            tap PresentReceiveBulkDialog/ConfirmButton
            tap MusicAchievementDialog/ConfirmButton
            tap ScreenLayerLiveReward/Skip
            expect PlayerRank/Medal "2"
            expect PlayerRankUpDialog/AfterRank "2"
            tap PlayerRankUpDialog/ConfirmButton
            tap ScreenLayerLiveReward/Skip
            expect BandRankUpDialog/BeforeRank "1"
            expect BandRankUpDialog/AfterRank "3"
            wait 1.1
            shot band-rank-up now
            expect cell162/cardThumbnail "Lv. 2"
            expect bandExpGauge1/Rank "3"
            tap BandRankUpDialog/ConfirmButton
            expect StoryUnlockDialog
            shot band-chapter
            """);
    }

    [Fact]
    public void A_result_that_the_server_refuses_leads_home()
    {
        // Finish comes after this line, since the refusal arrives as soon as the result is sent.
        Play("allow music/1");
        Finish(song: 1, score: 50_000);
        Play("""
            wait for "This result can't be counted*"
            tap ConfirmCommonDialog/ConfirmButton
            wait for ScreenLayerHome
            gone ScreenLayerLoading
            gone ScreenLayerResultHeader
            gone ResultHall
            """);
        // A refused result must not stay among the unsent ones, or it would be sent again at the
        // next start.
        Assert.Null(PersistentDataUtility.LoadUnsentResults()?.entries);
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("503")]
    [InlineData("401")]
    public void A_result_whose_answer_never_came_is_delivered_after_a_restart_and_paid_once(string failure)
    {
        // The trailing space matters: the kind of failure is appended directly, giving for example
        // "... 503".
        const string Fail = "fail PUT suite/user/{user}/music/{music} ";
        Server.Order(Fail + failure);
        Play("allow music/7");
        Finish(song: 7, score: 0);
        Play("wait for ConfirmCommonDialog");

        // A server that still fails keeps nobody out.
        Server.Order(Fail + 500);
        // The first restart meets another failure and must still reach home, with the result kept.
        // The second restart meets none, and there the late result is announced.
        Start("device");
        Play($"allow music/7\n{TapTitle}\nwait for ScreenLayerHome");

        Start("device");
        Play($"""
            {TapTitle}
            wait for "The result of Salt & Citrus has arrived*"
            shot result-late
            tap ConfirmCommonDialog/ConfirmButton
            wait for ScreenLayerHome
            """);
        // 12 is what one failed play of song 7 pays. A result counted both at the broken attempt
        // and at the late delivery would make 24.
        Assert.Equal(12u, UserDataManager.Instance.UserInfo!.exp);
        Assert.Null(PersistentDataUtility.LoadUnsentResults()?.entries);
    }

    [Fact]
    public void The_tutorials_live_is_rank_C_whatever_its_score_and_goes_on_through_slides_to_the_second_chapter()
    {
        // The server is moved to the live step first, so that its idea of the tutorial agrees with
        // the client's, which is set separately below.
        Server.Order($"tutorial {UserDataManager.Instance.UserInfo!.userId} live");
        var tutorial = TutorialManager.Instance;
        tutorial.Initialize(nameof(TutorialState.live));
        // Next has to succeed at each step; the assertion stops the test instead of letting it
        // loop for ever when the tutorial can't advance.
        while (tutorial.CurrentCheckPointName != TutorialManager.RESULT_CHECKPOINT_NAME)
            Assert.True(tutorial.Next());
        Finish(song: 24, score: 2_000_000);
        Play("wait for SuccesBand/success");
        Assert.Equal("rank_c", ScreenLayerResultHeader.Shown!.ScoreRankIconAnimator.ScoreRankIcon.ImageName);
        Play($"""
            {ToRewards}
            tap MusicAchievementDialog/ConfirmButton
            tap PresentReceiveBulkDialog/ConfirmButton
            wait for StoryUnlockDialog
            tap StoryUnlockDialog/ConfirmButton
            tap ScreenLayerLiveReward/Next
            expect PageNumber "1/2"
            shot result-slides
            tap TutorialSlideWindow/Next
            tap TutorialSlideWindow/Close
            wait for ScreenLayerHome
            gone ScreenLayerResultHeader
            """);
        // The step is checked twice, in the tutorial manager and in the user's registration data,
        // because the two are kept apart and could disagree.
        Assert.Equal(TutorialState.read_story_1, tutorial.CurrentTutorialState);
        Assert.Equal("read_story_1", UserDataManager.Instance.RegistrationInfo!.tutorialStatus);
    }

    /// <summary>Comes back to the menus as a play does that has ended with this score.</summary>
    static void Finish(uint song, int score, DifficultyType difficulty = DifficultyType.easy)
    {
        // The choice, the record and the boot screen are all set before the scene is loaded, since
        // the menu finds its first screen and the result's data in them. The record holds a score
        // but no judged notes, so a test decides success or failure through the score alone.
        RhythmGameStartData.Instance.Choose(MasterMusicUtil.GetMusicData(song)!, difficulty);
        var record = new InGameRecord(RhythmGamePlayMode.Single) { maxNoteCount = 100 };
        record.AddScore(score);
        RhythmGameClearData.Instance.UserInGameRecord = record;
        MenuBootData.Instance.BootMenuScreenType = MenuScreenType.SoloLiveResult;
        Scene.Load(SceneNames.Menu);
    }
}
