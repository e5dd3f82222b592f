using System.Numerics;

namespace Lanelight.Engine;

/// <summary>
/// Shows which part of a scroll view's content is seen. The thumb runs along the track on the same object; with a
/// collider there, a finger drags the thumb, or fetches it to where it presses the track.
/// </summary>
public sealed class ScrollBar : Component, ITouchable
{
    const float FadeStep = 0.1f;

    float visible = 1;
    float value;

    /// <summary>How far from the thumb's middle a finger holds it, in units towards the content's end.</summary>
    float? grip;

    public required Widget Track { get; init; }

    public required Widget Thumb { get; init; }

    /// <summary>The view that the bar scrolls.</summary>
    public ScrollView? View { get; set; }

    /// <summary>How far the content is scrolled, from 0 at its beginning to 1 at its end.</summary>
    public float Value
    {
        get => value;
        set
        {
            if (View.Exists())
                View.Follow(Math.Clamp(value, 0, 1));
            else
                Show(visible, value);
        }
    }

    public bool IsHeld => grip != null;

    public float Alpha
    {
        get => Track.Alpha;
        set => (Track.Alpha, Thumb.Alpha) = (value, value);
    }

    internal void Show(float visibleShare, float share)
    {
        (visible, value) = (Math.Clamp(visibleShare, 0.08f, 1), Math.Clamp(share, 0, 1));
        var track = Track.Bounds;
        var place = track.Center;
        if (IsVertical)
        {
            Thumb.Height = track.Height * visible;
            place.Y += (track.Height - Thumb.Height) * (0.5f - value);
        }
        else
        {
            Thumb.Width = track.Width * visible;
            place.X += (track.Width - Thumb.Width) * (value - 0.5f);
        }
        Thumb.Object.MoveOnto(Track.Object, place);
    }

    void ITouchable.OnPress(bool isPressed)
    {
        grip = null;
        if (!isPressed)
            return;
        var offset = FingerPlace - (value - 0.5f) * Travel;
        grip = MathF.Abs(offset) <= Length * visible / 2 ? offset : 0;
        Follow();
    }

    void ITouchable.OnDrag(Vector2 pixels) => Follow();

    void ITouchable.OnWheel(float notches) => View?.Turn(notches);

    protected internal override void OnDisable() => grip = null;

    protected internal override void OnUpdate()
    {
        Get<BoxCollider>()?.Enabled = visible < 1;
        var wanted = visible < 1 ? 1 : 0;
        if (Alpha != wanted)
            Alpha = Math.Clamp(Alpha + (wanted > Alpha ? FadeStep : -FadeStep), 0, 1);
    }

    bool IsVertical => Track.Height >= Track.Width;

    float Length => IsVertical ? Track.Height : Track.Width;

    /// <summary>How far the thumb can move, from one end to the other.</summary>
    float Travel => Length * (1 - visible);

    /// <summary>The finger's distance from the track's middle, in units towards the content's end.</summary>
    float FingerPlace
    {
        get
        {
            var point = Track.Object.ToLocal(Camera.Of(Object.Layer)!.ToWorld(Finger.Current!.Position));
            return IsVertical ? Track.Bounds.Center.Y - point.Y : point.X - Track.Bounds.Center.X;
        }
    }

    void Follow()
    {
        if (grip is { } offset && Travel > 0)
            Value = 0.5f + (FingerPlace - offset) / Travel;
    }
}
