using Lanelight.Protocol;

namespace Lanelight.Client;

partial class MasterDataManager
{
    /// <summary>What the server's clock says; <see cref="TimeUtility"/> carries it forward.</summary>
    public void UpdateServerDate(ulong serverDate)
    {
        TimeUtility.UpdateServerDate(serverDate);
        if (cachedMasterData?.system is { } system)
            system.serverDate = serverDate;
    }

    /// <summary>The game's day by the server's clock, counted since 1970.</summary>
    public ulong Today => Constants.DayOf(TimeUtility.GetNowTime());

    /// <summary>The game's day and its season, which begins some hours before that season's first day.</summary>
    public (ulong Day, int Season) Date => (Today, Season.At(TimeUtility.GetNowTime()));

    /// <summary>When the next day of the game begins.</summary>
    public DateTimeUtc NextDay => new(Constants.StartOf(Today + 1));

    /// <summary>Milliseconds since 1970, UTC.</summary>
    public ulong GetCurrentServerTime() => TimeUtility.GetNowTime();

    Constants Constants => GetConstants() ?? new();
}
