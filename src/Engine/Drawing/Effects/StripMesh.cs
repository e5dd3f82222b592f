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
        Alphas = new float[rows];
        for (var row = 0; row < rows; row++)
            Alphas[row] = 1;
        corners = new int[(rows - 1) * 6];
        for (var row = 0; row < rows - 1; row++)
        {
            var first = row * 2;
            int[] quad = [first, first + 1, first + 2, first + 1, first + 3, first + 2];
            quad.CopyTo(corners, row * 6);
        }
    }

    public Texture? Texture { get; set; }

    /// <summary>Of each row.</summary>
    public float[] Alphas { get; private set; }

    public override Box Bounds => points.Bounds;

    /// <summary>The points to fill for this step, in the object's units: left and right of each row in turn.</summary>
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
