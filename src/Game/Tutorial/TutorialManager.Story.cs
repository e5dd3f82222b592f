using Lanelight.Client;
using Lanelight.Protocol;
using Lanelight.Story;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Tutorial;

partial class TutorialManager
{
    /// <summary>
    /// Plays a main chapter in place of the current screen, from under a black cover, and reports it as read at once. A chapter
    /// that can't be had leads to the title, since the next screen counts on what it asks for.
    /// </summary>
    public void ShowTutorialMainStoryScreen(uint mainStoryId, MenuScreenType nextScreen, Action? onFinishScenario)
    {
        var chapter = Chapter.OfMainStory(mainStoryId) ?? throw new ArgumentException($"There is no main chapter {mainStoryId}");
        ScreenManager.Instance.ChangeUIScreen(MenuScreenType.Event, isWaitExitAnimation: false);
        var screen = ScreenManager.Instance.GetLayerComponent<ScreenLayerEvent>(MenuScreenType.Event)!;
        var isPlayed = false;
        screen.SetScenario(chapter.ScenarioBundle, chapter.ScenarioId!, chapter.VoiceBundle, onExiting: () =>
        {
            if (!isPlayed)
                Scene.Load(SceneNames.Title);
        });
        (screen.NextScreen, screen.OnFinishScenario) = (nextScreen, Finish);
        screen.ScenarioPlayer.SetConfig(showCoverStillBgloaded: true);
        RequestAPIMainStory(mainStoryId, null);

        void Finish()
        {
            isPlayed = true;
            onFinishScenario?.Invoke();
        }
    }

    /// <summary>Reports a main chapter as read; a failure leads to the title.</summary>
    public void RequestAPIMainStory(uint mainStoryId, Action<SuiteUserMainStoryResponse>? onSuccess) =>
        new PostUserMainStoryAPI(mainStoryId)
            .Send(answer => onSuccess?.Invoke(answer), AfterErrorDetectionType.Ok, AfterInterruptionType.Restart);
}
