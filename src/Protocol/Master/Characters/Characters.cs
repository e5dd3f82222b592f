namespace Lanelight.Protocol;

/// <summary>Someone who plays in a band.</summary>
[Message]
public sealed class MasterCharacterInfo
{
    [Field(1)] public uint characterId { get; set; }
    [Field(2)] public string? characterType { get; set; }
    [Field(3)] public string? characterName { get; set; }
    [Field(4)] public string? ruby { get; set; }
    [Field(7)] public string? firstName { get; set; }
    [Field(8)] public string? lastName { get; set; }
    [Field(9)] public uint bandId { get; set; }
    /// <summary>The small figure that walks about the map.</summary>
    [Field(10)] public string? sdAssetBundleName { get; set; }
    [Field(11)] public uint defaultCostumeId { get; set; }
    [Field(12)] public MasterCharacterProfile? profile { get; set; }
}

[Message] public sealed class MasterCharacterInfoList : ArrayMessage<MasterCharacterInfo>;
[Message] public sealed class MasterCharacterInfoMap : MapMessage<uint, MasterCharacterInfo>;

/// <summary>What a character tells about themselves.</summary>
[Message]
public sealed class MasterCharacterProfile
{
    [Field(1)] public uint characterId { get; set; }
    /// <summary>Part, school and constellation are codes; the profile screen has their texts.</summary>
    [Field(2)] public string? part { get; set; }
    [Field(3)] public string? characterVoice { get; set; }
    [Field(4)] public string? school { get; set; }
    [Field(5)] public uint schoolYear { get; set; }
    /// <summary>Milliseconds since 1970; only month and day count.</summary>
    [Field(6)] public ulong birthday { get; set; }
    [Field(7)] public string? constellation { get; set; }
    [Field(8)] public string? favoriteFood { get; set; }
    [Field(9)] public string? hatedFood { get; set; }
    [Field(10)] public string? hobby { get; set; }
    [Field(11)] public string? selfIntroduction { get; set; }
}

[Message] public sealed class MasterCharacterProfileList : ArrayMessage<MasterCharacterProfile>;
[Message] public sealed class MasterCharacterProfileMap : MapMessage<uint, MasterCharacterProfile>;

/// <summary>A costume of one character.</summary>
[Message]
public sealed class MasterCostume
{
    [Field(1)] public uint costumeId { get; set; }
    [Field(2)] public uint characterId { get; set; }
    /// <summary>The large model; the thumbnail has the same name.</summary>
    [Field(3)] public string? assetBundleName { get; set; }
    [Field(4)] public string? flavorText { get; set; }
    [Field(5)] public string? description { get; set; }
    [Field(6)] public uint seq { get; set; }
    /// <summary>The small figure on the stage.</summary>
    [Field(7)] public string? sdResourceName { get; set; }
    [Field(8)] public string? howToGet { get; set; }
    /// <summary>Milliseconds since 1970.</summary>
    [Field(9)] public ulong publishedAt { get; set; }
}

[Message] public sealed class MasterCostumeList : ListMessage<MasterCostume>;
[Message] public sealed class MasterCostumeMap : MapMessage<uint, MasterCostume>;
