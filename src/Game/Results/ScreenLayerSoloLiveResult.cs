/*
 * Sends a solo play's result to the server and stages what follows. OnInitComponent prepares the
 * data, then starts the request and waitReadyShowResult; that routine keeps the loading screen up
 * until the request has succeeded and the figures are loaded, and then plays the verdict. From
 * there each step starts the next by a callback: verdict, drops, boosts, next button. A tap on
 * that button opens the score sheet. The steps share resultTransferData, which the server's answer
 * fills, and musicClearAPI is kept so that a retry sends the same object.
 */
using System.Collections;
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Client.APICoreParam;
using static Lanelight.Client.OfferContentController;
using static Lanelight.Protocol.GameDefine;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

/// <summary>
/// Follows every solo play. It sends the result behind the loading screen until the server has taken it; then come the verdict,
/// the drops, the boosts and, on a tap, the score sheet.
/// </summary>
public sealed class ScreenLayerSoloLiveResult : ScreenLayer, IMenuScreen
{
    const float BETWEEN_JUDGE_AND_DROP_SLIDE_IN = 0.5f, BETWEEN_SHOW_DROP_AND_OPEN_DROP = 0.5f;
    /// <summary>
    /// The figures and the rank icon share it, so the icon lines up with the middle figure.
    /// </summary>
    const float StageX = -250;

    LiveResultTransferData resultTransferData = null!;
    MusicClearAPI musicClearAPI = null!;

    public static ScreenLayerData Record => new(MenuScreenType.SoloLiveResult, DisplayLayerType.Layer_UI, Template)
    {
        ExitAnimationType = ScreenOutAnimType.AlphaOut,
        DisplayHeader = HeaderDisplay.Hide,
    };

    public required MultiPlayResultSDCharaController SdCharacterController { get; init; }
    public required SoloClearJudgement ClearJudgement { get; init; }
    public required LiveResultDropItem DropItem { get; init; }
    public required LiveBoostShow LiveBoost { get; init; }
    public required LiveResultScoreDetail ResultDetail { get; init; }
    public required LeaderPortrait SituationPortrait { get; init; }
    public required VaskUIButton NextButton { get; init; }

    static ScreenManager Screens => ScreenManager.Instance;

    static RhythmGameStartData Song => RhythmGameStartData.Instance;

    /// <summary>The score sheet takes the place of the gauge and the drops, and the leader that of the band.</summary>
    public void OnClickMyDetailButton()
    {
        // Gone before the sheet opens, so that a second tap can't start its entrance again.
        NextButton.Object.Active = false;
        ScreenLayerResultHeader.Shown?.ShowBackground(true);
        ScreenLayerResultHeader.Shown?.PlaceRankIconBySheet();
        Screens.AttachBlurCoverBg(0);
        foreach (var part in (SceneObject[])[SdCharacterController, ClearJudgement, DropItem, LiveBoost])
            part.FadeTo(0, 0.2f, Ease.Linear).Then(() => part.Active = false);
        SituationPortrait.Show();
        ResultDetail.Object.Active = true;
        // Comes before PlayShow, whose first count reads the data after 0.25 seconds.
        ResultDetail.SetupForSolo(resultTransferData);
        ResultDetail.PlayShow();
    }

    protected override void OnBoot()
    {
        screenBootDone();
        // This screen's own hold on the loading screen; waitReadyShowResult or the branch for a
        // refused result lets it go.
        Screens.ShowLoadingScreen(this);
    }

    protected override void OnInitComponent()
    {
        SituationPortrait.Load();
        resultTransferData = LiveResultTransferData.BeforeResult();
        // RequestOfPlay reads the rank from here, so it has to be set before the request is built.
        resultTransferData.ClearRank = SoloClearJudgement.Rank;

        var header = ScreenLayerResultHeader.Add();
        header.SetupMusicInfo(Song.MusicId, resultTransferData.BeforeClearStatus);
        header.ShowBackground(false);
        // D is a failed play, so the middle figure gets no cheer when the icon lands. The figures
        // around it cheer through ClearJudgement's callbacks instead.
        if (resultTransferData.ClearRank != LiveClearRank.D)
            header.ScoreRankIconAnimator.OnLanded = SdCharacterController.PlayLiveSuccessInMiddle;

        musicClearAPI = new(Song.MusicId, RequestOfPlay());
        executeMusicClearAPI();
        ClearJudgement.Init(() => StartRoutine(onFinishResultEffect()),
            SdCharacterController.PlayLiveSuccessAround, SdCharacterController.PlayLiveSuccessAround, SdCharacterController.PlayLiveFailed);
        StartRoutine(waitReadyShowResult());
    }

    /// <summary>One in each frame.</summary>
    IEnumerator loadSDCharacter()
    {
        // Without a stand index each figure takes the next place, so the deck's order is the order
        // on the stage. As dummies they are passed over by GetBGFrameObject.
        foreach (var id in DeckUtility.GetMainDeckCharacterSituationIdArray())
        {
            yield return null;
            SdCharacterController.LoadCharacter(UserDataManager.Instance.UserInfo!.userId, "",
                CostumeUtility.SmallFigureOf(id), isDummy: true);
        }
    }

    MusicClearRequest RequestOfPlay()
    {
        var play = RhythmGameClearData.Instance.UserInGameRecord!;
        // A combo of 300 out of 300 notes is sent as full_combo, one of 299 as cleared.
        return new()
        {
            musicDifficulty = Song.Difficulty.ToLowerInvariant(),
            clearRank = resultTransferData.ClearRank.Letter(),
            clearStatus = play.maxCombo == play.maxNoteCount ? nameof(ClearStatus.full_combo) : nameof(ClearStatus.cleared),
            eventId = Song.StoryEventId,
            score = (uint)play.score,
            combo = (uint)play.maxCombo,
            perfectCount = (uint)play.perfectCount,
            greatCount = (uint)play.greatCount,
            goodCount = (uint)play.goodCount,
            badCount = (uint)play.badCount,
            missCount = (uint)play.missCount,
        };
    }

    /// <summary>
    /// Used for the first try and for each retry. The indicator is off, as the loading screen
    /// already covers the wait.
    /// </summary>
    void executeMusicClearAPI() =>
        VaskAPIExecutor.Instance.Execute(musicClearAPI, onFinishMusicClearAPICallback, onInterruptionMusicClearAPICallback,
            AfterErrorDetectionType.Ok, AfterInterruptionType.Stay, showLoadingIndicator: false).TellIfRefused();

    void onFinishMusicClearAPICallback(APICore<MusicClearRequest, SuiteUserMusic> request)
    {
        if (!request.Succeeded(out var answer))
            return;
        // The answer goes into the data first, because the drops are set up from it.
        resultTransferData.Take(answer);
        DropItem.Init(resultTransferData);
        DropItem.InstantiateThumbnail(answer.drops, resultTransferData.ClearRank);
        TrackEvent(TrackCategory.Live, LIVE_FREE_RESULT_EVENT_NAME, $"{Song.MusicTitle}-{Song.Difficulty}",
            resultTransferData.ClearRank == LiveClearRank.D ? LIVE_FREE_RESULT_EVENT_PARAM_FAILED : LIVE_FREE_RESULT_EVENT_PARAM_CLEAR, 1);
    }

    /// <summary>
    /// The very same request goes out again, so that the server pays once even when only its answer was lost. A result that the
    /// server has refused would be refused for ever, so the player goes home, or in the tutorial back to its last checkpoint.
    /// </summary>
    void onInterruptionMusicClearAPICallback()
    {
        if (!musicClearAPI.IsRefused)
        {
            executeMusicClearAPI();
            return;
        }
        if (!TutorialManager.Instance.IsComplete)
        {
            Scene.Load(SceneNames.Title);
            return;
        }
        RhythmGameClearData.Instance.RhythmGameInterruptedFlag = true;
        ScreenLayerResultHeader.Dismiss();
        AfterLiveController.GoHome();
        // Ends the hold from OnBoot. waitReadyShowResult does not get that far, as the request has
        // not succeeded.
        Screens.ReleaseLoadingScreen(this);
    }

    IEnumerator waitReadyShowResult()
    {
        yield return loadSDCharacter();
        SoundManager.Instance.PlayBGM("after_live", 0.25f, 0);
        // Three things have to be true: the server has taken the result, the loading screen
        // reports that it has finished, and nobody else holds it. The count may be 1, as that is
        // this screen's own hold from OnBoot; 2 means that another still needs it.
        yield return Wait.Until(() => musicClearAPI.IsSuccess
            && Screens.GetLoadingScreenState() == ScreenLayerLoading.LoadState.Finish && Screens.GetLoadingScreenHoldingCount() <= 1);
        // Gives up by itself after five seconds, so slow pictures delay the result but don't block
        // it.
        yield return SdCharacterController.WaitAllLoadCompleted();
        Screens.ReleaseLoadingScreen(this);
        SdCharacterController.ShowCharacters();
        ScreenLayerResultHeader.Shown?.MoveRankIcon(new(StageX, -240), 1, seconds: 0);
        // The figures pop up 0.1 seconds apart and take 0.3 each, so the fifth ends at 0.4 + 0.3 =
        // 0.7, just as the verdict starts.
        yield return Wait.Seconds(0.7f);
        ClearJudgement.Play();
    }

    IEnumerator onFinishResultEffect()
    {
        yield return Wait.Seconds(BETWEEN_JUDGE_AND_DROP_SLIDE_IN);
        DropItem.Show(() => StartRoutine(onFinishShowDropItem()));
    }

    IEnumerator onFinishShowDropItem()
    {
        yield return Wait.Seconds(BETWEEN_SHOW_DROP_AND_OPEN_DROP);
        // The chain ends here: LiveBoost is handed showNextButton, the one place in this class
        // that switches the button on.
        DropItem.OpenBox(() => LiveBoost.Play(resultTransferData, DropItem, showNextButton));
    }

    void showNextButton() => NextButton.Object.Active = true;

    static SceneObject Template()
    {
        // The sheet is built switched off; OnClickMyDetailButton switches it on.
        var screen = new ScreenLayerSoloLiveResult
        {
            SdCharacterController = MultiPlayResultSDCharaController.Stage(spacing: 150).At(StageX, -340),
            ClearJudgement = SoloClearJudgement.Template().Get<SoloClearJudgement>()!,
            DropItem = LiveResultDropItem.Template().Get<LiveResultDropItem>()!,
            LiveBoost = LiveBoostShow.Template().Get<LiveBoostShow>()!,
            ResultDetail = LiveResultScoreDetail.Template().Hidden().Get<LiveResultScoreDetail>()!,
            SituationPortrait = LeaderPortrait.Template().Get<LeaderPortrait>()!,
            NextButton = ResultTemplates.NextButton(),
        };
        screen.NextButton.Calls(screen.OnClickMyDetailButton);
        var root = Group("ComponentRoot",
            screen.ClearJudgement,
            OnFloor("Stage", screen.SituationPortrait, screen.SdCharacterController, screen.NextButton),
            screen.DropItem,
            screen.LiveBoost,
            screen.ResultDetail);
        return Group(nameof(ScreenLayerSoloLiveResult), root).Add(new Panel()).Add(screen);
    }
}
