namespace Lanelight.Engine;

/// <summary>The way of the pixels: from the source into a buffer, from there to the graphics card, and out of memory.</summary>
partial class Texture
{
    /// <summary>Bytes of unpacked pixels that wait to be sent, from which on more aren't unpacked before their turn.</summary>
    const long MostAhead = 16 << 20;

    static long ahead;

    /// <summary>From the start of their unpacking until the last row is sent.</summary>
    Task<PixelBuffer>? pixels;
    bool isCreated;
    bool isUnreadable;
    nint handle;
    int sentRows;

    /// <summary>
    /// Whether it can be shown at once, if only by its sketch: its pixels, or those of a smaller copy, are on the graphics card,
    /// on their way, or wait for their turn to be unpacked.
    /// </summary>
    public bool IsLoaded => TextureMemory.Holds(this) || smaller is { IsLoaded: true };

    /// <summary>Whether the whole texture is on the graphics card.</summary>
    public bool IsSent => isCreated && sentRows == Height;

    internal static IGraphics? Graphics { get; private set; }

    /// <summary>The step of <see cref="TextureMemory.Now"/> in which the texture was last drawn or asked for.</summary>
    internal long UsedAt { get; private set; }

    internal bool CanUnload => source != null || isTarget;

    /// <summary>The graphics card's handle; 0 for a texture that was disposed, or that the graphics card refused.</summary>
    internal nint Handle
    {
        get
        {
            UsedAt = TextureMemory.Now;
            if (!isCreated && !IsDisposed && Graphics != null)
                Create(Graphics);
            if (isCreated && sentRows < Height)
                SendRows(Height - sentRows);
            return handle;
        }
    }

    static bool IsFarAhead => Interlocked.Read(ref ahead) >= MostAhead;

    bool HoldsPixels => isCreated || pixels != null;

    bool CanUnpackAhead => !HoldsPixels && !IsDisposed && source != null && TextureMemory.LoadsAhead;

    /// <summary>Whether the texture could be drawn without waiting.</summary>
    bool HasPixels => IsSent || (pixels is { IsCompleted: true } && !AwaitsRoom);

    /// <summary>
    /// Says that it is about to be shown: unless it is loaded, its unpacking begins, now or when its turn to be sent comes. One
    /// without a sketch waits less often, since its first drawing would wait too. May be called on any thread.
    /// </summary>
    public void Prepare()
    {
        var usual = Usual;
        usual.UsedAt = TextureMemory.Now;
        if (Interlocked.Read(ref ahead) < (whole.sketch == null ? 2 * MostAhead : MostAhead))
            usual.BeginUnpacking();
        else if (usual.CanUnpackAhead)
            TextureMemory.Add(usual);
    }

    /// <summary>
    /// For whatever is switched on again: textures that were unloaded meanwhile are unpacked side by side, instead of one after
    /// another by the drawing.
    /// </summary>
    internal void PrepareUnlessLoaded()
    {
        if (!IsLoaded)
            Prepare();
    }

    /// <summary>Sends the pixels to the graphics card now, so that its first drawing costs nothing.</summary>
    public void Ready()
    {
        if (TextureMemory.LoadsAhead)
            _ = Usual.Handle;
    }

    /// <summary>Sends the next rows to the graphics card, about so many bytes, and tells whether all had been there before.</summary>
    public bool ReadyInParts(int bytes)
    {
        if (!HoldsPixels && (smaller is { IsLoaded: true } || Usual != this))
            return Smaller.ReadyInParts(bytes);
        Prepare();
        if (Graphics == null || source == null || IsDisposed || IsSent || !TextureMemory.LoadsAhead)
            return true;
        if (!isCreated && PrepareUpload(this))
            Create(Graphics);
        else if (isCreated && HasPixels)
            SendRows(Math.Clamp(bytes / (Width * 4), 1, Height - sentRows));
        return false;
    }

    /// <summary>Another window, or the graphics card was reset: each texture is sent again when it is next drawn.</summary>
    internal static void StartAnew(IGraphics? graphics)
    {
        // The handles belong to what is gone.
        Graphics = null;
        GlyphSheet.Reset();
        foreach (var texture in TextureMemory.Loaded.Where(static texture => texture.isCreated))
            texture.Unload();
        Graphics = graphics;
    }

    /// <summary>Frees the texture's memory, but not that of its copies. A sheet loses its pixels only when it is disposed.</summary>
    internal void Unload()
    {
        if (!CanUnload && !IsDisposed)
            return;
        TextureMemory.Remove(this);
        if (handle != 0)
            Graphics?.DestroyTexture(handle);
        LeaveRoom();
        (isCreated, handle) = (false, 0);
        DropPixels();
    }

    internal void UnloadWithCopies()
    {
        Unload();
        smaller?.UnloadWithCopies();
    }

    /// <summary>Overwrites a part of a sheet; the given pixels may be reused after the call.</summary>
    internal void Change(PixelBox area, ReadOnlySpan<byte> changed) => Graphics?.Upload(Handle, area, changed);

    PixelBuffer Unpack() => source == null ? PixelBuffer.Clear(Width, Height)
        : whole.isUnreadable ? PixelBuffer.Checks(Width, Height)
        : PixelBuffer.Of(source, reductions, whole.LosesThird);

    /// <summary>The unpacked pixels. A picture that can't be read is reported once, and shows as missing.</summary>
    PixelBuffer TakePixels()
    {
        try
        {
            if (pixels == null)
                Hold(Task.FromResult(Unpack()));
            return pixels!.GetAwaiter().GetResult();
        }
        catch (Exception e) when (source != null)
        {
            if (!whole.isUnreadable)
                Log.Error($"The picture '{Name}' can't be read", e);
            whole.isUnreadable = true;
            DropPixels();
            Hold(Task.FromResult(Unpack()));
            return pixels!.Result;
        }
    }

    void BeginUnpacking()
    {
        UsedAt = TextureMemory.Now;
        if (CanUnpackAhead)
            Hold(Background.Run(Unpack));
    }

    void Hold(Task<PixelBuffer> unpacking)
    {
        UsedAt = TextureMemory.Now;
        if (Interlocked.CompareExchange(ref pixels, unpacking, null) == null)
            Interlocked.Add(ref ahead, Bytes);
        TextureMemory.Add(this);
    }

    /// <summary>Keeps what was unpacked before its turn; where too much waits already, its sketch does until then.</summary>
    void Hold(PixelBuffer unpacked)
    {
        if (whole.sketch == null || !IsFarAhead)
        {
            Hold(Task.FromResult(unpacked));
            return;
        }
        unpacked.Dispose();
        Prepare();
    }

    void Create(IGraphics graphics)
    {
        (isCreated, sentRows) = (true, isTarget ? Height : 0);
        handle = CreateInRoom(graphics);
        TextureMemory.Add(this);
    }

    void SendRows(int rows)
    {
        var buffer = TakePixels();
        Graphics?.Upload(handle, new PixelBox(0, sentRows, Width, rows), buffer.Rows(sentRows, rows));
        GC.KeepAlive(buffer);
        sentRows += rows;
        if (IsSent)
            DropPixels();
    }

    /// <summary>Frees the unpacked pixels beside the main thread, since giving megabytes back to the system takes milliseconds.</summary>
    void DropPixels()
    {
        if (Interlocked.Exchange(ref pixels, null) is not { } dropped)
            return;
        Interlocked.Add(ref ahead, -Bytes);
        dropped.ContinueWith(static unpacked => unpacked.Result.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
    }
}
