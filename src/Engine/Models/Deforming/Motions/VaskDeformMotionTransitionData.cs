namespace Lanelight.Engine.Deforming;

/// <summary>Which motion a model begins with, and which follows which.</summary>
public sealed record VaskDeformMotionTransitionData(string defaultMotion, TransitionElementDictionary elements)
{
    public byte[] ToBytes() => Packing.Write(writer =>
    {
        writer.Write(defaultMotion);
        writer.Write([.. elements.GetList()], (TransitionElementPair row) =>
        {
            writer.Write(row.Key);
            writer.Write(row.Value.transitions, transition => transition.Write(writer));
        });
    });

    /// <exception cref="InvalidDataException">The bytes are no transition table.</exception>
    public static VaskDeformMotionTransitionData FromBytes(byte[] data) => Packing.Read(data, "transition table",
        static reader => new VaskDeformMotionTransitionData(reader.ReadString(), new(
            [.. reader.ReadArray(static from =>
                new TransitionElementPair(from.ReadString(), new(from.ReadArray(TransitionData.Read))))])));
}

/// <summary>What may follow one motion, in order.</summary>
public sealed record VaskDeformMotionTransitionElement(TransitionData[] transitions);

public enum TransitionType { None, ExitTime, StringValue }

/// <summary>
/// A motion to start when another ends or a text is set; with a voice, as soon as that is heard. The delay is only stored.
/// </summary>
public sealed record TransitionData(TransitionType type, string motionName, string voiceName = "", float delayTime = 0,
    string stringValue = "")
{
    internal void Write(BinaryWriter writer)
    {
        writer.Write((byte)type);
        writer.Write(motionName);
        writer.Write(voiceName);
        writer.Write(delayTime);
        writer.Write(stringValue);
    }

    internal static TransitionData Read(BinaryReader reader) =>
        new((TransitionType)reader.ReadByte(), reader.ReadString(), reader.ReadString(), reader.ReadSingle(), reader.ReadString());
}

public sealed record TransitionElementPair(string Key, VaskDeformMotionTransitionElement Value)
    : KeyAndValue<string, VaskDeformMotionTransitionElement>(Key, Value);

public sealed class TransitionElementDictionary(List<TransitionElementPair> list)
    : TableBase<string, VaskDeformMotionTransitionElement, TransitionElementPair>(list);

public record KeyAndValue<K, V>(K Key, V Value);

/// <summary>Rows as they are stored, and a map of them that is built when it is asked for.</summary>
public class TableBase<K, V, P>(List<P> list) where K : notnull where P : KeyAndValue<K, V>
{
    Dictionary<K, V>? table;

    public Dictionary<K, V> GetTable() => table ??= ConvertListToDictionary(list);

    /// <summary>Forgets the map, which stays with whoever took it; the next caller gets a new one.</summary>
    public void DeleteTableReference() => table = null;

    public List<P> GetList() => list;

    /// <summary>Makes a map of the rows. Of rows with the same key the first is kept, and the others are reported.</summary>
    public static Dictionary<K, V> ConvertListToDictionary(List<P> list)
    {
        var map = new Dictionary<K, V>();
        foreach (var row in list)
            if (!map.TryAdd(row.Key, row.Value))
                Log.Error($"The table has a second row for '{row.Key}'");
        return map;
    }
}
