using System.Numerics;

namespace Lanelight.Frame;

public static class MathUtility
{
    public static float CalcDistanceSquared(Vector2 p, Vector2 q) => Vector2.DistanceSquared(p, q);

    /// <summary>Where something that one camera shows lies below the root of the interface, which another one shows.</summary>
    public static Vector3 TransformationCameraToUICameraPosition(Camera fromCamera, Camera uiCamera, SceneObject uiCameraRoot,
        SceneObject fromPosition)
    {
        var world = uiCamera.FromCamera(fromCamera, fromPosition.Position);
        return new Vector3(world.X / uiCameraRoot.Scale.X, world.Y / uiCameraRoot.Scale.Y, 0);
    }
}

/// <summary>Numbers that several subsystems share.</summary>
public static class ConstantValue
{
    public enum SortingOrder { desc, asc }

    /// <summary>How many parts of 100 nanoseconds a second has.</summary>
    public const long NANO_100_DENOMINATOR = TimeSpan.TicksPerSecond;

    public static readonly Vector2 Vector2Zero = Vector2.Zero;
    public static readonly Vector2 Vector2One = Vector2.One;
    public static readonly Vector3 Vector3Zero = Vector3.Zero;
    public static readonly Vector3 Vector3One = Vector3.One;

    public static class DynamicScroll
    {
        /// <summary>Where cells wait that show nothing.</summary>
        public const float OutOfScreen = 2000;
    }
}
