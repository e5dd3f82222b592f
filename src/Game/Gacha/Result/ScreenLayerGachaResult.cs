/*
 * Shows what a spin brought and offers to repeat it. On entry InitComponent sets up music, the
 * back button and the retry button, then hands newly drawn cards to initialize, which replaces the
 * old thumbnails, starts their turning and queues dialogs for new costumes. The drawn cards and
 * the last spin are static state of GachaExecutor, which this screen reads. The thumbnails and the
 * auras behind them lie in separate groups that must share one position.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Gacha;

/// <summary>The cards of the last spin side by side, and the button to spin again.</summary>
public sealed class ScreenLayerGachaResult : ScreenLayer, IMenuScreen
{
    const int CardsPerRow = 5;

    /// <summary>Seconds from the turning of one card to that of the next, and before the first new costume is shown.</summary>
    const float TurnStep = 0.04f, CostumeDelay = 0.5f;

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.GachaResult, Template, "gacha_title");

    readonly GachaExecutor executor = new();
    readonly SceneObject table = Group("Table").At(0, 18);
    /// <summary>
    /// Comes before the grid among the table's children so that the rays lie behind the cards.
    /// </summary>
    readonly SceneObject auras = Group("Auras");
    readonly Grid thumbGrid = Group("Grid").Put(new Grid { CellWidth = 224, CellHeight = 262, CellsPerLine = CardsPerRow });
    readonly GachaSpinButton retryButton = GachaSpinButton.Template("RetryButton").At(243, -316).KeepsBottom();
    readonly SceneObject duplicateMessageObj =
        Picture("Duplicates", "pill", 540, 52).Tinted(Palette.Paper.WithAlpha(0.9f)).At(-357, -316).KeepsBottom();

    public void InitComponent()
    {
        SoundManager.Instance.PlayBGM("18_Gacha_Page", 0.25f, 0);
        // Leads back to the gacha's top page while this screen is open; OnExiting restores the
        // default, so the two calls belong together.
        ScreenManager.Instance.SetHeaderBackButtonEvent(OnChangeScreenGachaTop);
        SetUpRetryButton();
        // Back from a card's details there are no new cards, and the old ones stay.
        if (GachaExecutor.DrawnCards is { } drawn)
            initialize(drawn.entries ?? []);
        // Must stay after the drawn cards have been read. Once the response is dropped, coming
        // back here does not lay out the same spin again.
        UserDataManager.Instance.DeleteTemporaryCache(UserDataManager.TemporaryCacheType.GachaResponseData);
    }

    public void OnChangeScreenGachaTop() => ScreenManager.Instance.ChangeUIScreen(MenuScreenType.GachaTop, isWaitExitAnimation: false);

    static SceneObject Template()
    {
        var screen = new ScreenLayerGachaResult();
        var duplicates = Label("Text", Type.Row.Sized(19).In(Palette.Ink2), Word("gacha_result_duplicates")).Within(500);
        var contents = Group("Contents",
            Fill("Tint", Palette.Grape.WithAlpha(0.55f), 1500, 1100),
            RevealParts.Rays("Rays", 2000, Palette.Paper.WithAlpha(0.2f), 3),
            Picture("Light", "glow", 1500, 1000).Tinted(Palette.Paper.WithAlpha(0.5f)),
            screen.table.AddChildren(screen.auras, screen.thumbGrid),
            screen.duplicateMessageObj.AddChild(duplicates).Hidden(),
            screen.retryButton,
            Button("Done", Look.Primary, Word("gacha_result_done"), 248, GachaSpinButton.Height)
                .Calls(screen.OnChangeScreenGachaTop).At(503, -316).KeepsBottom());
        return Group("GachaResult", contents).Add(screen.executor).Add(screen);
    }

    protected override void OnInitComponent() => InitComponent();

    protected override void OnExiting() => ScreenManager.Instance.SetBackButtonEventToDefault();

    void SetUpRetryButton()
    {
        var element = GachaExecutor.LastSpin;
        if (element == null)
            Log.Error("gachaElement is null");
        retryButton.Setup(element, element?.spinMethod, executor.Offer);
        // Hidden unless the last spin is known, its method can still be paid for and the gacha is
        // still open. This is judged on each entry, since the spin just made may have used up what
        // the next one needs.
        retryButton.Object.Active = element is { spinMethod: { } method } && Purse.CanSpin(method)
            && GachaExecutor.CheckOpenPeriod(element.master);
    }

    void initialize(UserGachaResponse[] drawn)
    {
        // Copied to a list first, because destroying a child changes the collection that is being
        // walked.
        foreach (var old in thumbGrid.Object.Children.Concat(auras.Children).ToList())
            old.Destroy();
        CenterGrid(drawn.Length);

        List<uint> newCostumes = [];
        var hasBroughtCostumes = GachaExecutor.LastSpin is { hasBroughtCostumes: true };
        duplicateMessageObj.Active = false;
        foreach (var (i, response) in drawn.Index())
        {
            var card = DeckUtility.GetMasterSituationData(response.situationId);
            var thumbnail = AddThumbnail(response, card);
            // The costume tag needs a known card that the player got for the first time, from a
            // spin that brought costumes, and a costume that counts as new.
            if (card != null && response.isFirstGet && hasBroughtCostumes && CostumeUtility.IsGotNewCostume(card.costumeId))
            {
                newCostumes.Add(card.costumeId);
                thumbnail.Object.AddChild(CardThumbnail.Tag("getCostume", "gacha_result_costume", 104).At(44, -120));
            }
            // One known card that the player already had is enough to show the message; later new
            // cards do not hide it again.
            duplicateMessageObj.Active |= card != null && !response.isFirstGet;
            TurnOver(thumbnail, i, card?.rarity ?? 0);
        }
        // Runs after the loop, when the thumbnails are all children of the grid and can be given
        // their cells together.
        thumbGrid.Reposition();
        if (newCostumes.Count > 0)
            StartRoutine(ShowCostumes(newCostumes));
    }

    /// <summary>A single card is shown larger.</summary>
    void CenterGrid(int count)
    {
        // The width comes from the fullest row and the height from the last one. With seven cards,
        // X is taken from index 4, the end of the first row, and Y from index 6; index 6 alone
        // would centre on a row of two. An empty spin uses index 0 for both.
        var far = new Vector2(thumbGrid.PlaceOf(Math.Clamp(count, 1, CardsPerRow) - 1).X, thumbGrid.PlaceOf(Math.Max(0, count - 1)).Y);
        auras.Position = thumbGrid.Object.Position = new(-far / 2, 0);
        table.Sized(count == 1 ? 1.6f : 1);
    }

    CardThumbnail AddThumbnail(UserGachaResponse response, MasterCharacterSituation? card)
    {
        const string Illust = nameof(SituationSpecialTrainingResourceStatus.normal);
        var thumbnail = CardThumbnail.LeaningTemplate($"thumb{response.situationId}", 200, 240);
        thumbGrid.Object.AddChild(thumbnail);
        (thumbnail.IsShowLevel, thumbnail.IsNew) = (false, response.isFirstGet);
        // An unknown card still gets a thumbnail, but without tap handlers or card info, so the
        // indices of cards and cells keep matching.
        if (card == null)
        {
            Log.Error($"MasterCharacterSituation is Not found: {response.situationId}");
            thumbnail.Setup(1, 1, Illust);
        }
        else
        {
            thumbnail.Setup(card.situationId, card.characterId, Illust, OpenDetails, OpenDetails);
            thumbnail.SetCardInfo(card.situationId, nameof(SituationSpecialTrainingStatus.not_doing));
        }
        thumbnail.LoadThumbnail();
        return thumbnail;
    }

    /// <summary>The cards turn over one after the other; rays open behind the rare ones.</summary>
    void TurnOver(CardThumbnail thumbnail, int index, uint rarity)
    {
        // Starts with no width, so the card is invisible until its turn. The tenth card, index 9,
        // starts after 0.36 seconds and is open at 0.61.
        thumbnail.Object.Scale = new(0, 1);
        thumbnail.Object.ScaleTo(1, 0.25f, Ease.BackOut).After(index * TurnStep);
        // An unknown card counts as rarity 0 and ends here too.
        if (rarity < 3)
            return;
        var (size, color) = rarity == 3 ? (400, Palette.Sun.WithAlpha(0.5f)) : (680, Palette.Paper);
        var place = thumbGrid.PlaceOf(index);
        var aura = Group("Aura",
            Picture("Glow", "glow", size, size).Tinted(rarity == 3 ? Palette.Sun : Palette.Pink),
            RevealParts.Rays("Rays", size, color, 14));
        // PlaceOf gives a place within the grid; it fits here because CenterGrid moved both groups
        // alike. The aura starts at size 0 and opens 0.1 seconds after its card begins to turn.
        auras.AddChild(aura.At(place.X, place.Y).Sized(0));
        aura.ScaleTo(1, 0.4f).After(index * TurnStep + 0.1f);
    }

    IEnumerator ShowCostumes(List<uint> costumeIds)
    {
        // Holds back taps during the delay and until the dialogs are queued, one per frame. The
        // claim is held under the grid, so it must be released with the same object.
        ScreenManager.Instance.DisableTapScreen(thumbGrid);
        yield return Wait.Seconds(CostumeDelay);
        foreach (var id in costumeIds)
        {
            CostumeUtility.EnqueueGetCostumeDialog(id, DisplayLayerType.Layer_Dialog);
            yield return null;
        }
        ScreenManager.Instance.ReleaseTapClaim(thumbGrid);
    }

    static void OpenDetails(CardThumbnail thumb)
    {
        // Opens the player's own copy of the card, not the spin's response; if the user data has
        // no such card, the tap does nothing.
        if (UserDataManager.Instance.Situation?.Get(thumb.SituationId) is { } card)
            ScreenLayerSituationDetail.Open(card, SituationDetailViewMode.WaitingRoom);
    }
}
