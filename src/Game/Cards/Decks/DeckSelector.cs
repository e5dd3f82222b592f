/*
 * Keeps two numbers, the chosen deck and the page of buttons in view, and draws the row from them.
 * The page buttons change the page alone through ShowPage, while deck buttons and arrows go
 * through Select, which moves the selection, turns to its page and tells the owner. Both ways end
 * in SetupDeckSelectUI. Init has to come first, as it makes the deck buttons and takes the
 * callback; after DestoryDeckSelectButton the next Init makes them anew.
 */
using System.Numerics;
using static Lanelight.Cards.DeckSelectButtonController;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>Chooses one of the ten decks: numbered buttons on pages, and two arrows that step from deck to deck.</summary>
public sealed class DeckSelector : Component
{
    const int deckCountPerPage = 5;
    const float Step = Width + 12;

    readonly List<DeckSelectButtonController> deckSelectButtonList = [];
    OnClickDeckSelectDelegate? onClickSelectCallback;
    /// <summary>
    /// Counts from 0 and may differ from the page of the selected deck while the player leafs
    /// through the pages.
    /// </summary>
    int deckButtonPageIndex;

    public required Grid DeckSelectButtonGrid { get; init; }

    public required VaskUIButton PreviousPageButton { get; init; }

    public required VaskUIButton NextPageButton { get; init; }

    public required ArrowButton PreviousDeckSelectButton { get; init; }

    public required ArrowButton NextDeckSelectButton { get; init; }

    /// <summary>
    /// Counts from 0, whereas deck ids count from 1.
    /// </summary>
    public int SelectedDeckIndex { get; private set; }

    /// <summary>Also of a slot that holds no deck.</summary>
    public uint SelectedDeckId => (uint)SelectedDeckIndex + 1;

    /// <summary>The row of buttons, 712 wide, around its object's place.</summary>
    /// <param name="nextArrow">Where the arrow to the next deck stands; the other one mirrors it.</param>
    public static DeckSelector Template(Vector2 nextArrow)
    {
        // The grid starts two steps left of the middle, so that its five cells run from -2 to +2
        // steps and the row is centred.
        var selector = new DeckSelector
        {
            DeckSelectButtonGrid = Group("Buttons").At(-Step * (deckCountPerPage - 1) / 2, 0).Put(new Grid { CellWidth = Step }),
            PreviousPageButton = RoundButton("PreviousPage", "thin_left").At(-334, 0),
            NextPageButton = RoundButton("NextPage", "thin_right").At(334, 0),
            PreviousDeckSelectButton = Arrow("PreviousDeck", ArrowButton.ArrowDirectionType.Left).At(-nextArrow.X, nextArrow.Y),
            NextDeckSelectButton = Arrow("NextDeck", ArrowButton.ArrowDirectionType.Right).At(nextArrow.X, nextArrow.Y),
        };
        selector.PreviousDeckSelectButton.RegisterOnClickEvent(selector.OnClickPreviousDeckSelectButton);
        selector.NextDeckSelectButton.RegisterOnClickEvent(selector.OnClickNextDeckSelectButton);
        return Group("DeckSelector",
            selector.DeckSelectButtonGrid,
            selector.PreviousPageButton.Calls(selector.OnClickDeckPageSwitchLeftButton),
            selector.NextPageButton.Calls(selector.OnClickDeckPageSwitchRigthButton),
            selector.PreviousDeckSelectButton,
            selector.NextDeckSelectButton).Put(selector);
    }

    /// <summary>An id that no deck can have selects the first.</summary>
    public void Init(uint initDeckId, OnClickDeckSelectDelegate onClickSelectCallback)
    {
        this.onClickSelectCallback = onClickSelectCallback;
        // Id 1 gives index 0 and id 7 gives index 6; 0 or an id above DeckCount falls back to
        // index 0.
        SelectedDeckIndex = initDeckId is >= 1 and <= DeckCount ? (int)initDeckId - 1 : 0;
        // Fills up to five, so a second Init without a destroy in between reuses the buttons that
        // are there.
        while (deckSelectButtonList.Count < deckCountPerPage)
            deckSelectButtonList.Add(WidgetUtil
                .InstantiateTemplate(DeckSelectButtonController.Template, DeckSelectButtonGrid,
                    $"DeckSelectButton{deckSelectButtonList.Count}")
                .Get<DeckSelectButtonController>()!);
        DeckSelectButtonGrid.Reposition();
        // Goes round Select, so the callback stays silent during Init and the caller has to show
        // the first deck itself, as DeckViewerBase does.
        ShowPage(SelectedDeckIndex / deckCountPerPage);
    }

    /// <summary>Redraws buttons and arrows, as is needed when another deck has become the main deck.</summary>
    public void SetupDeckSelectUI()
    {
        setupDeckSelectButton();
        setupPageSwitchArrowState();
        setupDeckChangeArrowButtonState();
    }

    public void OnClickDeckPageSwitchLeftButton() => ShowPage(deckButtonPageIndex - 1);

    public void OnClickDeckPageSwitchRigthButton() => ShowPage(deckButtonPageIndex + 1);

    public void OnClickPreviousDeckSelectButton() => Select(SelectedDeckIndex - 1);

    public void OnClickNextDeckSelectButton() => Select(SelectedDeckIndex + 1);

    public void DestoryDeckSelectButton()
    {
        WidgetUtil.DeleteGridCells(DeckSelectButtonGrid);
        // The list must be emptied along with the grid, or the next Init would count five deleted
        // buttons and make no new ones.
        deckSelectButtonList.Clear();
    }

    /// <summary>The page follows the selection, wherever the player had turned to.</summary>
    void Select(int index)
    {
        // Also stops a step beyond either end, such as -1 from the first deck.
        if (index is < 0 or >= DeckCount)
            return;
        // The index has to be set before the callback runs, because DeckViewerBase reads
        // SelectedDeckId there to fetch the deck. Choosing the deck that is already selected is
        // not filtered out: it redraws and calls back again.
        SelectedDeckIndex = index;
        ShowPage(index / deckCountPerPage);
        onClickSelectCallback?.Invoke(index, SelectedDeckId);
    }

    void ShowPage(int page)
    {
        // With ten decks the last page is (10 - 1) / 5 = 1, so a request for page -1 shows 0 and
        // one for page 2 shows 1.
        deckButtonPageIndex = Math.Clamp(page, 0, (DeckCount - 1) / deckCountPerPage);
        SetupDeckSelectUI();
    }

    void setupDeckSelectButton()
    {
        // Null when there is no main deck; the comparison below then fails for each button and
        // none is marked.
        var mainDeckId = DeckUtility.GetMainUserDeck()?.deckId;
        foreach (var (position, button) in deckSelectButtonList.Index())
        {
            // The buttons stay and only change their decks: position 2 on page 1 stands for index
            // 5 * 1 + 2 = 7.
            button.Setup(deckCountPerPage * deckButtonPageIndex + position, (index, _) => Select(index));
            if (button.ButtonIndex == SelectedDeckIndex)
                button.EnableSelectedDeckUI();
            else
                button.EnableNotSelectedDeckUI();
            if (button.DeckId == mainDeckId)
                button.EnableMainDeckUI();
            else
                button.DisableMainDeckUI();
        }
    }

    /// <summary>
    /// With ten decks, page 0 can go forward as 5 &lt; 10, and page 1 can't as 10 &lt; 10 fails.
    /// </summary>
    void setupPageSwitchArrowState() =>
        (PreviousPageButton.Enabled, NextPageButton.Enabled) =
            (deckButtonPageIndex > 0, deckCountPerPage * (deckButtonPageIndex + 1) < DeckCount);

    /// <summary>
    /// The arrows depend on the selection and not on the page in view, so turning pages leaves them
    /// as they are.
    /// </summary>
    void setupDeckChangeArrowButtonState()
    {
        ShowArrow(PreviousDeckSelectButton, SelectedDeckIndex > 0);
        ShowArrow(NextDeckSelectButton, SelectedDeckIndex < DeckCount - 1);
    }

    static void ShowArrow(ArrowButton arrow, bool isShown)
    {
        arrow.SetShown(isShown);
        arrow.ResetPosition();
    }
}
