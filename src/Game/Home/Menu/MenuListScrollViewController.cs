/*
 * Fills the header menu's grid and carries out what its entries ask for. Init starts a routine
 * that builds the cells over several frames and then sets the state to Idle. Entries either open a
 * dialog above the menu, which holds the state at ShowDialog until it is gone, or lead to a
 * screen, which first runs the registered callback so that the owner can close. The owner reads
 * CurrentState to decide about the back key, so each path that changes it has to bring it back to
 * Idle.
 */
using System.Collections;
using Lanelight.Boot;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Play;
using Lanelight.Protocol;

namespace Lanelight.Home;

/// <summary>The entries of the header's menu, and what each of them does.</summary>
public sealed class MenuListScrollViewController : Component
{
    public enum State { None, Loading, Idle, ShowDialog }

    const int Columns = 4, CellsPerFrame = 4;
    const float CellWidth = 192, CellHeight = 116, Between = 14;

    Action? onClickTransitionButtonCallback;

    sealed record MenuListData(string Name, string textKey, string iconName, Action Take);

    public required Grid grid { get; init; }

    public State CurrentState { get; private set; }

    static ScreenManager Screens => ScreenManager.Instance;

    /// <summary>
    /// Each read builds a new array. Its order is the order in which cells join the grid, and each
    /// Name also names the cell's object.
    /// </summary>
    MenuListData[] menuListDataList =>
    [
        new("Home", "menuList_home_button", "icon_home", GoMenuScene),
        new("Profile", "menuList_myProfile_button", "icon_profile", () => Transition<ScreenLayerMyProfile>()),
        new("Inventory", "menuList_inventory_button", "icon_inventory", () => Transition<ScreenLayerInventory>()),
        new("Achievements", "menuList_achievement_button", "icon_achievement", ShowAchievements),
        new("Stars", "menuList_playerStar_button", "icon_possession_star", ShowDialog<PossessionStarDialog>),
        new("Settings", "menuList_option_button", "icon_option", ShowDialog<RhythmGameSettingDialog>),
        new("TakeOver", "menuList_takeOverData_button", "icon_data_take_over", ShowDialog<TakeoverSettingDialog>),
        new("Support", "menuList_support_button", "icon_support", ShowDialog<SupportDialog>),
        new("MemberPage", "pirek_menuList_pirekMember", "icon_pirekster", ShowMemberPage),
        new("Terms", "menuList_termsOfService_button", "icon_terms_of_service", ShowDialog<TermsOfServiceDialog>),
        new("Notices", "menuList_notice_button", "icon_notice", () => new GetNoticeListAPI().Send(ShowNotices)),
        new("ToTitle", "menuList_title_button", "icon_title", () => Scene.Load(SceneNames.Title)),
    ];

    public static MenuListScrollViewController Template()
    {
        var grid = new Grid { CellWidth = CellWidth + Between, CellHeight = CellHeight + Between, CellsPerLine = Columns };
        // The grid's origin is its first cell. Columns are 192 + 14 = 206 apart, so four of them
        // start at -206 * 3 / 2 = -309 to lie evenly about the middle. Starting one cell height
        // up, at 130, suits three rows, which twelve entries fill; another row would need a new
        // start.
        return Group("Entries", Group("Grid").Add(grid).At(-grid.CellWidth * (Columns - 1) / 2, grid.CellHeight))
            .Put(new MenuListScrollViewController { grid = grid });
    }

    public void Init()
    {
        // Set before the routine starts, so the menu counts as loading from the first moment.
        CurrentState = State.Loading;
        StartRoutine(loadData());
    }

    /// <summary>The callback runs when an entry leads to a screen.</summary>
    public void RegisterCallbackTransitionButtonPressed(Action callback) => onClickTransitionButtonCallback = callback;

    IEnumerator loadData()
    {
        foreach (var (index, entry) in menuListDataList.Index())
        {
            WidgetUtil.InstantiateTemplate(() => MenuListCell(entry), grid, entry.Name);
            grid.Reposition();
            // Spreads the work over frames. Index 0 passes the test too, so twelve entries are
            // built as 1, 4, 4 and 3 cells.
            if (index % CellsPerFrame == 0)
                yield return null;
        }
        CurrentState = State.Idle;
    }

    static SceneObject MenuListCell(MenuListData entry)
    {
        var pressed = Picture("Pressed", "tray_chosen", CellWidth, CellHeight).Hidden();
        var icon = Picture("Icon", entry.iconName).At(0, 16);
        // Brings icons of any size to a height of 60: one that is 120 high is scaled by 0.5.
        icon.Object.Sized(60 / icon.Height);
        return Picture(entry.Name, "tray", CellWidth, CellHeight).Object
            .AddChildren(pressed, icon, Label("Label", Type.Strong.Sized(18), Word(entry.textKey)).Within(CellWidth - 16).At(0, -34))
            .Add(new BoxCollider())
            .Put(new VaskUIButton { EnableWidget = pressed, ClickSE = ClickSEType.Decide1 }).Calls(entry.Take);
    }

    /// <summary>
    /// The type argument picks the dialog, so menu entries can pass this method directly as their
    /// action. The menu stays open beneath, and WaitFor ends the ShowDialog state.
    /// </summary>
    void ShowDialog<T>() where T : AbstractDialog, ITemplate
    {
        var dialog = Dialogs.Show<T>(layer: DisplayLayerType.Layer_Dialog);
        CurrentState = State.ShowDialog;
        StartRoutine(WaitFor(dialog));
    }

    /// <summary>However the dialog ends, the list is idle again.</summary>
    IEnumerator WaitFor(AbstractDialog dialog)
    {
        // Asks once per frame whether the dialog still exists, so no way of closing it has to
        // report back here.
        while (dialog.Exists())
            yield return null;
        CurrentState = State.Idle;
    }

    /// <summary>Where nobody can sign in to the system's service, the game lists them itself.</summary>
    void ShowAchievements()
    {
        // Set before the call below, which may answer at once. Plain assignment replaces the
        // callback of an earlier tap, so repeated taps don't add up to several dialogs.
        GameServiceInterface.OnLoginCallback = isSignedIn =>
        {
            if (!isSignedIn)
                ShowDialog<AchievementListDialog>();
        };
        GameServiceInterface.ShowAchievementsButtonPressed();
    }

    /// <summary>
    /// The address is made anew on each tap, because it carries the time of signing.
    /// </summary>
    static void ShowMemberPage() => Dialogs.Show<WebViewDialog>(title: "pirek_menuList_pirekMember", layer: DisplayLayerType.Layer_TopMost)
        .Init(DarukinSystem.GetDarukinMemberURL());

    /// <summary>
    /// Runs only when the server's answer is there; until then the menu stays open.
    /// </summary>
    void ShowNotices(NoticeListResponse notices) => Transition<ScreenLayerNoticeList>(screen => screen.ApiResponse = notices);

    void Transition<T>(Action<T>? setUp = null) where T : ScreenLayer, IMenuScreen
    {
        onClickTransitionButtonCallback?.Invoke();
        // The callback has already run, so choosing the screen that is showing just closes the
        // menu instead of opening it a second time.
        if (Screens.CurrentScreenType == T.Record.ScreenType)
            return;
        Screens.SetBackButtonEventToDefault();
        Screens.Open(setUp);
        Screens.ShowCoverBg("normalBG");
    }

    void GoMenuScene()
    {
        onClickTransitionButtonCallback?.Invoke();
        // From the home screen itself, this entry does no more than run the callback.
        if (!Screens.IsActiveScreen(MenuScreenType.Home))
            Screens.ChangeUIScreen(MenuScreenType.Home);
    }
}
