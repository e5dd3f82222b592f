using System.Numerics;
using Lanelight.Home;

namespace Lanelight.Map;

/// <summary>
/// Shows the area: it is dragged, glides on, zooms and stays within the area's limits, or runs a queue of focus moves.
/// Its positions are in the area's units with y downwards. The zoom is the camera's size: at 1 a unit of the area is one of
/// the interface, and more shows more.
/// </summary>
public class MapCamera : Component
{
    public const string DragEvent = "DragEvent", PinchEvent = "PinchEvent";

    const float pinchMax = 2;
    const float PinchPerPixel = -0.002f;

    /// <summary>What is left of the glide after each step.</summary>
    const float scrollFriction = 0.8f;

    /// <summary>The share of its way that the wheel's zoom takes in each step.</summary>
    const float WheelPace = 0.3f;

    public enum ScrollMode { Free, FocusTarget }

    readonly Queue<FocusElement> forcusElementQueue = new();
    Tween? currentFocus;
    Vector2 scrollMin, scrollMax;
    Vector2 calcPosition, scrollVector, backupPosition;
    float backupPinchScale = 1;

    /// <summary>The zoom that the wheel has asked for, while the camera is still on its way there.</summary>
    float? wheelPinch;

    public required Camera viewCamera { get; init; }

    /// <summary>Fills the view, behind all that can be tapped.</summary>
    public required GestureTrigger screenCollider { get; init; }

    public ScrollMode CurrentScrollMode { get; private set; }

    public bool IsFocusing => currentFocus != null;

    public int FocusQueueCount => forcusElementQueue.Count;

    public Vector2 ScrollPosition => calcPosition;

    public float Pinch { get; private set; } = 1;

    protected virtual float pinchMin => 0.85f;

    protected virtual float initPinchSize => 1.75f;

    static Vector2 ContentSize => new(Display.ManualWidth, Display.ActiveHeight);

    /// <summary>The zoom at which the view reaches both limits of one axis.</summary>
    float WidestPinch
    {
        get
        {
            var fitting = (scrollMax - scrollMin) / ContentSize;
            return Math.Clamp(MathF.Min(fitting.X, fitting.Y), pinchMin, pinchMax);
        }
    }

    public static MapCamera Template() => Mount(new MapCamera
    {
        viewCamera = new() { Depth = -1, Mask = MapLayers.Map.Mask, Background = Palette.Mist },
        screenCollider = new(),
    });

    /// <summary>Gives a camera its objects, and the gestures of its collider.</summary>
    protected static T Mount<T>(T camera) where T : MapCamera
    {
        var collider = Group("ScreenCollider").At(0, 0, 1000).Add(new BoxCollider { Size = new(1500, 1100) }).Put(camera.screenCollider);
        collider.On(GestureKind.Drag, camera.OnDragScrollCollider, DragEvent);
        collider.On(GestureKind.Pinch, camera.OnPinchScrollCollider, PinchEvent);
        return Group(typeof(T).Name, collider).Add(camera.viewCamera).Put(camera);
    }

    /// <summary>
    /// Begins in a new area, zoomed out as far as the limits allow, which are the edges that the view never passes; as near to the
    /// default position as these things allow that home's buttons shall not cover.
    /// </summary>
    public void Setup(Vector2 defaultPosition, Vector2 scrollLimitMin, Vector2 scrollLimitMax, params ReadOnlySpan<Box> things)
    {
        (scrollMin, scrollMax, Pinch) = (scrollLimitMin, scrollLimitMax, initPinchSize);
        FreeScroll();
        SetPosition(ClearView(defaultPosition, initPinchSize, things).Position);
    }

    public void SetPosition(Vector2 position)
    {
        (calcPosition, scrollVector) = (position, default);
        Show();
        Object.Jump();
    }

    public void BackupPosition() => (backupPosition, backupPinchScale) = (calcPosition, Pinch);

    public void RestorePosition()
    {
        (Pinch, wheelPinch) = (backupPinchScale, null);
        SetPosition(backupPosition);
    }

    /// <summary>Gives the camera back to the player. Focus moves are dropped where they are, without their callbacks.</summary>
    public void FreeScroll()
    {
        forcusElementQueue.Clear();
        currentFocus?.Stop();
        (currentFocus, CurrentScrollMode, wheelPinch) = (null, ScrollMode.Free, null);
    }

    public void SetScrollMode(ScrollMode mode) => (CurrentScrollMode, scrollVector, wheelPinch) = (mode, default, null);

    /// <summary>
    /// Queues an eased move. Drags and pinches are ignored from now until <see cref="FreeScroll"/>. It ends aside or farther away where
    /// home's buttons would cover one of these things, which are the area's boxes; the first matter most.
    /// </summary>
    public void FocusTarget(
        Vector3 worldPosition, float pinch, float delay, float duration, Action? onFinish, params ReadOnlySpan<Box> things)
    {
        var local = Object.Parent!.ToLocal(worldPosition);
        var view = ClearView(new Vector2(local.X, -local.Y), pinch, things);
        Enqueue(new(view.Position, view.Pinch, delay, duration, onFinish));
    }

    public void FocusBackup(float delay, float duration, Action? onFinish) =>
        Enqueue(new(backupPosition, backupPinchScale, delay, duration, onFinish));

    public void OnDragScrollCollider(Gesture drag)
    {
        if (drag.TouchCount <= 1 && CurrentScrollMode == ScrollMode.Free)
            scrollVector = new Vector2(-drag.Delta.X, drag.Delta.Y) * (Display.ManualWidth / Display.Width * Pinch);
    }

    public void OnPinchScrollCollider(Gesture pinch)
    {
        if (CurrentScrollMode != ScrollMode.Free)
            return;
        var wanted = Math.Clamp((wheelPinch ?? Pinch) + pinch.Pinch * PinchPerPixel, pinchMin, WidestPinch);
        // Fingers hold what they pinch; a notch of the wheel would be a jump.
        if (pinch.TouchCount > 1)
            (Pinch, wheelPinch) = (wanted, null);
        else
            wheelPinch = wanted;
    }

    protected override void OnUpdate()
    {
        if (CurrentScrollMode == ScrollMode.Free)
        {
            calcPosition += scrollVector;
            scrollVector = scrollVector.LengthSquared() < 1e-4f ? default : scrollVector * scrollFriction;
            if (wheelPinch is { } wanted)
            {
                Pinch = Between.At(Pinch, wanted, WheelPace);
                if (MathF.Abs(wanted - Pinch) < 0.001f)
                    (Pinch, wheelPinch) = (wanted, null);
            }
        }
        Show();
    }

    /// <summary>Clamps against the window's present shape, so that a resize needs no set-up.</summary>
    void Show()
    {
        Pinch = MathF.Min(Pinch, WidestPinch);
        calcPosition = Clamped(calcPosition, Pinch);
        Object.At(calcPosition.X, -calcPosition.Y);
        viewCamera.Size = Pinch;
        screenCollider.Object.Sized(Pinch);
    }

    Vector2 Clamped(Vector2 position, float pinch) => Nearest(position, Reach(pinch));

    static Vector2 Nearest(Vector2 position, Box reach) =>
        Vector2.Clamp(position, new(reach.Left, reach.Bottom), new(reach.Right, reach.Top));

    /// <summary>The positions at which the view stays within the limits.</summary>
    Box Reach(float pinch) =>
        Box.Around((scrollMin + scrollMax) / 2, Vector2.Max(scrollMax - scrollMin - ContentSize * pinch, Vector2.Zero));

    /// <summary>The view nearest to a wanted one in which these things are free. The last ones give way if they can't all be.</summary>
    (Vector2 Position, float Pinch) ClearView(Vector2 wanted, float pinch, ReadOnlySpan<Box> things)
    {
        const float Step = 0.05f;
        var farthest = MathF.Min(initPinchSize, WidestPinch);
        for (var count = things.Length; count > 0; count--)
            for (var farther = pinch; farther <= farthest; farther += Step)
                if (PositionToSee(things[..count], farther, wanted) is { } position)
                    return (position, farther);
        return (wanted, pinch);
    }

    /// <summary>Each thing narrows down where the camera can be, in a way of its own for each clear part of the view.</summary>
    Vector2? PositionToSee(ReadOnlySpan<Box> things, float pinch, Vector2 wanted)
    {
        List<Box> reaches = [Reach(pinch)];
        foreach (var thing in things)
        {
            List<Box> narrower = [];
            foreach (var reach in reaches)
                foreach (var belowTop in ScreenLayerHome.ClearFrom)
                {
                    var clear = ScreenLayerHome.ClearBelow(belowTop);
                    var (left, right) = (thing.Right - clear.Right * pinch, thing.Left - clear.Left * pinch);
                    var (top, bottom) = (clear.Bottom * pinch - thing.Bottom, clear.Top * pinch - thing.Top);
                    (left, right) = (MathF.Max(left, reach.Left), MathF.Min(right, reach.Right));
                    (top, bottom) = (MathF.Max(top, reach.Bottom), MathF.Min(bottom, reach.Top));
                    if (left <= right && top <= bottom)
                        narrower.Add(new(left, top, right - left, bottom - top));
                }
            reaches = narrower;
        }

        Vector2? nearest = null;
        foreach (var reach in reaches)
            if (Nearest(wanted, reach) is var position
                && (nearest == null || Vector2.DistanceSquared(position, wanted) < Vector2.DistanceSquared(nearest.Value, wanted)))
                nearest = position;
        return nearest;
    }

    void Enqueue(FocusElement focus)
    {
        SetScrollMode(ScrollMode.FocusTarget);
        forcusElementQueue.Enqueue(focus);
        StartNextFocus();
    }

    void StartNextFocus()
    {
        if (currentFocus != null || !forcusElementQueue.TryDequeue(out var focus))
            return;
        var (start, startPinch, target) = (calcPosition, Pinch, Clamped(focus.targetPosition, focus.targetPinch));
        var move = currentFocus = Object.Animate(0, 1, focus.duration, share =>
        {
            (calcPosition, Pinch) = (Between.At(start, target, share), Between.At(startPinch, focus.targetPinch, share));
            Show();
        }, Ease.CubicInOut);
        move.After(focus.delay).Then(() =>
        {
            if (currentFocus != move)
                return;
            currentFocus = null;
            focus.onFinish?.Invoke();
            StartNextFocus();
        });
    }

    sealed record FocusElement(Vector2 targetPosition, float targetPinch, float delay, float duration, Action? onFinish);
}
