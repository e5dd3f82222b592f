/*
 * Shows one deck at a time, as figures on a stage and as thumbnails in a viewer, and sends a tap
 * on either to the screen that fills a slot. The viewer reports a selection, deletion or
 * recommendation through callbacks set in Template, and each of them ends in loadDeckSDCharacters.
 * That method fills or empties the stage slot by slot, then starts a routine that reveals the
 * figures once loading is over. The selected deck's id is kept between visits, and Setup can
 * replace it before the screen is initialised. Header buttons and the back action depend on
 * whether the main deck is complete, whichever deck is on show.
 */
using System.Collections;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>
/// The deck editor: the selected deck's members on a stage above its viewer. It can't be left while the main deck lacks a member.
/// </summary>
public sealed class ScreenLayerVisualDeckEditFront : ScreenLayer, IMenuScreen, IDeckScreen
{
    /// <summary>
    /// 0 means that no deck has been chosen yet; OnInitComponent then puts a real id here.
    /// </summary>
    uint currentSelectedDeckId;
    /// <summary>
    /// The wait for the latest load, kept so that a newer load can stop it.
    /// </summary>
    Routine? waitingForCharacters;

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.VisualDeckEditFront, Template, "deck_title");

    public required DeckEditSDCharaController SDCharaController { get; init; }

    public required DeckEditViewer DeckEditViewer { get; init; }

    static ScreenManager Screens => ScreenManager.Instance;

    /// <summary>
    /// Worked out at each use, since edits on this screen can complete the main deck.
    /// </summary>
    static bool isEnoughMainDeckMember => DeckUtility.IsComplete(DeckUtility.GetMainUserDeck());

    /// <summary>Without this call a visit shows the deck that was selected last, and the first visit the main deck.</summary>
    public void Setup(uint deckId, UserDeck? editDeck) => currentSelectedDeckId = deckId;

    static SceneObject Template()
    {
        var screen = new ScreenLayerVisualDeckEditFront
        {
            SDCharaController = DeckEditSDCharaController.Template(DeckEditViewer.MemberStep).At(0, 42),
            DeckEditViewer = DeckEditViewer.Template(),
        };
        var viewer = screen.DeckEditViewer;
        viewer.RegisterOnClickDeckSelectCallback(screen.onClickDeckSelectButton);
        // After a deletion there is no deck to show, so null clears the stage.
        viewer.RegisterOnFinishDeleteDeckCallback(() => screen.loadDeckSDCharacters(null));
        // The first handler gets the deck before and after, so it reloads just the slots that
        // differ; the second gets one deck and loads all its filled slots.
        viewer.RegisterOnFinishRecommendEditCallback(screen.updateExistingDeckSDCharacters, deck => screen.loadDeckSDCharacters(deck));
        return Group("VisualDeckEditFront", screen.SDCharaController, viewer).Add(screen);
    }

    protected override void OnBoot()
    {
        Screens.ShowCoverBg("deckBG");
        screenBootDone();
    }

    protected override void OnInitComponent()
    {
        Screens.SetHeaderBackButtonEvent(onClickBackButton);
        // Runs before the deck is looked up, so the first visit opens the main deck, or id 1 if
        // there is none. An id given by Setup or left from an earlier visit is kept.
        if (currentSelectedDeckId == 0)
            currentSelectedDeckId = DeckUtility.GetMainUserDeck()?.deckId ?? 1;
        var deck = DeckUtility.GetUserDeckData(currentSelectedDeckId);
        DeckEditViewer.Init(currentSelectedDeckId, deck, onClickDeckMemberThumbnail, ScreenLayerDeckEditSituationSelect.OpenDetail);
        loadDeckSDCharacters(deck);
        setupHeaderButtons();
    }

    /// <summary>Before the next screen's set-up, which may give the back button an action of its own.</summary>
    protected override void OnExiting()
    {
        Screens.SetBackButtonEventToDefault();
        // The main deck may have been mended by choosing another one.
        setupHeaderButtons();
    }

    protected override void OnExit()
    {
        SDCharaController.DestorySDCharacters();
        DeckEditViewer.DestoryDeckSelectButton();
        DeckEditViewer.StopStoryEventEffect();
    }

    /// <summary>
    /// Must run again after anything that may complete or change the main deck, as the buttons
    /// don't follow it by themselves.
    /// </summary>
    static void setupHeaderButtons()
    {
        if (isEnoughMainDeckMember)
        {
            Screens.EnableHeaderButton();
            return;
        }
        // The back button is enabled again after the header is disabled, so that a tap still
        // reaches onClickBackButton, which explains why the player can't leave.
        Screens.DisableHeaderButton();
        Screens.GetLayerComponent<ScreenLayerHeader>(MenuScreenType.Header)?.EnableBackButton();
    }

    static void onClickBackButton()
    {
        // Checked at the tap, so a main deck that has been completed since the screen opened lets
        // the player out.
        if (isEnoughMainDeckMember)
            Screens.BackUIScreen();
        else
            Dialogs.Tell("bandEdit_editError_title", "bandEdit_memberShortageError_contents");
    }

    void onClickDeckSelectButton(int buttonIndex, uint deckId)
    {
        // Remembered here so that coming back from another screen shows this deck again.
        currentSelectedDeckId = deckId;
        DeckEditViewer.LoadStoryEventPointBanner();
        loadDeckSDCharacters(DeckEditViewer.SelectedDeck);
    }

    void onClickDeckMemberThumbnail(CardThumbnail thumbnail) =>
        pushScreenToSituationSelect(thumbnail.SituationId, DeckEditViewer.GetThumbnailMemberType(thumbnail));

    void onClickDeckEditSDCharacter(DeckEditSDChara character) => pushScreenToSituationSelect(character.SituationId, character.MemberType);

    /// <summary>
    /// The viewer's deck name goes along because a deck that doesn't exist yet takes its name from
    /// this target.
    /// </summary>
    void pushScreenToSituationSelect(uint editSituationId, DeckMemberType editMemberType) =>
        ScreenLayerDeckEditSituationSelect.Open(new(editSituationId, DeckEditViewer.SelectedDeckId, DeckEditViewer.DeckName,
            editMemberType));

    void updateExistingDeckSDCharacters(UserDeck before, UserDeck after)
    {
        // The earlier deck is passed as the one on stage, so members who keep their slots aren't
        // loaded again.
        loadDeckSDCharacters(after, before);
        setupHeaderButtons();
    }

    /// <summary>No deck empties the stage.</summary>
    /// <param name="shown">The deck that stands there: those who keep their places stay.</param>
    void loadDeckSDCharacters(UserDeck? deck, UserDeck? shown = null)
    {
        // With 11, 12, 13 on stage and 11, 15, 13 wanted, only the second slot is loaded. A slot
        // whose card the player doesn't own is emptied, which covers id 0 as well.
        foreach (var slot in DeckUtility.StageOrder)
        {
            var id = DeckUtility.GetDeckMemberSituationId(deck ?? new(), slot);
            if (DeckUtility.GetUserSituationData(id) == null)
                SDCharaController.SetupSDCharacterToEmpty(slot);
            else if (shown == null || DeckUtility.GetDeckMemberSituationId(shown, slot) != id)
                SDCharaController.LoadCharacter(id, slot, onClickDeckEditSDCharacter);
        }
        // An earlier wait would otherwise also finish, and show and animate the figures a second
        // time.
        waitingForCharacters?.Stop();
        waitingForCharacters = StartRoutine(waitAllSDCharaLoadCompleted());
    }

    IEnumerator waitAllSDCharaLoadCompleted()
    {
        // Showing waits for the slowest figure, so that they all appear and wave together.
        yield return SDCharaController.WaitAllLoadCompleted();
        SDCharaController.ShowCharacters();
        SDCharaController.PlayAnimationAllSDCharacter(DeckEditSDChara.Wave);
    }
}
