/*
 * Checks the rules that calls share, mostly by buying a continue: a repeated request id is charged
 * once, a purchase without enough stars is refused, and a new log-in ends the old token. Each test
 * registers a fresh Caller, acts through Continue and reads the outcome from the status or from
 * Stars. What links one call to the next is the caller's token and the request id.
 */
using System.Net;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

/// <summary>What all calls have in common.</summary>
public sealed class CallTests : ServerTest
{
    const uint Price = GameDefine.CONTINUE_STAR;

    /// <summary>
    /// Without an id Caller.Call makes up a new one, so such a call is a purchase of its own and
    /// not a repeat.
    /// </summary>
    static Task<(HttpStatusCode Status, UserGamedata? Answer)> Continue(Caller caller, string? id = null) =>
        caller.Call<UserGamedata>(HttpMethod.Post, $"user/{caller.Account.userId}/music/24/continue", new EmptyRequest(), id);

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

        // The client sees only a broken connection and can't tell whether it has paid. The restart
        // before the second try demands that the outcome doesn't hang on the server's memory.
        Server.Order("fail POST user/{user}/music/{music}/continue cut");
        await Assert.ThrowsAsync<HttpRequestException>(() => Continue(caller, "first"));
        Restart();
        caller = caller.At(Server.Address);
        var (_, again) = await Continue(caller, "first");
        // A freeStar can equal the whole sum less the price only because a new account holds no
        // paid stars.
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
        // Shares the account and so the signature, but has no token until it logs in.
        var other = new Caller(Server.Address) { Account = caller.Account };
        Assert.Equal(HttpStatusCode.Unauthorized, (await Continue(other)).Status);
        await other.LogIn();
        Assert.Equal(HttpStatusCode.OK, (await Continue(other)).Status);
        Assert.Equal(HttpStatusCode.Unauthorized, (await Continue(caller)).Status);
    }

    [Fact]
    public async Task Damaged_requests_are_refused()
    {
        var caller = await Caller.Register(Server.Address);
        using var http = new HttpClient { BaseAddress = new Uri(Server.Address, "api/") };
        // AES works in blocks of 16 bytes: 17 bytes can't be whole blocks, while 32 are two blocks
        // that hold no proper request.
        foreach (var body in (byte[][])[new byte[17], new byte[32]])
            Assert.Equal(HttpStatusCode.BadRequest, (await http.PostAsync("user/", new ByteArrayContent(body))).StatusCode);
        Assert.Equal(HttpStatusCode.NotFound, (await caller.Call<UserGamedata>(HttpMethod.Post, $"user/{caller.Account.userId}/music/x/y", null)).Status);
    }
}
