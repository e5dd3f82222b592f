/*
 * Draws a quad of two triangles: Set writes the ends for the present step, and Draw reads them
 * through MovingPoints, which smooths their way between steps, then widens them sideways.
 */
using System.Numerics;

namespace Lanelight.Engine;

/// <summary>A straight line between two points, which may change in every step. A texture runs along it.</summary>
public sealed class Line : Drawable
{
    static readonly int[] Corners = [0, 1, 2, 1, 3, 2];
    MovingPoints ends = new(2);

    public Texture Texture { get; set; } = Texture.White;

    public float StartWidth { get; set; } = 1;

    public float EndWidth { get; set; } = 1;

    public override Box Bounds => ends.Bounds;

    /// <summary>Both points are in the object's units.</summary>
    public void Set(Vector2 start, Vector2 end)
    {
        var points = ends.Rewrite();
        (points[0], points[1]) = (start, end);
    }

    protected internal override void OnEnable() => ends.Jump();

    /// <summary>
    /// MovingPoints keeps its points in arrays, which a copied struct would still share with its
    /// source.
    /// </summary>
    internal override void OnCopied() => ends = ends.Copy();

    protected internal override void Draw(Canvas canvas, float alpha)
    {
        var (start, end) = (ends.Shown(0), ends.Shown(1));
        // Equal ends have no direction; normalizing their difference would give NaN corners.
        if (start == end || Color.A * alpha <= 0)
            return;
        var along = Vector2.Normalize(end - start);
        // The direction turned a quarter left and halved: (1, 0) gives (0, 0.5), so a width of 4
        // reaches 2 to either side.
        var aside = new Vector2(-along.Y, along.X) / 2;
        var tint = Color.Premultiplied(alpha);
        ReadOnlySpan<Vertex> points =
        [
            new(start + aside * StartWidth, tint, new Vector2(0, 0)),
            new(start - aside * StartWidth, tint, new Vector2(0, 1)),
            new(end + aside * EndWidth, tint, new Vector2(1, 0)),
            new(end - aside * EndWidth, tint, new Vector2(1, 1)),
        ];
        canvas.Triangles(Texture, points, Corners);
    }
}
