using Lanelight.Protocol;
using static Lanelight.Client.PersistentDataUtility;

namespace Lanelight.Client;

/// <summary>Where earlier versions kept the player's choices: a folder that the system may empty.</summary>
public static class DataCacheUtility
{
    static readonly RecordFolder Records = new(() => Path.Combine(App.CacheFolder, "cache"), () => Ciphers.OldRecords);

    /// <summary>Moves what is still there to the lasting folder. A record leaves the old one only when it has safely arrived.</summary>
    public static void MigrateTempDataToPersistentData()
    {
        Move<LiveSettingsProtoData>(DataType.LiveSettings);
        Move<InAppCacheProtoData>(DataType.InAppCacheData);
        Move<MatchingData>(DataType.MatchingRoomData);
        Move<LiveCoreSettingsProtoData>(DataType.LiveCoreSettings);
        Move<LiveVolumeSettingsProtoData>(DataType.LiveVolumeSettings);
        Move<SystemSettingsProtoData>(DataType.SystemSettings);
        Move<TutorialCacheProtoData>(DataType.TutorialCacheData);
        Move<List<uint>>(DataType.StampHistoryData);
        Move<int>(DataType.StampLastTabData);
        Move<List<int>>(DataType.StampLastPageData);
        Records.FinishSaving();
    }

    static void Move<T>(DataType kind)
    {
        var file = FileOf(kind);
        if (Records.Has(file) && SaveNow(Records.Load<T>(file, kind.ToString()), kind))
            Records.Delete(file);
    }
}
