using System.Net;
using System.Net.Sockets;
using Lanelight.Protocol;
using Lanelight.Server.Calls;
using Lanelight.Server.Endpoints;
using Lanelight.Server.Players;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;

namespace Lanelight.Server;

/// <summary>The game's server, for this machine alone: inside the game's own process or a program of its own.</summary>
public sealed class LocalServer : IDisposable
{
    public const string Orders = """
        fail METHOD PATH HOW   the next such call fails; * * is any call. HOW is 503, 426 application_update_required, stall, cut
        set NAME VALUE         what games are told of the server: clientStatus obsolete, gacha maintenance
        off, on                refuses all connections, and takes them again
        """;

    static readonly IEnumerable<Endpoint> Endpoints = [.. Status.All, .. Account.All, .. Transfer.All, .. Live.All, .. StoryEvents.All];

    readonly ServerOptions options;
    readonly Faults faults = new();
    readonly Task<World> world;
    Socket listener;
    Task<WebApplication?> application;

    LocalServer(ServerOptions options)
    {
        this.options = options;
        world = Task.Run(() => new World(options.ContentFolder, options.DemoPlayer));
        listener = Listen(options.Port);
        Address = new Uri($"http://{listener.LocalEndPoint}/");
        application = Task.Run(Run);
    }

    /// <summary>Below it lie "api/", and what else the game fetches.</summary>
    public Uri Address { get; }

    /// <summary>
    /// Returns at once. Calls are taken from that moment on and answered when all is ready, so that nobody has to wait
    /// for it.
    /// </summary>
    public static LocalServer Start(ServerOptions options) => new(options);

    /// <summary>Changes how the server behaves, for trying out how games take it; <see cref="Orders"/> lists the ways.</summary>
    public void Order(string line)
    {
        application.Wait();
        switch (line.Split(' ', 4))
        {
            case ["fail", "*", "*", var how]:
                faults.Add("*", how);
                break;
            case ["fail", var method, var path, var how]:
                faults.Add($"{method} {path}", how);
                break;
            case ["set", var name, var value] when typeof(AppGetResponse).GetProperty(name) is { } member:
                member.SetValue(world.Result.Status, value);
                break;
            case ["off"]:
                Stop();
                break;
            case ["on"]:
                listener = Listen(Address.Port);
                application = Task.Run(Run);
                break;
            default:
                throw new FormatException($"The server can't '{line}'. It knows:\n{Orders}");
        }
    }

    public void Dispose() => Stop();

    static Socket Listen(int port)
    {
        var listener = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        listener.Bind(new IPEndPoint(IPAddress.Loopback, port));
        listener.Listen();
        return listener;
    }

    void Stop()
    {
        application.Result?.DisposeAsync().AsTask().Wait();
        listener.Dispose();
    }

    async Task<WebApplication?> Run()
    {
        try
        {
            var app = Build(await world);
            await app.StartAsync();
            await WarmUp();
            return app;
        }
        catch (Exception e)
        {
            options.Log($"The server can't start: {e}");
            listener.Dispose();
            return null;
        }
    }

    /// <summary>A first call takes long, since all that it needs is compiled and read. Better now than when somebody waits.</summary>
    async Task WarmUp()
    {
        using var http = new HttpClient();
        await http.GetAsync(new Uri(Address, "api/system/application"));
    }

    WebApplication Build(World world)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen((IPEndPoint)listener.LocalEndPoint!));
        builder.Services.Configure<SocketTransportOptions>(transport => transport.CreateBoundListenSocket = _ => listener);
        builder.Services.AddRoutingCore();
        builder.Services.AddSingleton<IHostLifetime, Guest>();
        builder.Services.AddSingleton(_ => new Store(options.DataFolder, options.Log));

        var app = builder.Build();
        app.Use(CollapseSlashes);
        app.UseRouting();
        var api = new Api(app.Services.GetRequiredService<Store>(), world, faults, options.Log);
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
