/*
 * Checks an account's life on the server through real calls: its first tables, its removal when
 * nobody logs in, and the limits on what a device or player may store. The tests act through
 * Caller and steer the server's clock with Server.Order. One also opens the database file itself,
 * since an answer can't show that rows are gone.
 */
using System.Net;
using Lanelight.Protocol;
using Lanelight.Server.Storage;

namespace Lanelight.Server.Tests;

public sealed class AccountTests : ServerTest
{
    [Fact]
    public async Task A_new_player_has_all_tables_and_only_they_can_read_them()
    {
        var (one, other) = (await Caller.Register(Server.Address), await Caller.Register(Server.Address));
        var tables = await one.Tables();
        Assert.Equal(one.Account.userId, tables.user!.userGamedata!.userId);
        // Covers the properties by reflection, so a new table that starts out as null fails here.
        Assert.All(typeof(SuiteUserGetResponse).GetProperties(), table => Assert.NotNull(table.GetValue(tables)));

        Assert.Equal(HttpStatusCode.Forbidden, (await other.Get<SuiteUserGetResponse>($"suite/user/{one.Account.userId}")).Status);
    }

    [Fact]
    public async Task An_account_that_nobody_logs_in_to_is_dropped_after_a_day()
    {
        // used goes through Caller.Register, while unused only posts to user/ and makes no login
        // until the clock has moved.
        var (used, unused) = (await Caller.Register(Server.Address), new Caller(Server.Address));
        unused.Account = (await unused.Call<UserPostResponse>(HttpMethod.Post, "user/", new UserPostRequest())).Answer!;
        // One hour more than the day allowed. The registration that follows adds the second of the
        // two players counted at the end.
        Server.Order("time +25h");
        await Caller.Register(Server.Address);

        Assert.Equal((HttpStatusCode.OK, HttpStatusCode.Forbidden), ((await used.LogIn()).Status, (await unused.LogIn()).Status));
        using var database = new Database(DatabaseFile);
        // used and the newcomer make 2. A 3 would mean that unused was refused at login but its
        // rows were still stored.
        Assert.Equal(2, database.Number("SELECT count(DISTINCT player) FROM tables"));
    }

    /// <summary>
    /// Two limits answer differently: 300 characters fit into a request but not into the field,
    /// 40,000 are too much for the request itself. A chunked body announces no length, so the size
    /// has to be noticed while reading.
    /// </summary>
    [Theory]
    [InlineData(300, HttpStatusCode.BadRequest)]
    [InlineData(40_000, HttpStatusCode.RequestEntityTooLarge)]
    public async Task A_device_cannot_store_what_it_likes(int length, HttpStatusCode status)
    {
        var device = new UserPostRequest { deviceModel = new string('x', length) };
        var caller = new Caller(Server.Address) { SendsInChunks = true };
        Assert.Equal(status, (await caller.Call<UserPostResponse>(HttpMethod.Post, "user/", device)).Status);
    }

    /// <summary>
    /// The last row is 2^32 + 1, which would turn into the valid deck 1 if it were cut to 32 bits;
    /// NotFound shows that it isn't.
    /// </summary>
    [Theory]
    [InlineData("Mio", 1, HttpStatusCode.OK)]
    [InlineData("", 0, HttpStatusCode.BadRequest)]
    [InlineData("  ", 0, HttpStatusCode.BadRequest)]
    [InlineData("M\nio", 0, HttpStatusCode.BadRequest)]
    [InlineData("M\0io", 0, HttpStatusCode.BadRequest)]
    [InlineData("Mio", (1ul << 32) + 1, HttpStatusCode.NotFound)]
    public async Task A_name_and_a_main_deck_are_checked(string name, ulong deck, HttpStatusCode status)
    {
        var caller = await Caller.Register(Server.Address);
        var path = $"user/{caller.Account.userId}/";
        // Stores a known name first, so that a refused request can be told from one that was
        // stored.
        await caller.Call<UserPutResponse>(HttpMethod.Put, path, new UserPutRequest { userName = "Before" });
        var request = new UserPutRequest { userName = name, mainDeck = deck };
        Assert.Equal(status, (await caller.Call<UserPutResponse>(HttpMethod.Put, path, request)).Status);
        // In the last row the name is fine and only the deck is wrong, yet "Before" must remain: a
        // request is stored as a whole or not at all.
        Assert.Equal(status == HttpStatusCode.OK ? name : "Before",
            (await caller.Get<UserGetResponse>(path)).Answer!.userRegistration!.userName);
    }
}
