using System.Numerics;

namespace Lanelight.Engine;

/// <summary>The ways in which a picture can fill a box.</summary>
static class ImageDrawing
{
    static readonly Vertex[] FanPoints = new Vertex[10];
    static readonly int[] FanCorners = new int[24];

    /// <summary>Draws the whole picture stretched over the box.</summary>
    public static void Plain(Canvas canvas, SpriteImage image, in Box box, Color color, float alpha) =>
        Plain(canvas, image, box, new Box(0, 0, 1, 1), flips: false, color, alpha);

    /// <summary>Of the picture stretched over the box, the part that lies in "shown".</summary>
    public static void Plain(Canvas canvas, SpriteImage image, in Box box, in Box shown, bool flips, Color color, float alpha)
    {
        var content = PixelsOf(image, box.Width, box.Height);

        // Cut the pixels' box to what shows, and their region by the same shares. What reaches over an edge shows with it.
        var left = shown.Left > 0 ? MathF.Max(content.Left, shown.Left * box.Width) : content.Left;
        var right = shown.Right < 1 ? MathF.Min(content.Right, shown.Right * box.Width) : content.Right;
        var bottom = shown.Bottom > 0 ? MathF.Max(content.Bottom, shown.Bottom * box.Height) : content.Bottom;
        var top = shown.Top < 1 ? MathF.Min(content.Top, shown.Top * box.Height) : content.Top;
        if (right <= left || top <= bottom)
            return;
        var region = image.Region.Part((left - content.Left) / content.Width, (content.Top - top) / content.Height,
            (right - content.Left) / content.Width, (content.Top - bottom) / content.Height);
        var at = flips ? box.Right - right : box.Left + left;
        if (flips)
            region = new Region(region.Right, region.Top, region.Left, region.Bottom);
        canvas.Quad(image.Texture, new Box(at, box.Bottom + bottom, right - left, top - bottom), region, color, alpha);
    }

    /// <summary>Draws the picture with corners that keep their size; edges stretch along themselves, the middle both ways.</summary>
    public static void Sliced(Canvas canvas, SpriteImage image, in Box box, Color color, float alpha)
    {
        // The pixels may end before the box's edges, or reach over them with a shadow; both distances belong to the corners.
        var content = image.Content;
        var (left, top, right, bottom) = image.Border;
        var (beyondRight, beyondTop) = (content.Right - image.Width, content.Top - image.Height);

        // A box below its corners' size shrinks them as a whole.
        var scale = MathF.Min(1, MathF.Min(box.Width / MathF.Max(1, left + content.Left + right - beyondRight),
            box.Height / MathF.Max(1, top - beyondTop + bottom + content.Bottom)));
        var (x0, x3) = (box.Left + content.Left * scale, box.Right + beyondRight * scale);
        var (y0, y3) = (box.Top + beyondTop * scale, box.Bottom + content.Bottom * scale);
        Span<float> x = [x0, x0 + left * scale, x3 - right * scale, x3];
        Span<float> y = [y0, y0 - top * scale, y3 + bottom * scale, y3];
        Span<float> u = [0, left / content.Width, 1 - right / content.Width, 1];
        Span<float> v = [0, top / content.Height, 1 - bottom / content.Height, 1];

        // All parts come from the same copy of the picture, or they wouldn't meet.
        var matrix = canvas.Transform;
        var texture = image.Texture.FittingScale(content.Width * scale * MathF.Max(MathF.Abs(matrix.M11), MathF.Abs(matrix.M12)),
            image.Region.Right - image.Region.Left);
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var (width, height) = (x[column + 1] - x[column], y[row] - y[row + 1]);
                if (width > 0 && height > 0)
                    canvas.Quad(texture, new Box(x[column], y[row + 1], width, height),
                        image.Region.Part(u[column], v[row], u[column + 1], v[row + 1]), color, alpha);
            }
        }
    }

    /// <summary>Draws a slice of the picture like that of a clock, from the top to the right, or to the left when backwards.</summary>
    public static void Fan(Canvas canvas, SpriteImage image, in Box whole, float amount, bool backwards, Color color, float alpha)
    {
        var pixels = PixelsOf(image, whole.Width, whole.Height);
        var box = pixels with { Left = whole.Left + pixels.Left, Bottom = whole.Bottom + pixels.Bottom };
        var tint = color.Premultiplied(alpha);
        var count = 0;
        FanPoints[count++] = Point(image, box, new Vector2(0.5f, 0.5f), tint);
        FanPoints[count++] = Point(image, box, OnEdge(0, backwards), tint);
        for (var corner = 0.125f; corner < amount; corner += 0.25f)
            FanPoints[count++] = Point(image, box, OnEdge(corner, backwards), tint);
        FanPoints[count++] = Point(image, box, OnEdge(amount, backwards), tint);

        for (var i = 0; i < count - 2; i++)
            (FanCorners[i * 3], FanCorners[i * 3 + 1], FanCorners[i * 3 + 2]) = (0, i + 1, i + 2);
        canvas.Triangles(image.Texture, FanPoints.AsSpan(0, count), FanCorners.AsSpan(0, (count - 2) * 3));
    }

    /// <summary>Where the pixels lie in a box of this size, from its bottom left: not all of a picture may hold some.</summary>
    static Box PixelsOf(SpriteImage image, float width, float height)
    {
        var (x, y) = (width / image.Width, height / image.Height);
        return new Box(image.Content.Left * x, image.Content.Bottom * y, image.Content.Width * x, image.Content.Height * y);
    }

    /// <summary>The point of the unit square's edge that lies in this direction, as a share of a full turn.</summary>
    static Vector2 OnEdge(float turn, bool backwards)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau * (backwards ? -1 : 1));
        var reach = 0.5f / MathF.Max(MathF.Abs(sin), MathF.Abs(cos));
        return new Vector2(0.5f + sin * reach, 0.5f + cos * reach);
    }

    static Vertex Point(SpriteImage image, in Box box, Vector2 share, Vector4 tint)
    {
        var uv = new Vector2(image.Region.Left + (image.Region.Right - image.Region.Left) * share.X,
            image.Region.Bottom + (image.Region.Top - image.Region.Bottom) * share.Y);
        return new Vertex(new Vector2(box.Left + box.Width * share.X, box.Bottom + box.Height * share.Y), tint, uv);
    }
}
