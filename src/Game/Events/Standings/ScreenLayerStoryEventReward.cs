/*
 * Shows the rewards of one event on two tabs, from the master data and without a request of its
 * own. EventId and TotalEventPoint have to be set first; OnInitComponent then writes the total and
 * loads both lists. The points list is rebuilt at each visit and emptied on exit, while the list
 * for places is kept and skips the work when it is given the same array again.
 */
using Lanelight.Client;

namespace Lanelight.Events;

/// <summary>What an event gives: for points, with a mark on all that the player has reached, and for the final places.</summary>
public sealed class ScreenLayerStoryEventReward : TabbedEventScreen, IMenuScreen
{
    static int lastTab;

    readonly EventTotalEventPointRewardGridController pageTotalEventPointReward = EventTotalEventPointRewardGridController.Template();
    readonly EventRankingRewardScrollViewController pageRankingReward = EventRankingRewardScrollViewController.Template();
    readonly Label totalLabel = Label("Total", Type.Page.In(Palette.Pink)).ToTheLeft().Within(220).At(516, 237).KeepsTop();

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.StoryEventReward, Template, "eventReward_title");

    /// <summary>Set by whoever pushes the screen, like the next.</summary>
    public uint EventId { get; set; }

    /// <summary>
    /// A tier counts as reached when this is at least its points. It is read in OnInitComponent, so
    /// a later change shows neither in the label nor in the marks.
    /// </summary>
    public ulong TotalEventPoint { get; set; }

    protected override int cachedTabIndex { get => lastTab; set => lastTab = value; }

    static SceneObject Template()
    {
        var screen = new ScreenLayerStoryEventReward();
        return screen.Page("StoryEventReward", 1120,
            [("eventReward_tab_points", screen.pageTotalEventPointReward), ("eventReward_tab_places", screen.pageRankingReward)],
            Label("TotalCaption", Type.Row.In(Palette.Ink2), Word("eventReward_total")).ToTheRight().At(150, 237).KeepsTop(),
            screen.totalLabel,
            Button("PickUp", Look.Second, Word("eventReward_pickUp"), 300).Calls(screen.OnClickPickUpMemberButton)
                .At(410, -320).KeepsBottom());
    }

    public void OnClickPickUpMemberButton() =>
        Dialogs.Show<WebViewDialog>(title: "dialog_webViewPickUpMember_title").Init(string.Format(ClientConfig.EVENT_PICKUP_URL, EventId));

    protected override void OnInitComponent()
    {
        base.OnInitComponent();
        totalLabel.Text = $"{TotalEventPoint:#,##0}";
        // An event that isn't found, or one without rewards, gives empty lists.
        var shown = MasterDataManager.Instance.GetMasterEvent(EventId);
        pageTotalEventPointReward.LoadData(shown?.pointRewards ?? [], TotalEventPoint, this);
        // When the event has changed, its other array makes this list build again, which also
        // takes it back to the top.
        pageRankingReward.LoadData(shown?.rankingRewards ?? [], this);
    }

    /// <summary>The other list, which no visit changes, stays where it was left.</summary>
    protected override void OnExit() => pageTotalEventPointReward.Initialize();
}
