namespace Lanelight.Protocol;

// Messages of the developers' tools; the game itself uses none of them.

/// <summary>The date that the server pretends to have for one player.</summary>
[Message]
public sealed class UserDebugDateResponse
{
    [Field(1)] public ulong userDate { get; set; }
    [Field(2)] public ulong systemDate { get; set; }
    [Field(3)] public ulong date { get; set; }
}

/// <summary>Puts the player back to the beginning.</summary>
[Message] public sealed class DebugUserPostRequest;

[Message] public sealed class DebugUserPostResponse;

[Message]
public sealed class ItemData
{
    [Field(1)] public string? Key { get; set; }
    [Field(2)] public string? Name { get; set; }
    [Field(3)] public uint CreatedAt { get; set; }
    [Field(4)] public bool Done { get; set; }
}

[Message]
public sealed class ItemDataRequest
{
    [Field(1)] public string? itemID { get; set; }
}

[Message]
public sealed class ItemDataResponse
{
    [Field(1)] public string? itemID { get; set; }
    [Field(2)] public string? name { get; set; }
    [Field(3)] public uint price { get; set; }
}

[Message]
public sealed class ExampleResponse
{
    [Field(1)] public uint id { get; set; }
    [Field(2)] public string? exString { get; set; }
    [Field(3)] public uint exInteger { get; set; }
}

[Message]
public sealed class ExampleDataListRequest
{
    [Field(1)] public int offset { get; set; }
    [Field(2)] public int limit { get; set; }
}

[Message]
public sealed class ExampleDataPostRequest
{
    [Field(1)] public ulong id { get; set; }
    [Field(2)] public int num { get; set; }
    [Field(3)] public string? text { get; set; }
}

[Message]
public sealed class ExampleDataPutRequest
{
    [Field(1)] public ulong id { get; set; }
    [Field(2)] public int num { get; set; }
    [Field(3)] public string? text { get; set; }
}

[Message] public sealed class ExampleDataPutResponse;

[Message]
public sealed class ExampleDataResponse
{
    [Field(1)] public ulong id { get; set; }
    [Field(2)] public uint num { get; set; }
    [Field(3)] public string? text { get; set; }
}

[Message] public sealed class ExampleDataListResponse : ArrayMessage<ExampleDataResponse>;

[Message]
public sealed class BasicResoponse
{
    [Field(1)] public ulong id { get; set; }
    [Field(2)] public uint num { get; set; }
    [Field(3)] public string? text { get; set; }
}

[Message] public sealed class ExampleDataListMapResponse : MapMessage<ulong, BasicResoponse>;

[Message] public sealed class BasicResoponseMap : MapMessage<ulong, BasicResoponse>;

/// <summary>The answer of a sample that is no message: decoding it fails.</summary>
public sealed class ExampleJson
{
    public uint userId { get; set; }
}

/// <summary>Where the sample of plain HTTP goes and who it says it is. All three are settings of the environment.</summary>
public static class SampleLogin
{
    /// <summary>None: the game's own server.</summary>
    public static string? Address => Environment.GetEnvironmentVariable("LANELIGHT_SAMPLE_ADDRESS");

    /// <summary>The value of the header for basic authentication.</summary>
    public static string Authorization => $"Basic {Convert.ToBase64String(System.Text.Encoding.UTF8.GetBytes($"{User}:{Password}"))}";

    static string User => Environment.GetEnvironmentVariable("LANELIGHT_SAMPLE_USER") ?? "user";

    static string Password => Environment.GetEnvironmentVariable("LANELIGHT_SAMPLE_PASSWORD") ?? "lemur";
}
