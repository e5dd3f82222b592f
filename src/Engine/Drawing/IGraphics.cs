namespace Lanelight.Engine;

/// <summary>A rectangle of pixels, counted from the top left.</summary>
readonly record struct PixelBox(int X, int Y, int Width, int Height)
{
    public PixelBox Common(PixelBox other)
    {
        var (left, top) = (Math.Max(X, other.X), Math.Max(Y, other.Y));
        var right = Math.Min(X + Width, other.X + other.Width);
        var bottom = Math.Min(Y + Height, other.Y + other.Height);
        return new PixelBox(left, top, Math.Max(0, right - left), Math.Max(0, bottom - top));
    }
}

/// <summary>The graphics card, as far as the engine uses it. All pixels are RGBA, multiplied by alpha.</summary>
interface IGraphics
{
    nint CreateTexture(int width, int height, bool asTarget);

    void Upload(nint texture, PixelBox area, ReadOnlySpan<byte> pixels);

    void DestroyTexture(nint texture);

    /// <summary>What is drawn from now on lands on this texture; none: on the game's view in the window.</summary>
    void SetTarget(Texture? target);

    void Clear(Color color);

    void Draw(Texture texture, ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices, Blend blend, PixelBox? clip);

    /// <summary>The game's view as it was drawn last, before it is presented.</summary>
    Formats.Picture ReadView();

    void Present();
}
