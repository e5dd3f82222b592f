using System.Buffers.Text;
using System.Diagnostics;
using System.Runtime;
using Microsoft.Win32.SafeHandles;

namespace Lanelight.Drive;

/// <summary>What some work took of the main thread, in milliseconds, and the shares of the compiler and the collector in that.</summary>
/// <param name="Total">Without the time in which the thread was ready to run and had no core.</param>
/// <param name="Queued">The time without a core, which other programs and threads are to blame for; only Linux tells it.</param>
public readonly record struct Cost(double Total, double Compiling, double Collecting, double Queued)
{
    const string SchedulerFile = "/proc/thread-self/schedstat";

    static readonly ThreadLocal<SafeFileHandle?> Scheduler = new(() => File.Exists(SchedulerFile) ? File.OpenHandle(SchedulerFile) : null);

    /// <summary>Reads the sums so far; the difference of two readings is the cost of what lay between them.</summary>
    public static Cost Read()
    {
        var (queued, now) = (QueuedSoFar(), Stopwatch.GetElapsedTime(0).TotalMilliseconds);
        // The thread may have lost its core between the two readings.
        if (QueuedSoFar() != queued)
            return Read();
        var compiling = JitInfo.GetCompilationTime(currentThread: true);
        return new(now - queued, compiling.TotalMilliseconds, GC.GetTotalPauseDuration().TotalMilliseconds, queued);
    }

    public static Cost operator -(Cost end, Cost start) =>
        new(end.Total - start.Total, end.Compiling - start.Compiling, end.Collecting - start.Collecting, end.Queued - start.Queued);

    public static Cost operator +(Cost one, Cost other) =>
        new(one.Total + other.Total, one.Compiling + other.Compiling, one.Collecting + other.Collecting, one.Queued + other.Queued);

    public override string ToString() =>
        $"{Total,6:0.0} ms (compiling {Compiling,4:0.0}, collecting {Collecting,4:0.0}; queued {Queued,4:0.0})";

    /// <summary>The file holds the nanoseconds on a core, those in the queue for one, and the number of turns.</summary>
    static double QueuedSoFar()
    {
        if (Scheduler.Value is not { } file)
            return 0;
        Span<byte> line = stackalloc byte[96];
        line = line[..RandomAccess.Read(file, line, 0)];
        return Utf8Parser.TryParse(line[(line.IndexOf((byte)' ') + 1)..], out long nanoseconds, out _) ? nanoseconds / 1e6 : 0;
    }
}
