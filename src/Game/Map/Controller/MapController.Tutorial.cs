/*
 * Plays the tutorial's steps that take place on the map. ProcessTutorialInstantiateArea looks at
 * the present step, limits which characters can be tapped, and runs at most one step routine; the
 * rest goes on through callbacks, from slides to the arrow and from a guided talk's return to the
 * next state. PointAt and DetachTutorialHighlightHUD work as a pair: the first turns the talk
 * balloons off, the second on again. A DisableTapScreen with tutorialWait has to be matched by a
 * ReleaseTapClaim, or the claim on taps stays.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Boot;
using Lanelight.Content;
using Lanelight.Home;
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Protocol.TutorialState;
using static Lanelight.Tutorial.TutorialManager;

namespace Lanelight.Map;

/// <summary>The map's steps of the tutorial: it allows only what the present step asks for, and explains itself.</summary>
partial class MapController
{
    const uint AreaAfterTutorial = 4;

    /// <summary>World units from the feet to where the arrow points.</summary>
    static readonly Vector3 ArrowRise = new(0, 0.25f, 0);

    /// <summary>Holds off taps while the tutorial waits.</summary>
    readonly object tutorialWait = new();

    static TutorialManager Tutorial => TutorialManager.Instance;

    static ScreenLayerHome? Home => Screens.GetLayerComponent<ScreenLayerHome>(MenuScreenType.Home);

    /// <summary>Restricts the area by the tutorial's state, and plays the map's step if it is one.</summary>
    public IEnumerator ProcessTutorialInstantiateArea()
    {
        if (CurrentAreaDataController == null || Tutorial.CurrentTutorialState is none or end)
            yield break;
        CurrentAreaDataController.DeactiveIconObjects();
        if (Tutorial.IsAt(area_talk, "enterCafe") || Tutorial.IsAt(area_talk, "play"))
            disableCharacterColliderWithoutCharacter();
        else
            disableCharacterColliderAll();

        // One branch runs per call: when FetchTutorialTalk moves on from entry, the next step is
        // played only when this routine is called again.
        if (Tutorial.IsAt(area_talk, "entry"))
            yield return FetchTutorialTalk();
        else if (Tutorial.IsAt(area_talk, "enterCafe"))
            yield return ExplainTalks();
        else if (Tutorial.IsAt(read_story_2, "slide"))
            yield return ExplainTown();
    }

    public TutorialHighlightHUD AttachTutorialHighlightHUD() => Get<TutorialHighlightHUD>() ?? Object.Put(new TutorialHighlightHUD());

    public void DetachTutorialHighlightHUD()
    {
        // Taps call this outside the tutorial too; without an arrow it returns early and leaves
        // the balloons as they are.
        if (Get<TutorialHighlightHUD>() is not { } pointing)
            return;
        pointing.Destroy();
        TalkBalloonController.SetActive(true);
    }

    /// <summary>Points the arrow at the first character who stands for a shop, and returns that one.</summary>
    public MapObjectCharacter? turorialHghtlightShopCharacter()
    {
        var keeper = SpawnCharacters.Values.FirstOrDefault(character => character.ReactionType == ActionSetDetail.ReactionType.Shop);
        if (keeper != null)
            PointAt(keeper.Object.WorldPosition, 0, 0, 200);
        return keeper;
    }

    void disableCharacterColliderAll() => ForEachCharacter(character => character.SetEnableCollider(false));

    /// <summary>
    /// Turns off only the characters who stand for shops; those with a talk can still be tapped.
    /// </summary>
    void disableCharacterColliderWithoutCharacter()
    {
        foreach (var character in SpawnCharacters.Values.Where(character => character.ReactionType == ActionSetDetail.ReactionType.Shop))
            character.SetEnableCollider(false);
    }

    IEnumerator FetchTutorialTalk()
    {
        yield return ExecuteLocationCharacterAPI();
        // Looked at again because the fetch takes time: if the step has changed meanwhile, Next
        // would skip one.
        if (Tutorial.IsAt(area_talk, "entry"))
            Tutorial.Next();
    }

    IEnumerator ExplainTalks()
    {
        // Moves on before the wait, so that an area built during these 2.5 seconds doesn't start
        // the slides a second time.
        Tutorial.Next();
        Screens.DisableTapScreen(tutorialWait);
        yield return Wait.Seconds(2.5f);
        TutorialUtility.ShowSlides("tutorial_slideTitle_d", onFinishedAreaTalkSlide,
            TUTORIAL_SLIDE_TUTORIAL_D1, TUTORIAL_SLIDE_TUTORIAL_D2);
        Screens.ReleaseTapClaim(tutorialWait);
    }

    void onFinishedAreaTalkSlide()
    {
        if (actionSetController.CurrentPlayers.Count == 0)
            Log.Error("processTutorial-TutorialState.area_talk:CurrentPlayers is zero.");
        // Points at the first talk with three or more players, so one with two is passed over; if
        // none is found, no arrow appears. Also used to point again after a talk that wasn't
        // counted.
        if (actionSetController.CurrentPlayers.Values.FirstOrDefault(talk => talk.detailPlayers.Count >= 3) is { } group)
            PointAt(MiddleOf(group), 850, 450, 210);
    }

    /// <summary>Nobody speaks meanwhile: the arrow stands where their words would be.</summary>
    void PointAt(Vector3 foot, int maskWidth, int maskHeight, float distance)
    {
        var target = WidgetUtil.InstantiateTemplate(() => Group(""), CurrentAreaDataController!.DynamicObjectParent, "arrowTarget");
        target.WorldPosition = foot + ArrowRise;
        AttachTutorialHighlightHUD().Setup(target, MapCamera.viewCamera, Screens.GetCamera()!, maskWidth, maskHeight, distance);
        TalkBalloonController.Hide();
        TalkBalloonController.SetActive(false);
    }

    void onReturnFromEventScreenForTutorialAreaTalk() => Screens.StartRoutine(returnFromEventScreenForTutorialAreaTalk());

    /// <summary>The tutorial goes on only when the talk's rewards and all their notices have been seen.</summary>
    IEnumerator returnFromEventScreenForTutorialAreaTalk()
    {
        Screens.DisableTapScreen(tutorialWait);
        DetachTutorialHighlightHUD();
        yield return UntilTalkIsCounted();
        // True as soon as the server has answered with a talk, even if it brought no rewards; the
        // wait below then has nothing to wait for.
        var isCounted = ShowRewards();
        yield return Wait.While(() => Screens.IsActiveScreen(MenuScreenType.AreaReward));
        Screens.ReleaseTapClaim(tutorialWait);
        // Without a counted talk the state stays as it is and the arrow is set again, so that the
        // player can open the talk once more.
        if (!isCounted)
        {
            onFinishedAreaTalkSlide();
            yield break;
        }
        disableCharacterColliderAll();

        var (header, dialogs) = (Screens.GetLayerComponent<ScreenLayerHeader>(MenuScreenType.Header), DialogQueueManager.Instance);
        // A queued notice counts as well as a playing one, so a gap between two dialogs doesn't
        // end the wait.
        while (header?.NotifyUnlockContents != null || dialogs.CurrentState == DialogQueueManager.QueueState.Play
            || dialogs.QueueCount > 0)
            yield return null;
        Tutorial.GoNextState();
        Home?.ProcessTutorial();
    }

    IEnumerator ExplainTown()
    {
        yield return Wait.Seconds(0.75f);
        SoundManager.Instance.PlaySEOneShot("SE_RANKUP");
        TutorialUtility.ShowSlides("tutorial_slideTitle_e", onFinishLastSlide,
            TUTORIAL_SLIDE_TUTORIAL_E1, TUTORIAL_SLIDE_TUTORIAL_E2, TUTORIAL_SLIDE_TUTORIAL_E3);
    }

    void onFinishLastSlide() => Home?.ShowTutorialNaviLive(onFinishShowTutorialNaviLive);

    void onFinishShowTutorialNaviLive() => Screens.StartRoutine(onFinishShowTutorialNaviStoryRoutine());

    IEnumerator onFinishShowTutorialNaviStoryRoutine()
    {
        Tutorial.DestoryUIHighlightArrow();
        Tutorial.GoNextState();
        // The dialog waits for a successful fetch, so the area change after it works with the new
        // map state.
        yield return ExecuteLocationCharacterAPI();
        Dialogs.Show<VoiceDLConfirmDialog>(cancel: () =>
        {
            ChangeArea(AreaAfterTutorial, default);
            Home?.Initialize();
        }).Setup(isReturnTitle: true, "dialog_voiceDL_description");
    }
}
