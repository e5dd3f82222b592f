/*
 * Lets the player pick cards with duplicates and exchange those duplicates for seals. The
 * selection lives in the list's entries, not in the screen, so each handler that changes it calls
 * updateExchangeState to bring the totals and the exchange button into line. The exchange button
 * opens a confirmation; its OK sends the request, and success runs initialize again, the same path
 * as on entering. Sorting reloads the list and then works out the select-all box anew.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Cards.DeckEditInventoryController;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Cards;

/// <summary>The cards that have duplicates. All duplicates of the chosen ones can be exchanged for seals; the card itself stays.</summary>
public sealed class ScreenLayerWaitingRoom : ScreenLayer, IMenuScreen, ICardListHost
{
    readonly DeckEditInventoryController deckEditInventory = DeckEditInventoryController.Template(1232, 478).Growing().At(-8, -33);
    readonly SituationSortManager sortManager = SituationSortManager.Template(showsFilter: true).At(-40, 0);
    readonly VaskUIButton exchangeButton = Button("ExchangeButton", Look.Primary, Word("waitingRoom_exchange"), 260);
    readonly Label selectedCardCountLabel = Label("Selected", Type.Row).ToTheRight().Within(200);
    readonly Label sealTotalLabel = Label("SealTotal", Type.Page.In(Palette.Pink)).ToTheRight().Within(130);
    readonly Label sealCount = Label("Seals", Type.Strong).ToTheRight().Within(96);
    readonly SceneObject emptyMemberMessage = EmptyNote("Empty", "sign_members", "waitingRoom_empty").At(0, -30);
    readonly Sprite checkBoxButtonIcon = Picture("Box", "icon_checkbox", 34, 34);

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.WaitingRoom, Template, "header_title_waitingRoom");

    /// <summary>Whether the player came from the exchange: its button then leads back, so that the two screens never pile up.</summary>
    static bool isToExchangeButtonBehaviourBackButton => ScreenManager.Instance.GetPrevScreenType() == MenuScreenType.Exchange;

    /// <summary>
    /// Changes the picture of the box and nothing else. The state can't be read back, so handlers
    /// work it out from the entries.
    /// </summary>
    bool isAllSelect { set => checkBoxButtonIcon.Image = Art.Image(value ? "icon_checkbox_select" : "icon_checkbox"); }

    static SceneObject Template()
    {
        var screen = new ScreenLayerWaitingRoom();
        screen.sortManager.RegisterCallbackOnClickSortButton(screen.onClickSortButton);
        var bar = Group("Bar",
            Plate("Plate", 1030, 60).At(-128, 0),
            Picture("Seal", "icon_seal", 38, 38).At(-604, 0),
            screen.sealCount.At(-576, 0),
            screen.sortManager,
            Button("ExchangeScreenButton", Look.Second, Word("header_subTitle_exchange"), 236, 54)
                .Calls(screen.OnClickExchangeScreenButton).At(524, 2));
        // The collider reaches from -24 to 176, so a tap on the text counts as well as one on the
        // box.
        var all = Group("SelectAll", screen.checkBoxButtonIcon, Label("Text", Type.Row, Word("waitingRoom_all")).ToTheRight().At(30, 0))
            .Add(new BoxCollider { Size = new(200, 56), Offset = new(76, 0) }).Put(new VaskUIButton { ClickSE = ClickSEType.Decide1 });
        var foot = Group("Foot",
            Plate("Plate", 1006, 64).At(-140, 0),
            all.Calls(screen.OnClickAllExchangeSelectButton).At(-602, 0),
            screen.selectedCardCountLabel.At(-70, 0),
            Picture("Arrow", "icon_font_triangle_pink", 20, 20).At(120, 0),
            Picture("Seal", "icon_seal", 40, 40).At(180, 0),
            screen.sealTotalLabel.At(210, 0),
            screen.exchangeButton.Calls(screen.OnClickExchangeButton).At(512, 2));
        var list = Group("List", Veil("Veil", 1286, 490).Grows().At(0, -33), screen.deckEditInventory, screen.emptyMemberMessage);
        return Group("WaitingRoom", list, bar.At(0, 254).KeepsTop(), foot.At(0, -322).KeepsBottom()).Add(screen);
    }

    /// <summary>
    /// A tap on a single card unticks the box, whatever is selected afterwards; only the select-all
    /// button and sorting can tick it.
    /// </summary>
    public void onClickThumbnail(CardThumbnail thumbnail)
    {
        isAllSelect = false;
        thumbnail.Select(isForceSelect: false);
        updateExchangeState();
    }

    /// <summary>
    /// A long press opens the card's details and leaves the selection alone.
    /// </summary>
    public void onLongPressThumbnail(CardThumbnail thumbnail) =>
        ScreenLayerSituationDetail.Open(thumbnail.SituationData!.UserSituation, SituationDetailViewMode.WaitingRoom);

    /// <summary>
    /// One unselected card is enough to select them all: with 5 of 8 selected the button selects 8,
    /// and with 8 of 8 it clears them. An empty list leaves the box unticked.
    /// </summary>
    public void OnClickAllExchangeSelectButton()
    {
        var shown = deckEditInventory.GetThumbnailList();
        var selects = shown.Exists(entry => !entry.IsSelected);
        shown.ForEach(entry => entry.IsSelected = selects);
        isAllSelect = selects;
        updateExchangeState();
    }

    public void OnClickExchangeButton() =>
        Dialogs.Show<SituationExchangeConfirmDialog>(onPressExchangeOkButton).Setup(deckEditInventory.GetSelectedThumbnailList());

    public void OnClickExchangeScreenButton()
    {
        // Going back instead of pushing keeps a player who moves to and fro from adding a screen
        // each time.
        if (isToExchangeButtonBehaviourBackButton)
            ScreenManager.Instance.BackUIScreen();
        else
            ScreenManager.Instance.PushUIScreen(MenuScreenType.Exchange, isWaitExitAnimation: false);
    }

    protected override void OnBoot()
    {
        // The background follows the same test as the exchange button.
        ScreenManager.Instance.ShowCoverBg(isToExchangeButtonBehaviourBackButton ? "normalBG" : "deckBG");
        screenBootDone();
    }

    protected override void OnInitComponent()
    {
        // Stays out of initialize, which also runs after each exchange, when the back button needs
        // no new set-up.
        ScreenManager.Instance.SetBackButtonEventToDefault();
        initialize();
    }

    protected override void OnExit() => deckEditInventory.DestroyScroll();

    /// <summary>
    /// Puts the whole screen into its starting state, on entering and after an exchange, when the
    /// duplicates and the seals have changed.
    /// </summary>
    void initialize()
    {
        sortManager.Init();
        // Loading is handed over as a callback, so that InitScroll decides when the list is
        // filled.
        StartRoutine(deckEditInventory.InitScroll(this, SituationInventoryViewMode.WaitingRoom, cellsPerRow: 8, visibleRows: 4,
            () => deckEditInventory.LoadSituationList(sortManager)));
        // Without user info the text is empty, not 0.
        sealCount.Text = $"{UserDataManager.Instance.UserInfo?.seal:N0}";
        // The count is taken without the sort manager, so a filter that hides every card doesn't
        // bring up this message.
        emptyMemberMessage.Active = SituationUtility.CountDuplicates() == 0;
        isAllSelect = false;
        updateExchangeState();
    }

    void onClickSortButton()
    {
        deckEditInventory.LoadSituationList(sortManager, updateExchangeState);
        // TrueForAll is true for an empty list and would tick the box with no cards shown, so an
        // empty list leaves the box as it was.
        if (deckEditInventory.GetThumbnailList() is { Count: > 0 } shown)
            isAllSelect = shown.TrueForAll(entry => entry.IsSelected);
    }

    /// <summary>
    /// Works everything out from the present selection, so it can be called at any time and as
    /// often as needed. With no cards to offer the exchange button is disabled, which keeps an
    /// empty selection from reaching the confirmation.
    /// </summary>
    void updateExchangeState()
    {
        var offer = SealOffer.For(deckEditInventory.GetSelectedThumbnailList());
        exchangeButton.Enabled = offer.Cards > 0;
        selectedCardCountLabel.Text = Word("band_waitingRoom_selectedCardLabel", offer.Cards);
        sealTotalLabel.Text = $"{offer.Seals:N0}";
    }

    void onPressExchangeOkButton()
    {
        // The selection is read again at this point, so it has to stay unchanged while the
        // confirmation is open. Each card goes with its full count: one with 4 duplicates sends a
        // quantity of 4.
        var duplicates = deckEditInventory.GetSelectedThumbnailList().Select(entry =>
            new UserSituationExchange { situationId = entry.UserSituation.situationId, quantity = entry.UserSituation.duplicateCount });
        var request = new PutUserSituationExchangeAPI(new() { entries = [.. duplicates] }).Send(_ => onFinishExchange());
        // Only status 409 gets its own message, after which the player stays on this screen with
        // the selection in place. Other statuses return null and so no message of this screen's.
        request.ErrorHandlingMessageChange = (http, _) => http.ResultInfo.StatusCode == 409
            ? new(Word("dialog_waitingRoomExchangeRefused_body"), AfterErrorDetectionType.Ok, AfterInterruptionType.Stay)
            : null;
    }

    void onFinishExchange()
    {
        // The screen is renewed before the message opens, so that the list behind the dialog is
        // already being rebuilt.
        initialize();
        Dialogs.Tell("dialog_waitingRoomExchangeDone_title", "dialog_waitingRoomExchangeDone_body");
    }
}

/// <summary>Gives duplicates away for seals.</summary>
public sealed class PutUserSituationExchangeAPI(UserSituationExchangeList request)
    : APICaller<UserSituationExchangeList, ExchangeUserSituation>(Method.PUT, request)
{
    protected override string Path => $"suite/user/{PlayerId}/situation";
}
