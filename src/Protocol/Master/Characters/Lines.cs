/*
 * Holds what characters say on menus and on the costume screen, as plain data tied to the speaker
 * by characterId. Only the menu kind has a category.
 */
namespace Lanelight.Protocol;

/// <summary>What a character says on a menu, with voice, motion and expression.</summary>
[Message]
public sealed class MasterCommonsLook
{
    /// <summary>
    /// Values for lookCategory. That property is a nullable string, so the type itself does not
    /// keep out other text or null.
    /// </summary>
    public const string CATEGORY_STORY_MENU = "story_menu";
    public const string CATEGORY_LIVE_MENU = "live_menu";
    public const string CATEGORY_BAND_MENU = "band_menu";
    public const string CATEGORY_LOGIN_BONUS = "login_bonus";
    public const string CATEGORY_MISSION = "mission";

    [Field(1)] public uint lookId { get; set; }
    [Field(2)] public string? lookCategory { get; set; }
    [Field(3)] public string? scenarioType { get; set; }
    [Field(4)] public uint characterId { get; set; }
    [Field(5)] public string? serif { get; set; }
    [Field(6)] public string? voice { get; set; }
    [Field(7)] public string? motion { get; set; }
    [Field(8)] public string? expression { get; set; }
}

[Message] public sealed class MasterCommonsLookList : ListMessage<MasterCommonsLook>;
[Message] public sealed class MasterCommonsLookMap : MapMessage<uint, MasterCommonsLook>;

/// <summary>What a character says on the costume screen.</summary>
[Message]
public sealed class MasterCharacterProfileLook
{
    /// <summary>
    /// With no category here, the same-named fields that follow are numbered one lower than in
    /// MasterCommonsLook: serif is 4 here and 5 there. Attributes copied from one class to the
    /// other would therefore carry the wrong numbers.
    /// </summary>
    [Field(1)] public uint characterProfileLookId { get; set; }
    [Field(2)] public string? scenarioType { get; set; }
    [Field(3)] public uint characterId { get; set; }
    [Field(4)] public string? serif { get; set; }
    [Field(5)] public string? voice { get; set; }
    [Field(6)] public string? motion { get; set; }
    [Field(7)] public string? expression { get; set; }
}

[Message] public sealed class MasterCharacterProfileLookList : ArrayMessage<MasterCharacterProfileLook>;
[Message] public sealed class MasterCharacterProfileLookMap : MapMessage<uint, MasterCharacterProfileLook>;
