namespace Lanelight.Protocol;

/// <summary>How the device names itself to the server.</summary>
[Message]
public sealed class UserUdid
{
    /// <summary>Null until the platform has told it.</summary>
    [Field(1)] public string? adId { get; set; }
    [Field(2)] public string? identifier { get; set; }
}

/// <summary>Asks for a new account.</summary>
[Message]
public sealed class UserPostRequest
{
    [Field(4)] public string? clientVersion { get; set; }
    [Field(5)] public string? platform { get; set; }
    [Field(6)] public string? deviceModel { get; set; }
    [Field(7)] public string? operatingSystem { get; set; }
    [Field(21)] public UserUdid? udid { get; set; }
}

/// <summary>The new account, and the account record that the device keeps.</summary>
[Message]
public sealed class UserPostResponse
{
    [Field(1)] public ulong userId { get; set; }
    /// <summary>Signs every request of the player.</summary>
    [Field(2)] public string? hash { get; set; }
    [Field(3)] public string? userName { get; set; }
    [Field(4)] public string? clientVersion { get; set; }
    [Field(5)] public string? platform { get; set; }
    [Field(6)] public string? deviceModel { get; set; }
    [Field(7)] public string? operatingSystem { get; set; }
}

/// <summary>Logs the stored account in.</summary>
[Message]
public sealed class UserAuthRequest
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public string? deviceModel { get; set; }
    [Field(3)] public UserUdid? udid { get; set; }
}

[Message]
public sealed class UserGetRequest
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public string? hash { get; set; }
    [Field(4)] public string? clientVersion { get; set; }
}

/// <summary>
/// Changes the player's record. This one, the name's and the introduction's go to the same address and
/// share their numbers, so the server reads them all as this.
/// </summary>
[Message]
public sealed class UserPutRequest
{
    [Field(3)] public string? userName { get; set; }
    [Field(12)] public ulong mainDeck { get; set; }
    [Field(17)] public string? tutorialStatus { get; set; }
    [Field(18)] public string? introduction { get; set; }
    [Field(19)] public uint degree { get; set; }
}

[Message] public sealed class UserPutResponse;

[Message]
public sealed class UserNamePutRequest
{
    [Field(3)] public string? userName { get; set; }
}

[Message] public sealed class UserNamePutResponse;

[Message]
public sealed class UserIntroductionPutRequest
{
    [Field(18)] public string? introduction { get; set; }
}

[Message] public sealed class UserIntroductionPutResponse;

/// <summary>A text that the server checks for forbidden words.</summary>
[Message]
public sealed class NgWordRequest
{
    [Field(1)] public string? word { get; set; }
}

/// <summary>The id and password with which the account can be moved to another device.</summary>
[Message]
public sealed class UserInherit
{
    [Field(1)] public string? inheritId { get; set; }
    [Field(2)] public string? password { get; set; }
}

/// <summary>Moves an account to this device.</summary>
[Message]
public sealed class InheritRequest
{
    [Field(1)] public string? inheritId { get; set; }
    [Field(2)] public string? password { get; set; }
    [Field(3)] public string? deviceModel { get; set; }
    [Field(4)] public string? platform { get; set; }
    [Field(5)] public string? operatingSystem { get; set; }
    [Field(6)] public UserUdid? udid { get; set; }
}

/// <summary>The account found for an id and password.</summary>
[Message]
public sealed class InheritResponse
{
    [Field(1)] public ulong userId { get; set; }
    [Field(2)] public string? hash { get; set; }
    [Field(3)] public string? userName { get; set; }
    [Field(4)] public uint rank { get; set; }
}

[Message]
public sealed class UserUpdateInfo
{
    [Field(1)] public UserGamedata? userGamedata { get; set; }
    [Field(2)] public NewlyOpenedContent[]? newlyOpenedContents { get; set; }
}
