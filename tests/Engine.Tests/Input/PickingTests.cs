/*
 * Checks which object a screen point belongs to, and which touch events objects then hear. The
 * first tests build overlapping objects with Add and ask Scene.ObjectAt through At. The later ones
 * feed Input, advance with Step and compare what a Listener wrote down, in order. Small components
 * such as Closing and Handing change the scene or the finger's owner from inside an event, to
 * check that picking and delivery keep up.
 */
using System.Numerics;

namespace Lanelight.Engine.Tests;

public class PickingTests : EngineTest
{
    /// <summary>
    /// Draws nothing and serves just to give an object a depth, which is set when the object wakes.
    /// </summary>
    sealed class Box(int depth = 0) : Widget
    {
        public Box At(int newDepth)
        {
            Depth = newDepth;
            return this;
        }

        protected internal override void OnWake() => At(depth);

        protected internal override void Draw(Canvas canvas, float alpha) { }
    }

    /// <summary>
    /// Writes down each event as a word. Take empties the list, so each comparison covers what came
    /// since the one before.
    /// </summary>
    sealed class Listener : Component, ITouchable
    {
        public List<string> Heard { get; } = [];

        void ITouchable.OnPress(bool isPressed) => Heard.Add(isPressed ? "press" : "release");
        void ITouchable.OnClick() => Heard.Add("click");
        void ITouchable.OnDragStart() => Heard.Add("start");
        void ITouchable.OnDrag(Vector2 pixels) => Heard.Add($"drag {pixels.X:0}");
        void ITouchable.OnDragEnd() => Heard.Add("end");
        void ITouchable.OnDragOut() => Heard.Add("out");
        void ITouchable.OnDragOver() => Heard.Add("over");
        void ITouchable.OnHover(bool isOver) => Heard.Add(isOver ? "hover" : "unhover");

        public string Take()
        {
            var heard = string.Join(", ", Heard);
            Heard.Clear();
            return heard;
        }
    }

    /// <summary>
    /// Everything is attached before the object joins its parent. The tests count on the box
    /// reaching past 45 units to each side, but not to 51.
    /// </summary>
    SceneObject Add(string name, int depth = 0, SceneObject? parent = null, float z = 0, params ReadOnlySpan<Component> more)
    {
        var item = new SceneObject(name, new Box(depth), new BoxCollider()) { Layer = RenderLayer.UI }.At(0, 0, z);
        foreach (var component in more)
            item.Add(component);
        (parent ?? Root).AddChild(item);
        return item;
    }

    static string? At(float x, float y) => Scene.ObjectAt(Screen(x, y))?.Name;

    [Fact]
    public void What_is_drawn_in_front_is_touched_first()
    {
        Add("low", depth: 1);
        Add("high", depth: 2);
        Add("nearer", depth: 1, z: -5);
        // Depth goes before z: 2 wins over 1, although the other object is nearer.
        Assert.Equal("high", At(0, 0));
        Assert.Null(At(51, 0));

        var panel = new SceneObject("panel", new Panel { Depth = 1 });
        Root.AddChild(panel);
        // The panel's depth goes before that of the widget, so even -3 in a panel of depth 1 beats
        // 2 in the root panel.
        Add("in panel", depth: -3, parent: panel);
        Assert.Equal("in panel", At(0, 0));

        panel.Active = false;
        Scene.Find("high")!.Get<BoxCollider>()!.Enabled = false;
        // With the panel and the collider of "high" off, two boxes of depth 1 are left, and now z
        // decides between them.
        Assert.Equal("nearer", At(0, 0));
    }

    [Fact]
    public void A_container_never_covers_what_it_holds_and_undrawn_things_go_by_z()
    {
        var cell = new SceneObject("cell", new BoxCollider { Size = new(200, 200) }) { Layer = RenderLayer.UI };
        Root.AddChild(cell);
        Add("button", depth: 3, parent: cell);
        Assert.Equal("button", At(0, 0));
        Assert.Equal("cell", At(80, 0));

        var far = new SceneObject("far", new BoxCollider { Size = new(50, 50) }) { Layer = RenderLayer.UI }.At(300, 0);
        var near = new SceneObject("near", new BoxCollider { Size = new(50, 50) }) { Layer = RenderLayer.UI }.At(300, 0, -4000);
        // The far one is added last, so that the order of adding cannot be what lets the near one
        // win.
        Root.AddChildren(near, far);
        Assert.Equal("near", At(300, 0));
    }

    [Fact]
    public void Clipped_parts_shrunk_things_and_other_cameras_layers_are_not_hit()
    {
        // The clip area runs from 20 - 30 = -10 to 20 + 30 = 50, so 45 is inside and -15 outside,
        // though the box itself covers both.
        var list = new SceneObject("list", new Panel { Clips = true, ClipSize = new(60, 60), ClipOffset = new(20, 0) });
        Root.AddChild(list);
        var cell = Add("cell", parent: list);
        Assert.Equal("cell", At(45, 0));
        Assert.Null(At(-15, 0));

        cell.Scale = Vector2.Zero;
        Assert.Null(At(0, 0));
        cell.Scale = Vector2.One;

        var map = RenderLayer.Named("Map");
        Scene.Add(new SceneObject("Map camera", new Camera { Mask = map.Mask, Depth = -1 }));
        var place = Add("place");
        place.Layer = map;
        Assert.Equal("cell", At(0, 0));
        cell.Active = false;
        // The other camera's object is found too, but not before the one in front of it is gone.
        Assert.Equal("place", At(0, 0));
    }

    [Fact]
    public void Only_the_topmost_at_its_own_place_may_be_pressed_by_the_back_key()
    {
        var button = Add("button");
        Assert.Same(button, Scene.ObjectAt(button));
        Add("cover", depth: 10);
        Assert.NotSame(button, Scene.ObjectAt(button));
    }

    [Fact]
    public void A_trigger_that_is_off_lets_touches_through_unless_a_button_shares_its_place()
    {
        var trigger = new GestureTrigger();
        Add("behind");
        var front = Add("front", depth: 1, more: trigger);
        trigger.Enabled = false;
        Assert.Equal("behind", At(0, 0));
        front.Add(new Listener());
        // A collider with just a disabled trigger does not stop a touch. The listener makes the
        // object a target of its own again.
        Assert.Equal("front", At(0, 0));
    }

    [Fact]
    public void Who_is_pressed_keeps_the_finger_until_it_lifts()
    {
        var (left, right) = (new Listener(), new Listener());
        Add("left", more: left);
        Add("right", more: right).At(200, 0);

        Input.Press(1, Screen(0, 0));
        Step();
        Assert.Equal("press", left.Take());
        Input.Move(1, Screen(200, 0));
        Step(2);
        // The second step brings no movement and still reports a drag, of 0.
        Assert.Equal("out, start, drag 200, drag 0", left.Take());
        Input.Lift(1);
        Step();
        Assert.Equal("end, release", left.Take());
        // The finger belongs to the one it pressed, so the object below it hears nothing, not even
        // that something was dragged over it. Lifting it there makes no click for either.
        Assert.Empty(right.Heard);

        Input.Press(1, Screen(200, 0));
        Input.Lift(1);
        Step(2);
        Assert.Equal("press, release, click", right.Take());
    }

    sealed class Closing : Component, ITouchable
    {
        void ITouchable.OnClick() => Object.Destroy();
    }

    [Fact]
    public void What_a_click_destroys_is_not_below_the_mouse_any_more()
    {
        Add("behind");
        Add("dialog", depth: 1, more: new Closing());
        Input.Press(Input.Mouse, Screen(0, 0));
        Input.Lift(Input.Mouse);
        Step(2);
        // The mouse has not moved since the click, so the hovered object must be looked up anew
        // after the destruction.
        Assert.Equal("behind", Finger.Hovered?.Name);
    }

    [Fact]
    public void A_list_takes_a_drag_over_from_a_button()
    {
        var (button, list) = (new Listener(), new Listener());
        // It has no collider, so the finger reaches it by being handed over and not by picking.
        var listObject = new SceneObject("list", list);
        Root.AddChild(listObject);
        Add("button", more: [button, new Handing { To = listObject }]);

        Input.Press(1, Screen(0, 0));
        Step();
        Input.Move(1, Screen(30, 0));
        Step();
        Input.Lift(1);
        Step();
        Assert.Equal("press, start, end, release", button.Take());
        // The button gets its end and release at once. The list gets a full beginning and the
        // whole movement of 30 that started the drag, so none of it is lost.
        Assert.Equal("press, start, drag 30, end, release", list.Take());
    }

    sealed class Handing : Component, ITouchable
    {
        public required SceneObject To { get; init; }

        /// <summary>
        /// Current is the finger whose event is being delivered, so this relies on being called
        /// from within one.
        /// </summary>
        void ITouchable.OnDragStart() => Finger.Current!.GiveTo(To);
    }

    [Fact]
    public void The_mouse_hovers_until_it_leaves_or_a_finger_touches()
    {
        var listener = new Listener();
        Add("button", more: listener);
        Input.Move(Input.Mouse, Screen(0, 0));
        Step();
        Assert.Equal("hover", listener.Take());
        Input.Leave();
        Step();
        Input.Move(Input.Mouse, Screen(0, 0));
        Step();
        Assert.Equal("unhover, hover", listener.Take());
        Input.Press(3, Screen(300, 0));
        // A finger that lands elsewhere ends the hover, though the mouse still rests on the
        // button.
        Step();
        Assert.Equal("unhover", listener.Take());
    }
}
