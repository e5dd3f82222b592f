using System.Buffers;
using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace Lanelight.Protocol;

/// <summary>
/// Builds an encoded message from its last byte to its first: a value's length stands in front of it and
/// is known only once the value is written.
/// </summary>
public ref struct ProtoWriter() : IDisposable
{
    byte[] buffer = ArrayPool<byte>.Shared.Rent(256);
    int free = -1;

    /// <summary>How many bytes are written.</summary>
    internal int Length => buffer.Length - Free;

    int Free => free < 0 ? free = buffer.Length : free;

    public byte[] ToArray() => buffer.AsSpan(Free).ToArray();

    public void Dispose() => ArrayPool<byte>.Shared.Return(buffer);

    internal void Write(uint tag, ulong value)
    {
        Varint(value);
        Varint(tag);
    }

    internal void Write(uint tag, long value) => Write(tag, (ulong)value);

    internal void Write(uint tag, bool value) => Write(tag, value ? 1ul : 0);

    internal void Write(uint tag, float value)
    {
        BinaryPrimitives.WriteSingleLittleEndian(Take(4), value);
        Varint(tag);
    }

    internal void Write(uint tag, double value)
    {
        BinaryPrimitives.WriteDoubleLittleEndian(Take(8), value);
        Varint(tag);
    }

    internal void Write(uint tag, string value)
    {
        var length = Encoding.UTF8.GetByteCount(value);
        Encoding.UTF8.GetBytes(value, Take(length));
        Write(tag, (ulong)length);
    }

    /// <summary>Puts a header in front of what was written since <see cref="Length"/> was <paramref name="start"/>.</summary>
    internal void Enclose(uint tag, int start) => Write(tag, (ulong)(Length - start));

    void Varint(ulong value)
    {
        var size = (70 - BitOperations.LeadingZeroCount(value | 1)) / 7;
        var bytes = Take(size);
        for (var i = 0; i < size - 1; i++, value >>= 7)
            bytes[i] = (byte)(value | 0x80);
        bytes[size - 1] = (byte)value;
    }

    Span<byte> Take(int size)
    {
        if (size > Free)
            Grow(size);
        free -= size;
        return buffer.AsSpan(free, size);
    }

    void Grow(int size)
    {
        var larger = ArrayPool<byte>.Shared.Rent(Math.Max(buffer.Length * 2, Length + size));
        var written = buffer.AsSpan(Free);
        written.CopyTo(larger.AsSpan(larger.Length - written.Length));
        ArrayPool<byte>.Shared.Return(buffer);
        free = larger.Length - written.Length;
        buffer = larger;
    }
}
