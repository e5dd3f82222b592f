/*
 * Fills a rented array from its end towards its start, each write going just in front of the bytes
 * already there. A field's payload is therefore written before its tag, and callers must write
 * fields and list items in reverse. The Write overloads may leave a value out, while WriteAlways
 * never does. For a nested value, the caller notes Length, writes the content and then calls
 * Enclose. ToArray has to come before Dispose, which gives the array back to the pool.
 */
using System.Buffers;
using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace Lanelight.Protocol;

/// <summary>
/// Builds an encoded message from its last byte to its first: a value's length stands in front of it and is
/// known only once the value is written.
/// </summary>
public sealed class ProtoWriter : IDisposable
{
    byte[] buffer;
    /// <summary>
    /// Index of the first written byte, and so also the number of unused bytes in front of it.
    /// </summary>
    int free;

    public ProtoWriter() => free = (buffer = ArrayPool<byte>.Shared.Rent(1024)).Length;

    public byte[] ToArray() => buffer.AsSpan(free).ToArray();

    public void Dispose() => ArrayPool<byte>.Shared.Return(buffer);

    /// <summary>How many bytes are written.</summary>
    internal int Length => buffer.Length - free;

    /// <summary>
    /// A negative value is sent as its 64-bit two's complement and takes ten bytes.
    /// </summary>
    internal void Write(uint tag, long value) => Write(tag, (ulong)value);

    internal void Write(uint tag, ulong value)
    {
        if (value != 0)
            WriteAlways(tag, value);
    }

    /// <summary>
    /// Only null is left out; a zero that is present is written.
    /// </summary>
    internal void Write(uint tag, ulong? value)
    {
        if (value is { } number)
            WriteAlways(tag, number);
    }

    internal void Write(uint tag, bool value) => Write(tag, value ? 1ul : 0);

    internal void Write(uint tag, float value)
    {
        // Negative zero equals 0 and is left out too, while NaN is written.
        if (value != 0)
            WriteAlways(tag, value);
    }

    internal void Write(uint tag, double value)
    {
        if (value != 0)
            WriteAlways(tag, value);
    }

    internal void Write(uint tag, string? value)
    {
        if (value is null)
            return;
        // Tries one byte per character, which holds only for pure ASCII; an empty string still
        // gets a header with length 0.
        if (Ascii.FromUtf16(value, Take(value.Length), out var length) != OperationStatus.Done)
        {
            // Hands the guessed bytes back, so that the UTF-8 text overwrites them.
            free += value.Length;
            length = Encoding.UTF8.GetByteCount(value);
            Encoding.UTF8.GetBytes(value, Take(length));
        }
        WriteAlways(tag, (ulong)length);
    }

    internal void WriteAlways(uint tag, long value) => WriteAlways(tag, (ulong)value);

    internal void WriteAlways(uint tag, ulong value)
    {
        WriteNumber(value);
        WriteNumber(tag);
    }

    internal void WriteAlways(uint tag, bool value) => WriteAlways(tag, value ? 1ul : 0);

    internal void WriteAlways(uint tag, float value)
    {
        BinaryPrimitives.WriteSingleLittleEndian(Take(4), value);
        WriteNumber(tag);
    }

    internal void WriteAlways(uint tag, double value)
    {
        BinaryPrimitives.WriteDoubleLittleEndian(Take(8), value);
        WriteNumber(tag);
    }

    /// <summary>Puts the header in front of a value that was begun when the writer had the given length.</summary>
    internal void Enclose(uint tag, int end) => WriteAlways(tag, (ulong)(Length - end));

    void WriteNumber(ulong value)
    {
        if (value < 0x80 && free > 0)
            buffer[--free] = (byte)value;
        else
            WriteLongNumber(value);
    }

    void WriteLongNumber(ulong value)
    {
        // Seven bits go into each byte, lowest first: 300 has 55 leading zeros, so (70 - 55) / 7 =
        // 2 bytes, AC 02. The "| 1" gives zero its one byte.
        var bytes = Take((70 - BitOperations.LeadingZeroCount(value | 1)) / 7);
        for (var i = 0; i < bytes.Length - 1; i++, value >>= 7)
            bytes[i] = (byte)(value | 0x80);
        bytes[^1] = (byte)value;
    }

    Span<byte> Take(int size)
    {
        if (size > free)
            Grow(size);
        free -= size;
        return buffer.AsSpan(free, size);
    }

    void Grow(int size)
    {
        var written = buffer.AsSpan(free);
        var larger = ArrayPool<byte>.Shared.Rent(Math.Max(buffer.Length * 2, written.Length + size));
        // Written bytes stay at the array's end, so a Length noted before growing remains valid
        // for Enclose.
        free = larger.Length - written.Length;
        written.CopyTo(larger.AsSpan(free));
        ArrayPool<byte>.Shared.Return(buffer);
        buffer = larger;
    }
}
