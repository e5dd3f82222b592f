using System.Numerics;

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

    /// <summary>Begins in a new area, zoomed out as far as the limits allow. They are the edges that the view never passes.</summary>
    public void Setup(Vector2 defaultPosition, Vector2 scrollLimitMin, Vector2 scrollLimitMax)
    {
        (scrollMin, scrollMax, Pinch) = (scrollLimitMin, scrollLimitMax, initPinchSize);
        FreeScroll();
        SetPosition(defaultPosition);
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

    /// <summary>Queues an eased move. Drags and pinches are ignored from now until <see cref="FreeScroll"/>.</summary>
    public void FocusTarget(Vector3 worldPosition, float pinch, float delay, float duration, Action? onFinish)
    {
        var local = Object.Parent!.ToLocal(worldPosition);
        Enqueue(new(new Vector2(local.X, -local.Y), pinch, delay, duration, onFinish));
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

    Vector2 Clamped(Vector2 position, float pinch)
    {
        var middle = (scrollMin + scrollMax) / 2;
        var play = Vector2.Max((scrollMax - scrollMin - ContentSize * pinch) / 2, Vector2.Zero);
        return Vector2.Clamp(position, middle - play, middle + play);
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
