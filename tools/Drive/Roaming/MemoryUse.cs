using System.Runtime.InteropServices;
using Lanelight.Engine;

namespace Lanelight.Drive;

/// <summary>What the process holds when all garbage is gone, and all textures that aren't shown; in bytes.</summary>
/// <param name="Alive">Of managed objects.</param>
readonly record struct MemoryUse(long Resident, long Alive, long Textures)
{
    const double MostGrowth = 1.1;

    public static MemoryUse Of(Driver driver)
    {
        // Which of them were still loaded would differ from visit to visit.
        TextureMemory.UnloadOlder();
        // Pictures load, then are halved; the textures of collected ones are freed in the steps after a collection.
        for (var i = 0; i < 3; i++)
        {
            driver.Session.Loop.Draw();
            GC.Collect();
            GC.WaitForPendingFinalizers();
            driver.Step(Time.StepsPerSecond);
        }
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // The game keeps freed pages as long as the process is small.
        if (OperatingSystem.IsLinux())
            _ = malloc_trim(0);
        return new(Environment.WorkingSet, GC.GetTotalMemory(forceFullCollection: false), TextureMemory.Bytes);
    }

    public bool HasOutgrown(MemoryUse earlier) => Resident > earlier.Resident * MostGrowth;

    [DllImport("libc")]
    static extern int malloc_trim(nint spare);

    public override string ToString() =>
        $"resident {Resident >> 20} MB, alive {Alive >> 20} MB, textures {Textures >> 20} MB";
}
