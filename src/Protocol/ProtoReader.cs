using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace Lanelight.Protocol;

/// <summary>
/// Walks an encoded message. Every length is checked against the value that holds it before anything is
/// made from it, so damaged data ends in a <see cref="DecodingException"/> and costs no more than its size.
/// </summary>
public sealed class ProtoReader(byte[] data)
{
    int position;
    int end = data.Length;

    /// <summary>The next field's number and wire type, or 0 where the message ends.</summary>
    internal uint ReadTag()
    {
        if (position == end)
            return 0;
        var tag = ReadUInt32();
        if (tag >> 3 == 0)
            Fail("a field has the number 0");
        return tag;
    }

    /// <summary>Goes into a length-delimited value; give what it returns to <see cref="Leave"/>.</summary>
    internal int Enter()
    {
        var length = ReadUInt64();
        if (length > (ulong)(end - position))
            Fail("a value is longer than what holds it");
        var outer = end;
        end = position + (int)length;
        return outer;
    }

    internal void Leave(int outer) => end = outer;

    internal bool AtEnd => position == end;

    internal uint ReadUInt32()
    {
        var value = ReadUInt64();
        if (value > uint.MaxValue)
            Fail("a number is too large for its member");
        return (uint)value;
    }

    /// <summary>Some writers leave out the upper half of a negative number, which says nothing.</summary>
    internal int ReadInt32()
    {
        var value = (long)ReadUInt64();
        if (value is < int.MinValue or > uint.MaxValue)
            Fail("a number is too large for its member");
        return (int)value;
    }

    internal ulong ReadUInt64()
    {
        if (position < end && data[position] < 0x80)
            return data[position++];
        return ReadLongVarint();
    }

    internal long ReadInt64() => (long)ReadUInt64();

    internal bool ReadBool() => ReadUInt64() != 0;

    internal float ReadSingle() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));

    internal double ReadDouble() => BinaryPrimitives.ReadDoubleLittleEndian(Take(8));

    internal string ReadString()
    {
        var outer = Enter();
        var text = Encoding.UTF8.GetString(data, position, end - position);
        position = end;
        Leave(outer);
        return text;
    }

    /// <summary>Passes over a field of a newer version, and fails at one of the message's own that has another kind of value.</summary>
    internal void SkipUnknown(uint tag, params ReadOnlySpan<uint> members)
    {
        if (members.Contains(tag >> 3))
            Fail("a field has another kind of value than its member");
        Skip(tag);
    }

    /// <summary>How many fields like the one just entered follow one another, itself included.</summary>
    internal int CountRun(uint tag)
    {
        var start = position;
        var count = 0;
        do
        {
            Skip(tag);
            count++;
        }
        while (ReadTag() == tag);
        position = start;
        return count;
    }

    void Skip(uint tag)
    {
        switch (tag & 7)
        {
            case 0:
                ReadUInt64();
                break;
            case 1:
                Take(8);
                break;
            case 2:
                var outer = Enter();
                position = end;
                Leave(outer);
                break;
            case 5:
                Take(4);
                break;
            default:
                Fail("a field has an unknown kind of value");
                break;
        }
    }

    [DoesNotReturn]
    internal void FailNumber(string enumeration) => Fail($"a number is none of {enumeration}");

    [DoesNotReturn]
    internal void FailKey() => Fail("a key is missing or comes twice");

    ReadOnlySpan<byte> Take(int length)
    {
        if (length > end - position)
            Fail("the data ends within a value");
        position += length;
        return data.AsSpan(position - length, length);
    }

    ulong ReadLongVarint()
    {
        var value = 0ul;
        for (var shift = 0; shift < 70; shift += 7)
        {
            if (position == end)
                Fail("the data ends within a value");
            var next = data[position++];
            value |= (ulong)(next & 0x7f) << shift;
            if (next < 0x80)
                return value;
        }
        Fail("a number doesn't end");
        return 0;
    }

    [DoesNotReturn]
    void Fail(string reason) => throw new DecodingException(reason, position);
}
