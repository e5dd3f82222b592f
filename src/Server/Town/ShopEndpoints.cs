/*
 * Answers for two kinds of shop in parallel halves: things to place in areas, and songs. Each half
 * builds its rows afresh from the master tables and what the player owns, and its buying method
 * searches those same rows, so a purchase needs a row that the listing would show. Both listings
 * go through OpenShop before any row is made, and both purchases go through Pay before anything is
 * given. Buying answers with the rows built once more, after the change.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Protocol.GameDefine;
using static Lanelight.Protocol.UserShoplist;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Town;

/// <summary>The town's shops, and the placing of what was bought there. Only what a shop lists now can be bought.</summary>
sealed class ShopEndpoints : EndpointGroup
{
    /// <summary>
    /// POST and PUT on the same offer differ only in the status that its row must have: a thing not
    /// yet owned can't be bought by PUT, nor an upgrade by POST.
    /// </summary>
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Get("user/{user}/shop/{shop}/list",
            call => new UserShoplistResponse { entries = Things(call), userGamedata = call.Player.Gamedata }),
        Post("suite/user/{user}/shop/{shop}/list/{offer}", call => BuyThing(call, STATUS_PURCHASE)),
        Put("suite/user/{user}/shop/{shop}/list/{offer}", call => BuyThing(call, STATUS_UPGRADE)),
        Put("user/{user}/area/{area}/item/{item}", Place) with { IsIdempotent = true },
        Get("user/{user}/shop/{shop}/musicshop", call => new UserMusicShopResponse { entries = Songs(call) }),
        Post("suite/user/{user}/shop/{shop}/musicshop/{offer}", BuySong),
    ];

    /// <summary>One row for each thing: its first level, the one after the player's, or the last when that is reached.</summary>
    /// <remarks>The level that a row names is the one that the player has.</remarks>
    static List<UserShoplist> Things(Call call)
    {
        var (shop, town) = (OpenShop(call, MasterShop.SHOP_TYPE_AREAITEM), call.Player.Town);
        // The order by seq carries over into each group, so the search below for the next level
        // counts on seq rising with the level within a category.
        var offers = call.Master.masterShopListMap!.entries!.Values.Where(offer => offer.shopId == shop).OrderBy(offer => offer.seq)
            .Select(offer => (Offer: offer, Thing: call.Master.masterAreaItemMap!.Get(offer.areaItemId)!));
        List<UserShoplist> rows = [];
        foreach (var levels in offers.GroupBy(level => level.Thing.categoryId))
        {
            var owned = town.BestOwned(levels.Key)?.level ?? 0;
            // With level 2 owned out of 5, the offer for level 3 is picked, and the row is an
            // upgrade that still names level 2. With level 5 owned nothing is higher, so the last
            // offer stands and the row is sold out.
            var (offer, thing) = levels.FirstOrDefault(level => level.Thing.level > owned, levels.Last());
            // Release matters only for a thing that the player has no level of; one already owned
            // stays listed.
            if (owned == 0 && !town.IsReleased(offer))
                continue;
            rows.Add(new()
            {
                userId = call.Player.Id,
                shopId = shop,
                shopListId = offer.shopListId,
                seq = offer.seq,
                amount = offer.amount,
                areaItemId = thing.areaItemId,
                areaItemCategory = thing.categoryId,
                areaItemLevel = Math.Max(owned, 1),
                status = owned == 0 ? STATUS_PURCHASE : thing.level > owned ? STATUS_UPGRADE : STATUS_SOLD_OUT,
            });
        }
        return rows;
    }

    /// <summary>The new level replaces the old one.</summary>
    static SuiteUserShoplistResponse BuyThing(Call call, string status)
    {
        var offer = call.Master.masterShopListMap!.Get(call.Number("offer")) ?? throw Refusal.NotFound("offer");
        // Each category has one row at most, so levels can't be skipped: with level 2 owned, the
        // offer for level 4 has no row and is refused.
        var row = Things(call).Find(row => row.shopListId == offer.shopListId && row.status == status) ?? throw NotOnOffer();
        Pay(call, offer.amount, offer.costs);
        // The old level is looked up and removed before the new one is given; afterwards the
        // search by category could find the new one.
        if (call.Player.Town.BestOwned(row.areaItemCategory) is { } old)
            call.Player.Tables.userAreaItemMap!.entries!.Remove(old.areaItemId);
        call.Player.Give(nameof(ResourceType.area_item), offer.areaItemId, 1);
        return new() { userShopList = new() { entries = Things(call) } };
    }

    static UserAreaList Place(Call call)
    {
        var (town, thing) = (call.Player.Town, call.Master.masterAreaItemMap!.Get(call.Number("item")));
        if (thing == null || thing.areaId != call.Number("area"))
            throw Refusal.NotFound("area_item");
        // Ownership is by exact level, so a level that an upgrade replaced can no longer be
        // placed.
        if (!call.Player.Tables.userAreaItemMap!.IsExist(thing.areaItemId))
            throw new Refusal(400, "area_item_not_owned");
        town.Place(thing);
        // Who comes to see it is missing elsewhere.
        return new() { entries = [.. town.Areas().entries!.Values] };
    }

    /// <summary>
    /// Lists songs whether or not they are published yet; BuySong checks that itself.
    /// </summary>
    static List<UserMusicShop> Songs(Call call)
    {
        var shop = OpenShop(call, MasterShop.SHOP_TYPE_MUSIC);
        var owned = (call.Player.Tables.userMusicInventoryList!.entries ?? []).Select(song => song.musicId).ToHashSet();
        return
        [
            .. call.Master.masterMusicShopMap!.entries!.Values.Where(offer => offer.shopId == shop).OrderBy(offer => offer.seq)
                .Select(offer => new UserMusicShop
                {
                    userId = call.Player.Id,
                    shopId = shop,
                    musicShopId = offer.musicShopId,
                    musicId = offer.musicId,
                    seq = offer.seq,
                    status = owned.Contains(offer.musicId) ? STATUS_SOLD_OUT : STATUS_PURCHASE,
                }),
        ];
    }

    static SuiteUserMusicShopResponse BuySong(Call call)
    {
        var offer = call.Master.masterMusicShopMap!.Get(call.Number("offer")) ?? throw Refusal.NotFound("offer");
        // A song counts as published from that very moment on. This is tested before the shop, so
        // an unpublished song gives 409 even where the shop is unknown or locked.
        var isPublished = call.Master.masterMusicList!.entries!.Any(song => song.musicId == offer.musicId && song.publishedAt <= call.Now);
        if (!isPublished || !Songs(call).Exists(row => row.musicShopId == offer.musicShopId && row.status == STATUS_PURCHASE))
            throw NotOnOffer();
        Pay(call, offer.amount, offer.costs);
        call.Player.Give(nameof(ResourceType.music), offer.musicId, 1);
        return new() { userMusicShopList = new() { entries = Songs(call) } };
    }

    static void Pay(Call call, uint coins, PlayerResourceList? costs)
    {
        call.Player.Take(nameof(ResourceType.coin), 0, coins);
        call.Player.Take(costs);
    }

    /// <summary>The id of the call's shop, which must be of this type and lie in an area that is open to the player.</summary>
    static uint OpenShop(Call call, string type)
    {
        if (call.Master.masterShopMap!.Get(call.Number("shop")) is not { } shop || shop.shopType != type)
            throw Refusal.NotFound("shop");
        // A status row for the area is enough to open it, whatever the row says.
        return call.Player.Tables.userAreaStatusMap!.IsExist(shop.areaId) ? shop.shopId : throw new Refusal(400, "shop_locked");
    }

    static Refusal NotOnOffer() => new(409, "not_on_offer");
}
