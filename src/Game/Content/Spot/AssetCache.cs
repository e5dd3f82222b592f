namespace Lanelight.Content;

/// <summary>
/// Assets by bundle and name. The ones used last are kept up to a budget; older ones are found only as long as somebody else
/// holds them. A picture is found only until <see cref="TextureMemory"/> unloads it.
/// </summary>
sealed class AssetCache
{
    /// <summary>In bytes of pixels: some 150 thumbnails, or a few pictures that fill the screen.</summary>
    const long Budget = 64 << 20;

    /// <summary>What an asset that is no picture is taken to weigh.</summary>
    const long UsualSize = 64 << 10;

    readonly Dictionary<(string Bundle, string Asset), WeakReference> cacheMap = [];

    /// <summary>The one that was used last comes last.</summary>
    readonly List<object> recent = [];
    long recentSize;

    public static long SizeOf(object? asset)
    {
        var textures = AssetBundle.TexturesOf(asset);
        var size = textures.Count > 0 ? 0 : UsualSize;
        foreach (var texture in textures)
            size += texture.Bytes;
        return size;
    }

    public object? Find(string bundle, string name)
    {
        if (cacheMap.GetValueOrDefault((bundle, name))?.Target is not { } asset || !AssetBundle.IsLoaded(asset))
            return null;
        Keep(asset);
        return asset;
    }

    /// <summary>Returns the one to use: what two requests have read at once is kept, and uploaded, only once.</summary>
    public object Add(string bundle, string name, object asset)
    {
        if (Find(bundle, name) is { } earlier)
            return earlier;
        cacheMap[(bundle, name)] = new WeakReference(asset);
        Keep(asset);
        return asset;
    }

    public void Remove(Func<(string Bundle, string Asset), bool> fits)
    {
        foreach (var (key, entry) in cacheMap)
            if (fits(key) && cacheMap.Remove(key) && entry.Target is { } asset)
                Drop(asset);
    }

    void Keep(object asset)
    {
        Drop(asset);
        recent.Add(asset);
        recentSize += SizeOf(asset);
        while (recentSize > Budget && recent.Count > 1)
            Drop(recent[0]);
    }

    void Drop(object asset)
    {
        if (recent.Remove(asset))
            recentSize -= SizeOf(asset);
    }
}
