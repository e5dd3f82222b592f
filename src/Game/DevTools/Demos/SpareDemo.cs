/*
 * Opens dialogs and menu screens straight from a column of buttons, with made-up data where they
 * need some. Each button runs one action: it shows a dialog, announces rewards, or changes the
 * screen. The header is added on start, before any button can be pressed. The story live is the
 * one entry that needs preparation, as its song and deck are set before the screen changes.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Events;
using Lanelight.Play;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.DevTools;

/// <summary>A button for each dialog and screen that nothing in the demo world leads to. Two of the screens are empty.</summary>
public sealed class SpareDemo : Demo
{
    /// <summary>
    /// Song is used both as a reward and as the song of the story live, so it has to be an id in
    /// the music table.
    /// </summary>
    const uint Song = 24, Thing = 11;

    public static IEnumerable<SceneObject> Build() => new SpareDemo().Stage(Column(
        Opens("No boosts", () => Dialogs.Show<LiveBoostEmptyDialog>()),
        Opens("Too few stars", ShowLackOfStars),
        Opens("A thing and a song", ShowRewards),
        Opens("Member's profile", () => Show(MenuScreenType.CharacterProfile)),
        Opens("Story lives", () => Show(MenuScreenType.StoryLiveSelect)),
        Opens("Play a story live", StartStoryLive)).At(-500, 0));

    protected override void OnStart() => Screens.AddScreen(MenuScreenType.Header);

    /// <summary>
    /// The text is both the object's name and the caption on the button.
    /// </summary>
    static VaskUIButton Opens(string text, Action open) => Button(text, Look.Second, text, 280).Calls(open);

    /// <summary>The buttons stay in front, so they may be pressed again.</summary>
    static void Show(MenuScreenType screen)
    {
        if (!Screens.IsActiveScreen(screen))
            Screens.ChangeUIScreen(screen);
    }

    static void ShowLackOfStars()
    {
        // The dialog is shown first because Show returns the instance whose labels are filled.
        // Both figures are fixed texts and not read from the user's data.
        var dialog = Dialogs.Show<LiveBoostLackStarDialog>();
        (dialog.NeedStarLabel.Text, dialog.PossessionStarLabel.Text) = ("100", "60");
    }

    /// <summary>
    /// The resource types travel as strings, so nameof ties them to the enum members: renaming a
    /// member changes the text that is sent.
    /// </summary>
    static void ShowRewards() => UserGameDataUtility.NotifyCompleteRewards(new()
    {
        entries =
        [
            new() { resourceType = nameof(ResourceType.area_item), resourceId = Thing, quantity = 1 },
            new() { resourceType = nameof(ResourceType.music), resourceId = Song, quantity = 1 },
        ],
    });

    static void StartStoryLive()
    {
        // Single throws if no song, or more than one, has this id. The choice and the deck come
        // before the screen change so that they are in place when the loading screen opens.
        RhythmGameStartData.Instance.Choose(MasterMusicUtil.GetMusicDataList().Single(song => song.MusicId == Song), DifficultyType.easy);
        DeckUtility.SetupRhythmGameDeckUserSituation(null);
        Screens.ChangeUIScreen(MenuScreenType.StoryLiveLoading);
    }
}
