namespace Lanelight.Protocol;

/// <summary>
/// Turns messages into bytes and back, and with them the few records that are a bare <c>int</c>,
/// <c>List&lt;int&gt;</c> or <c>List&lt;uint&gt;</c>.
/// </summary>
public sealed class QovSerializer
{
    readonly QovProtoSerializer serializer = new();

    public byte[] Serialize(object message)
    {
        using var writer = new ProtoWriter();
        if (serializer.GetKeyImpl(message.GetType()) is var key and >= 0)
            serializer.Serialize(key, message, writer);
        else
            WriteNumbers(message, writer);
        return writer.ToArray();
    }

    /// <exception cref="DecodingException">The data is damaged.</exception>
    public T Deserialize<T>(byte[] data)
    {
        ArgumentNullException.ThrowIfNull(data);
        var reader = new ProtoReader(data);
        try
        {
            if (typeof(T).IsEnum)
                reader.ReadTag(); // By itself, an enumeration's value is a field 1; its routine reads the number only.
            return (T)(serializer.GetKeyImpl(typeof(T)) is var key and >= 0
                ? serializer.Deserialize(key, null, reader)!
                : ReadNumbers(typeof(T), reader));
        }
        catch (DecodingException failure) when (failure.Within(typeof(T).Name))
        {
            throw;
        }
    }

    /// <summary>Each number is a field 1 of its own.</summary>
    static void WriteNumbers(object value, ProtoWriter writer)
    {
        long[] numbers = value switch
        {
            int number => [number],
            List<int> list => [.. list],
            List<uint> list => [.. list],
            _ => throw Unknown(value.GetType()),
        };
        for (var i = numbers.Length - 1; i >= 0; i--)
            writer.WriteAlways(1 << 3, numbers[i]);
    }

    static object ReadNumbers(Type type, ProtoReader reader)
    {
        var unsigned = type == typeof(List<uint>);
        if (!unsigned && type != typeof(List<int>) && type != typeof(int))
            throw Unknown(type);

        List<long> numbers = [];
        while (reader.ReadTag() is var tag and not 0)
            if (tag == 1 << 3)
                numbers.Add(unsigned ? reader.ReadUInt32() : reader.ReadInt32());
            else
                reader.SkipUnknown(tag, 1);

        if (unsigned)
            return numbers.ConvertAll(number => (uint)number);
        return type == typeof(int) ? (int)numbers.LastOrDefault() : numbers.ConvertAll(number => (int)number);
    }

    static NotSupportedException Unknown(Type type) => new($"{type} is no message");
}
