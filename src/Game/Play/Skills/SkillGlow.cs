/*
 * Switches its object on and off from the skill manager's two callbacks, with Concerns deciding
 * which skills count. The static tests below fit that predicate; they look at what a skill is made
 * of, not at whether it plays.
 */
namespace Lanelight.Play;

/// <summary>Shows a part of the display in another light as long as a skill that concerns it plays; off at first.</summary>
public sealed class SkillGlow : PlayComponent
{
    public required Predicate<SituationSkillMaster> Concerns { get; init; }

    /// <summary>Its first state plays whenever the object is shown.</summary>
    public static AnimatorController FadeIn { get; } = new(new Clip("SkillAdjustEffect", 0.2f).Fade("", (0, 0), (0.2f, 1)));

    /// <summary>
    /// Alpha climbs to 0.9 in 0.4 seconds and is back at 0 by 0.8, so the loop closes without a
    /// jump.
    /// </summary>
    public static AnimatorController Pulse { get; } = new(new Clip("Pulse", 0.8f, loops: true)
        .Fade("", (0, 0), (0.4f, 0.9f, Ease.QuadInOut), (0.8f, 0, Ease.QuadInOut)));

    public void AwakeStart()
    {
        var skills = InGameManager_.SituationSkillManager_;
        // Assigns the outcome either way, so a skill that doesn't concern this part also turns the
        // light off.
        skills.RegisterPlaySituationSkillCallback((data, _) => Object.Active = data.skill is { } skill && Concerns(skill));
        skills.RegisterFinishSituationSkillCallback(() => Object.Active = false);
    }

    /// <summary>
    /// Only life given once at the skill's start counts, and only a gain; healing with every hit is
    /// an activate effect.
    /// </summary>
    public static bool Heals(SituationSkillMaster skill) =>
        skill.onceEffect is { onceEffectType: SituationSkillOnceEffectType.life, onceEffectValue: > 0 };

    public static bool RaisesScore(SituationSkillMaster skill) =>
        EffectOf(skill, SituationSkillActivateEffectType.score) is { activateEffectValue: > 0 };

    /// <summary>
    /// Being there is enough, as CorrectNoteResult doesn't use a judge effect's value.
    /// </summary>
    public static bool HelpsJudging(SituationSkillMaster skill) => EffectOf(skill, SituationSkillActivateEffectType.judge) != null;

    /// <summary>
    /// Gives the first effect of the type, so RaisesScore tests that one's value alone.
    /// </summary>
    static SituationSkillActivateEffect? EffectOf(SituationSkillMaster skill, SituationSkillActivateEffectType type)
    {
        foreach (var effect in skill.activateEffectList)
            if (effect.activateEffectType == type)
                return effect;
        return null;
    }
}
