namespace Lanelight.Play;

/// <summary>Shows a part of the display in another light as long as a skill that concerns it plays; off at first.</summary>
public sealed class SkillGlow : PlayComponent
{
    public required Predicate<SituationSkillMaster> Concerns { get; init; }

    /// <summary>Its first state plays whenever the object is shown.</summary>
    public static AnimatorController FadeIn { get; } = new(new Clip("SkillAdjustEffect", 0.2f).Fade("", (0, 0), (0.2f, 1)));

    public static AnimatorController Pulse { get; } = new(new Clip("Pulse", 0.8f, loops: true).Fade("", (0, 0), (0.4f, 0.9f, Ease.QuadInOut), (0.8f, 0, Ease.QuadInOut)));

    public void AwakeStart()
    {
        InGameManager_.SituationSkillManager_.OnPlaySkill += (data, _) => Object.Active = data.skill is { } skill && Concerns(skill);
        InGameManager_.SituationSkillManager_.OnFinishSkill += () => Object.Active = false;
    }

    public static bool Heals(SituationSkillMaster skill) => skill.onceEffect is { onceEffectType: SituationSkillOnceEffectType.life, onceEffectValue: > 0 };

    public static bool RaisesScore(SituationSkillMaster skill) =>
        skill.activateEffectList.Exists(static effect => effect is { activateEffectType: SituationSkillActivateEffectType.score, activateEffectValue: > 0 });

    public static bool HelpsJudging(SituationSkillMaster skill) =>
        skill.activateEffectList.Exists(static effect => effect.activateEffectType == SituationSkillActivateEffectType.judge);
}
