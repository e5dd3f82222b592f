/*
 * Calls a running server over HTTP and checks the rules that its calls share. Continue buys a
 * continue for a fixed price, and Stars reads the balance, so a test sees whether a call was paid
 * for by comparing the balance before and after. The id given to a call makes it repeatable: the
 * same id brings back the kept answer instead of a second payment. Restart, Sql and DatabaseFile
 * come from ServerTest and let the tests look behind the calls, at what is kept in the table of
 * answers.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

/// <summary>What all calls have in common.</summary>
public sealed class CallTests : ServerTest
{
    const uint Price = GameDefine.CONTINUE_STAR;

    /// <summary>
    /// Without an id each call is a purchase of its own; the loop that empties an account below
    /// ends only because of that.
    /// </summary>
    static Task<(HttpStatusCode Status, UserGamedata? Answer)> Continue(Caller caller, string? id = null) =>
        caller.Call<UserGamedata>(HttpMethod.Post, $"user/{caller.Account.userId}/music/24/continue", new EmptyRequest(), id);

    /// <summary>
    /// Free and paid stars are added up, so a payment shows whichever kind it is taken from.
    /// </summary>
    static async Task<uint> Stars(Caller caller)
    {
        var (_, user) = await caller.Get<UserGetResponse>($"user/{caller.Account.userId}/");
        return user!.userGamedata!.freeStar + user.userGamedata.paidStar;
    }

    [Fact]
    public async Task A_purchase_that_is_sent_twice_is_paid_once()
    {
        var caller = await Caller.Register(Server.Address);
        var stars = await Stars(caller);

        // The call ends in a broken connection instead of a status, so the client can't tell
        // whether it has paid.
        Server.Order("fail POST user/{user}/music/{music}/continue cut");
        await Assert.ThrowsAsync<HttpRequestException>(() => Continue(caller, "first"));
        // What answers the repeated call must have outlived the server, so memory alone would not
        // do.
        Restart();
        caller = caller.At(Server.Address);
        var (_, again) = await Continue(caller, "first");
        // The free stars alone equal the whole balance less one price, since a new account has no
        // paid ones.
        Assert.Equal(stars - Price, again!.freeStar);
        Assert.Equal(stars - Price, await Stars(caller));

        await Continue(caller, "second");
        Assert.Equal(stars - (2 * Price), await Stars(caller));
    }

    [Fact]
    public async Task Who_cannot_pay_loses_nothing()
    {
        var caller = await Caller.Register(Server.Address);
        while (await Stars(caller) >= Price)
            await Continue(caller);
        var stars = await Stars(caller);
        Assert.Equal(HttpStatusCode.Conflict, (await Continue(caller)).Status);
        Assert.Equal(stars, await Stars(caller));
    }

    [Fact]
    public async Task Only_the_last_log_in_counts()
    {
        var caller = await Caller.Register(Server.Address);
        var other = new Caller(Server.Address) { Account = caller.Account };
        Assert.Equal(HttpStatusCode.Unauthorized, (await Continue(other)).Status);
        // Both callers share one account, but a log-in replaces the one before: from here on the
        // other is served and the first gets 401.
        await other.LogIn();
        Assert.Equal(HttpStatusCode.OK, (await Continue(other)).Status);
        Assert.Equal(HttpStatusCode.Unauthorized, (await Continue(caller)).Status);
    }

    [Fact]
    public async Task Damaged_requests_are_refused()
    {
        var caller = await Caller.Register(Server.Address);
        // The slash at the end matters: without it "user/" would replace "api" instead of
        // following it.
        using var http = new HttpClient { BaseAddress = new Uri(Server.Address, "api/") };
        foreach (var body in (byte[][])[new byte[17], new byte[32]])
            Assert.Equal(HttpStatusCode.BadRequest, (await http.PostAsync("user/", new ByteArrayContent(body))).StatusCode);
        Assert.Equal(HttpStatusCode.NotFound,
            (await caller.Call<UserGamedata>(HttpMethod.Post, $"user/{caller.Account.userId}/music/x/y", null)).Status);
    }

    [Fact]
    public async Task A_kept_answer_goes_to_nobody_else_and_to_no_other_path()
    {
        var (one, other) = (await Caller.Register(Server.Address), await Caller.Register(Server.Address));
        await Continue(one, "leaked");
        // The id is the same, but the answer must carry the user id of the one who asks.
        Assert.Equal(other.Account.userId, (await Continue(other, "leaked")).Answer!.userId);

        var stars = await Stars(one);
        // Same caller and same id, but song 7 instead of 24: it has to be paid for, as a kept
        // answer would leave the balance as it was.
        await one.Call<UserGamedata>(HttpMethod.Post, $"user/{one.Account.userId}/music/7/continue", new EmptyRequest(), "leaked");
        Assert.Equal(stars - Price, await Stars(one));

        // Whoever registers has no account yet to tell callers apart, so the body decides: the
        // same device gets the same hash again, another device a new one under the same id.
        Assert.Equal(await Register("mine"), await Register("mine"));
        Assert.NotEqual(await Register("mine"), await Register("another"));

        async Task<string?> Register(string device) => (await new Caller(Server.Address)
            .Call<UserPostResponse>(HttpMethod.Post, "user/", new UserPostRequest { udid = new() { adId = device } }, "leaked"))
                .Answer!.hash;
    }

    [Fact]
    public async Task Expired_answers_go_without_all_being_read()
    {
        var caller = await Caller.Register(Server.Address);
        // Makes the answers kept so far three days old; the next call has to clear them away and
        // leaves only its own.
        Sql("UPDATE answers SET day = day - 3");
        await Continue(caller);
        using var database = new Storage.Database(DatabaseFile);
        Assert.Equal(1, database.Number("SELECT COUNT(*) FROM answers"));
        // The fourth column of SQLite's query plan tells how a table is searched. The query itself
        // isn't run, so the 5 need not match a day.
        Assert.Contains("INDEX", database.List(row => row.GetString(3), "EXPLAIN QUERY PLAN SELECT rowid FROM answers WHERE day < 5")[0]);
    }

    [Fact]
    public async Task The_last_hundred_answers_of_each_caller_are_kept()
    {
        var (one, other) = (await Caller.Register(Server.Address), await Caller.Register(Server.Address));
        Server.Order("give star 0 100000");
        await Continue(other, "other");
        for (var call = 0; call < 110; call++)
            await Continue(one, $"{call}");

        using var database = new Storage.Database(DatabaseFile);
        // Answers to calls without a caller are left out. Sorted by count, the other caller has 1
        // and this one 100 of 110.
        Assert.Equal([1, 100], database.List(row => row.GetInt32(0),
            "SELECT count(*) FROM answers WHERE caller IS NOT NULL GROUP BY caller ORDER BY count(*)"));
        var stars = await Stars(one);
        // Calls 0 to 109 were made and the last hundred are 10 to 109, so "10" is the oldest that
        // is still answered without payment.
        await Continue(one, "10");
        Assert.Equal(stars, await Stars(one));
    }

    [Fact]
    public async Task A_song_that_doesnt_exist_costs_nothing()
    {
        var caller = await Caller.Register(Server.Address);
        var path = $"user/{caller.Account.userId}/music/9999/continue";
        Assert.Equal(HttpStatusCode.NotFound, (await caller.Call<UserGamedata>(HttpMethod.Post, path, new EmptyRequest())).Status);
    }

    /// <summary>
    /// Browsers name the calling page's site in Origin. Host shows the foreign name when that name
    /// was made to resolve to this machine.
    /// </summary>
    [Theory]
    [InlineData("Origin", "https://elsewhere.example")]
    [InlineData("Host", "elsewhere.example")]
    public async Task Other_sites_cannot_call_through_a_browser(string header, string value)
    {
        using var http = new HttpClient();
        http.DefaultRequestHeaders.Add(header, value);
        Assert.Equal(HttpStatusCode.BadRequest, (await http.PostAsync($"{Server.Address}api/user/", null)).StatusCode);
    }
}
