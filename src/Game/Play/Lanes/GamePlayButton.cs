using System.Numerics;

namespace Lanelight.Play;

/// <summary>The end of a lane. It finds the note that a touch is meant for, and shows how it was hit.</summary>
public sealed class GamePlayButton : ButtonBase
{
    /// <summary>Further fingers tap an empty lane in silence.</summary>
    const int SoundingFingers = 4;
    const float LightFade = 0.25f;

    readonly NoteFrontBase?[] touchBeganNoteWithFingerIdArray = new NoteFrontBase?[BMSDefine.FingerIdMax];
    readonly Vector2[] touchBeganPosWithFingerIdArray = new Vector2[BMSDefine.FingerIdMax];

    /// <summary>Lights the lane up below a finger.</summary>
    public required SpriteRenderer Light { get; init; }

    public required LaneEffects Effects { get; init; }

    /// <summary>Where notes arrive, in world units.</summary>
    public Vector2 ShowPos_ => new(Object.X, Object.Y);

    public NoteFrontBase? GetTouchBeganNote(int fingerId) => fingerId < 0 ? null : touchBeganNoteWithFingerIdArray[fingerId];

    public void RemoveNoteRef(NoteFrontBase note)
    {
        if (GetTouchBeganNote(note.fingerId) == note)
            touchBeganNoteWithFingerIdArray[note.fingerId] = null;
    }

    public override void ExecTouchBegan(Vector2 inputPos, int fingerId)
    {
        PlayLight();
        touchBeganNoteWithFingerIdArray[fingerId] = null;
        if (InGameManager_.NoteManager_.GetMoveEndTimeNearestZeroNote(ButtonType_) is not { } note)
        {
            TapEmptyLane(fingerId);
            return;
        }
        // What another finger holds is neither taken nor an empty tap.
        if (note.fingerId >= 0)
            return;
        Take(note, inputPos, fingerId);
        note.ExecTouchBegan(inputPos, InGameManager_.NoteManager_.CalcNoteResultType(note));
    }

    /// <summary>Gives a finger the hold that a pause left unattended on this lane; false when there is none.</summary>
    public bool TakeUnattendedNote(Vector2 inputPos, int fingerId)
    {
        foreach (var note in InGameManager_.NoteManager_.ActiveNotes)
        {
            if (!note.IsUnattended || !note.IsHeldOn(ButtonType_))
                continue;
            Take(note, inputPos, fingerId);
            note.ExecTouchReturned(inputPos);
            return true;
        }
        return false;
    }

    public override void ExecTouchMoved(Vector2 inputPos, int fingerId)
    {
        var note = GetTouchBeganNote(fingerId);
        var lane = note is NoteSlide ? InGameManager_.ButtonManager_.Nearest(inputPos) : null;
        (lane ?? this).PlayLight();
        note?.ExecTouchMoved(touchBeganPosWithFingerIdArray[fingerId], inputPos, this);
    }

    public override void ExecTouchEnded(Vector2 inputPos, int fingerId) =>
        GetTouchBeganNote(fingerId)?.ExecTouchEnded(inputPos, CalculateTouchEndedJudge(fingerId));

    /// <summary>How the hold of a finger's note would be judged if it lifted now.</summary>
    public NoteResultType CalculateTouchEndedJudge(int fingerId) => GetTouchBeganNote(fingerId) switch
    {
        NoteSlide slide => InGameManager_.SlideNoteManager.Judge(slide.Object.Y),
        { infoData: { } info } => NoteUtility.GetResult(
            MathF.Abs(InGameManager_.NoteManager_.SecondsSince(info.AfterNoteAbsolutePos)), BMSDefine.TOUCH_UP_SWEET_FRAME),
        _ => NoteResultType.None,
    };

    /// <summary>Whether a touch still lies over the lane; a rate above 1 makes it wider.</summary>
    public bool IsInside(Vector2 inputPos, float rate = 1) =>
        InGameManager_.ButtonManager_.DistanceSquared(this, inputPos) < BMSDefine.CollisionSquared * rate;

    public void PlayAnimation(NoteResultType result, JudgeNoteType type, bool isSkillNote) => Effects.Play(result, type, isSkillNote);

    public void StopAnimation() => Effects.Keep.Stop();

    public void PlayLight() => Light.Alpha = 1;

    protected override void OnUpdate()
    {
        if (Light.Alpha > 0)
            Light.Alpha = MathF.Max(0, Light.Alpha - Time.Delta / LightFade);
    }

    void Take(NoteFrontBase note, Vector2 inputPos, int fingerId)
    {
        touchBeganPosWithFingerIdArray[fingerId] = inputPos;
        touchBeganNoteWithFingerIdArray[fingerId] = note;
        note.Hold(this, fingerId);
    }

    void TapEmptyLane(int fingerId)
    {
        Effects.Tap.Play();
        if (fingerId < SoundingFingers)
            InGameManager_.MusicManager_.PlayEmptyTap();
    }
}
