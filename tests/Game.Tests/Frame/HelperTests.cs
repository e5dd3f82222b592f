/*
 * Checks the small helpers around the frame: grid order, a column with recycled cells, window
 * anchors, counting labels, short effects and number parsing. The constructor opens a frame
 * without screens, and tests that need a live object hang it under the UI layer and let steps
 * pass. Each builds its own parts, and reads results from positions, children or the log in
 * Errors.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Engine;
using Lanelight.Frame;
using static Lanelight.Frame.Templates;
using Type = Lanelight.Frame.Type;

namespace Lanelight.Game.Tests.Frame;

public sealed class HelperTests : FrameTest
{
    public HelperTests() => Open();

    static SceneObject Layer => Screens.GetLayerObject(DisplayLayerType.Layer_UI)!;

    [Theory]
    [InlineData(GridArrangement.Horizontal, "00,01,10,11")]
    [InlineData(GridArrangement.Vertical, "00,10,01,11")]
    public void Cells_of_a_grid_come_by_where_they_stand(GridArrangement arrangement, string order)
    {
        // Cells are made in the order 11, 10, 01, 00, the reverse of where they stand, so creation
        // order can't pass for the right answer. A name is column then row, and a higher row lies
        // further down. Horizontal goes by X first and then downwards, Vertical from the top first
        // and then by X.
        var cells = from column in (int[])[1, 0] from row in (int[])[1, 0] select Group($"{column}{row}").At(column * 100, -row * 100);
        var grid = Group("Grid", [.. cells]).Put(new Grid { Arrangement = arrangement });
        Assert.Equal(order, string.Join(",", WidgetUtil.GetGridChildren(grid).Select(cell => cell.Name)));
    }

    [Fact]
    public void A_long_column_has_only_the_cells_around_its_view()
    {
        // Logs the index of each cell that is filled and counts the cells given back, which shows
        // how few of the 1000 exist.
        var (made, deleted) = (new List<int>(), 0);
        var frame = Fill("Frame", Color.White, 200, 320);
        var grid = Group("Grid").Put(new Grid { Arrangement = GridArrangement.Vertical, CellWidth = 200, CellHeight = 50 });
        var list = ScrollArea("List", 200, 320, grid);
        var adjuster = list.Object.Put(new ScrollViewSizeAdjuster { FrameWidget = frame, Grid = grid });
        var column = Group("Cells", frame, list.Object.Parent!)
            .Put(new GridScrollView { ListScrollView = list, ListGrid = grid, ClipRangeWidget = frame, ScrollViewSizeAdjuster = adjuster });
        column.Object.SetParent(Layer);
        column.Init(() => Fill("Cell", Color.White, 200, 48).Object, 1000, (_, index) => made.Add(index),
            onDeleteCell: _ => deleted++, invisibleCellCount: 2);
        // Show is a routine, so the column fills while steps run.
        column.StartRoutine(column.Show());
        Step(5);
        // The view of 320 holds 6.4 cells of 50; with the two invisible ones, eight are made and
        // the other 992 are not.
        Assert.Equal(Enumerable.Range(0, 8), made);

        list.ScrollTo(1);
        Step(2);
        // A jump to the end gives back all eight first cells, and the last one filled is index
        // 999, at 999 * 50 below the start.
        Assert.Equal((999, 8), (made[^1], deleted));
        Assert.InRange(column.CellObjectList.Count, 8, 10);
        Assert.Equal(-999 * 50, column.CellObjectList[^1].Y);
    }

    [Fact]
    public void An_anchor_that_has_placed_its_object_switches_off_and_still_follows_the_window()
    {
        var corner = Group("Corner")
            .Put(new CameraAnchor { Horizonal = CameraAnchor.SideHorizonal.Right, Vertical = CameraAnchor.SideVertical.Top });
        corner.Object.SetParent(Layer);
        Step(2);
        // The window is 1334 by 750 here, so its top right corner lies at 667, 375 from the
        // middle.
        Assert.Equal((false, 667, 375), (corner.Enabled, corner.Object.X, corner.Object.Y));
        Display.Resize(1334, 1000);
        // No step runs between the resize and this check, so the disabled anchor must answer the
        // resize itself, and below also a new PixelOffset: 500 - 20 = 480.
        Assert.Equal((667, 500), (corner.Object.X, corner.Object.Y));
        corner.PixelOffset = new Vector2(0, -20);
        Assert.Equal(480, corner.Object.Y);
    }

    /// <summary>As in the title and in a play, whose scenes are built whole.</summary>
    [Fact]
    public void An_anchor_that_woke_with_its_root_keeps_to_the_edge_of_a_window_that_changes_its_shape()
    {
        var corner = Group("Corner").Put(new CameraAnchor { Vertical = CameraAnchor.SideVertical.Top });
        // The anchor enters the scene together with its root, and the window changes before any
        // step has run.
        Scene.Add(Group("Root", corner).Add(new UIRoot()));
        Display.Resize(1334, 1000);
        Assert.Equal(500, corner.Object.Y);
    }

    [Fact]
    public void Results_count_up_digit_by_digit()
    {
        var label = Label("Count", Type.Row);
        List<string> shown = [];
        IEnumerator count = VaskAnimationUtility.CountUpLabel(label, 105, 3, ColorUtility.StringColorType.Pink, ended => shown.Add("end"));
        // The routine is driven by hand, one label text per turn, with the colour codes taken out.
        // For 105 the ones count from 1 to 5, the tens digit 0 costs one turn that shows 005
        // again, and the hundreds make 105. The callback comes in the last MoveNext, which returns
        // false, so "end" follows the final text.
        while (count.MoveNext())
            shown.Add(label.Text.Replace("[AAAAAA]", "").Replace("[FF3B72]", "").Replace("[-]", ""));
        Assert.Equal(["001", "002", "003", "004", "005", "005", "105", "end"], shown);
    }

    [Fact]
    public void What_emphasises_or_blinks_leaves_nothing_behind()
    {
        var ends = 0;
        var box = Fill("Box", Color.White, 10, 10);
        var emphasis = box.Object.Put(new AnimationCloneEmphasisEffect { Duration = 0.2f });
        var blinker = box.Object.Put(new AlphaBlinker());
        box.Object.SetParent(Layer);
        // Played twice at once, so there are two clones. Neither may have children, or the second
        // would have copied the first one along with the box.
        emphasis.EffectPlay();
        emphasis.EffectPlay();
        blinker.Play(10, 5, 0.3f, () => ends++);
        Step(3);
        Assert.Equal(2, box.Object.Children.Count);
        Assert.All(box.Object.Children, clone => Assert.Empty(clone.Children));
        Seconds(0.5);
        // Both durations, 0.2 and 0.3 seconds, have passed by now: the clones are gone and the
        // blinker has called back once.
        Assert.Equal((0, 1), (box.Object.Children.Count, ends));
        Assert.InRange(box.Alpha, 0.5, 0.9);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Numbers_that_are_none_read_as_zero_and_are_reported()
    {
        // The tuple is worked out from left to right, which fixes the order of the two reports
        // below.
        Assert.Equal((12, 0, 0), (TextUtils.StringToInt("12"), TextUtils.StringToInt("12a"), TextUtils.StringToFloat("")));
        Assert.Equal(["StringToInt:Error12a", "StringToFloat:Error"], Errors);
    }
}
