namespace Lanelight.Protocol;

/// <summary>The results of lives that the server hasn't answered yet, the oldest first.</summary>
[Message]
public sealed class UnsentResultList
{
    [Field(1)] public UnsentResult[]? entries { get; set; }
}

[Message]
public sealed class UnsentResult
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint musicId { get; set; }
    /// <summary>The same at every attempt, so that the server pays once.</summary>
    [Field(3)] public string? requestId { get; set; }
    [Field(4)] public MusicClearRequest? request { get; set; }
    /// <summary>For a co-op live, in place of <see cref="request"/>.</summary>
    [Field(5)] public UserMultiRoomRequest? roomRequest { get; set; }
}
