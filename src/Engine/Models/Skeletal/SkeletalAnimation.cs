using System.Numerics;

namespace Lanelight.Engine;

/// <summary>Curves for some values of a skeleton's pose, and events on the way. What it doesn't name it leaves alone.</summary>
public sealed class SkeletalAnimation
{
    public required string Name { get; init; }

    /// <summary>The animation's duration in seconds, or in beats where <see cref="InBeats"/> says so.</summary>
    public required float Duration { get; init; }

    /// <summary>Whether the animation's end leads into its start.</summary>
    public bool IsCycle { get; init; }

    public bool InBeats { get; init; }

    /// <summary>Seconds in which the pose before fades into this animation.</summary>
    public float MixDuration { get; init; }

    /// <summary>How far the figure must be moved in one cycle, in units of the skeleton's size, for its feet not to slide.</summary>
    public Vector2 Travel { get; init; }

    /// <summary>The animation's events, in order of time.</summary>
    public required SkeletonEvent[] Events { get; init; }

    internal Timeline[] Timelines { get; init; } = [];

    internal void Apply(float share, int skin, float[] pose)
    {
        foreach (var timeline in Timelines)
            if ((timeline.Skins >> skin & 1) != 0)
                pose[timeline.Channel] = timeline.Curve.At(share);
    }
}

/// <summary>A moment of an animation that listeners hear of, as a share of its duration. The text may be empty.</summary>
public sealed record SkeletonEvent(float Share, string Name, string Text);

/// <summary>One value of a pose over time, in the skins whose bits are set.</summary>
readonly record struct Timeline(int Channel, KeyCurve Curve, uint Skins = uint.MaxValue);

enum KeyBlend { Smooth, Linear, Steps }

/// <summary>A curve through keys from 0 to 1. A smooth one never overshoots: it rests where keys are equal or turn round.</summary>
sealed class KeyCurve
{
    readonly Vector2[] keys;
    readonly float[] slopes;
    readonly KeyBlend blend;

    /// <param name="keys">Time and value, in order of time.</param>
    public KeyCurve(Vector2[] keys, KeyBlend blend, bool isCycle)
    {
        if (isCycle && keys.Length > 1)
            keys = Repeated(keys);
        (this.keys, this.blend) = (keys, blend);
        slopes = new float[keys.Length];
        for (var i = 1; i < keys.Length - 1; i++)
        {
            var (before, after) = (Slope(keys[i - 1], keys[i]), Slope(keys[i], keys[i + 1]));
            slopes[i] = before * after > 0 ? 2 * before * after / (before + after) : 0;
        }
    }

    public float At(float time)
    {
        var next = 0;
        while (next < keys.Length && keys[next].X <= time)
            next++;
        if (next == 0)
            return keys[0].Y;
        if (next == keys.Length || blend == KeyBlend.Steps)
            return keys[next - 1].Y;

        var (from, step) = (keys[next - 1], keys[next] - keys[next - 1]);
        var t = (time - from.X) / step.X;
        if (blend == KeyBlend.Linear)
            return from.Y + step.Y * t;
        return from.Y + step.Y * t * t * (3 - 2 * t) + step.X * t * (1 - t) * (slopes[next - 1] * (1 - t) - slopes[next] * t);
    }

    static float Slope(Vector2 from, Vector2 to) => (to.Y - from.Y) / (to.X - from.X);

    /// <summary>The keys with two of the cycles before and after, so that the curve has no corner where it starts again.</summary>
    static Vector2[] Repeated(Vector2[] keys) =>
        [keys[^2] - Vector2.UnitX, keys[^1] - Vector2.UnitX, .. keys, keys[0] + Vector2.UnitX, keys[1] + Vector2.UnitX];
}
