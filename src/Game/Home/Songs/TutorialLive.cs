using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Home;

/// <summary>The part that the screens on the way to a solo live play in the tutorial.</summary>
static class TutorialLive
{
    public static bool IsRunning => Tutorial.CurrentTutorialState == TutorialState.live;

    static TutorialManager Tutorial => TutorialManager.Instance;

    /// <summary>On after the tutorial, off during its live, and else as they are.</summary>
    public static void SetUpHeaderButtons()
    {
        if (Tutorial.IsComplete)
            ScreenManager.Instance.EnableHeaderButton();
        else if (IsRunning)
            ScreenManager.Instance.DisableHeaderButton();
    }

    /// <summary>Moves the tutorial on only from this checkpoint, so that coming to a screen again skips nothing.</summary>
    public static void Pass(string checkPointName)
    {
        if (Tutorial.IsAt(TutorialState.live, checkPointName))
            Tutorial.Next();
    }

    public static void RemoveArrow()
    {
        if (!Tutorial.IsComplete)
            Tutorial.DestoryUIHighlightArrow();
    }
}
