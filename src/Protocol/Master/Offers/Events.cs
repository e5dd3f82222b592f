namespace Lanelight.Protocol;

/// <summary>
/// An event.
/// Its points in time are milliseconds since 1970 and follow each other: public, start, end, aggregation, end of all.
/// </summary>
[Message]
public sealed class MasterEvent
{
    [Field(1)] public uint eventId { get; set; }
    [Field(2)] public string? eventType { get; set; }
    [Field(3)] public string? eventName { get; set; }
    [Field(4)] public string? assetBundleName { get; set; }
    [Field(5)] public ulong startAt { get; set; }
    [Field(6)] public ulong endAt { get; set; }
    [Field(7)] public bool enableFlg { get; set; }
    [Field(8)] public ulong publicStartAt { get; set; }
    [Field(9)] public ulong publicEndAt { get; set; }
    [Field(10)] public ulong distributionStartAt { get; set; }
    [Field(11)] public ulong distributionEndAt { get; set; }
    [Field(12)] public string? bgmAssetBundleName { get; set; }
    [Field(13)] public string? bgmFileName { get; set; }
    [Field(14)] public ulong aggregateEndAt { get; set; }
    /// <summary>Without it the event has no badge exchange.</summary>
    [Field(15)] public ulong? eventExchangesEndAt { get; set; }
    /// <summary>Ascending by points.</summary>
    [Field(101)] public MasterEventPointReward[]? pointRewards { get; set; }
    [Field(102)] public MasterEventRankingReward[]? rankingRewards { get; set; }

    public enum EventType { story }
}

[Message] public sealed class MasterEventList : ListMessage<MasterEvent>;
[Message] public sealed class MasterEventMap : MapMessage<uint, MasterEvent>;

/// <summary>Given once a player has so many event points.</summary>
[Message]
public sealed class MasterEventPointReward
{
    [Field(1)] public uint id { get; set; }
    [Field(2)] public uint eventId { get; set; }
    [Field(3)] public ulong point { get; set; }
    [Field(4)] public string? rewardType { get; set; }
    [Field(5)] public uint rewardId { get; set; }
    [Field(6)] public uint rewardQuantity { get; set; }
    [Field(7)] public bool recommendFlg { get; set; }
}

[Message] public sealed class MasterEventPointRewardList : ArrayMessage<MasterEventPointReward>;

/// <summary>Given for a final rank; a band of ranks has a row for each of its rewards.</summary>
[Message]
public sealed class MasterEventRankingReward
{
    [Field(1)] public uint id { get; set; }
    [Field(2)] public uint eventId { get; set; }
    [Field(3)] public uint fromRank { get; set; }
    [Field(4)] public uint toRank { get; set; }
    [Field(5)] public string? rewardType { get; set; }
    [Field(6)] public uint rewardId { get; set; }
    [Field(7)] public uint rewardQuantity { get; set; }
    [Field(8)] public bool recommendFlg { get; set; }
}

[Message] public sealed class MasterEventRankingRewardList : ArrayMessage<MasterEventRankingReward>;

/// <summary>A setting of the events.</summary>
[Message]
public sealed class MasterEventConfig
{
    [Field(1)] public string? configKeyType { get; set; }
    [Field(2)] public string? value { get; set; }
}

[Message] public sealed class MasterEventConfigList : ArrayMessage<MasterEventConfig>;
[Message] public sealed class MasterEventConfigMap : MapMessage<string, MasterEventConfig>;

/// <summary>The badges that an event hands out.</summary>
[Message]
public sealed class MasterEventItem
{
    [Field(1)] public uint eventItemId { get; set; }
    [Field(2)] public uint eventId { get; set; }
    [Field(3)] public string? itemName { get; set; }
    [Field(4)] public string? resourceName { get; set; }
    [Field(5)] public string? description { get; set; }
}

[Message] public sealed class MasterEventItemList : ArrayMessage<MasterEventItem>;
[Message] public sealed class MasterEventItemMap : MapMessage<uint, MasterEventItem>;

/// <summary>Something that players get for badges.</summary>
[Message]
public sealed class MasterEventExchanges
{
    [Field(1)] public uint eventId { get; set; }
    [Field(2)] public uint seq { get; set; }
    [Field(3)] public string? caption { get; set; }
    [Field(4)] public string? resourceType { get; set; }
    [Field(5)] public uint resourceId { get; set; }
    [Field(6)] public uint quantity { get; set; }
    /// <summary>Badges.</summary>
    [Field(7)] public uint amount { get; set; }
    /// <summary>As often as one likes without it.</summary>
    [Field(8)] public uint? exchangeLimit { get; set; }
    /// <summary>"none", "weekly" or "monthly": when the limit starts anew.</summary>
    [Field(9)] public string? reset { get; set; }
    /// <summary>"new" marks it.</summary>
    [Field(10)] public string? badge { get; set; }
    /// <summary>Milliseconds since 1970.</summary>
    [Field(11)] public ulong? publishedAt { get; set; }
    [Field(12)] public ulong? closedAt { get; set; }
}

[Message] public sealed class MasterEventExchangesList : ArrayMessage<MasterEventExchanges>;
