using System.Diagnostics;
using Lanelight.Engine;

namespace Lanelight.Drive;

/// <summary>Measures how much memory the process takes, and for what.</summary>
static class Footprint
{
    /// <summary>The largest resident set since the start, in megabytes.</summary>
    public static long Peak
    {
        get
        {
            using var process = Process.GetCurrentProcess();
            return process.PeakWorkingSet64 >> 20;
        }
    }

    /// <summary>The process keeps pages that were emptied: only the objects that are still alive show a leak.</summary>
    public static string Line => $"{Environment.WorkingSet >> 20,5} MB   peak {Peak,4} MB   textures {TextureMemory.Bytes >> 20,4} MB   "
        + $"alive {GC.GetTotalMemory(forceFullCollection: false) >> 20,4} MB";

    /// <summary>The line, and below it the loaded textures by name, the largest first.</summary>
    public static string Describe() => string.Join('\n', TextureMemory.Loaded
        .AggregateBy(texture => texture.Name, 0.0, (sum, texture) => sum + texture.Bytes / (double)(1 << 20))
        .Where(named => named.Value >= 1)
        .OrderByDescending(named => named.Value)
        .Select(named => $"{named.Value,5:0.0} MB   {named.Key}")
        .Prepend(Line));
}
