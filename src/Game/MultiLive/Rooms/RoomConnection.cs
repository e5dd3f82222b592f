using System.Collections.Concurrent;
using System.Threading.Channels;
using Lanelight.Client;
using Lanelight.Protocol.Rooms;
using Microsoft.AspNetCore.Http.Connections;
using Microsoft.AspNetCore.SignalR.Client;
using Microsoft.Extensions.DependencyInjection;

namespace Lanelight.MultiLive.Rooms;

/// <summary>
/// One connection to the room service, as two queues. All its work is done on the thread pool, so it neither holds up a
/// frame nor falls silent during a long one. However it fails, a <see cref="RoomEvent.Dropped"/> says so.
/// </summary>
sealed class RoomConnection : IDisposable
{
    readonly Channel<RoomRequest> outbox = Channel.CreateUnbounded<RoomRequest>();
    readonly ConcurrentQueue<RoomEvent> inbox = [];
    readonly CancellationTokenSource connecting = new();

    /// <param name="previous">The end of the connection before, which would displace this one if it reached the service later.</param>
    public RoomConnection(Uri address, IReadOnlyDictionary<string, string> headers, Task previous) =>
        Ended = previous.ContinueWith(_ => Run(address, headers), TaskScheduler.Default).Unwrap();

    public Task Ended { get; }

    public void Send(RoomRequest request) => outbox.Writer.TryWrite(request);

    public RoomEvent? Receive() => inbox.TryDequeue(out var news) ? news : null;

    /// <summary>Closes after what has been sent so far.</summary>
    public void Dispose()
    {
        outbox.Writer.TryComplete();
        connecting.CancelAsync();
    }

    async Task Run(Uri address, IReadOnlyDictionary<string, string> headers)
    {
        var cause = DisconnectCause.ExceptionOnConnect;
        try
        {
            await using var hub = Build(address, headers);
            connecting.CancelAfter(RoomWire.Silence);
            await hub.StartAsync(connecting.Token);
            cause = DisconnectCause.DisconnectedByServer;
            await foreach (var request in outbox.Reader.ReadAllAsync())
                await hub.SendAsync(RoomWire.Ask, new RoomEnvelope(request));
        }
        catch (Exception)
        {
            End(cause);
        }
    }

    HubConnection Build(Uri address, IReadOnlyDictionary<string, string> headers)
    {
        var hub = new HubConnectionBuilder()
            .WithUrl(address, HttpTransportType.WebSockets, http =>
            {
                http.SkipNegotiation = true;
                http.Proxy = new LoopbackBypass();
                http.Headers = headers.ToDictionary();
            })
            .WithKeepAliveInterval(RoomWire.KeepAlive)
            .WithServerTimeout(RoomWire.Silence)
            .AddJsonProtocol(json => json.PayloadSerializerOptions = RoomWire.Json)
            .Build();
        hub.On<RoomEvent[]>(RoomWire.Hear, batch => Array.ForEach(batch, inbox.Enqueue));
        hub.Closed += error =>
        {
            End(error is TimeoutException ? DisconnectCause.ClientTimeout : DisconnectCause.DisconnectedByServer);
            return Task.CompletedTask;
        };
        return hub;
    }

    void End(DisconnectCause cause)
    {
        inbox.Enqueue(new RoomEvent.Dropped(cause));
        Dispose();
    }
}
