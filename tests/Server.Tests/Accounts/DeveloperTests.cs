/*
 * Checks the calls meant for developers: a server for players refuses them, and a developers'
 * server can reset a player or change its date. The first test uses the inherited Server, the
 * others start their own through StartAnother. Its servers share one folder, so a test can stop
 * one and see what the next still knows.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class DeveloperTests : ServerTest
{
    [Theory]
    [InlineData("GET", "user/1/debug/date")]
    [InlineData("PUT", "user/1/debug/date/1900000000000")]
    [InlineData("DELETE", "user/1/debug/date")]
    [InlineData("POST", "debug/user/1")]
    [InlineData("GET", "example.map")]
    [InlineData("GET", "example")]
    public async Task A_server_for_players_refuses_the_developers_calls(string method, string path)
    {
        // Forbidden is the answer of this kind of server; a developers' server answers GET example
        // with Unauthorized in the test below.
        var caller = await Caller.Register(Server.Address);
        Assert.Equal(HttpStatusCode.Forbidden, (await caller.Call<EmptyResponse>(new(method), path, null)).Status);
    }

    [Fact]
    public async Task A_reset_puts_one_player_back_to_the_beginning()
    {
        // The order of registration matters: the calls below name user 1, which is the first
        // player registered here.
        using var server = StartAnother();
        var (caller, other) = (await Caller.Register(server.Address), await Caller.Register(server.Address));
        // Taken before the gifts, as the state that the reset must bring back.
        var first = await Holdings(caller);
        server.Order("give coin 0 500");
        server.Order("presents 3");

        // Comes before the real reset and must have no effect: even on a developers' server a
        // player can only reset their own account.
        Assert.Equal(HttpStatusCode.Forbidden, (await other.Call<EmptyResponse>(HttpMethod.Post, "debug/user/1", null)).Status);
        await caller.Call<EmptyResponse>(HttpMethod.Post, "debug/user/1", null);
        await caller.LogIn();

        // other still has the 500 coins and 3 presents, so the reset took nothing from anyone but
        // caller.
        Assert.Equal(first, await Holdings(caller));
        Assert.Equal((first.Coins + 500, first.Presents + 3), await Holdings(other));
        // Dates are Unix milliseconds, so 5 lies at the very start of 1970 and is refused.
        Assert.Equal(HttpStatusCode.BadRequest, (await caller.Call<EmptyResponse>(HttpMethod.Put, "user/1/debug/date/5", null)).Status);
        Assert.Equal(HttpStatusCode.Unauthorized, (await caller.Get<EmptyResponse>("example")).Status);

        // Returns a tuple, which Assert.Equal compares by value.
        static async Task<(ulong Coins, ulong Presents)> Holdings(Caller player)
        {
            var tables = await player.Tables();
            return (tables.user!.userGamedata!.coin, tables.userResourceCount!.present);
        }
    }

    [Fact]
    public async Task A_changed_date_outlives_the_server_until_it_is_reset_but_never_reaches_players()
    {
        // The steps build on each other, each on a freshly started server: set the date, find it
        // kept after a restart, see a players' server ignore it, delete it, and find it still gone
        // after one more restart.
        var later = DateTimeOffset.UtcNow.AddDays(40).ToUnixTimeMilliseconds();
        Assert.Equal(40, await DaysAheadAfter(HttpMethod.Put, $"/{later}"));
        Assert.Equal(40, await DaysAheadAfter(HttpMethod.Get));
        Assert.Equal(0, await DaysAheadAfter(HttpMethod.Get, isForDevelopers: false));
        Assert.Equal(0, await DaysAheadAfter(HttpMethod.Delete));
        Assert.Equal(0, await DaysAheadAfter(HttpMethod.Get));

        async Task<double> DaysAheadAfter(HttpMethod method, string tail = "", bool isForDevelopers = true)
        {
            // Disposed when the method returns, so the next step can start a server on the same
            // folder.
            using var server = StartAnother(isForDevelopers);
            var caller = await Caller.Register(server.Address);
            // The status isn't looked at, since a players' server refuses the call; what counts is
            // the date it reports afterwards.
            await caller.Call<EmptyResponse>(method, $"user/{caller.Account.userId}/debug/date{tail}", null);
            var (_, system) = await caller.Get<ServerSystem>("system/application");
            // Rounding to whole days hides the moments that pass between the calls: 39.9999 days
            // count as 40.
            return Math.Round((DateTimeOffset.FromUnixTimeMilliseconds((long)system!.serverDate) - DateTimeOffset.UtcNow).TotalDays);
        }
    }

    /// <summary>
    /// The folder is the same at each call, and that is what carries a changed date from one server
    /// to the next.
    /// </summary>
    LocalServer StartAnother(bool isForDevelopers = true) =>
        LocalServer.Start(new(Path.Combine(Folder, "developers"), ServerOptions.BuiltContent) { IsForDevelopers = isForDevelopers });
}
