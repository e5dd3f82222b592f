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
        Assert.Null(items.Get(2, 20));
        Assert.Equal(500u, songs.Get(3, 30)?.amount);
        Assert.Null(new MasterMusicShopMap().Get(3, 30));
    }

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

    static void ComesBackWhole<T>(T bundle)
    {
        var bytes = Serializer.Serialize(bundle!);
        var read = Serializer.Deserialize<T>(bytes);

        Assert.All(typeof(T).GetProperties(), table => Assert.NotNull(table.GetValue(read)));
        Assert.Equivalent(bundle, read, strict: true);
        Assert.Equal(bytes, Serializer.Serialize(read!));
    }
}
