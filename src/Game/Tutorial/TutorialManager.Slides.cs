using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Tutorial;

/// <summary>The features that explain themselves once, at the first visit after the tutorial.</summary>
public enum SeparateTutorialSlideType
{
    None, MultiLive, BandStory, SituationDetail, SpecialTraining, AreaItemShopEnter, AreaItemShopPurchase, MusicShop, Practice,
    Exchange, Costume, SkillPractice,
}

partial class TutorialManager
{
    public const string TUTORIAL_SLIDE_TUTORIAL_A1 = "tutorial_A1";
    public const string TUTORIAL_SLIDE_TUTORIAL_B1 = "tutorial_B1";
    public const string TUTORIAL_SLIDE_TUTORIAL_B2 = "tutorial_B2";
    public const string TUTORIAL_SLIDE_TUTORIAL_B3 = "tutorial_B3";
    public const string TUTORIAL_SLIDE_TUTORIAL_B4 = "tutorial_B4";
    public const string TUTORIAL_SLIDE_TUTORIAL_C1 = "tutorial_C1";
    public const string TUTORIAL_SLIDE_TUTORIAL_C2 = "tutorial_C2";
    public const string TUTORIAL_SLIDE_TUTORIAL_D1 = "tutorial_D1";
    public const string TUTORIAL_SLIDE_TUTORIAL_D2 = "tutorial_D2";
    public const string TUTORIAL_SLIDE_TUTORIAL_E1 = "tutorial_E1";
    public const string TUTORIAL_SLIDE_TUTORIAL_E2 = "tutorial_E2";
    public const string TUTORIAL_SLIDE_TUTORIAL_E3 = "tutorial_E3";
    public const string TUTORIAL_SLIDE_TUTORIAL_MULTI_PLAY1 = "tutorial_multi_play1";
    public const string TUTORIAL_SLIDE_TUTORIAL_MULTI_PLAY2 = "tutorial_multi_play2";
    public const string TUTORIAL_SLIDE_TUTORIAL_BAND_STORY1 = "tutorial_band_story1";
    public const string TUTORIAL_SLIDE_TUTORIAL_BAND_STORY2 = "tutorial_band_story2";
    public const string TUTORIAL_SLIDE_TUTORIAL_BAND_STORY3 = "tutorial_band_story3";
    public const string TUTORIAL_SLIDE_TUTORIAL_SITUATION_DETAIL1 = "tutorial_situation_detail1";
    public const string TUTORIAL_SLIDE_TUTORIAL_TRAINING1 = "tutorial_training1";
    public const string TUTORIAL_SLIDE_TUTORIAL_TRAINING2 = "tutorial_training2";
    public const string TUTORIAL_SLIDE_TUTORIAL_AREAITEM_ENTER1 = "tutorial_shop1";
    public const string TUTORIAL_SLIDE_TUTORIAL_AREAITEM_ENTER2 = "tutorial_shop2";
    public const string TUTORIAL_SLIDE_TUTORIAL_AREAITEM_PURCHASE1 = "tutorial_shop3";
    public const string TUTORIAL_SLIDE_TUTORIAL_MUSIC_SHOP1 = "tutorial_shop_music1";
    public const string TUTORIAL_SLIDE_TUTORIAL_MUSIC_SHOP2 = "tutorial_shop_music2";
    public const string TUTORIAL_SLIDE_TUTORIAL_PRACTICE1 = "tutorial_practice1";
    public const string TUTORIAL_SLIDE_TUTORIAL_EXCHANGE1 = "tutorial_exchange1";
    public const string TUTORIAL_SLIDE_TUTORIAL_EXCHANGE2 = "tutorial_exchange2";
    public const string TUTORIAL_SLIDE_TUTORIAL_COSTUME1 = "tutorial_costume";
    public const string TUTORIAL_SLIDE_TUTORIAL_SKILL_PRACTICE1 = "tutorial_skill_practice1";
    public const string TUTORIAL_SLIDE_TUTORIAL_SKILL_PRACTICE2 = "tutorial_skill_practice2";

    static readonly Dictionary<SeparateTutorialSlideType, Feature> Features = new()
    {
        [SeparateTutorialSlideType.MultiLive] = new("tutorial_slideTitle_multiPlay",
            [TUTORIAL_SLIDE_TUTORIAL_MULTI_PLAY1, TUTORIAL_SLIDE_TUTORIAL_MULTI_PLAY2],
            seen => seen.isTutorialLiveTopDone, seen => seen.isTutorialLiveTopDone = true),
        [SeparateTutorialSlideType.BandStory] = new("tutorial_slideTitle_bandStory",
            [TUTORIAL_SLIDE_TUTORIAL_BAND_STORY1, TUTORIAL_SLIDE_TUTORIAL_BAND_STORY2, TUTORIAL_SLIDE_TUTORIAL_BAND_STORY3],
            seen => seen.isTutorialBandStoryTopDone, seen => seen.isTutorialBandStoryTopDone = true),
        [SeparateTutorialSlideType.SituationDetail] = new("tutorial_slideTitle_situationDetail",
            [TUTORIAL_SLIDE_TUTORIAL_SITUATION_DETAIL1],
            seen => seen.isTutorialSituationDetailDone, seen => seen.isTutorialSituationDetailDone = true),
        [SeparateTutorialSlideType.SpecialTraining] = new("tutorial_slideTitle_training",
            [TUTORIAL_SLIDE_TUTORIAL_TRAINING1, TUTORIAL_SLIDE_TUTORIAL_TRAINING2],
            seen => seen.isTutorialTrainingListDone, seen => seen.isTutorialTrainingListDone = true),
        [SeparateTutorialSlideType.AreaItemShopEnter] = new("tutorial_slideTitle_areaItemEnter",
            [TUTORIAL_SLIDE_TUTORIAL_AREAITEM_ENTER1, TUTORIAL_SLIDE_TUTORIAL_AREAITEM_ENTER2],
            seen => seen.isTutorialAreaItemShopEnterDone, seen => seen.isTutorialAreaItemShopEnterDone = true),
        [SeparateTutorialSlideType.AreaItemShopPurchase] = new("tutorial_slideTitle_areaItemPurchase",
            [TUTORIAL_SLIDE_TUTORIAL_AREAITEM_PURCHASE1],
            seen => seen.isTutorialAreaItemShopPurchaseDone, seen => seen.isTutorialAreaItemShopPurchaseDone = true),
        [SeparateTutorialSlideType.MusicShop] = new("tutorial_slideTitle_musicShop",
            [TUTORIAL_SLIDE_TUTORIAL_MUSIC_SHOP1, TUTORIAL_SLIDE_TUTORIAL_MUSIC_SHOP2],
            seen => seen.isTutorialMusicShopDone, seen => seen.isTutorialMusicShopDone = true),
        [SeparateTutorialSlideType.Practice] = new("tutorial_slideTitle_practice",
            [TUTORIAL_SLIDE_TUTORIAL_PRACTICE1],
            seen => seen.isTutorialPracticeDone, seen => seen.isTutorialPracticeDone = true),
        [SeparateTutorialSlideType.Exchange] = new("tutorial_slideTitle_Exchange",
            [TUTORIAL_SLIDE_TUTORIAL_EXCHANGE1, TUTORIAL_SLIDE_TUTORIAL_EXCHANGE2],
            seen => seen.isTutorialExchangeDone, seen => seen.isTutorialExchangeDone = true),
        [SeparateTutorialSlideType.Costume] = new("tutorial_slideTitle_Costume",
            [TUTORIAL_SLIDE_TUTORIAL_COSTUME1],
            seen => seen.isTutorialCostume, seen => seen.isTutorialCostume = true),
        [SeparateTutorialSlideType.SkillPractice] = new("tutorial_slideTitle_skillPractice",
            [TUTORIAL_SLIDE_TUTORIAL_SKILL_PRACTICE1, TUTORIAL_SLIDE_TUTORIAL_SKILL_PRACTICE2],
            seen => seen.isTutorialSkillPractice, seen => seen.isTutorialSkillPractice = true),
    };

    /// <summary>Shows a feature's slides, unless the tutorial is still running or this device has shown them before.</summary>
    public void ShowSeparateTutorialSlide(SeparateTutorialSlideType slideType)
    {
        if (!IsComplete || !Features.TryGetValue(slideType, out var feature))
            return;
        var seen = PersistentDataUtility.LoadTutorialCacheData() ?? new();
        if (feature.WasShown(seen))
            return;
        TutorialUtility.ShowSlides(feature.TitleKey, null, feature.Pages);
        feature.MarkShown(seen);
        PersistentDataUtility.SaveTutorialCacheData(seen);
    }

    sealed record Feature(string TitleKey, string[] Pages,
        Func<TutorialCacheProtoData, bool> WasShown, Action<TutorialCacheProtoData> MarkShown);
}
