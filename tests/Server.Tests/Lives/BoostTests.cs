/*
 * Checks how boosts come back with time, what spending does to the countdown, and what buying them
 * costs. The theory on recovery calls RecoveredUntil on a plain value. The other tests move the
 * server's clock or change holdings by text orders and read the outcome back as a client would.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class BoostTests : ServerTest
{
    const ulong Minute = 60_000;

    [Theory]
    [InlineData(4, 5, 4, 30, 4, 5)]
    [InlineData(4, 5, 5, 30, 5, 35)]
    [InlineData(4, 5, 100, 30, 8, 125)]
    [InlineData(9, 5, 100, 30, 10, null)]
    [InlineData(12, 5, 100, 30, 12, null)]
    [InlineData(4, null, 100, 30, 4, 130)]
    [InlineData(4, 9000, 100, 30, 4, 130)]
    [InlineData(4, 5, 100, 0, 4, null)]
    public void Boosts_come_back_one_an_interval_up_to_the_limit(uint held, int? next, uint now, uint interval, uint then, int? nextThen)
    {
        // With 4 held, the next due at 5 and an interval of 30, minute 100 has passed 5, 35, 65
        // and 95: four more make 8, and the next is due at 125. A next time of 9000 lies more than
        // one interval ahead, so it gives way to 100 + 30, just as a missing one does.
        var recovered = new UserLiveBoost { liveBoost = held, recoverAt = (ulong?)next * Minute }
            .RecoveredUntil(now * Minute, new() { limitLiveBoost = 10, recoverLiveBoostMinute = interval });

        Assert.Equal((then, (ulong?)nextThen * Minute), (recovered.liveBoost, recovered.recoverAt));
    }

    [Fact]
    public async Task Time_at_the_limit_earns_nothing_and_spending_more_keeps_the_countdown()
    {
        var caller = await Caller.Register(Server.Address);
        async Task<UserLiveBoost> Boosts() => (await caller.Get<UserLiveBoost>($"user/{caller.Account.userId}/liveboost")).Answer!;

        Server.Order("time +5h");
        Server.Order("take live_boost 0 3");
        var spent = await Boosts();
        Assert.Equal(7u, spent.liveBoost);

        // One boost comes back after 30 of the 40 minutes, so 7 + 1 = 8 can be spent. The next
        // stays due at minute 60 and does not start over with the spending.
        Server.Order("time +40m");
        Server.Order("take live_boost 0 8");
        var empty = await Boosts();
        Assert.Equal((0u, spent.recoverAt + 30 * Minute), (empty.liveBoost, empty.recoverAt));
    }

    /// <summary>
    /// Ten boosts cost 100 stars and three cost 50, while four are not on offer. A purchase may
    /// bring the holding to 100 but not beyond: 10 + 80 + 10 fits, 10 + 81 + 10 does not.
    /// </summary>
    [Theory]
    [InlineData("give live_boost 0 80", 10, HttpStatusCode.OK, 100, 2900)]
    [InlineData("give live_boost 0 81", 10, HttpStatusCode.Conflict, 91, 3000)]
    [InlineData("take star 0 2950", 3, HttpStatusCode.OK, 13, 0)]
    [InlineData("take star 0 2951", 3, HttpStatusCode.Conflict, 10, 49)]
    [InlineData("seed 1", 4, HttpStatusCode.NotFound, 10, 3000)]
    public async Task Stars_buy_boosts_that_are_on_offer_and_fit(string order, uint asked, HttpStatusCode status, uint boosts, uint stars)
    {
        var caller = await Caller.Register(Server.Address);
        Server.Order(order);

        var bought = await caller.Call<UserLiveBoost>(
            HttpMethod.Put, $"user/{caller.Account.userId}/liveboost", new Recover { recoverValue = asked });

        var tables = await caller.Tables();
        Assert.Equal((status, boosts, stars), (bought.Status, tables.userLiveBoost!.liveBoost, tables.user!.userGamedata!.freeStar));
    }
}
