namespace Lanelight.Protocol;

/// <summary>Turns messages into bytes and back.</summary>
public sealed class QovSerializer
{
    readonly QovProtoSerializer serializer = new();

    public byte[] Serialize(object message)
    {
        var writer = new ProtoWriter();
        try
        {
            serializer.Serialize(serializer.GetKeyImpl(message.GetType()), message, ref writer);
            return writer.ToArray();
        }
        finally
        {
            writer.Dispose();
        }
    }

    /// <exception cref="DecodingException">The data is no such message.</exception>
    public T Deserialize<T>(byte[] data)
    {
        ArgumentNullException.ThrowIfNull(data);
        var reader = new ProtoReader(data);
        return (T)serializer.Deserialize(serializer.GetKeyImpl(typeof(T)), null, ref reader)!;
    }
}
