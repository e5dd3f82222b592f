/*
 * Shows a player's live boosts and sells more for stars. Both calls book the recovered boosts
 * first, which may alter the table, so even the reading one is marked as changing.
 */
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using static Lanelight.Server.Calls.Endpoint;

namespace Lanelight.Server.Players;

/// <summary>Live boosts: how many a player has, and more of them for stars.</summary>
sealed class LiveBoostEndpoints : EndpointGroup
{
    public override IEnumerable<Endpoint> Endpoints =>
    [
        Get("user/{user}/liveboost", call => call.Player.BookBoosts()) with { Changes = true },
        Put<Recover, UserLiveBoost>("user/{user}/liveboost", Buy),
    ];

    static UserLiveBoost Buy(Call call, Recover order)
    {
        var price = LiveBoostRules.StarsFor(order.recoverValue) ?? throw Refusal.NotFound("offer");
        // Checked before any stars go, because Give would silently cut off what exceeds the
        // capacity: 8 held and 5 ordered are refused at 10.
        if (call.Player.BookBoosts().liveBoost + order.recoverValue > call.Master.constants!.BoostCapacity())
            throw new Refusal(409, "over_limit");
        call.Player.Take(nameof(GameDefine.ResourceType.star), 0, price);
        call.Player.Give(nameof(GameDefine.ResourceType.live_boost), 0, order.recoverValue);
        return call.Player.BookBoosts();
    }
}
