/*
 * Checks the large master and player bundles in a round trip, and the small rules that the tables
 * add to their data: finding offers, reading limits and moving dates to a season. The round trips
 * take their content from Filled and share ComesBackWhole.
 */
namespace Lanelight.Protocol.Tests;

public class TableTests
{
    static readonly QovSerializer Serializer = new();

    [Fact]
    public void A_master_bundle_with_every_table_filled_comes_back_whole() =>
        ComesBackWhole(Filled.Of<SuiteMasterGetResponse>());

    [Fact]
    public void A_player_with_every_table_filled_comes_back_whole() =>
        ComesBackWhole(Filled.Of<SuiteUserGetResponse>());

    [Fact]
    public void An_offer_is_found_by_shop_and_goods_the_first_one_first()
    {
        var items = new MasterShoplistMap
        {
            entries = new()
            {
                [9] = null!,
                [8] = new() { shopId = 1, areaItemId = 20, amount = 100 },
                [2] = new() { shopId = 2, areaItemId = 10, amount = 200 },
                [5] = new() { shopId = 1, areaItemId = 10, amount = 300 },
                [1] = new() { shopId = 1, areaItemId = 10, amount = 400 },
            },
        };
        var songs = new MasterMusicShopMap { entries = new() { [7] = new() { shopId = 3, musicId = 30, amount = 500 } } };

        Assert.Equal(300u, items.Get(1, 10)?.amount);
        // Shop 2 and goods 20 both occur, but not in one offer.
        Assert.Null(items.Get(2, 20));
        Assert.Equal(500u, songs.Get(3, 30)?.amount);
        Assert.Null(new MasterMusicShopMap().Get(3, 30));
    }

    /// <summary>
    /// Zero days still mark a gacha for new players; only null does not. Days are multiplied by
    /// 86,400, so 14 gives 1,209,600, and the largest uint needs 64 bits.
    /// </summary>
    [Theory]
    [InlineData(null, false, 0ul)]
    [InlineData(0u, true, 0ul)]
    [InlineData(14u, true, 1_209_600ul)]
    [InlineData(uint.MaxValue, true, 371_085_174_288_000ul)]
    public void A_gacha_for_new_players_says_how_long_it_stays(uint? days, bool rookie, ulong seconds)
    {
        var gacha = new MasterGacha { rookieAt = days };

        Assert.Equal((rookie, seconds), (gacha.IsRookie, gacha.RookieAtSecond));
    }

    [Theory]
    [InlineData(null, false)]
    [InlineData(0u, false)]
    [InlineData(1u, true)]
    public void Spins_are_limited_by_a_number_above_zero(uint? limit, bool limited) =>
        Assert.Equal(limited, new MasterGachaPaymentMethod { maxSpinLimit = limit }.IsLimitedSpin);

    [Fact]
    public void Offers_begin_again_with_each_season_and_other_dates_stay()
    {
        static ulong Day(double day) => (ulong)(Season.First.AddDays(day) - DateTime.UnixEpoch).TotalMilliseconds;
        var never = (ulong)(new DateTime(2099, 12, 31) - DateTime.UnixEpoch).TotalMilliseconds;
        // The same object is put in both event maps, so it must be moved once only: day -13
        // becomes 71, not 155.
        var open = new MasterEvent { startAt = Day(-13), endAt = Day(27.5) };
        var master = new SuiteMasterGetResponse
        {
            masterEventMap = new() { entries = new() { [1] = open } },
            masterEventMapForExchanges = new() { entries = new() { [1] = open } },
            masterGachaMap = new() { entries = new() { [1] = new() { publishedAt = Day(0), closedAt = never } } },
        };

        Season.Move(master, 3);

        Assert.Equal((Day(71), Day(111.5)), (open.startAt, open.endAt));
        // The opening moves by 84 days, while the closing date in 2099 stands for no end and is
        // kept.
        Assert.Equal((Day(84), never), (master.masterGachaMap.Get(1)!.publishedAt, master.masterGachaMap.Get(1)!.closedAt));
        Assert.Equal((2, 3), (Season.At(Season.First.AddDays(83.9)), Season.At(Season.First.AddDays(84))));
    }

    static void ComesBackWhole<T>(T bundle)
    {
        var bytes = Serializer.Serialize(bundle!);
        var read = Serializer.Deserialize<T>(bytes);

        // Checked on its own, because two tables that are both null would pass as equivalent.
        Assert.All(typeof(T).GetProperties(), table => Assert.NotNull(table.GetValue(read)));
        Assert.Equivalent(bundle, read, strict: true);
        // Writing the result again must give the same bytes, so the order of entries is kept as
        // well.
        Assert.Equal(bytes, Serializer.Serialize(read!));
    }
}
