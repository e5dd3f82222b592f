/*
 * Carries the game's shared tables in one response, each a member under its own wire number.
 * Writer and reader agree by these numbers alone, so members may change places in the class, while
 * a changed number breaks the exchange. Tables of a map type are looked up through MapMessage.Get,
 * which copes with a table that has no rows; a table that didn't arrive leaves the member itself
 * null, and callers must check that first. The request is a plain object beside it, which only
 * holds two versions for the code that makes the call.
 */
namespace Lanelight.Protocol;

/// <summary>Asks for the master data. Nothing of it travels: the call has no body.</summary>
public sealed class SuiteMasterGetRequest
{
    /// <summary>
    /// The class isn't marked as a message and neither string has a number, so no writing routine
    /// puts them on the wire. Code that needs them has to read them from this object.
    /// </summary>
    public string? appVersion { get; set; }
    public string? dataVersion { get; set; }
}

/// <summary>All tables of the game that are the same for every player.</summary>
[Message]
public sealed class SuiteMasterGetResponse
{
    /// <summary>
    /// A table travels as a length-delimited value, so its tag is the number times 8 plus 2: 10
    /// here, 122 for number 15. From number 16 on the tag is 130 or more and takes a second byte.
    /// </summary>
    [Field(1)] public MasterMusicListGetResponse? masterMusicList { get; set; }
    [Field(2)] public MasterMusicDifficultyListGetResponse? masterMusicDifficultyList { get; set; }
    [Field(3)] public MasterCharacterInfoMap? masterCharacterInfoMap { get; set; }
    [Field(4)] public MasterCharacterSituationMap? masterCharacterSituationMap { get; set; }
    [Field(5)] public MasterBandExpTableMap? masterBandExpTableMap { get; set; }
    [Field(6)] public MasterLeaderSkillMap? masterLeaderSkillMap { get; set; }
    [Field(7)] public MasterGachaMap? masterGachaMap { get; set; }
    [Field(8)] public MasterSituationSkillMap? masterSituationSkillMap { get; set; }
    [Field(9)] public MasterAreaItemMap? masterAreaItemMap { get; set; }
    [Field(10)] public MasterBondsMap? masterBondsMap { get; set; }
    [Field(11)] public MasterBondsEffectMap? masterBondsEffectMap { get; set; }
    [Field(12)] public MasterShopMap? masterShopMap { get; set; }
    [Field(13)] public MasterShoplistMap? masterShopListMap { get; set; }
    [Field(14)] public MasterActionSetMap? masterActionSetMap { get; set; }
    [Field(15)] public MasterAreaMap? masterAreaMap { get; set; }
    [Field(16)] public MasterBandMap? masterBandMap { get; set; }
    [Field(17)] public MasterPlayerExpTableMap? masterPlayerExpTableMap { get; set; }
    /// <summary>
    /// Number 18 has no member. A reader that meets it passes over the value by its wire type, as
    /// with the other gaps, whereas a known number with another wire type fails the whole message.
    /// </summary>
    [Field(19)] public MasterPracticeTicketMap? masterPracticeTicketMap { get; set; }
    [Field(20)] public MasterSituationExpTableMap? masterSituationExpTableMap { get; set; }
    /// <summary>
    /// Walking the map gives the chapters as they came, which need not be the order of seq; code
    /// that unlocks one chapter after another should go by seq.
    /// </summary>
    [Field(21)] public MasterMainStoryMap? masterMainStoryMap { get; set; }
    /// <summary>
    /// This and the next four tables share one type, so only the number tells the bands apart. Two
    /// swapped numbers would still decode without an error and give a band the chapters of another;
    /// the bandId in each row shows whose chapter it is.
    /// </summary>
    [Field(22)] public MasterBandStoryMap? masterCorvantaStoryMap { get; set; }
    [Field(23)] public MasterBandStoryMap? masterEbbenhallStoryMap { get; set; }
    /// <summary>Band 4: the bands' stories don't follow the order of their ids.</summary>
    [Field(24)] public MasterBandStoryMap? masterSolvinetteStoryMap { get; set; }
    /// <summary>Band 3.</summary>
    [Field(25)] public MasterBandStoryMap? masterTamberluxStoryMap { get; set; }
    [Field(26)] public MasterBandStoryMap? masterNightvaneStoryMap { get; set; }
    [Field(27)] public MasterItemMap? masterItemMap { get; set; }
    [Field(28)] public MasterMultiLiveDifficultyMap? masterMultiLiveDifficultyMap { get; set; }
    [Field(29)] public MasterCommonsLookMap? masterCommonsLookMap { get; set; }
    [Field(30)] public MasterMusicShopMap? masterMusicShopMap { get; set; }
    [Field(31)] public MasterCostumeMap? masterCostumeMap { get; set; }
    [Field(32)] public MasterAfterLiveTalkMap? masterAfterLiveTalkMap { get; set; }
    [Field(33)] public MasterAreaItemSpawnMap? masterAreaItemSpawnMap { get; set; }
    [Field(34)] public ServerSystem? system { get; set; }
    [Field(35)] public MasterCharacterRarityMap? masterCharacterRarityMap { get; set; }
    [Field(36)] public MasterExchangesMap? masterExchangesMap { get; set; }
    [Field(37)] public MasterGachaTicketMap? masterGachaTicketMap { get; set; }
    [Field(41)] public MasterLoginBonusMap? masterLoginBonusMap { get; set; }
    /// <summary>
    /// An array without keys: a cartoon is picked by position or found by searching for its id, as
    /// there is no Get here.
    /// </summary>
    [Field(42)] public MasterSingleFrameCartoonList? masterSingleFrameCartoonList { get; set; }
    [Field(43)] public MasterHomeBannerList? masterHomeBannerList { get; set; }
    [Field(45)] public Constants? constants { get; set; }
    [Field(46)] public MasterStampMap? masterStampMap { get; set; }
    [Field(47)] public MasterDegreeMap? masterDegreeMap { get; set; }
    [Field(48)] public MasterCharacterProfileLookMap? masterCharacterProfileLookMap { get; set; }
    [Field(49)] public MasterWeeklyMultiLiveDifficultyMap? masterWeeklyMultiLiveDifficultyMap { get; set; }
    [Field(50)] public MasterCommonConfigMap? masterCommonConfigMap { get; set; }
    [Field(51)] public MasterSituationSkillEffectList? masterSituationSkillEffectList { get; set; }
    [Field(52)] public MasterSituationSkillExpTableList? masterSituationSkillExpTableList { get; set; }
    /// <summary>
    /// Has the same type as masterEventMapForExchanges, so the compiler won't notice when one is
    /// used for the other.
    /// </summary>
    [Field(101)] public MasterEventMap? masterEventMap { get; set; }
    [Field(102)] public MasterEventConfigMap? masterEventConfigMap { get; set; }
    [Field(201)] public MasterStoryEventMap? masterStoryEventMap { get; set; }
    [Field(202)] public MasterStoryEventLiveBoostMap? masterStoryEventLiveBoostMap { get; set; }
    [Field(203)] public MasterEventExchangesList? masterEventExchangesList { get; set; }
    [Field(204)] public MasterEventItemMap? masterEventItemMap { get; set; }
    /// <summary>The events whose badge exchange can be visited, also after they closed.</summary>
    [Field(205)] public MasterEventMap? masterEventMapForExchanges { get; set; }
}
