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
    readonly ConcurrentQueue<TaskCompletionSource> awaited = [];
    volatile bool hasEnded;

    /// <param name="previous">The end of the connection before, which would displace this one if it reached the service later.</param>
    public RoomConnection(Uri address, IReadOnlyDictionary<string, string> headers, Task previous)
    {
        Await();
        Ended = previous.ContinueWith(_ => Run(address, headers), TaskScheduler.Default).Unwrap();
    }

    public Task Ended { get; }

    public void Send(RoomRequest request) => outbox.Writer.TryWrite(request);

    public void Beat()
    {
        Await();
        Send(new RoomRequest.Beat());
    }

    public RoomEvent? Receive() => inbox.TryDequeue(out var news) ? news : null;

    /// <summary>Closes after what has been sent so far.</summary>
    public void Dispose()
    {
        outbox.Writer.TryComplete();
        connecting.CancelAsync();
        hasEnded = true;
        StopAwaiting();
    }

    /// <summary>Connecting and each beat are background work until answered, so that a fast script can't outrun the room.</summary>
    void Await()
    {
        var answer = new TaskCompletionSource();
        Background.Track(answer.Task);
        awaited.Enqueue(answer);
        if (hasEnded)
            StopAwaiting();
    }

    void StopAwaiting()
    {
        while (awaited.TryDequeue(out var answer))
            answer.SetResult();
    }

    void Hear(RoomEvent news)
    {
        if (news is not RoomEvent.BeatAnswered)
            inbox.Enqueue(news);
        if (news is RoomEvent.Connected or RoomEvent.BeatAnswered && awaited.TryDequeue(out var answer))
            answer.SetResult();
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
                http.WebSocketConfiguration = socket => socket.RemoteCertificateValidationCallback = ServerTrust.Accepts;
                http.Headers = headers.ToDictionary();
            })
            .WithKeepAliveInterval(RoomWire.KeepAlive)
            .WithServerTimeout(RoomWire.Silence)
            .AddJsonProtocol(json => json.PayloadSerializerOptions = RoomWire.Json)
            .Build();
        hub.On<RoomEvent[]>(RoomWire.Hear, batch => Array.ForEach(batch, Hear));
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
