/*
 * Runs the costume screen from boot to exit. OnBoot provides the viewer, OnInitComponent fills the
 * wardrobe, the names and the profile for characterId, and the model appears once the start
 * animation is over. A click on an unlocked row moves selectCell and reloads the model, but sends
 * nothing; KeepChoice compares selectCell with startSelectedCell and sends the difference on exit.
 * Setup has to run before OnInitComponent, which reads the id. Lines are spoken at once or after a
 * delay by waitSerifRoutine, which is stopped before another line takes its place.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;
using ViewerState = Lanelight.Cards.CharacterCostumeViewer.State;

namespace Lanelight.Cards;

/// <summary>
/// One member, who tries costumes on and talks, beside their wardrobe and their profile. The choice is sent when the player
/// leaves.
/// </summary>
public sealed class ScreenLayerCostumeSelect : ScreenLayer, IMenuScreen
{
    const float outScreenPositionX = 1000, ListHeight = 580, RowHeight = CostumeCell.Height + 8, SerifDelay = 3;

    /// <summary>
    /// A row takes 136 + 8 = 144, so the first one is centred at (580 - 144) / 2 = 218, and its
    /// upper edge, 218 + 72 = 290, meets the top of the list.
    /// </summary>
    readonly Grid grid = Group("Grid").At(0, (ListHeight - RowHeight) / 2)
        .Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = RowHeight });

    /// <summary>So much lower than in other menus a member stands here, so that the name doesn't cover tall hair.</summary>
    const float NameRoom = 70;

    readonly Label characterName = Label("Name", Type.Page.Sized(28)).ToTheRight().Within(260).At(86, 9);
    readonly Label characterRuby = Label("Ruby", Type.Caption.Sized(14)).ToTheRight().Within(260).At(86, -16);
    readonly TabController tabController =
        Tabs("Tabs", CostumeCell.Width, Word("costume_tab_costumes"), Word("costume_tab_profile")).At(0, 306);
    readonly CharacterProfileController profileDetail = CharacterProfileController.Template().At(0, -28);
    readonly SceneObject rightContent = Group("Right"), topContent = Group("Top");
    ScrollView gridPanel = null!;
    CharacterCostumeViewer charaViewer = null!;
    CostumeCell? startSelectedCell;
    CostumeCell? selectCell;
    Routine? waitSerifRoutine;
    uint characterId = 1;

    public static ScreenLayerData Record { get; } = new(MenuScreenType.CostumeSelect, DisplayLayerType.Layer_UI, Template)
    {
        StartAnimationType = ScreenInAnimType.AlphaIn,
        ExitAnimationType = ScreenOutAnimType.AlphaOut,
        DisplayHeaderBackButton = HeaderBackButtonDisplay.Show,
        DisplayHeaderScreenName = HeaderScreenNameDisplay.Hide,
    };

    static ScreenLayerHeader? Header => ScreenManager.Instance.GetLayerComponent<ScreenLayerHeader>(MenuScreenType.Header);

    static SceneObject Template()
    {
        var screen = new ScreenLayerCostumeSelect();
        screen.gridPanel = ScrollArea("Costumes", CostumeCell.Width, ListHeight, screen.grid).Grows();
        screen.tabController.OnActiveTab = tab => screen.ShowPage(tab.TabIndex);
        screen.rightContent.AddChild(Group("Panel",
            Plate("Plate", 684, 704).Grows(),
            screen.tabController.KeepsTop(),
            screen.gridPanel.Object.Parent!.At(0, -28),
            screen.profileDetail.KeepsTop()).At(301, 0));

        var plate = Picture("Plate", "plate_page", 380, 58).At(190, 0);
        screen.topContent.AddChild(Group("Bar", plate, screen.characterName, screen.characterRuby).At(0, -47))
            .Add(new CameraAnchor { Horizonal = CameraAnchor.SideHorizonal.Left, Vertical = CameraAnchor.SideVertical.Top });
        // The empty Member group has to stay the first child, since OnBoot puts the viewer into
        // Children[0].
        return Group("CostumeSelect", Group("Member"), screen.rightContent, screen.topContent).Add(screen);
    }

    /// <summary>Call it right after the push.</summary>
    public void Setup(uint characterId) => this.characterId = characterId;

    protected override void OnBoot()
    {
        ScreenManager.Instance.ShowCoverBg("costumeBG");
        if (!charaViewer.Exists())
        {
            charaViewer = CharacterCostumeViewer.InstantiateViewer(Object.Children[0]);
            charaViewer.modelLayer.Y = -NameRoom;
        }
        screenBootDone();
    }

    protected override void OnInitComponent()
    {
        ScreenManager.Instance.SetHeaderBackButtonEvent(onClickBackButton);
        Header?.HideMainInfo();
        Header?.HideMenuButton();
        charaViewer.InitializeProfile(characterId, CharacterCostumeViewer.Side.Left);
        (charaViewer.OnClickCharacter, charaViewer.ShowFadeTime) = (onClickCharacter, Content.VaskDeformModel.FADE_OPACITY_TIME);

        tabController.Init(0);
        ShowPage(0);
        loadCostumeData();
        var character = MasterDataManager.Instance.GetMasterCharacterInfo(characterId);
        (characterName.Text, characterRuby.Text) = (character?.characterName ?? "", character?.ruby ?? "");
        profileDetail.Setup(characterId);
        SetPlatesLayer(MenuFrame.ModelUpper);
    }

    protected override void OnScreenStart() => SlideContainer(1, 0);

    protected override void OnFinishStartAnimation() => charaViewer.ShowModel(charaViewer.Talk);

    protected override void OnExiting()
    {
        KeepChoice();
        SlideContainer(0, 1);
        Header?.ShowMainInfo();
        Header?.ShowMenuButton();
        Header?.ShowScreenName();
        waitSerifRoutine?.Stop();
        charaViewer.Exit();
    }

    protected override void OnExit()
    {
        charaViewer.Exited();
        SetPlatesLayer(RenderLayer.UI);
        (startSelectedCell, selectCell) = (null, null);
        // loadCostumeData appends to the grid, so rows left over from this visit would be listed
        // again beside the new ones.
        grid.Object.DestroyChildrenNow();
    }

    protected internal override void KeepChoice()
    {
        // Going back to the first row after trying others counts as no change. Both are null
        // before the list is built and after OnExit; then too nothing is sent, so selectCell can't
        // be null below.
        if (selectCell == startSelectedCell)
            return;
        IAPICaller<EmptyRequest, SuiteUserCharacter> request = selectCell!.Type == CostumeCell.ContentType.Costume
            ? new PutUserCharacterAPI(characterId, selectCell.Master!.costumeId)
            : new DeleteUserCharacterAPI(characterId);
        VaskAPIExecutor.Instance.Execute(request, afterInterruptionType: AfterInterruptionType.Restart);
    }

    /// <summary>The default first, then what the player owns, then what is still locked. What isn't published yet isn't listed.</summary>
    void loadCostumeData()
    {
        var (master, user) = (MasterDataManager.Instance, UserDataManager.Instance);
        bool IsLocked(MasterCostume costume) => user.CostumeMap?.IsExist(costume.costumeId) != true;
        // false sorts before true, so an owned costume with seq 9 comes before a locked one with
        // seq 2; seq decides only within the two groups. Without a costume map, every costume
        // counts as locked.
        var costumes = (master.GetMasterCostumeMap()?.entries?.Values.AsEnumerable() ?? [])
            .Where(costume => costume.characterId == characterId && costume.publishedAt <= master.GetCurrentServerTime())
            .OrderBy(IsLocked).ThenBy(costume => costume.seq);

        selectCell = NewCell("default");
        selectCell.SetupDefault(CostumeUtility.GetDefaultCostume(characterId, includeMainDeck: true), onClickCostumeCell);
        foreach (var costume in costumes)
        {
            var cell = NewCell($"costume{costume.costumeId}");
            cell.SetupCostume(costume.costumeId, IsLocked(costume), onClickCostumeCell);
            // A locked costume is not preselected, even if the player's record names it; the
            // default row then stays chosen.
            if (!cell.IsLock && user.Character?.Get(characterId)?.costumeId == costume.costumeId)
                selectCell = cell;
        }
        (startSelectedCell = selectCell).Select();
        grid.Reposition();
        gridPanel.ResetPosition();
    }

    CostumeCell NewCell(string name) =>
        WidgetUtil.InstantiateTemplate(CostumeCell.Template, grid, name).Add(new DragToScroll { View = gridPanel }).Get<CostumeCell>()!;

    void onClickCostumeCell(CostumeCell cell)
    {
        // While a model is on its way the click is dropped whole, so that the chosen row and the
        // model can't drift apart.
        if (charaViewer.CurrentState is ViewerState.Downloading or ViewerState.Loading)
            return;
        if (cell.IsLock)
        {
            ShowHowToGet(cell);
            return;
        }
        selectCell?.Release();
        (selectCell = cell).Select();
        // The default row has a Master too, so choosing it shows what the member would then wear.
        // Where that is null, the model stays as it is.
        reloadCostume(cell.Master?.assetBundleName);
    }

    static void ShowHowToGet(CostumeCell cell)
    {
        // Works on a copy, so that the row keeps its thumbnail; white undoes the dark tint that
        // SetupCostume gave it. Only costume rows are ever locked, so Thumbnail and Master are
        // expected to be there.
        var copy = cell.Thumbnail!.Object.Copy().Sized(1);
        copy.Get<Image>()!.Color = Color.White;
        Dialogs.Show<UnlockConditionDialog>(title: new Phrase(cell.Master!.description ?? "")).Setup(copy, cell.Master.howToGet ?? "");
    }

    void reloadCostume(string? key)
    {
        // The default and the costume it stands for share a key, so a step from one to the other
        // needs no reload.
        if (key == null || key == charaViewer.CurrentLoadingLookResourceKey)
            return;
        // The waiting line and the open window belong to the old model, so both go before the
        // reload. The new model appears without a fade, and its line is scheduled only from
        // ShowModel's callback.
        waitSerifRoutine?.Stop();
        charaViewer.ShowFadeTime = 0;
        charaViewer.CloseTalkWindow();
        charaViewer.ReloadModel(key);
        charaViewer.ShowModel(() => waitSerifRoutine = StartRoutine(TalkSoon()));
    }

    IEnumerator TalkSoon()
    {
        yield return Wait.Seconds(SerifDelay);
        charaViewer.Talk();
    }

    void onClickCharacter()
    {
        // Drops a line still waiting after a change of costume, which would otherwise start a
        // second talk soon after this one.
        waitSerifRoutine?.Stop();
        charaViewer.Talk();
    }

    void onClickBackButton()
    {
        if (charaViewer.LetsGo)
            ScreenManager.Instance.BackUIScreen();
    }

    void ShowPage(int tabIndex) => (gridPanel.Object.Parent!.Active, profileDetail.Object.Active) = (tabIndex == 0, tabIndex == 1);

    /// <summary>Like the header, the plates lie in front of the member while there is one.</summary>
    void SetPlatesLayer(RenderLayer layer)
    {
        rightContent.SetLayerBelow(layer);
        topContent.SetLayerBelow(layer);
    }

    /// <summary>
    /// The arguments count in steps of outScreenPositionX: 1 to 0 brings the right side in from x =
    /// 1000, and 0 to 1 takes it out again. The start is set at once, so that the group isn't seen
    /// at its old place first.
    /// </summary>
    void SlideContainer(float from, float to)
    {
        rightContent.At(outScreenPositionX * from, 0).Jump();
        rightContent.Animate(from, to, 0.2f, value => rightContent.X = outScreenPositionX * value).Named("MoveContainer");
    }
}
