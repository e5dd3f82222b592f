using System.Security.Cryptography;
using System.Text;

namespace Lanelight.Protocol;

/// <summary>
/// The ciphers of calls and files. Each key is a setting, an environment variable with the key and, after a
/// comma, the initialisation vector, 16 letters each; without a vector the key serves.
/// </summary>
public static class Ciphers
{
    /// <summary>Bodies of the game server's calls, both ways, and what the device keeps of them as it came.</summary>
    public static AESCrypt Calls => Make("LANELIGHT_CIPHER_CALLS", "pondrivermeadowx,wheatstonebridge");

    /// <summary>The device's account file.</summary>
    public static AESCrypt Account => Make("LANELIGHT_CIPHER_ACCOUNT", "tulipfrog582kite,kite582tulipfrog");

    /// <summary>The device's settings and caches.</summary>
    public static AESCrypt Records => Make("LANELIGHT_CIPHER_RECORDS", "90817263hkmnrstw");

    /// <summary>The same, from before they moved to the settings folder.</summary>
    public static AESCrypt OldRecords => Make("LANELIGHT_CIPHER_OLD_RECORDS", "hkmnrstw90817263");

    /// <summary>The lines of the day logs.</summary>
    public static AESCrypt Logs => Make("LANELIGHT_CIPHER_LOGS", "moss_p_l_a_n_t_s");

    /// <summary>The package of logs that goes to support.</summary>
    public static AESCrypt Support => Make("LANELIGHT_CIPHER_SUPPORT", "p_l_a_n_t_s_moss");

    static AESCrypt Make(string setting, string usual)
    {
        var keys = (Environment.GetEnvironmentVariable(setting) ?? usual).Split(',');
        var vector = keys.Length > 1 ? Encoding.UTF8.GetBytes(keys[1]) : null;
        return new(keys[0], vector, 128, CipherMode.CBC, PaddingMode.ISO10126);
    }
}
