/*
 * Bends the picture of one part as a grid of points and draws it. The constructor lays the grid
 * out at rest; Deform then fits it to the opening, applies the part's own warps, its deformers and
 * the model's place, and Draw colours the result. With PartFit.Inside the points follow the
 * opening instead, and the part's warps move the picture under them through the texture
 * coordinates. The deformers' warps must be posed before Deform is called.
 */
using System.Numerics;

namespace Lanelight.Engine.Deforming;

/// <summary>The triangles of one part of one model.</summary>
sealed class PartMesh
{
    /// <summary>Width of the rim in which a part inside an opening fades out, in place of anti-aliasing.</summary>
    const float Feather = 1.1f;

    /// <summary>Top rim, top, bottom, bottom rim.</summary>
    const int OpeningRows = 4;

    readonly RigPart part;
    readonly SpriteImage image;
    readonly PosedOpening? opening;
    readonly PosedWarps warps;
    readonly Box box;
    readonly int columns;
    readonly Vector2[] rest;
    readonly Vertex[] vertices;
    readonly float[] alphas;
    readonly int[] corners;
    MovingPoints points;

    public PartMesh(RigPart part, SpriteImage image, PosedOpening? opening)
    {
        (this.part, this.image, this.opening) = (part, image, opening);
        warps = new PosedWarps(part.Warps);
        var content = image.Content;
        // Y counts downwards here, so box.Bottom, the smallest Y, is the picture's upper edge and
        // gets region.Top in UvOf.
        box = new Box(content.Left - image.Width / 2, image.Height / 2 - content.Top, content.Width, content.Height);

        var isInside = part.Fit == PartFit.Inside;
        // Counts points, not cells: a width of 100 with cells of 30 makes 4 cells and 5 columns,
        // 25 apart.
        columns = isInside ? PosedOpening.Columns : (int)MathF.Ceiling(box.Width / part.Cell.X) + 1;
        var rows = isInside ? OpeningRows : (int)MathF.Ceiling(box.Height / part.Cell.Y) + 1;
        (rest, vertices, alphas) = (new Vector2[columns * rows], new Vertex[columns * rows], new float[columns * rows]);
        points = new MovingPoints(rest.Length);
        corners = Corners.Grid(columns, rows);
        for (var i = 0; i < rest.Length; i++)
        {
            rest[i] = new Vector2(box.Left + box.Width * (i % columns) / (columns - 1),
                box.Bottom + box.Height * (i / columns) / (rows - 1));
            (vertices[i].Uv, alphas[i]) = (UvOf(rest[i]), 1);
        }
    }

    /// <summary>The opacity that the parameters give the part.</summary>
    public float Shown { get; private set; }

    public Box Bounds => points.Bounds;

    /// <summary>Works out its points; <paramref name="jumps"/> says that those of the last step are not to be blended in.</summary>
    public void Deform(ReadOnlySpan<float> values, Deformer[] deformers, PosedWarps[] posed, in Matrix3x2 place, bool jumps)
    {
        // Must come before Shown is replaced: a part hidden in the last step still has older
        // points, and blending from them would show a false movement.
        jumps |= Shown <= 0;
        Shown = Math.Clamp(Factor.Product(part.Shown, values), 0, 1);
        if (Shown <= 0)
            return;
        if (jumps)
            points.Jump();

        var now = points.Rewrite();
        var pending = Matrix3x2.Identity;
        warps.Pose(values);
        Fit(now);
        // An inside part hands over no points, so its warps only gather in pending. They need to
        // be without falloff, since one with falloff flushes pending into the empty span.
        warps.Apply(part.Fit == PartFit.Inside ? [] : now, ref pending);
        if (part.Fit == PartFit.Inside)
        {
            MapPicture(now, pending);
            // The picture has used up this matrix; kept, it would move the opening's points too.
            pending = Matrix3x2.Identity;
        }
        // From the nearest deformer outwards, as each acts on what the inner ones have moved; a
        // negative index ends the chain.
        for (var deformer = part.Deformer; deformer >= 0; deformer = deformers[deformer].Parent)
            posed[deformer].Apply(now, ref pending);
        pending *= place;
        PosedWarps.Flush(now, ref pending);
    }

    public void Draw(Canvas canvas, Color color, float alpha, float pixelsPerUnit)
    {
        var tint = color.Premultiplied(alpha * Shown);
        for (var i = 0; i < vertices.Length; i++)
            (vertices[i].Position, vertices[i].Color) = (points.Shown(i), tint * alphas[i]);
        canvas.Triangles(image.Texture.FittingScale(box.Width * pixelsPerUnit, image.Region.Right - image.Region.Left), vertices, corners);
    }

    void Fit(Span<Vector2> now)
    {
        if (part.Fit == PartFit.Inside)
        {
            FillOpening(now, opening!.Top, opening.Bottom);
            return;
        }
        rest.CopyTo(now);
        if (part.Fit == PartFit.Grid)
            return;
        var edge = part.Fit == PartFit.Top ? opening!.Top : opening!.Bottom;
        // Each column moves as a whole, by the edge's height at its X at rest, so its rows keep
        // their distances.
        for (var column = 0; column < columns; column++)
        {
            var height = PosedOpening.HeightAt(edge, rest[column].X);
            for (var i = column; i < now.Length; i += columns)
                now[i].Y += height;
        }
    }

    void FillOpening(Span<Vector2> now, Vector2[] top, Vector2[] bottom)
    {
        // What shows through a gap thinner than the rim fades, or a closed eye would keep a white line.
        var middle = columns / 2;
        // With no outset, a gap of 1.1 gives 0.5, and one of 2.2 or more gives 1.
        var alpha = Math.Min(1, (bottom[middle].Y - top[middle].Y + 2 * part.Outset) / (2 * Feather));
        for (var i = 0; i < columns; i++)
        {
            var (up, down) = (Outwards(top, i, 1), Outwards(bottom, i, -1));
            now[i] = top[i] + up * (part.Outset + Feather);
            now[columns + i] = top[i] + up * part.Outset;
            now[2 * columns + i] = bottom[i] + down * part.Outset;
            now[3 * columns + i] = bottom[i] + down * (part.Outset + Feather);
            (alphas[i], alphas[columns + i], alphas[2 * columns + i], alphas[3 * columns + i]) = (0, alpha, alpha, 0);
        }
    }

    /// <summary>The normal of an edge; at the corners, where both edges meet, it points sideways.</summary>
    static Vector2 Outwards(Vector2[] edge, int i, int side)
    {
        if (i == 0 || i == edge.Length - 1)
            return new Vector2(i == 0 ? -1 : 1, 0);
        var along = Vector2.Normalize(edge[i + 1] - edge[i - 1]);
        // For an edge running right, (1, 0), side 1 gives (0, -1), which is up, and side -1 gives
        // (0, 1).
        return new Vector2(along.Y, -along.X) * side;
    }

    void MapPicture(ReadOnlySpan<Vector2> now, in Matrix3x2 picturePlace)
    {
        if (!Matrix3x2.Invert(picturePlace, out var toPicture))
            return;
        // Inverted because the points stay: with the picture moved 5 to the right, a point at X 10
        // shows what rests at X 5.
        for (var i = 0; i < now.Length; i++)
            vertices[i].Uv = UvOf(Vector2.Transform(now[i], toPicture));
    }

    Vector2 UvOf(Vector2 point)
    {
        var share = (point - new Vector2(box.Left, box.Bottom)) / new Vector2(box.Width, box.Height);
        // Points beyond the picture take its border, not what lies outside its region.
        share = Vector2.Clamp(share, Vector2.Zero, Vector2.One);
        var region = image.Region;
        return new Vector2(Between.At(region.Left, region.Right, share.X), Between.At(region.Top, region.Bottom, share.Y));
    }
}
