using System.Net.NetworkInformation;
using System.Runtime.InteropServices;

namespace Lanelight.Client;

/// <summary>How the device names itself in requests.</summary>
public sealed record Device(string os, string osVersion, string model);

/// <summary>What the game knows of the machine it runs on. To the servers every client is the same platform.</summary>
public static class DeviceUtility
{
    static readonly Lazy<Device> Described = new(() => new(Os, OsVersion, PluginInterface.GetDeviceName()));

    public static Device Device => Described.Value;

    /// <summary>The one name under which the game's content and accounts are kept.</summary>
    public static string Os => "Android";

    public static string OsVersion => RuntimeInformation.OSDescription;

    /// <summary>Whether a network is there that may lead to the game's server. One on this machine needs none.</summary>
    public static bool IsNetworkReachable => ClientConfig.ServerAddress.IsLoopback || NetworkInterface.GetIsNetworkAvailable();

    /// <summary>Whether there is a back key. There always is: Escape.</summary>
    public static bool IsAndroid() => true;

    public static bool IsIOS() => false;
}
