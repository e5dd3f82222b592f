using System.Security.Cryptography;
using Lanelight.Protocol;

namespace Lanelight.Server;

/// <summary>The tables that are the same for everybody, and what a new player begins with.</summary>
sealed class World
{
    static readonly QovSerializer Serializer = new();

    readonly byte[] master;
    readonly byte[] newcomer;

    /// <param name="contentFolder">What the build made of assets/.</param>
    /// <param name="demoPlayer">See <see cref="ServerOptions.DemoPlayer"/>.</param>
    public World(string contentFolder, string? demoPlayer = null)
    {
        master = File.ReadAllBytes(Path.Combine(contentFolder, "world", "master.bin"));
        newcomer = File.ReadAllBytes(Path.Combine(contentFolder, "world", $"{demoPlayer ?? "newcomer"}.bin"));
        if (demoPlayer != null)
            newcomer = Serializer.Serialize(PastTutorial(Newcomer()));
        BeginSeason(Protocol.Season.At(Now));
    }

    public DateTime Now { get; private set; } = DateTime.UtcNow;

    /// <summary>Events, draws and offers begin again with each.</summary>
    public int Season { get; private set; }

    public SuiteMasterGetResponse Master { get; private set; } = new();

    /// <summary>What the server expects of games, and which features are closed.</summary>
    public AppGetResponse Status { get; } = new() { clientStatus = AppGetResponse.CLIENT_STATUS_LATEST };

    /// <summary>Brings the clock to the present, and the tables with it.</summary>
    public void Tick()
    {
        Now = DateTime.UtcNow;
        if (Protocol.Season.At(Now) is var season && season != Season)
            BeginSeason(season);
    }

    public SuiteUserGetResponse Newcomer() => Serializer.Deserialize<SuiteUserGetResponse>(newcomer);

    static SuiteUserGetResponse PastTutorial(SuiteUserGetResponse player)
    {
        var registration = player.user!.userRegistration!;
        (registration.userName, registration.tutorialStatus) = ("Minato", "end");
        return player;
    }

    /// <summary>Games that hold tables of another version fetch these.</summary>
    void BeginSeason(int season)
    {
        Season = season;
        Master = Serializer.Deserialize<SuiteMasterGetResponse>(master);
        Protocol.Season.Move(Master, season);
        Status.dataVersion = Convert.ToHexStringLower(SHA256.HashData(master))[..12];
        Status.masterDataVersion = $"{Status.dataVersion}-{season}";
    }
}
