namespace Lanelight.Protocol;

/// <summary>The names of the values are what a card's <see cref="UserSituation.trainingStatus"/> says.</summary>
public enum SituationSpecialTrainingStatus { not_doing, done }

/// <summary>The names of the values are what a card's <see cref="UserSituation.illust"/> says.</summary>
public enum SituationSpecialTrainingResourceStatus { normal, after_training }

/// <summary>How far a card has grown and can grow. The game's previews and the server count alike with it.</summary>
public readonly struct CardGrowth(SuiteMasterGetResponse master, MasterCharacterSituation card, UserSituation owned)
{
    /// <summary>Zero for a training status that doesn't exist.</summary>
    public uint LevelLimit =>
        IsStatus(nameof(SituationSpecialTrainingStatus.not_doing)) ? card.levelLimit
        : IsStatus(nameof(SituationSpecialTrainingStatus.done)) ? card.levelLimit + (card.training?.trainingLevelLimit ?? 0)
        : 0;

    /// <summary>All experience so far; what is left over at the limit doesn't count.</summary>
    public uint TotalExp => ExpUpTo(owned.level) + (owned.level < LevelLimit ? owned.exp : 0);

    public uint MaxTotalExp => ExpUpTo(LevelLimit);

    public uint SkillLevelLimit => (uint)SkillLevels.Count();

    public uint TotalSkillExp => SkillExpUpTo(owned.skillLevel) + (owned.skillLevel < SkillLevelLimit ? owned.skillExp : 0);

    public uint MaxTotalSkillExp => SkillExpUpTo(uint.MaxValue);

    public LevelProgress Level
    {
        get
        {
            var steps = master.masterSituationExpTableMap;
            return new(owned.level, owned.exp, LevelLimit, level => steps?.Get(level)?.exp ?? 0);
        }
    }

    public LevelProgress Skill
    {
        get
        {
            var steps = SkillLevels.ToList();
            return new(owned.skillLevel, owned.skillExp, (uint)steps.Count,
                level => steps.Find(step => step.skillLevel == level)?.skillExp ?? 0);
        }
    }

    /// <summary>Whether the card is ready for its special training, whatever materials are held.</summary>
    public bool CanTrainSpecially =>
        card.training != null && IsStatus(nameof(SituationSpecialTrainingStatus.not_doing)) && owned.level == LevelLimit;

    /// <summary>The skill experience that one duplicate of a card gives to this one.</summary>
    public uint SkillExpFrom(MasterCharacterSituation duplicate) =>
        master.masterCharacterRarityMap?.Get(duplicate.rarity) is not { } worth ? 0
        : duplicate.situationId == card.situationId ? worth.sameSituationSkillExp
        : worth.defaultSkillExp;

    IEnumerable<MasterSituationSkillExpTable> SkillLevels
    {
        get
        {
            var rarity = card.rarity;
            return master.masterSituationSkillExpTableList?.entries?.Where(step => step.rarity == rarity) ?? [];
        }
    }

    bool IsStatus(string status) => string.Equals(owned.trainingStatus, status, StringComparison.OrdinalIgnoreCase);

    uint ExpUpTo(uint level)
    {
        var sum = 0u;
        for (var step = 1u; step <= level; step++)
            sum += master.masterSituationExpTableMap?.Get(step)?.exp ?? 0;
        return sum;
    }

    uint SkillExpUpTo(uint skillLevel) => (uint)SkillLevels.Where(step => step.skillLevel <= skillLevel).Sum(step => step.skillExp);
}
