namespace Lanelight.Protocol;

/// <summary>As much of a chart as the server's guests need to play it. Times are milliseconds of the song, in rising order.</summary>
[Message]
public sealed class ChartOutline
{
    [Field(1)] public uint musicId { get; set; }
    [Field(2)] public string? difficulty { get; set; }
    [Field(3)] public uint playLevel { get; set; }
    [Field(4)] public uint[]? judgements { get; set; }
    [Field(5)] public uint[]? skillNotes { get; set; }
    [Field(6)] public uint[]? feverNotes { get; set; }
    [Field(7)] public uint feverStart { get; set; }
    [Field(8)] public uint feverEnd { get; set; }
}

[Message] public sealed class ChartOutlineList : ArrayMessage<ChartOutline>;
