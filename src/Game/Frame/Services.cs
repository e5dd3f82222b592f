using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Frame;

/// <summary>What the frame asks of subsystems that build on it. Each has a silent answer until its owner sets a better one.</summary>
public static class Services
{
    /// <summary>Queues the notices of a new rank: from the old one, to the new one.</summary>
    public static Action<uint, uint> NotifyRankup { get; set; } = static (before, after) => UserGameDataUtility.NotifyRankup(before, after, null);

    /// <summary>The header's gauge of live boosts; its component is an <see cref="IStaminaView"/>.</summary>
    public static Func<SceneObject> StaminaTemplate { get; set; } = ScreenLayerHeader.PlainStamina;

    /// <summary>Fetches what is missing of the game's content.</summary>
    public static IDownloads Downloads { get; set; } = new NoDownloads();

    /// <summary>Gets a picture of a bundle, downloaded first where needed, and hands it over; none when it can't be had.</summary>
    public static Action<string, string, Action<Texture?>> RequestTexture { get; set; } = ReadTexture;

    static void ReadTexture(string bundleName, string fileName, Action<Texture?> receive)
    {
        if (AssetLoaderManager.Instance is not { } loaders)
            receive(null);
        else
            loaders.CreateAssetLoaderAsync(bundleName, loader => loader.LoadResourceAsync(fileName, loaders, receive));
    }
}
