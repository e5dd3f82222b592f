using System.Net;
using Lanelight.Protocol;
using Lanelight.Server.Players;
using Lanelight.Server.Storage;

namespace Lanelight.Server.Calls;

/// <summary>What a call works with, while it is answered. Its time and its master data stay the same throughout.</summary>
sealed class Call(HttpContext http, Database database, World world)
{
    readonly Moment moment = world.Present();
    readonly Dictionary<ulong, Player> players = [];

    public World World => world;

    public Database Database => database;

    public Accounts Accounts { get; } = new(database);

    /// <summary>By the world's clock, in milliseconds since 1970 like every time in a message.</summary>
    public ulong Now => moment.Now;

    /// <summary>Events, draws and offers begin again with each season.</summary>
    public int Season => moment.Season;

    /// <summary>Days since 1970. The date changes at the hour of UTC that the world's constants name.</summary>
    public ulong Today => DayOf(Now);

    /// <summary>Shared by all calls: read only.</summary>
    public SuiteMasterGetResponse Master => moment.Master;

    /// <summary>Who calls; none for an endpoint that anyone may call.</summary>
    public ulong? CallerId { get; private set; }

    /// <summary>Who calls.</summary>
    public Player Player => Find(CallerId ?? throw new Refusal(403, "no_account"));

    /// <summary>The same whenever the game repeats this call; empty if it has sent none.</summary>
    public string RequestId => http.Request.Headers["X-Request"].ToString();

    /// <summary>Where the call comes from.</summary>
    public string Network => Neighbours.NetworkOf(http.Connection.RemoteIpAddress);

    public bool IsFromThisMachine => http.Connection.RemoteIpAddress is not { } address || IPAddress.IsLoopback(address);

    /// <summary>Proves the next calls of who logged in.</summary>
    public string? Token { get; set; }

    /// <summary>The day of a time, counted like <see cref="Today"/>.</summary>
    public ulong DayOf(ulong time) => Master.constants!.DayOf(time);

    /// <summary>When a day begins.</summary>
    public ulong StartOf(ulong day) => Master.constants!.StartOf(day);

    /// <summary>Any player. Changes to them are saved with the call, like those to the caller.</summary>
    public Player Find(ulong id) => players.TryGetValue(id, out var player) ? player : players[id] = Player.Load(this, id);

    /// <summary>All players, for orders that concern everyone.</summary>
    public IEnumerable<Player> Everybody() => database.List(row => (ulong)row.GetInt64(0), "SELECT id FROM players").Select(Find);

    /// <summary>Makes an account, and its player with what newcomers own.</summary>
    public (Player Player, string Signature) Register()
    {
        var (id, signature) = Accounts.Create(Now);
        return (Begin(id), signature);
    }

    /// <summary>Gives an account a player with what newcomers own.</summary>
    public Player Begin(ulong id) => players[id] = Player.Begin(this, id);

    /// <summary>A number of the address, by its name in the endpoint's path.</summary>
    public uint Number(string name) => uint.TryParse(Text(name), out var number) ? number : throw Refusal.NotFound(name);

    public string Text(string name) => (string)http.GetRouteValue(name)!;

    /// <summary>A number of the address's query; null if it is missing or empty.</summary>
    public ulong? Query(string name) => http.Request.Query[name].ToString() switch
    {
        "" => null,
        var text => ulong.TryParse(text, out var number) ? number : throw new Refusal(400, $"bad_{name}"),
    };

    /// <summary>Lets only those pass who may call the endpoint.</summary>
    public void Identify(Access access)
    {
        if (access == Access.Anyone)
            return;
        var headers = http.Request.Headers;
        var (id, isLoggedIn) = Accounts.Identify(headers["X-Signature"].ToString(), headers["X-Token"].ToString());
        if (http.GetRouteValue("user") is string user && user != id.ToString())
            throw new Refusal(403, "other_account");
        if (access is Access.Player or Access.PlayerInLive)
        {
            CheckVersions(headers, needsPresentTables: access == Access.Player);
            Token = isLoggedIn ? headers["X-Token"].ToString() : throw new Refusal(401, "not_logged_in");
        }
        CallerId = id;
    }

    /// <summary>Saves every player that the call has changed, and returns the caller's changed tables.</summary>
    public SuiteUserGetResponse Save()
    {
        var own = new SuiteUserGetResponse();
        foreach (var player in players.Values)
            if (player.Save() is var changed && player.Id == CallerId)
                own = changed;
        return own;
    }

    /// <summary>A game that has become too old while it ran must begin anew.</summary>
    void CheckVersions(IHeaderDictionary headers, bool needsPresentTables)
    {
        if (world.Status.clientStatus == AppGetResponse.CLIENT_STATUS_OBSOLETE)
            throw new Refusal(426, ClientErrorResponse.ERROR_CODE_APPLICATION_UPDATE_REQUIRE);
        if (headers["X-DataVersion"].ToString() is { Length: > 0 } content && content != world.Status.dataVersion)
            throw new Refusal(426, ClientErrorResponse.ERROR_CODE_DATA_UPDATE_REQUIRE);
        if (needsPresentTables && headers["X-MasterDataVersion"].ToString() is { Length: > 0 } master
            && master != world.Status.masterDataVersion)
            throw new Refusal(426, ClientErrorResponse.ERROR_CODE_MASTER_UPDATE_REQUIRE);
    }
}
