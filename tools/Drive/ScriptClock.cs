using Lanelight.Protocol;

namespace Lanelight.Drive;

/// <summary>
/// The clock of a script's own server. It begins at noon on the third day of a season with the first event, so that a script meets
/// the same draws, offers and events on whatever day it runs.
/// </summary>
sealed class ScriptClock : TimeProvider
{
    static readonly DateTimeOffset Beginning = Season.First.AddDays((339 * Season.Days) + 2.5);

    readonly long made = System.GetTimestamp();

    long skippedTicks;

    public override DateTimeOffset GetUtcNow() => Beginning + System.GetElapsedTime(made) + new TimeSpan(Volatile.Read(ref skippedTicks));

    /// <summary>Moves the clock on to a moment, unless it is past. Unlike an order to the server, this outlasts a restart.</summary>
    public void SkipTo(DateTimeOffset moment) => Interlocked.Add(ref skippedTicks, Math.Max(0, (moment - GetUtcNow()).Ticks));
}
