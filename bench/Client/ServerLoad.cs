/*
 * Loads a LocalServer with real HTTP requests and prints rates and latencies. Run owns the
 * temporary folder, the server and the client, and hands the measurement the path of the server's
 * database. Register makes accounts, Measure lets each of them change its profile in a loop of its
 * own, and Send encrypts and signs what they send. Between measurements, Sql alters the database
 * directly to set up the next condition, so the order of the calls decides what each printed line
 * means.
 */
using System.Diagnostics;
using Lanelight.Protocol;
using Lanelight.Server;
using Microsoft.Data.Sqlite;

namespace Lanelight.Bench.Client;

/// <summary>Players who change their data as fast as the server answers, over loopback. They share the processors with it.</summary>
sealed class ServerLoad(Uri address) : IDisposable
{
    /// <summary>One in which the first event is open.</summary>
    const int RankedSeason = 300;

    static readonly QovSerializer Serializer = new();
    static readonly AESCrypt Cipher = Ciphers.Calls;

    /// <summary>
    /// The slash at the end matters: without it, relative paths such as "user/" would replace "api"
    /// instead of going below it.
    /// </summary>
    readonly HttpClient http = new(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = new Uri(address, "api/") };

    [Measure("server")]
    static Task RunFor(int seconds = 4) => Run((load, database) => load.MeasureAll(database, TimeSpan.FromSeconds(seconds)));

    [Measure("ranking")]
    static Task RunRanking() => Run((load, database) => load.MeasureRanking(database));

    static async Task Run(Func<ServerLoad, string, Task> measure)
    {
        var folder = Directory.CreateTempSubdirectory("lanelight-bench-").FullName;
        using (var server = LocalServer.Start(new(folder, ServerOptions.BuiltContent) { DemoPlayer = "regular" }))
        using (var load = new ServerLoad(server.Address))
        {
            // Moves the server's time to ten days after the start of the ranked season, counting
            // the first season as 0. This comes before any account is registered.
            server.Order($"time {Season.First.AddDays((RankedSeason * Season.Days) + 10):s}");
            await measure(load, Path.Combine(folder, "players.db"));
        }
        // Client and server are disposed at the end of the block above, in that order, before
        // their folder is deleted.
        Directory.Delete(folder, recursive: true);
    }

    public void Dispose() => http.Dispose();

    async Task MeasureAll(string database, TimeSpan each)
    {
        var players = await Task.WhenAll(Enumerable.Range(0, 64).Select(_ => Register()));
        await Measure("64 players, warming up", players, each);
        await Measure("64 players", players, each);

        Sql(database, "DELETE FROM answers");
        await Measure("1 player, no kept answers", players[..1], each);
        // Fills the table with 100,000 rows of random bytes, so that the next line differs from
        // the previous one only in how much is kept.
        Sql(database, """
            WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 100000)
            INSERT INTO answers SELECT randomblob(32), unixepoch() / 86400, randomblob(400) FROM n
            """);
        await Measure("1 player, 100,000 kept answers", players[..1], each);

        // The guessers get the same span as the measurement beside them. They look at the token
        // only between requests, so each finishes its last one before WhenAll returns.
        using var end = new CancellationTokenSource(each);
        var guessers = Enumerable.Range(0, 8).Select(_ => Guess(end.Token)).ToList();
        await Measure("1 player, 8 password guessers", players[..1], each);
        await Task.WhenAll(guessers);
    }

    /// <summary>
    /// The worst case: the caller is among the last, behind 5,000 with the same points.
    /// Only rows that are shown have accounts.
    /// </summary>
    async Task MeasureRanking(string database)
    {
        // More than 115 accounts are needed, because the caller below is the one with id 115 and
        // Single throws without it.
        var players = await Task.WhenAll(Enumerable.Range(0, 130).Select(_ => Register()));
        // Players up to id 100 get over a million points, the others 10. The generated rows have
        // negative ids without accounts, hence the foreign keys are off: 5,000 of them tie with
        // the caller at 10, and the rest get more, in groups of up to three, from 1,678 for i =
        // 5001 to 33,344 for i = 100000.
        Sql(database, $"""
            PRAGMA foreign_keys = 0;
            INSERT INTO event_points SELECT {RankedSeason}, 1, id, iif(id <= 100, 1000000 + id, 10) FROM players;
            WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 100000)
            INSERT INTO event_points SELECT {RankedSeason}, 1, -i, iif(i <= 5000, 10, 11 + i / 3) FROM n
            """);
        var caller = players.Single(player => player.Id == 115);
        // A first round whose times are dropped, so that the printed ones come from warmed-up
        // code.
        await Ask(TimeSpan.FromSeconds(2));
        var times = await Ask(TimeSpan.FromSeconds(2));
        Console.WriteLine($"a ranking among 100,000: median {times[times.Count / 2]:0.0} ms, worst {times[^1]:0.0} ms");
        await Measure("1 player", players[..1], TimeSpan.FromSeconds(2));
        // The ranking's own times are ignored here; what counts is how the changes fare beside it.
        await Task.WhenAll(Ask(TimeSpan.FromSeconds(2)), Measure("1 player beside rankings", players[..1], TimeSpan.FromSeconds(2)));

        async Task<List<double>> Ask(TimeSpan length)
        {
            List<double> taken = [];
            // The pattern keeps the time at which this pass began, so one clock serves both as the
            // limit and for each request's duration.
            for (var clock = Stopwatch.StartNew(); clock.Elapsed is var begun && begun < length;)
            {
                var path = $"user/{caller.Id}/event/1/story/ranking";
                (await Send(HttpMethod.Get, path, new EmptyRequest(), caller)).EnsureSuccessStatusCode();
                taken.Add((clock.Elapsed - begun).TotalMilliseconds);
            }
            return [.. taken.Order()];
        }
    }

    async Task Measure(string what, Account[] players, TimeSpan length)
    {
        var clock = Stopwatch.StartNew();
        // All players share the clock. The last requests may end after the given length, which is
        // why the rate is divided by the time that really passed. Of 250 sorted times, the one at
        // index 247 is printed as the 99 in 100 figure.
        var times = (await Task.WhenAll(players.Select(Change))).SelectMany(own => own).Order().ToArray();
        Console.WriteLine($"{what,-32} {times.Length / clock.Elapsed.TotalSeconds,6:0} changes a second, "
            + $"median {times[times.Length / 2]:0.00} ms, 99 in 100 under {times[times.Length * 99 / 100]:0.00} ms");

        async Task<List<double>> Change(Account player)
        {
            List<double> own = [];
            while (clock.Elapsed is var begun && begun < length)
            {
                // The running count makes each text differ from the one before, so every request
                // is a real change.
                var request = new UserPutRequest { introduction = $"{own.Count}" };
                using var answer = (await Send(HttpMethod.Put, $"user/{player.Id}/", request, player)).EnsureSuccessStatusCode();
                own.Add((clock.Elapsed - begun).TotalMilliseconds);
            }
            return own;
        }
    }

    /// <summary>With a new id each time, so that every guess is hashed.</summary>
    async Task Guess(CancellationToken end)
    {
        while (!end.IsCancellationRequested)
            (await Send(HttpMethod.Post, $"inherit/{Guid.NewGuid():N}", new UserInherit { password = "guess" }, null)).Dispose();
    }

    /// <summary>
    /// Takes two requests: the first returns the id and the hash that signs later calls, the second
    /// logs in with them and brings the token in a header. Until then the account carries an empty
    /// token.
    /// </summary>
    async Task<Account> Register()
    {
        using var registered = await Send(HttpMethod.Post, "user/", new UserPostRequest(), null);
        var record = Serializer.Deserialize<UserPostResponse>(Cipher.DecryptBytes(await registered.Content.ReadAsByteArrayAsync(), 0)!);
        var account = new Account(record.userId, record.hash!, "");
        using var loggedIn = await Send(HttpMethod.Put, $"user/{account.Id}/auth", new UserAuthRequest(), account);
        return account with { Token = loggedIn.Headers.GetValues("X-Token").Single() };
    }

    Task<HttpResponseMessage> Send(HttpMethod method, string path, object request, Account? account) => http.SendAsync(new(method, path)
    {
        Headers = { { "X-Signature", account?.Signature }, { "X-Token", account?.Token }, { "X-Request", $"{Guid.NewGuid():N}" } },
        Content = new ByteArrayContent(Cipher.Encrypt(Serializer.Serialize(request), 0)!),
    });

    static void Sql(string database, string statement)
    {
        // Without pooling, disposing the connection really closes the file; a pooled one could
        // hold it open when the folder is deleted.
        using var connection = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = database, Pooling = false }.ToString());
        connection.Open();
        using var command = new SqliteCommand(statement, connection);
        command.ExecuteNonQuery();
    }

    sealed record Account(ulong Id, string Signature, string Token);
}
