using Lanelight.Content;

namespace Lanelight.Story;

/// <summary>What the story menus have in common: their music and the way home.</summary>
static class StoryScreens
{
    public const float MusicFade = 0.25f;

    static ScreenManager Screens => ScreenManager.Instance;

    public static void GoHome(bool waitsForExit, bool isForward) => Screens.ChangeUIScreen(MenuScreenType.Home, waitsForExit, isForward);

    public static void PlayMenuMusic() => SoundManager.Instance.PlayBGMNoRewind("map", MusicFade, 0);
}
