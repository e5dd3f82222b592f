using System.Numerics;

namespace Lanelight.Engine.Deforming;

/// <summary>
/// A parameter as a ramp that is 0 at one value and 1 at another, and stays so beyond them. With equal ends: the value itself.
/// </summary>
public readonly record struct Factor(int Parameter, float From = 0, float To = 0)
{
    /// <summary>The product of the factors; 1 for none.</summary>
    public static float Product(Factor[] factors, ReadOnlySpan<float> values)
    {
        var product = 1f;
        foreach (var (parameter, from, to) in factors)
            product *= from == to ? values[parameter] : Math.Clamp((values[parameter] - from) / (to - from), 0, 1);
        return product;
    }

    internal void Write(BinaryWriter writer)
    {
        writer.Write(Parameter);
        writer.WriteAll(From, To);
    }

    internal static Factor Read(BinaryReader reader) => new(reader.ReadInt32(), reader.ReadSingle(), reader.ReadSingle());
}

public enum WarpKind : byte { Move, Turn, Scale }

public enum Falloff : byte
{
    /// <summary>Without falloff: all points move alike.</summary>
    None,

    /// <summary>From nothing at one height, smoothly, to the full warp at another.</summary>
    Ramp,

    /// <summary>Full in the middle of an ellipse and nothing at its rim: moved sideways, a flat picture turns like a ball.</summary>
    Dome,
}

/// <summary>A move, a turn (degrees clockwise, in X) or a scaling, as strong as the product of its factors.</summary>
public sealed record Warp(WarpKind Kind, Vector2 Value, Factor[] Amount)
{
    public Vector2 Pivot { get; init; }

    public Falloff Falloff { get; init; }

    /// <summary>The falloff's extent: the two heights of a ramp, or the centre and the radii of a dome.</summary>
    public Vector4 Reach { get; init; }

    internal Matrix3x2 MatrixAt(ReadOnlySpan<float> values)
    {
        var amount = Factor.Product(Amount, values);
        return amount == 0 ? Matrix3x2.Identity : Kind switch
        {
            WarpKind.Move => Matrix3x2.CreateTranslation(Value * amount),
            WarpKind.Turn => Matrix3x2.CreateRotation(float.DegreesToRadians(Value.X * amount), Pivot),
            _ => Matrix3x2.CreateScale(Vector2.One + (Value - Vector2.One) * amount, Pivot),
        };
    }

    /// <summary>Moves each point towards where the matrix takes it, as far as the falloff lets it.</summary>
    internal void Bend(Span<Vector2> points, in Matrix3x2 matrix)
    {
        var (first, second) = (new Vector2(Reach.X, Reach.Y), new Vector2(Reach.Z, Reach.W));
        if (Falloff == Falloff.Ramp)
        {
            var slope = 1 / (first.Y - first.X);
            foreach (ref var point in points)
                point += (Vector2.Transform(point, matrix) - point) * Smooth.Step((point.Y - first.X) * slope);
            return;
        }
        var inverse = Vector2.One / second;
        foreach (ref var point in points)
            point += (Vector2.Transform(point, matrix) - point) * float.MaxNative(0, 1 - ((point - first) * inverse).LengthSquared());
    }

    internal void Write(BinaryWriter writer)
    {
        writer.Write((byte)Kind);
        writer.Write(Value);
        writer.Write(Amount, factor => factor.Write(writer));
        writer.Write(Pivot);
        writer.Write((byte)Falloff);
        writer.WriteAll(Reach.X, Reach.Y, Reach.Z, Reach.W);
    }

    internal static Warp Read(BinaryReader reader) => new((WarpKind)reader.ReadByte(), reader.ReadVector(), reader.ReadArray(Factor.Read))
    {
        Pivot = reader.ReadVector(),
        Falloff = (Falloff)reader.ReadByte(),
        Reach = new(reader.ReadVector(), reader.ReadSingle(), reader.ReadSingle()),
    };
}

/// <summary>A list of warps as the parameters stand in this step.</summary>
sealed class PosedWarps(Warp[] warps)
{
    readonly Matrix3x2[] matrices = new Matrix3x2[warps.Length];

    public void Pose(ReadOnlySpan<float> values)
    {
        for (var i = 0; i < warps.Length; i++)
            matrices[i] = warps[i].MatrixAt(values);
    }

    /// <summary>Warps without falloff only pile up in <paramref name="pending"/>, which the caller applies in the end.</summary>
    public void Apply(Span<Vector2> points, ref Matrix3x2 pending)
    {
        for (var i = 0; i < warps.Length; i++)
        {
            if (warps[i].Falloff == Falloff.None)
                pending *= matrices[i];
            else if (!matrices[i].IsIdentity)
            {
                Flush(points, ref pending);
                warps[i].Bend(points, matrices[i]);
            }
        }
    }

    public static void Flush(Span<Vector2> points, ref Matrix3x2 pending)
    {
        if (pending.IsIdentity)
            return;
        var matrix = pending;
        foreach (ref var point in points)
            point = Vector2.Transform(point, matrix);
        pending = Matrix3x2.Identity;
    }
}

static class Smooth
{
    /// <summary>A smooth step from 0 to 1 with a soft start and end.</summary>
    public static float Step(float share)
    {
        share = float.ClampNative(share, 0, 1);
        return share * share * (3 - 2 * share);
    }
}
