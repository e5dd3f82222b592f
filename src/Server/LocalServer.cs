using System.Net;
using System.Net.Sockets;
using System.Reflection;
using Lanelight.Server.Calls;
using Lanelight.Server.Endpoints;
using Lanelight.Server.Players;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;

namespace Lanelight.Server;

/// <summary>Where a server finds and keeps things.</summary>
/// <param name="DataFolder">For its players.</param>
/// <param name="ContentFolder">What the build made of assets/.</param>
public sealed record ServerOptions(string DataFolder, string ContentFolder)
{
    /// <summary>Where the build left the content on this machine.</summary>
    public static string BuiltContent { get; } =
        typeof(ServerOptions).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(fact => fact.Key == "Content").Value!;

    /// <summary>0 takes a free one.</summary>
    public int Port { get; init; }

    /// <summary>Hears what went wrong, on any thread.</summary>
    public Action<string> Log { get; init; } = Console.Error.WriteLine;
}

/// <summary>The game's server, for this machine alone: inside the game's own process or a program of its own.</summary>
public sealed class LocalServer : IDisposable
{
    static readonly IEnumerable<Endpoint> Endpoints = [.. Status.All, .. Account.All, .. Live.All];

    readonly ServerOptions options;
    readonly Socket listener;
    readonly Task<WebApplication?> application;

    LocalServer(ServerOptions options)
    {
        this.options = options;
        listener = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        listener.Bind(new IPEndPoint(IPAddress.Loopback, options.Port));
        listener.Listen();
        Address = new Uri($"http://{listener.LocalEndPoint}/");
        application = Task.Run(Run);
    }

    /// <summary>Below it lie "api/", and what else the game fetches.</summary>
    public Uri Address { get; }

    /// <summary>
    /// Returns at once. The server takes calls from that moment on and answers them when it is ready, so that nobody
    /// has to wait for it.
    /// </summary>
    public static LocalServer Start(ServerOptions options) => new(options);

    public void Dispose()
    {
        application.Result?.DisposeAsync().AsTask().Wait();
        listener.Dispose();
    }

    async Task<WebApplication?> Run()
    {
        try
        {
            var app = Build();
            await app.StartAsync();
            return app;
        }
        catch (Exception e)
        {
            options.Log($"The server can't start: {e}");
            listener.Dispose();
            return null;
        }
    }

    WebApplication Build()
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen((IPEndPoint)listener.LocalEndPoint!));
        builder.Services.Configure<SocketTransportOptions>(transport => transport.CreateBoundListenSocket = _ => listener);
        builder.Services.AddRoutingCore();
        builder.Services.AddSingleton<IHostLifetime, Guest>();
        builder.Services.AddSingleton(_ => new Store(options.DataFolder));

        var app = builder.Build();
        app.Use(CollapseSlashes);
        app.UseRouting();
        var api = new Api(app.Services.GetRequiredService<Store>(), new World(options.ContentFolder), options.Log);
        foreach (var endpoint in Endpoints)
            app.MapMethods("api/" + endpoint.Path, [endpoint.Method], http => api.Answer(http, endpoint));
        app.MapGet("webview/{**page}", Pages.Send);
        return app;
    }

    /// <summary>Some of the game's addresses begin with a slash of their own.</summary>
    static Task CollapseSlashes(HttpContext http, RequestDelegate next)
    {
        http.Request.Path = http.Request.Path.Value!.Replace("//", "/");
        return next(http);
    }

    /// <summary>Leaves it to the program what ends it: the usual one would take the system's signals to itself.</summary>
    sealed class Guest : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
    }
}
