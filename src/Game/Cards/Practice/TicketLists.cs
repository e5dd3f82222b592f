/*
 * Keeps the rows of held tickets in step with the totals that the practice screen reads. Build
 * must run before Init, which fills the grid and resets the scroll view made there. Each row
 * reports its count to onChangeSelectedItemCount, which writes both dictionaries and, for a button
 * press, calls the screen back. SelectCovering sets the rows along the same path, without that
 * callback. Init renews only the rows, so the page follows it with ResetData.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>The player's practice tickets of one kind, a row for each that is held, and how many of each are chosen.</summary>
public abstract class SituationPracticeTicketScrollViewControllerBase(PracticeTicketType kind, Func<SceneObject> cellTemplate) : Component
{
    readonly List<PracticeTicketCellBase> cellList = [];
    /// <summary>
    /// A ticket gets an entry once its row reports a count; a row put back to 0 by its buttons
    /// keeps an entry of 0.
    /// </summary>
    readonly Dictionary<uint, uint> itemAndExpDictionary = [];
    readonly Dictionary<uint, uint> itemAndCountDictionary = [];
    readonly Grid grid =
        Group("Grid").Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = PracticeTicketCellBase.Height });
    ScrollView scrollView = null!;
    /// <summary>
    /// Holds a single callback: registering another replaces it.
    /// </summary>
    Action? onChangeItemDictionary;

    public IReadOnlyList<PracticeTicketCellBase> CellList => cellList;

    /// <summary>The experience of the chosen tickets, by ticket id.</summary>
    public IReadOnlyDictionary<uint, uint> ItemAndExpDictionary => itemAndExpDictionary;

    public IReadOnlyDictionary<uint, uint> ItemAndCountDictionary => itemAndCountDictionary;

    public uint TotalExp => (uint)itemAndExpDictionary.Values.Sum(exp => exp);

    /// <summary>The list's template, around its place.</summary>
    public SceneObject Build(float height)
    {
        // Puts the first row's middle half a row below the top edge: at height 530 that is 212,
        // and 212 + 53 = 265, half the height.
        grid.At(0, (height - PracticeTicketCellBase.Height) / 2);
        scrollView = ScrollArea("Tickets", PracticeTicketCellBase.Width, height, grid);
        return scrollView.Object.Parent!.Add(this);
    }

    /// <summary>Makes the rows anew, within the call. The choice is cleared by <see cref="ResetData"/> only.</summary>
    public void Init(Action? onFinish, ScreenLayerPracticeBase page)
    {
        destroyCells();
        // Made a list because the loop needs the number of rows to leave the line off the last: of
        // three rows, 0 and 1 have it.
        var tickets = HeldTickets().ToList();
        foreach (var (i, (held, ticket)) in tickets.Index())
        {
            var row = WidgetUtil.InstantiateTemplate(cellTemplate, grid.Object, $"cell{held.practiceTicketId}");
            foreach (var collider in row.GetAllBelow<BoxCollider>())
                collider.Object.Add(new DragToScroll { View = scrollView });
            var cell = row.Get<PracticeTicketCellBase>()!;
            cell.Init(held.practiceTicketId, held.quantity, ticket.name ?? "", ticket.exp, drawUnderLine: i < tickets.Count - 1, page);
            cell.RegisterCallbackChangeItemSelectedCount(onChangeSelectedItemCount);
            cellList.Add(cell);
        }
        grid.Reposition();
        resetScrollPosition();
        // The dictionaries can still hold the choice from the former rows here, so the callback
        // should rely on CellList alone.
        onFinish?.Invoke();
    }

    /// <summary>The callback hears of each change that the player makes in a row.</summary>
    public void RegisterCallbackChangeItemSelectedCount(Action callback) => onChangeItemDictionary = callback;

    /// <summary>Chooses none, without calling back.</summary>
    public void ResetData()
    {
        cellList.ForEach(cell => cell.ResetData());
        itemAndExpDictionary.Clear();
        itemAndCountDictionary.Clear();
    }

    /// <summary>Replaces the choice with tickets that cover the needed experience, without calling back.</summary>
    public void SelectCovering(int need)
    {
        // Row order decides which tickets go first. For a need of 1000 with 3 of 100 and 5 of 500
        // held, it takes 3 and 2, which give 1300, then puts two of the first kind back: 1 and 2,
        // giving 1100.
        var counts = TicketChoice.Covering(need, [.. cellList.Select(cell => (cell.TicketCount, cell.ExpValue))]);
        // Counts match the rows by position, and zeros are set too, which wipes the earlier
        // choice.
        foreach (var (cell, count) in cellList.Zip(counts))
            cell.SelectedCount = count;
    }

    IEnumerable<(UserPracticeTicket Held, MasterPracticeTicket Ticket)> HeldTickets()
    {
        var trainingTicketExpMap = MasterDataManager.Instance.GetMasterPracticeTicketMap();
        foreach (var held in UserDataManager.Instance.PracticeTickets?.entries ?? [])
        {
            // An id without master data is logged and skipped, so the other tickets still get
            // their rows.
            if (trainingTicketExpMap?.Get(held.practiceTicketId) is not { } ticket)
                Log.Error($"MasterPracticeTicket practiceTicketId not found:{held.practiceTicketId}");
            else if (ticket.ticketType == kind.ToString() && held.quantity > 0)
                yield return (held, ticket);
        }
    }

    void onChangeSelectedItemCount(uint itemId, uint count, uint expValue, bool isCallEvent)
    {
        (itemAndExpDictionary[itemId], itemAndCountDictionary[itemId]) = (count * expValue, count);
        if (isCallEvent)
            onChangeItemDictionary?.Invoke();
    }

    void destroyCells()
    {
        cellList.ForEach(cell => cell.Object.Destroy());
        cellList.Clear();
    }

    void resetScrollPosition() => scrollView.ResetPosition();
}

/// <summary>
/// HeldTickets compares the enum member's name with ticketType, so renaming the member would change
/// which tickets are listed.
/// </summary>
public sealed class SituationTrainingTicketScrollViewController()
    : SituationPracticeTicketScrollViewControllerBase(PracticeTicketType.practice, TrainingTicketCell.Template);

public sealed class SituationSkillPracticeTicketScrollViewController()
    : SituationPracticeTicketScrollViewControllerBase(PracticeTicketType.skill_practice, SkillPracticeTicketCell.Template);
