using System.Runtime.InteropServices;
using System.Text.Json;
using System.Threading.Channels;
using Lanelight.Protocol.Rooms;
using Microsoft.AspNetCore.SignalR;

namespace Lanelight.Server.Rooms;

/// <summary>Makes each connection a member of the <see cref="RoomService"/>.</summary>
sealed class RoomHub(RoomService service) : Hub
{
    /// <summary>A member with more unsent events has stopped reading, and is given up so that it holds up nobody.</summary>
    const int LongestBacklog = 4096;

    const int LargestBatch = 64;

    static readonly TimeSpan GraceAfterDrop = TimeSpan.FromSeconds(3);

    Link Own => (Link)Context.Items[typeof(Link)]!;

    public override Task OnConnectedAsync()
    {
        var (connection, outbox) = (Context, Channel.CreateBounded<RoomEvent>(LongestBacklog));
        var visitor = (Visitor)connection.GetHttpContext()!.Items[typeof(Visitor)]!;
        var member = service.Connect(visitor.UserId, visitor.Version, news =>
        {
            if (!outbox.Writer.TryWrite(news))
                connection.Abort();
            else if (news is RoomEvent.Dropped)
                outbox.Writer.TryComplete();
        });
        connection.Items[typeof(Link)] = new Link(member, new());
        _ = Deliver(outbox.Reader, Clients.Client(connection.ConnectionId), connection);
        return Task.CompletedTask;
    }

    public override Task OnDisconnectedAsync(Exception? exception)
    {
        service.Disconnect(Own.Member);
        return Task.CompletedTask;
    }

    /// <summary>SignalR runs one connection's invocations one after another, which keeps their order.</summary>
    /// <param name="envelope">As it came, so that its size counts against the sender also when it is rubbish.</param>
    public Task Ask(JsonElement envelope)
    {
        service.Ask(Own.Member, RequestIn(envelope));
        return Task.Delay(Own.Allowance.Spend(JsonMarshal.GetRawUtf8Value(envelope).Length, Environment.TickCount64));
    }

    static RoomRequest? RequestIn(JsonElement envelope)
    {
        try
        {
            return envelope.Deserialize<RoomEnvelope>(RoomWire.Json)?.Request;
        }
        catch (Exception e) when (e is JsonException or NotSupportedException)
        {
            return null;
        }
    }

    static async Task Deliver(ChannelReader<RoomEvent> outbox, IClientProxy client, HubCallerContext connection)
    {
        var ended = connection.ConnectionAborted;
        try
        {
            while (await outbox.WaitToReadAsync(ended))
            {
                List<RoomEvent> batch = [];
                while (batch.Count < LargestBatch && outbox.TryRead(out var news))
                    batch.Add(news);
                await client.SendAsync(RoomWire.Hear, batch, ended);
            }
            // A dropped member's game closes its connection when it hears of that. Whose doesn't must not keep it.
            await Task.Delay(GraceAfterDrop, ended);
            connection.Abort();
        }
        catch (OperationCanceledException)
        {
            // The connection has ended, and OnDisconnectedAsync tells the room.
        }
    }

    /// <summary>Whom a connection's request proved to be.</summary>
    public sealed record Visitor(ulong UserId, string Version);

    sealed record Link(Member Member, Allowance Allowance);
}
