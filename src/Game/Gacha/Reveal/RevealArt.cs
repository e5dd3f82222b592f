using System.Collections;
using Lanelight.Content;

namespace Lanelight.Gacha;

/// <summary>The reveal's pictures. The silhouettes and names are large, so only those of the drawn members are read.</summary>
public sealed class RevealArt
{
    const string BundleName = "gacha/spin", AtlasName = "SpinAtlas", HallName = "hall";

    readonly AssetLoader asssetLoader = AssetLoaderManager.Instance.CreateAssetLoader(BundleName);
    readonly Dictionary<string, object?> read = [];

    public Texture? Hall => Get<Texture>(HallName);

    public static string SilhouetteB(uint characterId) => $"GachaSilhouetteB{characterId:D5}";

    public static string SilhouetteG(uint characterId) => $"GachaSilhouetteG{characterId:D5}";

    public static string Name(uint characterId) => $"GachaName{characterId:D5}";

    /// <summary>Decodes beside the main thread what would otherwise be decoded at its first use.</summary>
    public IEnumerator Prepare(IEnumerable<uint> characterIds)
    {
        if (asssetLoader.AB is not { } bundle)
            yield break;
        var readings = characterIds.Distinct().SelectMany(id => new[] { SilhouetteB(id), SilhouetteG(id), Name(id) })
            .Concat([AtlasName, HallName]).ToDictionary(name => name, bundle.LoadAsync<object>);
        yield return Wait.Until(() => readings.Values.All(reading => reading.IsCompleted));
        foreach (var (name, reading) in readings)
            read[name] = reading.Result;
    }

    /// <summary>A picture of the atlas, or a member's; null for one that doesn't exist.</summary>
    public SpriteImage? Find(string name) =>
        Get<SpriteAtlas>(AtlasName)?.Find(name) ?? (Get<Texture>(name) is { } picture ? SpriteImage.Of(picture, picture.Scale) : null);

    /// <summary>A sprite that finds its pictures here, in the size in which the first was drawn.</summary>
    public Sprite Part(string name, string picture = "") =>
        Group(name).Put(new Sprite { FindImage = Find, ImageName = picture }).AtNaturalSize();

    /// <summary>Frees the pictures; the bundle stays open for the next reveal.</summary>
    public void Unload()
    {
        foreach (var asset in read.Values.OfType<IDisposable>())
            asset.Dispose();
        read.Clear();
    }

    T? Get<T>(string name) where T : class =>
        (read.TryGetValue(name, out var known) ? known : read[name] = asssetLoader.LoadResource<object>(name)) as T;
}
