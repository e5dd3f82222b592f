namespace Lanelight.Protocol;

/// <summary>
/// The one codec of all messages. The build adds a reading and a writing routine for each class marked with
/// <see cref="MessageAttribute"/>, and the type keys that lead to them; keys never leave the program.
/// </summary>
public sealed partial class QovProtoSerializer
{
    /// <summary>By name, since a table of the types themselves would load them all.</summary>
    static readonly Dictionary<string, int> knownTypes = Number(TypesByKey.Split(' '));

    /// <summary>The key of a message, of a map's entry or of a message's enumeration; -1 for any other type.</summary>
    public int GetKeyImpl(Type type) => knownTypes.GetValueOrDefault(type.ToString(), -1);

    /// <summary>Writes a value in front of what the writer holds; nothing for a key that no type has.</summary>
    public partial void Serialize(int key, object? value, ProtoWriter writer);

    /// <summary>Reads into the given value or, where there is none, a new one; null for a key that no type has.</summary>
    /// <exception cref="DecodingException">The data is damaged.</exception>
    public partial object? Deserialize(int key, object? value, ProtoReader reader);

    static Dictionary<string, int> Number(string[] types)
    {
        var keys = new Dictionary<string, int>(types.Length);
        foreach (var type in types)
            keys.Add(type, keys.Count);
        return keys;
    }
}
