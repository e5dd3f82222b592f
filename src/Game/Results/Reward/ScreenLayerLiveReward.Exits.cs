using Lanelight.Content;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Tutorial.TutorialManager;

namespace Lanelight.Results;

/// <summary>The ways on: in the tutorial its slides and home, after an event's live its points, otherwise a talk and home.</summary>
partial class ScreenLayerLiveReward
{
    static TutorialManager Guide => TutorialManager.Instance;

    public void OnClickNext()
    {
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
            Log.Error($"チェックポイント名が不正です。 check point name = {Guide.CurrentCheckPointName}");
        }
    }

    void beforeGoNext()
    {
        const MenuScreenType Points = MenuScreenType.StoryEventResultEventPoint;
        if (Guide.CurrentTutorialState == TutorialState.read_story_1)
        {
            ScreenLayerResultHeader.Dismiss();
            GoHome();
        }
        else if (liveResultTransferData.ApiResponseUserStoryEventLiveClear != null && Screens.IsRegistered(Points))
        {
            Screens.BootArgObject = liveResultTransferData;
            Screens.PushUIScreen(Points, isWaitExitAnimation: false);
        }
        else
        {
            ScreenLayerResultHeader.Dismiss();
            if (!AfterLiveController.PlayCouplingTalk(liveResultTransferData.ClearRank, onExitedTalk, onExitingTalk))
                goNext();
        }
    }

    /// <summary>The talk leads back to this screen, of which nothing must show on the way home.</summary>
    void onExitingTalk()
    {
        foreach (var part in Object.Children[0].Children)
            part.Active = false;
    }

    void onExitedTalk()
    {
        SoundManager.Instance.PlayBGMNoRewind("map", 0.25f, 0);
        goNext();
    }

    void goNext()
    {
        if (playMode == RhythmGamePlayMode.Single)
            RhythmGameClearData.Instance.ReviewRequestDialogCheckFlag = true;
        GoHome();
    }

    /// <summary>No step back leads into a result.</summary>
    static void GoHome()
    {
        Screens.ClearScreenStack();
        Screens.ChangeUIScreen(MenuScreenType.Home);
    }
}
