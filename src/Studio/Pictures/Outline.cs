namespace Lanelight.Studio.Pictures;

/// <summary>Where a painted figure is: its alpha, and the rectangle that holds it.</summary>
sealed class Outline
{
    public uint[] Pixels { get; }
    public int Width { get; }
    public int Height { get; }
    public int Left { get; }
    public int Top { get; }
    public int Right { get; }
    public int Bottom { get; }

    public Outline(uint[] pixels, int width, int height)
    {
        (Pixels, Width, Height, Left, Top) = (pixels, width, height, width, height);
        for (var y = 0; y < height; y++)
        {
            var row = pixels.AsSpan(y * width, width);
            var first = row.IndexOfAnyExcept(0u);
            if (first < 0)
                continue;
            (Left, Right) = (Math.Min(Left, first), Math.Max(Right, row.LastIndexOfAnyExcept(0u) + 1));
            (Top, Bottom) = (Math.Min(Top, y), y + 1);
        }
    }

    /// <summary>1 inside the figure, 0 outside. Where the picture's frame cuts it, it goes on.</summary>
    public float At(float x, float y)
    {
        var (column, row) = (Math.Clamp((int)MathF.Round(x), 0, Width - 1), Math.Clamp((int)MathF.Round(y), 0, Height - 1));
        return (Pixels[row * Width + column] >> 24) / 255f;
    }
}
