using System.Runtime.CompilerServices;
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>
/// What a member card is worth: at its level, with what its episodes added, and with the boosts of the area items that are
/// placed. Of a map of placed items only the keys count; none means no boosts.
/// </summary>
public static partial class SituationUtility
{
    static MasterDataManager Master => MasterDataManager.Instance;

    public static uint GetParameter(UserSituation userSituation, SituationParameter paramType) =>
        GetParameter(userSituation.situationId, paramType, userSituation.level);

    /// <summary>Without boosts. A level that the card doesn't have is reported and worth nothing.</summary>
    public static uint GetParameter(uint situationId, SituationParameter paramType, uint level)
    {
        if (ParametersAt(situationId, level) is not { } basic)
            return 0;
        var added = UserDataManager.Instance.AppendParameterMap?.Get(situationId);
        return Pick(paramType, basic.performance, basic.technique, basic.visual)
            + (added == null ? 0 : Pick(paramType, added.performance, added.technique, added.visual));
    }

    /// <summary>Of a card that the player owns, without boosts.</summary>
    public static uint GetParameterTotal(uint situationId) => Owned(situationId) is { } card
        ? GetParameter(card, SituationParameter.Performance) + GetParameter(card, SituationParameter.Technique)
            + GetParameter(card, SituationParameter.Visual)
        : 0;

    /// <summary>With boosts and not rounded, as a play scores with it.</summary>
    public static float GetParameterIncludeAreaItemBonus(UserSituation card, SituationParameter paramType,
        IReadOnlyDictionary<uint, bool>? putAreaItemMap) => CalculateAreaItemBonus(
            GetParameter(card, paramType),
            GetPutAreaItemParameterBonusFixedValue(card.situationId, paramType, putAreaItemMap),
            GetPutAreaItemParameterBonusRateValue(card.situationId, paramType, putAreaItemMap) + 1);

    /// <summary>Of a card that the player owns; halves go to the even neighbour.</summary>
    public static uint GetParameterTotalIncludeAreaItemBonus(uint situationId, IReadOnlyDictionary<uint, bool>? putAreaItemMap)
    {
        if (Owned(situationId) is not { } card)
            return 0;
        float Boosted(SituationParameter kind) => GetParameterIncludeAreaItemBonus(card, kind, putAreaItemMap);
        return (uint)MathF.Round(Boosted(SituationParameter.Performance)
            + (Boosted(SituationParameter.Technique) + Boosted(SituationParameter.Visual)));
    }

    public static float CalculateAreaItemBonus(uint parameter, float fixedValue, float rateValue) => (parameter + fixedValue) * rateValue;

    public static float GetPutAreaItemParameterBonusFixedValue(uint situationId, SituationParameter paramType,
        IReadOnlyDictionary<uint, bool>? putAreaItemMap) =>
        SumOfBoosts(situationId, paramType, putAreaItemMap, MasterAreaItem.VALUE_TYPE_REAL_VALUE);

    /// <summary>As a fraction: 0.1 for ten percent.</summary>
    public static float GetPutAreaItemParameterBonusRateValue(uint situationId, SituationParameter paramType,
        IReadOnlyDictionary<uint, bool>? putAreaItemMap) =>
        SumOfBoosts(situationId, paramType, putAreaItemMap, MasterAreaItem.VALUE_TYPE_RATE) / 100f;

    public static bool isSituationIncludedAreaItemTargetBand(uint situationId, uint areaItemId) =>
        DeckUtility.GetMasterSituationData(situationId) is { } card && Master.GetMasterCharacterInfo(card.characterId) is { } member
        && Master.GetMasterAreaItem(areaItemId)?.targetBandIds?.Contains(member.bandId) == true;

    public static bool isSituationIncludedAreaItemTargetAttribute(uint situationId, uint areaItemId) =>
        DeckUtility.GetMasterSituationData(situationId)?.attribute is { } attribute
        && Master.GetMasterAreaItem(areaItemId)?.targetAttributes?.Contains(attribute) == true;

    /// <summary>The card's own values at a level, as anybody who owns it has them.</summary>
    internal static MasterSituationParameter? ParametersAt(uint situationId, uint level)
    {
        if (DeckUtility.GetMasterSituationData(situationId)?.parameterMap is { } levels && levels.TryGetValue(level, out var parameters))
            return parameters;
        Log.Error($"The card {situationId} has no level {level}");
        return null;
    }

    static float SumOfBoosts(uint situationId, SituationParameter kind, IReadOnlyDictionary<uint, bool>? putAreaItemMap, string valueType)
    {
        var sum = 0f;
        foreach (var id in putAreaItemMap?.Keys ?? [])
        {
            if (Master.GetMasterAreaItem(id) is not { } item)
                Log.Error($"There is no area item {id}");
            else if (string.Equals(item.valueType, valueType, StringComparison.OrdinalIgnoreCase)
                && isSituationIncludedAreaItemTargetBand(situationId, id) && isSituationIncludedAreaItemTargetAttribute(situationId, id))
                sum += Pick(kind, item.performance, item.technique, item.visual);
        }
        return sum;
    }

    static T Pick<T>(SituationParameter kind, T performance, T technique, T visual) where T : struct => kind switch
    {
        SituationParameter.Performance => performance,
        SituationParameter.Technique => technique,
        SituationParameter.Visual => visual,
        _ => default,
    };

    static UserSituation? Owned(uint situationId, [CallerMemberName] string caller = "")
    {
        if (DeckUtility.GetUserSituationData(situationId) is { } card)
            return card;
        Log.Error($"<SituationUtility.{caller}> situation is not exist : situation id = {situationId}");
        return null;
    }
}
