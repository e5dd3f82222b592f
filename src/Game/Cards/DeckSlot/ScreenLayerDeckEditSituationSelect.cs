/*
 * Lets the player pick a card for one deck slot, compares it with the card there now, and stores
 * the result. Open records the target and the screen to return to, after which OnInitComponent
 * fills the comparison and loads the list. A tap sets chosenId, from which the comparison, the
 * marks and the stored change all follow. The decide button has SlotChange work out the new deck,
 * which is then kept on the device or sent to the server. All ways out go through
 * backToSourceScreen, which hands the source screen the deck as it is stored at that moment.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Cards.DeckEditInventoryController;

namespace Lanelight.Cards;

/// <summary>Fills one slot of one deck: the player's cards beside the slot's card, which the chosen one is compared with.</summary>
public sealed partial class ScreenLayerDeckEditSituationSelect : ScreenLayer, ICardListHost
{
    const int CardsPerRow = 5, VisibleRows = 4;

    /// <summary>
    /// Open replaces this; the starting value stands for the empty leader slot of deck 1.
    /// </summary>
    DeckEditTargetData editTargetData = new(0, 1, "", GameDefine.DeckMemberType.Leader);
    /// <summary>
    /// Decides both the backdrop and where the back button leads.
    /// </summary>
    MenuScreenType sourceScreenType;
    /// <summary>
    /// One copy each of the selection and leader cursors serves all thumbnails, as only one entry
    /// at a time is selected or leads. OnExit destroys them.
    /// </summary>
    SceneObject? copiedSelectedCursor;
    SceneObject? copiedLeaderCursor;

    /// <summary>0 until a card is tapped. It outlasts a look at a card's details.</summary>
    uint chosenId;

    static ScreenManager Screens => ScreenManager.Instance;

    /// <summary>
    /// Looked up at each use, so it shows a change as soon as that is stored; null while the deck
    /// doesn't exist yet.
    /// </summary>
    UserDeck? Deck => DeckUtility.GetUserDeckData(editTargetData.DeckId);

    /// <summary>
    /// Opens it over the current screen. On the way back that screen is handed the deck, if it is an <see cref="IDeckScreen"/>.
    /// </summary>
    public static void Open(DeckEditTargetData target)
    {
        // Read before opening, since afterwards the current screen would be this one.
        var source = Screens.CurrentScreenType;
        Screens.Open<ScreenLayerDeckEditSituationSelect>(screen =>
            (screen.editTargetData, screen.sourceScreenType, screen.chosenId) = (target, source, 0));
    }

    /// <summary>Opens the details of the player's card on a thumbnail. Nothing happens while its picture isn't there.</summary>
    public static void OpenDetail(CardThumbnail thumbnail)
    {
        if (thumbnail.Texture.Texture != null && DeckUtility.GetUserSituationData(thumbnail.SituationId) is { } card)
            ScreenLayerSituationDetail.Open(card);
    }

    public void onClickThumbnail(CardThumbnail thumbnail)
    {
        // Set first, because both the comparison and the marks read it.
        chosenId = thumbnail.SituationId;
        setupSelectedSituationThumbnail();
        MarkEntries();
        CharaDecideButton.Enabled = true;
    }

    public void onLongPressThumbnail(CardThumbnail thumbnail) => OpenDetail(thumbnail);

    public void OnClickOKButton() => updateDeckUserSituation();

    protected override void OnInitComponent()
    {
        // Other source screens get no backdrop from here.
        if (sourceScreenType is MenuScreenType.SoloLiveDeckSelect or MenuScreenType.VisualDeckEditFront)
            Screens.ShowCoverBg(sourceScreenType == MenuScreenType.SoloLiveDeckSelect ? "normalBG" : "deckBG");
        Screens.SetHeaderBackButtonEvent(backToSourceScreen);
        // The slot's card goes first: it sets the values that the chosen card is compared with and
        // resets the right column to dashes, which would wipe out the chosen card's values.
        setupEditTargetThumbnail();
        setupSelectedSituationThumbnail();
        CharaDecideButton.Enabled = false;
        SortManager.Init();
        // The cursors need the scroll's thumbnails and the list's marks need the cursors, so both
        // steps wait until the scroll is ready.
        StartRoutine(DeckEditInventory.InitScroll(this, SituationInventoryViewMode.Default, CardsPerRow, VisibleRows, () =>
        {
            AddCursors();
            DeckEditInventory.LoadSituationList(SortManager, MarkEntries);
        }));
    }

    protected override void OnExiting() => Screens.SetBackButtonEventToDefault();

    protected override void OnExit()
    {
        copiedSelectedCursor?.Destroy();
        copiedLeaderCursor?.Destroy();
        DeckEditInventory.DestroyScroll();
    }

    void AddCursors()
    {
        copiedSelectedCursor = WidgetUtil.InstantiateTemplate(SelectCursor, Object, "SelectCursor").Sized(CURSOR_SCALE).Hidden();
        copiedLeaderCursor = WidgetUtil.InstantiateTemplate(LeaderCursor, Object, "LeaderCursor").Sized(CURSOR_SCALE).Hidden();
        foreach (var thumbnail in DeckEditInventory.GetThumbnailViewList())
        {
            thumbnail.SetupSelectionCursor(copiedSelectedCursor, LOWER_CURSOR_POS);
            thumbnail.SetupLeaderCursor(copiedLeaderCursor, UPPER_CURSOR_POS);
            // Takes the method itself, so each thumbnail can have its own tag: up to four members
            // besides the leader may be in view.
            thumbnail.SetupUsedCursor(UsedCursor, UPPER_CURSOR_POS, CURSOR_SCALE);
        }
    }

    /// <summary>Marks the leader, the other members, and the chosen card, or until there is one the slot's card.</summary>
    void MarkEntries()
    {
        // A deck that doesn't exist yet is read as a blank one, so no entry counts as a member.
        var (deck, selectedId) = (Deck ?? new(), chosenId != 0 ? chosenId : editTargetData.SituationId);
        foreach (var entry in DeckEditInventory.GetThumbnailList())
        {
            var id = entry.UserSituation.situationId;
            entry.IsLeader = id == deck.leader;
            // The leader is left out, as its tag and the in-deck tag share the same place.
            entry.IsUsed = !entry.IsLeader && DeckUtility.IsExistSituationInDeck(deck, id);
            // Select takes no value, so it is called only on entries whose mark is wrong: the one
            // that loses the selection and the one that gains it.
            if (entry.IsSelected != (id == selectedId))
                entry.Select();
        }
    }

    void setupEditTargetThumbnail()
    {
        ShowCard(EditTargetThumbnail, EditTargetName, editTargetData.SituationId, "deck_slot_empty");
        var (performance, technique, visual) = DeckEditSituationParameterDiffController.ValuesOf(editTargetData.SituationId);
        ParameterDiffController.SetupSituationParameterLabel(performance, technique, visual);
        ParameterDiffController.SetActiveLeaderIcon(editTargetData.MemberType == GameDefine.DeckMemberType.Leader);
    }

    void setupSelectedSituationThumbnail()
    {
        ShowCard(SelectedSituationThumbnail, SelectedName, chosenId, "deck_slot_tapACard");
        // With nothing chosen the right column keeps its dashes.
        if (chosenId != 0)
            ParameterDiffController.SetSituationInfo(chosenId);
    }

    static void ShowCard(CardThumbnail thumbnail, Label name, uint situationId, Phrase ifNone)
    {
        // The name comes from master data and the rest from the player's own card, so a card that
        // isn't owned still gets its name above a blank thumbnail.
        var member = MemberOf(situationId);
        (name.Text, name.Color) = member == null ? (ifNone.Text, Palette.Ink3) : (member.firstName ?? "", Palette.Ink);
        if (member == null || DeckUtility.GetUserSituationData(situationId) is not { } card)
        {
            // The thumbnail may still hold the card shown before; without its collider the blank
            // one can't be tapped.
            thumbnail.ResetThumbnail();
            thumbnail.DisableCollider();
            return;
        }
        thumbnail.Setup(situationId, member.characterId, card.illust, OpenDetail, OpenDetail);
        thumbnail.SetCardInfo(situationId, card.trainingStatus);
        thumbnail.SetLevel(card.level);
        thumbnail.LoadThumbnail();
        thumbnail.EnableCollider();
    }

    /// <summary>The server takes no main deck with an empty slot: until it is whole again, it is kept on the device.</summary>
    void updateDeckUserSituation()
    {
        // The slot already holds this card, so there is nothing to store and the screen just
        // closes.
        if (DeckUtility.GetDeckMemberSituationId(Deck ?? new(), editTargetData.MemberType) == chosenId)
        {
            backToSourceScreen();
            return;
        }
        // With 11 as leader and 12 as first member, choosing 12 for the leader gives 12 and 11.
        // Choosing 21, another card of 12's character, gives 21 and an empty first slot, and sets
        // EmptiesAnotherSlot.
        var change = SlotChange.Of(editTargetData, chosenId);
        var request = EditUserDeckAPI.RequestFor(change.Deck, change.Deck.deckName);
        // Tested before the same-character question, so a main deck left with a gap is kept on the
        // device without asking. Other decks go to the server even with gaps, but ask first if the
        // change empties a slot.
        if (editTargetData.DeckId == DeckUtility.GetMainUserDeck()?.deckId
            && !EditUserDeckAPI.IsExistAllMemberInEditUserDeckAPIRequest(request))
        {
            UserDataManager.Instance.UpdateUserDeck(change.Deck);
            backToSourceScreen();
        }
        else if (change.EmptiesAnotherSlot && MemberOf(chosenId) is { } member)
            Dialogs.Ask("dialog_deckEditSameCharacterTitle",
                Phrase.Of("dialog_deckEditSameCharacterWarning", member.lastName, member.firstName),
                () => executeChangeCharacter(request));
        else
            executeChangeCharacter(request);
    }

    /// <summary>
    /// Going back is left to the save's callback, because backToSourceScreen reads the stored deck
    /// again to hand it over.
    /// </summary>
    void executeChangeCharacter(EditUserDeckRequest request) =>
        new EditUserDeckAPI(request, editTargetData.DeckId).Save(backToSourceScreen);

    void backToSourceScreen()
    {
        // The source gets the deck before the screen changes, so that it can open on it. A source
        // that isn't instantiated or doesn't take decks is simply returned to.
        if (Screens.IsInstantiatedScreen(sourceScreenType)
            && Screens.GetLayerComponent<ScreenLayer>(sourceScreenType) is IDeckScreen source)
            source.Setup(editTargetData.DeckId, Deck);
        Screens.BackUIScreen();
    }

    /// <summary>
    /// Works for cards the player doesn't own; null when the card or its character has no master
    /// data.
    /// </summary>
    static MasterCharacterInfo? MemberOf(uint situationId) =>
        DeckUtility.GetMasterSituationData(situationId) is { } card
            ? MasterDataManager.Instance.GetMasterCharacterInfo(card.characterId)
            : null;
}
