using System.Text.Json.Serialization;

namespace Lanelight.Protocol.Rooms;

/// <summary>A property's value or a remote call's argument. It keeps its type on the wire; with no field set it is null.</summary>
public sealed record RoomValue(
    string? Text = null, int? Int = null, bool? Bool = null, float? Float = null, string?[]? Texts = null, int[]? Ints = null,
    Dictionary<string, string>? Map = null)
{
    [JsonIgnore]
    public object? Value => Text ?? Int ?? Bool ?? Float ?? Texts ?? Ints ?? (object?)Map;

    /// <summary>Enumerations travel as their number; collections are copied.</summary>
    /// <exception cref="ArgumentException">Rooms don't carry this type.</exception>
    public static RoomValue Of(object? value) => value switch
    {
        null => new(),
        string text => new(Text: text),
        int or Enum => new(Int: Convert.ToInt32(value)),
        bool flag => new(Bool: flag),
        float number when float.IsFinite(number) => new(Float: number),
        string?[] texts => new(Texts: [.. texts]),
        int[] numbers => new(Ints: [.. numbers]),
        Dictionary<string, string> map => new(Map: new(map)),
        _ => throw new ArgumentException($"A room can't carry the {value.GetType().Name} {value}", nameof(value)),
    };
}
