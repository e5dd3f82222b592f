using System.Numerics;

namespace Lanelight.Engine.Deforming;

/// <summary>
/// The gap between two edges that open and close, such as an eye or a mouth. An edge is the sum of the shapes, each as strong as its
/// factors. Heights are given from left to right at equal angles of a half circle, so they lie closer together at the corners.
/// </summary>
public sealed record Opening(float Left, float Right, OpeningShape[] Shapes)
{
    /// <summary>How many heights each edge of a shape has.</summary>
    public const int Heights = 7;

    internal void Write(BinaryWriter writer)
    {
        writer.WriteAll(Left, Right);
        writer.Write(Shapes, shape =>
        {
            writer.Write(shape.IsTop);
            writer.Write(shape.Heights, writer.Write);
            writer.Write(shape.Amount, factor => factor.Write(writer));
        });
    }

    internal static Opening Read(BinaryReader reader) => new(reader.ReadSingle(), reader.ReadSingle(),
        reader.ReadArray(static from => new OpeningShape(from.ReadBoolean(), from.ReadFloats(), from.ReadArray(Factor.Read))));
}

public sealed record OpeningShape(bool IsTop, float[] Heights, Factor[] Amount);

/// <summary>Both edges of an opening as smooth lines, as the parameters stand in this step.</summary>
sealed class PosedOpening
{
    public const int Columns = (Opening.Heights - 1) * Subdivision + 1;
    const int Subdivision = 3;

    readonly Opening opening;

    public PosedOpening(Opening opening)
    {
        this.opening = opening;
        for (var i = 0; i < Columns; i++)
            Top[i].X = Bottom[i].X = Between.At(opening.Left, opening.Right, (1 - MathF.Cos(MathF.PI * i / (Columns - 1))) / 2);
    }

    public Vector2[] Top { get; } = new Vector2[Columns];

    /// <summary>The lower edge as a line of points, never above the upper one.</summary>
    public Vector2[] Bottom { get; } = new Vector2[Columns];

    public void Pose(ReadOnlySpan<float> values)
    {
        Span<float> top = stackalloc float[Opening.Heights], bottom = stackalloc float[Opening.Heights];
        foreach (var shape in opening.Shapes)
        {
            var amount = Factor.Product(shape.Amount, values);
            var edge = shape.IsTop ? top : bottom;
            for (var i = 0; i < edge.Length; i++)
                edge[i] += shape.Heights[i] * amount;
        }
        for (var i = 0; i < Columns; i++)
        {
            Top[i].Y = Spline(top, i);
            Bottom[i].Y = MathF.Max(Top[i].Y, Spline(bottom, i));
        }
    }

    /// <summary>An edge's height at x; beyond the corners the edge goes on level.</summary>
    public static float HeightAt(Vector2[] edge, float x)
    {
        var next = 1;
        while (next < Columns - 1 && edge[next].X < x)
            next++;
        var (from, to) = (edge[next - 1], edge[next]);
        return Between.At(from.Y, to.Y, Math.Clamp((x - from.X) / (to.X - from.X), 0, 1));
    }

    /// <summary>Catmull-Rom through the heights.</summary>
    static float Spline(ReadOnlySpan<float> heights, int column)
    {
        var i = Math.Min(column / Subdivision, heights.Length - 2);
        var t = (column - i * Subdivision) / (float)Subdivision;
        var (b, c) = (heights[i], heights[i + 1]);
        var a = i > 0 ? heights[i - 1] : 2 * b - c;
        var d = i + 2 < heights.Length ? heights[i + 2] : 2 * c - b;
        return b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    }
}
