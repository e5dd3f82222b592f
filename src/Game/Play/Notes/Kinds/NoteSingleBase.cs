using System.Numerics;

namespace Lanelight.Play;

/// <summary>A note of one touch.</summary>
public abstract class NoteSingleBase : NoteFrontBase
{
    protected override void MoveState()
    {
        Move();
        if (Lateness > NoteUtility.MissSecondInterval)
            onMiss();
    }

    protected void onMiss()
    {
        ResolveSkill(NoteResultType.Miss);
        miss(JudgeNoteType.Normal, MissDamage, infoData!.buttonType_, infoData.index_);
        Deactivate();
    }
}

/// <summary>Judged the moment a finger touches its lane.</summary>
public sealed class NoteNormal : NoteSingleBase
{
    protected override string SpriteKey =>
        RhythmGameStartData.Instance.NoteColor && infoData!.ShortRhythmUnder8beat ? NoteSprites.OffBeat : NoteSprites.Normal;

    public override void ExecTouchBegan(Vector2 touchPos, NoteResultType result)
    {
        if (result == NoteResultType.None)
            return;
        judgeFrontNote(result, JudgeNoteType.Normal);
        Deactivate();
    }
}

/// <summary>Taken by a touch, whose moment counts, and judged when the finger then moves far enough within a few passes.</summary>
public sealed class NoteFlick : NoteSingleBase
{
    int frameCounter;
    NoteResultType cachedResult;

    protected override string SpriteKey => NoteSprites.Flick;

    protected override bool CanBeSkillNote => false;

    public override void ExecTouchBegan(Vector2 touchPos, NoteResultType result)
    {
        if (result == NoteResultType.None)
            return;
        (frameCounter, cachedResult) = (0, result);
        Object.Active = false;
        changeState(NoteState.Wait);
    }

    /// <summary>It stays with the touch that took it: no later one can flick it.</summary>
    public override void LeaveUnattended() { }

    public override void ExecTouchMoved(Vector2 beganPos, Vector2 touchPos, GamePlayButton button)
    {
        if (!FlickWatch.IsFlick(beganPos, touchPos))
            return;
        judgeFrontNote(cachedResult, JudgeNoteType.Flick);
        Deactivate();
    }

    protected override void WaitState()
    {
        if (++frameCounter >= BMSDefine.FlickNotesMissFrame)
            onMiss();
    }
}
