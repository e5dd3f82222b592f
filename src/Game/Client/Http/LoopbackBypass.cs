using System.Net;
using Web = System.Net.Http.HttpClient;

namespace Lanelight.Client;

/// <summary>
/// The system's proxy, except for this machine's own addresses: a proxy can't reach those, and would read their plain
/// http, account and all.
/// </summary>
public sealed class LoopbackBypass : IWebProxy
{
    public ICredentials? Credentials
    {
        get => Web.DefaultProxy.Credentials;
        set => Web.DefaultProxy.Credentials = value;
    }

    public Uri? GetProxy(Uri destination) => Web.DefaultProxy.GetProxy(destination);

    public bool IsBypassed(Uri host) => host.IsLoopback || Web.DefaultProxy.IsBypassed(host);
}
