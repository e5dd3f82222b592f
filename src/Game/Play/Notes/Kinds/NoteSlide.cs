using System.Numerics;

namespace Lanelight.Play;

/// <summary>
/// The head of a slide, which the finger takes and follows from lane to lane up to the end. Its pieces are judged in
/// their order: each once, by its height on the screen. A slide that was let go can be taken again.
/// </summary>
public sealed class NoteSlide : NoteFrontBase
{
    const int Head = -1;

    readonly List<NoteSlideAfter> noteAfterList = new(16);
    FlickWatch watch;

    /// <summary>Index of the piece that the finger must follow now.</summary>
    int current;

    public required HoldEffects Effects { get; init; }

    /// <summary>The light below the head while it is held.</summary>
    public required TapEffect KeepEffect { get; init; }

    /// <summary>The piece that is judged next.</summary>
    public NoteBase CurrentNote => current == Head ? this : noteAfterList[current];

    protected override string SpriteKey => NoteSprites.Long;

    public override void Activate(NoteInformation info)
    {
        base.Activate(info);
        current = Head;
        NoteSlideAfter? before = null;
        foreach (var piece in info.slideNoteList)
        {
            var after = NoteManager_.SlideNotes.Take();
            after.Activate(this, before, piece);
            noteAfterList.Add(after);
            before = after;
        }
        foreach (var after in noteAfterList)
            after.SetupAfterNoteSprite();
        CachedSprite_.Enabled = true;
        Effects.Flash.Image = NoteManager_.GetNoteSprite(NoteSprites.LongFlash, ButtonType.Button_03_BMS_1P_03);
    }

    public override void Deactivate()
    {
        if (IsStateDeactive)
            return;
        StopHold();
        foreach (var after in noteAfterList)
        {
            after.Deactivate();
            NoteManager_.SlideNotes.Give(after);
        }
        noteAfterList.Clear();
        current = Head;
        base.Deactivate();
    }

    public override void ExecTouchBegan(Vector2 touchPos, NoteResultType result)
    {
        if (result == NoteResultType.None)
            return;
        watch = new FlickWatch(touchPos);
        if (current == Head)
        {
            judgeFrontNote(result, JudgeNoteType.Slide);
            changeState(NoteState.Stop);
        }
        else
        {
            // Taken again: it counts for the piece that comes now, under the head's number and lane.
            JudgePiece(noteAfterList[current], infoData!, targetButton!, result);
        }
        FollowNext();
        if (IsStateDeactive)
            return;
        changeNoteSprite(NoteSprites.Long, ButtonType.Button_03_BMS_1P_03);
        StartHold();
    }

    /// <summary>A piece between head and end is passed as soon as it is near enough and the finger is over its lane.</summary>
    public override void ExecTouchMoved(Vector2 beganPos, Vector2 touchPos, GamePlayButton button)
    {
        Object.Scale = CalcNoteScale(Object.Y);
        var piece = noteAfterList[current];
        var judge = InGameManager_.SlideNoteManager.Judge(piece.Object.Y);
        if (piece.IsEnd)
        {
            if (piece.HasFlickEnd && SeesFlick(piece.targetButton!, touchPos, judge != NoteResultType.None))
                button.ExecTouchEnded(touchPos, fingerId);
            return;
        }
        if (judge != NoteResultType.Perfect || !piece.targetButton!.IsInside(touchPos))
            return;
        JudgePiece(piece, piece.infoData!, piece.targetButton, NoteResultType.Perfect);
        watch = new FlickWatch(touchPos);
        changeState(NoteState.WaitingDeactive);
        StartHold();
        FollowNext();
    }

    public override void ExecTouchEnded(Vector2 touchPos, NoteResultType result)
    {
        var piece = noteAfterList[current];
        if (piece.IsEnd && piece.targetButton!.IsInside(touchPos, BMSDefine.SweetCollisionRate))
        {
            var judge = InGameManager_.SlideNoteManager.Judge(piece.Object.Y);
            JudgePiece(piece, piece.infoData!, piece.targetButton, judge == NoteResultType.None ? NoteResultType.Miss : judge);
            Deactivate();
            return;
        }
        onMiss();
        if (!IsStateDeactive)
            LetGo();
    }

    /// <summary>Anywhere between the piece that was passed and the one that comes.</summary>
    public override bool IsHeldOn(ButtonType lane)
    {
        var (from, to) = (current > 0 ? LaneOf(current - 1) : infoData!.buttonType_, LaneOf(current));
        return (lane - from) * (lane - to) <= 0;
    }

    public override void ExecTouchReturned(Vector2 touchPos) => watch = new FlickWatch(touchPos);

    /// <summary>How far in time the nearest piece in a lane is that the finger may be aiming at; none without one.</summary>
    public float? SecondsFromPieceIn(ButtonType lane)
    {
        float? least = null;
        for (var i = 0; i < noteAfterList.Count; i++)
            if (LaneOf(i) == lane && (i == current || IsAboutNow(i)))
                least = MathF.Min(least ?? float.MaxValue, SecondsFrom(i));
        return least;
    }

    /// <summary>Whether the finger is still wanted in another lane than this one.</summary>
    public bool GoesOnFrom(ButtonType lane)
    {
        var piece = noteAfterList[current];
        if (piece.IsEnd && LaneOf(current) == lane && InGameManager_.SlideNoteManager.Judge(piece.Object.Y) >= NoteResultType.Great)
            return false;
        for (var i = 0; i < noteAfterList.Count; i++)
            if (LaneOf(i) != lane && (i >= current || IsAboutNow(i)))
                return true;
        return false;
    }

    public void onMissAfterNote(NoteSlideAfter afterNote, SlideNoteMissType missType)
    {
        if (CurrentNote == afterNote)
            onMiss();
    }

    /// <summary>The chain takes the head along.</summary>
    public void Carry(float x, float y) => Object.Position = new Vector3(x, y, Object.Z);

    protected override void MoveState()
    {
        Move();
        if (Lateness < 0)
            return;
        PlaceOn(targetButton!);
        changeState(NoteState.Wait);
    }

    /// <summary>Untouched at the line: lost when it is late, or when the next piece is nearer.</summary>
    protected override void WaitState()
    {
        var music = NoteManager_.MusicPos;
        var isNearerNext = noteAfterList is [var next, ..] && music - AbsolutePos > next.AbsolutePos - music;
        if (isNearerNext || Lateness > NoteUtility.MissSecondInterval)
            onMiss();
    }

    protected override void AfterState()
    {
        slidingMove();
        // A piece that is missed may end the whole slide.
        for (var i = 0; i < noteAfterList.Count; i++)
            noteAfterList[i].ExecuteUpdate();
    }

    ButtonType LaneOf(int piece) => noteAfterList[piece].targetButton!.ButtonType_;

    float SecondsFrom(int piece) => MathF.Abs(NoteManager_.SecondsSince(noteAfterList[piece].AbsolutePos));

    /// <summary>True also for a piece that the finger has passed a little early, from the lane beside it.</summary>
    bool IsAboutNow(int piece) => SecondsFrom(piece) <= NoteUtility.MissSecondInterval;

    /// <summary>Following the slide into its end's lane is no flick.</summary>
    bool SeesFlick(GamePlayButton end, Vector2 touchPos, bool isTime)
    {
        var hasArrived = end.IsInside(watch.From);
        watch.Approach(touchPos, InGameManager_.ScreenPointOf((int)end.ButtonType_));
        return watch.SeesFlick(touchPos, isTime && hasArrived);
    }

    void slidingMove()
    {
        if (noteState is not (NoteState.Wait or NoteState.Stop) || noteAfterList is not [var first, ..])
            return;
        if (first.noteState == NoteState.Stop)
        {
            PlaceOn(first.targetButton!);
            first.KillMesh();
        }
        else
            moveToNextAfterNoteButton(first);
    }

    void JudgePiece(NoteSlideAfter piece, NoteInformation counted, GamePlayButton lane, NoteResultType result)
    {
        var judgement = Assess(counted.index_, counted.buttonType_, JudgeNoteType.Slide, result);
        piece.slideAfterJudge = judgement.adjustedResult;
        piece.CachedSprite_.Enabled = false;
        lane.PlayAnimation(judgement.adjustedResult, JudgeNoteType.Slide, isSkillNote: false);
        InGameManager_.RegisterOneFrameData(judgement, piece.isSyncNote);
        if (piece.IsFeverNote)
            FeverTimeManager_.JudgeFeverNote(judgement.adjustedResult);
    }

    /// <summary>The present piece is lost; those between head and end cost half. The slide goes on with the next one.</summary>
    void onMiss()
    {
        StopHold();
        if (IsUnattended)
            LetGo();
        ResolveSkill(NoteResultType.Miss);
        var piece = CurrentNote;
        var isBetween = piece is NoteSlideAfter { IsEnd: false };
        miss(JudgeNoteType.Slide, isBetween ? MissDamage / 2 : MissDamage, piece.targetButton!.ButtonType_, piece.infoData!.index_);
        if (piece is NoteSlideAfter after)
            after.slideAfterJudge = NoteResultType.Miss;

        changeState(NoteState.WaitingDeactive);
        piece.CachedSprite_.Enabled = false;
        CachedSprite_.Enabled = false;
        FollowNext();
        if (IsStateDeactive)
            return;
        var next = noteAfterList[current];
        next.KillMesh();
        // Touches find the slide in the lane where it can be taken again.
        (targetButton, AbsolutePos) = (next.targetButton, next.AbsolutePos);
    }

    void FollowNext()
    {
        if (++current == noteAfterList.Count)
        {
            current--;
            Deactivate();
            return;
        }
        noteAfterList[current].Touch();
    }

    /// <summary>The head shows where the finger has to be.</summary>
    void StartHold()
    {
        CachedSprite_.Enabled = true;
        Effects.Begin();
        KeepEffect.Play();
    }

    void StopHold()
    {
        Effects.End();
        KeepEffect.Stop();
    }
}
