using Lanelight.Content;

namespace Lanelight.Map;

/// <summary>
/// Fades a map character together with its "new" mark. Unlike a <see cref="ColorFader"/> it allocates nothing, and a fade
/// goes on when the map wakes from its sleep.
/// </summary>
public sealed class CharacterFader : Component
{
    /// <summary>So long a fade stays at its beginning at most, until nobody would appear as a blur.</summary>
    const float LongestWait = 0.4f;

    Color from;
    float passed, duration, waited;

    public required CharacterInfoIcon Mark { get; init; }

    /// <summary>Is switched off while there is nothing to see of it.</summary>
    public VaskSkeletalModel? Model { get; set; }

    /// <summary>Where the last fade ends, or has ended.</summary>
    public Color FadeTargetColor { get; private set; }

    public void Set(Color color)
    {
        (FadeTargetColor, passed, duration) = (color, 0, 0);
        Show(color);
    }

    public void Play(Color color, float delay, float seconds) =>
        (from, FadeTargetColor, passed, duration, waited) = (Model?.BaseColor ?? color, color, -delay, seconds, 0);

    protected override void OnUpdate()
    {
        if (passed >= duration)
            return;
        if (from.A == 0 && passed > 0 && waited < LongestWait && TextureMemory.WasShort)
        {
            waited += Time.Delta;
            return;
        }
        passed += Time.Delta;
        Show(Color.Blend(from, FadeTargetColor, Math.Clamp(passed / duration, 0, 1)));
    }

    void Show(Color color)
    {
        Model?.BaseColor = color;
        Model?.Object.Active = color.A > 0;
        Mark.iconSprite.Color = color;
    }
}
