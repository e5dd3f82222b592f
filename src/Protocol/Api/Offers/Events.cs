namespace Lanelight.Protocol;

/// <summary>Where the player stands in a story event.</summary>
[Message]
public sealed class UserStoryEventTopResponse
{
    public const string EVENT_STATUS_PREOPEN = "preopen";
    public const string EVENT_STATUS_OPEN = "open";
    public const string EVENT_STATUS_COLLECTION = "aggregate";
    public const string EVENT_STATUS_RESULT = "result";
    public const string EVENT_STATUS_CLOSE = "close";

    [Field(1)] public ulong eventPoint { get; set; }
    /// <summary>Null while the player has no rank.</summary>
    [Field(2)] public uint? eventRank { get; set; }
    [Field(3)] public string? eventStatus { get; set; }
    /// <summary>Set when the opening story is to be played now.</summary>
    [Field(4)] public UserStoryEventReadStoryResponse? openingReadStoryResponse { get; set; }
    [Field(5)] public UserStoryEventStoryList? userStoryEventStories { get; set; }
}

/// <summary>The player's state of one chapter of an event's story: "unread", "already_read" or "lock".</summary>
[Message]
public sealed class UserStoryEventStory
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint eventId { get; set; }
    [Field(3)] public uint seq { get; set; }
    [Field(4)] public string? status { get; set; }
}

[Message] public sealed class UserStoryEventStoryList : ListMessage<UserStoryEventStory>;

[Message]
public sealed class UserStoryEventReadStoryResponse
{
    [Field(1)] public UserStoryEventStory? readUserStoryEventStory { get; set; }
    [Field(2)] public PlayerResourceList? rewards { get; set; }
}

[Message]
public sealed class UserStoryEventRankingResponse
{
    [Field(1)] public RankingUserList? nearUsers { get; set; }
    [Field(2)] public RankingUserList? topUsers { get; set; }
}

/// <summary>A player in an event's ranking, with what the profile screen shows.</summary>
[Message]
public sealed class RankingUser
{
    [Field(1)] public string? name { get; set; }
    /// <summary>The row is the asking player's own.</summary>
    [Field(2)] public bool ownFlg { get; set; }
    /// <summary>The player's rank; <see cref="rank"/> is the place in the ranking.</summary>
    [Field(3)] public uint rankLevel { get; set; }
    [Field(4)] public string? introduction { get; set; }
    [Field(5)] public uint rank { get; set; }
    [Field(6)] public ulong point { get; set; }
    [Field(7)] public ulong userId { get; set; }
    [Field(8)] public uint degreeId { get; set; }
    [Field(9)] public UserDeck? userDeck { get; set; }
    [Field(10)] public UserSituation[]? userSituationList { get; set; }
}

[Message] public sealed class RankingUserList : ArrayMessage<RankingUser>;

/// <summary>What a live brought for the event that was open.</summary>
[Message]
public sealed class UserStoryEventLiveClearResponse
{
    [Field(1)] public uint basePoint { get; set; }
    [Field(2)] public uint scoreBonus { get; set; }
    [Field(3)] public uint memberBonus { get; set; }
    /// <summary>In percent.</summary>
    [Field(4)] public double memberBonusRate { get; set; }
    [Field(5)] public uint liveBoostUseCount { get; set; }
    /// <summary>Gained by this live; <see cref="eventPoint"/> is the total after it.</summary>
    [Field(6)] public uint point { get; set; }
    [Field(7)] public ulong eventPoint { get; set; }
    [Field(8)] public UserStoryEventStoryList? releasedUserStoryEventStories { get; set; }
    [Field(9)] public EventPointRewardPlayerResourceList? pointRewards { get; set; }
    /// <summary>The server holds the play to be unfair.</summary>
    [Field(10)] public bool isBadUser { get; set; }
    [Field(11)] public PlayerResourceList? eventItems { get; set; }
}

/// <summary>A reward of an event-point tier that was reached.</summary>
[Message]
public sealed class EventPointRewardPlayerResource
{
    [Field(1)] public uint resourceId { get; set; }
    [Field(2)] public string? resourceType { get; set; }
    [Field(3)] public uint quantity { get; set; }
    [Field(4)] public uint lbBonus { get; set; }
    /// <summary>The tier.</summary>
    [Field(5)] public uint eventPointRewardId { get; set; }
}

[Message] public sealed class EventPointRewardPlayerResourceList : ArrayMessage<EventPointRewardPlayerResource>;

[Message]
public sealed class UserEventPoint
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint eventId { get; set; }
    [Field(3)] public ulong point { get; set; }
}

[Message] public sealed class UserEventPointList : ListMessage<UserEventPoint>;

[Message]
public sealed class UserEventResult
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint eventId { get; set; }
    [Field(3)] public ulong point { get; set; }
    [Field(4)] public uint rank { get; set; }
    [Field(5)] public bool rewardReceiptFlg { get; set; }
}

[Message] public sealed class UserEventResultList : ListMessage<UserEventResult>;
