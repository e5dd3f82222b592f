/*
 * Names the screens and the layers they are shown in. A ScreenLayerData record ties one value of
 * each together, and MenuFrame builds one object per layer from the layer's name, so renaming a
 * layer renames its object too.
 */
namespace Lanelight.Frame;

/// <summary>Every screen and overlay of the menus. Its class is called ScreenLayer and this name.</summary>
public enum MenuScreenType
{
    /// <summary>
    /// Values are explicit and have gaps, such as 4, 8 to 11 and 42, so a new entry needs its own
    /// unused number.
    /// </summary>
    None = 0, Map = 1, Home = 2, Header = 3, MusicSelect = 5, GuestSelect = 6, UnitSelect = 7, Event = 12, Loading = 13,
    AreaReward = 14, MultiPlayMatching = 16, MultiPlayResult = 17, NetworkIndicator = 18, GachaTop = 19, GachaSpin = 20,
    GachaResult = 21, NoticeList = 22, NoticeDetail = 23, MultiPlayEntrance = 24, BandTop = 26,
    MultiPlayMusicSelect = 28, MultiPlayMusicShuffle = 29, MultiPlayDeckSelect = 30, MultiPlayStampSelect = 31,
    MultiPlayLiveLevelSelect = 32, Transmitting = 33, VisualDeckEditBack = 34, VisualDeckEditFront = 35,
    MultiPlayLoading = 36, WorldMap = 37, SituationDetail = 38, AreaShop = 39, StorySelect = 40, StoryLiveSelect = 41,
    SoloLiveDeckSelect = 43, StoryLiveLoading = 44, SoloLiveResult = 45, LiveReward = 46, SituationTraining = 47,
    StoryTypeSelect = 48, ProfileCharacterSelect = 49, CharacterProfile = 50, BandStoryTop = 51, MemberList = 52,
    Inventory = 53, SpecialTraining = 54, Exchange = 55, DeckEditSituationSelect = 56, Warehouse = 57, PresentList = 58,
    WaitingRoom = 59, LoginBonus = 60, MyProfile = 61, EventLoginBonus = 62, StoryEvent = 63, StoryEventReward = 64,
    StoryEventRanking = 65, StoryEventResultEventPoint = 66, DegreeSelect = 67, OthersProfile = 68, CostumeSelect = 69,
    ResultHeader = 70, ExchangeList = 71, EventBadgeExchange = 72, SkillPractice = 73,
}

/// <summary>The layers of the menus; each is an object of this name below "UI Root".</summary>
public enum DisplayLayerType
{
    /// <summary>
    /// The order here is not the drawing order: Layer_DialogTop comes last with value 8, yet
    /// MenuFrame.BackToFront puts it between Layer_Dialog and Layer_Loading. A new layer must be
    /// listed there as well to get its object.
    /// </summary>
    Layer_Map, Layer_UI, Layer_Event, Layer_Header, Layer_Dialog, Layer_Loading, Layer_TopMost, Layer_ScreenEffect, Layer_DialogTop,
}
