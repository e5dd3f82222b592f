using System.IO.Compression;
using System.Text;

namespace Lanelight.Engine.Formats;

/// <summary>
/// Pixels as a texture takes them: RGBA, eight bits each, colours already multiplied by alpha.
/// Scale says how many pixels one design unit has.
/// </summary>
public sealed record Picture(int Width, int Height, byte[] Pixels, float Scale = 1)
{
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
        using var packed = new MemoryStream();
        using (var zlib = new ZLibStream(packed, CompressionLevel.Optimal, leaveOpen: true))
            zlib.Write(Pixels);

        writer.Write(Width);
        writer.Write(Height);
        writer.Write(Scale);
        writer.Write((int)packed.Length);
        writer.Write(packed.GetBuffer(), 0, (int)packed.Length);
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
            var pixels = GC.AllocateUninitializedArray<byte>(width * height * 4);
            using var zlib = new ZLibStream(new MemoryStream(packed), CompressionMode.Decompress);
            zlib.ReadExactly(pixels);
            return new Picture(width, height, pixels, scale);
        };
    }
}
