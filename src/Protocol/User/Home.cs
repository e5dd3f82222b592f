namespace Lanelight.Protocol;

/// <summary>A gift that waits for a player, and the day that it has reached.</summary>
[Message]
public sealed class UserLoginBonus
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint loginBonusId { get; set; }
    [Field(3)] public uint days { get; set; }
}

[Message] public sealed class UserLoginBonusList : ArrayMessage<UserLoginBonus>;
[Message] public sealed class UserLoginBonusMap : MapMessage<uint, UserLoginBonus>;

/// <summary>A banner that a player may see.</summary>
[Message]
public sealed class UserHomeBanner
{
    [Field(1)] public uint homeBannerId { get; set; }
}

[Message] public sealed class UserHomeBannerList : ListMessage<UserHomeBanner>;

/// <summary>A stamp that a player owns.</summary>
[Message]
public sealed class UserStamp
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint stampId { get; set; }
    [Field(3)] public uint seq { get; set; }
}

[Message] public sealed class UserStampList : ArrayMessage<UserStamp>;
[Message] public sealed class UserStampMap : MapMessage<uint, UserStamp>;

/// <summary>A title that a player earned.</summary>
[Message]
public sealed class UserDegree
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public uint degreeId { get; set; }
}

[Message] public sealed class UserDegreeList : ArrayMessage<UserDegree>;
[Message] public sealed class UserDegreeMap : MapMessage<uint, UserDegree>;
