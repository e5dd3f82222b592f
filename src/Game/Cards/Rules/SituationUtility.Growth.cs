using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>Limits and experience of cards. A card that the player doesn't own is reported and has none.</summary>
partial class SituationUtility
{
    public static uint GetLevelLimit(UserSituation userSituation)
    {
        var limit = Growth(userSituation)?.LevelLimit ?? 0;
        if (limit == 0)
            Log.Error($"Unknown training status: {userSituation.trainingStatus}");
        return limit;
    }

    public static uint GetCurrentTotalExp(uint situationId) => Growth(Owned(situationId))?.TotalExp ?? 0;

    public static uint GetMaxTotalExp(uint situationId) => Growth(Owned(situationId))?.MaxTotalExp ?? 0;

    public static int NeedExpForLevelMax(uint situationId) => (int)(GetMaxTotalExp(situationId) - GetCurrentTotalExp(situationId));

    /// <summary>Follows from the rarity, so that the card needn't be owned.</summary>
    public static uint GetSkillLevelLimit(uint situationId) =>
        Growth(GetExchangeItemInfoModeUserSituation(situationId))?.SkillLevelLimit ?? 0;

    public static uint GetCurrentSkillLevelTotalExp(uint situationId) => Growth(Owned(situationId))?.TotalSkillExp ?? 0;

    public static uint GetMaxSkillLevelTotalExp(uint situationId) =>
        Growth(GetExchangeItemInfoModeUserSituation(situationId))?.MaxTotalSkillExp ?? 0;

    public static int NeedExpForSkillLevelMax(uint situationId) =>
        (int)(GetMaxSkillLevelTotalExp(situationId) - GetCurrentSkillLevelTotalExp(situationId));

    public static bool IsTrained(UserSituation card) =>
        string.Equals(card.trainingStatus, nameof(SituationSpecialTrainingStatus.done), StringComparison.OrdinalIgnoreCase);

    /// <summary>Of all the player's cards together.</summary>
    public static long CountDuplicates() => UserDataManager.Instance.Situation?.entries?.Values.Sum(card => card.duplicateCount) ?? 0;

    /// <summary>A further copy of an owned card, as it waits: untrained and at level 1.</summary>
    public static UserSituation GetWaitingRoomModeUserSituation(UserSituation target)
    {
        var copy = GetExchangeItemInfoModeUserSituation(target.situationId);
        (copy.userId, copy.createdAt, copy.duplicateCount) = (target.userId, target.createdAt, target.duplicateCount);
        return copy;
    }

    /// <summary>A card that nobody owns yet, as it is offered.</summary>
    public static UserSituation GetExchangeItemInfoModeUserSituation(uint situationId) => new()
    {
        situationId = situationId,
        level = 1,
        skillLevel = 1,
        trainingStatus = nameof(SituationSpecialTrainingStatus.not_doing),
        illust = nameof(SituationSpecialTrainingResourceStatus.normal),
    };

    /// <summary>None for a card that the master data doesn't have.</summary>
    internal static CardGrowth? Growth(UserSituation? owned) =>
        owned != null && Master.LoadMasterData() is { } master && DeckUtility.GetMasterSituationData(owned.situationId) is { } card
            ? new CardGrowth(master, card, owned)
            : null;
}
