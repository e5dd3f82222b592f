using System.Numerics;

namespace Lanelight.Engine;

/// <summary>Shows the objects of its layers, from its place, without perspective. Higher depths are drawn later.</summary>
public sealed class Camera : Component
{
    int depth;
    float sizeBefore;

    /// <summary>Half the height that the camera shows, in world units.</summary>
    public float Size { get; set; } = 1;

    /// <summary>The render layers that the camera draws, a bit for each.</summary>
    public ulong Mask { get; set; } = RenderLayer.UI.Mask;

    public int Depth
    {
        get => depth;
        set
        {
            depth = value;
            Scene.OrderChanged();
        }
    }

    /// <summary>The colour with which the camera clears the view first; without one, what earlier cameras drew stays.</summary>
    public Color? Background { get; set; }

    /// <summary>How blurred all is that was drawn up to and with this camera; 0 is sharp, 1 what a dialog stands before.</summary>
    public float Blur { get; set; }

    public bool Draws(RenderLayer layer) => (Mask & layer.Mask) != 0;

    /// <summary>All live cameras, in the order in which they draw.</summary>
    public static IReadOnlyList<Camera> All => Scene.Cameras;

    /// <summary>The camera that shows this layer; of several, the one that draws last.</summary>
    public static Camera? Of(RenderLayer layer)
    {
        for (var i = All.Count - 1; i >= 0; i--)
            if (All[i].Draws(layer))
                return All[i];
        return null;
    }

    public Vector3 ToScreen(Vector3 world)
    {
        var flat = Vector2.Transform(new Vector2(world.X, world.Y), WorldToScreen);
        return new Vector3(flat, world.Z);
    }

    public Vector3 ToWorld(Vector2 screen)
    {
        if (!Matrix3x2.Invert(WorldToScreen, out var inverse))
            return default;
        return new Vector3(Vector2.Transform(screen, inverse), 0);
    }

    /// <summary>The place that this camera shows at the point of the screen where another one shows the given place.</summary>
    public Vector3 FromCamera(Camera other, Vector3 world) =>
        ToWorld(Vector2.Transform(new Vector2(world.X, world.Y), other.WorldToScreen));

    /// <summary>Converts a world place to a share of the view: 0, 0 at its bottom left, 1, 1 at its top right.</summary>
    public Vector2 ToViewport(Vector3 world)
    {
        var point = ToScreen(world);
        return new Vector2(point.X / Display.Width, point.Y / Display.Height);
    }

    public Matrix3x2 WorldToScreen => ToScreenFrom(Object.WorldMatrix, Size);

    protected internal override void OnEnable() => Object.Jump();

    internal void RememberSize() => sizeBefore = Size;

    /// <summary>The view as one picture shows it, on its way from the last step's to the present one.</summary>
    internal Matrix3x2 ViewFrom(in Node node) => ToScreenFrom(node.World, sizeBefore + (Size - sizeBefore) * node.Share);

    static Matrix3x2 ToScreenFrom(in Matrix3x2 place, float size)
    {
        Matrix3x2.Invert(WithoutScale(place), out var view);
        var pixels = Display.Height / 2 / size;
        return view * Matrix3x2.CreateScale(pixels) *
               Matrix3x2.CreateTranslation(Display.Width / 2, Display.Height / 2);
    }

    /// <summary>A camera's transform from its place and angle alone, since cameras hang below scaled roots too.</summary>
    static Matrix3x2 WithoutScale(in Matrix3x2 place)
    {
        var length = MathF.Sqrt(place.M11 * place.M11 + place.M12 * place.M12);
        if (length == 0)
            return Matrix3x2.CreateTranslation(place.M31, place.M32);
        var (cos, sin) = (place.M11 / length, place.M12 / length);
        return new Matrix3x2(cos, sin, -sin, cos, place.M31, place.M32);
    }
}
