/*
 * Runs an event's main screen once its boot is done. OnInitComponent reads the loadStatus and
 * eventTopResponse that the boot left, and either hides everything or fills the screen through
 * createScreenInfo. OnFinishStartAnimation then reports a closed event or starts the opening
 * story, which ends in onExitedOpeningScenario with music, rewards and rules. OnExit removes what
 * the visit built.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Map;
using Lanelight.Protocol;
using Lanelight.Story;
using Lanelight.Tutorial;
using static Lanelight.Protocol.UserStoryEventTopResponse;

namespace Lanelight.Events;

/// <summary>
/// The home of an event: the player's points and place, and the ways to all that belongs to it. Each visit asks the server for the
/// event's phase; the first one begins with the opening story, its rewards and the rules.
/// </summary>
public sealed partial class ScreenLayerStoryEvent : ScreenLayer, IMenuScreen
{
    public sealed record BootData(uint eventId);

    const float MusicFade = 0.25f;

    /// <summary>Stays when the screen is left, for the way back to it.</summary>
    uint eventId;

    UserStoryEventTopResponse eventTopResponse = new();
    StoryEventBasicMenu? basicMenu;

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.StoryEvent, Template, "storyEvent_title");

    static ScreenManager Screens => ScreenManager.Instance;

    /// <summary>
    /// Looked up by eventId at each use; null if the master data lacks the event.
    /// </summary>
    MasterEvent? masterEvent => MasterDataManager.Instance.GetMasterEvent(eventId);

    /// <summary>
    /// Null unless both the bundle and the cue are named, so callers must have another plan:
    /// onExitedOpeningScenario plays the town's music instead.
    /// </summary>
    SoundAssetBundleFileElement? bgmElement =>
        masterEvent is { bgmAssetBundleName: { Length: > 0 } bundle, bgmFileName: { Length: > 0 } cue } ? new(bundle, cue) : null;

    bool IsClosed => eventTopResponse.eventStatus == EVENT_STATUS_CLOSE;

    /// <summary>Pushes the screen of an event.</summary>
    public static void Open(uint eventId)
    {
        // Has to be in place before the push, as OnBoot takes the event's id from it.
        Screens.BootArgObject = new BootData(eventId);
        Screens.PushUIScreen(MenuScreenType.StoryEvent, isWaitExitAnimation: false);
    }

    public static void OnClickLiveButton()
    {
        Screens.PushUIScreen(MenuScreenType.MultiPlayEntrance);
        Screens.ShowCoverBg("normalBG");
    }

    public void OnClickRewardListButton()
    {
        Screens.Open<ScreenLayerStoryEventReward>(rewards =>
            (rewards.EventId, rewards.TotalEventPoint) = (eventId, eventTopResponse.eventPoint));
        Screens.ShowCoverBg("normalBG");
    }

    public void OnClickRankingButton()
    {
        Screens.BootArgObject = new BootData(eventId);
        Screens.PushUIScreen(MenuScreenType.StoryEventRanking, isWaitExitAnimation: false);
        Screens.ShowCoverBg("normalBG");
    }

    /// <summary>
    /// Needs slideBundleName, which bootLoading sets. Besides the button, ShowRulesAfterRewards
    /// calls this at the end of a first visit.
    /// </summary>
    public void OnClickRuleButton() =>
        TutorialUtility.CreateSlideWindow("", null).CreatePageFromBuildData(slideBundleName, "RuleSlideBuildData");

    protected override void OnInitComponent()
    {
        Screens.SetBackButtonEventToDefault();
        // After a failed download or for a closed event the bundles can't be relied on, so the
        // root is hidden and nothing below is loaded or filled.
        componentRoot.Active = loadStatus != LoadStatus.DownloadError && !IsClosed;
        if (!componentRoot.Active)
            return;
        loadResources();
        // masterEvent can't be null here: the boot turns a missing event into a closed one, and
        // that has returned above.
        createScreenInfo(masterEvent!, eventTopResponse);
        // With an opening story to come, the screen goes dark at once and the music waits;
        // onExitedOpeningScenario starts it after the story.
        if (eventTopResponse.openingReadStoryResponse != null)
            Screens.FadeOut(0, 0);
        else if (bgmElement is { } music)
            EventUtility.PlayEventBgm(music.bundleName, music.fileName, MusicFade, 0, rewind: false);
    }

    /// <summary>The event's ground fills the view, so the town may sleep behind its cover. It shows where the event doesn't.</summary>
    protected override void OnFinishStartAnimation()
    {
        if (componentRoot.Active)
            Screens.ShowCoverBg("normalBG");
        else
            Screens.HideCoverBg();
        MapController.Instance?.Lock();
        if (IsClosed)
            EventUtility.ShowEventCloseDialog(() => Screens.BackUIScreen(isWaitExitAnimation: false));
        else if (eventTopResponse.openingReadStoryResponse is { } opening)
            PlayOpening(opening);
    }

    protected override void OnExiting() => MapController.Instance?.HideCover();

    protected override void OnExit()
    {
        unloadResources();
        // A visit with chapters creates its own menu in the same container, so this one must go or
        // two would lie there.
        basicMenu?.Object.DestroyNow();
    }

    void createScreenInfo(MasterEvent shown, UserStoryEventTopResponse top)
    {
        var isOpen = top.eventStatus == EVENT_STATUS_OPEN;
        currentTotalPoint.Text = Word("commonEvent_point", $"{top.eventPoint:#,##0}");
        // A missing rank is tested first and gives a dash in any phase. While results are being
        // collected, a known rank of 1234 is shown as "???"; otherwise it reads 1,234.
        currentRanking.Text = top.eventRank is not { } rank ? "-"
            : Word("commonEvent_ranking_personal", top.eventStatus == EVENT_STATUS_COLLECTION ? "???" : $"{rank:#,##0}");
        // The ranking can be opened during the event and once results are out, but not before the
        // start or during collection.
        btnRanking.Enabled = isOpen || top.eventStatus == EVENT_STATUS_RESULT;
        (currentPeriod.Text, noticeLabel.Text) = top.eventStatus switch
        {
            EVENT_STATUS_OPEN => (Dated("commonEvent_status_open", shown.endAt), ""),
            EVENT_STATUS_COLLECTION =>
                (Word("commonEvent_status_collection"), Word("storyEvent_notice_aggregate", new DateTimeUtc(shown.aggregateEndAt).Text)),
            EVENT_STATUS_RESULT => (Dated("commonEvent_status_result", shown.publicEndAt), Word("storyEvent_notice_result")),
            _ => (Dated("storyEvent_status_preopen", shown.startAt), Word("storyEvent_notice_preopen")),
        };
        (liveContainer.Active, nextRewardContainer.Object.Active, notice.Active) = (isOpen, isOpen, !isOpen);
        // With the live button hidden, the 250 wide reward button moves to the right end of the
        // column: 502 + 125 = 627.
        rewardButton.Object.X = isOpen ? 126 : 502;
        if (isOpen)
            nextRewardContainer.Setup(eventId, top.eventPoint);
        // A missing or empty chapter list leaves the screen without the menu, and so without the
        // way to the exchange as well.
        if (top.userStoryEventStories?.entries?.Any() == true)
            CreateMenu(top);

        static string Dated(string key, ulong time) => $"{Word(key)}  {new DateTimeUtc(time).Text}";
    }

    void CreateMenu(UserStoryEventTopResponse top)
    {
        basicMenu = WidgetUtil.InstantiateTemplate(StoryEventBasicMenu.Template, basicMenuContainer, "BasicMenu")
            .Get<StoryEventBasicMenu>()!;
        // Setup goes first, because ShowLimitBalloon looks the event up by the id that it stores.
        basicMenu.Setup(eventId, bgmElement);
        basicMenu.SetupStoryBadge(top);
        basicMenu.ShowLimitBalloon(top);
    }

    /// <summary>The server has given the chapter's rewards already, so they are announced even if the chapter can't be shown.</summary>
    void PlayOpening(UserStoryEventReadStoryResponse opening)
    {
        // If the answer names no chapter, 0 is looked up instead, and a failed lookup takes the
        // path without a story below.
        var seq = opening.readUserStoryEventStory?.seq ?? 0;
        if (Chapter.OfEventStory(eventId, seq) is { } chapter)
        {
            Screens.Open<ScreenLayerEvent>(screen => screen.SetScenario(chapter.ScenarioBundle, chapter.ScenarioId ?? "", chapter.VoiceBundle,
                onExited: () => onExitedOpeningScenario(opening.rewards)));
            // The player's data is fetched while the story plays; nothing waits for the answer
            // here.
            VaskAPIExecutor.Instance.Execute(new SuiteUserAPI());
            return;
        }
        Log.Error($"Not found Opening Story:{eventId}_{seq}");
        // Lifts the darkness that OnInitComponent laid over the screen for the story.
        Screens.FadeIn(0, MusicFade);
        // Here the rewards wait for the player's data. Success and interruption lead to the same
        // method, so a failed request doesn't swallow the announcement or leave the screen silent.
        new SuiteUserAPI().Send(_ => onExitedOpeningScenario(opening.rewards))
            .OnInterruption = () => onExitedOpeningScenario(opening.rewards);
    }

    void onExitedOpeningScenario(PlayerResourceList? openingStoryRewards)
    {
        if (bgmElement is { } music)
            EventUtility.PlayEventBgm(music.bundleName, music.fileName, MusicFade, 0, rewind: true);
        else
            SoundManager.Instance.PlayBGMNoRewind("map", MusicFade, 0);
        // No rewards means no rules either: the slides open only after a reward announcement.
        if (openingStoryRewards == null)
            return;
        Screens.UpdateHeader();
        UserGameDataUtility.NotifyCompleteRewards(openingStoryRewards);
        StartRoutine(ShowRulesAfterRewards());
    }

    IEnumerator ShowRulesAfterRewards()
    {
        // The reward dialogs go through this queue; without the wait the rules would open on top
        // of them.
        yield return DialogQueueManager.Instance.WaitFinished();
        OnClickRuleButton();
    }
}
