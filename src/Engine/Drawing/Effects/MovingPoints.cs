using System.Numerics;

namespace Lanelight.Engine;

/// <summary>Points that are set anew in every step. Like the places of objects they are drawn between the last two steps.</summary>
struct MovingPoints(Vector2[] now)
{
    readonly Vector2[] before = new Vector2[now.Length];
    long lastWritten;
    long lastJumped;

    public MovingPoints(int count) : this(new Vector2[count]) { }

    public readonly MovingPoints Copy() => new([.. now]);

    public Span<Vector2> Rewrite()
    {
        if (lastWritten != Time.Frame)
            now.CopyTo(before, 0);
        lastWritten = Time.Frame;
        return now;
    }

    /// <summary>What is written in this step shows at once, without passing what lies between.</summary>
    public void Jump() => lastJumped = Time.Frame;

    public readonly Vector2 Shown(int index)
    {
        var isMoving = lastWritten == Time.Frame && lastJumped != Time.Frame;
        return isMoving ? Between.At(before[index], now[index], Scene.Share) : now[index];
    }

    public readonly Box Bounds
    {
        get
        {
            var (low, high) = (now[0], now[0]);
            foreach (var point in now)
                (low, high) = (Vector2.Min(low, point), Vector2.Max(high, point));
            return new Box(low.X, low.Y, high.X - low.X, high.Y - low.Y);
        }
    }
}
