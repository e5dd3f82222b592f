/*
 * Builds the web addresses that open the portal for one player. DarukinSystem gathers the
 * logged-in player's data into a DarukinWeb record, whose URL methods add the present time and the
 * device's address and pass them to genUrl. There the fields are signed, escaped and joined into
 * the query.
 */
using System.Globalization;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Home;

/// <summary>Signed addresses of the publisher's portal for one player. They carry the log-in's token: never log one.</summary>
public sealed record DarukinWeb(ulong Account, string Token, string CharName, uint CharLevel, string ClientVersion)
{
    const string AccountType = "0", Server = "1";

    public string getHtmlUrl() => genUrl(Portal.PortalPage, DateTime.UtcNow, ClientIp());

    public string getMemberUrl() => genUrl(Portal.MemberPage, DateTime.UtcNow, ClientIp());

    /// <summary>The portal's clock is eight hours ahead of UTC.</summary>
    public string genUrl(string action, DateTime utcNow, IPAddress clientIp)
    {
        // 20:30 UTC becomes 04:30 of the next day. The same string goes into the query and the
        // signature, so it is formatted once; the invariant culture keeps the player's regional
        // settings out of it.
        var time = utcNow.AddHours(8).ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
        (string Name, object Value)[] query =
        [
            ("action", action), ("gamecd", Portal.GameCode), ("accttype", AccountType), ("account", Account), ("clientip", clientIp),
            ("datetime", time), ("token", Token), ("param1", Account), ("param2", Server), ("param3", Server), ("param4", CharName),
            ("param5", CharLevel), ("param6", Account), ("page", ClientVersion),
            ("signature", Portal.Sign(action, AccountType, $"{Account}", Token, time)),
        ];
        // Escaping comes after signing, so the signature covers the raw values. Only values are
        // escaped: a new field's name must be fit for a query as it stands.
        var fields = query.Select(field => $"{field.Name}={Uri.EscapeDataString($"{field.Value}")}");
        return $"{ClientConfig.PortalAddress}{Portal.Path}?{string.Join('&', fields)}";
    }

    static IPAddress ClientIp() => ClientConfig.PortalAddress.IsLoopback
        ? IPAddress.Loopback
        : NetworkInterface.GetAllNetworkInterfaces().SelectMany(card => card.GetIPProperties().UnicastAddresses, (_, own) => own.Address)
            .FirstOrDefault(address => address.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(address),
                IPAddress.Any);
}

/// <summary>The portal's addresses for whoever is logged in.</summary>
public static class DarukinSystem
{
    /// <summary>
    /// Call this only once UserInfo is loaded, as it is read without a fallback; a missing token or
    /// name becomes empty text instead.
    /// </summary>
    public static string GetDarukinMemberURL()
    {
        var user = UserDataManager.Instance;
        return new DarukinWeb(user.UserInfo!.userId, UserAccountManager.Instance.UserToken ?? "", user.RegistrationInfo?.userName ?? "",
            user.UserInfo.rank, ClientConfig.ClientVersion).getMemberUrl();
    }
}
