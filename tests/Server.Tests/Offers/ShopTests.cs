/*
 * Tests buying, upgrading and placing area items, and buying songs, against a server of its own
 * with a freshly registered caller. Order sends POST to buy a first level and PUT to raise it,
 * Place puts an owned thing into an area, and BuySong buys from the record shop. Server.Order sets
 * coins and items just below or exactly at a price, so that the tests hit the border. A refusal is
 * read from the status, and the balances afterwards show whether it cost anything.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class ShopTests : ServerTest, IAsyncLifetime
{
    Caller caller = null!;

    /// <summary>
    /// Worked out at each use, because the caller is only set in InitializeAsync.
    /// </summary>
    string User => $"user/{caller.Account.userId}";

    /// <summary>
    /// xUnit makes a new instance for each test and awaits this before it, when the base
    /// constructor has already started the server.
    /// </summary>
    public async Task InitializeAsync() => caller = await Caller.Register(Server.Address);

    public Task DisposeAsync() => Task.CompletedTask;

    [Fact]
    public async Task A_thing_is_bought_and_raised_level_by_level_and_only_its_last_level_is_kept()
    {
        // Ids 101 to 103 are three levels of one thing. The first can't be reached by an upgrade,
        // and the second can't be bought outright.
        Assert.Equal(HttpStatusCode.Conflict, (await Order(HttpMethod.Put, 101)).Status);
        Assert.Equal(HttpStatusCode.Conflict, (await Order(HttpMethod.Post, 102)).Status);
        Assert.Equal(HttpStatusCode.Conflict, (await Order(HttpMethod.Post, 11)).Status);
        await Order(HttpMethod.Post, 101);
        Assert.Equal(HttpStatusCode.Conflict, (await Order(HttpMethod.Post, 101)).Status);
        // Level 103 is refused while 101 is held, because no level may be skipped.
        Assert.Equal(HttpStatusCode.Conflict, (await Order(HttpMethod.Put, 103)).Status);
        await Order(HttpMethod.Put, 102);

        var last = (await Order(HttpMethod.Put, 103)).Answer!;

        // A new account has 30000 coins, and the three levels cost 1500, 6000 and 13500, which
        // leaves 9000. The refused calls before took nothing.
        Assert.Equal(30000u - 1500 - 6000 - 13500, last.updateResources!.user!.userGamedata!.coin);
        Assert.Equal(103u, Assert.Single(last.updateResources.userAreaItemMap!.entries!.Keys));
        Assert.Equal("sold_out", last.userShopList!.entries!.Single(row => row.areaItemCategory == 10).status);
        Assert.Equal(HttpStatusCode.Conflict, (await Order(HttpMethod.Put, 103)).Status);
    }

    [Fact]
    public async Task A_purchase_that_is_one_coin_short_changes_nothing()
    {
        await Order(HttpMethod.Post, 101);
        // 30000 less 1500 for the first level and 22501 here leaves 5999, one below the 6000 that
        // level 102 costs.
        Server.Order("take coin 0 22501");

        Assert.Equal(HttpStatusCode.Conflict, (await Order(HttpMethod.Put, 102)).Status);

        var list = (await caller.Get<UserShoplistResponse>($"{User}/shop/1/list")).Answer!;
        // The offer still stands as an upgrade to 102, so the refused call moved neither the coins
        // nor the level.
        Assert.Equal((5999ul, 102u), (list.userGamedata!.coin, list.entries!.Single(row => row.status == "upgrade").areaItemId));
        Server.Order("give coin 0 1");
        Assert.Equal(0ul, (await Order(HttpMethod.Put, 102)).Answer!.updateResources!.user!.userGamedata!.coin);
    }

    [Fact]
    public async Task An_upgrade_that_is_one_material_short_keeps_the_coins()
    {
        await Order(HttpMethod.Post, 101);
        // Leaves one piece fewer than level 102 needs, so that giving back a single one is enough.
        Server.Order("take item 41 4");

        Assert.Equal(HttpStatusCode.Conflict, (await Order(HttpMethod.Put, 102)).Status);

        Server.Order("give item 41 1");
        Assert.Equal(30000ul - 1500 - 6000, (await Order(HttpMethod.Put, 102)).Answer!.updateResources!.user!.userGamedata!.coin);
        // 22500 coins are left and the level costs 13500, so it isn't the coins that bar this
        // upgrade.
        Assert.Equal(HttpStatusCode.Conflict, (await Order(HttpMethod.Put, 103)).Status);
    }

    [Fact]
    public async Task Only_an_owned_thing_is_placed_and_it_takes_its_spawn_point_from_the_other()
    {
        Assert.Equal(HttpStatusCode.BadRequest, (await Place(1, 81)).Status);
        await Order(HttpMethod.Post, 81);
        await Order(HttpMethod.Post, 91);
        // The thing is owned by now, but it has no place in area 4.
        Assert.Equal(HttpStatusCode.NotFound, (await Place(4, 81)).Status);

        // Both things share one spawn point in area 1. After 91 is placed the list holds only 91,
        // so 81 was moved out.
        foreach (var thing in (uint[])[81, 91])
            Assert.Equal(thing, Assert.Single((await Place(1, thing)).Answer!.entries![0].areaItemIds!));
    }

    [Fact]
    public async Task The_story_opens_the_record_shop_and_brings_things_into_it_and_a_song_is_sold_once()
    {
        Assert.Equal(HttpStatusCode.BadRequest, (await BuySong(3)).Status);
        // Raises the rank far up, so that only the reading of chapters decides what opens.
        Server.Order("give rank_exp 0 100000");
        for (var chapter = 1; chapter <= 3; chapter++)
            await ReadChapter(chapter);
        Assert.DoesNotContain(21u, await Offers(2));

        // Chapter 4 brings in two things, and reading it again reports none, though the thing
        // stays on offer.
        Assert.Equal([21u, 51], await ReadChapter(4));
        Assert.Empty(await ReadChapter(4));
        Assert.Contains(21u, await Offers(2));

        // One piece too few gives a conflict, where the closed shop gave a bad request before.
        Server.Order("take item 31 1");
        Assert.Equal(HttpStatusCode.Conflict, (await BuySong(3)).Status);
        Server.Order("give item 31 1");
        Assert.Contains((await BuySong(3)).Answer!.updateResources!.userMusicInventoryList!.entries!, song => song.musicId == 3);
        Assert.Equal(HttpStatusCode.Conflict, (await BuySong(3)).Status);
    }

    /// <returns>The things that it brought into the shops.</returns>
    async Task<IEnumerable<uint>> ReadChapter(int chapter)
    {
        // The status is ignored. A chapter that opens nothing may leave the list null, which
        // counts as empty.
        var (_, answer) =
            await caller.Call<SuiteUserMainStoryResponse>(HttpMethod.Post, $"suite/{User}/mainstory/{chapter}", new EmptyRequest());
        return (answer!.newlyOpenedContents?.entries ?? [])
            .Where(opened => opened.contentType == "shop_list").Select(opened => opened.contentId);
    }

    async Task<IEnumerable<uint>> Offers(int shop) =>
        (await caller.Get<UserShoplistResponse>($"{User}/shop/{shop}/list")).Answer!.entries!.Select(row => row.areaItemId);

    /// <summary>
    /// Covers shop 1 only. The method chooses the deed: POST buys and PUT upgrades.
    /// </summary>
    Task<(HttpStatusCode Status, SuiteUserShoplistResponse? Answer)> Order(HttpMethod method, int offer) =>
        caller.Call<SuiteUserShoplistResponse>(method, $"suite/{User}/shop/1/list/{offer}", new UserAreaItemRequest());

    Task<(HttpStatusCode Status, UserAreaList? Answer)> Place(int area, uint thing) =>
        caller.Call<UserAreaList>(HttpMethod.Put, $"{User}/area/{area}/item/{thing}", new UserAreaItemRequest());

    Task<(HttpStatusCode Status, SuiteUserMusicShopResponse? Answer)> BuySong(int song) =>
        caller.Call<SuiteUserMusicShopResponse>(HttpMethod.Post, $"suite/{User}/shop/3/musicshop/{song}", new EmptyRequest());
}
