using Lanelight.Events;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Tutorial.TutorialManager;

namespace Lanelight.Results;

/// <summary>
/// The ways on: in the tutorial its slides and home, after an event's live its points, or a word why there are none, otherwise a talk
/// and home.
/// </summary>
partial class ScreenLayerLiveReward
{
    static TutorialManager Guide => TutorialManager.Instance;

    /// <summary>The room is left at once, so that those who want to play once more don't wait for this player's talk.</summary>
    public void OnClickNext()
    {
        if (playMode == RhythmGamePlayMode.Multi)
            Room.Quit();
        if (Guide.CurrentTutorialState != TutorialState.live)
        {
            beforeGoNext();
        }
        else if (Guide.CurrentCheckPointName == RESULT_CHECKPOINT_NAME)
        {
            Guide.GoNextState();
            TutorialUtility.ShowSlides("tutorial_slideTitle_c", beforeGoNext, TUTORIAL_SLIDE_TUTORIAL_C1, TUTORIAL_SLIDE_TUTORIAL_C2);
        }
        else
        {
            Log.Error($"The tutorial has no way on from checkpoint '{Guide.CurrentCheckPointName}'");
        }
    }

    void beforeGoNext()
    {
        if (Guide.CurrentTutorialState == TutorialState.read_story_1)
        {
            ScreenLayerResultHeader.Dismiss();
            AfterLiveController.GoHome();
        }
        else if (liveResultTransferData.ApiResponseUserStoryEventLiveClear != null)
        {
            ScreenLayerStoryEventResultEventPoint.Open(liveResultTransferData);
        }
        else if (RhythmGameStartData.Instance.StoryEventId != 0)
        {
            Dialogs.Tell("result_late_title", "result_late_noEvent", Leave);
        }
        else
        {
            Leave();
        }

        void Leave() => AfterLiveController.Leave(this, liveResultTransferData.ClearRank);
    }
}
