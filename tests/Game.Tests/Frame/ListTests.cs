/*
 * Checks the two kinds of list: DynamicScrollController, which moves a few cells over a long
 * model, and VaskScrollView, which moves a grid and may settle on a cell. The nested Rows and Row
 * are a minimal controller and cell whose entries are plain numbers, so a cell's Model tells which
 * entry it shows. Tests either move the lists directly or send fingers and wheel turns through
 * Input and Camera, then let steps pass. VaskScrollView lists made by List report each rest into
 * told.
 */
using System.Numerics;
using Lanelight.Engine;
using Lanelight.Frame;
using static Lanelight.Frame.Templates;

namespace Lanelight.Game.Tests.Frame;

public sealed class ListTests : FrameTest
{
    /// <summary>
    /// One "rest" for each finished scroll, so a test sees a missing report as well as a doubled
    /// one.
    /// </summary>
    readonly List<string> told = [];

    public ListTests() => Open();

    [Fact]
    public void A_thousand_rows_scroll_in_a_few_cells_and_allocate_nothing()
    {
        var list = DynamicList("List", 400, 500, cellSpacing: 12);
        var area = list.Container.ScrollView;
        var rows = list.Object.Put(new Rows { DynamicScrollView = list, EntryTemplate = Row.Template, entriesPerRow = 2 });
        Show(list.Object.Parent!);
        rows.entriesFilteredModel.AddRange(Enumerable.Range(0, 1000));
        rows.loadEntriesView();
        Step();
        // Cells are 60 high with 12 between them, so a row takes 72 and the view of 500 shows just
        // under seven. Eight rows of two make the 16 cells that serve all thousand entries.
        Assert.Equal(Enumerable.Range(0, 16), rows.Visible);

        area.Glide(3000);
        // The first ten steps of the glide stay outside the measurement, so what is allocated once
        // at the start doesn't count. Row.Show must keep to its stack buffer for the difference to
        // be 0.
        Step(10);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Step(10);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        area.ScrollTo(1);
        Step();
        Assert.Equal(999, rows.Visible[^1]);
        Assert.Equal(16, rows.entriesView.Count);
        // Even entries stand at -100 and odd ones at 100, half of 188 + 12 to each side, however
        // often the cells were reused.
        foreach (var view in rows.entriesView)
            Assert.Equal((view.Model % 2 * 2 - 1) * 100, view.Object.X);

        // Loading goes back to the top, so the place is saved before it and restored after it.
        // Both take effect without a step.
        rows.saveScrollResetPosition();
        rows.loadEntriesView();
        Assert.Equal(0, rows.Visible[0]);
        rows.resetScrollPositionToSavedPosition();
        Assert.Equal(999, rows.Visible[^1]);

        // The list still stands at its end when all but three entries vanish; Refresh has to bring
        // it back to where those three are.
        rows.entriesFilteredModel.RemoveRange(3, 997);
        rows.Refresh();
        Step();
        Assert.Equal([0, 1, 2], rows.Visible);
    }

    [Fact]
    public void A_list_that_grows_fills_a_window_that_becomes_higher_and_keeps_its_place()
    {
        var list = DynamicList("List", 400, 500, cellSpacing: 12).Grows();
        var (area, group) = (list.Container.ScrollView, list.Object.Parent!);
        var rows = list.Object.Put(new Rows { DynamicScrollView = list, EntryTemplate = Row.Template });
        Show(group);
        rows.entriesFilteredModel.AddRange(Enumerable.Range(0, 100));
        rows.loadEntriesView();
        // Five and a half rows of 72, so row 5 is cut in half at the upper edge and must stay
        // first through both changes of the window.
        area.Move(5 * 72 + 36);
        (float, float) Edges() => (group.Y + area.Object.Y + area.Panel.FinalClip.Top, area.Panel.FinalClip.Height);

        Display.Resize(1334, 1000);
        Step();
        // The 250 that the window gains in height all go to the list, 500 to 750, and its top
        // stays 125 below the window's: 500 - 375, as 375 - 250 before.
        Assert.Equal((375, 750), Edges());
        Assert.Equal(Enumerable.Range(5, 12), rows.Visible);
        var (rail, thumb) = ((Sprite)area.Bar!.Track, area.Bar.Thumb);
        // The thumb takes the share of the rail that the view takes of all rows, 750 of 7200.
        Assert.Equal(rail.Height * 750 / (100 * 72), thumb.Height, 1f);

        Display.Resize(1334, 750);
        Step();
        Assert.Equal((250, 500), Edges());
        Assert.Equal(5, rows.Visible[0]);
    }

    [Fact]
    public void A_list_fades_only_where_something_lies_beyond_its_edge()
    {
        // The content is 1200 high, so with its middle at -350 its top lies at 250, level with the
        // top of the 500 high view.
        var view = ScrollArea("List", 400, 500, Fill("Rows", Color.White, 400, 1200).At(0, -350).Object).Grows();
        var group = view.Object.Parent!;
        var (upper, lower) = (group.Child("Edges")!.Child("Upper")!.Get<Sprite>()!, group.Child("Edges")!.Child("Lower")!.Get<Sprite>()!);
        Show(group);
        // At the start just the lower edge fades, in the middle both, at the end just the upper
        // one.
        foreach (var (share, edges) in new[] { (0f, (0f, 1f)), (0.5f, (1, 1)), (1, (1, 0)) })
        {
            view.ScrollTo(share);
            Seconds(0.5);
            Assert.Equal(edges, (upper.Alpha, lower.Alpha));
        }

        Display.Resize(1334, 1000);
        Step();
        // The lower edge must move with the view, so that its underside still meets the clip's
        // bottom.
        Assert.Equal(view.Object.Y + view.Panel.FinalClip.Bottom, lower.Object.Y - lower.Height / 2);
    }

    [Theory]
    [InlineData(VaskScrollView.ListScrollType.Vertical)]
    [InlineData(VaskScrollView.ListScrollType.Horizontal)]
    public void A_fling_runs_out_and_settles_on_a_cell(VaskScrollView.ListScrollType type)
    {
        var list = List(20, type, VaskScrollView.ListSnapType.Near);
        Fling(type == VaskScrollView.ListScrollType.Vertical ? new Vector2(0, 40) : new Vector2(-40, 0));
        Assert.Equal(VaskScrollView.ScrollState.Scroll, list.CurrentScrollState);
        Seconds(4);
        // A vertical list moves its grid upwards and a horizontal one to the left, so the sign is
        // turned to compare both as a way forward.
        var way = type == VaskScrollView.ListScrollType.Vertical ? list.CellGrid.Object.Y : -list.CellGrid.Object.X;
        Assert.Equal((VaskScrollView.ScrollState.None, 0), (list.CurrentScrollState, way % 100));
        // Cell 19 of 20 begins at 1900, the furthest place the list can rest on.
        Assert.InRange(way, 300, 1900);
        Assert.Equal(["rest"], told);
    }

    /// <summary>A touchpad sends small parts of notches, a fast wheel several at once.</summary>
    [Theory]
    [InlineData(100, "-0.05 -0.05 -0.05 -0.05 -0.05 -0.05 -0.05 -0.05")]
    [InlineData(200, "-0.05 -0.5 -0.5")]
    [InlineData(700, "-6")]
    [InlineData(500, "-1 -1 -1 -1")]
    [InlineData(300, "-1 -1 -1 1")]
    [InlineData(0, "-1 6")]
    public void The_wheel_turns_a_list_by_as_many_cells_as_notches(float place, string notches)
    {
        // The list starts one cell in, at 100, and a negative turn leads further down. Eight turns
        // of -0.05 make 0.4 of a notch and move nothing; -0.05 -0.5 -0.5 passes one whole notch
        // and gives 200. Three notches forward and one back end at 300, and -1 6 would lead above
        // the start, so it stops at 0.
        var list = List(20, VaskScrollView.ListScrollType.Vertical, VaskScrollView.ListSnapType.Near);
        list.SetScrollPosition(new Vector2(0, 100));
        // The wheel turns what lies under the mouse, so the mouse is put over the list's touch
        // area first.
        Input.Move(Input.Mouse, new Vector2(600, 400));
        foreach (var turned in notches.Split(' '))
        {
            Input.Turn(float.Parse(turned, System.Globalization.CultureInfo.InvariantCulture));
            Step(2);
        }
        Seconds(1);
        Assert.Equal((place, VaskScrollView.ScrollState.None), (list.CellGrid.Object.Y, list.CurrentScrollState));
    }

    [Fact]
    public void A_tap_moves_nothing()
    {
        var list = List(5, VaskScrollView.ListScrollType.Vertical, VaskScrollView.ListSnapType.Forward);
        Tap(Find("List/Touch"));
        Seconds(1);
        // Even with a snap that goes forward, a tap neither moves the list to the next cell nor
        // reports a rest.
        Assert.Equal((0, 0), (list.CellGrid.Object.Y, told.Count));
    }

    [Fact]
    public void A_list_pulled_beyond_its_end_springs_back()
    {
        var list = List(5, VaskScrollView.ListScrollType.Vertical, VaskScrollView.ListSnapType.Near, spring: true);
        Fling(new Vector2(0, -30));
        // The finger pulled the grid back from 0, so it must be seen below 0 before the spring has
        // brought it home.
        Assert.True(list.CellGrid.Object.Y < 0);
        Seconds(2);
        Assert.Equal((0, VaskScrollView.ScrollState.None), (list.CellGrid.Object.Y, list.CurrentScrollState));
        Assert.Equal(["rest"], told);
    }

    [Fact]
    public void A_list_without_cells_to_settle_on_still_comes_to_rest()
    {
        // A thousand cells leave enough room for the fling to run out by itself, away from the
        // list's end.
        List(1000, VaskScrollView.ListScrollType.Vertical, VaskScrollView.ListSnapType.None);
        Fling(new Vector2(0, 40));
        Seconds(5);
        Assert.Equal(["rest"], told);
    }

    [Fact]
    public void A_fixed_list_stays_and_tells_how_many_cells_went_by()
    {
        var list = List(9, VaskScrollView.ListScrollType.Vertical, VaskScrollView.ListSnapType.Near, isFixed: true);
        var shifted = 0;
        // Both callbacks share one counter, since cells pass while dragging as well as while the
        // list moves by itself. Forward counts up, the other direction down.
        list.OnSwitchCellInDraggingCallback = list.OnAdjustListPositionCallback = (count, direction) =>
            shifted += direction == VaskScrollView.CellSwitchDirection.Forward ? count : -count;
        list.OnDragList(new Gesture { Delta = new Vector2(0, 250) });
        // The grid keeps just the part below one cell, 250 = 2 * 100 + 50. Going back 350 from
        // there leads to -100, which is one cell before the start and no remainder.
        Assert.Equal((2, 50), (shifted, list.CellGrid.Object.Y));
        list.OnDragList(new Gesture { Delta = new Vector2(0, -350) });
        Assert.Equal((-1, 0), (shifted, list.CellGrid.Object.Y));

        list.ScrollToCommandedPosition(new Vector2(0, 420));
        Seconds(1);
        // The command counts from the present place: 420 is four more cells, -1 + 4 = 3, and 20
        // over. The remainder stays although the list snaps to the nearest cell.
        Assert.Equal((3, 20), (shifted, list.CellGrid.Object.Y));
        Assert.Equal(["rest"], told);
    }

    [Fact]
    public void A_list_that_is_held_still_and_let_go_stays()
    {
        var list = List(20, VaskScrollView.ListScrollType.Vertical, VaskScrollView.ListSnapType.None);
        list.SetScrollPosition(new Vector2(0, 500));
        // Drag keeps the finger still for some steps after its move of 90, so the lift has no
        // speed left to throw the list with: 500 - 90 = 410.
        Drag(new Vector2(600, 400), new Vector2(600, 310));
        var held = list.CellGrid.Object.Y;
        Input.Lift(1);
        Seconds(2);
        Assert.Equal((410, 410), (held, list.CellGrid.Object.Y));
        Assert.Equal(["rest", "rest"], told);
    }

    [Fact]
    public void Thumbs_that_take_turns_leave_a_list_on_a_cell()
    {
        var list = List(20, VaskScrollView.ListScrollType.Vertical, VaskScrollView.ListSnapType.Near);
        Drag(new Vector2(600, 300), new Vector2(600, 340));
        // The second finger comes down before the first is lifted, so the list is held throughout.
        // It was pulled by 40, less than half a cell, and must go back to 0 with a single rest.
        Input.Press(2, new Vector2(700, 300));
        Step();
        Input.Lift(1);
        Step();
        Input.Lift(2);
        Seconds(1);
        Assert.Equal((0, VaskScrollView.ScrollState.None), (list.CellGrid.Object.Y, list.CurrentScrollState));
        Assert.Equal(["rest"], told);
    }

    [Fact]
    public void A_list_that_is_cleared_while_it_glides_binds_nothing()
    {
        var rows = Thousand();
        rows.ListScrollView.Glide(3000);
        Step();
        // The glide is still running when the cells go; a step that tried to fill one of them
        // would show in Errors.
        rows.clear();
        Seconds(1);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Columns_cells_and_spacing_can_change_between_loads()
    {
        var rows = Thousand();
        (rows.entriesPerRow, rows.instantiatedEntries, rows.DynamicScrollView.Container.TopSpacing) = (2, 22, 40);
        rows.loadEntriesView();
        Assert.Equal(Enumerable.Range(0, 22), rows.Visible);
        // Entry 1 is now the second column of the first row: without spacing its middle lies at
        // half of 188, and the top spacing of 40 plus half of 60 puts it at -70.
        Assert.Equal((94, -70), (rows.entriesView[1].Object.X, rows.entriesView[1].Object.Y));
    }

    [Fact]
    public void The_scroll_bars_thumb_follows_a_finger_without_a_jump()
    {
        var rows = Thousand();
        var bar = rows.ListScrollView.Bar!;
        var thumb = Camera.Of(RenderLayer.UI)!.ToScreen(bar.Thumb.Object.WorldPosition);
        // The grip is 10 off the thumb's middle on purpose. A bar that pulled the middle under the
        // finger would miss the value expected below.
        var grip = new Vector2(thumb.X, thumb.Y - 10);
        // Half of the free way, track less thumb, is a value of 0.5 and brings entry 500 of 1000
        // into view.
        Drag(grip, grip - new Vector2(0, (bar.Track.Height - bar.Thumb.Height) / 2));
        Assert.Equal(0.5, bar.Value, 0.005);
        Assert.Contains(500, rows.Visible);
        Assert.Equal("scroll_thumb_pressed", ((Sprite)bar.Thumb).ImageName);
    }

    static Rows Thousand()
    {
        var list = DynamicList("List", 400, 500);
        var rows = list.Object.Put(new Rows { DynamicScrollView = list, EntryTemplate = Row.Template });
        Show(list.Object.Parent!);
        rows.entriesFilteredModel.AddRange(Enumerable.Range(0, 1000));
        rows.loadEntriesView();
        Step();
        return rows;
    }

    /// <summary>The finger stays down, and still.</summary>
    static void Drag(Vector2 from, Vector2 to)
    {
        Input.Press(1, from);
        Step();
        Input.Move(1, to);
        Step(6);
    }

    static void Show(SceneObject part)
    {
        // The part must be live in the UI layer before entries are loaded or a list is
        // initialised, so callers do that after this.
        part.SetParent(Screens.GetLayerObject(DisplayLayerType.Layer_UI));
        Step(2);
    }

    VaskScrollView List(
        int cells, VaskScrollView.ListScrollType type, VaskScrollView.ListSnapType snap, bool spring = false, bool isFixed = false)
    {
        var arrangement = type == VaskScrollView.ListScrollType.Vertical ? GridArrangement.Vertical : GridArrangement.Horizontal;
        var grid = Group("Grid").Put(new Grid { Arrangement = arrangement, CellWidth = 100, CellHeight = 100 });
        var list = Group("List", grid).Put(new VaskScrollView
        {
            CellGrid = grid,
            ScrollType = type,
            SnapType = snap,
            IsEnableSpring = spring,
            FixedNumberCell = isFixed,
            LoopType = isFixed ? VaskScrollView.ListLoopType.Loop : VaskScrollView.ListLoopType.None,
        });
        // The touch area of 1000 by 700 is much larger than the cells and lies around the window's
        // middle, so the fixed places that the tests touch fall within it.
        var touch = Group("Touch").Add(new BoxCollider { Size = new Vector2(1000, 700) });
        list.Object.AddChild(touch);
        GestureTriggerUtility.RegisterScrollViewGestureTriggerCallback(list, touch.Put(new GestureTrigger()));
        Show(list);
        list.Init(cells);
        // Set after Init, so that told holds just what the test itself sets off.
        list.OnFinishScrollCallback = _ => told.Add("rest");
        return list;
    }

    static void Fling(Vector2 pixelsPerStep)
    {
        // Starts three steps' way before the middle and ends as far beyond it, so the path stays
        // on the touch area in either direction. The lift follows the last move without a pause,
        // which leaves the list its speed.
        var place = new Vector2(Display.Width, Display.Height) / 2 - pixelsPerStep * 3;
        Input.Press(1, place);
        Step();
        for (var i = 0; i < 6; i++)
        {
            Input.Move(1, place += pixelsPerStep);
            Step();
        }
        Input.Lift(1);
        Step(2);
    }

    sealed class Rows : DynamicScrollController<int, Row>
    {
        /// <summary>
        /// Unused cells stay in entriesView but inactive, and reused ones are in no fixed order, so
        /// the entries are filtered and sorted.
        /// </summary>
        public List<int> Visible => [.. entriesView.Where(view => view.Object.Active).Select(view => view.Model).Order()];

        protected override void bindEntry(Row entryView, int entryModel) => entryView.Show(entryModel);
    }

    sealed class Row : Component, IDynamicScrollEntryView
    {
        public int Model { get; private set; }

        public static SceneObject Template() => Button("Row", Look.Quiet, "0", 188, 60).Object.Add(new Row());

        public Widget GetUIWidget() => Get<Sprite>()!;

        public void DestroyView() { }

        public void Show(int model)
        {
            Model = model;
            // Formats on the stack, because a string here would break the test that counts
            // allocations. Eight characters are room enough for the entries used here, up to 999.
            Span<char> text = stackalloc char[8];
            model.TryFormat(text, out var length);
            Object.GetBelow<Label>()!.SetText(text[..length]);
        }
    }
}
