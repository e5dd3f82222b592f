using Lanelight.Engine.Formats;

namespace Lanelight.Engine;

/// <summary>
/// Pixels on the graphics card. They are sent there when first drawn, or by <see cref="Ready"/>. Large pictures keep
/// halved copies, so that they look clean when drawn small.
/// </summary>
public sealed class Texture : IDisposable
{
    const int SmallestHalved = 64;

    readonly bool isTarget;
    byte[]? pixels;
    Texture? half;
    nint handle;

    public Texture(Picture picture, bool repeats = false) : this(picture.Width, picture.Height)
    {
        pixels = picture.Pixels;
        Repeats = repeats;
    }

    Texture(int width, int height, bool isTarget = false)
    {
        (Width, Height, this.isTarget) = (width, height, isTarget);
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>Beyond its edges it starts again; otherwise the outermost pixels go on.</summary>
    public bool Repeats { get; set; }

    /// <summary>A single white pixel, for filling with a colour.</summary>
    public static Texture White { get; } = new(new Picture(1, 1, [255, 255, 255, 255]));

    /// <summary>What is seen where a picture is missing.</summary>
    public static Texture Missing { get; } = new(Checks(), repeats: true);

    /// <summary>An empty texture that can be drawn on.</summary>
    internal static Texture Target(int width, int height) => new(width, height, isTarget: true);

    /// <summary>An empty texture that is filled piece by piece.</summary>
    internal static Texture Sheet(int width, int height) => new(width, height) { pixels = new byte[width * height * 4] };

    internal static IGraphics? Graphics { get; set; }

    /// <summary>Sends the pixels to the graphics card now, so that its first drawing costs nothing.</summary>
    public void Ready()
    {
        _ = Handle;
        half?.Ready();
    }

    public void Dispose()
    {
        half?.Dispose();
        half = null;
        if (handle != 0)
            Graphics?.DestroyTexture(handle);
        handle = 0;
        pixels = null;
    }

    internal nint Handle
    {
        get
        {
            if (handle == 0 && Graphics != null)
            {
                handle = Graphics.CreateTexture(Width, Height, isTarget);
                if (pixels != null)
                    Graphics.Upload(handle, new PixelBox(0, 0, Width, Height), pixels);
            }
            return handle;
        }
    }

    /// <summary>Changes a part of the picture; the pixels may be reused after the call.</summary>
    internal void Change(PixelBox area, ReadOnlySpan<byte> changed) => Graphics?.Upload(Handle, area, changed);

    /// <summary>Prepares the halved copies; slow, so loaders call it off the main thread.</summary>
    internal void MakeHalves()
    {
        if (pixels == null || half != null || Repeats || Math.Min(Width, Height) < SmallestHalved * 2)
            return;
        half = new Texture(new Picture(Width / 2, Height / 2, Halved(pixels, Width, Height)));
        half.MakeHalves();
    }

    /// <summary>The copy to draw when this share of the width comes out so many pixels wide.</summary>
    internal Texture FittingScale(float pixelsWide, float share)
    {
        var fitting = this;
        while (fitting.half != null && pixelsWide < fitting.half.Width * share * 0.99f)
            fitting = fitting.half;
        return fitting;
    }

    static byte[] Halved(byte[] from, int width, int height)
    {
        var (halfWidth, halfHeight) = (width / 2, height / 2);
        var to = new byte[halfWidth * halfHeight * 4];
        for (var y = 0; y < halfHeight; y++)
        {
            var above = from.AsSpan(y * 2 * width * 4, width * 4);
            var below = from.AsSpan((y * 2 + 1) * width * 4, width * 4);
            var row = to.AsSpan(y * halfWidth * 4, halfWidth * 4);
            for (var x = 0; x < row.Length; x++)
            {
                var i = (x >> 2) * 8 + (x & 3);
                row[x] = (byte)((above[i] + above[i + 4] + below[i] + below[i + 4] + 2) >> 2);
            }
        }
        return to;
    }

    static Picture Checks()
    {
        var pixels = new byte[16 * 16 * 4];
        for (var i = 0; i < 256; i++)
        {
            var dark = (i / 8 + i / 128) % 2 == 0;
            (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2], pixels[i * 4 + 3]) =
                dark ? ((byte)60, (byte)0, (byte)60, (byte)255) : ((byte)255, (byte)0, (byte)255, (byte)255);
        }
        return new Picture(16, 16, pixels);
    }
}
