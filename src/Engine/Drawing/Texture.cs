using System.Collections.Concurrent;
using Lanelight.Engine.Formats;
using SkiaSharp;

namespace Lanelight.Engine;

/// <summary>
/// Pixels on the graphics card. They are sent there when first drawn, or by <see cref="Ready"/>. Large pictures that are
/// drawn small get halved copies, so that they look clean. One that nothing refers to any more needs no disposing:
/// the graphics card gets its memory back after a garbage collection.
/// </summary>
public sealed class Texture : IDisposable
{
    const int SmallestHalved = 64;

    /// <summary>Grows whenever the graphics card forgets all textures.</summary>
    static int losses;

    /// <summary>Handles of collected textures, which only the main thread may destroy.</summary>
    static readonly ConcurrentQueue<(nint Handle, int MadeAfter)> Collected = [];

    readonly bool isTarget;
    byte[]? pixels;
    Texture? half;
    bool isHalving;
    nint handle;
    Lease? lease;
    int madeAfter = -1;
    int sentRows;

    public Texture(Picture picture, bool repeats = false) : this(picture.Width, picture.Height)
    {
        pixels = picture.Pixels;
        (Scale, Repeats) = (picture.Scale, repeats);
    }

    Texture(int width, int height, bool isTarget = false)
    {
        (Width, Height, this.isTarget) = (width, height, isTarget);
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>Pixels in one design unit.</summary>
    public float Scale { get; } = 1;

    public bool IsDisposed { get; private set; }

    /// <summary>Beyond its edges it starts again; otherwise the outermost pixels go on.</summary>
    public bool Repeats { get; set; }

    /// <summary>A single white pixel, for filling with a colour.</summary>
    public static Texture White { get; } = new(new Picture(1, 1, [255, 255, 255, 255]));

    /// <summary>What is seen where a picture is missing.</summary>
    public static Texture Missing { get; } = new(Checks(), repeats: true);

    /// <summary>The picture of a PNG or JPEG file; none when it is neither. May be called beside the main thread.</summary>
    public static Texture? Decode(byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec == null)
            return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var pixels = SKBitmap.Decode(codec, info);
        return pixels == null ? null : new Texture(new Picture(pixels.Width, pixels.Height, pixels.Bytes));
    }

    /// <summary>An empty texture that can be drawn on.</summary>
    internal static Texture Target(int width, int height) => new(width, height, isTarget: true);

    /// <summary>An empty texture that is filled piece by piece.</summary>
    internal static Texture Sheet(int width, int height) => new(width, height);

    internal static IGraphics? Graphics { get; private set; }

    /// <summary>Another window, or the graphics card was reset: each texture is sent again when it is next drawn.</summary>
    internal static void StartAnew(IGraphics? graphics)
    {
        losses++;
        Graphics = graphics;
        GlyphSheet.Reset();
    }

    /// <summary>Sends the pixels to the graphics card now, so that its first drawing costs nothing.</summary>
    public void Ready()
    {
        _ = Handle;
        half?.Ready();
    }

    /// <summary>Sends the next rows to the graphics card, about so many bytes, and tells whether all had been there before.</summary>
    public bool ReadyInParts(int bytes)
    {
        if (Graphics == null || pixels == null || (madeAfter == losses && sentRows == Height))
            return true;
        if (madeAfter != losses)
            Create(Graphics);
        else
            SendRows(Math.Clamp(bytes / (Width * 4), 1, Height - sentRows));
        return false;
    }

    public void Dispose()
    {
        half?.Dispose();
        half = null;
        if (handle != 0 && madeAfter == losses)
            Graphics?.DestroyTexture(handle);
        handle = 0;
        pixels = null;
        IsDisposed = true;
        lease?.Dispose();
    }

    /// <summary>Frees on the graphics card what was collected; only a few in each step, since a collection may find hundreds.</summary>
    internal static void FreeCollected()
    {
        for (var freed = 0; freed < 16 && Collected.TryDequeue(out var texture); freed++)
            if (texture.Handle != 0 && texture.MadeAfter == losses)
                Graphics?.DestroyTexture(texture.Handle);
    }

    /// <summary>0 for one that was disposed, or that the graphics card refused.</summary>
    internal nint Handle
    {
        get
        {
            if (madeAfter != losses && Graphics != null)
                Create(Graphics);
            if (sentRows < Height && handle != 0)
                SendRows(Height - sentRows);
            return handle;
        }
    }

    /// <summary>Changes a part of the picture; the pixels may be reused after the call.</summary>
    internal void Change(PixelBox area, ReadOnlySpan<byte> changed) => Graphics?.Upload(Handle, area, changed);

    /// <summary>The copy to draw when this share of the width comes out so many pixels wide.</summary>
    internal Texture FittingScale(float pixelsWide, float share)
    {
        var fitting = this;
        while (pixelsWide < fitting.Width / 2 * share * 0.99f && fitting.Half() is { } smaller)
            fitting = smaller;
        return fitting;
    }

    void Create(IGraphics graphics)
    {
        (madeAfter, sentRows) = (losses, isTarget ? Height : 0);
        handle = graphics.CreateTexture(Width, Height, isTarget);
        lease = new Lease(handle, madeAfter);
    }

    void SendRows(int rows)
    {
        var bytes = pixels == null ? new byte[rows * Width * 4] : pixels.AsSpan(sentRows * Width * 4, rows * Width * 4);
        Graphics?.Upload(handle, new PixelBox(0, sentRows, Width, rows), bytes);
        sentRows += rows;
    }

    /// <summary>It takes some milliseconds, so it is made beside the main thread; until then there is none.</summary>
    Texture? Half()
    {
        if (!isHalving && pixels != null && Math.Min(Width, Height) >= SmallestHalved * 2)
        {
            isHalving = true;
            MakeHalf(pixels);
        }
        return half;
    }

    void MakeHalf(byte[] full) => Background.Run(
        () => half = new Texture(new Picture(Width / 2, Height / 2, Halved(full, Width, Height)), Repeats));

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

    /// <summary>Reports the handle of a collected texture. A finalizer on the texture would keep its pixels a collection longer.</summary>
    sealed class Lease(nint handle, int madeAfter) : IDisposable
    {
        ~Lease() => Collected.Enqueue((handle, madeAfter));

        public void Dispose() => GC.SuppressFinalize(this);
    }
}
