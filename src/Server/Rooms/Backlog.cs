using System.Threading.Channels;
using Lanelight.Protocol.Rooms;

namespace Lanelight.Server.Rooms;

/// <summary>
/// The events that wait for one connection, in order. A connection that lets too much wait has stopped reading, and must be given up
/// before its events fill the memory.
/// </summary>
sealed class Backlog
{
    /// <summary>In characters. An event costs more than it holds, so that some thousands of small ones are too many as well.</summary>
    public const int Largest = 2 * 1024 * 1024, CostOfEvent = 512;

    /// <summary>Sent at a time, in characters, so that a connection that reads nothing holds few written ones.</summary>
    const int LargestBatch = 64 * 1024;

    readonly Channel<RoomEvent> waiting = Channel.CreateUnbounded<RoomEvent>(new() { SingleReader = true });
    int size;

    /// <summary>Returns false once too much waits. One event always fits, however large its lobby's list is.</summary>
    public bool Add(RoomEvent news)
    {
        if (Volatile.Read(ref size) > Largest)
            return false;
        Interlocked.Add(ref size, CostOf(news));
        return waiting.Writer.TryWrite(news);
    }

    /// <summary>No more events come.</summary>
    public void End() => waiting.Writer.TryComplete();

    /// <summary>Hands over all events in batches until the end. A batch counts as waiting until it has been sent.</summary>
    public async Task Deliver(Func<List<RoomEvent>, Task> send, CancellationToken cancel)
    {
        while (await waiting.Reader.WaitToReadAsync(cancel))
        {
            List<RoomEvent> batch = [];
            var cost = 0;
            while (cost < LargestBatch && waiting.Reader.TryRead(out var news))
            {
                batch.Add(news);
                cost += CostOf(news);
            }
            await send(batch);
            Interlocked.Add(ref size, -cost);
        }
    }

    static int CostOf(RoomEvent news) => CostOfEvent + Limits.SizeOf(news);
}
