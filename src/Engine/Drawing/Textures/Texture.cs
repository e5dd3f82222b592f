using Lanelight.Engine.Formats;
using SkiaSharp;

namespace Lanelight.Engine;

/// <summary>
/// A picture for the graphics card. It keeps only its source, which is packed as a rule; the pixels are unpacked, sent when it
/// is first drawn or by <see cref="Ready"/>, and dropped. <see cref="TextureMemory"/> may unload it whenever it isn't shown, and
/// it loads again by itself, so nobody has to dispose it. One that is drawn small gets halved copies, so that it looks clean.
/// </summary>
public sealed partial class Texture : IDisposable
{
    const int SmallestHalved = 64;

    /// <summary>None for a target and a sheet.</summary>
    readonly IPicture? source;
    readonly bool isTarget;

    /// <summary>The texture that it is a halved copy of, or itself.</summary>
    readonly Texture whole;
    readonly int halvings;
    Texture? half;

    /// <summary>A tiny copy, drawn in its place while its pixels are unpacked again. Without one, drawing waits for them.</summary>
    Texture? sketch;

    /// <summary>The picture is unpacked when it is first needed.</summary>
    public Texture(IPicture picture, bool repeats = false) : this(picture.Width, picture.Height)
    {
        (source, Scale, Repeats) = (picture, picture.Scale, repeats);
    }

    Texture(Texture larger) : this(larger.Width / 2, larger.Height / 2)
    {
        (source, whole, halvings, Name) = (larger.source, larger.whole, larger.halvings + 1, larger.Name);
    }

    Texture(int width, int height, bool isTarget = false)
    {
        (Width, Height, this.isTarget, whole) = (width, height, isTarget, this);
    }

    /// <summary>What a listing of the memory calls it.</summary>
    public string Name { get; init; } = "";

    public int Width { get; }

    public int Height { get; }

    /// <summary>The size of its pixels.</summary>
    public long Bytes => 4L * Width * Height;

    /// <summary>Pixels in one design unit.</summary>
    public float Scale { get; } = 1;

    public bool IsDisposed { get; private set; }

    /// <summary>Beyond its edges it starts again; otherwise the outermost pixels go on.</summary>
    public bool Repeats { get; set; }

    /// <summary>It doesn't pop up or pulse: once it is drawn small, its full size will not be needed soon.</summary>
    internal bool HasSteadySize { get; set; }

    /// <summary>A single white pixel, for filling with a colour.</summary>
    public static Texture White { get; } = new(new Picture(1, 1, [255, 255, 255, 255]));

    /// <summary>What is seen where a picture is missing.</summary>
    public static Texture Missing { get; } = new(Checks(), repeats: true);

    /// <summary>Unpacks the picture before it returns, on any thread. Drawing never waits for it to be unpacked again.</summary>
    /// <exception cref="InvalidDataException">The picture is damaged.</exception>
    public static Texture Unpacked(IPicture picture, string name)
    {
        var texture = new Texture(picture) { Name = name };
        if (TextureMemory.LoadsAhead)
            texture.Hold(texture.UnpackAndSketch());
        return texture;
    }

    /// <summary>As <see cref="Unpacked(IPicture, string)"/>, but it returns at once. Only a drawing that comes too early waits.</summary>
    public static Texture Unpacking(IPicture picture, string name)
    {
        var texture = new Texture(picture) { Name = name };
        if (TextureMemory.LoadsAhead)
            texture.Hold(Background.Run(texture.UnpackAndSketch));
        return texture;
    }

    /// <summary>
    /// As <see cref="Unpacked(IPicture, string)"/>, for what is shown at half its size or less: only that copy is unpacked. The
    /// full size follows once a drawing needs it.
    /// </summary>
    internal static Texture UnpackedHalf(IPicture picture, string name)
    {
        var texture = new Texture(picture) { Name = name };
        if (!texture.CanHalve || !TextureMemory.LoadsAhead)
            return Unpacked(picture, name);
        texture.half = new Texture(texture);
        texture.half.Hold(texture.half.UnpackAndSketch());
        return texture;
    }

    /// <summary>The picture of a PNG or JPEG file; none when it is neither. May be called beside the main thread.</summary>
    public static Texture? Decode(byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec == null)
            return null;
        using var pixels = SKBitmap.Decode(codec, Picture.Layout(codec.Info.Width, codec.Info.Height));
        return pixels == null ? null : new Texture(new Picture(pixels.Width, pixels.Height, pixels.Bytes));
    }

    public void Dispose()
    {
        IsDisposed = true;
        half?.Dispose();
        sketch?.Dispose();
        Unload();
    }

    /// <summary>The pages of an atlas, unpacked side by side.</summary>
    internal static Texture[] Unpacked(Atlas atlas, string name, Func<IPicture, string, Texture>? unpack = null)
    {
        var pages = new Texture[atlas.Pages.Count];
        Parallel.For(0, pages.Length, i => pages[i] = (unpack ?? Unpacked)(atlas.Pages[i], name));
        return pages;
    }

    /// <summary>An empty texture that can be drawn on. What was drawn is lost when it is unloaded.</summary>
    internal static Texture Target(int width, int height) => new(width, height, isTarget: true) { Name = "target" };

    /// <summary>An empty texture that is filled piece by piece; it stays until it is disposed.</summary>
    internal static Texture Sheet(int width, int height) => new(width, height) { Name = "sheet" };

    /// <summary>The copy to draw when this share of the width comes out so many pixels wide.</summary>
    internal Texture FittingScale(float pixelsWide, float share)
    {
        var fitting = this;
        while (pixelsWide < fitting.Width / 2 * share * 0.99f && fitting.CanHalve)
            fitting = fitting.half ??= new Texture(fitting);
        return fitting.AtHand();
    }

    /// <summary>Itself, or while its pixels are unpacked beside the main thread, the best copy that needs no waiting.</summary>
    internal Texture AtHand()
    {
        var found = HasPixels || (whole == this && sketch == null) ? this : StandIn();
        found.Repeats = whole.Repeats;
        return found;
    }

    /// <summary>Whether its size is steady, and a halved copy was drawn in that step.</summary>
    internal bool YieldsToHalfAt(long step) => HasSteadySize && (half?.UsedAt == step || half?.half?.UsedAt == step);

    bool CanHalve => source != null && !IsDisposed && Math.Min(Width, Height) >= SmallestHalved * 2;

    PixelBuffer UnpackAndSketch()
    {
        var unpacked = Unpack();
        if (Math.Min(Width, Height) >= SmallestHalved)
            whole.sketch = new Texture(unpacked.Sketch()) { Name = Name };
        return unpacked;
    }

    Texture StandIn()
    {
        PrepareUpload(this);
        for (var copy = whole; copy != null; copy = copy.half)
            if (copy.HasPixels)
                return copy;
        return whole.sketch ?? whole;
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
