using System.Runtime.InteropServices;
using System.Text.Json;
using Lanelight.Protocol.Rooms;
using Microsoft.AspNetCore.SignalR;

namespace Lanelight.Server.Rooms;

/// <summary>Makes each connection a member of the <see cref="RoomService"/>.</summary>
sealed class RoomHub(RoomService service) : Hub
{
    static readonly TimeSpan GraceAfterDrop = TimeSpan.FromSeconds(3);

    Link Own => (Link)Context.Items[typeof(Link)]!;

    public override Task OnConnectedAsync()
    {
        var (connection, outbox) = (Context, new Backlog());
        var visitor = (Visitor)connection.GetHttpContext()!.Items[typeof(Visitor)]!;
        var member = service.Connect(visitor.UserId, visitor.Version, news =>
        {
            if (!outbox.Add(news))
                connection.Abort();
            else if (news is RoomEvent.Dropped)
                outbox.End();
        });
        connection.Items[typeof(Link)] = new Link(member, new());
        _ = Deliver(outbox, Clients.Client(connection.ConnectionId), connection);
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

    static async Task Deliver(Backlog outbox, IClientProxy client, HubCallerContext connection)
    {
        var ended = connection.ConnectionAborted;
        try
        {
            await outbox.Deliver(batch => client.SendAsync(RoomWire.Hear, batch, ended), ended);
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
