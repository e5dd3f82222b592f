/*
 * Checks which gestures a trigger reports for given finger and wheel input. The constructor
 * subscribes to every gesture kind, with a receiver named after the kind, and puts the trigger on
 * a large box in the middle. Tests feed Input, advance with Step and compare the kinds that Take
 * returns. Take empties seen, so details of a gesture must be looked at before it is called.
 */
using System.Numerics;

namespace Lanelight.Engine.Tests;

public class GestureTests : EngineTest
{
    readonly List<Gesture> seen = [];
    readonly GestureTrigger trigger = new();

    public GestureTests()
    {
        foreach (var kind in Enum.GetValues<GestureKind>())
            trigger.On(kind, seen.Add, $"{kind}Event");
        Root.AddChild(new SceneObject("list", trigger, new BoxCollider { Size = new(1000, 700) }) { Layer = RenderLayer.UI });
    }

    string Take()
    {
        var kinds = string.Join(' ', seen.Select(gesture => gesture.Kind));
        seen.Clear();
        return kinds;
    }

    [Fact]
    public void A_drag_starts_goes_on_every_step_and_ends_with_its_speed()
    {
        Input.Press(1, Screen(0, 0));
        Step();
        Assert.Equal("TouchStart", Take());
        for (var i = 1; i <= 3; i++)
        {
            Input.Move(1, Screen(0, 12 * i));
            Step();
        }
        Assert.Equal(new Vector2(0, 12), seen[^1].Delta);
        // The step that starts the drag also reports its movement, hence three Drags for three
        // moves.
        Assert.Equal("DragStart Drag Drag Drag", Take());

        Input.Lift(1);
        Step();
        var up = seen[^1];
        Assert.Equal("DragEnd TouchUp", Take());
        // This is 480 units a second: two moves of 12 spread over three steps, at 60 steps a
        // second. The step of the lift adds time but no movement, so the result stays below the
        // 720 of the moves alone.
        Assert.Equal(12 * 2 / 3f * 60, up.Delta.Y / up.Seconds, 1);
        Assert.Equal(new Vector2(0, 36), up.Travel);
    }

    [Fact]
    public void A_short_touch_is_a_tap()
    {
        Input.Press(1, Screen(0, 0));
        Input.Lift(1);
        Step(2);
        Assert.Equal("TouchStart TouchUp Tap", Take());
    }

    [Fact]
    public void Two_fingers_and_the_wheel_pinch()
    {
        Input.Press(1, Screen(0, 0));
        Input.Press(2, Screen(100, 0));
        Step();
        seen.Clear();
        Input.Move(2, Screen(130, 0));
        Step();
        // The distance grows from 100 to 130, and the pinch is the difference.
        Assert.Equal(30, Assert.Single(seen, gesture => gesture.Kind == GestureKind.Pinch).Pinch, 3);
        Assert.Equal(2, seen[^1].TouchCount);

        Input.Lift(1);
        Input.Lift(2);
        Step(2);
        seen.Clear();
        Input.Move(Input.Mouse, Screen(0, 0));
        Input.Turn(-1);
        Step();
        Assert.True(Assert.Single(seen).Pinch < 0);
    }

    [Fact]
    public void Switched_off_for_all_they_still_end_what_has_begun()
    {
        Input.Press(1, Screen(0, 0));
        Step();
        Gestures.Enabled = false;
        Input.Move(1, Screen(50, 0));
        Step();
        Input.Lift(1);
        Step();
        // The finger was down before the switch, so its end is still reported, even a DragEnd for
        // a drag whose start was held back.
        Assert.Equal("TouchStart DragEnd TouchUp", Take());

        Input.Press(1, Screen(0, 0));
        Input.Lift(1);
        Step(2);
        Assert.Empty(seen);
    }

    [Fact]
    public void A_receiver_is_switched_by_name_on_all_its_triggers()
    {
        var drag = trigger.Receivers.First(receiver => receiver.Name == "DragEvent");
        var other = new GestureTrigger().Add(drag);
        drag.Enabled = false;
        // Both triggers hold the same receiver object, so switching it off through one silences it
        // on the other.
        Assert.False(other.Listens(GestureKind.Drag));
        Input.Press(1, Screen(0, 0));
        Step();
        Input.Move(1, Screen(50, 0));
        Step();
        Assert.Equal("TouchStart DragStart", Take());
    }
}
