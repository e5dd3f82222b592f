namespace Lanelight.Engine;

/// <summary>Shows which part of a scroll view's content is seen. The thumb runs along the track on the same object.</summary>
public sealed class ScrollBar : Component
{
    const float FadeStep = 0.1f;

    float visible = 1;
    float value;

    public required Widget Track { get; init; }

    public required Widget Thumb { get; init; }

    /// <summary>Shown also when everything fits.</summary>
    public bool ShowsAlways { get; set; }

    /// <summary>The view that it moves when its value is set.</summary>
    public ScrollView? View { get; set; }

    /// <summary>From 0 at the beginning of the content to 1 at its end.</summary>
    public float Value
    {
        get => value;
        set
        {
            if (View.Exists())
                View.ScrollTo(Math.Clamp(value, 0, 1));
            else
                Show(visible, value);
        }
    }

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
        if (track.Height >= track.Width)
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

    protected internal override void OnUpdate()
    {
        var wanted = ShowsAlways || visible < 1 ? 1 : 0;
        if (Alpha != wanted)
            Alpha = Math.Clamp(Alpha + (wanted > Alpha ? FadeStep : -FadeStep), 0, 1);
    }
}
