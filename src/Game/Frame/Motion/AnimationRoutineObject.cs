using System.Collections;

namespace Lanelight.Frame;

/// <summary>A home for endless motions: whoever has one starts the routine on it, and it ends with its object.</summary>
public sealed class AnimationRoutineObject : Component
{
    /// <summary>From one alpha to the other and back, so much in each step.</summary>
    public IEnumerator PlayAlphaFadeLoop(Sprite widget, float fromAlpha, float toAlpha, float deltaAlpha)
    {
        widget.Alpha = fromAlpha;
        yield return null;
        while (true)
        {
            for (; widget.Alpha < toAlpha; widget.Alpha += deltaAlpha)
                yield return null;
            for (; widget.Alpha > fromAlpha; widget.Alpha -= deltaAlpha)
                yield return null;
            yield return null;
        }
    }

    /// <summary>Turns by so many degrees in each step.</summary>
    public IEnumerator PlayRotateLoop(Sprite widget, float delta)
    {
        while (true)
        {
            widget.Object.Rotation += delta;
            yield return null;
        }
    }
}
