/*
 * Gives each kind of record a typed pair of methods to save and load it, all ending in one
 * RecordFolder that enciphers the records and holds their files. A save encodes the record at once
 * on the caller's thread and leaves the writing to the background; a load looks at contents still
 * waiting to be written before it reads the file, so it sees the latest save. Because writing lags
 * behind, FinishSaving has to run before the program ends. DataCacheUtility brings records from
 * the older folder in through SaveNow, which waits for the disk.
 */
using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>
/// The player's choices on this device, one record for each kind. They are loaded where they are needed and saved whole
/// after each change, beside the main thread; a record that was never saved is none.
/// </summary>
public static class PersistentDataUtility
{
    /// <summary>
    /// The names of the members appear in error logs, while the files are named by FileOf. A new
    /// kind needs an arm there too.
    /// </summary>
    public enum DataType
    {
        AdditionalDLSettings, LiveSettings, InAppCacheData, MatchingRoomData, LiveCoreSettings, LiveVolumeSettings,
        SystemSettings, TutorialCacheData, StampHistoryData, StampLastTabData, StampLastPageData, GameNoticeData, UnsentResults,
    }

    /// <summary>
    /// Both arguments are functions: the folder is asked for at each access, so it follows
    /// PlayerFolder.Path, while the cipher is made once, at its first use.
    /// </summary>
    static readonly RecordFolder Records = new(() => SAVE_PATH, () => Ciphers.Records);

    internal const string SettingsFolder = "settings";

    static string SAVE_PATH => Path.Combine(PlayerFolder.Path, SettingsFolder);

    /// <summary>
    /// Here and in the other methods that save, a null record writes nothing and leaves the stored
    /// one in place; it doesn't delete.
    /// </summary>
    public static void SaveAdditionalDLSettings(AdditionalDLSettings? record) => Save(record, DataType.AdditionalDLSettings);
    public static AdditionalDLSettings? LoadAdditionalDLSettings() => Load<AdditionalDLSettings>(DataType.AdditionalDLSettings);

    public static void SaveLiveSettingsData(LiveSettingsProtoData? record) => Save(record, DataType.LiveSettings);
    public static LiveSettingsProtoData? LoadLiveSettingsData() => Load<LiveSettingsProtoData>(DataType.LiveSettings);

    public static void SaveInAppCacheData(InAppCacheProtoData? record) => Save(record, DataType.InAppCacheData);

    /// <summary>Changes the stored record, or a new one if there is none.</summary>
    public static void ChangeInAppCacheData(Action<InAppCacheProtoData> change)
    {
        // A record that can't be read counts as none too, so the change then starts from a fresh
        // one, which replaces the file. If the change throws, nothing is saved.
        var record = LoadInAppCacheData() ?? new();
        change(record);
        SaveInAppCacheData(record);
    }
    public static InAppCacheProtoData? LoadInAppCacheData() => Load<InAppCacheProtoData>(DataType.InAppCacheData);

    public static void SaveMultiPlayMatchingData(MatchingData? record) => Save(record, DataType.MatchingRoomData);
    public static MatchingData? LoadMultiPlayMatchingData() => Load<MatchingData>(DataType.MatchingRoomData);
    /// <summary>
    /// A load right after this already finds nothing, though the file itself goes later in the
    /// background.
    /// </summary>
    public static void DeleteMultiPlayMatchingData() => Records.Delete(FileOf(DataType.MatchingRoomData));

    public static void SaveLiveCoreSettingsData(LiveCoreSettingsProtoData? record) => Save(record, DataType.LiveCoreSettings);
    public static LiveCoreSettingsProtoData? LoadLiveCoreSettingsData() => Load<LiveCoreSettingsProtoData>(DataType.LiveCoreSettings);

    public static void SaveLiveVolumeSettingsData(LiveVolumeSettingsProtoData? record) => Save(record, DataType.LiveVolumeSettings);
    public static LiveVolumeSettingsProtoData? LoadLiveVolumeSettingsData() =>
        Load<LiveVolumeSettingsProtoData>(DataType.LiveVolumeSettings);

    public static void SaveSystemSettingsData(SystemSettingsProtoData? record) => Save(record, DataType.SystemSettings);
    public static SystemSettingsProtoData? LoadSystemSettingsData() => Load<SystemSettingsProtoData>(DataType.SystemSettings);

    public static void SaveTutorialCacheData(TutorialCacheProtoData? record) => Save(record, DataType.TutorialCacheData);
    public static TutorialCacheProtoData? LoadTutorialCacheData() => Load<TutorialCacheProtoData>(DataType.TutorialCacheData);

    /// <summary>Ids of the stamps that were sent last.</summary>
    public static void SaveStampHistoryCacheData(List<uint>? record) => Save(record, DataType.StampHistoryData);
    public static List<uint>? LoadStampHistoryCacheData() => Load<List<uint>>(DataType.StampHistoryData);

    public static void SaveStampLastTabCacheData(int tab) => Save(tab, DataType.StampLastTabData);
    /// <summary>
    /// An int has no null, so a record that was never saved gives 0, the same as a saved 0.
    /// </summary>
    public static int LoadStampLastTabCacheData() => Load<int>(DataType.StampLastTabData);

    /// <summary>The page of each tab.</summary>
    public static void SaveStampLastPageCacheData(List<int>? record) => Save(record, DataType.StampLastPageData);
    public static List<int>? LoadStampLastPageCacheData() => Load<List<int>>(DataType.StampLastPageData);

    public static void SaveGameNoticeData(GameNoticeData? record) => Save(record, DataType.GameNoticeData);
    public static GameNoticeData? LoadGameNoticeData() => Load<GameNoticeData>(DataType.GameNoticeData);

    public static void SaveUnsentResults(UnsentResultList record) => Save(record, DataType.UnsentResults);
    public static UnsentResultList? LoadUnsentResults() => Load<UnsentResultList>(DataType.UnsentResults);

    /// <summary>Returns when all choices are on the disk. To be called before the program ends.</summary>
    public static void FinishSaving() => Records.FinishSaving();

    /// <returns>Whether the record is safe on the disk.</returns>
    internal static bool SaveNow(object? record, DataType kind) => Records.SaveNow(FileOf(kind), record);

    /// <summary>
    /// The record is turned into bytes before this returns, so later changes to the object need
    /// another save. Of two quick saves the background may write only the second, as each write
    /// takes the latest contents.
    /// </summary>
    static void Save(object? record, DataType kind) => Records.Save(FileOf(kind), record);

    /// <summary>
    /// For classes and lists nothing stored means null. The kind's name only serves the log when
    /// reading fails.
    /// </summary>
    static T? Load<T>(DataType kind) => Records.Load<T>(FileOf(kind), kind.ToString());

    /// <summary>
    /// These names are the link to files already on players' disks, and DataCacheUtility looks for
    /// the same names in the older folder; a changed name would leave the saved record unfound. The
    /// last arm stands for GameNoticeData, and a kind without an arm of its own would share that
    /// file.
    /// </summary>
    internal static string FileOf(DataType kind) => kind switch
    {
        DataType.AdditionalDLSettings => "ads",
        DataType.LiveSettings => "ls",
        DataType.InAppCacheData => "iacd",
        DataType.MatchingRoomData => "mrd",
        DataType.LiveCoreSettings => "lcs",
        DataType.LiveVolumeSettings => "lvs",
        DataType.SystemSettings => "ss",
        DataType.TutorialCacheData => "tcd",
        DataType.StampHistoryData => "stp",
        DataType.StampLastTabData => "ltb",
        DataType.StampLastPageData => "lpg",
        DataType.UnsentResults => "usr",
        _ => "gnd",
    };
}
