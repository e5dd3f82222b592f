/*
 * Runs the queue of things shown when home starts: log-in bonuses, news and a request for a
 * review, in that order. Initialize fills the queue and starts startHomeProcess, which waits until
 * the loading screen has gone and then calls dequeueInitializeOpenData. That method opens one
 * entry, and the callback for its closing calls the method again, until the queue is empty and the
 * buttons are enabled. A new kind of entry must therefore also call it once when done, or home
 * stays locked.
 */
using System.Collections;
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Events;
using Lanelight.Play;
using Lanelight.Protocol;

namespace Lanelight.Home;

partial class ScreenLayerHome
{
    const float DialogDelay = 0.4f;
    const uint LowestReviewRank = GameDefine.REVIEW_DIALOG_RANK;

    readonly Queue<InitializeOpenData> initializeOpenDatas = [];

    /// <summary>One thing of the start-up queue. Only log-in bonuses need their id.</summary>
    sealed record InitializeOpenData(InitializeOpenData.Type type, uint id = 1)
    {
        /// <summary>
        /// The order matters: startHomeProcess recognizes a bonus by its value being less than
        /// News, so kinds of bonus belong before it.
        /// </summary>
        public enum Type { NormalLoginBonus, EventLoginBonus, News, ReviewRequest }
    }

    /// <summary>Shows what waits for the player, one thing after the other. The buttons answer when the last has closed.</summary>
    public void Initialize()
    {
        DisableHomeAndHeader();
        initializeOpenDatas.Clear();
        enqueueLoginBonus();
        enqueueNews();
        enqueueReviewRequest();
        StartRoutine(startHomeProcess());
        // Has to come after enqueueNews, which queues the news while this is still false. Later
        // calls of Initialize then leave the news out.
        MenuBootData.Instance.FinishedStartUpHome = true;
        gachaBadge.Setup();
        homeBanner.Init();
    }

    /// <summary>One daily bonus at most, then those of events. A bonus that the master tables lack is passed over.</summary>
    void enqueueLoginBonus()
    {
        // Groups the ids by type; an id without a row in the master table gets a null type, which
        // neither loop asks for. With ids 3 and 9 normal and 8 for an event, the queue gets 3 and
        // then 8, if 3 comes before 9 in the map.
        var byType = (UserDataManager.Instance.LoginBonusMap?.entries?.Keys.AsEnumerable() ?? [])
            .ToLookup(id => MasterDataManager.Instance.GetMasterLoginBonus(id)?.loginBonusType);
        foreach (var id in byType[MasterLoginBonus.TYPE_NORMAL].Take(1))
            initializeOpenDatas.Enqueue(new(InitializeOpenData.Type.NormalLoginBonus, id));
        foreach (var id in byType[MasterLoginBonus.TYPE_EVENT])
            initializeOpenDatas.Enqueue(new(InitializeOpenData.Type.EventLoginBonus, id));
    }

    void enqueueNews()
    {
        if (!MenuBootData.Instance.FinishedStartUpHome)
            initializeOpenDatas.Enqueue(new(InitializeOpenData.Type.News));
    }

    /// <summary>Once for an installation, after a live, whether or not the player answers.</summary>
    void enqueueReviewRequest()
    {
        if (RhythmGameClearData.Instance is not { ReviewRequestDialogCheckFlag: true } play)
            return;
        // Cleared before the other conditions are tested, so one live leads to one test, even if
        // the rank is still too low.
        play.ReviewRequestDialogCheckFlag = false;
        var cache = PersistentDataUtility.LoadInAppCacheData() ?? new();
        if (UserDataManager.Instance.UserInfo is not { rank: >= LowestReviewRank } || cache.reviewDialogFlag)
            return;
        // Saved before the dialog appears, so the one chance is used up even if the game is closed
        // before its turn comes.
        cache.reviewDialogFlag = true;
        PersistentDataUtility.SaveInAppCacheData(cache);
        initializeOpenDatas.Enqueue(new(InitializeOpenData.Type.ReviewRequest));
    }

    /// <summary>Before a log-in bonus the screen stays dark, so that home isn't seen for a moment.</summary>
    IEnumerator startHomeProcess()
    {
        while (Screens.IsActiveScreen(MenuScreenType.Loading))
        {
            // Peeking leaves the entry in the queue for dequeueInitializeOpenData. The fade has no
            // duration and is repeated each frame for as long as the loading screen is up.
            if (initializeOpenDatas.TryPeek(out var first) && first.type < InitializeOpenData.Type.News)
                Screens.FadeOut(0, 0);
            yield return null;
        }
        dequeueInitializeOpenData();
    }

    void dequeueInitializeOpenData()
    {
        // Also reached with a queue that was empty from the start, in which case home is unlocked
        // as soon as loading ends.
        if (!initializeOpenDatas.TryDequeue(out var next))
        {
            EnableAllButtons();
            Screens.EnableHeaderButton();
            return;
        }
        // Repeated for each entry, because the end of a bonus shows the header again.
        DisableHomeAndHeader();
        switch (next.type)
        {
            case InitializeOpenData.Type.NormalLoginBonus:
                OpenBonusScreen<ScreenLayerLoginBonus>(MenuScreenType.LoginBonus).Setup(next.id, onExitingLoginBonus);
                break;
            case InitializeOpenData.Type.EventLoginBonus:
                // The current entry has already left the queue, so this looks at later ones: of
                // two event bonuses the first gets true and the second false.
                startEventLoginBonus(next.id, isExistNext: initializeOpenDatas.Any(later => later.type == next.type));
                break;
            case InitializeOpenData.Type.News:
                StartRoutine(showNewsCotoutine(DialogDelay, dequeueInitializeOpenData));
                break;
            // In a beta version the guard fails and the default case goes straight on to the next
            // entry.
            case InitializeOpenData.Type.ReviewRequest when !MasterDataManager.Instance.IsAppBetaVersion():
                StartRoutine(showReviewRequestDialogCoroutine());
                break;
            default:
                dequeueInitializeOpenData();
                break;
        }
    }

    void startEventLoginBonus(uint id, bool isExistNext)
    {
        var screen = OpenBonusScreen<ScreenLayerEventLoginBonus>(MenuScreenType.EventLoginBonus);
        screen.Setup(id, onExitingLoginBonus, isExistNext);
        screen.PlayAnimation();
    }

    /// <summary>A screen that is up already stays, for the next bonus of its kind.</summary>
    static T OpenBonusScreen<T>(MenuScreenType type) where T : LoginBonusScreen
    {
        // What is hidden and locked here is undone by onExitingLoginBonus, so a bonus screen must
        // be given that callback in its Setup.
        Screens.HideHeader(isAnimate: false);
        Town?.Lock();
        if (!Screens.IsActiveScreen(type))
            Screens.AddScreen(type);
        return Screens.GetLayerComponent<T>(type)!;
    }

    /// <summary>
    /// Restores home before the next entry opens. If that is another bonus, OpenBonusScreen hides
    /// the header and locks the town again at once.
    /// </summary>
    void onExitingLoginBonus()
    {
        Town?.Free();
        Screens.UpdateHeader();
        Screens.ShowHeader(isAnimate: true);
        UpdatePresentCount();
        dequeueInitializeOpenData();
    }

    static IEnumerator showNewsCotoutine(float delay, Action? onFinish)
    {
        yield return Wait.Seconds(delay);
        Dialogs.Show<WebViewDialog>(onFinish, title: "home_button_notice", layer: DisplayLayerType.Layer_TopMost)
            .Init(ClientConfig.NEWS_URL);
    }

    IEnumerator showReviewRequestDialogCoroutine()
    {
        yield return Wait.Seconds(DialogDelay);
        // Both callbacks have to lead on to the next entry: the second does so directly, the first
        // through onPressReviewOk once the store page has been opened.
        Dialogs.Show<ReviewRequestDialog>(onPressReviewOk, dequeueInitializeOpenData, layer: DisplayLayerType.Layer_TopMost);
    }

    void onPressReviewOk()
    {
        PluginInterface.Open(ClientConfig.STORE_PAGE_URL);
        dequeueInitializeOpenData();
    }
}
