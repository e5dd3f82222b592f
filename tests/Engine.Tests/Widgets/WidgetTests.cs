/*
 * Puts widgets under the test's root, feeds them simulated input and checks where they end up and
 * what they report. Presses, keys and wheel turns are taken at the next Step, so a test queues
 * input, steps and then asserts. Positions have their origin in the middle of the view and y grows
 * upwards, which is why rows further down have negative numbers. The text field and the scroll
 * view have classes of their own, whose constructors build a fresh one for each test.
 */
namespace Lanelight.Engine.Tests;

public class WidgetTests : EngineTest
{
    SceneObject Add(SceneObject item)
    {
        Root.AddChild(item.SetLayerBelow(RenderLayer.UI));
        return item;
    }

    [Fact]
    public void A_grid_lays_out_its_children_in_order_at_start_and_on_demand()
    {
        var grid = new Grid { CellWidth = 100, CellHeight = 50, CellsPerLine = 2 };
        var item = Add(new SceneObject("grid", grid));
        for (var i = 0; i < 4; i++)
            item.AddChild(new SceneObject($"cell{i}") { Active = i != 1 });
        Step();
        // The inactive cell1 is passed over and stays at 0, 0, so cell2 takes the second place and
        // cell3 begins the next line at -50.
        Assert.Equal([(0, 0), (0, 0), (100, 0), (0, -50)], item.Children.Select(cell => ((int)cell.X, (int)cell.Y)));

        (grid.CountsInactive, grid.Arrangement, grid.Enabled) = (true, GridArrangement.Vertical, false);
        item.Children[3].SiblingIndex = 0;
        Step();
        // Now the first child, cell3 would be at 0 if a Step had laid the grid out again.
        // Reposition does so even while the grid is disabled.
        Assert.Equal(-50, item.Child("cell3")!.Y);
        grid.Reposition();
        Assert.Equal([(0, 0), (0, -50), (100, 0), (100, -50)], item.Children.Select(cell => ((int)cell.X, (int)cell.Y)));
    }

    [Fact]
    public void Anchored_edges_follow_the_view_and_other_widgets()
    {
        var bar = new Image { Height = 40 };
        Add(new SceneObject("bar", bar, new Anchors { Left = new(0, 10), Right = new(1, -10), Top = new(1) }));
        var label = new Image { Width = 100 };
        Add(new SceneObject("label", label, new Anchors { Right = new(0.5f, 0, bar), Top = new(0, -5, bar) }));
        Step();
        // The view is 1334 by 750: 10 off either side leaves 1314, and the top at 375 less half
        // the bar's height gives 355. The label's right edge is at the bar's middle, so its centre
        // is at -50. Its top is 5 below the bar's lower edge: 335 - 5 = 330, and half its height
        // of 100 less is 280.
        Assert.Equal((1314, 355), ((int)MathF.Round(bar.Width), (int)MathF.Round(bar.Object.Y)));
        Assert.Equal((-50, 280), ((int)MathF.Round(label.Object.X), (int)MathF.Round(label.Object.Y)));

        // A narrower display makes the view higher, about 1000 units, so the bar moves to 500 - 20
        // = 480.
        Display.Resize(1000, 750);
        Root.Scale = new(Display.UnitScale);
        Step();
        Assert.Equal(480, bar.Object.Y, 0);
    }

    [Fact]
    public void A_slider_is_set_by_hand_and_by_code_and_tells_each_change_once()
    {
        List<float> heard = [];
        var fill = new Sprite { Width = 200, Height = 20 };
        var slider = new Slider { Foreground = fill, OnChange = heard.Add };
        Add(new SceneObject("slider", slider, new BoxCollider { Size = new(240, 40) }).AddChild(new SceneObject("fill", fill)));
        slider.Value = 0.5f;
        slider.Value = 0.5f;
        // The fill reaches from -100 to 100, so a press at 50 means (50 + 100) / 200 = 0.75. The
        // move to 500 lies far outside and is held at 1.
        Input.Press(1, Screen(50, 0));
        Step();
        Input.Move(1, Screen(500, 0));
        Step();
        Assert.Equal([0.5f, 0.75f, 1], heard.Select(value => MathF.Round(value, 3)));
        Assert.Equal(1, fill.FillAmount);
    }
}

public class TextInputTests : EngineTest
{
    readonly TextInput input;
    readonly List<string> submitted = [];

    /// <summary>
    /// Presses the field once, so that a test starts with an empty field that has the focus.
    /// </summary>
    public TextInputTests()
    {
        var label = new Label { Width = 300, Height = 40, Align = Align.Left };
        input = new TextInput { Label = label, DefaultText = "Name", Limit = 8 };
        // Current must still be the field while it submits, even when a press elsewhere is about
        // to take its focus.
        input.OnSubmit = () => submitted.Add(TextInput.Current!.Value);
        Root.AddChild(new SceneObject("input", input, label, new BoxCollider()).SetLayerBelow(RenderLayer.UI));
        Input.Press(1, Screen(0, 0));
        Input.Lift(1);
        Step(2);
    }

    /// <summary>
    /// Keys go down in the order given, so a modifier has to come first. They are pressed and
    /// released within one Step.
    /// </summary>
    void Press(params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys)
            Input.KeyDown(key);
        foreach (var key in keys)
            Input.KeyUp(key);
        Step();
    }

    [Fact]
    public void Texts_and_keys_are_taken_in_their_order()
    {
        Assert.True(input.IsFocused);
        // The line break and the line separator are dropped. Left then puts the caret before the
        // "o", where the "l" goes in. As it all happens in one Step, this works only if texts and
        // keys keep their order.
        Input.Type("helo\n\u2028");
        Input.KeyDown(Key.Left);
        Input.Type("l");
        Step();
        Assert.Equal("hello", input.Value);

        // The caret stands after "hell", so Shift and Home select just that, and cutting leaves
        // "o". Pasted at the end it makes "ohell".
        Press(Key.Shift, Key.Home);
        Press(Key.Control, Key.X);
        Assert.Equal(("o", "hell"), (input.Value, Clipboard.Text));
        Press(Key.End);
        Press(Key.Control, Key.V);
        Press(Key.Enter);
        Assert.Equal(["ohell"], submitted);
    }

    [Fact]
    public void A_held_key_repeats_in_a_field_and_is_no_press_outside()
    {
        Input.Type("abc");
        // The press removes the "c" and the repeat the "b".
        Input.KeyDown(Key.Backspace);
        Input.KeyRepeats(Key.Backspace);
        Step();
        Assert.Equal("a", input.Value);

        // The field lets go of the focus at the first one.
        Input.KeyDown(Key.Escape);
        Step();
        Assert.False(input.IsFocused);
        // Escape is still held from leaving the field, so its repeat must not count as going back.
        // After it is released, a new press does.
        Input.KeyRepeats(Key.Escape);
        Step();
        Assert.False(BackKey.WentDown);
        Input.KeyUp(Key.Escape);
        Input.KeyDown(Key.Escape);
        Step();
        Assert.True(BackKey.WentDown);
    }

    [Fact]
    public void A_key_that_is_still_down_from_before_writes_nothing()
    {
        input.IsFocused = false;
        Input.KeyDown(Key.Space);
        Step();
        input.IsFocused = true;

        // The system repeats what is held.
        Input.KeyRepeats(Key.Space);
        // This space comes from the repeat of a key that went down before the field had the focus,
        // so it is dropped, while the "a" of a new press is kept.
        Input.Type(" ");
        Input.KeyUp(Key.Space);
        Input.KeyDown(Key.A);
        Input.Type("a");
        Step();
        Assert.Equal("a", input.Value);
    }

    [Fact]
    public void What_is_too_long_is_cut_between_letters()
    {
        // The limit of 8 counts UTF-16 units: seven digits and the two of the note make 9. The
        // note is left out whole rather than split, and the "8" behind it doesn't move up into the
        // free place.
        Input.Type("1234567🎵8");
        Step();
        Assert.Equal("1234567", input.Value);
        input.Value = "🎵🎵";
        Press(Key.Backspace);
        Assert.Equal("🎵", input.Value);
    }

    [Fact]
    public void While_it_has_the_focus_keys_are_only_for_it()
    {
        // Text that is still being composed shows in the label but is not yet part of the value;
        // Type brings the finished text.
        Input.Compose("か");
        Step();
        Assert.Equal(("か", ""), (input.Label.Text, input.Value));
        Input.Compose("");
        Input.Type("花");
        Step();
        Assert.Equal("花", input.Value);

        Press(Key.Escape);
        // Escape puts back the empty value from before the typing, so the default text shows
        // again. The field uses the key up, and BackKey doesn't see it.
        Assert.False(input.IsFocused || BackKey.WentDown);
        Assert.Equal(("", "Name"), (input.Value, input.Label.Text));
    }

    [Fact]
    public void A_press_elsewhere_submits_what_has_changed()
    {
        Input.Type("new");
        Input.Press(1, Screen(500, 300));
        Step();
        Assert.False(input.IsFocused);
        Assert.Equal(["new"], submitted);

        input.IsFocused = true;
        // Pointer 1 is still down, so another one presses. Nothing was typed since the field got
        // the focus back, so nothing more is submitted.
        Input.Press(2, Screen(500, 300));
        Step();
        Assert.Single(submitted);
    }
}

public class ScrollViewTests : EngineTest
{
    readonly ScrollView view = new();
    readonly SceneObject list;

    /// <summary>
    /// Panel and view sit on the list itself: scrolling moves the list, and the clip offset moves
    /// against it to keep the window in place.
    /// </summary>
    public ScrollViewTests()
    {
        list = new SceneObject("list", new Panel { Clips = true, ClipSize = new(300, 200) }, view) { Layer = RenderLayer.UI };
        Root.AddChild(list);
    }

    /// <summary>
    /// Cells are 100 apart from 0 on, so a second call lays its cells over the earlier ones.
    /// ResetPosition comes last because the beginning depends on the cells' extent.
    /// </summary>
    void Fill(int cells)
    {
        for (var i = 0; i < cells; i++)
            list.AddChild(new SceneObject($"cell{i}", new Image(), new BoxCollider(), new DragToScroll()) { Layer = RenderLayer.UI }
                .At(view.IsHorizontal ? i * 100 : 0, view.IsHorizontal ? 0 : -i * 100));
        view.ResetPosition();
    }

    /// <summary>
    /// Moves by x and y per step, with a Step after each move so that the view can take up speed
    /// before the finger lifts.
    /// </summary>
    void Drag(float x, float y, int steps)
    {
        Input.Press(1, Screen(0, 0));
        Step();
        for (var i = 1; i <= steps; i++)
        {
            Input.Move(1, Screen(x * i, y * i));
            Step();
        }
        Input.Lift(1);
        Step();
    }

    [Fact]
    public void It_follows_the_finger_glides_on_and_springs_back_at_its_end()
    {
        // The six cells reach from 50 down to -550 in a window from 100 to -100. So the list
        // begins at 50 and ends at 450.
        Fill(6);
        Assert.Equal(50, list.Y, 3);
        Assert.Equal(-50, list.Get<Panel>()!.ClipOffset.Y, 3);

        Drag(0, 20, 3);
        var released = list.Y;
        Assert.InRange(released, 105, 130);
        Step(200);
        Assert.InRange(list.Y, released + 50, 450);

        view.Move(2000);
        view.Glide(0);
        Drag(0, -20, 1);
        Step(200);
        Assert.Equal(450, list.Y, 0);
        Assert.Equal(-list.Y, list.Get<Panel>()!.ClipOffset.Y, 3);

        // One that still has speed at the end swings beyond it first.
        view.Move(-100);
        Drag(0, 25, 3);
        Step(3);
        Assert.InRange(list.Y, 470, 560);
        Step(200);
        Assert.Equal(450, list.Y, 0);
    }

    [Fact]
    public void Put_back_to_its_beginning_it_shows_nothing_of_what_lies_between()
    {
        Fill(6);
        view.Move(300);
        Step();
        view.ResetPosition();
        // Halfway between two steps the list must already be drawn at its final place, not blended
        // with where the Step before had left it.
        Assert.Equal(list.WorldMatrix, Scene.PlaceNodes(0.5f)[list.NodeIndex].World);
    }

    [Fact]
    public void Content_that_fits_stays_at_its_beginning_and_the_wheel_scrolls_the_rest()
    {
        Fill(1);
        Drag(0, 20, 3);
        Step(100);
        Assert.Equal(50, list.Y, 0);

        Fill(6);
        // The pointer has to be over the view for the wheel to reach it. One notch scrolls by 90,
        // from 50 to 140; five notches back stop at the beginning.
        Input.Move(Input.Mouse, Screen(0, 0));
        Input.Turn(-1);
        Step(100);
        Assert.Equal(140, list.Y, 0);
        Input.Turn(5);
        Step(100);
        Assert.Equal(50, list.Y, 0);
    }

    [Fact]
    public void A_bar_shows_the_place_and_moves_the_view()
    {
        var (track, thumb) = (new Image { Width = 6, Height = 200 }, new Image { Width = 6 });
        var bar = new ScrollBar { Track = track, Thumb = thumb, View = view };
        view.Bar = bar;
        Root.AddChild(new SceneObject("bar", track, bar).AddChild(new SceneObject("thumb", thumb)));
        Fill(4);
        // The window shows 200 of 400, so the thumb takes half of the track. At value 1 the list
        // is at its end, 250, and the thumb is 50 below the middle.
        Assert.Equal((100, 0f), ((int)thumb.Height, bar.Value));
        bar.Value = 1;
        Assert.Equal(250, list.Y, 0);
        Assert.Equal(-50, thumb.Object.Y, 0);

        // A window that grows from nothing is scrolled before it has any size.
        track.Object.Scale = default;
        bar.Value = 0;
        Assert.Equal(50, thumb.Object.Y, 0);
    }

    [Fact]
    public void It_can_rest_only_with_a_child_in_its_middle_and_go_round_for_ever()
    {
        List<string> centred = [];
        // Has to be set before Fill, which places the cells along this direction.
        view.IsHorizontal = true;
        var center = new CenterOnChild { OnCenter = child => centred.Add(child.Name) };
        list.Add(center).Add(new EndlessRow { ItemSize = 100 });
        Fill(4);
        Step();
        center.Center(list.Children[3]);
        Step(60);
        // The drag covers 36, less than half a cell, so distance alone would leave cell3 nearest.
        // The next one is cell0, because the row goes round.
        Drag(-12, 0, 3);
        Step(60);
        Assert.Equal(["cell3", "cell0"], centred);
        Assert.Equal(0, (list.X + list.Children[0].X), 0);
    }
}
