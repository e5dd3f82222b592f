using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Events.PresentListScrollView;

namespace Lanelight.Events;

/// <summary>The present box: one tab for the presents that wait, one for those that have been received.</summary>
public sealed class ScreenLayerPresentList : ScreenLayer, IMenuScreen
{
    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.PresentList, Template, "present_title");

    public required TabController TabController { get; init; }
    public required PresentListScrollView NotReceivedList { get; init; }
    public required PresentListScrollView ReceivedList { get; init; }

    /// <summary>The first page, from whoever opens the screen. It shows only if the screen's own request fails.</summary>
    public UserPresentList? PresentList { private get; set; }

    /// <summary>Called when the screen begins to leave, for a badge that counts the presents.</summary>
    public Action? OnExitDelegate { get; set; }

    /// <summary>Asks for the first page of waiting presents.</summary>
    public static void LoadPresentList(OnAPIEventHandler<EmptyRequest, UserPresentList> callback) =>
        VaskAPIExecutor.Instance.Execute(new GetPresentListAPI(after: null, DATA_COUNT_PER_PAGE), callback,
            errorDialogType: AfterErrorDetectionType.Ok, afterInterruptionType: AfterInterruptionType.Restart);

    /// <summary>Everything that the screen hides and shows again lies below "Contents": the frame switches the first level.</summary>
    static SceneObject Template()
    {
        var tabs = Tabs("Tabs", 440, Word("present_tab_waiting"), Word("present_tab_received"));
        var waiting = PresentListScrollView.Template(ListType.NotReceived);
        var received = PresentListScrollView.Template(ListType.Received);
        var contents = Group("Contents",
            Plate("Plate", 1286, 550).Grows().At(0, 4),
            tabs.At(-395, 237).KeepsTop(),
            waiting,
            received);
        return Group("PresentList", contents)
            .Add(new ScreenLayerPresentList { TabController = tabs, NotReceivedList = waiting, ReceivedList = received });
    }

    protected override void OnBoot() => LoadPresentList(request =>
    {
        if (request.Succeeded(out var firstPage))
            PresentList = firstPage;
        screenBootDone();
    });

    protected override void OnInitComponent()
    {
        ScreenManager.Instance.HideCoverBg();
        TabController.Init(0);
        TabController.OnActiveTab = onClickTab;
        ShowOnly(NotReceivedList);
        NotReceivedList.Init(PresentPage.Of(PresentList));
    }

    protected override void OnExiting() => OnExitDelegate?.Invoke();

    protected override void OnExit()
    {
        NotReceivedList.Clear();
        ReceivedList.Clear();
        PresentList = null;
    }

    /// <summary>The waiting presents keep their page; the history has grown with each receipt, so it begins anew.</summary>
    void onClickTab(TabButton tab)
    {
        if (tab.TabIndex == 0)
        {
            ShowOnly(NotReceivedList);
            return;
        }
        ReceivedList.RequestFirstPage(page =>
        {
            ShowOnly(ReceivedList);
            ReceivedList.Init(page);
        });
    }

    void ShowOnly(PresentListScrollView list) =>
        (NotReceivedList.Object.Active, ReceivedList.Object.Active) = (list == NotReceivedList, list == ReceivedList);
}
