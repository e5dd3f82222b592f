/*
 * Answers what a hit is judged as, what it costs or heals and what it scores while a skill plays.
 * Each method folds over Effects, which reads CurrentPlayingSkillData anew on every call, so an
 * answer holds only for that moment and nothing is stored here. Score effects are split by value
 * type: points enter through CalcBaseCorrectedScore, percentages through calcScoreRate.
 */
namespace Lanelight.Play;

/// <summary>How the playing skill changes a note's judgement, damage and score.</summary>
partial class SituationSkillManager
{
    static readonly List<SituationSkillActivateEffect> NoEffects = [];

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
        // Damage is a negative number. From -100, a rate of 50 leaves -50, while 120 points would
        // give 20, which the Min at the end cuts to 0. The casts drop fractions.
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
        // The judgement's rate scales the base score only; a skill's points are added afterwards
        // and so count in full, less any fraction.
        var score = ScoreUtility.GetResultTypeCorrectionRate(result) * baseScore;
        foreach (var effect in Effects)
            if (RaisesScore(effect, SituationSkillValueType.real_value, result))
                score += (int)effect.activateEffectValue;
        return score;
    }

    public float calcScoreRate(NoteResultType result)
    {
        // Starts from the fever's factor and multiplies, so effects of 20 and 10 percent give 1.2
        // * 1.1 = 1.32 rather than 1.3.
        var rate = InGameManager_.FeverTimeManager.GetFeverTimeScoreRate();
        foreach (var effect in Effects)
            if (RaisesScore(effect, SituationSkillValueType.rate, result))
                rate *= 1 + effect.activateEffectValue / 100;
        return rate;
    }

    /// <summary>What a skill that heals with every hit gives for this one; null when it has nothing to say to it.</summary>
    public int? HealOf(NoteResultType result)
    {
        // Null and 0 differ: a heal effect whose condition is met but whose value isn't in points
        // makes the result 0, not null.
        int? heal = null;
        foreach (var effect in Effects)
            if (effect.activateEffectType == SituationSkillActivateEffectType.heal && result >= effect.activateCondition)
                heal = (heal ?? 0) +
                    (effect.activateEffectValueType == SituationSkillValueType.real_value ? (int)effect.activateEffectValue : 0);
        return heal;
    }

    static bool RaisesScore(SituationSkillActivateEffect effect, SituationSkillValueType type, NoteResultType result) =>
        effect.activateEffectType == SituationSkillActivateEffectType.score &&
        effect.activateEffectValueType == type && result >= effect.activateCondition;

    /// <summary>
    /// Empty in the gap after a skill too, since Finish clears CurrentPlayingSkillData before the
    /// gap is counted down.
    /// </summary>
    List<SituationSkillActivateEffect> Effects => CurrentPlayingSkillData?.skill?.activateEffectList ?? NoEffects;
}
