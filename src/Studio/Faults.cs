namespace Lanelight.Studio;

/// <summary>Gathers the mistakes in assets, so that one build reports them all.</summary>
sealed class Faults
{
    readonly List<BadAssetException> all = [];

    public IReadOnlyList<BadAssetException> All => all;

    public void Add(BadAssetException fault) => all.Add(fault);

    public void Try(Action action)
    {
        try
        {
            action();
        }
        catch (BadAssetException fault)
        {
            all.Add(fault);
        }
        catch (BadAssetsException several)
        {
            all.AddRange(several.Causes);
        }
    }

    /// <exception cref="BadAssetsException">There was a mistake.</exception>
    public void Stop()
    {
        if (all.Count > 0)
            throw new BadAssetsException(all);
    }
}
