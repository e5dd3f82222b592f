/*
 * Holds a picture's size and scale with a delegate that yields its packed bytes, so pixels are
 * unpacked when CopyTo asks. Read parses the header and keeps a segment of the given array, Write
 * puts the same fields back in order, and LeftIn swaps that array for reads from the bundle. WebP
 * bands are decoded in parallel, other data is inflated.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using SkiaSharp;

namespace Lanelight.Engine.Formats;

/// <summary>A picture as bundles store it, deflated or as WebP: a small share of the size of its pixels.</summary>
public sealed class PackedPicture(int width, int height, float scale, Func<ArraySegment<byte>> fetch) : IPicture
{
    public int Width => width;

    public int Height => height;

    public float Scale => scale;

    public static PackedPicture FromBytes(byte[] data)
    {
        using var reader = new BinaryReader(new MemoryStream(data));
        return Read(reader, data);
    }

    public PackedPicture Pack() => this;

    /// <summary>
    /// Needs room for width × height × 4 bytes, or the slice throws. A longer span is cut, since
    /// Inflate must fill all it gets. No zlib stream begins with an R, so the prefix tells both
    /// kinds apart.
    /// </summary>
    public void CopyTo(Span<byte> pixels)
    {
        var packed = fetch();
        if (packed.AsSpan().StartsWith("RIFF"u8))
            DecodeWebp(packed, pixels[..(width * height * 4)]);
        else
            Inflate(packed, pixels[..(width * height * 4)]);
    }

    /// <summary>The same picture without its bytes: it reads them again from its asset, whose bundle must stay open.</summary>
    internal PackedPicture LeftIn(Bundle bundle, BundleEntry entry)
    {
        // The segment's offset must count from the asset's start, as Read leaves it: an entry at
        // 1000 with a header of 16 bytes gives 1016.
        var (offset, length) = (entry.Offset + fetch().Offset, fetch().Count);
        return new PackedPicture(width, height, scale, () => bundle.ReadAt(offset, length));
    }

    /// <param name="data">All that the reader reads from; the picture keeps it instead of a copy.</param>
    internal static PackedPicture Read(BinaryReader reader, byte[] data)
    {
        var (width, height, scale, length) = (reader.ReadInt32(), reader.ReadInt32(), reader.ReadSingle(), reader.ReadInt32());
        // At the limit 16384 × 16384 × 4 is 2^30, so byte counts still fit an int.
        if (width is < 0 or > 16384 || height is < 0 or > 16384)
            throw new InvalidDataException($"a picture of {width} × {height} pixels");
        var start = (int)reader.BaseStream.Position;
        if (length < 0 || length > data.Length - start)
            throw new InvalidDataException("a picture that ends too early");
        reader.BaseStream.Position += length;
        return new PackedPicture(width, height, scale, () => new ArraySegment<byte>(data, start, length));
    }

    internal void Write(BinaryWriter writer)
    {
        var packed = fetch();
        writer.Write(width);
        writer.Write(height);
        writer.Write(scale);
        writer.Write(packed.Count);
        writer.Write(packed.AsSpan());
    }

    static void Inflate(ArraySegment<byte> packed, Span<byte> pixels)
    {
        using var zlib = new ZLibStream(new MemoryStream(packed.Array!, packed.Offset, packed.Count), CompressionMode.Decompress);
        zlib.ReadExactly(pixels);
    }

    unsafe void DecodeWebp(ReadOnlySpan<byte> packed, Span<byte> pixels)
    {
        List<(SKCodec Codec, int Top)> bands = [];
        try
        {
            // Each band begins where the last ended: heights 272 and 240 give tops 0 and 272.
            for (var top = 0; top < height; top += bands[^1].Codec.Info.Height)
                bands.Add((NextFile(ref packed), top));
            fixed (byte* first = pixels)
            {
                var (start, failures) = ((nint)first, 0);
                // Failures are counted because an exception from the loop would arrive wrapped in
                // an AggregateException.
                Parallel.ForEach(bands, band => Interlocked.Add(ref failures, DecodeBand(band.Codec, band.Top, start) ? 0 : 1));
                if (failures > 0)
                    throw Undecodable();
            }
        }
        finally
        {
            bands.ForEach(band => band.Codec.Dispose());
        }
    }

    /// <summary>After its first four bytes a file tells how many follow those eight.</summary>
    static SKCodec NextFile(ref ReadOnlySpan<byte> files)
    {
        if (files.Length < 8)
            throw Undecodable();
        // The sum is a long, so a huge size can't wrap round, and it is capped at what is left.
        var length = (int)Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(files[4..]) + 8L, files.Length);
        using var file = SKData.CreateCopy(files[..length]);
        files = files[length..];
        return SKCodec.Create(file) ?? throw Undecodable();
    }

    /// <summary>
    /// The size is checked before GetPixels, which would otherwise write outside the band's rows.
    /// </summary>
    bool DecodeBand(SKCodec codec, int top, nint pixels) => codec.Info.Width == width && top + codec.Info.Height <= height
        && codec.GetPixels(Picture.Layout(width, codec.Info.Height), pixels + top * width * 4) == SKCodecResult.Success;

    static InvalidDataException Undecodable() => new("a WebP picture that can't be decoded");
}
