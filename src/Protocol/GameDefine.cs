namespace Lanelight.Protocol;

/// <summary>
/// Kinds and fixed numbers that the whole game shares. The names of the values are texts of the protocol:
/// messages carry them, most in small letters.
/// </summary>
public static class GameDefine
{
    public enum PracticeTicketType { practice, skill_practice }

    public enum StampType { standard, rare }

    /// <summary>The state of a feature that can be closed.</summary>
    public enum AppStatus { beta, maintenance }

    /// <summary>How far a player got with a chart.</summary>
    public enum ClearStatus { not_cleared, cleared, full_combo }

    public enum SituationParameter { Visual, Performance, Technique }

    public enum UserEpisodeStatus { unread, already_read }

    public enum LiveClearStatus { failure, success, great_success }

    public enum ResourceType
    {
        none,
        coin,
        star,
        paid_star,
        item,
        area_item,
        situation,
        music,
        practice_ticket,
        rank_exp,
        band_exp,
        live_boost,
        gacha_ticket,
        degree,
        stamp,
        costume,
        event_item,
    }

    public enum Rarity { None, Star1, Star2, Star3, Star4, Star5 }

    /// <summary>The bands by their ids.</summary>
    public enum BandIdName { None, Corvanta, Ebbenhall, Tamberlux, Solvinette, Nightvane }

    public enum EpisodeType { None, Standard, Memorial }

    public enum LiveClearRank { S, A, B, C, D }

    public enum DeckMemberType { Invalid, Leader, Member1, Member2, Member3, Member4 }

    public const int PERSONAL_SCORE_MAX_DIGIT = 7;
    public const int TOTAL_SCORE_MAX_DIGIT = 8;
    public const int JUDGE_MAX_DIGIT = 4;

    /// <summary>The price of three live boosts, in stars.</summary>
    public const int LIVE_BOOST_RECOVER_3_COST = 50;
    public const int LIVE_BOOST_RECOVER_10_COST = 100;
    public const int CONTINUE_STAR = 50;

    /// <summary>The rank at which the player is asked for a review.</summary>
    public const uint REVIEW_DIALOG_RANK = 5;
    public const uint BAND_MEMBER_COUNT = 5;

    /// <summary>Megabytes that must stay free beside a download.</summary>
    public const uint STORAGE_LACK_MB_WITH_DL_DATA = 50;
    /// <summary>With less, the title screen warns instead of starting the game.</summary>
    public const uint STORAGE_FEW_MB_FOR_ALERT_PLAY_GAME = 100;

    public const float SETTING_DEFAULT_VALUE_HI_SPEED = 5;
    public const int SETTING_DEFAULT_VALUE_NOTE_SIZE = 100;
    public const int SETTING_DEFAULT_VALUE_JUDGEMENT = 0;
    public const float SETTING_DEFAULT_VALUE_SE_VOLUME = 0.7f;
    public const float SETTING_DEFAULT_VALUE_BGM_VOLUME = 0.7f;
    public const float SETTING_DEFAULT_VALUE_VOICE_VOLUME = 0.7f;

    public const int DeckMemberMaxCount = 5;
    public const int DeckCount = 10;

    public const long MUSIC_SELECT_LIMITED_TIME = 20;
    public const long DIFFICULTY_SELECT_LIMITED_TIME = 30;
    public const int PRIVATE_ROOM_PASSWORD_DIGIT = 5;

    public const string ACHIEVE_KEY_TUTORIAL = "tutorial";
    public const string ACHIEVE_KEY_RANK_3 = "rank3";
    public const string ACHIEVE_KEY_RANK_5 = "rank5";
    public const string ACHIEVE_KEY_RANK_10 = "rank10";
    public const string ACHIEVE_KEY_RANK_15 = "rank15";
    public const string ACHIEVE_KEY_RANK_20 = "rank20";
    public const string ACHIEVE_KEY_RANK_25 = "rank25";
    public const string ACHIEVE_KEY_RANK_30 = "rank30";

    /// <summary>How many characters the name of a deck may have.</summary>
    public const int DECK_NAME_LENGTH = 8;
    public const int ROOM_NAME_LENGTH = 10;
    public const int USER_NAME_LENGTH = 10;
    public const int USER_INTRODUCTION_LENGTH = 20;
}
