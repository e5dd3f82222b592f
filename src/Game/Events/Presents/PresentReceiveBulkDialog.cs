/*
 * Fills a scrolling two-column grid with received things. Init first fits the window to the number
 * of entries, then starts a routine that adds the cells batch by batch. The routine may run before
 * the dialog shows, so the scroll bar is brought up from two places: by the routine while the
 * state is Show, and by the callback when the opening animation ends.
 */
using System.Collections;
using Lanelight.Protocol;
using static Lanelight.Frame.ThumbnailBase;

namespace Lanelight.Events;

/// <summary>Shows many things that the player has received, in two columns that scroll.</summary>
public sealed class PresentReceiveBulkDialog : ConfirmCommonDialog, ITemplate
{
    const int INSTANTIATE_CELL_COUNT_PER_FRAME = 4;
    const float CellWidth = 392, CellHeight = 84, Spacing = 8, ViewHeight = 392;

    public PresentReceiveBulkDialog() => disableColliderTiming = DisableColliderTiming.Closed;

    public required ScrollView ScrollView { get; init; }
    public required Grid Grid { get; init; }

    public static new SceneObject Template()
    {
        // The grid starts at the centre of the upper left cell: x is -200, so that the second
        // column, 400 further, stands at 200, and y is 154.
        var grid = Group("Grid").At(-(CellWidth + Spacing) / 2, (ViewHeight - CellHeight) / 2)
            .Put(new Grid { CellsPerLine = 2, CellWidth = CellWidth + Spacing, CellHeight = CellHeight + Spacing });
        var view = ScrollArea("Received", 2 * CellWidth + Spacing, ViewHeight, grid);
        return Window(new PresentReceiveBulkDialog { ScrollView = view, Grid = grid },
            DialogSize.L, "dialog_presentReceiveBulk_title", view.Object.Parent!, "dialog_button_ok");
    }

    public void Init(PlayerResourceList resources)
    {
        // Missing entries count as none: the window is then fitted for one row and no cell is
        // made.
        var entries = resources.entries ?? [];
        FitWindow(entries.Length);
        StartRoutine(InstantiateCells(entries));
    }

    protected override void onFinishOpenAnimationCallback() => ScrollView.ShowBar();

    static SceneObject CellTemplate()
    {
        var thumbnail = Group("Thumbnail").At(-152, 0).Sized(1.3f);
        var prefix = Label("Prefix", Type.Strong).ToTheRight().Within(284).At(-102, 14);
        var name = Label("Name", Type.Row).ToTheRight().Within(284).At(-102, -14);
        return Picture("Cell", "tray", CellWidth, CellHeight).Object.AddChildren(thumbnail, prefix, name)
            .Add(new ReceivedPresentCell { ThumbnailRoot = thumbnail, PrefixLabel = prefix, NameLabel = name });
    }

    /// <summary>A few things get a lower window, and a single one stands in the middle.</summary>
    void FitWindow(int count)
    {
        // An odd last thing takes a row of its own: 3 things need (3 + 1) / 2 = 2 rows. Zero is
        // raised to 1.
        var rows = Math.Max(1, (count + 1) / 2);
        // The height that the rows and a margin of 16 don't need: 2 rows leave 392 - 184 - 16 =
        // 192. With 5 rows the result is negative and becomes 0, so the window keeps its full
        // height and the bar stays on.
        var spare = MathF.Max(0, ViewHeight - rows * (CellHeight + Spacing) - 2 * Spacing);
        Resize(new(count > 1 ? DialogSize.L.Width : DialogSize.S.Width, DialogSize.L.Height - spare));
        ScrollView.Object.Parent!.Y -= spare / 2 + (spare > 0 ? Spacing : 0);
        ScrollView.Bar!.Object.Active = spare == 0;
        if (count == 1)
            Grid.Object.X = 0;
    }

    /// <summary>A few cells in each frame, also while the dialog waits for its turn.</summary>
    IEnumerator InstantiateCells(PlayerResource[] resources)
    {
        foreach (var batch in resources.Chunk(INSTANTIATE_CELL_COUNT_PER_FRAME))
        {
            foreach (var resource in batch)
                WidgetUtil.InstantiateTemplate(CellTemplate, Grid, $"ReceivedPresentCell{resource.resourceId}")
                    .Get<ReceivedPresentCell>()!.Setup(resource, ThumbnailSizeType.S);
            Grid.Reposition();
            if (CurrentState == DialogState.Show)
                ScrollView.ShowBar();
            yield return null;
        }
    }
}
