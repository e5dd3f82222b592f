namespace Lanelight.Client;

/// <summary>Tells a social network that the game is in use. There is none; the developer log tells what it would hear.</summary>
public static class SocialNetwork
{
    static bool isInitialized;

    public static void ActivateApp()
    {
        if (!isInitialized)
            Log.Information("Social network: initialise");
        isInitialized = true;
        Log.Information("Social network: activation");
    }
}

/// <summary>Collects crashes, likewise.</summary>
public static class CrashReport
{
    public static void SetUserId(string userId) => Log.Information($"Crash reports: user {userId}");
}
