namespace Lanelight.Frame;

/// <summary>Holds pictures and other assets of one template, until their owner unloads them.</summary>
public sealed class ResourceContainer : Component
{
    public required IReadOnlyList<(string Name, IDisposable Asset)> UseResources { get; init; }

    public IDisposable? GetResource(int index) => index >= 0 && index < UseResources.Count ? UseResources[index].Asset : null;

    public IDisposable? GetResource(string resourceName) => UseResources.FirstOrDefault(resource => resource.Name == resourceName).Asset;

    public void Unload()
    {
        foreach (var (_, asset) in UseResources)
            asset.Dispose();
    }
}
