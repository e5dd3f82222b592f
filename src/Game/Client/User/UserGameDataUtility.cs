/*
 * Combines the player's tables from UserDataManager with the master data: experience between
 * ranks, whether prices can be paid, which gachas are open, and the names of pictures. The methods
 * keep no state and read both managers at each call, so a result holds only until the next update.
 * Both experience methods share ExpBetween and differ in the table they look ranks up in.
 */
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Client;

/// <summary>Answers that need both the player's tables and the game's.</summary>
public static partial class UserGameDataUtility
{
    /// <summary>What the player lacks, as bits.</summary>
    public const uint RESOURCE_REQUIRE_OK = 0, RESOURCE_REQUIRE_ERROR_COIN = 1, RESOURCE_REQUIRE_ERROR_ITEM = 2,
        RESOURCE_REQUIRE_ERROR_STAR = 4;

    /// <summary>The experience gained on the way from one player rank to another.</summary>
    public static uint CalculateExpDiff(uint rankFrom, uint expFrom, uint rankTo, uint expTo) =>
        ExpBetween(rankFrom, expFrom, rankTo, expTo, rank => MasterDataManager.Instance.GetMasterPlayerExpTableMap()?.Get(rank)?.exp);

    /// <summary>
    /// Without the band table each rank on the way is logged and adds nothing, which leaves only
    /// the difference of the two experience values.
    /// </summary>
    public static uint CalculateBandExpDiff(uint rankFrom, uint expFrom, uint rankTo, uint expTo) =>
        ExpBetween(rankFrom, expFrom, rankTo, expTo, rank => MasterDataManager.Instance.GetMasterBandExpTableMap()?.Get(rank)?.exp);

    /// <summary>
    /// The highest rank is the one whose successor has no entry. If the table is missing, every
    /// rank counts as the highest.
    /// </summary>
    public static bool IsPlayerRankMax(uint rank) => !(MasterDataManager.Instance.GetMasterPlayerExpTableMap()?.IsExist(rank + 1) ?? false);

    /// <summary>Each price is compared alone; the server adds them up.</summary>
    public static uint HaveEnoughPlayerResouces(uint coin, uint star, PlayerResourceList? resourceList)
    {
        var user = UserDataManager.Instance.UserInfo ?? new();
        var lacking = LacksCoins(coin) | LacksStars(star);
        foreach (var price in resourceList?.entries ?? [])
        {
            // The bits gather over all prices: too few coins and too few of an item give 1 | 2 =
            // 3. With 100 coins, prices of 80 and 50 both pass, as neither alone exceeds 100.
            // Kinds without a case here never count as lacking.
            lacking |= MasterDataManager.Instance.ConvertPlayerResourceTypeToEnumType(price.resourceType) switch
            {
                ResourceType.star or ResourceType.paid_star => LacksStars(price.quantity),
                ResourceType.coin => LacksCoins(price.quantity),
                ResourceType.item when UserDataManager.Instance.GetItemQuantity(price.resourceId) < price.quantity =>
                    RESOURCE_REQUIRE_ERROR_ITEM,
                _ => RESOURCE_REQUIRE_OK,
            };
        }
        return lacking;

        uint LacksCoins(uint needed) => user.coin < needed ? RESOURCE_REQUIRE_ERROR_COIN : RESOURCE_REQUIRE_OK;

        uint LacksStars(uint needed) => user.Stars < needed ? RESOURCE_REQUIRE_ERROR_STAR : RESOURCE_REQUIRE_OK;
    }

    /// <summary>The gachas that are open to this player now.</summary>
    public static List<MasterGacha> GetMyValidGachaList() =>
        [.. MasterDataManager.Instance.GetMasterGacha()?.entries?.Values.Where(IsOpenToMe) ?? []];

    public static bool IsOpenToMe(MasterGacha gacha) =>
        gacha.IsOpen(TimeUtility.GetNowTime(), UserDataManager.Instance.RegistrationInfo?.tutorialEndedAt);

    /// <summary>How the names of a band's pictures end; null for a band that doesn't exist.</summary>
    public static string? PictureNameOf(uint bandId) => (BandIdName)bandId switch
    {
        BandIdName.Corvanta => "corv",
        BandIdName.Ebbenhall => "ebbenhall",
        BandIdName.Tamberlux => "tbx",
        BandIdName.Solvinette => "solvin",
        BandIdName.Nightvane => "nightvane",
        _ => null,
    };

    /// <summary>
    /// An unknown band gives an empty name rather than null.
    /// </summary>
    public static string GetBandGaugeSpriteName(uint bandId) => PictureNameOf(bandId) is { } band ? $"gauge_band_{band}" : "";

    public static string GetGachaTicketSpriteName(string? gachaTicketType) => gachaTicketType switch
    {
        "normal_ticket" => "ticket_r_middle",
        "over_the_3_star_ticket" or "fixed_4_star_ticket" => "ticket_sr_middle",
        _ => "",
    };

    /// <summary>
    /// A rank's entry counts as the experience from the rank before it up to that rank, so the sum
    /// starts after rankFrom and includes rankTo. From rank 3 with 50 to rank 5 with 20, where
    /// ranks 4 and 5 take 100 and 120, it gives 20 + 220 - 50 = 190. Within one rank it is expTo -
    /// expFrom.
    /// </summary>
    static uint ExpBetween(uint rankFrom, uint expFrom, uint rankTo, uint expTo, Func<uint, uint?> expOfRank)
    {
        var sum = 0u;
        for (var rank = rankFrom + 1; rank <= rankTo; rank++)
        {
            if (expOfRank(rank) is { } exp)
                sum += exp;
            else
                Log.Error($"<UserGameDataUtility.GetNecessaryExpForRankUp> rank is invalid value : rank = {rank}");
        }
        return expTo + sum - expFrom;
    }
}
