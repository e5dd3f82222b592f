using System.Buffers.Binary;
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
    const int WebpQuality = 92, BlockRows = 16, MostBands = 4, PixelsPerBand = 256 * 1024;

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
            using var pixels = new SKPixmap(Layout.WithSize(Width, rows), (nint)start);
            using var file = pixels.Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, WebpQuality));
            return file?.ToArray() ?? throw new InvalidDataException($"WebP can't hold a picture of {Width} × {Height} pixels");
        }
    }

    void DecodeWebp(ReadOnlySpan<byte> packed)
    {
        List<(SKCodec Codec, int Top)> bands = [];
        try
        {
            for (var top = 0; top < Height; top += bands[^1].Codec.Info.Height)
                bands.Add((NextFile(ref packed), top));
            var failures = 0;
            Parallel.ForEach(bands, band => Interlocked.Add(ref failures, DecodeBand(band.Codec, band.Top) ? 0 : 1));
            if (failures > 0)
                throw Undecodable();
        }
        finally
        {
            bands.ForEach(band => band.Codec.Dispose());
        }
    }

    /// <summary>After its first four bytes a file tells how many follow those eight.</summary>
    static SKCodec NextFile(ref ReadOnlySpan<byte> packed)
    {
        if (packed.Length < 8)
            throw Undecodable();
        var length = (int)Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(packed[4..]) + 8L, packed.Length);
        using var file = SKData.CreateCopy(packed[..length]);
        packed = packed[length..];
        return SKCodec.Create(file) ?? throw Undecodable();
    }

    unsafe bool DecodeBand(SKCodec codec, int top)
    {
        if (codec.Info.Width != Width || top + codec.Info.Height > Height)
            return false;
        fixed (byte* start = Pixels.AsSpan(top * Width * 4))
            return codec.GetPixels(Layout.WithSize(Width, codec.Info.Height), (nint)start) == SKCodecResult.Success;
    }

    static InvalidDataException Undecodable() => new("a WebP picture that can't be decoded");
}
