/*
 * Turns the rows of the master tables into the typed SituationSkillMaster that the rest of the
 * manager plays. The effect's names become enum members through Named, which matches the spelling
 * exactly, and the condition goes through a switch of its own. Renaming or reordering those enums
 * therefore changes how the tables are read.
 */
using Lanelight.Client;

namespace Lanelight.Play;

partial class SituationSkillManager
{
    /// <summary>A skill at one of its levels, ready for a play; none, and a line in the log, when the tables lack it.</summary>
    public static SituationSkillMaster? GetMasterSkillData(uint skillId, uint skillLevel)
    {
        var master = MasterDataManager.Instance;
        // Two steps: the skill's row names its effect, and that id together with the level picks
        // the effect's row. Missing either one ends in null, which callers have to expect.
        if (master.GetMasterSituationSkill(skillId) is not { } skill ||
            master.GetMasterSituationSkillEffect(skill.situationSkillEffectId, skillLevel) is not { } effect)
        {
            Log.Error($"There is no skill {skillId} of level {skillLevel}");
            return null;
        }
        // Texts that are null become empty. A type name that Named doesn't know falls back
        // silently to the enum's first member: none for the once effect and the value types, but
        // score for the activate effect. The list gets exactly one effect, though its readers loop
        // over any number.
        return new SituationSkillMaster
        {
            situationSkillId = skill.situationSkillId,
            skillName = skill.skillName ?? "",
            simpleDescription = effect.simpleDescription ?? "",
            description = effect.description ?? "",
            duration = effect.duration,
            level = effect.skillLevel,
            onceEffect = new(
                Named<SituationSkillOnceEffectType>(effect.onceEffectType),
                Named<SituationSkillValueType>(effect.onceEffectValueType),
                effect.onceEffectValue),
            activateEffectList =
            [
                new(Named<SituationSkillActivateEffectType>(effect.activateEffectType),
                    Named<SituationSkillValueType>(effect.activateEffectValueType),
                    getNoteResultTypeWithString(effect.activateCondition),
                    effect.activateEffectValue),
            ],
        };
    }

    /// <summary>The member of exactly this name, or else the first.</summary>
    internal static T Named<T>(string? name) where T : struct, Enum =>
        name != null && Enum.IsDefined(typeof(T), name) ? Enum.Parse<T>(name) : default;

    static NoteResultType getNoteResultTypeWithString(string? condition)
    {
        switch (condition)
        {
            case "none": return NoteResultType.None;
            case "bad": return NoteResultType.Bad;
            case "good": return NoteResultType.Good;
            case "great": return NoteResultType.Great;
            case "perfect": return NoteResultType.Perfect;
            // Null and other spellings, such as "Great" with a capital, land here and are logged,
            // while "none" gives the same result without a log.
            default:
                Log.Error("A skill names a judgement that doesn't exist");
                return NoteResultType.None;
        }
    }
}
