/*
 * Lists the cards that can be trained and starts the training of the one whose button is pressed.
 * LoadData picks the cards, clears the old rows and starts a routine that makes the new ones in
 * batches. All rows share one manager and one pair of texture loaders, which are set up anew for
 * the pressed card before the dialog opens. The refresh callback is handed to the manager at that
 * moment, so it must be registered before a press.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>A row for each card that is ready for its special training, and the way from a row into that training.</summary>
public sealed class SpecialTrainingScrollViewController : Component
{
    const float Height = 598;
    /// <summary>
    /// Spreads the cost of building rows: ten cards come as 4, 4 and 2 over three frames.
    /// </summary>
    const int RowsPerFrame = 4;

    readonly Grid specialTrainingGrid =
        Group("Grid").Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = SpecialTrainingCell.Height + 10 });
    readonly SpecialTrainingManager specialTrainingManager = new();
    readonly UITextureLoader beforeTextureLoader = UnseenLoader("BeforeArt");
    readonly UITextureLoader afterTextureLoader = UnseenLoader("AfterArt");
    ScrollView specialTrainingScrollView = null!;
    Action? refreshCallback;
    Routine? making;

    public static SpecialTrainingScrollViewController Template()
    {
        var list = new SpecialTrainingScrollViewController();
        // Lifts the grid by (598 - 160) / 2 = 219, so that the first row's upper edge, 80 higher,
        // meets the top of the area at 299.
        list.specialTrainingGrid.At(0, (Height - SpecialTrainingCell.Height) / 2);
        list.specialTrainingScrollView = ScrollArea("List", SpecialTrainingCell.Width, Height, list.specialTrainingGrid).Grows();
        return list.specialTrainingScrollView.Object.Parent!
            .AddChildren(list.beforeTextureLoader, list.afterTextureLoader).Add(list.specialTrainingManager).Put(list);
    }

    /// <summary>The callback comes after each training.</summary>
    public void RegisterCallbackRefresh(Action callback) => refreshCallback = callback;

    /// <summary>Returns how many cards are ready; their rows come over the next frames.</summary>
    public int LoadData()
    {
        // Without any stored cards the list is empty and the count 0. ToList fixes the choice now,
        // since the rows are made in later frames.
        var cards = UserDataManager.Instance.Situation?.entries?.Values
            .Where(card => SituationUtility.Growth(card) is { CanTrainSpecially: true }).ToList() ?? [];
        // Must come before the new routine starts, because it stops whatever routine the field
        // holds.
        clear();
        making = StartRoutine(MakeRows(cards));
        return cards.Count;
    }

    /// <summary>
    /// The image is disabled, so the loader can hold a picture for the animation without drawing it
    /// in the list.
    /// </summary>
    static UITextureLoader UnseenLoader(string name) => Group(name).Add(new Image { Enabled = false }).Put(new UITextureLoader());

    static void pushSituationDetailScreen(CardThumbnail thumb) =>
        ScreenLayerSituationDetail.Open(DeckUtility.GetUserSituationData(thumb.SituationId)!);

    void clear()
    {
        // A routine still at work would go on adding rows of the old list to the emptied grid.
        making?.Stop();
        // Takes the last row until none is left; the loop relies on DestroyNow removing the row
        // from Children at once.
        while (specialTrainingGrid.Object.Children is [.., var row])
            row.DestroyNow();
        specialTrainingScrollView.ResetPosition();
    }

    IEnumerator MakeRows(List<UserSituation> cards)
    {
        // Cards are numbered before they are split, so names run on across batches: the second one
        // begins with cell_4.
        foreach (var batch in cards.Index().Chunk(RowsPerFrame))
        {
            yield return null;
            foreach (var (i, card) in batch)
                WidgetUtil.InstantiateTemplate(SpecialTrainingCell.Template, specialTrainingGrid.Object, $"cell_{i}")
                    .Get<SpecialTrainingCell>()!.Setup(card, pushSituationDetailScreen, onPressSpecialTrainingButton);
            specialTrainingGrid.Reposition();
            specialTrainingScrollView.ShowBar();
        }
    }

    void onPressSpecialTrainingButton(UserSituation userSituation)
    {
        specialTrainingManager.Setup(userSituation, beforeTextureLoader, afterTextureLoader, refreshCallback);
        specialTrainingManager.OnClickSpecialTrainingButton();
    }
}
