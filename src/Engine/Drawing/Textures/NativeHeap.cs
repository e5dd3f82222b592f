using System.Runtime.InteropServices;

namespace Lanelight.Engine;

/// <summary>
/// The C library's allocator, from which unpacked pixels come and, without a graphics card, textures too. The usual one of
/// Linux keeps what is freed; those of other systems need no telling.
/// </summary>
static unsafe class NativeHeap
{
    const int TrimThreshold = -1, MmapThreshold = -3;

    /// <summary>In bytes of the resident set. Up to here freed memory stays, since fresh pages make an upload many times slower.</summary>
    const long Roomy = 420 << 20;

    static readonly delegate* unmanaged<nuint, int> Trim = (delegate* unmanaged<nuint, int>)Function("malloc_trim");
    static Task trimming = Task.CompletedTask;

    /// <summary>Large blocks are used again like all others; what is free at the end of a thread's arena goes back at once.</summary>
    static NativeHeap()
    {
        var set = (delegate* unmanaged<int, int, int>)Function("mallopt");
        if (set == null)
            return;
        set(MmapThreshold, 32 << 20);
        set(TrimThreshold, 1 << 20);
    }

    public static void* Allocate(int bytes) => NativeMemory.Alloc((nuint)bytes);

    public static void Free(void* block) => NativeMemory.Free(block);

    /// <summary>Gives all free pages back to the system if the process has grown large; beside the main thread.</summary>
    public static void TrimIfLarge()
    {
        if (Trim != null && trimming.IsCompleted)
            trimming = Task.Run(static () => Environment.WorkingSet > Roomy && Trim(0) != 0);
    }

    static nint Function(string name) =>
        OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), name, out var found) ? found : 0;
}
