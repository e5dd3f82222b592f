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

    /// <summary>Milliseconds since 1970, UTC.</summary>
    public ulong GetCurrentServerTime() => TimeUtility.GetNowTime();
}
