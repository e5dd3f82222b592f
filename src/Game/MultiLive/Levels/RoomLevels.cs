using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.MultiLive.VaskRoomProperties;

namespace Lanelight.MultiLive;

/// <summary>Which levels of rooms there are today, and what the player's deck has to show for them.</summary>
public static class RoomLevels
{
    public static uint MainDeckTotal => DeckUtility.GetMainUserDeck() is { } deck
        ? DeckUtility.GetDeckTotalParameterIncludeAreaItemBonus(deck, DeckUtility.PlacedAreaItems)
        : 0;

    public static List<MasterMultiLiveDifficulty> Everyday =>
        [.. Master.GetMasterMultiLiveDifficultyMap()?.entries?.Values.OrderBy(level => level.seq).AsEnumerable() ?? []];

    static MasterDataManager Master => MasterDataManager.Instance;

    /// <param name="dayOfWeek">1 for Sunday to 7 for Saturday.</param>
    public static List<MasterWeeklyMultiLiveDifficulty> OfDay(uint dayOfWeek) =>
    [
        .. from level in Master.GetMasterWeeklyMultiLiveDifficultyMap()?.entries?.Values.AsEnumerable() ?? []
           where level.dayOfWeek == dayOfWeek
           orderby level.seq
           select level,
    ];

    /// <summary>Whether weekly rooms are offered at all; neither end of a term belongs to it.</summary>
    public static bool IsWeeklyTerm(IEnumerable<MasterCommonConfig> configs, ulong now) => configs.Any(config =>
        nameof(MasterCommonConfig.ConfigType.WEEKLY_MULTI_VALID_TERM).Equals(config.commonConfigType, StringComparison.OrdinalIgnoreCase)
        && "true".Equals(config.value, StringComparison.OrdinalIgnoreCase) && config.startAt < now && now < config.endAt);

    public static MasterWeeklyMultiLiveDifficulty? Weekly(uint id) => Master.GetMasterWeeklyMultiLiveDifficultyMap()?.Get(id);

    /// <summary>A level of either kind, whatever its day.</summary>
    public static MasterMultiLiveDifficulty? Find(RoomType roomType, uint id) => roomType switch
    {
        RoomType.Normal => Master.GetMasterMultiLiveDifficulty(id),
        RoomType.Weekly when Weekly(id) is { } weekly => new(weekly),
        _ => null,
    };

    public static bool IsOpenToday(RoomType roomType, uint id) =>
        roomType != RoomType.Weekly || Weekly(id)?.dayOfWeek == TimeUtility.GetNowDayOfWeekAsUInt();

    /// <summary>What a room is created with: only weekly levels have a type.</summary>
    public static string LiveDifficultyTypeOf(RoomType roomType, uint id) =>
        roomType == RoomType.Weekly ? Weekly(id)?.multiLiveDifficultyType ?? "" : "";

    /// <summary>The day has changed since the levels were listed: says so, and leads back to the entrance.</summary>
    public static void RefuseOtherDay(Action? beforeLeaving = null) =>
        Dialogs.Tell("dialog_weekdayRoomInvalidError_title", "dialog_weekdayRoomInvalidError_message", () =>
        {
            beforeLeaving?.Invoke();
            ScreenManager.Instance.ChangeUIScreen(MenuScreenType.MultiPlayEntrance, isForward: false, nextScreenAnimationIsForward: false);
        }, layer: DisplayLayerType.Layer_DialogTop);
}
