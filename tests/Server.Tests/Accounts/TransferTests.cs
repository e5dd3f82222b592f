/*
 * Checks how an account moves to another device by an id and a password, and how the server holds
 * up against guessing. The owner sets a password with Allow and gets the id; POST on inherit/ only
 * looks the account up, as Try does, and PUT takes it over. The limits on tries are tested from
 * two network addresses: Try calls from the usual one, Guess through the client from Elsewhere.
 */
using System.Net;
using System.Net.Sockets;
using Lanelight.Protocol;

namespace Lanelight.Server.Tests;

public sealed class TransferTests : ServerTest
{
    [Fact]
    public async Task An_account_moves_to_another_device_and_leaves_the_old_one()
    {
        // other is a bare caller without an account, like a new device.
        var (old, other) = (await Caller.Register(Server.Address), new Caller(Server.Address));
        var own = $"user/{old.Account.userId}/inherit";
        Assert.Equal(HttpStatusCode.NotFound, (await old.Get<UserInherit>(own)).Status);
        // The id is sent empty and comes back filled in; the PUT after it changes the password and
        // keeps that id.
        var (_, first) = await old.Call<UserInherit>(HttpMethod.Post, own, new UserInherit { inheritId = "", password = "first" });
        var (_, second) = await old.Call<UserInherit>(HttpMethod.Put, $"{own}/{first!.inheritId}", new UserInherit { password = "second" });
        Assert.Equal(first.inheritId, second!.inheritId);

        // The replaced password gets NotFound, the same answer as for an id that doesn't exist, so
        // it gives nothing away.
        var address = $"inherit/{first.inheritId}";
        Assert.Equal(HttpStatusCode.NotFound,
            (await other.Call<InheritResponse>(HttpMethod.Post, address, new UserInherit { password = "first" })).Status);
        // Looking up shows whose account it is but leaves hash null; only the PUT hands out what
        // is needed to log in.
        var (_, found) = await other.Call<InheritResponse>(HttpMethod.Post, address, new UserInherit { password = "second" });
        Assert.Equal((old.Account.userId, (string?)null), (found!.userId, found.hash));

        // The answer gets lost, and the call is repeated.
        var request = new InheritRequest { password = "second", deviceModel = "new" };
        // Both calls carry the same last argument, which marks them as one call repeated. The
        // first answer is dropped on purpose, and the second must still bring a hash that works.
        await other.Call<InheritResponse>(HttpMethod.Put, address, request, "once");
        var (_, moved) = await other.Call<InheritResponse>(HttpMethod.Put, address, request, "once");
        other.Account = new() { userId = moved!.userId, hash = moved.hash };
        // The move makes the old device's hash worthless. Id and password remain good, as the call
        // without "once" shows.
        Assert.Equal(HttpStatusCode.OK, (await other.LogIn()).Status);
        Assert.Equal(HttpStatusCode.Forbidden, (await old.LogIn()).Status);

        // It got lost for good: the player types it all in again.
        Assert.Equal(HttpStatusCode.OK, (await new Caller(Server.Address).Call<InheritResponse>(HttpMethod.Put, address, request)).Status);
    }

    [Fact]
    public async Task A_password_counts_however_it_is_sent_and_is_never_empty()
    {
        var owner = await Caller.Register(Server.Address);
        owner.SendsInChunks = true;
        Assert.Equal(HttpStatusCode.BadRequest, (await Allow(owner, "")).Status);
        var id = (await Allow(owner, "secret")).Answer!.inheritId!;
        Assert.Equal(HttpStatusCode.OK, await Try(id, "secret"));
        // A request without a body is refused as faulty and doesn't count as a wrong password,
        // which would be NotFound.
        Assert.Equal(HttpStatusCode.BadRequest,
            (await new Caller(Server.Address).Call<InheritResponse>(HttpMethod.Put, $"inherit/{id}", null)).Status);
    }

    [Fact]
    public async Task Guessing_ends_after_ten_tries_for_a_while_whether_the_id_exists_or_not()
    {
        var id = (await Allow(await Caller.Register(Server.Address), "secret")).Answer!.inheritId!;
        // The second id gets ten tries of its own after the first has used up its ten, so tries
        // are counted for each id.
        foreach (var guessed in (string[])[id, "nobodys"])
        {
            List<int> answers = [];
            for (var guess = 0; guess < 12; guess++)
                answers.Add((int)await Try(guessed, $"guess{guess}"));
            // Ten wrong guesses get 404, and the eleventh and twelfth 429.
            Assert.Equal([.. Enumerable.Repeat(404, 10), 429, 429], answers);
        }
        // The block holds against the right password too, or a guesser could simply go on; 15
        // minutes later the same call succeeds.
        Assert.Equal(HttpStatusCode.TooManyRequests, await Try(id, "secret"));
        Server.Order("time +15m");
        Assert.Equal(HttpStatusCode.OK, await Try(id, "secret"));
    }

    [Fact]
    public async Task A_household_can_move_its_accounts_together()
    {
        var ids = await Task.WhenAll(Enumerable.Range(0, 5).Select(async _ =>
            (await Allow(await Caller.Register(Server.Address), "secret")).Answer!.inheritId!));
        // Five lookups at once from one address must all pass, so the limits can't be so tight
        // that they catch a family.
        Assert.All(await Task.WhenAll(ids.Select(id => Try(id, "secret"))), status => Assert.Equal(HttpStatusCode.OK, status));
    }

    [Fact]
    public async Task A_player_who_sets_many_passwords_at_once_holds_nobody_up()
    {
        var (flood, other) = (await Caller.Register(Server.Address), await Caller.Register(Server.Address));
        // other's call is appended last, so its answer is answers[^1].
        var answers = await Task.WhenAll(Enumerable.Range(0, 30).Select(_ => Allow(flood, "secret")).Append(Allow(other, "secret")));
        Assert.Equal(HttpStatusCode.OK, answers[^1].Status);
        // That last answer was OK, so the refusal must be among the thirty. The call below shows
        // that it ends with the crowd and doesn't lock the player out.
        Assert.Contains(HttpStatusCode.TooManyRequests, answers.Select(answer => answer.Status));
        Assert.Equal(HttpStatusCode.OK, (await Allow(flood, "another")).Status);
    }

    [Fact]
    public async Task A_strangers_guesses_keep_no_owner_out()
    {
        var id = (await Allow(await Caller.Register(Server.Address), "secret")).Answer!.inheritId!;
        using var elsewhere = Elsewhere();
        HttpStatusCode last = default;
        // Eleven guesses, one more than the ten allowed, so the last one must be refused.
        for (var guess = 0; guess < 11; guess++)
            last = await Guess(elsewhere, id);
        Assert.Equal(HttpStatusCode.TooManyRequests, last);
        // The same id still opens from the usual address, so tries are counted by caller as well
        // as by id.
        Assert.Equal(HttpStatusCode.OK, await Try(id, "secret"));
    }

    [Fact]
    public async Task A_stranger_who_tries_many_ids_at_once_holds_nobody_up()
    {
        var id = (await Allow(await Caller.Register(Server.Address), "secret")).Answer!.inheritId!;
        using var elsewhere = Elsewhere();
        // ToList starts the hundred calls now; without it they would start only when enumerated.
        // Each guesses another id, from 000000000000 on, so the limit per id can't be what stops
        // them.
        var guesses = Enumerable.Range(0, 100).Select(guess => Guess(elsewhere, $"{guess:D12}")).ToList();
        // Waits for the first answer only, so the server is already at work on the guesses when
        // the owner calls.
        await Task.WhenAny(guesses);
        Assert.Equal(HttpStatusCode.OK, await Try(id, "secret"));
        Assert.Contains(HttpStatusCode.TooManyRequests, await Task.WhenAll(guesses));
        // With the crowd gone the stranger gets an ordinary answer again, even for an id of 1,000
        // characters.
        Assert.Equal(HttpStatusCode.NotFound, await Guess(elsewhere, new('a', 1000)));
    }

    /// <summary>
    /// A plain HttpClient needs the api/ in front, which the paths given to Caller don't have.
    /// </summary>
    static async Task<HttpStatusCode> Guess(HttpClient stranger, string id) =>
        (await stranger.PostAsync($"api/inherit/{id}", Caller.Body(new UserInherit { password = "guess" }))).StatusCode;

    /// <summary>Calls from another network, as it seems: all of 127.* is this machine.</summary>
    HttpClient Elsewhere()
    {
        // Replaces the handler's own way to connect, as the sender's address can only be chosen on
        // the socket.
        var network = new SocketsHttpHandler { ConnectCallback = Connect };
        return new(network) { BaseAddress = Server.Address };

        static async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken cancel)
        {
            var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
            socket.Bind(new IPEndPoint(IPAddress.Parse("127.0.0.2"), 0));
            await socket.ConnectAsync(IPAddress.Loopback, context.DnsEndPoint.Port, cancel);
            // The stream owns the socket, so closing the connection frees it.
            return new NetworkStream(socket, ownsSocket: true);
        }
    }

    static Task<(HttpStatusCode Status, UserInherit? Answer)> Allow(Caller owner, string password) =>
        owner.Call<UserInherit>(HttpMethod.Post, $"user/{owner.Account.userId}/inherit", new UserInherit { password = password });

    /// <summary>
    /// Uses a new Caller each time, so tries can only be linked by the address they come from and
    /// the id.
    /// </summary>
    async Task<HttpStatusCode> Try(string id, string password) =>
        (await new Caller(Server.Address)
            .Call<InheritResponse>(HttpMethod.Post, $"inherit/{id}", new UserInherit { password = password })).Status;
}
