/*
 * Runs the show as a chain of routines, each handing on to the next through a callback or the next
 * button. SetupPresentation starts the stamps and the loading of the characters while the results
 * are still being exchanged. Once the server has answered, stateProcess starts the verdict; the
 * first tap leads to showDropItem and the second to ShowOwnScore. Both move stampEmitType on, and
 * onReceiveStamp reads it to place each incoming stamp in the current view.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.MultiLive;
using Lanelight.Play;
using Lanelight.Protocol;

namespace Lanelight.Results;

/// <summary>The show: the team's score and verdict, on a tap the drops, on another the player's own score sheet.</summary>
partial class ScreenLayerMultiPlayResult
{
    /// <summary>The view that shows, which decides where a stamp appears.</summary>
    enum StampEmitType { ScoreResult, ItemDrop, MyResultUserCell }

    const float WAIT_SHOW_MY_DETAIL = 0.5f, WAIT_SHOW_SCORE = 0.7f, BETWEEN_SHOW_DROP_AND_OPEN_DROP = 0.5f;
    const int STAMP_DEPTH = 30, STAMP_DEPTH_OFFSET = 10;

    /// <summary>
    /// Null until OpenStamps has run; onReceiveStamp relies on it.
    /// </summary>
    ScreenLayerStampSelect stampSelect = null!;
    /// <summary>
    /// Never set for the first view: it starts as ScoreResult because that is the enum's first
    /// value, so that order matters.
    /// </summary>
    StampEmitType stampEmitType;
    int stampDepthIndex;

    static ScreenLayerResultHeader? Header => ScreenLayerResultHeader.Shown;

    public void OnClickPlayButton() => StartRoutine(showDropItem());

    public void OnClickNext() => StartRoutine(ShowOwnScore());

    /// <summary>All members' scores take the place of the player's own, or give it back.</summary>
    public void OnClickResultDetail()
    {
        // The state is read from the sheet itself, so one handler serves both the button that
        // opens it and the one that closes it.
        var isOpening = !ResultDetail.Object.Active;
        ResultDetail.Object.Active = isOpening;
        MyResultDetailRoot.FadeTo(isOpening ? 0 : 1, 0.15f, Ease.Linear).Named("Fade");
        if (isOpening)
            Header?.DockRankIcon();
        else
            Header?.PlaceRankIconBySheet();
    }

    protected override void OnExit()
    {
        DropItem.deleteBox();
        ResultDetail.DestoryCell();
    }

    void SetupPresentation()
    {
        SituationPortrait.Load();
        StartRoutine(OpenStamps());
        // The first argument is the link to the next step: when it is called, the button that
        // leads to the drops appears.
        ClearJudgement.Init(() => showNextButton(OnClickPlayButton),
            SdCharacterController.PlayLiveGreatSuccess, SdCharacterController.PlayLiveSuccess, SdCharacterController.PlayLiveFailed);
        StartRoutine(loadSDCharacter());
    }

    /// <summary>A frame later, since the screen fills this one. What the others have sent during the loading arrives only then.</summary>
    IEnumerator OpenStamps()
    {
        yield return null;
        stampSelect = ScreenLayerStampSelect.Open(onReceiveStamp);
        // It takes stamps from its first frame on.
        yield return null;
        // Events are let through only now that stampSelect is set, since a stamp handled earlier
        // would find it null.
        Room.Client.IsPaused = false;
    }

    /// <summary>One in each frame, while the results go round.</summary>
    IEnumerator loadSDCharacter()
    {
        foreach (var member in Exchange.Members)
        {
            yield return null;
            if (RecordOf(member) is { } record)
                SdCharacterController.LoadCharacter(
                    member.UserId, member.UserName, record.sdResourceName ?? "", isDummy: false, member.DisplayIndex);
        }
    }

    /// <summary>
    /// The record's members are keyed by the id as text. A missing file, table or entry gives null.
    /// </summary>
    LocalMatchingDataMember? RecordOf(MultiPlayResultUserInfo member) => localMatchingData?.members?.GetValueOrDefault($"{member.UserId}");

    IEnumerator stateProcess()
    {
        yield return WaitForLoadingScreen();
        ProgressLogger.Log(ProgressLogger.ProgressType.StartResult, "");
        // The characters must be loaded before playJudgementDirection sets their scores and shows
        // them.
        yield return SdCharacterController.WaitAllLoadCompleted();
        SoundManager.Instance.PlayBGM("after_live", 0.25f, 0);
        MatchingWaitMessageObject.Active = false;
        // Started without waiting, so the verdict plays while the cells of ResultDetail are made
        // frame by frame behind it.
        StartRoutine(playJudgementDirection());
        yield return ResultDetail.Init(Exchange.Members, RecordOf);
    }

    IEnumerator playJudgementDirection()
    {
        foreach (var member in Exchange.Members)
            SdCharacterController.SetScore(member.DisplayIndex, 0, 0);
        SdCharacterController.ShowCharacters();
        ClearJudgement.Object.FadeTo(1, 0.3f, Ease.Linear);
        Header?.MoveRankIcon(TeamRankPlace, 0.72f, seconds: 0);
        yield return Wait.Seconds(1);
        ClearJudgement.Play(Exchange.Members);
    }

    /// <summary>The button goes with its first tap.</summary>
    void showNextButton(Action onClick)
    {
        // Assigned rather than added, so the one button drops its former action and can serve both
        // steps.
        NextButton.OnClickEvent = () =>
        {
            // Hidden before the action runs, so an action that shows the button again is not
            // undone.
            NextButton.Object.Active = false;
            onClick();
        };
        NextButton.Object.Active = true;
    }

    IEnumerator showDropItem()
    {
        stampEmitType = StampEmitType.ItemDrop;
        SdCharacterController.FadeOutMemberScore();
        SdCharacterController.Gather(GatheredPlace, GatheredSpacing);
        var isShown = false;
        DropItem.Show(() => isShown = true);
        // Show reports its end through the callback, and the routine waits on the flag that it
        // sets.
        yield return Wait.Until(() => isShown);
        yield return Wait.Seconds(BETWEEN_SHOW_DROP_AND_OPEN_DROP);
        // The steps are nested: the opened box starts LiveBoost, and its end brings back the
        // button, now leading to ShowOwnScore.
        DropItem.OpenBox(() => LiveBoost.Play(resultTransferData, DropItem, () => showNextButton(OnClickNext)));
    }

    IEnumerator ShowOwnScore()
    {
        stampEmitType = StampEmitType.MyResultUserCell;
        Screens.AttachBlurCoverBg(0);
        Header?.ShowBackground(true);
        Header?.PlaceRankIconBySheet();
        // Each part slides left at its own height and is switched off only on arrival.
        foreach (var part in (SceneObject[])[ClearJudgement, DropItem])
            part.MoveTo(new(-1400, part.Y, 0), 0.25f, Ease.Linear).Then(() => part.Active = false);
        foreach (var part in (SceneObject[])[SdCharacterController, LiveBoost])
            part.FadeTo(0, 0.2f, Ease.Linear).Then(() => part.Active = false);
        // Longer than the slide of 0.25 and the fade of 0.2, so the old parts are gone before the
        // sheet appears.
        yield return Wait.Seconds(WAIT_SHOW_MY_DETAIL);

        MyResultDetail.Object.Active = true;
        MyResultDetail.RegisterOnClickShowAllScoreEvent(OnClickResultDetail);
        MyResultDetail.SetupForMulti(resultTransferData);
        MyResultDetail.PlayShow();
        SituationPortrait.Show();
        yield return Wait.Seconds(WAIT_SHOW_SCORE);
        // From here the icon shows the rank of the player's own score instead of the team's.
        Header?.PlayRankIcon(OwnRank, onlyLoop: false);
        Header?.SetRibbon(RhythmGamePlayMode.Single);
    }

    void onReceiveStamp(SocketStampData stamp)
    {
        if (stampEmitType == StampEmitType.ScoreResult)
        {
            stampSelect.Selector.GenerateStampBody(
                stamp.UserId, "", stamp.StampId, STAMP_DEPTH, ScoreResultStampPutTransform, StampPlaceOf(stamp.UserId), 0);
            return;
        }
        // A sender who is not among the members still gets a stamp, with an empty name and at
        // place 0.
        var sender = Exchange.MemberOf(stamp.UserId);
        var areas = stampEmitType == StampEmitType.ItemDrop ? ItemDropStampAreas : MyResultStampAreas;
        // Successive stamps get depths 30, 40, 50 and so on, starting again at 30 after
        // MAX_PLAYERS stamps, so neighbours in time never share a depth.
        var depth = STAMP_DEPTH + STAMP_DEPTH_OFFSET * stampDepthIndex;
        areas.Show(stampSelect.Selector, stamp, sender?.UserName ?? "", sender?.DisplayIndex ?? 0, depth);
        stampDepthIndex = (stampDepthIndex + 1) % RealTimeNetworkBase.MAX_PLAYERS;
    }

    /// <summary>The middle of the view for a sender without a figure.</summary>
    Vector3 StampPlaceOf(ulong userId)
    {
        if (SdCharacterController.GetBGFrameObject(userId) is not { } frame)
            return default;
        var view = ScoreResultStampPutTransform;
        // Turns a world distance into the view's own units. At a scale of 0.01, a frame 3 to the
        // right gives 300, and the offset makes it 400. X stands for all axes, so the view must be
        // scaled evenly.
        return (frame.WorldPosition - view.WorldPosition) / view.WorldScale.X + StampOffset;
    }
}
