/*
 * Lets the player look through the titles, choose one they own and send it to the server as the
 * one to wear. OnInitComponent shows the worn title, makes a list for either tab and opens the one
 * with all titles. ShowList switches between them and has a list build its cells when it has none
 * yet. A tap comes back through Choose, which draws the title large at the side, and PlaceCursors
 * then marks the worn and the chosen title in the shown list.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Home.DegreeList;

namespace Lanelight.Home;

/// <summary>Makes a title the one that the player wears.</summary>
public sealed class SettingDegreeAPI(uint degreeId) : APICaller<EmptyRequest, UserGamedata>(APICoreParam.Method.PUT, new())
{
    /// <summary>
    /// The path alone names the title; the request's body is empty.
    /// </summary>
    protected override string Path => $"user/{PlayerId}/degree/{degreeId}";

    protected override void Store(UserGamedata answer) => UserDataManager.Instance.UpdateGamedata(answer);
}

/// <summary>The titles, with the one that the player wears and the one that they have chosen to wear next.</summary>
public sealed class ScreenLayerDegreeSelect : ScreenLayer, IMenuScreen
{
    const float ListX = -211, SideX = 440, SideWidth = 406;

    /// <summary>
    /// The tabs stand in the order of ListType, because a tab's index is cast to it: 0 is Acquired,
    /// 1 is All.
    /// </summary>
    readonly TabController tabController = Tabs("Tabs", 440, Word("degree_tab_acquired"), Word("degree_tab_all"));
    readonly Label countLabel = Label("Count", Type.Strong.In(Palette.Ink2)).ToTheLeft();
    readonly SceneObject degreeListRoot = Group("Lists");
    readonly SceneObject currentDegreeRoot = Group("Current");
    readonly SceneObject selectDegreeRoot = Group("Chosen");
    readonly Sprite emptyDegreeSprite = Picture("Empty", "leaning", DegreeThumbnail.Width, DegreeThumbnail.Height)
        .Tinted(Palette.Tray);
    readonly VaskUIButton infoButton = Button("InfoButton", Look.Quiet, Word("degree_info"), 170, SmallButtonHeight);
    readonly VaskUIButton decideButton = Button("DecideButton", Look.Primary, Word("degree_decide"), SideWidth);
    DegreeList[] lists = [];
    DegreeList shownList = null!;
    /// <summary>
    /// The large copy at the side, not the tapped cell, so it outlasts a rebuilding of the lists.
    /// Null while nothing is chosen.
    /// </summary>
    DegreeThumbnail? selectDegreeThumbnail;
    SceneObject? cloneCurrentCursorObject;
    SceneObject? cloneSelectCursorObject;

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.DegreeSelect, Template, "degree_title");

    static uint CurrentDegree => UserDataManager.Instance.UserInfo?.degree ?? 0;

    static SceneObject Template()
    {
        // The screen comes first, since its field initializers make the labels, buttons and roots
        // that are arranged below.
        var screen = new ScreenLayerDegreeSelect();
        screen.emptyDegreeSprite.Object.AddChild(Label("Hint", Type.Caption, Word("degree_chooseHint")));
        return Group("DegreeSelect", Group("Contents",
            Plate("ListPlate", 864, 630).Grows().At(ListX, -36),
            screen.tabController.At(ListX - 184, 237).KeepsTop(),
            screen.countLabel.At(ListX + 396, 237).KeepsTop(),
            screen.degreeListRoot.At(ListX - 8, -68),
            Group("Side",
                Plate("Plate", SideWidth, 200),
                Heading("degree_current", 200),
                screen.currentDegreeRoot.At(0, -20)).At(SideX, 179).KeepsTop(),
            Group("Side",
                Plate("Plate", SideWidth, 336).Grows(),
                Heading("degree_chosen", 336).KeepsTop(),
                screen.emptyDegreeSprite,
                screen.selectDegreeRoot,
                screen.infoButton.Calls(screen.OnClickInfoButton).At(0, -90)).At(SideX, -105),
            screen.decideButton.Calls(screen.OnClickDecideButton).At(SideX, -320).KeepsBottom())).Add(screen);
    }

    /// <summary>
    /// Measured from the plate's middle, 32 in from its left edge and 36 below its top: a height of
    /// 200 gives (-171, 64).
    /// </summary>
    static Label Heading(string key, float plateHeight) =>
        Label("Heading", Type.Strong, Word(key)).ToTheRight().At(32 - SideWidth / 2, plateHeight / 2 - 36);

    static SceneObject CurrentCursor() => Picture("Tag", "leaning_small", 76, 24).Tinted(Palette.Pink).Object
        .AddChild(Label("Text", Type.Strong.Sized(14).In(Palette.Paper), Word("degree_worn")).Within(60));

    static SceneObject SelectCursor() =>
        Picture("Frame", "leaning_frame", DegreeThumbnail.Width + 18, DegreeThumbnail.Height + 14).Tinted(Palette.Pink);

    protected override void OnInitComponent()
    {
        ScreenManager.Instance.ShowCoverBg("normalBG");
        countLabel.Text = Word("degree_count", UserDataManager.Instance.DegreeMap?.entries?.Count ?? 0,
            MasterDataManager.Instance.GetMasterDegreeMap()?.entries?.Count ?? 0);
        ShowLarge(CurrentDegree, currentDegreeRoot);
        ShowChoice(null);
        // ShowList indexes this array by ListType, so the order must be that of the enum, and the
        // array must be filled before a tab can call.
        lists = [MakeList(ListType.Acquired), MakeList(ListType.All)];
        tabController.OnActiveTab = tab => ShowList((ListType)tab.TabIndex);
        tabController.Init((int)ListType.All);
        ShowList(ListType.All);
    }

    protected override void OnExit()
    {
        foreach (var list in lists)
            list.Object.DestroyNow();
    }

    static DegreeThumbnail ShowLarge(uint degreeId, SceneObject root)
    {
        // Clears the former ribbon first, so that the root holds one at a time.
        root.Children.FirstOrDefault()?.DestroyNow();
        var thumbnail = PlayerResourceUtility.CreateDegreeImageBody(degreeId, root, ThumbnailBase.ThumbnailSizeType.L);
        thumbnail.DisableCollider();
        return thumbnail;
    }

    DegreeList MakeList(ListType type) =>
        WidgetUtil.InstantiateTemplate(() => DegreeList.Template(type), degreeListRoot, $"DegreeList_{type}").Get<DegreeList>()!;

    void ShowList(ListType type)
    {
        shownList = lists[(int)type];
        // Hiding a list that was still being built resets its IsCreatedCell, so it is built afresh
        // when its tab comes up again.
        foreach (var list in lists)
            list.Object.Active = list == shownList;
        if (shownList.IsCreatedCell)
            PlaceCursors();
        else
            shownList.CreateList(Choose, DegreeDetailDialog.Show, PlaceCursors);
    }

    void Choose(DegreeThumbnail thumbnail)
    {
        // A tap on a title that isn't owned, or that is worn already, leaves an earlier choice as
        // it was.
        if (!IsOwned(thumbnail.DegreeId) || thumbnail.DegreeId == CurrentDegree)
            return;
        ShowChoice(ShowLarge(thumbnail.DegreeId, selectDegreeRoot));
        PlaceCursors();
    }

    void ShowChoice(DegreeThumbnail? chosen)
    {
        selectDegreeThumbnail = chosen;
        // Without a choice the info button is hidden and the decide button disabled; their click
        // handlers rely on this when they use the choice without a null check.
        selectDegreeRoot.Active = infoButton.Object.Active = decideButton.Enabled = chosen != null;
        emptyDegreeSprite.Object.Active = chosen == null;
    }

    /// <summary>
    /// Runs after a choice, on return to a built list and at the end of a build, when the cells to
    /// mark exist.
    /// </summary>
    void PlaceCursors()
    {
        cloneCurrentCursorObject = Place(cloneCurrentCursorObject, CurrentCursor, "CurrentCursorClone", CurrentDegree)?.At(-128, 26);
        cloneSelectCursorObject = Place(cloneSelectCursorObject, SelectCursor, "SelectCursorClone", selectDegreeThumbnail?.DegreeId ?? 0);
    }

    /// <summary>
    /// Moves a cursor by destroying the former clone and making a new one on the title's thumbnail.
    /// Null when the shown list has no such title, as when the chosen id is 0 for no choice.
    /// </summary>
    SceneObject? Place(SceneObject? former, Func<SceneObject> template, string name, uint degreeId)
    {
        former?.DestroyNow();
        return shownList.GetThumbnail(degreeId) is { } thumbnail ? WidgetUtil.InstantiateTemplate(template, thumbnail, name) : null;
    }

    void OnClickInfoButton() => DegreeDetailDialog.Show(selectDegreeThumbnail!);

    /// <summary>
    /// The screen is left in the answer's callback, not at the tap.
    /// </summary>
    void OnClickDecideButton() => new SettingDegreeAPI(selectDegreeThumbnail!.DegreeId).Send(_ => ScreenManager.Instance.BackUIScreen());
}
