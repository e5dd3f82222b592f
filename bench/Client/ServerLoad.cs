using System.Diagnostics;
using Lanelight.Protocol;
using Lanelight.Server;
using Microsoft.Data.Sqlite;

namespace Lanelight.Bench.Client;

/// <summary>Players who change their data as fast as the server answers, over loopback. They share the processors with it.</summary>
sealed class ServerLoad(Uri address) : IDisposable
{
    static readonly QovSerializer Serializer = new();
    static readonly AESCrypt Cipher = Ciphers.Calls;

    readonly HttpClient http = new(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = new Uri(address, "api/") };

    [Measure("server")]
    static Task RunFor(int seconds = 4) => Run(TimeSpan.FromSeconds(seconds));

    public static async Task Run(TimeSpan each)
    {
        var folder = Directory.CreateTempSubdirectory("lanelight-bench-").FullName;
        using (var server = LocalServer.Start(new(folder, ServerOptions.BuiltContent) { DemoPlayer = "regular" }))
        using (var load = new ServerLoad(server.Address))
            await load.MeasureAll(Path.Combine(folder, "players.db"), each);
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
        Sql(database, """
            WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 100000)
            INSERT INTO answers SELECT randomblob(32), unixepoch() / 86400, randomblob(400) FROM n
            """);
        await Measure("1 player, 100,000 kept answers", players[..1], each);

        using var end = new CancellationTokenSource(each);
        var guessers = Enumerable.Range(0, 8).Select(_ => Guess(end.Token)).ToList();
        await Measure("1 player, 8 password guessers", players[..1], each);
        await Task.WhenAll(guessers);
    }

    async Task Measure(string what, Account[] players, TimeSpan length)
    {
        var clock = Stopwatch.StartNew();
        var times = (await Task.WhenAll(players.Select(Change))).SelectMany(own => own).Order().ToArray();
        Console.WriteLine($"{what,-32} {times.Length / clock.Elapsed.TotalSeconds,6:0} changes a second, "
            + $"median {times[times.Length / 2]:0.00} ms, 99 in 100 under {times[times.Length * 99 / 100]:0.00} ms");

        async Task<List<double>> Change(Account player)
        {
            List<double> own = [];
            while (clock.Elapsed is var begun && begun < length)
            {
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
        using var connection = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = database, Pooling = false }.ToString());
        connection.Open();
        using var command = new SqliteCommand(statement, connection);
        command.ExecuteNonQuery();
    }

    sealed record Account(ulong Id, string Signature, string Token);
}
