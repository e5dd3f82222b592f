namespace Lanelight.Protocol;

/// <summary>An amount of something won or paid.</summary>
[Message]
public sealed class PlayerResource
{
    [Field(1)] public uint resourceId { get; set; }
    [Field(2)] public string? resourceType { get; set; }
    [Field(3)] public uint quantity { get; set; }
    [Field(4)] public uint lbBonus { get; set; }
}

[Message] public sealed class PlayerResourceList : ArrayMessage<PlayerResource>;
