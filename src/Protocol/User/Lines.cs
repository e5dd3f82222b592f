namespace Lanelight.Protocol;

/// <summary>A line that characters may say to a player on a menu.</summary>
[Message]
public sealed class UserCommonsLook
{
    [Field(1)] public uint lookId { get; set; }
    [Field(2)] public string? lookCategory { get; set; }
}

[Message] public sealed class UserCommonsLookList : ArrayMessage<UserCommonsLook>;

/// <summary>Lines by their menu, a category of <see cref="MasterCommonsLook"/>.</summary>
[Message]
public sealed class UserCommonsLookMap : MapMessage<string, UserCommonsLookList>;

/// <summary>A line that a character may say to a player on the costume screen.</summary>
[Message]
public sealed class UserCharacterProfileLook
{
    [Field(1)] public uint characterId { get; set; }
    [Field(2)] public uint lookId { get; set; }
}

[Message] public sealed class UserCharacterProfileLookList : ArrayMessage<UserCharacterProfileLook>;

/// <summary>Lines by character.</summary>
[Message]
public sealed class UserCharacterProfileLookMap : MapMessage<uint, UserCharacterProfileLookList>;
