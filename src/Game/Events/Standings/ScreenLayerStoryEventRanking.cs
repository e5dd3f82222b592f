/*
 * Shows an event's ranking on two tabs, from a request made at each visit. OnBoot settles the
 * event and sends the request, and its callback stores the answer and reports the boot as done.
 * OnInitComponent sets up the tabs and starts loadData, which waits until rankingResponse is no
 * longer null and then fills the lists that aren't built. OnExit clears both lists, except on the
 * way to a profile.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Home;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Events;

/// <summary>An event's ranking, asked for at each visit: the players around this one, and the best.</summary>
public sealed class ScreenLayerStoryEventRanking : TabbedEventScreen, IMenuScreen
{
    /// <summary>
    /// Static, so the choice is kept apart from any one screen object, and apart from the tab of
    /// the reward screen.
    /// </summary>
    static int lastTab;

    readonly EventRankingGridController nearMyRankPageGridController = EventRankingGridController.Template("Near", "ranking_noneNear");
    readonly EventRankingGridController topXXXPageGridController = EventRankingGridController.Template("Top", "ranking_none");

    /// <summary>None until this visit's request has succeeded.</summary>
    UserStoryEventRankingResponse? rankingResponse;

    /// <summary>The lists then stay as they are, so that the player comes back to the row that they left from.</summary>
    bool isLeftForProfile;

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.StoryEventRanking, Template, "ranking_title");

    public uint EventId { get; private set; }

    protected override int cachedTabIndex { get => lastTab; set => lastTab = value; }

    static SceneObject Template()
    {
        var screen = new ScreenLayerStoryEventRanking();
        return screen.Page("StoryEventRanking", 1286,
            [("ranking_tab_near", screen.nearMyRankPageGridController), ("ranking_tab_top", screen.topXXXPageGridController)],
            Label("Hint", Type.Caption, Word("ranking_hint")).ToTheLeft().Within(640).At(600, 237).KeepsTop());
    }

    public void ShowProfile(RankingUser row)
    {
        // Must be set before Open, since OnExit reads it to decide whether the rows stay.
        isLeftForProfile = true;
        ScreenLayerOthersProfile.Open(row);
    }

    protected override void OnBoot()
    {
        // Without boot data the event of the last visit stays, and so do the rows that OnExit has
        // kept.
        if (HasBootArg<ScreenLayerStoryEvent.BootData>(out var boot))
        {
            EventId = boot.eventId;
            ClearLists();
        }
        (rankingResponse, isLeftForProfile) = (null, false);
        // The last answer is dropped before this, so loadData can't fill the lists from an earlier
        // visit. A status of 404 leads away through LeaveClosedEvent; for other codes the handler
        // returns null.
        VaskAPIExecutor.Instance.Execute(new UserStoryEventRankingAPI(EventId), onFinishRankingAPI,
            errorDialogType: AfterErrorDetectionType.RetryCancel, afterInterruptionType: AfterInterruptionType.Restart)
            .ErrorHandlingMessageChange = (http, _) => http.ResultInfo.StatusCode == 404 ? LeaveClosedEvent() : null;
    }

    protected override void OnInitComponent()
    {
        base.OnInitComponent();
        ScreenManager.Instance.ShowCoverBg("normalBG");
        StartRoutine(loadData());
    }

    protected override void OnExit()
    {
        if (!isLeftForProfile)
            ClearLists();
    }

    /// <summary>The event's own screen then says that it is over.</summary>
    static APIErrorHandleActionAssign LeaveClosedEvent()
    {
        ScreenManager.Instance.BackUIScreen(isWaitExitAnimation: false);
        return new("", AfterErrorDetectionType.Through, AfterInterruptionType.Stay);
    }

    /// <summary>The screen comes after a failure too, and fills when a retry succeeds.</summary>
    void onFinishRankingAPI(APICore<EmptyRequest, UserStoryEventRankingResponse> request)
    {
        if (request.Succeeded(out var answer))
            rankingResponse = answer;
        screenBootDone();
    }

    IEnumerator loadData()
    {
        // After a failed request the screen stands, but this goes on waiting until a retry has
        // stored an answer.
        while (rankingResponse == null)
            yield return null;
        // Chosen anew at each visit, as the event may have ended since the last one.
        nearMyRankPageGridController.NoDataLabel.Text =
            Word(EventUtility.GetEventState(EventId) == EventUtility.EventState.Open ? "ranking_noneNear" : "ranking_noneNear_over");
        // Back from a profile, a list that is built keeps its rows even though a new answer has
        // come. One whose tab hasn't been shown isn't built yet, and is made anew from this
        // answer.
        if (!nearMyRankPageGridController.IsBuilt)
            nearMyRankPageGridController.LoadData(rankingResponse.nearUsers, this);
        // Both builds run side by side on the screen, which stays active while one of the lists is
        // hidden.
        if (!topXXXPageGridController.IsBuilt)
            topXXXPageGridController.LoadData(rankingResponse.topUsers, this);
    }
}
