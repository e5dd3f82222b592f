namespace Lanelight.Protocol;

/// <summary>A skill; its effects are found by their id and the skill's level.</summary>
[Message]
public sealed class MasterSituationSkill
{
    [Field(1)] public uint situationSkillId { get; set; }
    [Field(2)] public string? skillName { get; set; }
    [Field(3)] public uint situationSkillEffectId { get; set; }
}

[Message] public sealed class MasterSituationSkillMap : MapMessage<uint, MasterSituationSkill>;

/// <summary>What a skill does at one level.</summary>
[Message]
public sealed class MasterSituationSkillEffect
{
    [Field(1)] public uint situationSkillEffectId { get; set; }
    [Field(2)] public uint skillLevel { get; set; }
    /// <summary>Seconds.</summary>
    [Field(3)] public float duration { get; set; }
    [Field(4)] public string? simpleDescription { get; set; }
    /// <summary>Holds "{0}" in place of <see cref="colorDescription"/>.</summary>
    [Field(5)] public string? description { get; set; }
    [Field(6)] public string? colorDescription { get; set; }
    /// <summary>"none" or "life": what happens when the skill begins.</summary>
    [Field(7)] public string? onceEffectType { get; set; }
    [Field(8)] public string? onceEffectValueType { get; set; }
    [Field(9)] public int onceEffectValue { get; set; }
    /// <summary>"score", "damage", "heal" or "judge": what it does until it ends.</summary>
    [Field(10)] public string? activateEffectType { get; set; }
    [Field(11)] public string? activateEffectValueType { get; set; }
    /// <summary>The lowest judgement that counts: "none", "bad", "good", "great" or "perfect".</summary>
    [Field(12)] public string? activateCondition { get; set; }
    [Field(13)] public float activateEffectValue { get; set; }
}

[Message] public sealed class MasterSituationSkillEffectList : ArrayMessage<MasterSituationSkillEffect>;

/// <summary>A leader's skill. It has no effect.</summary>
[Message]
public sealed class MasterLeaderSkill
{
    [Field(1)] public uint leaderSkillId { get; set; }
    [Field(2)] public string? leaderSkillType { get; set; }
    [Field(3)] public string? leaderSkillName { get; set; }
    [Field(4)] public string? description { get; set; }
}

[Message] public sealed class MasterLeaderSkillList : ArrayMessage<MasterLeaderSkill>;
[Message] public sealed class MasterLeaderSkillMap : MapMessage<uint, MasterLeaderSkill>;
