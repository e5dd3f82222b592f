/*
 * Carries a player's tables from the server to the game inside the answers of calls. Call.Save
 * returns one filled with the caller's changes, and Api.Run hands it to any answer that is
 * IUpdatesResources. When a call is repeated, Api.Repeat decodes the first answer and lets
 * Player.Renew bring the tables in it up to date. A call without a caller gets an instance in
 * which every property is null.
 */
namespace Lanelight.Protocol;

/// <summary>Asks for a player's data. Nothing of it travels: the call has no body.</summary>
public sealed class SuiteUserGetRequest
{
    public ulong userId { get; set; }
}

/// <summary>A player's tables. Answers carry only those that changed, each whole.</summary>
[Message]
public sealed class SuiteUserGetResponse
{
    /// <summary>
    /// Null, here and below, means that the answer doesn't bring the table, not that the player
    /// owns nothing of it, so a reader has to keep what it already holds.
    /// </summary>
    [Field(1)] public UserGetResponse? user { get; set; }
    [Field(2)] public UserCharacterMap? userCharacterMap { get; set; }
    [Field(3)] public UserSituationMap? userSituationMap { get; set; }
    [Field(4)] public UserDeckMap? userDeckMap { get; set; }
    [Field(5)] public UserMainStoryList? userMainStoryList { get; set; }
    [Field(6)] public UserPracticeTicketList? userPracticeTicketList { get; set; }
    [Field(7)] public UserBondsList? userBondsList { get; set; }
    [Field(8)] public UserBandRankMap? userBandRankMap { get; set; }
    /// <summary>
    /// The five band lists share one type, so swapping two field numbers would still compile and
    /// decode, but put one band's chapters under another's name.
    /// </summary>
    [Field(9)] public UserBandStoryList? userCorvantaStoryList { get; set; }
    [Field(10)] public UserBandStoryList? userEbbenhallStoryList { get; set; }
    /// <summary>Band 4: the bands' stories don't follow the order of their ids.</summary>
    [Field(11)] public UserBandStoryList? userSolvinetteStoryList { get; set; }
    /// <summary>Band 3.</summary>
    [Field(12)] public UserBandStoryList? userTamberluxStoryList { get; set; }
    [Field(13)] public UserBandStoryList? userNightvaneStoryList { get; set; }
    [Field(14)] public UserItemList? userItemList { get; set; }
    [Field(15)] public UserCommonsLookMap? userCommonsLookMap { get; set; }
    [Field(16)] public UserEpisodeMap? userEpisodeMap { get; set; }
    [Field(17)] public UserAppendParameterMap? userAppendParameterMap { get; set; }
    [Field(18)] public UserMusicInventoryList? userMusicInventoryList { get; set; }
    [Field(19)] public UserCostumeMap? userCostumeMap { get; set; }
    /// <summary>
    /// One entry for each chart: a song with scores at two difficulties has two, so musicId needs
    /// musicDifficulty beside it to find one.
    /// </summary>
    [Field(20)] public UserMusicScoreList? userMusicScoreList { get; set; }
    [Field(21)] public UserAfterLiveTalkListMap? userAfterLiveTalkListMap { get; set; }
    [Field(22)] public UserAreaItemMap? userAreaItemMap { get; set; }
    [Field(23)] public UserResourceCount? userResourceCount { get; set; }
    [Field(24)] public UserLiveBoost? userLiveBoost { get; set; }
    [Field(25)] public UserExchangesList? userExchangesList { get; set; }
    [Field(26)] public UserGachaTicketList? userGachaTicketList { get; set; }
    [Field(27)] public UserGachaStatusMap? userGachaStatusMap { get; set; }
    [Field(28)] public UserMusicAchievementList? userMusicAchievementList { get; set; }
    [Field(29)] public UserAreaStatusMap? userAreaStatusMap { get; set; }
    [Field(30)] public UserLoginBonusMap? userLoginBonusMap { get; set; }
    /// <summary>
    /// The numbers skip 31, so from here on a field's number is one more than its position in the
    /// class.
    /// </summary>
    [Field(32)] public UserHomeBannerList? userHomeBannerList { get; set; }
    [Field(33)] public UserStampMap? userStampMap { get; set; }
    [Field(34)] public UserDegreeMap? userDegreeMap { get; set; }
    [Field(35)] public UserBadPenalty? userBadPenalty { get; set; }
    [Field(36)] public UserCharacterProfileLookMap? userCharacterProfileLookMap { get; set; }
    [Field(37)] public UserEventExchangesList? userEventExchangesList { get; set; }
    [Field(38)] public UserEventItemList? userEventItemList { get; set; }
}
