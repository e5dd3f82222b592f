namespace Lanelight.Protocol;

/// <summary>A costume that a player owns.</summary>
[Message]
public sealed class UserCostume
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint costumeId { get; set; }
    [Field(3)] public uint characterId { get; set; }
}

[Message] public sealed class UserCostumeList : ArrayMessage<UserCostume>;
[Message] public sealed class UserCostumeMap : MapMessage<uint, UserCostume>;

/// <summary>How far a bond has grown.</summary>
[Message]
public sealed class UserBonds
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint bondsId { get; set; }
    [Field(3)] public uint level { get; set; }
    [Field(4)] public uint bonds { get; set; }
}

[Message] public sealed class UserBondsList : ArrayMessage<UserBonds>;
[Message] public sealed class UserBondsMap : MapMessage<uint, UserBonds>;

/// <summary>How far a player has come with a band.</summary>
[Message]
public sealed class UserBandRank
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint bandId { get; set; }
    [Field(3)] public uint bandRank { get; set; }
    /// <summary>Within the rank.</summary>
    [Field(4)] public uint exp { get; set; }
    /// <summary>Won by the action whose answer carries the rank.</summary>
    [Field(5)] public uint addExp { get; set; }
}

[Message] public sealed class UserBandRankList : ArrayMessage<UserBandRank>;
[Message] public sealed class UserBandRankMap : MapMessage<uint, UserBandRank>;
