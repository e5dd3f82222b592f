using Lanelight.Content;

namespace Lanelight.Story;

/// <summary>What the story menus have in common: their music and the way home.</summary>
static class StoryScreens
{
    public const float MusicFade = 0.25f;

    static ScreenManager Screens => ScreenManager.Instance;

    public static ScreenLayerData Record(MenuScreenType type, Func<SceneObject> template, string titleKey) =>
        new(type, DisplayLayerType.Layer_UI, template)
        {
            StartAnimationType = ScreenInAnimType.AlphaIn,
            ExitAnimationType = ScreenOutAnimType.AlphaOut,
            DisplayHeader = HeaderDisplay.Show,
            DisplayHeaderBackButton = HeaderBackButtonDisplay.Show,
            DisplayHeaderScreenName = HeaderScreenNameDisplay.Show,
            ScreenName = titleKey,
        };

    public static void GoHome(bool waitsForExit, bool isForward) => Screens.ChangeUIScreen(MenuScreenType.Home, waitsForExit, isForward);

    public static void PlayMenuMusic() => SoundManager.Instance.PlayBGMNoRewind("map", MusicFade, 0);
}
