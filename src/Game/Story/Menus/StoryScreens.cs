using Lanelight.Content;

namespace Lanelight.Story;

/// <summary>What the story menus have in common: their record, and the ways into a scene and back home.</summary>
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

    /// <summary>Plays a scene and comes back to the current screen. Without a voice bundle it plays silently.</summary>
    public static void Play(string scenarioBundle, string scenarioId, string voiceBundle, Action? onExiting, Action? onExited)
    {
        Screens.PushUIScreen(MenuScreenType.Event, isWaitExitAnimation: false);
        Screens.GetLayerComponent<ScreenLayerEvent>(MenuScreenType.Event)!
            .SetScenario(scenarioBundle, scenarioId, voiceBundle, onExiting, onExited);
    }

    /// <summary>The song list stands in while the game has no home screen.</summary>
    public static void GoHome(bool waitsForExit, bool isForward)
    {
        var hasHome = Screens.RegisterScreen.Any(screen => screen.ScreenType == MenuScreenType.Home);
        Screens.ChangeUIScreen(hasHome ? MenuScreenType.Home : MenuScreenType.MusicSelect, waitsForExit, isForward);
    }

    public static void PlayMenuMusic() => SoundManager.Instance.PlayBGMNoRewind("map", MusicFade, 0);

    public static void RefreshHeader()
    {
        if (Screens.IsInstantiatedScreen(MenuScreenType.Header))
            Screens.GetLayerComponent<ScreenLayerHeader>(MenuScreenType.Header)?.UpdateData();
    }
}
