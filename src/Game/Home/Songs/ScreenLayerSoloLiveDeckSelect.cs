/*
 * Shows the song from RhythmGameStartData above the player's decks and lets one be picked for the
 * live. The opener calls Setup with a deck before OnInitComponent runs; a return without Setup
 * shows the deck selected last. OnInitComponent fills the viewer, follows the player's selection
 * and, in the tutorial, closes all but the way forward. OnExit clears what Setup gave but keeps
 * the selected id. The start button leads into the other part of the class, which saves the deck
 * and loads the play.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Events;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Home;

/// <summary>Shows the chosen song with the deck that is to play it, and starts the live.</summary>
public sealed partial class ScreenLayerSoloLiveDeckSelect : ScreenLayer, IMenuScreen, IDeckScreen
{
    readonly SongBackdrop backdrop = SongBackdrop.Template();
    readonly SongPlate songPlate = SongPlate.Template();
    readonly DeckSelectViewer deckSelectViewer = DeckSelectViewer.Template().Get<DeckSelectViewer>()!;
    readonly VaskUIButton btnOK = Button("Start", Look.Primary, Word("soloDeckSelect_start"), 334, 72);
    readonly TemplateInstantiator lbSettingButtonInstantiator =
        new() { Template = LBSettingButton.Template, ObjectNameOnHierarchy = nameof(LBSettingButton) };
    readonly LBUseBadge lbUseBadge = LBUseBadge.Template().Get<LBUseBadge>()!;

    /// <summary>What the next visit shows first; without them it shows the deck that was selected last.</summary>
    uint initDeckId;
    /// <summary>
    /// May be null together with a valid id, as when the player has no main deck.
    /// </summary>
    UserDeck? currentDeck;

    /// <summary>
    /// Kept when the screen is left, unlike the two above, so that coming back from editing a card
    /// finds the same deck.
    /// </summary>
    uint currentSelectedDeckId;
    /// <summary>
    /// Held so that OnExiting can close a dialog that is still open.
    /// </summary>
    HiSpeedSettingDialog? hiSpeedSettingDialog;

    public static ScreenLayerData Record { get; } =
        ScreenLayerData.Page(MenuScreenType.SoloLiveDeckSelect, Template, "header_title_soloDeckSelect");

    static ScreenManager Screens => ScreenManager.Instance;

    static RhythmGameStartData StartData => RhythmGameStartData.Instance;

    static SceneObject Template()
    {
        var screen = new ScreenLayerSoloLiveDeckSelect();
        var cancel = Button("Cancel", Look.Quiet, Word("dialog_button_cancel"), 200, 54).Sounds(ClickSEType.Cancel);
        var buttons = Group("Buttons",
            cancel.Calls(OnClickCancel).At(-527, 0),
            Button("Settings", Look.Quiet, Word("soloDeckSelect_settings"), 236, 54).Calls(OnClickLiveSetting).At(-93, 0),
            Group("Boost").Add(screen.lbSettingButtonInstantiator).At(159, 0),
            screen.lbUseBadge.At(244, 32),
            screen.btnOK.Calls(screen.OnClickLiveStart).At(460, 0));
        var root = Group("Root",
            screen.backdrop,
            screen.songPlate,
            screen.deckSelectViewer.At(0, 12),
            buttons.At(0, -316).KeepsBottom());
        return Group("SoloLiveDeckSelect", root).Add(new Panel()).Add(screen);
    }

    /// <summary>
    /// Has to be called before OnInitComponent to have an effect, since the values are read only
    /// there.
    /// </summary>
    public void Setup(uint deckId, UserDeck? editDeck) => (initDeckId, currentDeck) = (deckId, editDeck);

    public static void OnClickCancel() => Screens.BackUIScreen(isWaitExitAnimation: true);

    public static void OnClickLiveSetting()
    {
        TutorialLive.RemoveArrow();
        Dialogs.Show<RhythmGameSettingDialog>();
    }

    protected override void OnInitComponent()
    {
        // Both must be empty for the fallback. Setup(1, null) still opens deck 1, while after
        // OnExit, with deck 3 selected last, deck 3 is looked up again.
        if (initDeckId == 0 && currentDeck == null)
            Setup(currentSelectedDeckId, DeckUtility.GetUserDeckData(currentSelectedDeckId));
        // The callback below reports only later selections, so the first deck has to be noted
        // here.
        currentSelectedDeckId = initDeckId;
        Screens.SetBackButtonEventToDefault();
        ShowSong();
        deckSelectViewer.Init(initDeckId, currentDeck, onClickThumbnail, onLongPressThumbnail);
        // Only the id is noted. The start steps ask the viewer itself for the selected deck.
        deckSelectViewer.RegisterOnClickDeckSelectCallback((_, deckId) => currentSelectedDeckId = deckId);
        TutorialLive.SetUpHeaderButtons();
        if (TutorialLive.IsRunning)
        {
            // The other decks are empty, and the tutorial has no way to fill them.
            foreach (var collider in deckSelectViewer.Object.GetAllBelow<BoxCollider>())
                collider.Enabled = false;
            // Buttons within a card thumbnail stay enabled, but their two handlers do nothing
            // during the tutorial.
            foreach (var button in deckSelectViewer.Object.GetAllBelow<VaskUIButton>())
                if (button.Object.GetAbove<CardThumbnail>() == null)
                    button.Enabled = false;
            deckSelectViewer.DeckSelector.NextDeckSelectButton.SetShown(false);
            // The arrow follows the start button, which lies outside the viewer and so isn't
            // touched by the loops above.
            TutorialManager.Instance.ShowUIHighlightArrow(btnOK.Object.WorldPosition, null, 0, 0, 0, 80)
                .Follow(btnOK).SetArrowDepth(0);
            TutorialLive.Pass("confirm");
        }
        StartRoutine(LBUseBadge.ExecProcess(lbSettingButtonInstantiator, lbUseBadge));
    }

    protected override void OnExiting()
    {
        TutorialLive.RemoveArrow();
        // The player may have closed the dialog already, or never opened it; Exists covers both.
        if (hiSpeedSettingDialog.Exists())
            hiSpeedSettingDialog.Close();
    }

    protected override void OnExit()
    {
        deckSelectViewer.DestoryDeckSelectButton();
        deckSelectViewer.DestroyScoreGaugeRank();
        // Without this the next return would show the deck that the opener once gave, not the one
        // selected since.
        Setup(0, null);
    }

    void ShowSong()
    {
        var song = MasterMusicUtil.GetMusicData(StartData.MusicId);
        // Called even without a song, since the backdrop then takes its default colours; the plate
        // needs a song and is left as it was.
        backdrop.Show(song);
        if (song != null)
            songPlate.Show(song, MusicUtility.ConvertStringToDifficulty(StartData.Difficulty));
    }

    void onClickThumbnail(CardThumbnail thumbnail)
    {
        // Outside the tutorial a tap opens the choice of another card for this place, with the
        // deck and the member's type passed along.
        if (!TutorialLive.IsRunning)
            ScreenLayerDeckEditSituationSelect.Open(new(thumbnail.SituationId, deckSelectViewer.SelectedDeckId, deckSelectViewer.DeckName,
                deckSelectViewer.GetThumbnailMemberType(thumbnail)));
    }

    static void onLongPressThumbnail(CardThumbnail thumbnail)
    {
        // A long press shows the card's details and needs no deck, which is why this handler can
        // be static.
        if (!TutorialLive.IsRunning)
            ScreenLayerDeckEditSituationSelect.OpenDetail(thumbnail);
    }
}
