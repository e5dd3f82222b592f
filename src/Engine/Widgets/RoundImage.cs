using System.Numerics;

namespace Lanelight.Engine;

/// <summary>A part of a texture, cut to the ellipse within the widget. It needs no mask, and so no picture of its own.</summary>
public sealed class RoundImage : Widget
{
    const int Sides = 40;

    /// <summary>Width of the rim that fades out, so that the edge is smooth.</summary>
    const float Feather = 1;

    /// <summary>Points: the middle, then for each side one inside the rim and one outside.</summary>
    static readonly int[] Rim = Corners.Of(Sides, static side =>
    {
        var (inner, next) = (1 + side * 2, 1 + (side + 1) % Sides * 2);
        return [0, inner, next, inner, inner + 1, next + 1, inner, next + 1, next];
    });

    public Texture? Texture { get; set; }

    public Region Region { get; set; } = Region.Whole;

    protected internal override void Draw(Canvas canvas, float alpha)
    {
        if (Texture == null || Color.A * alpha <= 0)
            return;
        Span<Vertex> points = stackalloc Vertex[1 + Sides * 2];
        var tint = Color.Premultiplied(alpha);
        points[0] = PointAt(default, tint);
        for (var side = 0; side < Sides; side++)
        {
            var (sin, cos) = MathF.SinCos(side * MathF.Tau / Sides);
            points[1 + side * 2] = PointAt(new Vector2(cos, sin) * (0.5f - Feather / Width), tint);
            points[2 + side * 2] = PointAt(new Vector2(cos, sin) * 0.5f, default);
        }
        var pixels = Width * MathF.Abs(canvas.Transform.M11);
        canvas.Triangles(Texture.FittingScale(pixels, Region.Right - Region.Left), points, Rim);
    }

    /// <summary>The offset counts in widths and heights from the middle.</summary>
    Vertex PointAt(Vector2 offset, Vector4 tint) => new(Bounds.Center + offset * Size, tint,
        new Vector2(Between.At(Region.Left, Region.Right, 0.5f + offset.X), Between.At(Region.Top, Region.Bottom, 0.5f - offset.Y)));
}
