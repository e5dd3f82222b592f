namespace Lanelight.Play;

/// <summary>A note that is judged, and may carry the mark of a fever.</summary>
public abstract class NoteSpecialBase : NoteBase
{
    /// <summary>Hitting it counts towards a co-op play's fever.</summary>
    public bool IsFeverNote { get; private set; }

    protected FeverTimeManager FeverTimeManager_ => InGameManager_.FeverTimeManager;

    /// <summary>Fever notes exist only in co-op plays, and only while no fever runs.</summary>
    protected void checkFeverNote(GameNoteAdditionalType mark) =>
        IsFeverNote = mark == GameNoteAdditionalType.Fever && RhythmGameStartData.Instance.PlayMode == RhythmGamePlayMode.Multi &&
            FeverTimeManager_.FeverTimeState == FeverTimeState.None;

    /// <summary>What a judgement comes to with the skill that plays now.</summary>
    protected OneFrameData Assess(int index, ButtonType lane, JudgeNoteType type, NoteResultType result)
    {
        var skills = InGameManager_.SituationSkillManager_;
        var adjusted = skills.CorrectNoteResult(result);
        var score = skills.CalcBaseCorrectedScore(ScoreUtility.GetBaseScore(InGameManager_.InGameRecord_), adjusted);
        return new OneFrameData(index, lane, score, skills.CalcAddDamage(adjusted),
            adjusted >= NoteResultType.Great ? 1 : -1, type, result, adjusted, skills.calcScoreRate(adjusted));
    }

    /// <summary>Notes that nobody hit give nothing and may hurt.</summary>
    protected void miss(JudgeNoteType type, int addDamage, ButtonType lane, int index) => InGameManager_.RegisterOneFrameData(
        new OneFrameData(index, lane, 0, addDamage, -1, type, NoteResultType.Miss, NoteResultType.Miss, 1), isSyncNote);

    protected int MissDamage => InGameManager_.SituationSkillManager_.CalcAddDamage(NoteResultType.Miss);
}
