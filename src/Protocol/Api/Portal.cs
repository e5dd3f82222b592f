using System.Security.Cryptography;
using System.Text;

namespace Lanelight.Protocol;

/// <summary>What the game and the publisher's portal agree on. Code and key are settings, in environment variables.</summary>
public static class Portal
{
    public const string Path = "portal/auth/InfoAuthPageV2";

    /// <summary>The actions that an address can ask for.</summary>
    public const string PortalPage = "2", MemberPage = "6";

    public static string GameCode => Environment.GetEnvironmentVariable("LANELIGHT_PORTAL_GAME") ?? "700107";

    static string GameKey => Environment.GetEnvironmentVariable("LANELIGHT_PORTAL_KEY") ?? "7a9e11c4d2";

    /// <summary>The signature of an address, over its unescaped values.</summary>
    public static string Sign(string action, string accountType, string account, string token, string time) =>
        toMD5(action + GameCode + accountType + account + token + GameKey + time);

    static string toMD5(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
}
