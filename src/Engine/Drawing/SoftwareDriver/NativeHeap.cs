using System.Runtime.InteropServices;

namespace Lanelight.Engine;

/// <summary>
/// The C library's allocator, from which textures come where there is no graphics card: only then is any of this in use. The usual
/// one of Linux keeps what is freed; those of other systems need no telling.
/// </summary>
static unsafe class NativeHeap
{
    const int TrimThreshold = -1, MmapThreshold = -3;

    /// <summary>
    /// In bytes: what the allocator takes for a block that begins with a cache line, beyond its size. A reservation of any other
    /// size would leave the driver a gap that fits better, in pages that were given back.
    /// </summary>
    const int Alignment = 112;

    /// <summary>In bytes: the largest block that is used again, and the most that stays free at the heap's end.</summary>
    const int LargestReused = 32 << 20, SpareEnd = 32 << 20;

    /// <summary>In bytes: as much as textures have left stays for the next ones, which save the wait for fresh pages.</summary>
    const int SpareGaps = 16 << 20;

    /// <summary>In bytes: more than the allocator keeps aside for blocks of the same size, and less than any texture takes.</summary>
    const int Crumb = 2 << 10;

    /// <summary>Free blocks without their pages that are kept from a texture. More than a few of one size are rare.</summary>
    const int MostKeptBack = 16;

    /// <summary>The share of a block's pages from which on the rest may be fetched as it is written to.</summary>
    const float EnoughPresent = 0.85f;

    static readonly delegate* unmanaged<int, int, int> SetOption = (delegate* unmanaged<int, int, int>)Function("mallopt");
    static readonly delegate* unmanaged<nint, nint, byte*, int> InCore = (delegate* unmanaged<nint, nint, byte*, int>)Function("mincore");

    /// <summary>The sizes of the blocks that textures have left, and whose pages are still there.</summary>
    static readonly List<int> Left = [];

    static long leftBytes;

    /// <summary>Whether the driver keeps its textures in this process.</summary>
    public static bool HoldsTextures { get; private set; }

    /// <summary>
    /// Prepares the heap for a driver that keeps its textures there: large blocks are used again like all others, and only much that
    /// is free at the heap's end goes back to the system. The pages for the first textures are fetched beside this thread.
    /// </summary>
    public static void HoldTextures(int firstBytes)
    {
        if (SetOption == null)
            return;
        SetOption(MmapThreshold, LargestReused);
        SetOption(TrimThreshold, SpareEnd);
        HoldsTextures = true;
        Reserve(firstBytes)?.Dispose();
    }

    /// <summary>Notes that a texture's memory has been freed; its pages go with <see cref="GiveBackUnloaded"/>.</summary>
    public static void NoteUnloaded(long bytes)
    {
        if (!HoldsTextures || bytes >= LargestReused)
            return;
        Left.Add((int)bytes);
        leftBytes += bytes;
    }

    /// <summary>
    /// Gives the memory of unloaded textures back to the system once it is much, beside the main thread. It takes free blocks of
    /// their sizes and empties them, so that no other allocation waits.
    /// </summary>
    public static void GiveBackUnloaded()
    {
        if (leftBytes < SpareGaps)
            return;
        Empty([.. Left]);
        Left.Clear();
        leftBytes = 0;
    }

    static void Empty(int[] sizes) => Background.Run(() =>
    {
        var blocks = Array.ConvertAll(sizes, static bytes => (nint)Allocate(bytes));
        for (var i = 0; i < sizes.Length; i++)
            FreshPages.Empty((void*)blocks[i], sizes[i]);
        foreach (var block in blocks)
            Free((void*)block);
    });

    /// <summary>Reserves memory for a texture to come; none where the texture won't take it from this heap.</summary>
    public static Reservation? Reserve(long bytes) =>
        HoldsTextures && bytes < LargestReused ? new Reservation((int)bytes + Alignment) : null;

    static void* Allocate(int bytes) => NativeMemory.Alloc((nuint)bytes);

    static void Free(void* block) => NativeMemory.Free(block);

    /// <summary>The share of a block's whole pages that have been in use before and are still there.</summary>
    static float Present(void* block, int bytes)
    {
        var (first, length) = FreshPages.Within(block, bytes);
        var all = (int)(length / Environment.SystemPageSize);
        if (all == 0)
            return 1;
        var marks = stackalloc byte[all];
        return InCore(first, length, marks) == 0 ? (float)new Span<byte>(marks, all).Count((byte)1) / all : 0;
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
        readonly int bytes;
        bool hasBegun;

        public Reservation(int bytes)
        {
            this.bytes = bytes;
            block = Allocate(bytes);
            Fetching = Background.Run(Fetch);
        }

        public Task Fetching { get; }

        /// <summary>
        /// Frees the block just before the allocation, and keeps the allocator from giving it back to the system. Left alone, that
        /// would at times choose a block of the same size whose pages are gone, or cut this one for the small things that a driver
        /// allocates first, as it does with the only block that was freed.
        /// </summary>
        public T SpendOn<T>(Func<T> allocate)
        {
            // Where no thread has had the time to fetch it yet, the driver does as it clears the texture.
            if (!Begin())
                Fetching.Wait();
            SetOption(TrimThreshold, int.MaxValue);
            var crumb = Allocate(Crumb);
            Free(block);
            var keptBack = KeepBackEmptied();
            Free(crumb);
            var made = allocate();
            foreach (var emptied in keptBack)
                Free((void*)emptied);
            SetOption(TrimThreshold, SpareEnd);
            return made;
        }

        /// <summary>Frees a reservation that wasn't spent.</summary>
        public void Dispose() => Fetching.ContinueWith(_ => Free(block), TaskContinuationOptions.ExecuteSynchronously);

        /// <summary>Whether nobody had begun before.</summary>
        bool Begin() => !Interlocked.Exchange(ref hasBegun, true);

        void Fetch()
        {
            if (Begin() && Present(block, bytes) < 1)
                NativeMemory.Clear(block, (nuint)bytes);
        }

        /// <summary>Takes the free blocks without their pages that the next allocation of this size would get before this one.</summary>
        List<nint> KeepBackEmptied()
        {
            List<nint> taken = [];
            while (taken.Count < MostKeptBack)
            {
                var next = (byte*)Allocate(bytes);
                // This one may have become the end of a larger gap, whose beginning is then as good as it gets.
                if ((next < (byte*)block + bytes && next + bytes > block) || Present(next, bytes) > EnoughPresent)
                {
                    Free(next);
                    return taken;
                }
                taken.Add((nint)next);
            }
            // It must have gone to another thread meanwhile: then the first of them will do.
            taken.ForEach(static emptied => Free((void*)emptied));
            return [];
        }
    }
}
