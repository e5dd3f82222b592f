using System.Collections.Concurrent;
using Lanelight.Protocol;
using Lanelight.Protocol.Rooms;
using Lanelight.Server.Storage;

namespace Lanelight.Server.Tests;

/// <summary>A server of its own for each test, and games that call it as the real one does.</summary>
public abstract class ServerTest : IDisposable
{
    protected string Folder { get; } = Directory.CreateTempSubdirectory("lanelight-server-").FullName;

    protected ServerTest() => Server = Start();

    protected LocalServer Server { get; private set; }

    protected ConcurrentQueue<string> Logged { get; } = [];

    protected string DatabaseFile => Path.Combine(Folder, "players.db");

    protected LocalServer Start() =>
        LocalServer.Start(new(Folder, ServerOptions.BuiltContent) { Tutorial = TutorialState.end, Log = Logged.Enqueue });

    /// <summary>Brings players into a room; the first who comes is its master.</summary>
    protected void Gather(string room, params Caller[] players)
    {
        foreach (var player in players)
        {
            var member = Server.Rooms.Connect(player.Account.userId, "", _ => { });
            Server.Rooms.Ask(member, new RoomRequest.JoinRoom(room, new(5, [], []), new("", [])));
        }
    }

    /// <summary>Sets the clock to a day of a season, counted from the start of the first event's turn.</summary>
    protected void GoTo(double day) => Server.Order($"time {Season.First.AddDays((300 * Season.Days) + day):s}");

    /// <summary>Changes the database behind the server's back.</summary>
    protected void Sql(string statement)
    {
        using var database = new Database(DatabaseFile);
        database.Do(statement);
    }

    /// <summary>Replaces one of a player's tables behind the server's back.</summary>
    protected void Save(Caller player, string table, object content)
    {
        using var database = new Database(DatabaseFile);
        database.Do("UPDATE tables SET content = ?1, sum = NULL WHERE player = ?2 AND name = ?3",
            new QovSerializer().Serialize(content), player.Account.userId, table);
    }

    /// <summary>Ends the server and starts one with the same players.</summary>
    protected void Restart(Action? meanwhile = null)
    {
        Server.Dispose();
        meanwhile?.Invoke();
        Server = Start();
    }

    public void Dispose()
    {
        Server.Dispose();
        Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
