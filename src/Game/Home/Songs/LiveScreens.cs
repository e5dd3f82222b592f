using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Home;

/// <summary>What the screens on the way to a solo live have in common: their record, and their part in the tutorial.</summary>
static class LiveScreens
{
    public static bool IsTutorialLive => Tutorial.CurrentTutorialState == TutorialState.live;

    static TutorialManager Tutorial => TutorialManager.Instance;

    public static ScreenLayerData Record(MenuScreenType type, Func<SceneObject> template, string titleKey) =>
        Story.StoryScreens.Record(type, template, titleKey);

    /// <summary>On after the tutorial, off during its live, and else as they are.</summary>
    public static void SetUpHeaderButtons()
    {
        if (Tutorial.IsComplete)
            ScreenManager.Instance.EnableHeaderButton();
        else if (IsTutorialLive)
            ScreenManager.Instance.DisableHeaderButton();
    }

    /// <summary>Moves the tutorial on only from this checkpoint, so that coming to a screen again skips nothing.</summary>
    public static void PassTutorialStep(string checkPointName)
    {
        if (Tutorial.IsAt(TutorialState.live, checkPointName))
            Tutorial.Next();
    }

    public static void RemoveTutorialArrow()
    {
        if (!Tutorial.IsComplete)
            Tutorial.DestoryUIHighlightArrow();
    }
}
