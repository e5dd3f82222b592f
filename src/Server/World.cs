using System.Security.Cryptography;
using Lanelight.Protocol;

namespace Lanelight.Server;

/// <summary>The tables that are the same for everybody, and what a new player begins with.</summary>
/// <param name="contentFolder">What the build made of assets/.</param>
sealed class World(string contentFolder)
{
    static readonly QovSerializer Serializer = new();

    readonly byte[] master = File.ReadAllBytes(Path.Combine(contentFolder, "world", "master.bin"));
    readonly byte[] newcomer = File.ReadAllBytes(Path.Combine(contentFolder, "world", "newcomer.bin"));
    string? hash;
    (int Season, SuiteMasterGetResponse? Master) current;

    /// <summary>With the dates of the season that runs.</summary>
    public SuiteMasterGetResponse Master
    {
        get
        {
            if (current.Master == null || current.Season != Today)
            {
                current = (Today, Serializer.Deserialize<SuiteMasterGetResponse>(master));
                Season.Move(current.Master, Today);
            }
            return current.Master;
        }
    }

    /// <summary>Another one for other tables and for each season: games fetch them again.</summary>
    public string Version => $"{hash ??= Convert.ToHexStringLower(SHA256.HashData(master))[..12]}-{Today}";

    static int Today => Season.At(DateTime.UtcNow);

    public SuiteUserGetResponse Newcomer() => Serializer.Deserialize<SuiteUserGetResponse>(newcomer);
}
