using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>Whether a bond's amounts are points or percent.</summary>
public enum BondsEffectValueType { none, real_value, rate }

/// <summary>What one level of a bond gives to its characters.</summary>
public sealed record BondsEffectData
{
    public uint bondsEffectId { get; init; }
    public uint bondsId { get; init; }
    public string description { get; init; } = "";
    public BondsEffectValueType valueType { get; init; }
    public uint life { get; init; }
    public uint paramPerformance { get; init; }
    public uint paramTechnique { get; init; }
    public uint paramVisual { get; init; }

    /// <summary>Percent.</summary>
    public uint skillEffect { get; init; }
    public uint[] targetCharacterArray { get; init; } = [];

    public uint AmountOf(GameDefine.SituationParameter parameter) => parameter switch
    {
        GameDefine.SituationParameter.Performance => paramPerformance,
        GameDefine.SituationParameter.Technique => paramTechnique,
        GameDefine.SituationParameter.Visual => paramVisual,
        _ => 0,
    };
}

/// <summary>Answers what the bonds of the deck that is played give: life, parameters and stronger skills.</summary>
public sealed class BondsEffectManager : PlayComponent
{
    readonly float[] skillEffectUpRateArray = [1, 1, 1, 1, 1];
    List<BondsEffectData> bondsEffectDataList = [];

    /// <summary>None, and a line in the log, when the tables lack the effect or its bond.</summary>
    public static BondsEffectData? GetBondsEffectData(uint bondsEffectId)
    {
        var master = MasterDataManager.Instance;
        if (master.GetMasterBondsEffect(bondsEffectId) is not { } effect || master.GetMasterBonds(effect.bondsId) is not { } bond)
        {
            Log.Error($"There is no bond effect {bondsEffectId}");
            return null;
        }
        return new BondsEffectData
        {
            bondsEffectId = bondsEffectId,
            bondsId = bond.bondsId,
            description = effect.description ?? "",
            valueType = SituationSkillManager.Named<BondsEffectValueType>(effect.valueType),
            life = effect.life,
            paramPerformance = effect.performance,
            paramTechnique = effect.technique,
            paramVisual = effect.visual,
            skillEffect = effect.skillEffect,
            targetCharacterArray = bond.characters ?? [],
        };
    }

    /// <summary>The factor of a character's skill under the bonds of the player's main deck.</summary>
    public static float GetSkillEffectUpRate(uint charaId) =>
        Rate(EffectsOf(DeckUtility.GetMainUserDeck()), charaId, static effect => effect.skillEffect);

    public void ExecAwakeStart()
    {
        if (RhythmGameStartData.Instance.UserDeck is not { } deck)
            return;
        bondsEffectDataList = EffectsOf(deck);
        foreach (var (position, id) in DeckUtility.GetDeckCharacterSituationIdArray(deck).Index())
            if (DeckUtility.GetMasterSituationData(id) is { } card)
                skillEffectUpRateArray[position] = GetSkillEffectUpRate(card.characterId);
    }

    public uint GetLifeUpValue() => (uint)bondsEffectDataList.Sum(static effect => effect.life);

    public float GetParamUpRateValue(uint characterId, GameDefine.SituationParameter parameterType) =>
        Rate(bondsEffectDataList, characterId, effect => effect.AmountOf(parameterType));

    public uint GetParamUpFixedValue(uint characterId, GameDefine.SituationParameter parameterType) =>
        (uint)Concerning(bondsEffectDataList, characterId, BondsEffectValueType.real_value).Sum(effect => effect.AmountOf(parameterType));

    /// <summary>The skill factor of a display position; in a co-op play as its player has told the room.</summary>
    public float GetSkillEffectUpRateAtIndex(int index) =>
        InGameManager_.Room == null ? skillEffectUpRateArray[index] : InGameManager_.MemberAt(index)?.SkillEffectUpRate ?? 1;

    static List<BondsEffectData> EffectsOf(UserDeck? deck) =>
        [.. (deck?.bondsEffectIds ?? []).Select(GetBondsEffectData).OfType<BondsEffectData>()];

    static float Rate(List<BondsEffectData> effects, uint characterId, Func<BondsEffectData, uint> percent) =>
        Concerning(effects, characterId, BondsEffectValueType.rate).Aggregate(1f, (rate, effect) => rate * (1 + percent(effect) / 100f));

    /// <summary>Each effect of a kind, as often as it names the character.</summary>
    static IEnumerable<BondsEffectData> Concerning(List<BondsEffectData> effects, uint characterId, BondsEffectValueType type) =>
        from effect in effects
        from target in effect.targetCharacterArray
        where effect.valueType == type && target == characterId
        select effect;
}
