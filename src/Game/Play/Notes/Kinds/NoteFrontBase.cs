using System.Numerics;

namespace Lanelight.Play;

/// <summary>A note that fingers are aimed at: a tap, a flick, or the head of a long note or slide.</summary>
public abstract class NoteFrontBase : NoteSpecialBase
{
    GamePlayButton? holder;

    /// <summary>It sets off a member's skill, and hasn't been judged yet.</summary>
    bool isSkillNote;

    /// <summary>The finger that holds it; -1 for none.</summary>
    public int fingerId { get; private set; } = -1;

    /// <summary>Whether its finger lifted while the play stood still: it counts as held, and waits for any finger.</summary>
    public bool IsUnattended { get; private set; }

    /// <summary>A finger takes it through a lane's button.</summary>
    public void Hold(GamePlayButton button, int finger) => (holder, fingerId, IsUnattended) = (button, finger, false);

    public virtual void LeaveUnattended()
    {
        LetGo();
        IsUnattended = true;
    }

    /// <summary>Whether a finger on this lane is in the right place to go on with the hold.</summary>
    public virtual bool IsHeldOn(ButtonType lane) => false;

    /// <summary>A finger goes on with the hold after a pause; nothing is judged for that.</summary>
    public virtual void ExecTouchReturned(Vector2 touchPos) { }

    /// <summary>A finger came down on the lane while the note could be judged.</summary>
    public abstract void ExecTouchBegan(Vector2 touchPos, NoteResultType result);

    /// <summary>The finger that holds the note moved, or rested for a step.</summary>
    public virtual void ExecTouchMoved(Vector2 beganPos, Vector2 touchPos, GamePlayButton button) { }

    /// <summary>The finger that holds the note lifted; the result is that of the note's end.</summary>
    public virtual void ExecTouchEnded(Vector2 touchPos, NoteResultType result) { }

    public virtual void Activate(NoteInformation info)
    {
        Appear(info, info.AbsolutePos, InGameManager_.ButtonManager_.GetGirlButton(info.buttonType_)!, NoteState.Move);
        checkFeverNote(info.GameNoteAdditionalType);
        isSkillNote = CanBeSkillNote && info.GameNoteAdditionalType == GameNoteAdditionalType.Skill &&
            InGameManager_.SituationSkillManager_.IsOwnSkillNote(info.SkillNoteIndex);
        changeNoteSprite(isSkillNote ? NoteSprites.Skill : SpriteKey, info.buttonType_);
        Move();
        Object.Jump();
        NoteManager_.Enter(this);
    }

    public virtual void Deactivate()
    {
        if (IsStateDeactive)
            return;
        LetGo();
        NoteManager_.Leave(this);
        ExecInitialize();
    }

    /// <summary>Another finger may take it.</summary>
    protected void LetGo()
    {
        holder?.RemoveNoteRef(this);
        (holder, fingerId, IsUnattended) = (null, -1, false);
    }

    protected abstract string SpriteKey { get; }

    protected virtual bool CanBeSkillNote => true;

    protected void judgeFrontNote(NoteResultType result, JudgeNoteType type)
    {
        var judgement = Assess(infoData!.index_, infoData.buttonType_, type, result);
        targetButton!.PlayAnimation(judgement.adjustedResult, type, isSkillNote);
        ResolveSkill(judgement.adjustedResult);
        InGameManager_.RegisterOneFrameData(judgement, isSyncNote);
        if (IsFeverNote)
            FeverTimeManager_.JudgeFeverNote(judgement.adjustedResult);
    }

    /// <summary>A skill note counts once: a good hit sets the skill off, all else fails it.</summary>
    protected void ResolveSkill(NoteResultType result)
    {
        if (!isSkillNote)
            return;
        isSkillNote = false;
        if (result < NoteResultType.Great)
        {
            InGameManager_.SituationSkillManager_.SkillNoteFailed();
            return;
        }
        InGameManager_.SituationSkillManager_.AddSituationSkillToPlayList(infoData!.SkillNoteIndex);
        InGameManager_.MusicManager_.PlaySkillTap();
    }
}
