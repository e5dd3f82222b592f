namespace Lanelight.Protocol;

/// <summary>The properties of a co-op room. Ids are decimal text, enumerations their number.</summary>
public static class RoomKeys
{
    public const string KEY_STATUS = "status";
    public const string KEY_COMMENT = "comment";

    /// <summary>The number by which a private room is found; players show it around, it is no secret.</summary>
    public const string KEY_PASSWORD = "password";
    public const string KEY_MATCHING_MODE = "matchingMode";
    public const string KEY_OWNER_NAME = "ownerName";

    /// <summary>The party table.</summary>
    public const string KEY_MEMBER_INFO_JSON = "partyInfo";
    public const string KEY_ROOM_TYPE = "roomType";
    public const string KEY_LIVE_DIFFICULTY_ID = "liveDifficultyId";

    /// <summary>How many lives the room has begun, as a number.</summary>
    public const string KEY_LIVE_SEQUENCE_COUNT = "liveSequenceCount";
    public const string KEY_ROOM_NAME = "roomName";

    /// <summary>A map from user id to name, of those who were there when matching ended.</summary>
    public const string KEY_MATCHING_USER_MAP = "matchingUserId";
    public const string KEY_ROOM_ID = "roomId";
    public const string KEY_LIVE_DIFFICULTY_TYPE = "liveDifficultyType";
    public const string KEY_CLIENT_VERSION = "clientVersion";

    /// <summary>The song that was drawn, and whose choice it was; empty or absent before the draw.</summary>
    public const string KEY_THEME_MUSIC_ID = "themeMusicId", KEY_THEME_SELECTED_USER_ID = "themeSelectedUserId";
    public const string KEY_INGAME_RESULT_JSON = "inGameResult";
    public const string KEY_ENABLE_QUICK_MATCH = "enableQuickMatch";
}

/// <summary>The properties of a member of a co-op room. Ids and the rank are decimal text.</summary>
public static class PlayerKeys
{
    /// <summary>The word of <see cref="MultiPlayState"/>.</summary>
    public const string KEY_MULTI_PLAY_STATE = "multiPlayState";
    public const string KEY_USER_ID = "userId";
    public const string KEY_USER_NAME = "userName";
    public const string KEY_LEADER_SITUATION_ID = "leaderSituationId";
    public const string KEY_USER_RANK = "rank";

    /// <summary>A <see cref="StartRoomPlayerParty"/> as JSON.</summary>
    public const string KEY_MY_PARTY_INFO_JSON = "myPartyInfo";

    /// <summary>From 0 for easy to 3 for expert.</summary>
    public const string KEY_MUSIC_DIFFICULTY = "musicDifficulty";
    public const string KEY_SITUATION_SKILL_ID = "situationSkillId";
    public const string KEY_BONDS_EFFECT_SKILL_EFFECT_RATE_VALUE = "bondsEffectSkillEffectRateValue";
    public const string KEY_MUSIC_RANDOM_SELECT = "musicRandomSelect";
    public const string KEY_RHYTHM_GAME_SCORE = "rhythmGameScore";
    public const string KEY_DEGREE_ID = "degreeId";
    public const string KEY_LEADER_SD_RESOURCE_NAME = "sdResourceName";
    public const string KEY_SITUATION_SKILL_LEVEL = "situationSkillLevel";
    public const string KEY_SELECTED_MUSIC_ID = "selectedMusicId";
}

/// <summary>Where co-op rooms are listed. A public lobby's name goes on with the room's level and the game's version.</summary>
public static class LobbyNames
{
    public const string PRIVATE_ROOM_LOBBY_NAME = "private", PUBLIC_ROOM_LOBBY_NAME = "public";
}

/// <summary>How a member's leader card is drawn.</summary>
/// <param name="lslv">Its level, in decimal digits.</param>
/// <param name="lsts">Its training status.</param>
/// <param name="lis">Which of its pictures is shown.</param>
public sealed record StartRoomPlayerParty(string lslv, string lsts, string lis)
{
    public static StartRoomPlayerParty Of(UserSituation leader) => new($"{leader.level}", leader.trainingStatus ?? "", leader.illust ?? "");
}
