namespace Lanelight.Protocol;

/// <summary>The outcome of a solo live as the player's device reports it.</summary>
[Message]
public sealed class MusicClearRequest
{
    [Field(3, Always = true)] public uint score { get; set; }
    [Field(4, Always = true)] public uint combo { get; set; }
}
