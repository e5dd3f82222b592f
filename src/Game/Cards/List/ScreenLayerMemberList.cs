/*
 * Shows the player's cards in a scrolling list under a bar with the count, the sort controls and
 * the way to the waiting room. Open sets the mode on the screen; OnInitComponent fits the bar to
 * it, and a tap reads it to choose the screen that opens. LoadList fills the list by the sort
 * manager's choice and is handed on twice: in Template to the sort manager, for each change of the
 * choice, and in OnInitComponent to the set-up of the scroll. OnExit takes the scroll down again.
 */
using static Lanelight.Cards.DeckEditInventoryController;

namespace Lanelight.Cards;

/// <summary>All of the player's cards. The mode says where a tap leads; a long press always opens the card's detail.</summary>
public sealed class ScreenLayerMemberList : ScreenLayer, IMenuScreen, ICardListHost
{
    public enum MemberListType { NORMAL, TRAINING, SKILL_PRACTICE }

    const int MostOnBadge = 999;
    const float BarWidth = 1286, ButtonRoom = 256;

    readonly DeckEditInventoryController deckEditInventory = DeckEditInventoryController.Template(1232, 560).Growing().At(-8, -74);
    readonly SituationSortManager sortManager = SituationSortManager.Template(showsFilter: true).At(-40, 0);
    readonly Sprite barPlate = Plate("Plate", BarWidth, 60);
    readonly Label countLabel = Label("Count", Type.Strong).ToTheRight().Within(140).At(-616, 0);
    readonly VaskUIButton waitingRoomButton =
        Button("WaitingRoomButton", Look.Second, Word("header_title_waitingRoom"), 236, 54).At(524, 2);
    readonly VaskUIBadge waitingRoomBadge = Badge("Badge").At(108, 22);

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.MemberList, Template, "header_title_memberList");

    public MemberListType ShowMemberListType { private get; set; }

    public static void Open(MemberListType mode) =>
        ScreenManager.Instance.Open<ScreenLayerMemberList>(screen => screen.ShowMemberListType = mode);

    static SceneObject Template()
    {
        var screen = new ScreenLayerMemberList();
        screen.sortManager.RegisterCallbackOnClickSortButton(screen.LoadList);
        screen.waitingRoomButton.Calls(screen.OnClickWaitingRoomButton).Object.AddChild(screen.waitingRoomBadge);
        var bar = Group("Bar",
            screen.barPlate,
            screen.countLabel,
            screen.sortManager,
            screen.waitingRoomButton);
        return Group("MemberList", Veil("Veil", 1286, 572).Grows().At(0, -74), screen.deckEditInventory, bar.At(0, 254).KeepsTop())
            .Add(screen);
    }

    /// <summary>
    /// NORMAL ends in the same call as a long press. The two practice modes need only the card's
    /// id, while the detail screen takes its card from SituationData, which must not be null there.
    /// </summary>
    public void onClickThumbnail(CardThumbnail thumbnail)
    {
        if (ShowMemberListType == MemberListType.TRAINING)
            ScreenLayerPracticeBase.Open<ScreenLayerSituationTraining>(thumbnail.SituationId);
        else if (ShowMemberListType == MemberListType.SKILL_PRACTICE)
            ScreenLayerPracticeBase.Open<ScreenLayerSkillPractice>(thumbnail.SituationId);
        else
            onLongPressThumbnail(thumbnail);
    }

    public void onLongPressThumbnail(CardThumbnail thumbnail) => ScreenLayerSituationDetail.Open(thumbnail.SituationData!.UserSituation);

    public void OnClickWaitingRoomButton() => ScreenManager.Instance.PushUIScreen(MenuScreenType.WaitingRoom);

    protected override void OnBoot()
    {
        ScreenManager.Instance.ShowCoverBg("deckBG");
        screenBootDone();
    }

    protected override void OnInitComponent()
    {
        // Restores the saved choice before the scroll is set up, since LoadList goes by that
        // choice. Init doesn't call LoadList itself.
        sortManager.Init();
        StartRoutine(deckEditInventory.InitScroll(this, SituationInventoryViewMode.Default, cellsPerRow: 8, visibleRows: 4, LoadList));
        // 1,200 duplicates show as 999, which keeps the text to three digits.
        waitingRoomBadge.SetText($"{Math.Min(MostOnBadge, SituationUtility.CountDuplicates())}");
        waitingRoomButton.Object.Active = ShowMemberListType == MemberListType.NORMAL;
        // With the button, the plate gives up 256 on its right only: it is 1030 wide and moved by
        // -128, so its left edge stays at -643 and the count label keeps its place on it. Without
        // the button it has its full 1286.
        var room = waitingRoomButton.Object.Active ? ButtonRoom : 0;
        (barPlate.Width, barPlate.Object.X) = (BarWidth - room, -room / 2);

        ScreenManager.Instance.SetBackButtonEventToDefault();
        if (ShowMemberListType == MemberListType.SKILL_PRACTICE)
            ScreenManager.Instance.GetLayerComponent<ScreenLayerHeader>(MenuScreenType.Header)?
                .SetScreenSubName("header_subTitle_skillPracticeList");
    }

    protected override void OnExit() => deckEditInventory.DestroyScroll();

    void LoadList()
    {
        deckEditInventory.LoadSituationList(sortManager);
        // Comes after the load, so that the counts belong to the new choice. The filtered count
        // goes into the text first, the whole count second.
        countLabel.Text = Word("memberList_count", deckEditInventory.entriesFilteredModel.Count, deckEditInventory.entriesModel.Count);
    }
}
