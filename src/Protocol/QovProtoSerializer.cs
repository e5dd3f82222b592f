namespace Lanelight.Protocol;

/// <summary>The one codec of all messages; the build adds their routines and the table of type keys.</summary>
public sealed partial class QovProtoSerializer
{
    /// <summary>The key of a class, or -1 when it is no message.</summary>
    public int GetKeyImpl(Type type) => knownTypes.GetValueOrDefault(type, -1);
}
