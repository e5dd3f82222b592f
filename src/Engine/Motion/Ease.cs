namespace Lanelight.Engine;

/// <summary>How a change runs: from the share of time that has passed to the share of the way, both from 0 to 1.</summary>
public delegate float Curve(float time);

/// <summary>In starts gently, Out ends gently. Back swings beyond the end it is named for.</summary>
public static class Ease
{
    const float Swing = 1.70158f, SmallSwing = 0.75f;

    public static float Linear(float t) => t;

    public static float QuadIn(float t) => t * t;
    public static float QuadOut(float t) => 1 - QuadIn(1 - t);
    public static float QuadInOut(float t) => InOut(QuadIn, t);

    public static float CubicIn(float t) => t * t * t;
    public static float CubicOut(float t) => 1 - CubicIn(1 - t);
    public static float CubicInOut(float t) => InOut(CubicIn, t);

    public static float QuartIn(float t) => t * t * t * t;

    public static float QuintIn(float t) => t * t * t * t * t;

    public static float CircOut(float t) => MathF.Sqrt(1 - (t - 1) * (t - 1));

    /// <summary>Exponential out: the default of all tweens.</summary>
    public static float ExpoOut(float t) => t >= 1 ? 1 : 1 - MathF.Pow(2, -10 * t);

    public static float BackIn(float t) => Back(t, Swing);
    public static float BackOut(float t) => 1 - BackIn(1 - t);

    /// <summary>Swings a fiftieth of the way beyond the end, not a tenth: for ways across the screen.</summary>
    public static float SmallBackOut(float t) => 1 - Back(1 - t, SmallSwing);

    static float Back(float t, float swing) => CubicIn(t) + swing * (CubicIn(t) - QuadIn(t));

    static float InOut(Curve half, float t) => t < 0.5f ? half(t * 2) / 2 : 1 - half(2 - t * 2) / 2;
}
