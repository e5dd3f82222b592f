using System.Numerics;

namespace Lanelight.Engine;

/// <summary>
/// Scrolls what its panel holds, by moving the panel's object and its clip rectangle against each other. It gets its
/// drags from the <see cref="DragToScroll"/> of whatever is touched, glides on after them and springs back at its ends.
/// </summary>
public sealed class ScrollView : Component, ITouchable
{
    const float Friction = 0.95f;

    /// <summary>Beyond an end a glide runs out within a few steps; the faster it came, the further it swings.</summary>
    const float FrictionBeyondEnds = 0.6f, SlowestBeyondEnds = 3;

    /// <summary>The share of the way that a spring takes in each step.</summary>
    const float Spring = 0.2f;

    /// <summary>Slower than this, in units a step, it stands.</summary>
    const float Slowest = 0.3f;
    const float UnitsPerNotch = 90;

    /// <summary>Units that a glide still moves in each step; with a way to go, a spring moves it instead.</summary>
    float speed;
    float? wayToGo;
    WholeNotches wheel;
    bool isHeld;

    public bool IsHorizontal { get; set; }

    /// <summary>Whether the view scrolls on beyond the ends of its content.</summary>
    public bool IsEndless { get; set; }

    public ScrollBar? Bar { get; set; }

    public Action? OnDragStart { get; set; }

    /// <summary>Called when the view has come to rest, after a drag or a glide.</summary>
    public Action? OnStop { get; set; }

    public Panel Panel => field ??= Get<Panel>() ?? throw new InvalidOperationException($"{this} needs a panel");

    /// <summary>Tells how far to scroll after a drag of some speed, for views that rest only at certain places.</summary>
    internal Func<float, float>? Aim { get; set; }

    /// <summary>Tells how far to scroll to the place that lies so many further to the right, or upwards, for the same views.</summary>
    internal Func<int, float>? AimOn { get; set; }

    /// <summary>Scrolls to the beginning of the content at once.</summary>
    public void ResetPosition() => ScrollTo(0);

    /// <summary>Scrolls at once to a share of the way from the beginning of the content to its end.</summary>
    public void ScrollTo(float share)
    {
        Follow(share);
        Object.Jump();
    }

    /// <summary>Scrolls like <see cref="ScrollTo"/>, for a bar that a finger drags: between two steps it is drawn on its way.</summary>
    internal void Follow(float share)
    {
        Stop();
        if (!HasEnds)
            return;
        var (low, high) = Room;
        Move(IsHorizontal ? high + (low - high) * share : low + (high - low) * share);
        ShowBar();
    }

    /// <summary>Takes the content back into its bounds at once, if it was moved beyond an end.</summary>
    public void RestrictWithinBounds()
    {
        Stop();
        Move(Excess);
        ShowBar();
        Object.Jump();
    }

    /// <summary>Moves the content so many units to the right, or upwards, at once.</summary>
    public void Move(float units)
    {
        var step = IsHorizontal ? new Vector2(units, 0) : new Vector2(0, units);
        Object.Position += new Vector3(step, 0);
        Panel.ClipOffset -= step;
    }

    /// <summary>Scrolls smoothly by so many units.</summary>
    public void Glide(float units) => (speed, wayToGo) = (0, units);

    public void Stop() => (speed, wayToGo) = (0, null);

    /// <summary>Updates the scroll bar from the content.</summary>
    public void ShowBar()
    {
        if (Bar == null || !HasEnds)
            return;
        var (low, high) = Room;
        var (content, view) = (Content, Panel.FinalClip);
        var visible = IsHorizontal ? view.Width / content.Width : view.Height / content.Height;
        Bar.Show(visible, high <= low ? 0 : (IsHorizontal ? high : -low) / (high - low));
    }

    /// <summary>Called when a finger comes down on the content or lifts; it holds whatever still glides.</summary>
    public void OnPress(bool isPressed)
    {
        isHeld = isPressed;
        Stop();
        if (isPressed)
            return;
        if (Finger.Current is { IsDragging: true } finger)
            speed = ToUnits(finger.Speed) / Time.StepsPerSecond;
        if (Aim != null)
            Glide(Aim(speed));
        else if (Excess is var excess and not 0)
            Glide(excess);
    }

    void ITouchable.OnDragStart() => OnDragStart?.Invoke();

    void ITouchable.OnDrag(Vector2 pixels)
    {
        var units = ToUnits(pixels);
        Move(Excess == 0 ? units : units / 2);
        ShowBar();
    }

    internal void Turn(float notches)
    {
        if (AimOn != null)
        {
            if (wheel.Take(notches) is var places and not 0)
                Glide(AimOn(IsHorizontal ? -places : places));
            return;
        }
        var (low, high) = Room;
        var way = (IsHorizontal ? notches : -notches) * UnitsPerNotch;
        Glide(Math.Clamp((wayToGo ?? 0) + way, low, high));
    }

    protected internal override void OnStart() => ShowBar();

    protected internal override void OnUpdate()
    {
        // What was touched may have gone before its finger lifted.
        isHeld &= !Touches.Now.IsEmpty;
        if (isHeld || (speed == 0 && wayToGo == null))
            return;

        if (wayToGo is { } way)
        {
            var step = MathF.Abs(way) < Slowest * 2 ? way : way * Spring;
            Move(step);
            wayToGo = way - step;
        }
        else
        {
            Move(speed);
            speed *= Excess == 0 ? Friction : FrictionBeyondEnds;
        }
        ShowBar();

        var excess = Excess;
        var rests = wayToGo == 0 || (wayToGo == null && MathF.Abs(speed) < (excess == 0 ? Slowest : SlowestBeyondEnds));
        if (rests && excess != 0)
        {
            Glide(excess);
        }
        else if (rests)
        {
            Stop();
            OnStop?.Invoke();
        }
    }

    bool HasEnds => !IsEndless && Aim == null;

    /// <summary>How far the content may move, down or to the left and up or to the right, until an end of it shows.</summary>
    (float Low, float High) Room
    {
        get
        {
            if (!HasEnds)
                return (float.NegativeInfinity, float.PositiveInfinity);
            var (content, view) = (Content, Panel.FinalClip);
            var (toStart, toEnd) = IsHorizontal
                ? (view.Left - content.Left, view.Right - content.Right)
                : (view.Top - content.Top, view.Bottom - content.Bottom);
            // Content that fits stays at its beginning.
            if (IsHorizontal)
                return (MathF.Min(toStart, toEnd), toStart);
            return (toStart, MathF.Max(toStart, toEnd));
        }
    }

    /// <summary>How far the content has to go back into its bounds.</summary>
    float Excess
    {
        get
        {
            var (low, high) = Room;
            return Math.Clamp(0, low, high);
        }
    }

    Box Content => Object.BoundsBelow() ?? Panel.FinalClip;

    float ToUnits(Vector2 pixels)
    {
        if (Camera.Of(Object.Layer) is not { } camera)
            return 0;
        var world = camera.ToWorld(pixels) - camera.ToWorld(default);
        var scale = Object.Parent?.WorldScale ?? Vector2.One;
        return IsHorizontal ? world.X / scale.X : world.Y / scale.Y;
    }
}

/// <summary>Lets a touchable thing scroll the view around it, or another one: a drag goes over from it to the view.</summary>
public sealed class DragToScroll : Component, ITouchable
{
    /// <summary>The view that is scrolled; without it the nearest above.</summary>
    public ScrollView? View { get; set; }

    ScrollView? Target => View.Exists() ? View : Object.GetAbove<ScrollView>();

    void ITouchable.OnPress(bool isPressed) => Target?.OnPress(isPressed);

    void ITouchable.OnDragStart()
    {
        if (Target is { } view)
            Finger.Current!.GiveTo(view);
    }

    void ITouchable.OnWheel(float notches) => Target?.Turn(notches);
}
