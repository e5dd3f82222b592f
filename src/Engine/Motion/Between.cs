using System.Numerics;

namespace Lanelight.Engine;

/// <summary>
/// What lies between two values, a share of the way from the first. The framework's own calculation depends on the processor, so
/// that a method with it can't be compiled ahead of time.
/// </summary>
public static class Between
{
    public static float At(float from, float to, float share) => from * (1 - share) + to * share;

    public static Vector2 At(Vector2 from, Vector2 to, float share) => from * (1 - share) + to * share;

    public static Vector3 At(Vector3 from, Vector3 to, float share) => from * (1 - share) + to * share;

    public static Matrix3x2 At(in Matrix3x2 from, in Matrix3x2 to, float share) => from * (1 - share) + to * share;
}
