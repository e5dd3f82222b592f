namespace Lanelight.Protocol;

/// <summary>The costume that a player chose for a character.</summary>
[Message]
public sealed class UserCharacter
{
    [Field(1)] public ulong userCharacterId { get; set; }
    [Field(2)] public ulong userId { get; set; }
    [Field(3)] public uint characterId { get; set; }
    [Field(4)] public uint closeness { get; set; }
    [Field(5)] public uint costumeId { get; set; }
}

[Message] public sealed class UserCharacterList : ArrayMessage<UserCharacter>;
[Message] public sealed class UserCharacterMap : MapMessage<uint, UserCharacter>;

/// <summary>A card that a player owns.</summary>
[Message]
public sealed class UserSituation
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint situationId { get; set; }
    [Field(3)] public uint level { get; set; }
    /// <summary>Within the level.</summary>
    [Field(4)] public uint exp { get; set; }
    /// <summary>Milliseconds since 1970.</summary>
    [Field(5)] public ulong createdAt { get; set; }
    /// <summary>Won by the action whose answer carries the card.</summary>
    [Field(6)] public uint addExp { get; set; }
    /// <summary>"not_doing" or "done".</summary>
    [Field(7)] public string? trainingStatus { get; set; }
    /// <summary>Further copies, in the waiting room.</summary>
    [Field(8)] public uint duplicateCount { get; set; }
    /// <summary>"normal" or "after_training".</summary>
    [Field(9)] public string? illust { get; set; }
    /// <summary>Within the skill level.</summary>
    [Field(10)] public uint skillExp { get; set; }
    [Field(11)] public uint skillLevel { get; set; }
}

[Message] public sealed class UserSituationList : ArrayMessage<UserSituation>;
[Message] public sealed class UserSituationMap : MapMessage<uint, UserSituation>;

/// <summary>What a card gained from its episodes.</summary>
[Message]
public sealed class UserAppendParameter
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint situationId { get; set; }
    [Field(3)] public uint performance { get; set; }
    [Field(4)] public uint technique { get; set; }
    [Field(5)] public uint visual { get; set; }
}

[Message] public sealed class UserAppendParameterList : ArrayMessage<UserAppendParameter>;
[Message] public sealed class UserAppendParameterMap : MapMessage<uint, UserAppendParameter>;

/// <summary>Five cards that play together.</summary>
[Message]
public sealed class UserDeck
{
    [Field(1)] public uint deckId { get; set; }
    [Field(2)] public string? deckName { get; set; }
    [Field(3)] public uint leader { get; set; }
    [Field(4)] public uint member1 { get; set; }
    [Field(5)] public uint member2 { get; set; }
    [Field(6)] public uint member3 { get; set; }
    [Field(7)] public uint member4 { get; set; }
    /// <summary>The bond effects that these cards have on each other.</summary>
    [Field(8)] public uint[]? bondsEffectIds { get; set; }
}

[Message] public sealed class UserDeckList : ArrayMessage<UserDeck>;
[Message] public sealed class UserDeckMap : MapMessage<uint, UserDeck>;
