using System.Numerics;

namespace Lanelight.Engine;

/// <summary>Shows a number from 0 to 1 by how much of its foreground is seen.</summary>
public class ProgressBar : Component
{
    float value;

    public Sprite? Foreground
    {
        get;
        set
        {
            field = value;
            if (value is { Fill: FillDirection.None })
                value.Fill = FillDirection.Horizontal;
            Show();
        }
    }

    /// <summary>An object that is kept at the end of the foreground that is seen.</summary>
    public SceneObject? Thumb { get; set; }

    public float Value
    {
        get => value;
        set
        {
            var wanted = Math.Clamp(value, 0, 1);
            if (this.value == wanted)
                return;
            this.value = wanted;
            Show();
            OnChange?.Invoke(wanted);
        }
    }

    /// <summary>Called after every change of the value, by hand or by code.</summary>
    public Action<float>? OnChange { get; set; }

    protected internal override void OnWake() => Show();

    void Show()
    {
        if (Foreground == null)
            return;
        Foreground.FillAmount = value;
        if (Thumb.Exists() && Foreground.Owner is { } bar)
            Thumb.MoveOnto(bar, new Vector2(Foreground.Bounds.Left + Foreground.Width * value, Foreground.Bounds.Center.Y));
    }
}

/// <summary>A progress bar that fingers set, anywhere on its collider.</summary>
public sealed class Slider : ProgressBar, ITouchable
{
    public bool IsHeld { get; private set; }

    void ITouchable.OnPress(bool isPressed)
    {
        IsHeld = isPressed;
        if (isPressed)
            Follow();
    }

    protected internal override void OnDisable() => IsHeld = false;

    void ITouchable.OnDrag(Vector2 pixels) => Follow();

    void Follow()
    {
        if (Foreground == null || Camera.Of(Object.Layer) is not { } camera)
            return;
        var point = Foreground.Object.ToLocal(camera.ToWorld(Finger.Current!.Position));
        Value = (point.X - Foreground.Bounds.Left) / Foreground.Width;
    }
}
