/*
 * Admits HTTP requests to the room hub. Admit checks the account and the version, leaves both as a
 * Visitor in the request's items, where RoomHub looks for them, and passes the request to HubHost.
 * That runs SignalR with its own services and pipeline, but on the same RoomService instance as
 * the server's container.
 */
using System.Diagnostics;
using Lanelight.Protocol.Rooms;
using Lanelight.Server.Calls;
using Microsoft.AspNetCore.Http.Connections;
using Microsoft.Extensions.Hosting.Internal;

namespace Lanelight.Server.Rooms;

/// <summary>The room service's address. A connection proves its account with the headers of a call.</summary>
sealed class RoomEndpoints(Api api, RoomService rooms) : EndpointGroup
{
    public override void AddServices(IServiceCollection services) => services.AddSingleton(rooms).AddSingleton<HubHost>();

    public override void AddRoutes(IEndpointRouteBuilder routes) => routes.MapGet(RoomWire.Path, Admit);

    Task Admit(HttpContext http)
    {
        var version = http.Request.Query["version"].ToString();
        // An unknown account and a refused version get the same 401; a missing version arrives
        // here as an empty string.
        if (api.WhoIs(http) is not { } userId || !Limits.Allow(version))
        {
            http.Response.StatusCode = StatusCodes.Status401Unauthorized;
            return Task.CompletedTask;
        }
        http.Items[typeof(RoomHub.Visitor)] = new RoomHub.Visitor(userId, version);
        return http.RequestServices.GetRequiredService<HubHost>().Serve(http);
    }

    /// <summary>SignalR with a container of its own, made for the first connection: the server's start runs none of it.</summary>
    sealed class HubHost : IDisposable
    {
        readonly ServiceProvider services;
        readonly ApplicationLifetime lifetime;
        readonly RequestDelegate pipeline;

        public HubHost(RoomService rooms)
        {
            services = Register(rooms).BuildServiceProvider();
            lifetime = (ApplicationLifetime)services.GetRequiredService<IHostApplicationLifetime>();
            pipeline = new ApplicationBuilder(services)
                .UseRouting()
                .UseEndpoints(routes => routes.MapHub<RoomHub>(RoomWire.Path, hub => hub.Transports = HttpTransportType.WebSockets))
                .Build();
            // No host runs in this container, so the constructor gives the signal for which
            // listeners to ApplicationStarted wait, once the pipeline is built.
            lifetime.NotifyStarted();
        }

        public Task Serve(HttpContext http)
        {
            // The server's routing has already chosen the endpoint that led to Admit. UseRouting
            // skips matching when one is set, so without this the inner pipeline would run Admit
            // again instead of the hub.
            http.SetEndpoint(null);
            return pipeline(http);
        }

        public void Dispose()
        {
            // Stopping comes first, so that open connections are told to close while their
            // services still exist.
            lifetime.StopApplication();
            services.Dispose();
        }

        static ServiceCollection Register(RoomService rooms)
        {
            var services = new ServiceCollection();
            // A web host would register the listener and the lifetime itself; routing can't be
            // built without the former. The container doesn't dispose of rooms, which it gets as a
            // finished instance.
            services.AddLogging().AddMetrics().AddSingleton(rooms)
                .AddSingleton(_ => new DiagnosticListener(nameof(RoomHub)))
                .AddSingleton<IHostApplicationLifetime, ApplicationLifetime>()
                .AddSignalR(hub =>
                {
                    hub.KeepAliveInterval = RoomWire.KeepAlive;
                    hub.ClientTimeoutInterval = hub.HandshakeTimeout = RoomWire.Silence;
                    hub.MaximumReceiveMessageSize = RoomWire.LargestMessage;
                })
                .AddJsonProtocol(json => json.PayloadSerializerOptions = RoomWire.Json);
            return services;
        }
    }
}
