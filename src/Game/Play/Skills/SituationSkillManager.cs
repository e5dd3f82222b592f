namespace Lanelight.Play;

/// <summary>Plays the members' skills that skill notes set off. Notes ask it how the playing skill changes their judgement.</summary>
public sealed class SituationSkillManager : PlayComponent
{
    static readonly List<SituationSkillActivateEffect> NoEffects = [];

    public SituationSkillData? CurrentPlayingSkillData { get; private set; }

    /// <summary>Raised when a skill begins, true for the encore.</summary>
    public event Action<SituationSkillData, bool>? OnPlaySkill;
    public event Action? OnFinishSkill;

    public void PlaySkill(SituationSkillData skill, bool isEncore)
    {
        CurrentPlayingSkillData = skill;
        OnPlaySkill?.Invoke(skill, isEncore);
    }

    public void FinishSkill()
    {
        CurrentPlayingSkillData = null;
        OnFinishSkill?.Invoke();
    }

    /// <summary>Whether this player's skill hangs on a skill note; in a co-op play they are dealt out.</summary>
    public bool IsOwnSkillNote(int skillNoteIndex) => true;

    /// <summary>The player hit a skill note well enough.</summary>
    public void AddSituationSkillToPlayList(int skillNoteIndex) { }

    /// <summary>The player let a skill note pass, or hit it badly.</summary>
    public void SkillNoteFailed() { }

    /// <summary>With a skill that helps judging, hits from its condition up become perfect.</summary>
    public NoteResultType CorrectNoteResult(NoteResultType result)
    {
        foreach (var effect in Effects)
            if (effect.activateEffectType == SituationSkillActivateEffectType.judge && result >= effect.activateCondition)
                result = NoteResultType.Perfect;
        return result;
    }

    /// <summary>Skills soften damage, but never turn it into life.</summary>
    public int CalcAddDamage(NoteResultType result)
    {
        var damage = DamageUtility.CalcBasePowerPoint(result);
        foreach (var effect in Effects)
        {
            if (effect.activateEffectType != SituationSkillActivateEffectType.damage)
                continue;
            if (effect.activateEffectValueType == SituationSkillValueType.rate)
                damage = (int)(damage * effect.activateEffectValue / 100);
            else if (effect.activateEffectValueType == SituationSkillValueType.real_value)
                damage += (int)effect.activateEffectValue;
        }
        return Math.Min(damage, 0);
    }

    public float CalcBaseCorrectedScore(float baseScore, NoteResultType result)
    {
        var score = ScoreUtility.GetResultTypeCorrectionRate(result) * baseScore;
        foreach (var effect in Effects)
            if (RaisesScore(effect, SituationSkillValueType.real_value, result))
                score += (int)effect.activateEffectValue;
        return score;
    }

    public float calcScoreRate(NoteResultType result)
    {
        var rate = InGameManager_.FeverTimeManager.GetFeverTimeScoreRate();
        foreach (var effect in Effects)
            if (RaisesScore(effect, SituationSkillValueType.rate, result))
                rate *= 1 + effect.activateEffectValue / 100;
        return rate;
    }

    /// <summary>What a skill that heals with every hit gives for this one; null when it has nothing to say to it.</summary>
    public int? HealOf(NoteResultType result)
    {
        int? heal = null;
        foreach (var effect in Effects)
            if (effect.activateEffectType == SituationSkillActivateEffectType.heal && result >= effect.activateCondition)
                heal = (heal ?? 0) + (effect.activateEffectValueType == SituationSkillValueType.real_value ? (int)effect.activateEffectValue : 0);
        return heal;
    }

    static bool RaisesScore(SituationSkillActivateEffect effect, SituationSkillValueType type, NoteResultType result) =>
        effect.activateEffectType == SituationSkillActivateEffectType.score &&
        effect.activateEffectValueType == type && result >= effect.activateCondition;

    List<SituationSkillActivateEffect> Effects => CurrentPlayingSkillData?.skill?.activateEffectList ?? NoEffects;
}
