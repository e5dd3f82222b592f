using System.IO.Compression;
using System.Text;
using SkiaSharp;

namespace Lanelight.Engine.Formats;

/// <summary>A picture, packed or not, that gives its pixels whenever it is asked, on any thread.</summary>
public interface IPicture
{
    int Width { get; }

    int Height { get; }

    /// <summary>Pixels in one design unit.</summary>
    float Scale { get; }

    /// <summary>Writes RGBA, eight bits each, colours already multiplied by alpha.</summary>
    void CopyTo(Span<byte> pixels);

    PackedPicture Pack();
}

/// <summary>
/// Pixels as a texture takes them: RGBA, eight bits each, colours already multiplied by alpha.
/// Scale says how many pixels one design unit has.
/// </summary>
public sealed record Picture(int Width, int Height, byte[] Pixels, float Scale = 1) : IPicture
{
    const int WebpQuality = 92, BlockRows = 16, MostBands = 4, PixelsPerBand = 256 * 1024;

    /// <summary>
    /// Whether bundles store the picture as lossy WebP, in about a quarter of the room: colours come back nearly the same, alpha exactly.
    /// </summary>
    public bool IsLossy { get; init; }

    public static Picture FromBytes(byte[] data) => Of(PackedPicture.FromBytes(data));

    public static Picture Of(IPicture source)
    {
        var pixels = GC.AllocateUninitializedArray<byte>(source.Width * source.Height * 4);
        source.CopyTo(pixels);
        return new Picture(source.Width, source.Height, pixels, source.Scale);
    }

    public byte[] ToBytes()
    {
        using var memory = new MemoryStream();
        using (var writer = new BinaryWriter(memory, Encoding.UTF8, leaveOpen: true))
            Pack().Write(writer);
        return memory.ToArray();
    }

    public void CopyTo(Span<byte> pixels) => Pixels.CopyTo(pixels);

    public PackedPicture Pack()
    {
        var packed = IsLossy ? EncodeWebp() : Deflate();
        return new PackedPicture(Width, Height, Scale, () => packed);
    }

    internal static SKImageInfo Layout(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);

    byte[] Deflate()
    {
        using var packed = new MemoryStream();
        using (var zlib = new ZLibStream(packed, CompressionLevel.Optimal, leaveOpen: true))
            zlib.Write(Pixels);
        return packed.ToArray();
    }

    /// <summary>A large picture is a few files, one for each band of rows, so that several cores can decode it.</summary>
    byte[] EncodeWebp()
    {
        var bands = Math.Clamp(Width * Height / PixelsPerBand, 1, MostBands);
        var rows = (Height / bands / BlockRows + 1) * BlockRows;
        using var packed = new MemoryStream();
        for (var top = 0; top < Height; top += rows)
            packed.Write(EncodeBand(top, Math.Min(rows, Height - top)));
        return packed.ToArray();
    }

    /// <summary>The file holds straight alpha, so that errors shrink with it and edges get no dark fringe.</summary>
    unsafe byte[] EncodeBand(int top, int rows)
    {
        fixed (byte* start = Pixels.AsSpan(top * Width * 4))
        {
            using var pixels = new SKPixmap(Layout(Width, rows), (nint)start);
            using var file = pixels.Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, WebpQuality));
            return file?.ToArray() ?? throw new InvalidDataException($"WebP can't hold a picture of {Width} × {Height} pixels");
        }
    }
}
