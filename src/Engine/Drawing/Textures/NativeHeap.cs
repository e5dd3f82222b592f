using System.Runtime.InteropServices;

namespace Lanelight.Engine;

/// <summary>
/// The C library's allocator, from which textures come where there is no graphics card. The usual one of Linux keeps what
/// is freed; those of other systems need no telling.
/// </summary>
static unsafe class NativeHeap
{
    const int TrimThreshold = -1, MmapThreshold = -3;

    /// <summary>
    /// In bytes: what the allocator takes for a block that begins with a cache line, beyond its size. A reservation of any other
    /// size would leave the driver a gap that fits better, in pages that were given back.
    /// </summary>
    const int Alignment = 112;

    /// <summary>In bytes: the largest block that is used again, and the most that stays free at the end of an arena.</summary>
    const int LargestReused = 32 << 20, SpareEnd = 1 << 20;

    /// <summary>In bytes of the resident set. Up to here freed memory stays, since fresh pages make an upload many times slower.</summary>
    const long Roomy = 410 << 20;

    /// <summary>In bytes: by how much a large process grows before free pages are looked for again, which takes milliseconds.</summary>
    const long Growth = 16 << 20;

    /// <summary>In bytes: smaller blocks aren't worth a call each.</summary>
    const int SmallestEmptied = 128 << 10;

    /// <summary>In steps, for a picture that was prepared and isn't shown.</summary>
    const int LongestWait = 120;

    static readonly delegate* unmanaged<int, int, int> SetOption = (delegate* unmanaged<int, int, int>)Function("mallopt");
    static readonly delegate* unmanaged<nint, nint, byte*, int> InCore = (delegate* unmanaged<nint, nint, byte*, int>)Function("mincore");
    static readonly delegate* unmanaged<nint, nint> MoveEnd = (delegate* unmanaged<nint, nint>)Function("sbrk");
    static readonly List<nint> emptied = [];
    static Task emptying = Task.CompletedTask;
    static long emptiedAt;
    static int reservations;
    static long trimsFrom = Roomy;

    /// <summary>Large blocks are used again like all others; what is free at the end of a thread's arena goes back at once.</summary>
    static NativeHeap()
    {
        if (SetOption == null)
            return;
        SetOption(MmapThreshold, LargestReused);
        SetOption(TrimThreshold, SpareEnd);
    }

    /// <summary>
    /// Gives the pages of free blocks back to the system if the process has grown large. The allocator's own way holds its lock,
    /// and with it this thread, for up to 60 ms. So the blocks are taken here, and emptied beside this thread.
    /// </summary>
    public static void TrimIfLarge()
    {
        if (SetOption == null || !emptying.IsCompleted)
            return;
        var (size, limit) = (Environment.WorkingSet, trimsFrom);
        trimsFrom = Math.Max(Roomy, size < limit ? Math.Min(limit, size + Growth) : size + Growth);
        if (size < limit)
            return;
        var blocks = TakeFreeBlocks();
        emptying = Task.Run(() =>
        {
            foreach (var (block, bytes) in blocks)
                FreshPages.Empty((void*)block, bytes);
        });
        if (emptied.Count == 0)
            emptiedAt = TextureMemory.Now;
        emptied.AddRange(blocks.Select(static each => each.Block));
    }

    /// <summary>
    /// For every step: frees what was emptied, as soon as no reservation is open or after a while. The driver might get one of
    /// these blocks, without pages, in place of what is reserved for it.
    /// </summary>
    public static void FreeEmptied()
    {
        if (!emptying.IsCompleted || (reservations > 0 && TextureMemory.Now < emptiedAt + LongestWait))
            return;
        emptied.ForEach(static block => Free((void*)block));
        emptied.Clear();
    }

    /// <summary>None where the allocator wouldn't hand the block on.</summary>
    public static Reservation? Reserve(long bytes) =>
        SetOption != null && bytes < LargestReused ? new Reservation((int)bytes + Alignment) : null;

    /// <summary>
    /// Those that have pages, the largest first. What the allocator can only cut from beyond its end wasn't free. That end moves
    /// only once, since each move waits for whatever other threads do with the process's memory.
    /// </summary>
    static List<(nint Block, int Bytes)> TakeFreeBlocks()
    {
        List<(nint, int)> blocks = [];
        List<nint> empty = [];
        var end = MoveEnd(0);
        SetOption(TrimThreshold, int.MaxValue);
        for (var bytes = LargestReused / 2; bytes >= SmallestEmptied; bytes /= 2)
        {
            var block = Allocate(bytes);
            for (; (nint)block + bytes <= end; block = Allocate(bytes))
                if (Pages(block, bytes).Present > 0)
                    blocks.Add(((nint)block, bytes));
                else
                    empty.Add((nint)block);
            Free(block);
        }
        // What is needed while the others are emptied goes here, and not beyond the end: else the heap would grow for ever.
        empty.ForEach(static block => Free((void*)block));
        SetOption(TrimThreshold, SpareEnd);
        return blocks;
    }

    static void* Allocate(int bytes) => NativeMemory.Alloc((nuint)bytes);

    static void Free(void* block) => NativeMemory.Free(block);

    /// <summary>How many of a block's whole pages have been in use before and are still there, and how many there could be.</summary>
    static (int Present, int All) Pages(void* block, int bytes)
    {
        var (first, length) = FreshPages.Within(block, bytes);
        var all = (int)(length / Environment.SystemPageSize);
        var marks = stackalloc byte[all];
        return (InCore(first, length, marks) == 0 ? new Span<byte>(marks, all).Count((byte)1) : 0, all);
    }

    static nint Function(string name) =>
        OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), name, out var found) ? found : 0;

    /// <summary>
    /// A block whose pages are fetched from the system beside the main thread, and which then goes to this thread's next
    /// allocation of its size. A driver without a graphics card clears each new texture, in fresh pages at some 3 ms a megabyte.
    /// </summary>
    public sealed class Reservation : IDisposable
    {
        readonly void* block;

        public Reservation(int bytes)
        {
            reservations++;
            block = Allocate(bytes);
            var (present, all) = Pages(block, bytes);
            Fetching = present == all ? Task.CompletedTask : Background.Run(() => NativeMemory.Clear(block, (nuint)bytes));
        }

        public Task Fetching { get; }

        /// <summary>Frees the block just before the allocation, and keeps the allocator from giving it back to the system.</summary>
        public T SpendOn<T>(Func<T> allocate)
        {
            Fetching.Wait();
            SetOption(TrimThreshold, int.MaxValue);
            Free(block);
            var made = allocate();
            SetOption(TrimThreshold, SpareEnd);
            reservations--;
            return made;
        }

        /// <summary>For one that isn't spent.</summary>
        public void Dispose()
        {
            reservations--;
            Fetching.ContinueWith(_ => Free(block), TaskContinuationOptions.ExecuteSynchronously);
        }
    }
}
