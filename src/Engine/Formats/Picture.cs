using System.IO.Compression;
using System.Text;
using SkiaSharp;

namespace Lanelight.Engine.Formats;

/// <summary>
/// Pixels as a texture takes them: RGBA, eight bits each, colours already multiplied by alpha.
/// Scale says how many pixels one design unit has.
/// </summary>
public sealed record Picture(int Width, int Height, byte[] Pixels, float Scale = 1)
{
    const int WebpQuality = 92;

    /// <summary>Stored as WebP in about a quarter of the room: its colours come back nearly the same, its alpha exactly.</summary>
    public bool IsLossy { get; init; }

    public byte[] ToBytes()
    {
        using var memory = new MemoryStream();
        using (var writer = new BinaryWriter(memory, Encoding.UTF8, leaveOpen: true))
            Write(writer);
        return memory.ToArray();
    }

    public static Picture FromBytes(byte[] data)
    {
        using var reader = new BinaryReader(new MemoryStream(data));
        return Read(reader)();
    }

    internal void Write(BinaryWriter writer)
    {
        var packed = IsLossy ? EncodeWebp() : Deflate();
        writer.Write(Width);
        writer.Write(Height);
        writer.Write(Scale);
        writer.Write(packed.Length);
        writer.Write(packed);
    }

    /// <summary>Reads the packed pixels; the result unpacks them, where and when it suits.</summary>
    internal static Func<Picture> Read(BinaryReader reader)
    {
        var (width, height, scale, length) = (reader.ReadInt32(), reader.ReadInt32(), reader.ReadSingle(), reader.ReadInt32());
        if (width is < 0 or > 16384 || height is < 0 or > 16384)
            throw new InvalidDataException($"a picture of {width} × {height} pixels");

        var packed = reader.ReadBytes(length);
        return () =>
        {
            var picture = new Picture(width, height, GC.AllocateUninitializedArray<byte>(width * height * 4), scale);
            if (packed.AsSpan().StartsWith("RIFF"u8))
                picture.DecodeWebp(packed);
            else
                picture.Inflate(packed);
            return picture;
        };
    }

    SKImageInfo Layout => new(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);

    byte[] Deflate()
    {
        using var packed = new MemoryStream();
        using (var zlib = new ZLibStream(packed, CompressionLevel.Optimal, leaveOpen: true))
            zlib.Write(Pixels);
        return packed.ToArray();
    }

    void Inflate(byte[] packed)
    {
        using var zlib = new ZLibStream(new MemoryStream(packed), CompressionMode.Decompress);
        zlib.ReadExactly(Pixels);
    }

    /// <summary>The file holds straight alpha, so that errors shrink with it and edges get no dark fringe.</summary>
    unsafe byte[] EncodeWebp()
    {
        fixed (byte* start = Pixels)
        {
            using var pixels = new SKPixmap(Layout, (nint)start);
            using var file = pixels.Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, WebpQuality));
            return file?.ToArray() ?? throw new InvalidDataException($"WebP can't hold a picture of {Width} × {Height} pixels");
        }
    }

    void DecodeWebp(byte[] packed)
    {
        using var file = SKData.CreateCopy(packed);
        using var codec = SKCodec.Create(file);
        if (codec?.GetPixels(Layout, Pixels) != SKCodecResult.Success)
            throw new InvalidDataException("a WebP picture that can't be decoded");
    }
}
