using Lanelight.Protocol;
using Lanelight.Server.Players;

namespace Lanelight.Server.Calls;

/// <summary>What a call works with, while it is answered.</summary>
sealed class Call(HttpContext http, Store store, World world)
{
    Player? player;

    public World World => world;

    public Store Store => store;

    public Accounts Accounts { get; } = new(store, world);

    /// <summary>Milliseconds since 1970, like every time in a message.</summary>
    public ulong Now { get; } = (ulong)(world.Now - DateTime.UnixEpoch).TotalMilliseconds;

    /// <summary>Who calls.</summary>
    public Player Player
    {
        get => player ?? throw new Refusal(403, "no_account");
        set => player = value;
    }

    /// <summary>Somebody else, to look at.</summary>
    public Player Find(ulong id) => new(store, world, id);

    /// <summary>Proves the next calls of who logged in.</summary>
    public string? Token { get; set; }

    /// <summary>A number of the address, by its name in the endpoint's path.</summary>
    public uint Number(string name) => uint.TryParse(Text(name), out var number) ? number : throw Refusal.NotFound(name);

    public string Text(string name) => (string)http.GetRouteValue(name)!;

    /// <summary>Lets only those pass who may call the endpoint.</summary>
    public void Identify(Access access)
    {
        if (access == Access.Anyone)
            return;
        var signature = http.Request.Headers["X-Signature"].ToString();
        var id = Accounts.FindBySignature(signature) ?? throw new Refusal(403, "unknown_account");
        if (http.GetRouteValue("user") is string user && user != id.ToString())
            throw new Refusal(403, "other_account");
        if (access == Access.Player)
        {
            CheckVersions(http.Request.Headers);
            Token = http.Request.Headers["X-Token"].ToString();
            if (!Accounts.IsLoggedIn(id, Token))
                throw new Refusal(401, "not_logged_in");
        }
        player = Find(id);
    }

    /// <summary>A game that has become too old while it ran must begin anew.</summary>
    void CheckVersions(IHeaderDictionary headers)
    {
        if (world.Status.clientStatus == AppGetResponse.CLIENT_STATUS_OBSOLETE)
            throw new Refusal(426, ClientErrorResponse.ERROR_CODE_APPLICATION_UPDATE_REQUIRE);
        if (headers["X-DataVersion"].ToString() is { Length: > 0 } content && content != world.Status.dataVersion)
            throw new Refusal(426, ClientErrorResponse.ERROR_CODE_DATA_UPDATE_REQUIRE);
        if (headers["X-MasterDataVersion"].ToString() is { Length: > 0 } master && master != world.Status.masterDataVersion)
            throw new Refusal(426, ClientErrorResponse.ERROR_CODE_MASTER_UPDATE_REQUIRE);
    }
}
