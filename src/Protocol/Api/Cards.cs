namespace Lanelight.Protocol;

/// <summary>Creates or replaces a deck. A slot that is null is empty; a name that is null stays.</summary>
[Message]
public sealed class EditUserDeckRequest
{
    [Field(2)] public string? deckName { get; set; }
    [Field(3)] public uint? leader { get; set; }
    [Field(4)] public uint? member1 { get; set; }
    [Field(5)] public uint? member2 { get; set; }
    [Field(6)] public uint? member3 { get; set; }
    [Field(7)] public uint? member4 { get; set; }
}

[Message]
public sealed class EditUserDeckResponse : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
}

[Message] public sealed class UserDeckMapGetRequest;

[Message] public sealed class UserDeckMapGetResponse : MapMessage<uint, UserDeck>;

/// <summary>Asks for the special training of a card.</summary>
[Message] public sealed class TrainingUserSituationRequest;

[Message]
public sealed class TrainingUserSituationResponse : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public UserSituation? userSituation { get; set; }
}

[Message]
public sealed class UserSituationPostRequest
{
    [Field(1)] public UserPracticeTicketList? userPracticeTicketList { get; set; }
}

[Message]
public sealed class UserSituationPostResponse
{
    [Field(1)] public UserSituation? userSituation { get; set; }
}

/// <summary>What a skill practice spends: a ticket or a card, the other id is 0.</summary>
[Message]
public sealed class UserSkillPractice
{
    [Field(1)] public uint situationId { get; set; }
    [Field(2)] public uint skillPracticeTicketId { get; set; }
    [Field(3)] public uint quantity { get; set; }
}

[Message] public sealed class UserSkillPracticeList : ArrayMessage<UserSkillPractice>;

[Message]
public sealed class SkillPracticeUserSituation : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public UserSituation? userSituation { get; set; }
}

/// <summary>Duplicates of a card to give away.</summary>
[Message]
public sealed class UserSituationExchange
{
    [Field(1)] public uint situationId { get; set; }
    [Field(2)] public uint quantity { get; set; }
}

[Message] public sealed class UserSituationExchangeList : ArrayMessage<UserSituationExchange>;

[Message]
public sealed class ExchangeUserSituation : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public UserSituationList? userSituationList { get; set; }
}

/// <summary>The character in its new costume.</summary>
[Message]
public sealed class SuiteUserCharacter : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public UserCharacter? userCharacter { get; set; }
}
