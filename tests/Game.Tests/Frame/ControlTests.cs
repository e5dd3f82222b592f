/*
 * Plays a user's taps, presses and keys on buttons, radio groups, tabs, popup lists, sliders,
 * numbers, gauges and faders, and checks what they show and call. The constructor opens the
 * screen, Show puts a part on the UI layer, and Click counts calls in clicks. Input takes effect
 * as game time advances, so tests wait with Step or Seconds between actions. Many waits of about
 * 0.3 seconds are there to let the guard against quick second clicks run out.
 */
using System.Numerics;
using Lanelight.Engine;
using Lanelight.Frame;
using static Lanelight.Frame.Templates;
using Type = Lanelight.Frame.Type;

namespace Lanelight.Game.Tests.Frame;

public sealed class ControlTests : FrameTest
{
    int clicks;

    public ControlTests() => Open();

    /// <summary>
    /// Attaches the part to the UI layer and runs one step, so that it has been part of the running
    /// scene before a test touches it.
    /// </summary>
    static T Show<T>(T part) where T : Component
    {
        part.Object.SetParent(Screens.GetLayerObject(DisplayLayerType.Layer_UI));
        Step();
        return part;
    }

    void Click() => clicks++;

    [Fact]
    public void A_click_soon_after_any_other_is_dropped()
    {
        var left = Show(Button("Left", Look.Primary, "").Calls(Click).At(-300, 0));
        var right = Show(Button("Right", Look.Primary, "").Calls(Click).At(300, 0));
        Tap(left);
        // The guard is shared between buttons, so this tap on a different one is dropped. A
        // quarter of a second later the same tap counts.
        Tap(right);
        Assert.Equal(1, clicks);
        Seconds(0.25);
        Tap(right);
        Assert.Equal(2, clicks);

        // Lifts the guard for this button, so a tap straight after the last one counts.
        right.EnableDoubleTap = true;
        Tap(right);
        Assert.Equal(3, clicks);
    }

    [Fact]
    public void A_long_press_is_no_click_where_somebody_waits_for_it()
    {
        List<string> told = [];
        var button = Show(Button("Button", Look.Primary, "").Calls(() => told.Add("click")));
        // Presses the middle of the display, where a part without a position lies. The wait after
        // lifting keeps the next press clear of the click guard.
        void Hold(double seconds)
        {
            Input.Press(1, new(Display.Width / 2, Display.Height / 2));
            Seconds(seconds);
            Input.Lift(1);
            Seconds(0.3);
        }

        // Nobody listens for a long press yet, so even 0.7 seconds end as a click. With listeners
        // the same hold gives "long" and "release" and no click, while 0.3 seconds remain a click.
        Hold(0.7);
        Assert.Equal(["click"], told);
        button.OnLongPressEventList += () => told.Add("long");
        button.OnReleaseLongPressEventList += () => told.Add("release");
        Hold(0.7);
        Hold(0.3);
        Assert.Equal(["click", "long", "release", "click"], told);
    }

    [Fact]
    public void A_failing_click_leaves_all_buttons_alive()
    {
        // The failing handler comes first. Each of the two taps must log its error, still reach
        // Click and leave the button usable.
        var button = Show(Button("Button", Look.Primary, "").Calls(() => throw new InvalidOperationException()).Calls(Click));
        Tap(button);
        Seconds(0.3);
        Tap(button);
        Assert.Equal(2, clicks);
        Assert.Equal(2, Errors.Count);
    }

    [Fact]
    public void One_radio_button_is_checked_always()
    {
        var group = Show(RadioGroup("Group", 2, 200, "a", "b", "c", "d", "e"));
        group.Init(Click);
        Assert.Equal((0, 0), (group.GetCheckedRadioButtonIndex(), clicks));
        // Two columns put index 4 in the third row, first column: two rows down at 52 each gives
        // -104.
        var fifth = Find("Group/radioButton_4");
        Assert.Equal((0, -104), (fifth.X, fifth.Y));

        Tap(fifth);
        Assert.Equal((4, 1), (group.GetCheckedRadioButtonIndex(), clicks));
        // Check moves the mark without calling back, while ClickRadioButton acts like a tap and
        // does call.
        group.Check(2);
        Assert.Equal((2, 1), (group.GetCheckedRadioButtonIndex(), clicks));
        group.ClickRadioButton(1);
        Assert.Equal((1, 2), (group.GetCheckedRadioButtonIndex(), clicks));
    }

    [Fact]
    public void A_tab_tells_only_when_it_becomes_active()
    {
        var tabs = Show(Tabs("Tabs", 600, "a", "b", "c"));
        // Set before Init, so the count of 0 below also shows that choosing the first tab by code
        // isn't reported.
        tabs.OnActiveTab = _ => clicks++;
        tabs.Init(1);
        Tap(Find("Tabs/Tab1"));
        Assert.Equal(0, clicks);
        Seconds(0.3);
        Tap(Find("Tabs/Tab2"));
        Assert.Equal((1, 2), (clicks, tabs.CurrentActiveTab!.TabIndex));
    }

    [Fact]
    public void A_popup_list_chooses_and_closes_before_what_lies_behind()
    {
        var list = Show(PopupList("List", 236, "a", "b", "c"));
        var other = Show(PopupList("Other", 236, "a", "b").At(400, 0));
        Assert.Equal("a", list.Value);
        Tap(list);
        Seconds(0.3);
        // While one list is open, another refuses to open.
        other.Show();
        Assert.False(other.IsOpen);
        Tap(Find("Drop-down List/Window/2"));
        Assert.Equal("c", list.Value);

        Seconds(0.3);
        list.Show();
        Seconds(0.3);
        Back();
        Assert.False(list.IsOpen);
        Seconds(0.3);
        list.Show();
        Seconds(0.3);
        // The tap outside only closes the open list. It isn't passed on to the other one, and the
        // value stays "c".
        Tap(other);
        Assert.Equal(("c", false, false), (list.Value, list.IsOpen, other.IsOpen));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Enter_in_an_open_popup_list_chooses_and_presses_nothing_behind()
    {
        // This component turns Enter into a press of the main button. With the list open, the key
        // must go to the list and leave "Open" alone.
        Scene.Add(new SceneObject("Keys", new MainButtonKey()));
        var list = Show(PopupList("List", 236, "a", "b"));
        Show(Button("Open", Look.Primary, "").Calls(Click).At(400, 0));
        list.Show();
        Seconds(1);
        Press(Key.Down);
        Press(Key.Enter);
        Assert.Equal(("b", false, 0), (list.Value, list.IsOpen, clicks));
    }

    [Fact]
    public void Numbers_count_to_their_end()
    {
        var number = Show(Number("Number", Type.Row));
        number.SetNumber(5);
        // 5 - 10 stops at 0 and doesn't go negative.
        number.AddNumber(-10);
        Assert.Equal(0, number.Number);
        // The target is beyond 32 bits, so a narrower type anywhere in the count would show.
        // Halfway through, the number lies strictly between start and target.
        number.SetNumber(123_456_789_012, LabelNumber.TargetMode.Leap, 0.5f, Click);
        Seconds(0.25);
        Assert.InRange(number.Number, 1, 123_456_789_011);
        Seconds(0.5);
        Assert.Equal(("123,456,789,012", 1), (number.Label.Text, clicks));
    }

    [Fact]
    public void A_gauge_reports_its_end_also_when_skipped()
    {
        var gauge = Show(Gauge("Gauge", 200, 10));
        gauge.Init(0, 100, 0);
        gauge.Play(150, 0.1f, 0.3f, Click);
        Seconds(0.6);
        // The value may exceed the maximum of 100, but ratio and fill stop at 1.
        Assert.Equal((150, 1, 1, 1), (gauge.CurrentValue, gauge.CurrentRatio, gauge.GaugeSprite.FillAmount, clicks));
        gauge.Play(50, 0, 1, Click);
        gauge.SkipAnimation();
        // The second skip finds nothing running and must not call back again.
        gauge.SkipAnimation();
        Assert.Equal((50, 2), (gauge.CurrentValue, clicks));
    }

    [Fact]
    public void What_the_end_of_an_instant_animation_starts_can_be_stopped()
    {
        var gauge = Show(Gauge("Gauge", 200, 10));
        gauge.Init(0, 100, 0);
        // With no time to run, the animation ends inside Play and its callback starts the next
        // one. Finishing the first must not wipe out the second, or IsPlay would be false.
        gauge.Play(10, 0, 0, () => gauge.Play(90, 0, 1));
        Assert.True(gauge.IsPlay);
        gauge.SkipAnimation();
        Assert.Equal(90, gauge.CurrentValue);

        var number = Show(Number("Number", Type.Row));
        number.SetNumber(10, LabelNumber.TargetMode.Leap, 0, () => number.SetNumber(90, LabelNumber.TargetMode.Leap, 1));
        // Stops the one-second count towards 90 that the callback started. After 1.5 seconds the
        // number would otherwise stand at 90.
        number.SetNumber(5);
        Seconds(1.5);
        Assert.Equal(5, number.Number);
    }

    [Fact]
    public void A_button_is_down_only_while_the_finger_is_on_it()
    {
        var face = Show(Button("Button", Look.Primary, "").Calls(Click)).Get<Sprite>()!;
        Input.Press(1, Middle);
        Step();
        // The finger leaves the button without lifting, then returns. The pressed look must follow
        // it both ways.
        Input.Move(1, Middle + new Vector2(0, 200));
        Step();
        Assert.Same(Look.Primary.In(ButtonState.Normal), face.Image);
        Input.Move(1, Middle);
        Step();
        Assert.Same(Look.Primary.In(ButtonState.Pressed), face.Image);
    }

    [Fact]
    public void A_button_that_shows_takes_another_look_at_once()
    {
        var button = Show(Button("Button", Look.Gold, "").Calls(Click));
        button.Look = Look.Quiet;
        // No step runs in between, so the setter itself has to change the image.
        Assert.Same(Look.Quiet.In(ButtonState.Normal), button.Get<Sprite>()!.Image);
    }

    [Fact]
    public void A_sliders_knob_shows_that_it_is_held_or_off()
    {
        var slider = Show(Slider("Slider", 300));
        var knob = slider.Thumb!.Get<Sprite>()!;
        Input.Press(1, Middle);
        Step();
        Assert.Equal("knob_pressed", knob.ImageName);
        // Being off wins over being held, although the finger is still down.
        slider.Enabled = false;
        Step();
        Assert.Equal("knob_disabled", knob.ImageName);
        // The finger lifts while the slider is off. Switched on again, the knob must not look
        // held.
        Input.Lift(1);
        Step();
        slider.Enabled = true;
        Step();
        Assert.Equal("knob_normal", knob.ImageName);
    }

    /// <summary>
    /// Covers a list above and below the middle, and one with 30 rows.
    /// </summary>
    [Theory]
    [InlineData(12, 20)]
    [InlineData(12, -20)]
    [InlineData(30, 20)]
    public void A_long_popup_list_stays_in_the_view_and_ticks_its_value(int items, float y)
    {
        var list = Show(PopupList("List", 236, [.. Enumerable.Range(0, items).Select(item => $"{item}")]).At(0, y));
        list.Show();
        var (bottom, _, top, _) = Find("Drop-down List/Window").Get<Widget>()!.WorldCorners;
        // The view reaches from -1 to 1 in world units.
        Assert.True(bottom.Y >= -1 && top.Y <= 1);

        // Moves the pointer 150 away from the middle, against the sign of y. The highlight leaves
        // row 0 for the row under the pointer, but the tick stays with the chosen value.
        Input.Move(Input.Mouse, Middle + new Vector2(0, -Math.Sign(y) * 150));
        Seconds(0.3);
        Assert.NotEqual(Find("Window/0").Y, Find("Window/Highlight").Y);
        var ticked = Find("Drop-down List/Window").Children.Where(row => row.Child("Mark") is { Active: true });
        Assert.Equal(["0"], ticked.Select(row => row.Name));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_popup_list_closes_below_a_dialog_or_the_tap_cover(bool isDialog)
    {
        var list = Show(PopupList("List", 236, "a", "b"));
        list.Show();
        Seconds(0.3);
        Assert.True(list.IsOpen);
        if (isDialog)
            Lanelight.Frame.Dialogs.Tell(new("Error"), new("No connection"), layer: DisplayLayerType.Layer_TopMost);
        else
            Screens.DisableTapScreen(this);
        // One step is enough for the list to notice what now covers it, with no input at all.
        Step();
        Assert.False(list.IsOpen);
    }

    [Fact]
    public void A_popup_list_that_is_switched_off_while_open_closes_and_looks_off()
    {
        var list = Show(PopupList("List", 236, "a", "b"));
        list.Show();
        Seconds(0.3);
        list.Button.Enabled = false;
        Step();
        Assert.False(list.IsOpen);
        Assert.Same(Look.List.In(ButtonState.Disabled), list.Get<Sprite>()!.Image);
    }

    [Fact]
    public void A_fade_without_time_is_there_at_once()
    {
        Screens.FadeOut(0, 0);
        Assert.Equal(1, Screens.FadeController.CurrentColor.A);
        // Half of a one-second fade leaves the alpha near 0.5.
        Screens.FadeIn(0, 1);
        Seconds(0.5);
        Assert.InRange(Screens.FadeController.CurrentColor.A, 0.4, 0.6);
    }

    [Fact]
    public void A_clear_fader_that_has_never_been_on_plays()
    {
        var fader = Fill("Veil", Color.Black, 10, 10).Object.Put(new ColorFader { DefaultColor = Color.Black.WithAlpha(0) });
        // The object is switched off before it has ever been in the scene, so Play has to activate
        // it and still run to the end.
        fader.Object.Active = false;
        Show(fader).Play(Color.Black, 0, 0.2f, Click);
        Seconds(0.5);
        Assert.Equal((1, 1, true), (clicks, fader.CurrentColor.A, fader.Object.Active));
        Assert.Empty(Errors);
    }

    static Vector2 Middle => new Vector2(Display.Width, Display.Height) / 2;
}
