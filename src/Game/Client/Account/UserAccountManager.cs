using System.Collections;
using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>
/// The player's account on this device: the record that the server gave it, what signs the player's requests, and the
/// ways to get an account.
/// </summary>
public sealed partial class UserAccountManager : SingletonComponent<UserAccountManager>
{
    const float AdIdInterval = 0.1f;
    const int AdIdTries = 30;

    /// <summary>The hash that signs every request; empty without an account.</summary>
    public string UserHashCode => userAccountDataCache?.hash ?? "";

    /// <summary>What the last answer asked to be sent with the next request.</summary>
    public string? UserToken { get; private set; }

    /// <summary>By which servers recognise this installation; empty until it is known.</summary>
    public string AdId { get; private set; } = "";

    public void UpdateUserToken(string token) => UserToken = token;

    /// <summary>Fetches the id, and tells when it is there or won't come.</summary>
    public void StartGetAdId(Action? onFinish) => StartRoutine(GetAdId(onFinish));

    public UserUdid CreateUserUdid() => new() { adId = AdId, identifier = "" };

    IEnumerator GetAdId(Action? onFinish)
    {
        AdId = "";
        try
        {
            PluginInterface.GetAdIdStart();
        }
        catch (Exception e)
        {
            Log.Error("The installation has no id", e);
        }
        for (var tries = 0; tries < AdIdTries; tries++)
        {
            AdId = PluginInterface.GetAdId();
            if (AdId.Length > 0)
                break;
            yield return Wait.Seconds(AdIdInterval);
        }
        onFinish?.Invoke();
    }
}
