using System.Numerics;

namespace Lanelight.Engine;

/// <summary>
/// A band that bends: a texture from its top to its bottom, spread over rows of two points. The rows are set in each
/// step and cost nothing.
/// </summary>
public sealed class StripMesh : Drawable
{
    readonly Vertex[] vertices;
    readonly int[] corners;
    MovingPoints points;

    public StripMesh(int rows)
    {
        points = new MovingPoints(rows * 2);
        vertices = new Vertex[rows * 2];
        corners = Corners.Grid(columns: 2, rows);
        Alphas = new float[rows];
        Array.Fill(Alphas, 1);
    }

    public Texture? Texture { get; set; }

    /// <summary>The alpha of each row of the mesh.</summary>
    public float[] Alphas { get; private set; }

    public override Box Bounds => points.Bounds;

    /// <summary>The mesh's points to fill for this step, in the object's units: left and right of each row in turn.</summary>
    public Span<Vector2> Rewrite() => points.Rewrite();

    protected internal override void OnEnable() => points.Jump();

    internal override void OnCopied() => (points, Alphas) = (points.Copy(), [.. Alphas]);

    protected internal override void Draw(Canvas canvas, float alpha)
    {
        if (Texture == null || Color.A * alpha <= 0)
            return;
        var lastRow = vertices.Length / 2 - 1f;
        for (var i = 0; i < vertices.Length; i++)
            vertices[i] = new Vertex(points.Shown(i), Color.Premultiplied(alpha * Alphas[i / 2]), new Vector2(i % 2, i / 2 / lastRow));
        canvas.Triangles(Texture, vertices, corners);
    }
}
