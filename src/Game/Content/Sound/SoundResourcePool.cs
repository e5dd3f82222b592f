namespace Lanelight.Content;

/// <summary>A player's places for sounds, all made at the start and handed out in turn.</summary>
public sealed class SoundResourcePool
{
    readonly SoundResource[] resourcePool;
    int nextPool;

    public SoundResourcePool(int poolSize, int layers = 1, Mixer? mixer = null) =>
        resourcePool = [.. Enumerable.Range(0, poolSize).Select(_ => new SoundResource(new SoundSource(mixer, layers)))];

    public int PoolSize => resourcePool.Length;

    public SoundResource? this[int index] => index >= 0 && index < PoolSize ? resourcePool[index] : null;

    public SoundResource[] All => resourcePool;

    /// <summary>
    /// The next place where nothing plays, or else what has faded out for longest. When all sound on, the newest gives way.
    /// </summary>
    public SoundResource getNewResource()
    {
        if ((Next(static resource => !resource.IsPlaying()) ?? Next(static resource => resource.IsFadingOut)) is { } found)
            return found;
        Log.Error($"[SoundResourcePool]Resouce is full:{PoolSize}");
        return resourcePool[nextPool];
    }

    SoundResource? Next(Predicate<SoundResource> isFree)
    {
        for (var tries = 0; tries < PoolSize; tries++)
        {
            nextPool = (nextPool + 1) % PoolSize;
            if (isFree(resourcePool[nextPool]))
                return resourcePool[nextPool];
        }
        return null;
    }
}
