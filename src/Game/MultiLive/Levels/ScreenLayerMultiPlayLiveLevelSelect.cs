/*
 * Boots in two steps around a server call and then shows one of two level lists. OnBoot leaves the
 * old room and asks the server; on success init hooks up the lobby, notes the day and whether the
 * weekly term is running, and reports the boot as done. OnInitComponent needs those values to fill
 * the lists. From then on lastUsedTab decides which list is shown and which level the OK button
 * takes, and a quick match that finds a room saves it for the next visit.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Tutorial;
using static Lanelight.MultiLive.VaskRoomProperties;

namespace Lanelight.MultiLive;

/// <summary>The choice of a level, from where a quick match or a private room begins. Every way out of a room ends here.</summary>
public sealed partial class ScreenLayerMultiPlayLiveLevelSelect : ScreenLayer, IMenuScreen
{
    static readonly MenuScreenType[] RoomScreens =
    [
        MenuScreenType.MultiPlayMatching, MenuScreenType.MultiPlayMusicSelect, MenuScreenType.MultiPlayMusicShuffle,
        MenuScreenType.MultiPlayDeckSelect,
    ];

    readonly LobbyManager lobbyManager = new();
    readonly RankButtonListController normalRoomRankController = RankButtonListController.Template(RoomType.Normal);
    readonly RankButtonListController eventRoomRankController = RankButtonListController.Template(RoomType.Weekly);
    readonly TabController tabController = Tabs("Tabs", 520, Word("roomLevel_normal"), Word("roomLevel_weekly"));
    readonly UITextureLoader weeklyBalloon = LoadedPicture("Balloon", 208, 67);
    readonly Label outOfTermLabel = Label("OutOfTerm", Type.Heading.In(Palette.Paper), Word("roomLevel_outOfTerm"));
    readonly Label bandParameterTotalLabel = Label("Total", Type.Heading.In(Palette.Paper)).ToTheLeft();
    readonly VaskUIButton buttonOK = Button("Search", Look.Primary, Word("roomLevel_search"), 290, 72);
    /// <summary>
    /// Taken once in init, in the form RoomLevels.OfDay uses, 1 for Sunday to 7 for Saturday. It
    /// can grow stale while the screen is open.
    /// </summary>
    uint dayOfWeekToday;
    /// <summary>
    /// Cast to a tab index and back, so the order of the tabs has to follow the values of RoomType.
    /// </summary>
    RoomType lastUsedTab;
    bool isWeeklyContentsOutOfTerm;

    public static ScreenLayerData Record { get; } =
        ScreenLayerData.Page(MenuScreenType.MultiPlayLiveLevelSelect, Template, "roomLevel_title");

    static ScreenManager Screens => ScreenManager.Instance;

    RankButtonListController ShownList => lastUsedTab == RoomType.Weekly ? eventRoomRankController : normalRoomRankController;

    /// <summary>A locked level can be looked at, but not entered.</summary>
    public void OnClickOKButton()
    {
        // Without a chosen button, as in an empty list, the press does nothing.
        if (ShownList.CurrentButton is not { MultiLiveDifficultyMaster.id: var id } level)
            return;
        // Asks the clock again instead of using dayOfWeekToday, since midnight may have passed
        // since the lists were filled. Normal levels pass on any day. This comes before the lock,
        // so a locked level of another day also leads back to the entrance.
        if (!RoomLevels.IsOpenToday(lastUsedTab, id))
            RoomLevels.RefuseOtherDay();
        else if (!level.IsLocked)
            OnClickRankButton(lastUsedTab, id);
    }

    public void OnClickPrivateRoomButton() => Dialogs.Show<PrivateRoomTopDialog>()
        .Init(lobbyManager, eventRoomRankController.GetRoomWeeklyMultiLiveDifficultyList(), RoomLevels.MainDeckTotal);

    public static void OnClickWeeklyInfoButton() =>
        Dialogs.Show<WebViewDialog>(title: "dialog_multiEntranceWebviewTitle").Init(ClientConfig.WEEKLY_ROOM_INFO_URL);

    /// <summary>The room is left before the server is asked, so that the others needn't wait for its answer.</summary>
    protected override void OnBoot()
    {
        RoomStage.ShowFloor();
        lobbyManager.Initialize(true);
        ScreenLayerStampSelect.Remove();
        VaskAPIExecutor.Instance.Execute(new GetServerSystemAPI(), request =>
        {
            // Only a success goes on to init and so to the end of the boot; otherwise just the
            // taps are let through again.
            if (request.Succeeded())
                init();
            else
                Screens.EnableTapScreen(this);
        }, afterInterruptionType: APICoreParam.AfterInterruptionType.Restart);
    }

    protected override void OnInitComponent()
    {
        // Without cached data, or with any value but 1, the normal tab opens.
        lastUsedTab = PersistentDataUtility.LoadInAppCacheData()?.lastRoomTypeRandom == 1 ? RoomType.Weekly : RoomType.Normal;
        SoundManager.Instance.PlayBGMNoRewind("before_live", 0, 0);
        foreach (var list in (RankButtonListController[])[normalRoomRankController, eventRoomRankController])
        {
            // Both lists are switched on while they fill; changeTabContents below hides the one
            // that isn't chosen.
            list.Object.Active = true;
            list.Init(dayOfWeekToday, isWeeklyContentsOutOfTerm);
        }
        tabController.Init((int)lastUsedTab);
        // Set after Init, so the first tab's contents come from the direct call that follows and
        // don't depend on this callback.
        tabController.OnActiveTab = tab => changeTabContents((RoomType)tab.TabIndex);
        changeTabContents(lastUsedTab);
        Screens.SetHeaderBackButtonEvent(onClickHeaderBackButton);
        Screens.EnableHeaderButton();
        bandParameterTotalLabel.Text = $"{RoomLevels.MainDeckTotal:N0}";
        TutorialManager.Instance.ShowSeparateTutorialSlide(SeparateTutorialSlideType.MultiLive);
        cleanupRelayScreen();
    }

    /// <summary>
    /// Undoes the back button set in OnInitComponent, which would otherwise still lead to the
    /// entrance from the next screen.
    /// </summary>
    protected override void OnExiting() => Screens.SetBackButtonEventToDefault();

    protected override void OnExit()
    {
        // Covers leaving in the middle of a search; after a joined room the dialog is already gone
        // and this does nothing.
        closeSearchRoomDialog();
        foreach (var list in (RankButtonListController[])[normalRoomRankController, eventRoomRankController])
        {
            list.OnExit();
            list.DestoryRankButton();
        }
    }

    /// <summary>
    /// The screen is made first because its fields are themselves the pieces of the tree and its
    /// methods the buttons' handlers. Both lists take the same position, as only one shows at a
    /// time.
    /// </summary>
    static SceneObject Template()
    {
        var screen = new ScreenLayerMultiPlayLiveLevelSelect();
        var total = Picture("Power", "plate_dark", 270, 52).At(-492, 0).Object.AddChildren(
            Label("Caption", Type.Row.In(Palette.Line), Word("roomLevel_deckTotal")).ToTheRight().Within(110).At(-115, 0),
            screen.bandParameterTotalLabel.At(115, 0));
        var foot = RoomStage.Foot(
            total,
            Button("WeeklyInfo", Look.Quiet, Word("dialog_multiEntranceWebviewTitle"), 240, 52).Calls(OnClickWeeklyInfoButton).At(-220, 0),
            Button("Private", Look.Second, Word("privateRoom_title"), 268).Calls(screen.OnClickPrivateRoomButton).At(183, 0),
            screen.buttonOK.Calls(screen.OnClickOKButton).At(482, 0));
        var root = Group("Root",
            screen.normalRoomRankController.At(0, -30),
            screen.eventRoomRankController.At(0, -30),
            screen.outOfTermLabel,
            screen.tabController.At(0, 208),
            screen.weeklyBalloon.At(130, 264),
            foot);
        return Group("LevelSelect", root).Add(new Panel()).Add(screen.lobbyManager).Add(screen);
    }

    static void onClickHeaderBackButton() =>
        Screens.ChangeUIScreen(MenuScreenType.MultiPlayEntrance, isForward: false, nextScreenAnimationIsForward: false);

    /// <summary>The next room gets fresh screens.</summary>
    static void cleanupRelayScreen()
    {
        // The filter keeps to screens that exist, which is what allows the lookup below to count
        // on a result.
        foreach (var type in RoomScreens.Where(Screens.IsInstantiatedScreen))
            Screens.GetLayerComponent<ScreenLayer>(type)!.Object.Destroy();
    }

    /// <summary>
    /// Everything OnInitComponent reads has to be set before screenBootDone at the end.
    /// </summary>
    void init()
    {
        ListenToLobby();
        MultiPlayMenuSocketManager.Find()?.Object.Destroy();
        LimitedTimeController.Destroy();
        dayOfWeekToday = TimeUtility.GetNowDayOfWeekAsUInt();
        // Without master data the list is empty, no term is found, and weekly rooms count as out
        // of term.
        var configs = MasterDataManager.Instance.GetMasterCommonConfigMap()?.entries?.Values.AsEnumerable() ?? [];
        isWeeklyContentsOutOfTerm = !RoomLevels.IsWeeklyTerm(configs, TimeUtility.GetNowTime());
        weeklyBalloon.Object.Active = !isWeeklyContentsOutOfTerm;
        // The picture goes by the day: on a Sunday it is icon_balloon_room_1.
        if (!isWeeklyContentsOutOfTerm)
            weeklyBalloon.Load(AssetBundleNames.RoomImageWeeklyBundleName, $"icon_balloon_room_{dayOfWeekToday}");
        screenBootDone();
    }

    void changeTabContents(RoomType tab)
    {
        // Has to come first, since ShownList below picks the list by it. An empty list disables
        // the OK button and shows the out-of-term label, whatever the reason it is empty.
        lastUsedTab = tab;
        (normalRoomRankController.Object.Active, eventRoomRankController.Object.Active) = (tab == RoomType.Normal, tab == RoomType.Weekly);
        (buttonOK.Enabled, outOfTermLabel.Object.Active) = (ShownList.ListCount > 0, ShownList.ListCount == 0);
    }
}
