namespace Lanelight.Play;

/// <summary>Why a note of a slide was missed.</summary>
public enum SlideNoteMissType { RootThrough, TouchUp, Touching, AfterSlower, AfterThrough, AfterForce }

/// <summary>
/// A note of a slide after its head. Having reached its button it slides on towards the next one and carries the head
/// along, which is what the finger follows. It watches the clock and reports when the finger doesn't.
/// </summary>
public sealed class NoteSlideAfter : NoteAfterBase
{
    NoteSlide? rootNote;

    /// <summary>The next of the chain; none for the end.</summary>
    public NoteSlideAfter? AfterNote { get; private set; }

    /// <summary>None until it is judged.</summary>
    public NoteResultType slideAfterJudge { get; set; } = NoteResultType.None;

    public bool IsEnd => AfterNote == null;

    public bool HasFlickEnd => IsEnd && infoData!.GameNoteType.IsSlideFlickEnd();

    public void Activate(NoteSlide noteHead, NoteSlideAfter? beforeNote, NoteInformation noteInfo)
    {
        (rootNote, AfterNote, slideAfterJudge) = (noteHead, null, NoteResultType.None);
        if (beforeNote != null)
            beforeNote.AfterNote = this;
        Appear((NoteBase?)beforeNote ?? noteHead, noteInfo, noteInfo.AbsolutePos,
            InGameManager_.ButtonManager_.GetGirlButton(noteInfo.buttonType_)!);
        checkFeverNote(noteInfo.GameNoteAdditionalType);
    }

    /// <summary>When the chain is linked: what lies between head and end looks slimmer.</summary>
    public void SetupAfterNoteSprite()
    {
        FlickIcon!.Object.Active = HasFlickEnd;
        changeNoteSprite(!IsEnd ? NoteSprites.SlideAmong : HasFlickEnd ? NoteSprites.Flick : NoteSprites.Long, infoData!.buttonType_);
    }

    public override void Deactivate()
    {
        base.Deactivate();
        (rootNote, AfterNote) = (null, null);
    }

    protected override void StopState()
    {
        if (AfterNote is { } next)
        {
            if (next.noteState >= NoteState.Stop)
            {
                HandOver(next);
                return;
            }
            moveToNextAfterNoteButton(next);
            rootNote!.Carry(Object.X, Object.Y);
        }
        if (slideAfterJudge != NoteResultType.None)
            return;
        if (Lateness > NoteUtility.MissSecondInterval)
            Report(SlideNoteMissType.AfterThrough);
        else if (AfterNote != null && IsNearerNext(AfterNote))
            Report(SlideNoteMissType.AfterForce);
    }

    /// <summary>The next note has reached its button and leads from now on.</summary>
    void HandOver(NoteSlideAfter next)
    {
        PlaceOn(next.targetButton!);
        next.KillMesh();
        CachedSprite_.Enabled = false;
        changeState(NoteState.WaitingDeactive);
        if (slideAfterJudge == NoteResultType.None)
            Report(SlideNoteMissType.AfterSlower);
    }

    bool IsNearerNext(NoteSlideAfter next)
    {
        var music = NoteManager_.MusicPos;
        return next.AbsolutePos > music && music - AbsolutePos > next.AbsolutePos - music;
    }

    void Report(SlideNoteMissType reason)
    {
        slideAfterJudge = NoteResultType.Miss;
        changeState(NoteState.WaitingDeactive);
        rootNote!.onMissAfterNote(this, reason);
    }
}
