/*
 * Leads the player through the hub's part of the tutorial. ProcessTutorial looks up the present
 * state and checkpoint, locks the hub and header, and for guided steps has GuideTo free one button
 * and ShowArrow point at it. It runs when the screen initialises and again when the town reports a
 * built area, so one visit may pass through it several times. The two ShowTutorialNavi methods
 * stand apart from that path and put a text window beside a button.
 */
using System.Collections;
using static Lanelight.Protocol.TutorialState;

namespace Lanelight.Home;

partial class ScreenLayerHome
{
    const int ArrowHole = 200;

    /// <summary>Leaves only the button of the tutorial's present step usable, and points at it.</summary>
    public void ProcessTutorial()
    {
        var step = (Tutorial.CurrentTutorialState, Tutorial.CurrentCheckPointName);
        homeBanner.Hide();
        if (Town is { } town)
        {
            // The town calls again when its area stands.
            if (town.CurrentAreaDataController == null || town.IsChangingArea)
                return;
            StartRoutine(town.ProcessTutorialInstantiateArea());
        }
        switch (step)
        {
            case (read_story_1 or read_story_2, "entry"):
                GuideTo(btnStory, 0);
                // The tutorial moves on as soon as the guide is started, not when the button is
                // pressed; the arrow may still be waiting for its place then.
                Tutorial.Next();
                break;
            case (area_talk, "entry"):
                GuideTo(btnWorldMap, 45);
                break;
            // Takes each checkpoint of area_talk but "entry", which the case above has already
            // claimed.
            case (area_talk, _):
                DisableHomeAndHeader();
                break;
            case (read_story_2, "slide"):
                DisableHomeAndHeader();
                Tutorial.Next();
                break;
        }
        // Steps that match no case get here too; only the early return above skips it.
        gachaBadge.Setup();
    }

    public void ShowTutorialNaviLive(Action? onFinished) => ShowNavi(btnLive, 120, "tutorial_slideWindow_liveButton", onFinished);

    public void ShowTutorialNaviStory(Action? onFinished) => ShowNavi(btnStory, 105, "tutorial_slideWindow_storyButton", onFinished);

    static void ShowNavi(VaskUIButton button, float distance, string textKey, Action? onFinished)
    {
        var highlight = Tutorial.ShowUIHighlightArrow(button.Object.WorldPosition, null, 0, 0, 0, distance);
        highlight.HighLightObject(button);
        highlight.SetTextWindow(textKey, default, onFinished);
    }

    void GuideTo(VaskUIButton button, float angle)
    {
        // Locking comes first, since it covers this button as well; the other way round nothing
        // would stay usable.
        DisableHomeAndHeader();
        button.Enabled = true;
        StartRoutine(ShowArrow(button, angle));
    }

    /// <summary>Waits until the button's corner has found its place in the view.</summary>
    static IEnumerator ShowArrow(VaskUIButton button, float angle)
    {
        // The position is read only after this wait, because an anchor still at work would leave
        // the arrow at the old place. Without an enabled anchor above the button the loop ends at
        // once.
        while (button.Object.GetAbove<CameraAnchor>() is { Enabled: true })
            yield return null;
        Tutorial.ShowUIHighlightArrow(button.Object.WorldPosition, null, ArrowHole, ArrowHole, angle, 100)
            .Follow(button).SetArrowDepth(0);
    }
}
