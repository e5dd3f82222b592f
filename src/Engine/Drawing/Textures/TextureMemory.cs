namespace Lanelight.Engine;

/// <summary>
/// Keeps the pixels of all textures within a budget, whoever refers to them: beyond it, those that were used longest ago are
/// unloaded. What is on the screen always stays.
/// </summary>
public static class TextureMemory
{
    /// <summary>Steps for which a texture stays after its use, so that what blinks or has just been read isn't unloaded.</summary>
    internal const int Grace = 20;

    /// <summary>Bytes unloaded in one step.</summary>
    const long Portion = 64 << 20;

    /// <summary>Bytes beyond the budget from which on there is no grace.</summary>
    const long Slack = 8 << 20;

    /// <summary>Bytes of the budget that <see cref="MakeRoom"/> frees.</summary>
    internal const long Room = 32 << 20;

    /// <summary>Steps after which a picture no longer tells how things are, since none are drawn at the time.</summary>
    const int Recent = 30;

    static readonly Lock Gate = new();
    static readonly HashSet<Texture> Textures = [];
    static long pictureAt = -1;
    static long shortAt = -2;

    /// <summary>What was last used before this step goes, whatever the budget.</summary>
    static long outdatedBefore;
    static long room;

    /// <summary>The size of all textures that are loaded or wait to be, in bytes.</summary>
    public static long Bytes { get; private set; }

    /// <summary>
    /// Whether textures stay loaded beyond the budget, for a scene that loads all that it needs ahead and must never wait: only figures
    /// whose halved copies are on the screen are unloaded.
    /// </summary>
    public static bool KeepsAll { get; set; }

    /// <summary>
    /// Whether pictures are unpacked as soon as they are asked for. When off, only their drawing does it: for a run in which hardly
    /// anything is drawn.
    /// </summary>
    public static bool LoadsAhead { get; set; } = true;

    /// <summary>
    /// Whether the last picture had to show something by its sketch or a smaller copy. Who is about to uncover a place waits for its
    /// pictures a little.
    /// </summary>
    public static bool WasShort => shortAt >= pictureAt && Now - pictureAt < Recent;

    public static Texture[] Loaded
    {
        get
        {
            lock (Gate)
                return [.. Textures];
        }
    }

    /// <summary>The budget in bytes of pixels: what the town shows and a screen besides, and four targets of the window's size.</summary>
    internal static long Budget => (66 << 20) + 4 * 4 * (long)(Display.Width * Display.Height);

    /// <summary>Counts the steps since the program began.</summary>
    internal static long Now { get; private set; }

    /// <summary>
    /// Makes room for a scene that shows nothing of the last one: only what is asked for from this step on stays. All others are
    /// unloaded in the next steps, a portion in each.
    /// </summary>
    public static void UnloadOlder()
    {
        outdatedBefore = Now;
        GlyphSheet.MakeRoom(mostSheets: 1);
    }

    /// <summary>Ask for it before pictures that may all arrive within one step: in the next, what isn't shown goes.</summary>
    public static void MakeRoom() => room = Room;

    internal static void Add(Texture texture)
    {
        lock (Gate)
            Bytes += Textures.Add(texture) ? texture.Bytes : 0;
    }

    /// <summary>Whether a texture is loaded or waits to be.</summary>
    internal static bool Holds(Texture texture)
    {
        lock (Gate)
            return Textures.Contains(texture);
    }

    internal static void Remove(Texture texture)
    {
        lock (Gate)
            Bytes -= Textures.Remove(texture) ? texture.Bytes : 0;
    }

    /// <summary>Marks the start of a picture: what is used from now on until the next step is on the screen.</summary>
    internal static void BeginPicture() => pictureAt = Now;

    internal static void NoteShortage() => shortAt = Now;

    internal static void Step()
    {
        Now++;
        NativeHeap.GiveBackUnloaded();
        var isMakingRoom = outdatedBefore > 0;
        for (var freed = 0L; freed < Portion && (Outdated() ?? LongestUnused()) is { } unused; freed += unused.Bytes)
            unused.Unload();
        if (isMakingRoom && outdatedBefore == 0)
            Background.Run(ShaderCompiler.PutAway);
        room = 0;
    }

    static Texture? Outdated()
    {
        lock (Gate)
        {
            foreach (var texture in Textures)
                if (texture.UsedAt < outdatedBefore && texture.CanUnload)
                    return texture;
        }
        outdatedBefore = 0;
        return null;
    }

    static Texture? LongestUnused()
    {
        var beyond = Bytes - Budget + room;
        if (beyond <= 0)
            return null;
        Texture? found = null;
        var usedBefore = Now - (beyond > Slack && !KeepsAll ? 2 : Grace);
        lock (Gate)
        {
            foreach (var texture in Textures)
                if (texture.UsedAt < (found?.UsedAt ?? usedBefore) && texture.UsedAt != pictureAt && MayGo(texture))
                    found = texture;
        }
        return found;
    }

    static bool MayGo(Texture texture) => KeepsAll ? texture.YieldsToSmallerAt(pictureAt) : texture.CanUnload;
}
