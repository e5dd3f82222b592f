namespace Lanelight.Protocol;

/// <summary>
/// Makes a class a message: the build writes its reading and writing routines, and
/// <see cref="QovSerializer"/> turns it into bytes and back.
/// </summary>
/// <remarks>
/// <code>
/// [Message]
/// public sealed class MasterBand
/// {
///     [Field(1)] public uint bandId { get; set; }
///     [Field(2)] public string? bandName { get; set; }
/// }
///
/// [Message] public sealed class MasterBandList : ArrayMessage&lt;MasterBand&gt;;
/// [Message] public sealed class MasterBandMap : MapMessage&lt;uint, MasterBand&gt;;
/// </code>
/// Members are named exactly as the game's data names them, so they begin with a small letter; a
/// member that is a word of the language takes an @. They may be:
/// <list type="bullet">
/// <item><c>uint</c>, <c>int</c>, <c>ulong</c>, <c>long</c>, <c>bool</c>, <c>float</c>, <c>double</c>
/// and enumerations: left out while zero, unless <see cref="FieldAttribute.Always"/>;</item>
/// <item><c>uint?</c> and its like: written whenever they hold a value, also zero;</item>
/// <item><c>string?</c> and other messages (<c>MasterBand?</c>): left out while null;</item>
/// <item><c>T[]?</c>, which leaves out elements that are null, and <c>List&lt;T&gt;?</c>, which may hold none,
/// of any of these but optional numbers;</item>
/// <item><c>OrderedDictionary&lt;K, T&gt;?</c> from a <c>uint</c>, <c>ulong</c> or <c>string</c> to a message; it
/// keeps the order in which the entries came.</item>
/// </list>
/// A collection that arrives without entries stays null, or what its initialiser made. Members without a number, methods and
/// constants are the class's own and don't travel.
/// </remarks>
[AttributeUsage(AttributeTargets.Class)]
public sealed class MessageAttribute : Attribute;

/// <summary>The number under which a member travels; numbers need not be in order or without gaps.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FieldAttribute(int number) : Attribute
{
    public int Number => number;

    /// <summary>Writes the number also while it is zero.</summary>
    public bool Always { get; init; }
}

/// <summary>A table as an array of its rows.</summary>
public abstract class ArrayMessage<T>
{
    [Field(1)] public T[]? entries { get; set; }
}

/// <summary>A table as a growing list of its rows.</summary>
public abstract class ListMessage<T>
{
    [Field(1)] public List<T>? entries { get; set; }
}

/// <summary>A table whose rows are found by key and walked in the order in which they came.</summary>
public abstract class MapMessage<TKey, T> where TKey : notnull where T : class
{
    [Field(1)] public OrderedDictionary<TKey, T>? entries { get; set; }

    /// <summary>Null where the table has no such row.</summary>
    public T? Get(TKey id) => entries is not null && entries.TryGetValue(id, out var row) ? row : null;

    public bool IsExist(TKey id) => entries?.ContainsKey(id) ?? false;
}
