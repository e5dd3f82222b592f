using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>The system's achievements. No desktop has such a service, so the developer log tells what it would hear.</summary>
public static class GameServiceInterface
{
    static readonly HashSet<string> Keys =
    [
        GameDefine.ACHIEVE_KEY_TUTORIAL, GameDefine.ACHIEVE_KEY_RANK_3, GameDefine.ACHIEVE_KEY_RANK_5, GameDefine.ACHIEVE_KEY_RANK_10,
        GameDefine.ACHIEVE_KEY_RANK_15, GameDefine.ACHIEVE_KEY_RANK_20, GameDefine.ACHIEVE_KEY_RANK_25, GameDefine.ACHIEVE_KEY_RANK_30,
    ];

    /// <summary>Hears once whether the player could sign in.</summary>
    public static Action<bool>? OnLoginCallback { get; set; }

    public static void Login()
    {
        Log.Information("Game service: sign in");
        var callback = OnLoginCallback;
        OnLoginCallback = null;
        callback?.Invoke(false);
    }

    /// <summary>Nobody is signed in, so it asks for that first.</summary>
    public static void ShowAchievementsButtonPressed() => Login();

    /// <summary>Keys that are no achievement do nothing.</summary>
    public static void SendAchievementWithScenarioId(string? key)
    {
        if (key != null && Keys.Contains(key))
            Log.Information($"Game service: achievement {key}");
    }
}
