/*
 * Turns objects into bytes and back without field names, so a type's reads must repeat the order
 * and types of its writes. The outer Write and Read own the streams and run a callback, in which
 * the extension methods nest for arrays within arrays.
 */
using System.Numerics;

namespace Lanelight.Engine.Deforming;

/// <summary>The binary form that rigs, motions and physics share.</summary>
static class Packing
{
    public static byte[] Write(Action<BinaryWriter> write)
    {
        using var memory = new MemoryStream();
        using var writer = new BinaryWriter(memory);
        write(writer);
        return memory.ToArray();
    }

    public static T Read<T>(byte[] data, string kind, Func<BinaryReader, T> read)
    {
        using var reader = new BinaryReader(new MemoryStream(data));
        try
        {
            var result = read(reader);
            // Thrown inside the try, so leftover bytes end as InvalidDataException, just as data
            // that stops early does through EndOfStreamException, an IOException.
            return reader.BaseStream.Position == data.Length ? result : throw new IOException("bytes are left over");
        }
        catch (Exception e) when (e is IOException or FormatException)
        {
            throw new InvalidDataException($"The data is no {kind}: {e.Message}", e);
        }
    }

    public static void Write<T>(this BinaryWriter writer, T[] items, Action<T> write)
    {
        writer.Write(items.Length);
        foreach (var item in items)
            write(item);
    }

    public static T[] ReadArray<T>(this BinaryReader reader, Func<BinaryReader, T> read)
    {
        var count = reader.ReadInt32();
        // An item takes at least one byte, so a count of 1000 with 12 bytes left is refused before
        // the array is allocated.
        if (count < 0 || count > reader.BaseStream.Length - reader.BaseStream.Position)
            throw new IOException($"a list of {count} items");
        var items = new T[count];
        for (var i = 0; i < count; i++)
            items[i] = read(reader);
        return items;
    }

    /// <summary>
    /// Writes no count, unlike the array overload; the reader must know how many numbers follow.
    /// </summary>
    public static void WriteAll(this BinaryWriter writer, params ReadOnlySpan<float> numbers)
    {
        foreach (var number in numbers)
            writer.Write(number);
    }

    public static float[] ReadFloats(this BinaryReader reader) => reader.ReadArray(static from => from.ReadSingle());

    public static void Write(this BinaryWriter writer, Vector2 vector) => writer.WriteAll(vector.X, vector.Y);

    public static Vector2 ReadVector(this BinaryReader reader) => new(reader.ReadSingle(), reader.ReadSingle());
}
