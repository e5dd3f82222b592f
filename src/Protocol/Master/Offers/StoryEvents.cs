namespace Lanelight.Protocol;

/// <summary>What makes an event a story: its chapters, and the cards that earn more points.</summary>
[Message]
public sealed class MasterStoryEvent
{
    [Field(1)] public uint eventId { get; set; }
    [Field(101)] public MasterStoryEventAttribute[]? attributes { get; set; }
    [Field(102)] public MasterStoryEventCharacter[]? characters { get; set; }
    /// <summary>Ascending by the points that open them.</summary>
    [Field(103)] public MasterStoryEventStory[]? stories { get; set; }
}

[Message] public sealed class MasterStoryEventList : ArrayMessage<MasterStoryEvent>;
[Message] public sealed class MasterStoryEventMap : MapMessage<uint, MasterStoryEvent>;

/// <summary>Cards of this attribute earn more.</summary>
[Message]
public sealed class MasterStoryEventAttribute
{
    [Field(1)] public uint eventId { get; set; }
    [Field(2)] public string? attribute { get; set; }
    [Field(3)] public float percent { get; set; }
}

[Message] public sealed class MasterStoryEventAttributeList : ArrayMessage<MasterStoryEventAttribute>;

/// <summary>Cards of this character earn more.</summary>
[Message]
public sealed class MasterStoryEventCharacter
{
    [Field(1)] public uint eventId { get; set; }
    [Field(2)] public uint characterId { get; set; }
    [Field(3)] public float percent { get; set; }
}

[Message] public sealed class MasterStoryEventCharacterList : ArrayMessage<MasterStoryEventCharacter>;

/// <summary>A chapter; the event and its seq name it.</summary>
[Message]
public sealed class MasterStoryEventStory
{
    [Field(1)] public uint eventId { get; set; }
    [Field(2)] public uint seq { get; set; }
    [Field(3)] public string? caption { get; set; }
    [Field(4)] public string? title { get; set; }
    [Field(5)] public string? synopsis { get; set; }
    [Field(6)] public string? scenarioId { get; set; }
    [Field(7)] public string? coverImage { get; set; }
    [Field(8)] public string? backgroundImage { get; set; }
    /// <summary>Event points that open it.</summary>
    [Field(9)] public ulong releasePt { get; set; }
    [Field(10)] public string? releaseConditions { get; set; }
    [Field(101)] public MasterStoryEventStoryReward[]? rewards { get; set; }
}

[Message] public sealed class MasterStoryEventStoryList : ArrayMessage<MasterStoryEventStory>;

/// <summary>Given for reading a chapter.</summary>
[Message]
public sealed class MasterStoryEventStoryReward
{
    [Field(1)] public uint id { get; set; }
    [Field(2)] public uint eventId { get; set; }
    [Field(3)] public uint seq { get; set; }
    [Field(4)] public string? rewardType { get; set; }
    [Field(5)] public uint rewardId { get; set; }
    [Field(6)] public uint rewardQuantity { get; set; }
}

[Message] public sealed class MasterStoryEventStoryRewardList : ArrayMessage<MasterStoryEventStoryReward>;

/// <summary>How many event points a live earns for the boosts spent on it, in percent.</summary>
[Message]
public sealed class MasterStoryEventLiveBoost
{
    [Field(1)] public uint useCount { get; set; }
    [Field(2)] public float percent { get; set; }
}

[Message] public sealed class MasterStoryEventLiveBoostList : ArrayMessage<MasterStoryEventLiveBoost>;
[Message] public sealed class MasterStoryEventLiveBoostMap : MapMessage<uint, MasterStoryEventLiveBoost>;
