using static Lanelight.Protocol.ClientErrorResponse;

namespace Lanelight.Drive;

/// <summary>Makes the game's own server fail at random, in all the ways that it can be ordered to.</summary>
sealed class Trouble
{
    const int MeanSecondsBetween = 25;

    /// <summary>What the game logs when a request or a download fails. Any other error line is a fault.</summary>
    static readonly string[] OrderedErrors =
    [
        "http://127.0.0.1:", "WaitForResponse Timeout", "Failure:", "DownloadError", "downloadResourceList Error",
        "account data register error", "login error", "download error", "get user data error", "state = ",
        "appDownloadForGachaButtonCallback error", "LoadingScreen", "The server can't reach itself", "sync server date error",
        "MapBgController", "FailedComplete",
    ];

    static readonly string[] Failures = ["500", "500", "500", "cut", "cut", "cut", "507", "400", "403", "404", "409", "410", "412", "423"];

    /// <summary>Failures that end at the title or cost real time, and so are ordered seldom.</summary>
    static readonly string[] RareFailures =
    [
        "503", "401", "stall", $"403 {ERROR_CODE_ACCOUNT_MOVED}", $"426 {ERROR_CODE_APPLICATION_UPDATE_REQUIRE}",
        $"426 {ERROR_CODE_DATA_UPDATE_REQUIRE}", $"426 {ERROR_CODE_MASTER_UPDATE_REQUIRE}",
    ];

    static readonly (string Order, string Remedy)[] Outages =
    [
        ("off", "on"), ("off", "on"), ("off", "on"), ("set gacha maintenance", "set gacha open"),
        ("set multiLive maintenance", "set multiLive open"), ("set clientStatus obsolete", "set clientStatus latest"),
    ];

    static readonly string[] Mishaps = ["guest leaves", "guest stalls", "guest leaves", "guest stalls", "penalty 2"];

    readonly Driver driver;
    readonly Roamer roamer;
    readonly Random random;
    string? remedy;
    double nextAt;

    public Trouble(Driver driver, int seed, Roamer roamer)
    {
        (this.driver, this.roamer, random) = (driver, roamer, new Random(~seed));
        foreach (var line in OrderedErrors)
            driver.Errors.Allow(line);
    }

    /// <summary>How far the server's clock is to be ahead of the game's time: days change and events end under the player.</summary>
    public TimeSpan TimeSkipped { get; private set; }

    /// <summary>Orders the next failure, if its time has come.</summary>
    public void Go()
    {
        if (roamer.Seconds < nextAt || driver.Session.Server == null)
            return;
        nextAt = roamer.Seconds + random.Next(2 * MeanSecondsBetween);
        if (remedy == null)
            Strike();
        else
            EndOutage();
    }

    /// <summary>Orders no new failure for a minute.</summary>
    public void Rest()
    {
        EndOutage();
        nextAt = roamer.Seconds + 60;
    }

    void Strike()
    {
        switch (random.Next(100))
        {
            case < 45:
                Order($"fail {Any("*", "GET", "POST", "PUT")} * {Any(Failures)}", times: Any(1, 1, 1, 2, 3));
                break;
            case < 57:
                Order($"fail {Any("*", "GET", "POST", "PUT")} * {Any(RareFailures)}");
                break;
            case < 75:
                Order($"fail GET assetbundle/* {Any("500", "503", "404", "cut")}", times: Any(1, 1, 2, 5));
                break;
            case < 77:
                Order("fail GET assetbundle/* stall");
                break;
            case < 88:
                (var order, remedy) = Any(Outages);
                Order(order);
                nextAt = roamer.Seconds + random.Next(1, 20);
                break;
            case < 96:
                Order(Any(Mishaps));
                break;
            default:
                TimeSkipped += TimeSpan.FromHours(Any(1, 13, 24, 24 * 5));
                roamer.Note($"server: {TimeSkipped.TotalHours} hours ahead");
                break;
        }
    }

    void EndOutage()
    {
        if (remedy != null)
            Order(remedy);
        remedy = null;
    }

    void Order(string order, int times = 1)
    {
        roamer.Note($"server: {order}{(times > 1 ? $", {times} times" : "")}");
        for (var i = 0; i < times; i++)
            driver.Session.Server!.Order(order);
    }

    T Any<T>(params T[] choices) => choices[random.Next(choices.Length)];
}
