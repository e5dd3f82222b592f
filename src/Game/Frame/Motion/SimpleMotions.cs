using System.Numerics;

namespace Lanelight.Frame;

/// <summary>Turns its object by so many degrees in each step.</summary>
public sealed class SimpleRotate : Component
{
    public float RotateVector { get; init; }

    protected override void OnUpdate() => Object.Rotation += RotateVector;
}

/// <summary>Lets the picture on its object run by; its texture must repeat.</summary>
public sealed class SimpleUVScroll : Component
{
    Vector2 uv;

    /// <summary>How many widths of the picture go by in a second.</summary>
    public float ScrollSpeedX { get; init; }

    public float ScrollSpeedY { get; init; }

    protected override void OnUpdate()
    {
        uv += new Vector2(ScrollSpeedX, ScrollSpeedY) * Time.Delta;
        uv -= new Vector2(MathF.Floor(uv.X), MathF.Floor(uv.Y));
        Get<Image>()!.Region = new Region(uv.X, -uv.Y, uv.X + 1, 1 - uv.Y);
    }
}

/// <summary>Destroys its object after so many seconds.</summary>
public sealed class DeleteOnTime : Component
{
    float currentTime;

    public float AliveTime { get; init; }

    protected override void OnUpdate()
    {
        currentTime += Time.Delta;
        if (currentTime >= AliveTime)
            Object.Destroy();
    }
}

/// <summary>Takes its object along with another as if it hung below it.</summary>
public sealed class PseudoChildSetter : Component
{
    /// <summary>The object to go along with; without it the parent.</summary>
    public SceneObject? ParentTransform { get; init; }

    public Vector3 OffsetPosition { get; init; }

    protected override void OnUpdate() => Object.Position = (ParentTransform ?? Object.Parent)!.Position + OffsetPosition;
}
