using System.Security.Cryptography;
using Lanelight.Protocol;
using Lanelight.Server.Content;
using Lanelight.Server.Guests;

namespace Lanelight.Server;

/// <summary>What is the same for everybody: the clock, chance, the master tables, and what a new player begins with.</summary>
sealed class World
{
    static readonly QovSerializer Serializer = new();

    readonly string contentFolder;
    readonly byte[] master;
    readonly byte[] newcomer;
    readonly Lock gate = new();
    TimeSpan shift;
    Moment? latest;
    BuiltCatalogue? catalogue;

    public World(ServerOptions options)
    {
        (Clock, contentFolder, Guests) = (options.Clock, options.ContentFolder, new(options));
        master = File.ReadAllBytes(Path.Combine(options.ContentFolder, "world", "master.bin"));
        newcomer = File.ReadAllBytes(Path.Combine(options.ContentFolder, "world", $"{options.DemoPlayer ?? "newcomer"}.bin"));
        LivePay = Serializer.Deserialize<LivePayTables>(File.ReadAllBytes(Path.Combine(options.ContentFolder, "world", "lives.bin")));
        FirstPresents = ReadPresents(Path.Combine(options.ContentFolder, "world", $"{options.DemoPlayer ?? "newcomer"}.presents.bin"));
        HasDemoPlayers = options.DemoPlayer != null;
        if (HasDemoPlayers || options.Tutorial != null)
            newcomer = Serializer.Serialize(InTutorial(Newcomer(), options.Tutorial ?? TutorialState.end));
        Catalogue();
        Present();
    }

    /// <summary>The clock before anybody moved it.</summary>
    public TimeProvider Clock { get; }

    /// <summary>
    /// The world's time. Once set, it runs on from there. A machine that has lost its date counts from 1970; the world then counts
    /// from its first season.
    /// </summary>
    public DateTimeOffset Now
    {
        get => Clock.GetUtcNow() + shift is var now && now >= Season.First ? now : Season.First + (now - DateTimeOffset.UnixEpoch);
        set => shift = value >= Season.First ? value - Clock.GetUtcNow() : throw new FormatException("That is before the first season");
    }

    /// <summary>For draws and drops, never for secrets. Use it within changes only: a seeded one serves one thread.</summary>
    public Random Random { get; set; } = Random.Shared;

    /// <summary>What the server expects of games, and which features are closed.</summary>
    public AppGetResponse Status { get; } = new() { clientStatus = AppGetResponse.CLIENT_STATUS_LATEST };

    public GuestList Guests { get; }

    /// <summary>Whether new accounts are ready-made players, who have had the log-in bonuses of their first day.</summary>
    public bool HasDemoPlayers { get; }

    /// <summary>What waits in a new player's present box.</summary>
    public IReadOnlyList<(PlayerResource Resource, string Reason)> FirstPresents { get; }

    /// <summary>What lives pay. Games never see these tables.</summary>
    public LivePayTables LivePay { get; }

    /// <summary>The time, with the tables of its season.</summary>
    public Moment Present()
    {
        lock (gate)
        {
            var now = Now;
            if (Season.At(now.UtcDateTime) is var season && season != latest?.Season)
                latest = BeginSeason(season);
            return latest with { Now = (ulong)now.ToUnixTimeMilliseconds() };
        }
    }

    /// <summary>The bundles as they were built last. After a new build the data version changes, and games fetch what is new.</summary>
    public BuiltCatalogue Catalogue()
    {
        lock (gate)
        {
            if (BuiltCatalogue.Latest(contentFolder, catalogue) is var built && built != catalogue)
                (catalogue, Status.dataVersion) = (built, built.Info.version);
            return built;
        }
    }

    public SuiteUserGetResponse Newcomer() => Serializer.Deserialize<SuiteUserGetResponse>(newcomer);

    static SuiteUserGetResponse InTutorial(SuiteUserGetResponse player, TutorialState state)
    {
        var registration = player.user!.userRegistration!;
        (registration.userName, registration.tutorialStatus) = (state == TutorialState.start ? "" : "Minato", state.ToString());
        return player;
    }

    static (PlayerResource, string)[] ReadPresents(string file) =>
    [
        .. from present in Serializer.Deserialize<UserPresentList>(File.ReadAllBytes(file)).entries ?? []
           let resource = new PlayerResource
           {
               resourceType = present.resourceType,
               resourceId = present.resourceId,
               quantity = present.quantity,
           }
           select (resource, present.reason!),
    ];

    /// <summary>Games that hold tables of another version fetch these.</summary>
    Moment BeginSeason(int season)
    {
        var tables = Serializer.Deserialize<SuiteMasterGetResponse>(master);
        Season.Move(tables, season);
        Status.masterDataVersion = $"{Convert.ToHexStringLower(SHA256.HashData(master))[..12]}-{season}";
        return new(season, tables);
    }
}

/// <summary>The world at one time.</summary>
sealed record Moment(int Season, SuiteMasterGetResponse Master)
{
    static readonly QovSerializer Serializer = new();

    readonly Lazy<byte[]> encoded = new(() => Serializer.Serialize(Master));

    /// <summary>Milliseconds since 1970.</summary>
    public ulong Now { get; init; }

    /// <summary>The tables as games fetch them, with the time: two messages in a row read as one.</summary>
    public byte[] EncodedMaster() =>
        [.. encoded.Value, .. Serializer.Serialize(new SuiteMasterGetResponse { system = new() { serverDate = Now } })];
}
