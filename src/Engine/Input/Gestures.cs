using System.Numerics;

namespace Lanelight.Engine;

public enum GestureKind { Tap, TouchStart, TouchUp, DragStart, Drag, DragEnd, Pinch }

/// <summary>
/// What a finger did. <see cref="Delta"/> is its way in pixels over the last <see cref="Seconds"/>, <see cref="Travel"/>
/// that since it came down. <see cref="Pinch"/> is by how many pixels two fingers moved apart.
/// </summary>
public readonly record struct Gesture(GestureKind Kind, Vector2 Position)
{
    public int FingerId { get; init; }
    public int TouchCount { get; init; }
    public Vector2 Delta { get; init; }
    public float Seconds { get; init; }
    public Vector2 Travel { get; init; }
    public float Pinch { get; init; }
}

public static class Gestures
{
    /// <summary>Whether triggers hear of new gestures; those that have begun still end without it. Buttons don't mind.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>Two fingers pinch what the first of them pressed, or else the second.</summary>
    internal static void DeliverPinch()
    {
        var touches = Touches.Now;
        if (touches.Length < 2 || touches[0].Phase != TouchPhase.Moved || touches[1].Phase != TouchPhase.Moved)
            return;
        var (first, second) = (touches[0], touches[1]);
        var apart = Vector2.Distance(first.Position, second.Position) -
                    Vector2.Distance(first.Position - first.Delta, second.Position - second.Delta);
        var pinched = TriggerOn(Finger.WithId(first.FingerId).Pressed) ?? TriggerOn(Finger.WithId(second.FingerId).Pressed);
        if (apart != 0)
            pinched?.Pinch(apart, (first.Position + second.Position) / 2);
    }

    static GestureTrigger? TriggerOn(SceneObject? item) =>
        item.Exists() && item.Get<GestureTrigger>() is { IsLive: true } trigger ? trigger : null;
}

/// <summary>One who hears of a gesture. It can serve several triggers, and is switched for all of them at once.</summary>
public sealed class GestureReceiver(GestureKind kind, Action<Gesture> call, string name = "")
{
    public string Name => name;

    public GestureKind Kind => kind;

    public bool Enabled { get; set; } = true;

    internal Action<Gesture> Call => call;
}

/// <summary>Passes the gestures on its object's collider to receivers.</summary>
public sealed class GestureTrigger : Component, ITouchable
{
    /// <summary>Pixels of pinch that a notch of the wheel counts as.</summary>
    const float PinchPerNotch = 50;

    readonly List<GestureReceiver> receivers = [];

    /// <summary>One bit for each finger whose start was passed on, so that its end is too.</summary>
    ulong started;

    public IReadOnlyList<GestureReceiver> Receivers => receivers;

    public GestureTrigger On(GestureKind kind, Action<Gesture> call, string name = "") =>
        Add(new GestureReceiver(kind, call, name));

    public GestureTrigger Add(GestureReceiver receiver)
    {
        receivers.Add(receiver);
        return this;
    }

    public bool Listens(GestureKind kind)
    {
        foreach (var receiver in receivers)
            if (receiver.Kind == kind && receiver.Enabled)
                return true;
        return false;
    }

    protected internal override void OnDisable() => started = 0;

    void ITouchable.OnPress(bool isPressed)
    {
        if (isPressed && Gestures.Enabled)
        {
            started |= FingerBit;
            Tell(GestureKind.TouchStart);
        }
        else if (!isPressed && HasStarted)
        {
            Tell(GestureKind.TouchUp);
            started &= ~FingerBit;
        }
    }

    void ITouchable.OnClick()
    {
        if (Gestures.Enabled && !Finger.Current!.IsDragging)
            Tell(GestureKind.Tap);
    }

    void ITouchable.OnDragStart()
    {
        if (!HasStarted || !Gestures.Enabled)
            return;
        if (Listens(GestureKind.Drag))
            Finger.Current!.CancelClick();
        Tell(GestureKind.DragStart);
    }

    void ITouchable.OnDrag(Vector2 pixels)
    {
        if (HasStarted && Gestures.Enabled)
            Tell(GestureKind.Drag);
    }

    void ITouchable.OnDragEnd()
    {
        if (HasStarted)
            Tell(GestureKind.DragEnd);
    }

    void ITouchable.OnWheel(float notches) => Pinch(notches * PinchPerNotch, Input.MousePosition!.Value);

    internal void Pinch(float pixels, Vector2 position)
    {
        if (Gestures.Enabled)
            Tell(new Gesture(GestureKind.Pinch, position) { TouchCount = Touches.Now.Length, Pinch = pixels });
    }

    static ulong FingerBit => 1UL << Finger.Current!.Id;

    bool HasStarted => (started & FingerBit) != 0;

    void Tell(GestureKind kind)
    {
        // A finger often rests in the very step in which it lifts; its speed tells how it was thrown.
        var finger = Finger.Current!;
        var delta = kind == GestureKind.TouchUp ? finger.Speed * Time.UnscaledDelta : finger.Delta;
        Tell(new Gesture(kind, finger.Position)
        {
            FingerId = finger.Id,
            TouchCount = Touches.Now.Length,
            Delta = delta,
            Seconds = Time.UnscaledDelta,
            Travel = finger.Travel,
        });
    }

    void Tell(in Gesture gesture)
    {
        for (var i = 0; i < receivers.Count; i++)
            if (receivers[i].Kind == gesture.Kind && receivers[i].Enabled)
                Guard.Call(receivers[i].Call, gesture, this, "at a gesture");
    }
}
