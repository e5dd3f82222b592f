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

    static readonly delegate* unmanaged<int, int, int> SetOption = (delegate* unmanaged<int, int, int>)Function("mallopt");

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

        /// <summary>Frees the block just before the allocation, which then gets it.</summary>
        public T SpendOn<T>(Func<T> allocate)
        {
            // Where no thread has had the time to fetch it yet, the driver does as it clears the texture.
            if (!Begin())
                Fetching.Wait();
            Free(block);
            return allocate();
        }

        /// <summary>Frees a reservation that wasn't spent.</summary>
        public void Dispose() => Fetching.ContinueWith(_ => Free(block), TaskContinuationOptions.ExecuteSynchronously);

        /// <summary>Whether nobody had begun before.</summary>
        bool Begin() => !Interlocked.Exchange(ref hasBegun, true);

        void Fetch()
        {
            if (Begin())
                NativeMemory.Clear(block, (nuint)bytes);
        }
    }
}
