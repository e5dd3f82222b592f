using System.Runtime.InteropServices;
using Lanelight.Engine;

namespace Lanelight.Drive;

/// <summary>What the process holds when all garbage is gone, in bytes.</summary>
/// <param name="Alive">Of managed objects.</param>
readonly record struct MemoryUse(long Resident, long Alive, long Textures)
{
    const double MostGrowth = 1.1;

    public static MemoryUse Of(Driver driver)
    {
        // What waits for its first drawing holds memory too; and pictures load before their halved copies take their place.
        TextureMemory.UnloadOlder();
        for (var i = 0; i < 30; i++)
        {
            driver.Session.Loop.Draw();
            driver.Step(6);
        }
        // The textures of collected pictures are freed in the steps after a collection.
        for (var i = 0; i < 2; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            driver.Step(6);
        }
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // The game keeps freed pages as long as the process is small.
        if (OperatingSystem.IsLinux())
            _ = malloc_trim(0);
        return new(Environment.WorkingSet, GC.GetTotalMemory(forceFullCollection: false), TextureMemory.Bytes);
    }

    /// <summary>More textures than earlier don't count: they keep to a budget, and which are loaded differs from visit to visit.</summary>
    public bool HasOutgrown(MemoryUse earlier) =>
        Resident - Textures > earlier.Resident * MostGrowth - earlier.Textures;

    [DllImport("libc")]
    static extern int malloc_trim(nint spare);

    public override string ToString() =>
        $"resident {Resident >> 20} MB, alive {Alive >> 20} MB, textures {Textures >> 20} MB";
}
