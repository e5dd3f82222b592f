using System.Numerics;

namespace Lanelight.Engine;

/// <summary>
/// An object's position, rotation and scale in its parent: x to the right, y up, smaller z in front; degrees counter-clockwise.
/// </summary>
public struct Place
{
    public Vector3 Position;
    public float Rotation;
    public Vector2 Scale;

    public static readonly Place Origin = new() { Scale = Vector2.One };

    public readonly Matrix3x2 Matrix
    {
        get
        {
            if (Rotation == 0)
                return new Matrix3x2(Scale.X, 0, 0, Scale.Y, Position.X, Position.Y);
            var (sin, cos) = MathF.SinCos(Rotation * (MathF.PI / 180));
            return new Matrix3x2(Scale.X * cos, Scale.X * sin, -Scale.Y * sin, Scale.Y * cos, Position.X, Position.Y);
        }
    }

    public static Place Blend(in Place from, in Place to, float share) => new()
    {
        Position = Between.At(from.Position, to.Position, share),
        Rotation = from.Rotation + Turn(from.Rotation, to.Rotation) * share,
        Scale = Between.At(from.Scale, to.Scale, share),
    };

    /// <summary>The shorter way from one angle to another: an angle may start again at 0 after a full turn.</summary>
    static float Turn(float from, float to) => from == to ? 0 : MathF.IEEERemainder(to - from, 360);
}

partial class SceneObject
{
    Place place = Place.Origin;
    Place before;
    long jumped;

    /// <summary>The object's place in its parent. Drawing between two steps blends it; see <see cref="Jump"/>.</summary>
    public Place Place { get => place; set => place = value; }

    public Vector3 Position { get => place.Position; set => place.Position = value; }

    public float X { get => place.Position.X; set => place.Position.X = value; }

    public float Y { get => place.Position.Y; set => place.Position.Y = value; }

    public float Z { get => place.Position.Z; set => place.Position.Z = value; }

    public float Rotation { get => place.Rotation; set => place.Rotation = value; }

    public Vector2 Scale { get => place.Scale; set => place.Scale = value; }

    /// <summary>Draws the object, and all below it, at once where this step leaves it, without blending from its last place.</summary>
    public void Jump() => jumped = Time.Frame;

    public SceneObject At(float x, float y, float z = 0)
    {
        place.Position = new Vector3(x, y, z);
        return this;
    }

    public SceneObject Sized(float scale)
    {
        place.Scale = new Vector2(scale);
        return this;
    }

    public Matrix3x2 WorldMatrix => Parent == null ? place.Matrix : place.Matrix * Parent.WorldMatrix;

    public Vector3 WorldPosition
    {
        get => ToWorld(default);
        set
        {
            if (Parent == null)
                place.Position = value;
            else
                place.Position = Parent.ToLocal(value);
        }
    }

    /// <summary>Moves the object to a point of another one, whichever parents they have; z stays.</summary>
    internal void MoveOnto(SceneObject other, Vector2 point)
    {
        // Its parent and its siblings need no way through the world, which a parent at scale 0 has none back from.
        if (other == Parent || other.Parent == Parent)
        {
            var near = other == Parent ? point : Vector2.Transform(point, other.Place.Matrix);
            (X, Y) = (near.X, near.Y);
            return;
        }
        var world = other.ToWorld(new Vector3(point, 0));
        var local = Parent?.ToLocal(world) ?? world;
        (X, Y) = (local.X, local.Y);
    }

    public Vector3 ToWorld(Vector3 local)
    {
        var flat = Vector2.Transform(new Vector2(local.X, local.Y), WorldMatrix);
        return new Vector3(flat, WorldZ + local.Z);
    }

    public Vector3 ToLocal(Vector3 world)
    {
        if (!Matrix3x2.Invert(WorldMatrix, out var inverse))
            return default;
        var flat = Vector2.Transform(new Vector2(world.X, world.Y), inverse);
        return new Vector3(flat, world.Z - WorldZ);
    }

    /// <summary>The object's depth in the scene. It isn't scaled, since it only says what lies in front.</summary>
    public float WorldZ
    {
        get
        {
            var z = 0f;
            for (var node = this; node != null; node = node.Parent)
                z += node.place.Position.Z;
            return z;
        }
    }

    public float WorldRotation
    {
        get
        {
            var angle = 0f;
            for (var node = this; node != null; node = node.Parent)
                angle += node.place.Rotation;
            return angle;
        }
    }

    public Vector2 WorldScale
    {
        get
        {
            var scale = Vector2.One;
            for (var node = this; node != null; node = node.Parent)
                scale *= node.place.Scale;
            return scale;
        }
    }

    /// <summary>The place as seen from the scene's root, for moving an object between parents.</summary>
    Place WorldPlace
    {
        get => new() { Position = WorldPosition, Rotation = WorldRotation, Scale = WorldScale };
        set
        {
            WorldPosition = value.Position;
            place.Rotation = value.Rotation - (Parent?.WorldRotation ?? 0);
            var outer = Parent?.WorldScale ?? Vector2.One;
            place.Scale = new Vector2(
                outer.X == 0 ? value.Scale.X : value.Scale.X / outer.X,
                outer.Y == 0 ? value.Scale.Y : value.Scale.Y / outer.Y);
        }
    }

    internal bool HasJumped => jumped == Time.Frame;

    internal void RememberPlace() => before = place;

    internal Place PlaceAt(float share) => Place.Blend(before, place, share);
}
