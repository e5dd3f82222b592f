/*
 * Holds fixed routes through the game and deals them out in shuffled rounds. Rounds is a lazy
 * iterator without an end, so its caller has to stop it, as Tour.Run does with TakeWhile.
 * Tour.Follow then splits each errand into targets and taps its way along them.
 */
namespace Lanelight.Drive;

/// <summary>The ways from home to every part of the game, each as the targets that are tapped on it.</summary>
static class Errands
{
    /// <summary>
    /// A space parts two targets, so none may contain one: "Home/Live FreeLive" is a tap on
    /// Home/Live, then one on FreeLive. Tour.Follow taps the first touchable target after the last
    /// it reached, so one that can't be touched may be passed over.
    /// </summary>
    static readonly string[] All =
    [
        "Home/Live FreeLive",
        "Home/Live FreeLive MusicSelectCell MusicSelect/Start SoloLiveDeckSelect/Start ScreenLayerSoloLiveResult/Next",
        "Home/Live MultiLive LevelSelect/Search MultiPlayMusicSelect/Decide MultiPlayDeckSelect/Ready OnceMore",
        "Home/Live MultiLive LevelSelect/Search MultiPlayMusicSelect/CurrentCell",
        "Home/Live MultiLive LevelSelect/Private PrivateRoomTopDialog/Create PrivateRoomCreateDialog/OkButton",
        "Home/Live MultiPlayEntrance/CommonBannerContent StoryEvent/Rewards",
        "Home/Live MultiPlayEntrance/CommonBannerContent Standing/Ranking Tabs/Tab1 Top/cell/Info",
        "Home/Gacha GachaCell GachaSpinButton GachaConfirmDialog/OkButton",
        "Home/Stories MainStory Read WithoutVoice",
        "Home/Stories BandStory BandSelectorCell Ok Read StoryConfirmDialog/VaskUIButton",
        "Home/Band Ways/DeckEdit RecommendButton",
        "Home/Band Ways/DeckEdit Members/CardThumbnail DeckEditInventoryController/CardThumbnail DecideButton",
        "Home/Band Ways/MemberList CardThumbnail Episodes/Standard",
        "Home/Band Ways/MemberList WaitingRoomButton CardThumbnail ExchangeButton",
        "Home/Band Ways/Costume",
        "Home/Band Ways/Training CardThumbnail AutoButton",
        "Home/Band Ways/SkillPractice CardThumbnail Tab1 Tickets/Plus DecideButton",
        "Home/Band Ways/SpecialTraining",
        "Home/Band Ways/Exchange ExchangeListCell",
        "Home/World WorldMapArea MapObjectCharacter/Collider",
        "Home/World WorldMapArea MapObjectIconShop Buy",
        "Home/Warehouse",
        "Home/Presents",
        "Home/Goals",
        "Header/StaminaView",
        "Header/Menu MenuListDialog/Entries/VaskUIButton",
    ];

    /// <summary>All errands, again and again, in a new order each round.</summary>
    public static IEnumerable<(string Errand, int Round)> Rounds(Random random)
    {
        // Shuffle works in place, so a copy keeps the shared array as it is.
        var errands = All.ToArray();
        for (var round = 0; ; round++)
        {
            // Each errand comes once a round, but the last of one round may also open the next.
            random.Shuffle(errands);
            foreach (var errand in errands)
                yield return (errand, round);
        }
    }
}
