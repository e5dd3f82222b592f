using System.Numerics;

namespace Lanelight.Engine;

/// <summary>
/// A component that fingers act on, through a collider on the same object. Who is pressed keeps the finger until it
/// lifts, wherever it goes. <see cref="Finger.Current"/> tells which finger it is.
/// </summary>
public interface ITouchable
{
    void OnPress(bool isPressed) { }

    /// <summary>Called when a finger came down and lifted over the object without dragging.</summary>
    void OnClick() { }

    /// <summary>Called when the pressing finger has moved too far for a tap.</summary>
    void OnDragStart() { }

    /// <summary>Called in every step of a drag, also while the finger rests.</summary>
    void OnDrag(Vector2 pixels) { }

    void OnDragEnd() { }

    /// <summary>Called when the pressing finger leaves the object.</summary>
    void OnDragOut() { }

    /// <summary>Called when the pressing finger comes back to the object.</summary>
    void OnDragOver() { }

    /// <summary>Called when the mouse comes to the object or leaves it.</summary>
    void OnHover(bool isOver) { }

    /// <summary>Called when the wheel is turned over the object; away from the hand counts up.</summary>
    void OnWheel(float notches) { }
}

/// <summary>A finger as it acts on the scene's objects.</summary>
public sealed class Finger
{
    /// <summary>Beyond this share of the view's width a touch is a drag and no tap.</summary>
    const float DragShare = 0.0075f;

    /// <summary>So many fingers, and the messages of a play's touches, are made ahead: a play allocates nothing.</summary>
    const int UsualFingers = 16;

    static readonly List<Finger> All = [.. Fresh()];
    static readonly Action<ITouchable> Press = static to => to.OnPress(true);
    static readonly Action<ITouchable> Lift = static to => to.OnPress(false);
    static readonly Action<ITouchable> Click = static to => to.OnClick();
    static readonly Action<ITouchable> DragStart = static to => to.OnDragStart();
    static readonly Action<ITouchable> Drag = static to => to.OnDrag(Current!.Delta);
    static readonly Action<ITouchable> DragEnd = static to => to.OnDragEnd();

    static readonly ClickSeries Clicks = new();
    static Vector2 lastPlace;

    bool canClick;
    Vector2 lastDelta;
    Vector2 deltaBefore;

    Finger(int id) => Id = id;

    /// <summary>The finger whose touch is being told to an object at this moment.</summary>
    public static Finger? Current { get; private set; }

    /// <summary>The object under the mouse. None where there is no mouse, or when a finger touched last.</summary>
    public static SceneObject? Hovered { get; private set; }

    public int Id { get; }

    /// <summary>The finger's position in pixels of the view, from its bottom left.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>How far the finger has moved since it came down, in pixels.</summary>
    public Vector2 Travel { get; private set; }

    public bool IsDragging { get; private set; }

    /// <summary>The object that the finger pressed; it gets all that the finger does until it lifts.</summary>
    public SceneObject? Pressed { get; private set; }

    /// <summary>The object below the finger now.</summary>
    public SceneObject? Over { get; private set; }

    /// <summary>The finger's speed over the last three steps, in pixels a second: how fast it is when it lifts.</summary>
    public Vector2 Speed => (Delta + lastDelta + deltaBefore) * (Time.StepsPerSecond / 3f);

    internal Vector2 Delta { get; private set; }

    /// <summary>Whether it came down as the next click of a quick series, on what nobody has seen yet.</summary>
    internal bool IsTooSoon { get; private set; }

    /// <summary>
    /// Whether a click at a position would only belong to a series of quick ones, of which an earlier one has brought something else to
    /// that place.
    /// </summary>
    public static bool IsTooSoonAt(Vector2 position) => IsAtLastPlace(position) && Clicks.IsTooSoonFor(Scene.ObjectAt(lastPlace));

    /// <summary>Keeps the finger's end from counting as a click, since a drag has used it.</summary>
    public void CancelClick() => canClick = false;

    /// <summary>Hands the finger over to another object, a drag too; for the present one it lifts without a click.</summary>
    public void GiveTo(SceneObject receiver)
    {
        if (receiver == Pressed)
            return;
        CancelClick();
        Release();
        Pressed = receiver;
        Tell(Pressed, Press);
        if (IsDragging)
            Tell(Pressed, DragStart);
    }

    internal static void Deliver()
    {
        foreach (var touch in Touches.Now)
        {
            while (All.Count <= touch.FingerId)
                All.Add(new Finger(All.Count));
            // A lane key's finger plays its lane, whatever window has come over that.
            if (touch.IsExact)
                continue;
            Current = All[touch.FingerId];
            Current.Take(touch);
        }
        Current = null;
        Gestures.DeliverPinch();
        Hover();
    }

    internal static Finger WithId(int id) => All[id];

    internal static void Reset()
    {
        All.Clear();
        All.AddRange(Fresh());
        (Current, Hovered) = (null, null);
        Clicks.End();
    }

    static bool IsAtLastPlace(Vector2 position) => Vector2.Distance(position, lastPlace) <= Display.Width * DragShare;

    static IEnumerable<Finger> Fresh() => Enumerable.Range(0, UsualFingers).Select(id => new Finger(id));

    void Take(Touch touch)
    {
        (deltaBefore, lastDelta, Delta) = (lastDelta, Delta, touch.Delta);
        Position = touch.Position;
        Travel += Delta;
        switch (touch.Phase)
        {
            case TouchPhase.Began:
                Begin();
                break;
            case TouchPhase.Moved:
                Move();
                break;
            case TouchPhase.Ended:
                if (Delta != default)
                    Move();
                End(canClick && Scene.ObjectAt(Position) == Pressed);
                break;
            case TouchPhase.Cancelled:
                End(isClick: false);
                break;
        }
    }

    void Begin()
    {
        (Travel, lastDelta, deltaBefore, IsDragging, IsTooSoon) = (default, default, default, false, IsTooSoonAt(Position));
        canClick = !IsTooSoon;
        Pressed = Over = Scene.ObjectAt(Position);
        if (!IsAtLastPlace(Position))
            Clicks.End();
        Count();
        Tell(Pressed, Press);
    }

    void Move()
    {
        if (Delta != default)
            Look();
        if (!IsDragging && Travel.Length() > Display.Width * DragShare)
        {
            IsDragging = true;
            Tell(Pressed, DragStart);
        }
        if (IsDragging)
            Tell(Pressed, Drag);
    }

    void Look()
    {
        var wasOver = Over == Pressed;
        Over = Scene.ObjectAt(Position);
        if (wasOver && Over != Pressed)
            Tell(Pressed, static to => to.OnDragOut());
        else if (!wasOver && Over == Pressed)
            Tell(Pressed, static to => to.OnDragOver());
    }

    void End(bool isClick)
    {
        Release();
        if (IsDragging)
            Clicks.End();
        else
            Count();
        if (isClick && canClick)
            Tell(Pressed, Click);
        (Pressed, Over, IsDragging) = (null, null, false);
    }

    /// <summary>A collider that only holds touches off, as while a screen opens, counts as nothing: what it covered was there before.</summary>
    void Count()
    {
        Clicks.Add(IsTouchable(Pressed) ? Pressed : null);
        lastPlace = Position;
    }

    static bool IsTouchable(SceneObject? item)
    {
        if (item.Exists())
            foreach (var component in item.ComponentList)
                if (component is ITouchable)
                    return true;
        return false;
    }

    void Release()
    {
        if (IsDragging)
            Tell(Pressed, DragEnd);
        Tell(Pressed, Lift);
    }

    static void Hover()
    {
        var hovered = Input.MousePosition is { } mouse ? Scene.ObjectAt(mouse) : null;
        if (hovered != Hovered)
        {
            var left = Hovered;
            Hovered = hovered;
            Tell(left, static to => to.OnHover(false));
            Tell(hovered, static to => to.OnHover(true));
        }
        if (Input.Wheel != 0)
            Tell(hovered, static to => to.OnWheel(Input.Wheel));
    }

    static void Tell(SceneObject? item, Action<ITouchable> message)
    {
        if (!item.Exists())
            return;
        var components = item.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is ITouchable touchable && components[i].IsLive)
                Guard.Call(message, touchable, touchable, "at a touch");
        }
    }
}
