namespace Lanelight.Protocol;

/// <summary>A bond between characters; it grows in levels, and each level has an effect.</summary>
[Message]
public sealed class MasterBonds
{
    [Field(1)] public uint bondsId { get; set; }
    [Field(2)] public string? description { get; set; }
    [Field(3)] public string? tag { get; set; }
    [Field(4)] public uint[]? characters { get; set; }
    [Field(5)] public OrderedDictionary<uint, MasterBondsLevel>? bondsLevel { get; set; }
}

[Message] public sealed class MasterBondsMap : MapMessage<uint, MasterBonds>;

/// <summary>One level of a bond.</summary>
[Message]
public sealed class MasterBondsLevel
{
    [Field(1)] public uint bondsId { get; set; }
    [Field(2)] public uint level { get; set; }
    [Field(3)] public string? bondsName { get; set; }
    [Field(4)] public uint bondsEffectId { get; set; }
}

/// <summary>What a bond gives the cards of its characters.</summary>
[Message]
public sealed class MasterBondsEffect
{
    [Field(1)] public uint bondsEffectId { get; set; }
    [Field(2)] public string? bondsEffectName { get; set; }
    [Field(3)] public string? description { get; set; }
    [Field(4)] public uint bondsId { get; set; }
    [Field(5)] public uint level { get; set; }
    /// <summary>"real_value" adds, "rate" is a percentage; rates of several bonds multiply.</summary>
    [Field(6)] public string? valueType { get; set; }
    [Field(7)] public uint life { get; set; }
    [Field(8)] public uint performance { get; set; }
    [Field(9)] public uint technique { get; set; }
    [Field(10)] public uint visual { get; set; }
    [Field(11)] public uint skillEffect { get; set; }
    [Field(12)] public string? scope { get; set; }
    [Field(13)] public uint[]? targetCharacters { get; set; }
}

[Message] public sealed class MasterBondsEffectMap : MapMessage<uint, MasterBondsEffect>;
