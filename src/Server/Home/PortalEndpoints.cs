using System.Security.Cryptography;
using System.Text;
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Content;
using Lanelight.Server.Players;

namespace Lanelight.Server.Home;

/// <summary>The publisher's portal: a player's member page, for an address that the game has signed during their present log-in.</summary>
sealed class PortalEndpoints(Api api) : EndpointGroup
{
    public override void AddRoutes(IEndpointRouteBuilder routes) => routes.MapGet(Portal.Path, Send);

    Task Send(HttpContext http)
    {
        var page = api.Read(call => MemberOf(call, http.Request.Query) is { } id ? PageOf(call, call.Find(id)) : null);
        http.Response.StatusCode = page == null ? StatusCodes.Status403Forbidden : StatusCodes.Status200OK;
        http.Response.ContentType = PageEndpoints.Html;
        http.Response.Headers.CacheControl = "no-store";
        return http.Response.WriteAsync(page ?? "");
    }

    /// <summary>Everybody who has the game has its key, so the token must be the account's as well.</summary>
    static ulong? MemberOf(Call call, IQueryCollection query)
    {
        var expected = Portal.Sign(Value("action"), Value("accttype"), Value("account"), Value("token"), Value("datetime"));
        var isSigned =
            CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(expected), Encoding.UTF8.GetBytes(Value("signature")));
        return isSigned && Value("gamecd") == Portal.GameCode && Value("action") is Portal.MemberPage or Portal.PortalPage
            && uint.TryParse(Value("account"), out var id) && call.Accounts.IsLoggedIn(id, Value("token")) ? id : null;

        string Value(string name) => query[name].ToString();
    }

    /// <summary>The name comes last, since it may hold what looks like another field.</summary>
    static string PageOf(Call call, Player player) => PageEndpoints.Fill("portal/member",
        ("id", player.Id),
        ("rank", player.Gamedata.rank),
        ("title", call.Master.masterDegreeMap!.Get(player.Gamedata.degree)?.degreeName),
        ("cards", player.Tables.userSituationMap!.entries?.Count ?? 0),
        ("songs", player.Tables.userMusicInventoryList!.entries?.Count() ?? 0),
        ("titles", player.Tables.userDegreeMap!.entries?.Count ?? 0),
        ("name", player.Registration.userName));
}
