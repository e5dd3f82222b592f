using Lanelight.Protocol;

namespace Lanelight.Server;

/// <summary>The tables that are the same for everybody, and what a new player begins with.</summary>
sealed class World
{
    static readonly QovSerializer Serializer = new();

    readonly byte[] newcomer;

    /// <param name="contentFolder">What the build made of assets/.</param>
    public World(string contentFolder)
    {
        var master = File.ReadAllBytes(Path.Combine(contentFolder, "world", "master.bin"));
        newcomer = File.ReadAllBytes(Path.Combine(contentFolder, "world", "newcomer.bin"));
        Master = Serializer.Deserialize<SuiteMasterGetResponse>(master);
        Version = Convert.ToHexStringLower(System.Security.Cryptography.SHA256.HashData(master))[..12];
    }

    public SuiteMasterGetResponse Master { get; }

    /// <summary>Another one for other tables: games fetch them again.</summary>
    public string Version { get; }

    public SuiteUserGetResponse Newcomer() => Serializer.Deserialize<SuiteUserGetResponse>(newcomer);
}
