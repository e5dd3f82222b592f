namespace Lanelight.Protocol;

/// <summary>The texts for the codes in <see cref="MasterCharacterProfile"/>. They come as an asset, not with the master data.</summary>
[Message]
public sealed class CharacterProfileKVData
{
    public const string AssetName = "CharacterProfileKVData.asset";

    [Field(1)] public ProfileKVData[]? part { get; set; }
    [Field(2)] public ProfileKVData[]? constellation { get; set; }
    [Field(3)] public ProfileKVData[]? school { get; set; }
}

[Message]
public sealed class ProfileKVData
{
    [Field(1)] public string? key { get; set; }
    [Field(2)] public string? value { get; set; }
}
