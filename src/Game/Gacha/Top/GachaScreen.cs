using Lanelight.Content;

namespace Lanelight.Gacha;

/// <summary>The backdrop of one gacha's page. It also holds the gacha's logo, and pictures named after behaviours.</summary>
public sealed class GachaScreen : Component
{
    /// <summary>The middle of the members, who stand right of the list of gachas.</summary>
    const float MembersX = 180;

    readonly (string Name, Texture Picture)[] useResources;

    GachaScreen((string, Texture)[] pictures) => useResources = pictures;

    public Texture? LogoTexture => GetResource("logo");

    /// <summary>Decodes all pictures of a gacha's bundle beside the main thread.</summary>
    public static Task<(string, Texture)[]> Read(AssetBundle? bundle) => Background.Run(() => (
        from entry in bundle?.Entries ?? []
        let picture = bundle!.Load<Texture>(entry.Name)
        where picture != null
        select (entry.Name, picture)).ToArray());

    public static GachaScreen Template(string name, (string, Texture)[] pictures)
    {
        var screen = new GachaScreen(pictures);
        var ground = Ground(name, screen.GetResource("background"));
        ground.Get<FillsView>()!.Focus = MembersX;
        return ground.Object.Put(screen);
    }

    public Texture? GetResource(int index) => useResources.ElementAtOrDefault(index).Picture;

    public Texture? GetResource(string resourceName) => Array.Find(useResources, resource => resource.Name == resourceName).Picture;

    public void Destory()
    {
        foreach (var (_, picture) in useResources)
            picture.Dispose();
        Object.Destroy();
    }
}
