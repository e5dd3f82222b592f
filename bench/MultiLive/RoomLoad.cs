/*
 * Loads a local server with full rooms and prints how long calls between their members take. Run
 * starts the server, Gather connects and seats the clients, and Play runs twice, first to warm up
 * and then to measure, before Report sums up. One RoomLoad sends for all clients and is also their
 * listener, so both ends of a delay are read from the same stopwatch. Step has to run again and
 * again while anything is awaited, as it dispatches for the clients.
 */
using System.Diagnostics;
using Lanelight.MultiLive.Rooms;
using Lanelight.Protocol.Rooms;
using Lanelight.Server;

namespace Lanelight.Bench;

/// <summary>
/// Rooms of five in mid-song, on loopback: once a second each member reports to its master, and the master to the others.
/// A delay runs from the call to the receiver's listener.
/// </summary>
sealed class RoomLoad : IRoomListener
{
    const int WarmUpSeconds = 3;

    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly List<RoomClient> clients = [];
    readonly List<double> delays = [];

    /// <summary>
    /// Counted from the creation of this object; an int holds about 2,147 seconds of it, so a whole
    /// run must stay below 35 minutes.
    /// </summary>
    int Microseconds => (int)clock.Elapsed.TotalMicroseconds;

    [Measure("rooms")]
    public static async Task Run(int rooms = 200, int seconds = 10)
    {
        var folder = Directory.CreateTempSubdirectory("lanelight-rooms-");
        using (var server = LocalServer.Start(new(folder.FullName, ServerOptions.BuiltContent)))
        {
            var load = new RoomLoad();
            await load.Gather(server.Address, rooms);
            load.Play(WarmUpSeconds);
            load.Play(seconds);
            // In each room and second four members call the master, and the master's one call
            // reaches four others: 8 deliveries. With 200 rooms and 10 seconds that is 16,000.
            load.Report(expected: rooms * seconds * 8);
            load.clients.ForEach(client => client.Disconnect());
        }
        // Comes after the using block, so that the server is disposed before its folder goes.
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// The first argument must be the int that SendState took from the clock when it made the call.
    /// </summary>
    public void OnCall(RoomPlayer sender, int view, string method, object?[] arguments) =>
        delays.Add((Microseconds - (int)arguments[0]!) / 1000.0);

    async Task Gather(Uri server, int rooms)
    {
        for (var i = 0; i < rooms * 5; i++)
        {
            var (caller, client) = (await Caller.Register(server), new RoomClient());
            client.Listen(this);
            var headers = new Dictionary<string, string> { ["X-Signature"] = caller.Account.hash!, ["X-Token"] = caller.Token! };
            client.Connect(server, "v1", headers);
            clients.Add(client);
        }
        Await(() => clients.All(client => client.IsConnected));
        // The remainder deals the clients out in turn: with 200 rooms, clients 0, 200, 400, 600
        // and 800 share room 0.
        foreach (var (i, client) in clients.Index())
            client.JoinRoom($"room {i % rooms}", orCreate: new(5, [], []));
        Await(() => clients.All(client => client.Room?.Players.Count == 5));
    }

    void Play(int seconds)
    {
        // Drops the delays of the warm-up, which would otherwise count in the report.
        delays.Clear();
        var (start, sent) = (clock.Elapsed, 0);
        // The extra half second sends no new states but leaves time for the last ones to arrive.
        while ((clock.Elapsed - start).TotalSeconds is var now && now < seconds + 0.5)
        {
            // Spreads the calls evenly over each second: of 1,000 clients, 250 have sent after
            // 0.25 seconds. The cap at the full duration keeps late rounds from sending more than
            // was expected.
            for (; sent < Math.Min(now, seconds) * clients.Count; sent++)
                SendState(clients[sent % clients.Count]);
            Step();
        }
    }

    void SendState(RoomClient client)
    {
        string[] ids = ["100001", "100002", "100003", "100004", "100005"];
        int[] five = [123456, 234567, 345678, 456789, 567890];
        if (client.IsMaster)
            client.Call(CallTarget.Others, 1, "EverybodysState", Microseconds, ids, five, five, five, five, five, five, 1, 2, five);
        else
            client.Call(CallTarget.Master, 1, "OwnState", Microseconds, ids[0], 250, 900, 1000, 123456, 1, 2, 3, 40, 200, 50, false);
    }

    /// <summary>
    /// Steps until the condition holds, and throws once 30 seconds have passed without it.
    /// </summary>
    void Await(Func<bool> isDone)
    {
        for (var end = clock.Elapsed.TotalSeconds + 30; !isDone(); Step())
            if (clock.Elapsed.TotalSeconds > end)
                throw new TimeoutException("The rooms didn't fill");
    }

    void Step()
    {
        Thread.Sleep(1);
        clients.ForEach(client => client.Dispatch());
    }

    void Report(int expected)
    {
        delays.Sort();
        Console.WriteLine($"{delays.Count} of {expected} messages: median {delays[delays.Count / 2]:F1} ms, "
            + $"99 in 100 within {delays[delays.Count * 99 / 100]:F1} ms (20 allowed), worst {delays[^1]:F1} ms");
    }
}
