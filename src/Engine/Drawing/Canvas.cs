using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Lanelight.Engine;

public enum Blend
{
    Normal,
    Additive,

    /// <summary>Colours what is below; white changes nothing.</summary>
    Multiply,

    /// <summary>Removes what is below, by the alpha of what is drawn: for holes in a cover that has a texture of its own.</summary>
    Cut,

    /// <summary>Keeps of what is below only as much as the alpha of what is drawn.</summary>
    Keep,

    /// <summary>Adds colours and alpha to what is below: for averages of several copies.</summary>
    Sum,
}

[StructLayout(LayoutKind.Sequential)]
public struct Vertex(Vector2 position, Vector4 color, Vector2 uv)
{
    public Vector2 Position = position;

    /// <summary>The vertex's colour, multiplied by its alpha.</summary>
    public Vector4 Color = color;
    public Vector2 Uv = uv;
}

/// <summary>A part of a texture, from 0, 0 at its top left to 1, 1 at its bottom right.</summary>
public readonly record struct Region(float Left, float Top, float Right, float Bottom)
{
    public static readonly Region Whole = new(0, 0, 1, 1);

    /// <summary>The part of this part that lies between these shares of its width and height.</summary>
    public Region Part(float left, float top, float right, float bottom) => new(
        Left + (Right - Left) * left, Top + (Bottom - Top) * top,
        Left + (Right - Left) * right, Top + (Bottom - Top) * bottom);
}

/// <summary>Takes shapes in an object's own units and hands them to the graphics card in as few pieces as it can.</summary>
public sealed class Canvas
{
    const int MostVertices = 32768;

    readonly IGraphics graphics;
    readonly Vertex[] vertices = new Vertex[MostVertices];
    readonly int[] indices = new int[MostVertices * 3];
    int vertexCount;
    int indexCount;
    Texture texture;
    Blend blend;
    PixelBox? clip;
    Texture? target;

    internal Canvas(IGraphics graphics)
    {
        this.graphics = graphics;
        texture = Texture.White;
        Blurring = new Blurring(this);
    }

    internal Blurring Blurring { get; }

    /// <summary>Transforms the units of what is drawn to pixels, counted from the target's top left.</summary>
    public Matrix3x2 Transform { get; set; } = Matrix3x2.Identity;

    /// <summary>How shapes join what is below them; whoever changes it sets it back.</summary>
    public Blend Blend { get; set; }

    internal PixelBox? Clip
    {
        get => clip;
        set
        {
            if (clip == value)
                return;
            Flush();
            clip = value;
        }
    }

    public void Quad(Texture picture, in Box box, in Region region, Color color, float alpha = 1)
    {
        var matrix = Transform;
        picture = picture.FittingScale(box.Width * MathF.Max(MathF.Abs(matrix.M11), MathF.Abs(matrix.M12)),
            region.Right - region.Left);
        var start = Room(picture, 4, 6);

        var tint = color.Premultiplied(alpha);
        var corner = Vector2.Transform(new Vector2(box.Left, box.Top), matrix);
        var across = new Vector2(matrix.M11, matrix.M12) * box.Width;
        var down = new Vector2(matrix.M21, matrix.M22) * -box.Height;

        var v = vertices.AsSpan(start, 4);
        v[0] = new Vertex(corner, tint, new Vector2(region.Left, region.Top));
        v[1] = new Vertex(corner + across, tint, new Vector2(region.Right, region.Top));
        v[2] = new Vertex(corner + across + down, tint, new Vector2(region.Right, region.Bottom));
        v[3] = new Vertex(corner + down, tint, new Vector2(region.Left, region.Bottom));

        var i = indices.AsSpan(indexCount, 6);
        (i[0], i[1], i[2], i[3], i[4], i[5]) = (start, start + 1, start + 2, start, start + 2, start + 3);
        indexCount += 6;
    }

    /// <summary>
    /// Draws triangles whose points are in the units of <see cref="Transform"/>, and whose colours are multiplied by alpha already.
    /// </summary>
    public void Triangles(Texture picture, ReadOnlySpan<Vertex> points, ReadOnlySpan<int> corners)
    {
        if (points.Length > MostVertices || corners.Length > indices.Length)
            throw new ArgumentException($"{points.Length} points are too many for one mesh");

        var start = Room(picture.AtHand(), points.Length, corners.Length);
        for (var i = 0; i < points.Length; i++)
        {
            vertices[start + i] = points[i];
            vertices[start + i].Position = Vector2.Transform(points[i].Position, Transform);
        }
        for (var i = 0; i < corners.Length; i++)
            indices[indexCount + i] = start + corners[i];
        indexCount += corners.Length;
    }

    /// <summary>Fills a box with one colour.</summary>
    public void Fill(in Box box, Color color, float alpha = 1) => Quad(Texture.White, box, Region.Whole, color, alpha);

    /// <summary>The texture that shapes are drawn on from now on; none is the game's view in the window.</summary>
    internal Texture? Target
    {
        get => target;
        set
        {
            if (target == value)
                return;
            Flush();
            target = value;
            clip = null;
            graphics.SetTarget(value);
        }
    }

    internal (int Width, int Height) TargetSize =>
        target == null ? ((int)Display.Width, (int)Display.Height) : (target.Width, target.Height);

    /// <summary>Keeps a texture to draw on at this size: one of another size, or none, gives way to a new one.</summary>
    internal Texture FitTarget([NotNull] ref Texture? kept, int width, int height)
    {
        if (kept != null && kept.Width == width && kept.Height == height)
            return kept;
        // Shapes that are still to be drawn may show the old one.
        Flush();
        kept?.Dispose();
        return kept = Texture.Target(width, height);
    }

    /// <summary>Starts on a texture that is empty, or all of one colour. Set the target back when done.</summary>
    internal void Begin(Texture onto, Color? filling = null)
    {
        Target = onto;
        graphics.Clear(filling ?? Color.Clear);
    }

    /// <summary>Covers the whole target with a texture, moved by so many pixels; at the edges its outermost pixels go on.</summary>
    internal void Cover(Texture picture, float alpha = 1, Vector2 shift = default)
    {
        var (width, height) = TargetSize;
        (Transform, Clip) = (Matrix3x2.Identity, null);
        var (x, y) = (shift.X / width, shift.Y / height);
        Quad(picture, new Box(0, height, width, -height), new Region(-x, -y, 1 - x, 1 - y), Color.White, alpha);
    }

    internal void Begin()
    {
        graphics.SetTarget(null);
        graphics.Clear(Color.Black);
    }

    /// <summary>Lays a colour over the whole view. Where no bars lie beside it, an opaque one is a clear, which costs far less.</summary>
    internal void FillView(Color color)
    {
        (Transform, Clip) = (Matrix3x2.Identity, null);
        if (color.A < 1 || Display.Corner != default)
        {
            Fill(new Box(0, 0, Display.Width, Display.Height), color);
            return;
        }
        Flush();
        graphics.Clear(color);
    }

    internal void Flush()
    {
        if (indexCount == 0)
            return;
        _ = texture.Handle;
        graphics.Draw(texture, vertices.AsSpan(0, vertexCount), indices.AsSpan(0, indexCount), blend, clip);
        (vertexCount, indexCount) = (0, 0);
    }

    int Room(Texture next, int points, int corners)
    {
        if (next != texture || Blend != blend || vertexCount + points > MostVertices ||
            indexCount + corners > indices.Length)
        {
            Flush();
            (texture, blend) = (next, Blend);
        }
        var start = vertexCount;
        vertexCount += points;
        return start;
    }
}
