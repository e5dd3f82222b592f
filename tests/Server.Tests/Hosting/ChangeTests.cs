/*
 * Runs changes and reads directly on an Api that is built over a store in a temporary folder.
 * Writing goes through Change and looking through Read, and the tests check how the two bear on
 * each other. The test framework makes a new instance for each test, so the store starts empty and
 * the first player to register has id 1, which the tests rely on.
 */
using Lanelight.Server.Calls;
using Lanelight.Server.Storage;
using Microsoft.AspNetCore.Http;

namespace Lanelight.Server.Tests;

/// <summary>What endpoints may rely on, without a port.</summary>
public sealed class ChangeTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lanelight-server-").FullName;
    readonly Store store;
    readonly Api api;

    public ChangeTests()
    {
        var options = new ServerOptions(folder, ServerOptions.BuiltContent);
        store = new Store(folder, options.Log, options.Clock);
        api = new Api(store, new World(options), new Faults(), options);
    }

    ulong Coins => api.Read(call => call.Find(1).Gamedata.coin);

    [Fact]
    public async Task Changes_to_any_player_are_saved_and_a_refusal_undoes_only_its_own()
    {
        await api.Change(call => call.Register());
        var before = Coins;
        // ToList starts the hundred changes once. Left lazy, the sequence would run again when the
        // failed ones are counted.
        var changes = Enumerable.Range(0, 100).Select(i => api.Change(call =>
        {
            call.Find(1).Give("coin", 0, 1);
            call.Find(1).Give("degree", 2, 0);
            call.Save();
            // The refusal comes after Save, so even what was saved must be taken back. Of the
            // numbers 0 to 99 the 50 even ones fail, and 50 coins remain.
            if (i % 2 == 0)
                throw new Refusal(409, "no");
        })).ToList();
        // WhenAll throws only when all changes have ended, so the counts below are final.
        await Assert.ThrowsAsync<Refusal>(() => Task.WhenAll(changes));
        Assert.Equal((50, before + 50), (changes.Count(change => change.IsFaulted), Coins));
    }

    /// <summary>
    /// At most 3 boosts are spent, and no more than are held: 9 asked of 10 spends 3, 3 asked of 2
    /// spends 2. The countdown runs with 8, 7 or 0 left, but not with 10.
    /// </summary>
    [Theory]
    [InlineData(10, 2, 2, true)]
    [InlineData(10, 9, 3, true)]
    [InlineData(2, 3, 2, true)]
    [InlineData(0, 1, 0, true)]
    [InlineData(13, 3, 3, false)]
    [InlineData(10, 0, 0, false)]
    public async Task A_live_spends_the_boosts_asked_for_as_far_as_they_go(uint held, uint asked, uint spent, bool countsDown)
    {
        await api.Change(call => call.Register());
        // The boosts are set without a time of recovery, so one that is found later was set by
        // SpendBoosts.
        await api.Change(call => call.Find(1).Tables.userLiveBoost = new() { userId = 1, liveBoost = held });
        uint? paid = null;

        await api.Change(call => paid = call.Find(1).SpendBoosts(asked));

        var left = api.Read(call => call.Find(1).Tables.userLiveBoost!);
        Assert.Equal((spent, held - spent, countsDown), (paid, left.liveBoost, left.recoverAt != null));
    }

    [Fact]
    public async Task Reading_waits_for_no_change_and_makes_none()
    {
        await api.Change(call => call.Register());
        var before = Coins;
        using SemaphoreSlim begun = new(0), mayEnd = new(0);
        var slow = api.Change(call =>
        {
            call.Find(1).Give("coin", 0, 1);
            call.Save();
            begun.Release();
            mayEnd.Wait();
        });
        // From here the change has saved but not ended. The read must return the old coins, and if
        // it waited for the change the test would hang, since mayEnd is released only afterwards.
        await begun.WaitAsync();
        var meanwhile = Coins;
        mayEnd.Release();
        await slow;
        Assert.Equal((before, before + 1), (meanwhile, Coins));

        Assert.Throws<InvalidOperationException>(() => api.Read(call =>
        {
            call.Find(1).Give("coin", 0, 1);
            return call.Save();
        }));
    }

    [Fact]
    public async Task A_connection_is_known_by_signature_and_token()
    {
        var http = new DefaultHttpContext();
        // The signature alone makes nobody known; the token from a log-in has to come with it.
        await api.Change(call => http.Request.Headers["X-Signature"] = call.Register().Signature);
        Assert.Null(api.WhoIs(http));
        await api.Change(call => http.Request.Headers["X-Token"] = call.Accounts.LogIn(1));
        Assert.Equal(1ul, api.WhoIs(http));
    }

    [Fact]
    public void Query_values_are_numbers_or_missing() => store.Read(database =>
    {
        // An empty value counts as missing, and -1 is refused because values can't be negative.
        var http = new DefaultHttpContext { Request = { QueryString = new("?start=&limit=20&offset=-1") } };
        var call = new Call(http, database, api.Read(other => other.World));
        Assert.Equal((null, 20ul), (call.Query("start"), call.Query("limit")));
        return Assert.Throws<Refusal>(() => call.Query("offset"));
    });

    public void Dispose()
    {
        // The store goes first, as Windows deletes no files that are still open.
        store.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
