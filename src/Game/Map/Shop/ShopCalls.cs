using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Map;

/// <summary>A shop's things, each at the level that the player could buy next.</summary>
public sealed class GetUserAreaShopListAPI(uint shopId)
    : APICaller<UserShoplistRequest, UserShoplistResponse>(Method.GET, new() { userId = PlayerId, shopId = shopId })
{
    protected override string Path => $"user/{PlayerId}/shop/{Request.shopId}/list";
}

/// <summary>Buys a thing. It lies in the warehouse until it is placed.</summary>
public sealed class AreaShopBuyAPI(uint shopListId, uint shopId)
    : APICaller<UserAreaItemRequest, SuiteUserShoplistResponse>(Method.POST, new())
{
    protected override string Path => $"suite/user/{PlayerId}/shop/{shopId}/list/{shopListId}";
}

/// <summary>Raises a thing that the player owns by one level.</summary>
public sealed class AreaShopUpgradeAPI(uint shopListId, uint shopId)
    : APICaller<UserAreaItemRequest, SuiteUserShoplistResponse>(Method.PUT, new())
{
    protected override string Path => $"suite/user/{PlayerId}/shop/{shopId}/list/{shopListId}";
}

public sealed class GetUserMusicShopListAPI(uint shopId) : APICaller<EmptyRequest, UserMusicShopResponse>(Method.GET, new())
{
    protected override string Path => $"user/{PlayerId}/shop/{shopId}/musicshop";
}

public sealed class MusicShopBuyAPI(uint shopId, uint musicShopId)
    : APICaller<EmptyRequest, SuiteUserMusicShopResponse>(Method.POST, new())
{
    protected override string Path => $"suite/user/{PlayerId}/shop/{shopId}/musicshop/{musicShopId}";
}
