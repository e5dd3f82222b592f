using Lanelight.Engine.Formats;
using SkiaSharp;

namespace Lanelight.Engine;

/// <summary>
/// A picture for the graphics card. It keeps only its source, which is packed as a rule; the pixels are unpacked, sent when it
/// is first drawn or by <see cref="Ready"/>, and dropped. <see cref="TextureMemory"/> may unload it whenever it isn't shown, and
/// it loads again by itself, so nobody has to dispose it. One that is drawn small gets smaller copies, so that it looks clean.
/// </summary>
public sealed partial class Texture : IDisposable
{
    const int SmallestHalved = 64;

    /// <summary>In bytes. Such a picture can fill much of the view, and unpacking it keeps several cores busy.</summary>
    internal const int Large = 2 << 20;

    /// <summary>What the pixels are unpacked from; none for a target and a sheet.</summary>
    readonly IPicture? source;
    readonly bool isTarget;

    /// <summary>The texture that it is a smaller copy of, or itself.</summary>
    readonly Texture whole;

    /// <summary>How many times this copy was made smaller than the whole texture.</summary>
    readonly int reductions;
    Texture? smaller;

    /// <summary>A tiny copy, drawn in its place while its pixels are unpacked again. Without one, drawing waits for them.</summary>
    Texture? sketch;

    /// <summary>The picture is unpacked when it is first needed.</summary>
    public Texture(IPicture picture, bool repeats = false) : this(picture.Width, picture.Height)
    {
        (source, Scale, Repeats) = (picture, picture.Scale, repeats);
    }

    Texture(Texture larger) : this(larger.Reduced(larger.Width), larger.Reduced(larger.Height))
    {
        (source, whole, reductions, Name) = (larger.source, larger.whole, larger.reductions + 1, larger.Name);
    }

    Texture(int width, int height, bool isTarget = false)
    {
        (Width, Height, this.isTarget, whole) = (width, height, isTarget, this);
    }

    /// <summary>The texture's name in listings of the memory.</summary>
    public string Name { get; init; } = "";

    public int Width { get; }

    public int Height { get; }

    /// <summary>The size of the texture's pixels in bytes.</summary>
    public long Bytes => 4L * Width * Height;

    /// <summary>Pixels for each design unit.</summary>
    public float Scale { get; } = 1;

    public bool IsDisposed { get; private set; }

    /// <summary>Whether the texture repeats beyond its edges; otherwise its outermost pixels go on.</summary>
    public bool Repeats { get; set; }

    /// <summary>Whether a small window shows the texture at half its size or less, as a rule.</summary>
    bool IsShownSmall { get; init; }

    /// <summary>Whether the texture keeps its size on the screen: once it is drawn small, its full size isn't needed soon.</summary>
    internal bool HasSteadySize { get; set; }

    /// <summary>
    /// The copy that is as sharp as the window can show it. The full size is then unpacked only for a drawing that needs it.
    /// </summary>
    Texture Usual => !HoldsPixels && CanShrink && (LosesThird ? Display.IsLow : IsShownSmall && Display.IsSmall) ? Smaller : this;

    Texture Smaller => smaller ?? Interlocked.CompareExchange(ref smaller, new Texture(this), null) ?? smaller;

    /// <summary>
    /// Whether this is a picture for large windows that fills the view: its first copy has two thirds of its width and height, and with
    /// that a pixel for each design unit. All other copies are halved.
    /// </summary>
    bool LosesThird => whole == this && source is { Scale: 1.5f } && Bytes >= Large && Width % 3 == 0 && Height % 3 == 0;

    bool CanShrink => source != null && !IsDisposed && Math.Min(Width, Height) >= SmallestHalved * 2;

    /// <summary>A single white pixel, for filling with a colour.</summary>
    public static Texture White { get; } = new(new Picture(1, 1, [255, 255, 255, 255]));

    /// <summary>A checked pattern, shown where a picture is missing.</summary>
    public static Texture Missing { get; } = new(Checks(), repeats: true);

    /// <summary>Unpacks the picture before it returns, on any thread. Drawing never waits for it to be unpacked again.</summary>
    /// <exception cref="InvalidDataException">The picture is damaged.</exception>
    public static Texture Unpacked(IPicture picture, string name)
    {
        var texture = new Texture(picture) { Name = name };
        texture.UnpackNow();
        return texture;
    }

    /// <summary>As <see cref="Unpacked(IPicture, string)"/>, but it returns at once. Only a drawing that comes too early waits.</summary>
    public static Texture Unpacking(IPicture picture, string name)
    {
        var texture = new Texture(picture) { Name = name };
        var usual = texture.Usual;
        if (TextureMemory.LoadsAhead)
            usual.Hold(Background.Run(usual.UnpackAndSketch));
        return texture;
    }

    /// <summary>As <see cref="Unpacked(IPicture, string)"/>, for what a small window shows at half its size or less.</summary>
    internal static Texture UnpackedSmall(IPicture picture, string name)
    {
        var texture = new Texture(picture) { Name = name, IsShownSmall = true };
        texture.UnpackNow();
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
        smaller?.Dispose();
        sketch?.Dispose();
        Unload();
    }

    /// <summary>The textures of an atlas's pages, unpacked side by side.</summary>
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

    /// <summary>
    /// The copy to draw when this share of the width comes out so many pixels wide. It is never enlarged, but for a ground's in a
    /// window that is a little larger than the interface.
    /// </summary>
    internal Texture FittingScale(float pixelsWide, float share)
    {
        var fitting = this;
        while (fitting.CanShrink
            && pixelsWide < fitting.Reduced(fitting.Width) * share * (fitting.LosesThird ? Display.SmallEnlargement : 0.99f))
            fitting = fitting.Smaller;
        return fitting.OrStandIn();
    }

    /// <summary>The copy to draw where the size on the screen isn't known.</summary>
    internal Texture AtHand() => Usual.OrStandIn();

    /// <summary>This texture, or while its pixels are being unpacked, the best copy that needs no waiting.</summary>
    Texture OrStandIn()
    {
        var found = HasPixels || (whole == this && sketch == null) ? this : StandIn();
        found.Repeats = whole.Repeats;
        return found;
    }

    /// <summary>Whether its size is steady, and a smaller copy was drawn in that step.</summary>
    internal bool YieldsToSmallerAt(long step) => HasSteadySize && (smaller?.UsedAt == step || smaller?.smaller?.UsedAt == step);

    int Reduced(int length) => LosesThird ? length * 2 / 3 : length / 2;

    void UnpackNow()
    {
        var usual = Usual;
        if (TextureMemory.LoadsAhead)
            usual.Hold(usual.UnpackAndSketch());
    }

    PixelBuffer UnpackAndSketch()
    {
        var unpacked = Unpack();
        if (Math.Min(Width, Height) >= SmallestHalved)
            whole.sketch = new Texture(unpacked.Sketch()) { Name = Name };
        return unpacked;
    }

    Texture StandIn()
    {
        PrepareOwnUpload();
        TextureMemory.NoteShortage();
        for (var copy = whole; copy != null; copy = copy.smaller)
            if (copy.HasPixels)
                return copy;
        return whole.sketch ?? whole.Usual;
    }

    static Picture Checks()
    {
        using var checks = PixelBuffer.Checks(16, 16);
        return new Picture(16, 16, checks.Rows(0, 16).ToArray());
    }
}
