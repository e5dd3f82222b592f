using System.Text.Json;

namespace Lanelight.Frame;

/// <summary>Objects as JSON, with their fields and properties by name.</summary>
public static class JsonMapper
{
    static readonly JsonSerializerOptions Options = new() { IncludeFields = true };

    public static T? ToObject<T>(string json) => JsonSerializer.Deserialize<T>(json, Options);

    public static string ToJson(object obj) => JsonSerializer.Serialize(obj, Options);
}
