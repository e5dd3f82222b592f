using Lanelight.Protocol;

namespace Lanelight.Frame;

/// <summary>What the frame asks of the rest of the game. Each has a silent answer until its owner sets a better one.</summary>
public static class Services
{
    /// <summary>The text of a key, or the default given with it; without texts the key itself is better than nothing.</summary>
    public static Func<string, string, string> LoadWord { get; set; } = static (key, fallback) => fallback.Length > 0 ? fallback : key;

    /// <summary>The player's rank, coins and stars; none before they are known.</summary>
    public static Func<UserGamedata?> UserInfo { get; set; } = static () => null;

    /// <summary>The experience that leads to a rank; none for a rank that doesn't exist.</summary>
    public static Func<uint, float?> ExpOfRank { get; set; } = static _ => null;

    /// <summary>Queues the notices of a new rank: from the old one, to the new one.</summary>
    public static Action<uint, uint> NotifyRankup { get; set; } = static (_, _) => { };

    /// <summary>The header's gauge of live boosts; its component is an <see cref="IStaminaView"/>.</summary>
    public static Func<SceneObject> StaminaTemplate { get; set; } = ScreenLayerHeader.PlainStamina;

    /// <summary>Fetches what is missing of the game's content.</summary>
    public static IDownloads Downloads { get; set; } = new NoDownloads();

    /// <summary>A picture of a downloaded bundle, by bundle and name.</summary>
    public static Func<string, string, Texture?> LoadTexture { get; set; } = static (_, _) => null;

    /// <summary>Gets a picture of a bundle, downloaded first where needed, and hands it over; none when it can't be had.</summary>
    public static Action<string, string, Action<Texture?>> RequestTexture { get; set; } =
        static (bundle, name, receive) => receive(LoadTexture(bundle, name));

    /// <summary>What the tables say about a thing: an item, a ticket, a song.</summary>
    public static Func<GameDefine.ResourceType, uint, ResourceInfo?> ResourceInfo { get; set; } = static (_, _) => null;

    /// <summary>A text that comes with the game, by its path.</summary>
    public static Func<string, string?> LoadText { get; set; } = static _ => null;

    /// <summary>The comics of the loading screen: title, and name in their bundle.</summary>
    public static Func<IReadOnlyList<(string Title, string Asset)>> Comics { get; set; } = static () => [];
}
