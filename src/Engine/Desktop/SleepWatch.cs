using System.Runtime.InteropServices;

namespace Lanelight.Engine.Desktop;

/// <summary>Notices that the machine has slept, by two of its clocks: one goes on meanwhile. No time server moves either.</summary>
sealed partial class SleepWatch
{
    /// <summary>In seconds. Shorter ones go unnoticed.</summary>
    const double ShortestSleep = 10;

    double asleep = SecondsAsleep;

    /// <summary>Since the machine was started.</summary>
    static double SecondsAsleep
    {
        get
        {
            const int Linux = 7, LinuxAwake = 1, MacOS = 6, MacOSAwake = 8;
            if (!OperatingSystem.IsWindows())
                return OperatingSystem.IsMacOS() ? Read(MacOS) - Read(MacOSAwake) : Read(Linux) - Read(LinuxAwake);
            _ = QueryUnbiasedInterruptTime(out var awake);
            return (GetTickCount64() * 1e-3) - (awake * 1e-7);
        }
    }

    /// <summary>Whether it has, since it was asked last.</summary>
    public bool HasSlept()
    {
        var slept = SecondsAsleep - asleep;
        asleep += slept;
        return slept > ShortestSleep;
    }

    static double Read(int clock)
    {
        _ = clock_gettime(clock, out var time);
        return time.Seconds + (time.Nanoseconds * 1e-9);
    }

    [LibraryImport("libc")]
    private static partial int clock_gettime(int clock, out Moment time);

    [LibraryImport("kernel32")]
    private static partial ulong GetTickCount64();

    [LibraryImport("kernel32")]
    private static partial int QueryUnbiasedInterruptTime(out ulong awake);

    readonly record struct Moment(nint Seconds, nint Nanoseconds);
}
