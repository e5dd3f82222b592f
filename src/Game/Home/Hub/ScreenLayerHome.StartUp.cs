using System.Collections;
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Play;

namespace Lanelight.Home;

partial class ScreenLayerHome
{
    const float DialogDelay = 0.4f;
    const uint LowestReviewRank = 5;

    readonly Queue<InitializeOpenData> initializeOpenDatas = [];

    /// <summary>One thing of the start-up queue. Only log-in bonuses need their id.</summary>
    sealed record InitializeOpenData(InitializeOpenData.Type type, uint id = 1)
    {
        public enum Type { NormalLoginBonus, EventLoginBonus, News, ReviewRequest }
    }

    /// <summary>Shows what waits for the player, one thing after the other. The buttons answer when the last has closed.</summary>
    public void Initialize()
    {
        DisableHomeAndHeader();
        initializeOpenDatas.Clear();
        enqueueNews();
        enqueueReviewRequest();
        StartRoutine(startHomeProcess());
        MenuBootData.Instance.FinishedStartUpHome = true;
        gachaBadge.Setup();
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
        play.ReviewRequestDialogCheckFlag = false;
        var cache = PersistentDataUtility.LoadInAppCacheData() ?? new();
        if (UserDataManager.Instance.UserInfo is not { rank: >= LowestReviewRank } || cache.reviewDialogFlag)
            return;
        cache.reviewDialogFlag = true;
        PersistentDataUtility.SaveInAppCacheData(cache);
        initializeOpenDatas.Enqueue(new(InitializeOpenData.Type.ReviewRequest));
    }

    IEnumerator startHomeProcess()
    {
        while (Screens.IsActiveScreen(MenuScreenType.Loading))
            yield return null;
        dequeueInitializeOpenData();
    }

    void dequeueInitializeOpenData()
    {
        if (!initializeOpenDatas.TryDequeue(out var next))
        {
            EnableAllButtons();
            Screens.EnableHeaderButton();
            return;
        }
        DisableHomeAndHeader();
        switch (next.type)
        {
            case InitializeOpenData.Type.News:
                StartRoutine(showNewsCotoutine(DialogDelay, dequeueInitializeOpenData));
                break;
            case InitializeOpenData.Type.ReviewRequest when !MasterDataManager.Instance.IsAppBetaVersion():
                StartRoutine(showReviewRequestDialogCoroutine());
                break;
            default:
                dequeueInitializeOpenData();
                break;
        }
    }

    static IEnumerator showNewsCotoutine(float delay, Action? onFinish)
    {
        yield return Wait.Seconds(delay);
        Dialogs.Show<WebViewDialog>(onFinish, title: "home_button_notice", layer: DisplayLayerType.Layer_TopMost).Init(ClientConfig.NEWS_URL);
    }

    IEnumerator showReviewRequestDialogCoroutine()
    {
        yield return Wait.Seconds(DialogDelay);
        Dialogs.Show<ReviewRequestDialog>(onPressReviewOk, dequeueInitializeOpenData, layer: DisplayLayerType.Layer_TopMost);
    }

    void onPressReviewOk()
    {
        PluginInterface.Open(ClientConfig.STORE_PAGE_URL);
        dequeueInitializeOpenData();
    }
}
