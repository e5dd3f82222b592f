namespace Lanelight.Protocol;

/// <summary>A player: who they are, and what they have reached.</summary>
[Message]
public sealed class UserGetResponse
{
    [Field(1)] public UserRegistration? userRegistration { get; set; }
    [Field(2)] public UserGamedata? userGamedata { get; set; }
}

/// <summary>A player's name and progress through the tutorial.</summary>
[Message]
public sealed class UserRegistration
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public string? hash { get; set; }
    [Field(3)] public string? userName { get; set; }
    [Field(4)] public string? clientVersion { get; set; }
    [Field(5)] public string? platform { get; set; }
    [Field(6)] public string? deviceModel { get; set; }
    [Field(7)] public string? operatingSystem { get; set; }
    [Field(9)] public string? birthMonth { get; set; }
    /// <summary>"none", "start", "live", "read_story_1", "area_talk", "read_story_2" or "end".</summary>
    [Field(10)] public string? tutorialStatus { get; set; }
    [Field(11)] public string? introduction { get; set; }
    /// <summary>Milliseconds since 1970.</summary>
    [Field(13)] public ulong? tutorialEndedAt { get; set; }
}

/// <summary>Rank, money and main deck.</summary>
[Message]
public sealed class UserGamedata
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint rank { get; set; }
    /// <summary>Within the rank.</summary>
    [Field(3, Always = true)] public uint exp { get; set; }
    [Field(4, Always = true)] public ulong coin { get; set; }
    [Field(5)] public uint mainDeck { get; set; }
    [Field(6, Always = true)] public uint paidStar { get; set; }
    [Field(7, Always = true)] public uint freeStar { get; set; }
    [Field(8, Always = true)] public uint seal { get; set; }
    [Field(9, Always = true)] public uint degree { get; set; }

    /// <summary>Bought and given ones together, since both pay for almost everything.</summary>
    public long Stars => (long)paidStar + freeStar;
}

/// <summary>What waits to be fetched.</summary>
[Message]
public sealed class UserResourceCount
{
    [Field(1, Always = true)] public ulong present { get; set; }
}

/// <summary>The live boosts, and when the next one comes.</summary>
[Message]
public sealed class UserLiveBoost
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2, Always = true)] public uint liveBoost { get; set; }
    /// <summary>Milliseconds since 1970; without it none is coming.</summary>
    [Field(3)] public ulong? recoverAt { get; set; }
}

/// <summary>Keeps a player who spoilt lives from playing with others for a while.</summary>
[Message]
public sealed class UserBadPenalty
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint badCount { get; set; }
    [Field(3)] public ulong badDate { get; set; }
    /// <summary>Milliseconds since 1970, when it ends.</summary>
    [Field(4)] public ulong penaltyDate { get; set; }
}
