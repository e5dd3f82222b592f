namespace Lanelight.Protocol;

/// <summary>How many of an item a player holds.</summary>
[Message]
public sealed class UserItem
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint itemId { get; set; }
    [Field(3)] public uint quantity { get; set; }
}

[Message] public sealed class UserItemList : ArrayMessage<UserItem>;
[Message] public sealed class UserItemMap : MapMessage<uint, UserItem>;

/// <summary>How many of a practice ticket a player holds, or spends.</summary>
[Message]
public sealed class UserPracticeTicket
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint practiceTicketId { get; set; }
    [Field(3)] public uint quantity { get; set; }
}

[Message] public sealed class UserPracticeTicketList : ArrayMessage<UserPracticeTicket>;

/// <summary>How many of a gacha ticket a player holds.</summary>
[Message]
public sealed class UserGachaTicket
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint gachaTicketId { get; set; }
    [Field(3)] public uint quantity { get; set; }
}

[Message] public sealed class UserGachaTicketList : ArrayMessage<UserGachaTicket>;

/// <summary>Whether a player may still pay for a gacha in one way. Without it they may.</summary>
[Message]
public sealed class UserGachaStatus
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint gachaId { get; set; }
    [Field(3)] public uint paymentMethodId { get; set; }
    [Field(4)] public bool canSpin { get; set; }
    [Field(5)] public uint canSpinLimit { get; set; }
}

[Message] public sealed class UserGachaStatusList : ArrayMessage<UserGachaStatus>;
[Message] public sealed class UserGachaStatusMap : MapMessage<uint, UserGachaStatus>;

/// <summary>How often a player may still take an offer of the seal exchange.</summary>
[Message]
public sealed class UserExchanges
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2, Always = true)] public uint exchangesId { get; set; }
    [Field(3, Always = true)] public uint remain { get; set; }
    [Field(4)] public ulong resetAt { get; set; }
}

[Message] public sealed class UserExchangesList : ArrayMessage<UserExchanges>;

/// <summary>How often a player may still take an offer of an event's badge exchange.</summary>
[Message]
public sealed class UserEventExchanges
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint eventId { get; set; }
    [Field(3)] public uint seq { get; set; }
    [Field(4)] public uint remain { get; set; }
    [Field(5)] public ulong resetAt { get; set; }
}

[Message] public sealed class UserEventExchangesList : ListMessage<UserEventExchanges>;

/// <summary>How many badges of an event a player holds.</summary>
[Message]
public sealed class UserEventItem
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint eventItemId { get; set; }
    [Field(3)] public uint quantity { get; set; }
}

[Message] public sealed class UserEventItemList : ListMessage<UserEventItem>;
