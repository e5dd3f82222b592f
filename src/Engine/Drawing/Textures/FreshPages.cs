using System.Runtime.InteropServices;

namespace Lanelight.Engine;

/// <summary>
/// Short-lived blocks that go back to the system when they are freed. On Linux large ones are mapped by themselves, since the
/// allocator there would keep them.
/// </summary>
static unsafe partial class FreshPages
{
    const int SmallestMapped = 256 << 10;

    /// <summary>In bytes. A block of whole huge pages begins with one, and only then does the system use them.</summary>
    const int HugePage = 2 << 20;

    const int ReadAndWrite = 0x3, PrivateAndAnonymous = 0x22, NotNeeded = 4, HugePages = 14;

    public static void* Allocate(int bytes)
    {
        if (!IsMapped(bytes))
            return NativeMemory.Alloc((nuint)bytes);
        var length = Mapped(bytes);
        var block = mmap(null, length, ReadAndWrite, PrivateAndAnonymous, -1, 0);
        if ((nint)block == -1)
            throw new InsufficientMemoryException($"There is no room for {bytes} bytes of pixels");
        // Where the system follows this advice, filling the block takes a few page faults instead of thousands.
        _ = madvise(block, length, HugePages);
        return block;
    }

    public static void Free(void* block, int bytes)
    {
        if (IsMapped(bytes))
            _ = munmap(block, Mapped(bytes));
        else
            NativeMemory.Free(block);
    }

    /// <summary>Gives a block's pages back to the system, but not the block: it gets fresh ones when it is written to.</summary>
    public static void Empty(void* block, int bytes)
    {
        var page = Environment.SystemPageSize;
        var first = ((nint)block + page - 1) & -page;
        _ = madvise((void*)first, Math.Max(0, (nint)block + bytes - first) & -page, NotNeeded);
    }

    /// <summary>Whole huge pages for a large block; a smaller one would leave most of its page unused.</summary>
    static nint Mapped(int bytes) => bytes < HugePage / 2 ? bytes : (bytes + HugePage - 1) & -HugePage;

    static bool IsMapped(int bytes) => OperatingSystem.IsLinux() && bytes >= SmallestMapped;

    [LibraryImport("libc")]
    private static partial void* mmap(void* address, nint length, int protection, int flags, int file, nint offset);

    [LibraryImport("libc")]
    private static partial int madvise(void* address, nint length, int advice);

    [LibraryImport("libc")]
    private static partial int munmap(void* address, nint length);
}
