/*
 * Keeps a row for each band that gains experience, counts the rows up and then tells the results.
 * Initialize comes first, since it empties the panel; AddBandCell fills it, Open slides it in and
 * PlayExpUp starts a row's count. Each row reports back at its end, and the last one has the news
 * told and the panel closed. onClose is called when that slide has arrived, not when it starts.
 */
using Lanelight.Client;
using Lanelight.Events;
using Lanelight.Protocol;
using Lanelight.Results;

namespace Lanelight.Map;

/// <summary>
/// The panel beside home's round buttons with a row for each band that a talk has brought experience. When all rows have
/// counted up, it tells of new ranks and of what has opened, and slides out.
/// </summary>
public sealed class AreaBankRankController : Component
{
    /// <summary>
    /// Open and Close are states of rest; Opening and Closing last for a whole slide, its delay
    /// included.
    /// </summary>
    public enum State { Close, Closing, Open, Opening }

    const float DEFAULT_X = -500, SlideDelay = 0.5f, SlideSeconds = 0.25f;

    /// <summary>
    /// The rows' middle lies at 376 / 2 + 104 = 292, and 84 + 10 makes 94 from one row to the next.
    /// </summary>
    readonly Grid grid = Group("Grid").At(AreaBandRankCell.Width / 2 + 104, 180)
        .Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = AreaBandRankCell.Height + 10 });

    readonly Dictionary<uint, AreaBandRankCell> cellMap = [];
    NewlyOpenedContentList? newlyOpenedContentsList;
    Action? onClose;

    public State CurrentState { get; private set; }

    /// <summary>
    /// Worked out anew at each reading, so it follows the rows' states as they change.
    /// </summary>
    IEnumerable<AreaBandRankCell> Unfinished =>
        cellMap.Values.Where(static cell => cell.CurrentState != BandRankCellBase.State.Finish);

    public static AreaBankRankController Template()
    {
        var panel = new AreaBankRankController();
        return Group("BandRanks", panel.grid).At(DEFAULT_X, 0).Put(panel);
    }

    /// <summary>Closes and empties the panel at once, and calls nobody. What an earlier talk has brought is still told.</summary>
    public void Initialize(Action onClose)
    {
        // A row that has finished queued its new rank when it reported, so only the rows cut short
        // are queued here. If none are left, the news has been told already.
        if (Unfinished.Any())
        {
            foreach (var cell in Unfinished)
                cell.EnqueueRankUpDialog();
            TellNews();
        }
        // A slide still under way would go on moving the panel after it is put back.
        Object.StopTween("moveX");
        (CurrentState, this.onClose, Object.X) = (State.Close, onClose, DEFAULT_X);
        WidgetUtil.DeleteGridCells(grid);
        cellMap.Clear();
    }

    public void AddBandCell(uint bandId, uint currentRank, uint currentExp, uint targetRank, uint targetExp, int addExp,
        NewlyOpenedContentList? newlyOpenedContentList)
    {
        // Replaces the list of an earlier call; the news is told from the latest one.
        newlyOpenedContentsList = newlyOpenedContentList;
        // A band that already has a row keeps it, and its row is set up afresh.
        if (!cellMap.TryGetValue(bandId, out var cell))
            cell = cellMap[bandId] = WidgetUtil.InstantiateTemplate(AreaBandRankCell.Template, grid, $"Band{bandId}")
                .Get<AreaBandRankCell>()!;
        cell.SetUp(bandId, currentRank, currentExp);
        cell.SetAnimTargetRankExp(targetRank, targetExp, addExp, onFinishCellExpUp);
        // Rows stand in the order of their master's seq, and a band without a master comes first.
        // The grid is laid out after that, to take up the new order.
        foreach (var (index, row) in cellMap.Values.OrderBy(row => row.Master?.seq).Index())
            row.Object.SiblingIndex = index;
        grid.Reposition();
    }

    public void Open() => contentMove(State.Opening, 0, () => CurrentState = State.Open);

    public void Close() => contentMove(State.Closing, DEFAULT_X, () =>
    {
        CurrentState = State.Close;
        onClose?.Invoke();
    });

    public void PlayExpUp(uint bandId)
    {
        // A second chip for the same band finds its row no longer Ready and does not start the
        // count again. A band without a row is passed over.
        if (cellMap.GetValueOrDefault(bandId) is { CurrentState: BandRankCellBase.State.Ready } cell)
            cell.PlayRankExpAnimation(0.5f, 0.25f);
    }

    public SceneObject? GetGaugeTransform(uint bandId) => cellMap.GetValueOrDefault(bandId)?.GaugeTransform;

    /// <summary>
    /// Relies on a row being in the Finish state by the time it reports; otherwise the last row
    /// would still count as unfinished and the panel would stay open.
    /// </summary>
    void onFinishCellExpUp(BandRankCellBase finished)
    {
        finished.EnqueueRankUpDialog();
        if (Unfinished.Any())
            return;
        TellNews();
        Close();
    }

    /// <summary>The new ranks, which wait in the queue, and then what has opened.</summary>
    void TellNews()
    {
        UserGameDataUtility.NotifyUnlockNewlyContents(newlyOpenedContentsList);
        if (DialogQueueManager.Instance.QueueCount > 0)
            DialogQueueManager.Instance.Play();
    }

    /// <summary>
    /// The state changes at once, the panel arrives 0.5 + 0.25 = 0.75 seconds later. It starts from
    /// where the panel is, so turning back halfway makes no leap.
    /// </summary>
    void contentMove(State during, float targetX, Action onArrived)
    {
        CurrentState = during;
        var slide = Object.Animate(Object.X, targetX, SlideSeconds, x => Object.X = x).After(SlideDelay).Named("moveX");
        slide.Then(() =>
        {
            // A slide that was stopped on its way must not set the state of rest or call onClose.
            if (slide.HasArrived)
                onArrived();
        });
    }
}

/// <summary>A band's row in that panel.</summary>
public sealed class AreaBandRankCell : BandRankCellBase, ITemplate
{
    public const float Width = 376, Height = 84;

    /// <summary>Where the band's chip lands.</summary>
    public SceneObject GaugeTransform => RankExpGauge;

    public static SceneObject Template()
    {
        var cell = new AreaBandRankCell
        {
            IconLoader = LoadedPicture("Logo", 126, 66).At(-114, 0),
            Rank = Label("Rank", Type.Heading.Sized(24)).ToTheRight().At(10, 17),
            UpExp = ResultTemplates.Gain("UpExp", Palette.Grape).At(172, 16),
            RankExpGauge = Gauge("Gauge", 164, 14).At(40, -17),
            GaugeRatio = Number("Ratio", Type.Strong.Sized(16).In(Palette.Ink2), $"0'{Word("word_percentage")}'").At(172, -17),
            AnimationPutPosition = Group("Effects").At(24, 16),
        };
        cell.UpExp.Label.ToTheLeft();
        cell.GaugeRatio.Label.ToTheLeft();
        return Group("Band",
            Picture("Plate", "plate", Width, Height),
            cell.IconLoader,
            Label("RankWord", Type.Strong.Sized(18).In(Palette.Ink2), Word("result_rank")).ToTheRight().At(-42, 15),
            cell.Rank,
            cell.UpExp,
            cell.RankExpGauge,
            cell.GaugeRatio,
            cell.AnimationPutPosition).Add(cell);
    }

    protected override void onPlayLevelUp() => WidgetUtil.InstantiateTemplate(PlayerRankUpDialog.Sparks, AnimationPutPosition, "RankUp");
}
