using System.Numerics;

namespace Lanelight.Play;

/// <summary>A head to touch and hold until its end, which is let go or flicked. Head and end are judged apart.</summary>
public sealed class NoteLong : NoteFrontBase
{
    /// <summary>Steps that a finger may spend beside the lane and still flick the end.</summary>
    const int LN_FLICK_LOWEST_LEAVE_ALLOWED_FRAME = 8;

    FlickWatch watch;
    bool isFlicked;
    int lnFlickLeaveFrame;

    public required HoldEffects Effects { get; init; }

    public NoteAfterNormal? NoteAfterRef_ { get; private set; }

    protected override string SpriteKey => NoteSprites.Long;

    public bool HasFlickEnd => infoData!.AfterNoteType == AfterNoteType.Flick;

    public override void Activate(NoteInformation info)
    {
        base.Activate(info);
        (isFlicked, lnFlickLeaveFrame) = (false, LN_FLICK_LOWEST_LEAVE_ALLOWED_FRAME);
        NoteAfterRef_ = (HasFlickEnd ? NoteManager_.FlickEnds : NoteManager_.LongEnds).Take();
        NoteAfterRef_.Activate(this, info);
        Effects.Flash.Image = NoteManager_.GetNoteSprite(NoteSprites.LongFlash, info.buttonType_);
    }

    public override void Deactivate()
    {
        if (IsStateDeactive)
            return;
        Effects.End();
        var end = NoteAfterRef_!;
        var pool = HasFlickEnd ? NoteManager_.FlickEnds : NoteManager_.LongEnds;
        NoteAfterRef_ = null;
        base.Deactivate();
        end.Deactivate();
        pool.Give(end);
    }

    public override void ExecTouchBegan(Vector2 touchPos, NoteResultType result)
    {
        if (result == NoteResultType.None || noteState == NoteState.Stop)
            return;
        watch = new FlickWatch(touchPos);
        NoteAfterRef_!.Touch();
        judgeFrontNote(result, JudgeNoteType.LongFront);
        PlaceOn(targetButton!);
        changeState(NoteState.Stop);
        Effects.Begin();
    }

    public override bool IsHeldOn(ButtonType lane) => lane == targetButton!.ButtonType_;

    public override void ExecTouchReturned(Vector2 touchPos) => watch = new FlickWatch(touchPos);

    /// <summary>A flick at the end ends the hold as a lift does.</summary>
    public override void ExecTouchMoved(Vector2 beganPos, Vector2 touchPos, GamePlayButton button)
    {
        if (!HasFlickEnd)
            return;
        var isTime = button.CalculateTouchEndedJudge(fingerId) != NoteResultType.None;
        var hasFlicked = watch.SeesFlick(touchPos, isTime);
        lnFlickLeaveFrame = targetButton!.IsInside(touchPos) ? LN_FLICK_LOWEST_LEAVE_ALLOWED_FRAME : lnFlickLeaveFrame - 1;
        if (!hasFlicked || lnFlickLeaveFrame < 1)
            return;
        isFlicked = true;
        button.ExecTouchEnded(touchPos, fingerId);
    }

    public override void ExecTouchEnded(Vector2 touchPos, NoteResultType result) => judgeAfterNote(result, touchPos);

    protected override void MoveState()
    {
        Move();
        if (Lateness >= 0)
            changeState(NoteState.Wait);
    }

    /// <summary>Past the line and still untouched.</summary>
    protected override void WaitState()
    {
        Move();
        if (Lateness <= NoteUtility.MissSecondInterval)
            return;
        ResolveSkill(NoteResultType.Miss);
        // Head and end are both lost, at half the damage each.
        for (var i = 0; i < 2; i++)
            miss(JudgeNoteType.LongMiss, MissDamage / 2, infoData!.buttonType_, infoData.index_);
        Deactivate();
    }

    /// <summary>Held; too long, if the end is past.</summary>
    protected override void StopState()
    {
        if (NoteManager_.SecondsSince(infoData!.AfterNoteAbsolutePos) <= NoteUtility.MissSecondInterval)
            return;
        miss(JudgeNoteType.LongMiss, MissDamage, infoData.buttonType_, infoData.index_);
        targetButton!.StopAnimation();
        Deactivate();
    }

    protected override void AfterState() => NoteAfterRef_!.ExecuteUpdate();

    public override void ExecuteAfterUpdate()
    {
        base.ExecuteAfterUpdate();
        NoteAfterRef_!.ExecuteAfterUpdate();
    }

    /// <summary>A plain end must be let go over its lane, a flick end flicked; else it is a miss, however well timed.</summary>
    void judgeAfterNote(NoteResultType result, Vector2 touchPos)
    {
        var type = HasFlickEnd ? JudgeNoteType.LongEndFlick : JudgeNoteType.LongEnd;
        var isValid = HasFlickEnd ? isFlicked : targetButton!.IsInside(touchPos);
        if (!isValid || result == NoteResultType.None)
            result = NoteResultType.Miss;

        var judgement = Assess(infoData!.index_, infoData.buttonType_, type, result);
        if (judgement.adjustedResult == NoteResultType.Miss)
            judgement = judgement with { noteType_ = JudgeNoteType.LongMiss };
        targetButton!.PlayAnimation(judgement.adjustedResult, judgement.noteType_, isSkillNote: false);
        InGameManager_.RegisterOneFrameData(judgement, NoteAfterRef_!.isSyncNote);
        if (NoteAfterRef_.IsFeverNote)
            FeverTimeManager_.JudgeFeverNote(judgement.adjustedResult);
        Deactivate();
    }
}

/// <summary>The end of a long note.</summary>
public class NoteAfterNormal : NoteAfterBase
{
    public void Activate(NoteLong front, NoteInformation info)
    {
        Appear(front, info, info.AfterNoteAbsolutePos, front.targetButton!);
        checkFeverNote(info.GameNoteAdditionalTypeLongNoteEnd);
        changeNoteSprite(SpriteKey, info.buttonType_);
    }

    protected virtual string SpriteKey => NoteSprites.Long;
}

/// <summary>The end of a long note that must be flicked.</summary>
public sealed class NoteFlickAfter : NoteAfterNormal
{
    protected override string SpriteKey => NoteSprites.Flick;
}
