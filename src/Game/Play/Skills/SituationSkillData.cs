namespace Lanelight.Play;

public enum SituationSkillOnceEffectType { none, life }

public enum SituationSkillActivateEffectType { score, damage, heal, judge }

public enum SituationSkillValueType { none, real_value, rate }

/// <summary>What happens once, when a skill begins.</summary>
public sealed record SituationSkillOnceEffect(
    SituationSkillOnceEffectType onceEffectType, SituationSkillValueType onceEffectValueType, int onceEffectValue);

/// <summary>What a skill does as long as it lasts, to judgements that are at least as good as its condition.</summary>
public sealed record SituationSkillActivateEffect(
    SituationSkillActivateEffectType activateEffectType, SituationSkillValueType activateEffectValueType,
    NoteResultType activateCondition, float activateEffectValue);

/// <summary>A member's skill, ready for a play.</summary>
public sealed record SituationSkillMaster
{
    public uint situationSkillId { get; init; }
    public string skillName { get; init; } = "";
    public string simpleDescription { get; init; } = "";
    public string description { get; init; } = "";

    /// <summary>Seconds of play.</summary>
    public float duration { get; init; }
    public uint level { get; init; }
    public SituationSkillOnceEffect? onceEffect { get; init; }
    public List<SituationSkillActivateEffect> activateEffectList { get; init; } = [];
}

/// <summary>A skill that plays or waits for its turn, and whose it is.</summary>
public sealed class SituationSkillData
{
    public SituationSkillMaster? skill { get; set; }
    public int charaIndex { get; set; }
}
