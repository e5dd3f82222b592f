using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Lanelight.Client;

/// <summary>Whom the game believes to be its server.</summary>
public static class ServerTrust
{
    /// <summary>
    /// A server that was named with a fingerprint has exactly that certificate, whatever else it shows or the system says. All others
    /// are up to the system's authorities.
    /// </summary>
    public static bool Accepts(object connection, X509Certificate? shown, X509Chain? chain, SslPolicyErrors errors)
    {
        var isServer = connection is not SslStream { TargetHostName: { Length: > 0 } host } || host == ClientConfig.ServerAddress.IdnHost;
        return isServer && ClientConfig.Server.Fingerprint is { } fingerprint
            ? shown?.GetCertHashString(HashAlgorithmName.SHA256) == fingerprint
            : errors == SslPolicyErrors.None;
    }
}
