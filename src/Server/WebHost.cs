using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Lanelight.Server.Calls;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.Configuration;

namespace Lanelight.Server;

/// <summary>The server's side of the network, from being switched on to being switched off.</summary>
sealed class WebHost : IDisposable
{
    /// <summary>In bytes; the largest request of a game has a few thousand.</summary>
    const int LargestBody = 32 * 1024;

    readonly ServerOptions options;
    readonly Socket? listener;
    X509Certificate2? ownCertificate;
    WebApplication? app;

    /// <summary>
    /// Without <see cref="ServerOptions.Hosting"/> it listens on loopback at once; connections wait there for the
    /// start.
    /// </summary>
    public WebHost(ServerOptions options, int port)
    {
        this.options = options;
        if (options.Hosting != null)
            return;
        listener = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        listener.Bind(new IPEndPoint(IPAddress.Loopback, port));
        listener.Listen();
        Address = new Uri($"http://{listener.LocalEndPoint}/");
    }

    /// <summary>With <see cref="ServerOptions.Hosting"/>, the first of its addresses that others may use, known after the start.</summary>
    public Uri Address { get; private set; } = new("https://localhost/");

    public int Port => Address.Port;

    /// <summary>What games on other machines get in with: the address, and the fingerprint of the server's own certificate.</summary>
    public string Invitation => ownCertificate == null
        ? $"{Address.GetLeftPart(UriPartial.Authority)}"
        : $"{Address.GetLeftPart(UriPartial.Authority)}#{ownCertificate.GetCertHashString(HashAlgorithmName.SHA256)}";

    public bool IsClosed { get; private set; }

    public async Task Start(List<EndpointGroup> groups, Api api)
    {
        var builder = CreateBuilder();
        builder.Services.AddRoutingCore().AddSingleton<IHostLifetime, ProgramLifetime>().AddSingleton(api);
        groups.ForEach(group => group.AddServices(builder.Services));

        app = builder.Build();
        app.Use(Admit);
        app.UseRouting();
        foreach (var endpoint in groups.SelectMany(group => group.Endpoints))
            app.MapMethods("api/" + endpoint.Path, [endpoint.Method], http => api.Answer(http, endpoint));
        groups.ForEach(group => group.AddRoutes(app));
        await app.StartAsync();

        var addresses = app.Urls.Select(url => new Uri(url)).ToList();
        if (addresses.Find(address => address is { Scheme: "http", IsLoopback: false }) is { } open)
            throw new InvalidOperationException($"{open} would carry accounts in the clear: other machines are served over https only");
        Address = Reachable(addresses.Find(address => address.Scheme == Uri.UriSchemeHttps) ?? addresses[0]);
        if (listener != null)
            await WarmUp();
    }

    public void Dispose()
    {
        if (IsClosed)
            return;
        IsClosed = true;
        app?.DisposeAsync().AsTask().Wait();
        listener?.Dispose();
    }

    WebApplicationBuilder CreateBuilder()
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        var web = builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Limits.MaxRequestBodySize = LargestBody;
            // Rooms' connections are upgraded ones, and are counted apart.
            kestrel.Limits.MaxConcurrentConnections = kestrel.Limits.MaxConcurrentUpgradedConnections = options.MostConnections;
            kestrel.ConfigureEndpointDefaults(endpoint =>
            {
                // With HTTP/2, one connection could leave a hundred answers unread.
                endpoint.Protocols = HttpProtocols.Http1;
                endpoint.Use(new Neighbours(options.MostOfOneNetwork).Limit);
            });
        });
        if (options.Hosting is { } settings)
        {
            var kestrelSettings = settings.GetSection("Kestrel");
            if (!kestrelSettings.AsEnumerable().Any(setting => setting.Key.Contains(":Certificate", StringComparison.OrdinalIgnoreCase)))
                ownCertificate = OwnCertificate.In(options.DataFolder);
            builder.Configuration.AddConfiguration(settings);
            web.UseKestrelHttpsConfiguration().ConfigureKestrel(kestrel =>
            {
                kestrel.ConfigureHttpsDefaults(https => https.ServerCertificate = ownCertificate);
                kestrel.Configure(kestrelSettings);
            });
        }
        else
        {
            web.ConfigureKestrel(kestrel => kestrel.Listen((IPEndPoint)listener!.LocalEndPoint!));
            builder.Services.Configure<SocketTransportOptions>(transport => transport.CreateBoundListenSocket = _ => listener!);
        }
        return builder;
    }

    /// <summary>In place of "any address of this machine", the one by which others most likely reach it.</summary>
    static Uri Reachable(Uri address)
    {
        if (!IPAddress.TryParse(address.IdnHost, out var any) || !(any.Equals(IPAddress.Any) || any.Equals(IPAddress.IPv6Any)))
            return address;
        var own = NetworkInterface.GetAllNetworkInterfaces()
            .Where(card => card is { OperationalStatus: OperationalStatus.Up, NetworkInterfaceType: not NetworkInterfaceType.Loopback })
            .Select(card => card.GetIPProperties())
            .OrderBy(card => card.GatewayAddresses.Count == 0)
            .SelectMany(card => card.UnicastAddresses.Select(unicast => unicast.Address))
            .Where(unicast => !unicast.IsIPv6LinkLocal)
            .OrderBy(unicast => unicast.AddressFamily != AddressFamily.InterNetwork)
            .FirstOrDefault(IPAddress.Loopback);
        return new UriBuilder(address) { Host = own.ToString() }.Uri;
    }

    /// <summary>
    /// Keeps out what other sites' pages make a browser send: such requests name their origin, or reach loopback under a
    /// foreign host name. Some of the game's addresses begin with a slash of their own, which is dropped.
    /// </summary>
    static Task Admit(HttpContext http, RequestDelegate next)
    {
        var request = http.Request;
        var isOwnHost = request.IsHttps || (Uri.TryCreate($"http://{request.Host}", UriKind.Absolute, out var host) && host.IsLoopback);
        if (!isOwnHost || (request.Headers.Origin is [var origin, ..] && origin != $"{request.Scheme}://{request.Host}"))
        {
            http.Response.StatusCode = 400;
            return Task.CompletedTask;
        }
        request.Path = request.Path.Value!.Replace("//", "/");
        return next(http);
    }

    /// <summary>A first call takes long, since all that it needs is compiled and read. Better now than when somebody waits.</summary>
    async Task WarmUp()
    {
        try
        {
            using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false });
            await http.GetAsync(new Uri(Address, "api/system/application"));
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException)
        {
            options.Log($"The server can't reach itself: {e.Message}");
        }
    }

    /// <summary>Leaves it to the program what ends it: the usual one would take the system's signals to itself.</summary>
    sealed class ProgramLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
    }
}
