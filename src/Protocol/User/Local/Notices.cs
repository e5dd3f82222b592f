/*
 * Remembers on the device which explanations and gachas a player has already seen; a new record
 * starts with each flag false and no gacha list, which reads as nothing seen.
 */
namespace Lanelight.Protocol;

/// <summary>Which explanations a player has seen.</summary>
[Message]
public sealed class TutorialCacheProtoData
{
    /// <summary>Lives with others.</summary>
    [Field(1)] public bool isTutorialLiveTopDone { get; set; }
    /// <summary>Special training.</summary>
    [Field(2)] public bool isTutorialTrainingListDone { get; set; }
    [Field(3)] public bool isTutorialBandStoryTopDone { get; set; }
    [Field(4)] public bool isTutorialSituationDetailDone { get; set; }
    [Field(5)] public bool isTutorialAreaItemShopEnterDone { get; set; }
    [Field(6)] public bool isTutorialAreaItemShopPurchaseDone { get; set; }
    [Field(7)] public bool isTutorialMusicShopDone { get; set; }
    [Field(8)] public bool isTutorialPracticeDone { get; set; }
    [Field(9)] public bool isTutorialExchangeDone { get; set; }
    [Field(10)] public bool isTutorialCostume { get; set; }
    [Field(11)] public bool isTutorialSkillPractice { get; set; }
    /// <summary>
    /// The number jumps from 11 to 24, so it can't be told from the property's place here.
    /// </summary>
    [Field(24)] public bool isFirstAreaLoaded { get; set; }
}

/// <summary>The gachas that a player has seen, the oldest first.</summary>
[Message]
public sealed class GameNoticeData
{
    /// <summary>
    /// Null until a list is assigned, so check before reading; add new ids at the end to keep the
    /// oldest first.
    /// </summary>
    [Field(2)] public List<uint>? checkedGachaIds { get; set; }
}
