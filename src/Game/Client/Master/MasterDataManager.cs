using System.Security.Cryptography;
using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>
/// The game's tables that are the same for every player. They lie on the device as the server sent them and are fetched
/// again when the server has newer ones; the lookups read them on first use.
/// </summary>
public sealed partial class MasterDataManager : SingletonComponent<MasterDataManager>
{
    const string masterDataFileName = "cache";
    const string appVersionFileName = "version";

    readonly QovSerializer serializer = new();
    readonly Lazy<AESCrypt> crypt = new(() => Ciphers.Calls);
    Dictionary<uint, List<uint>>? couplingTable;

    /// <summary>As received; they become the version record of the tables that are saved next.</summary>
    byte[]? serverVersionBynaryData;

    /// <summary>The status under which the stored tables were fetched.</summary>
    AppGetResponse? clientVersionData;
    SuiteMasterGetResponse? cachedMasterData;
    Task<SuiteMasterGetResponse?>? readingAhead;

    /// <summary>The bond partners of each character.</summary>
    public IReadOnlyDictionary<uint, List<uint>>? CouplingTable => couplingTable;

    static string cacheStorageMasterDataPath => Path.Combine(PlayerFolder.Path, "master");

    static string masterDataFilePath => Path.Combine(cacheStorageMasterDataPath, masterDataFileName);

    /// <summary>Many a damaged file still decodes, into other tables.</summary>
    static string ChecksumPath => masterDataFilePath + ".sha256";

    static string clientVersionFilePath => Path.Combine(PlayerFolder.Path, appVersionFileName);

    /// <summary>Reads which tables are stored here.</summary>
    public void Initialize()
    {
        clientVersionData = new();
        try
        {
            if (File.Exists(clientVersionFilePath))
                clientVersionData = Decode<AppGetResponse>(File.ReadAllBytes(clientVersionFilePath));
        }
        catch (Exception e)
        {
            Log.Error("The version of the stored master data can't be read", e);
        }
    }

    /// <summary>A status that can't be read leaves none.</summary>
    public void SetAppGetResponseData(byte[] bytes) =>
        (serverVersionBynaryData, ClientConfig.CurrentAppStatus) = (bytes, ReadStatus(bytes));

    /// <summary>For a status that was asked for again in the middle of the game: versions count from the title on.</summary>
    public void UpdateAppGetResponseDataOnlyMaintenaice(byte[] bytes)
    {
        if (ClientConfig.CurrentAppStatus is not { } current)
        {
            SetAppGetResponseData(bytes);
            return;
        }
        if (ReadStatus(bytes) is not { } latest)
            return;
        serverVersionBynaryData = bytes;
        (current.gacha, current.multiLive, current.appStatus) = (latest.gacha, latest.multiLive, latest.appStatus);
    }

    AppGetResponse? ReadStatus(byte[] bytes)
    {
        try
        {
            return Decode<AppGetResponse>(bytes);
        }
        catch (Exception e)
        {
            Log.Error("The application status can't be read", e);
            return null;
        }
    }

    /// <summary>Takes over which features are closed, if the request brought that; else logs the given line.</summary>
    public bool TryUpdateMaintenance(APICore<AppGetRequest, byte[]> request, string failure = "master data version download error.")
    {
        if (!request.Succeeded(out var status))
        {
            Log.Error(failure);
            return false;
        }
        UpdateAppGetResponseDataOnlyMaintenaice(status);
        return true;
    }

    public bool IsAppBetaVersion() => clientVersionData?.appStatus?.Contains("beta") ?? false;

    /// <summary>
    /// Stores the tables that the server sent, once they have proved readable. The version is written last, so that
    /// whatever happens in between they are fetched again.
    /// </summary>
    public bool SaveMasterData(byte[] bytes)
    {
        try
        {
            var master = Decode<SuiteMasterGetResponse>(bytes);
            WholeFile.Write(masterDataFilePath, bytes);
            WholeFile.Write(ChecksumPath, SHA256.HashData(bytes));
            WholeFile.Write(clientVersionFilePath,
                serverVersionBynaryData ?? throw new InvalidOperationException("The tables have no version"));
            cachedMasterData = master;
            createCouplingMap();
            return true;
        }
        catch (Exception e)
        {
            Log.Error("The master data can't be saved", e);
            return false;
        }
    }

    /// <summary>None when there are no tables, or none that can be read.</summary>
    public SuiteMasterGetResponse? LoadMasterData()
    {
        cachedMasterData ??= readingAhead == null ? Read() : readingAhead.Result;
        readingAhead = null;
        return cachedMasterData;
    }

    /// <summary>Reads the stored tables beside the main thread, so that nobody has to wait for them later.</summary>
    public void ReadAhead()
    {
        if (File.Exists(masterDataFilePath))
            readingAhead = Background.Run(Read);
    }

    /// <summary>Everything is fetched anew at the next start. False when files had to be left.</summary>
    public bool DeleteMasterData()
    {
        clientVersionData = null;
        DeleteMasterOnMemoryCache();
        try
        {
            File.Delete(clientVersionFilePath);
            if (Directory.Exists(cacheStorageMasterDataPath))
                Directory.Delete(cacheStorageMasterDataPath, recursive: true);
            return true;
        }
        catch (Exception e)
        {
            Log.Error("The master data can't be deleted", e);
            return false;
        }
    }

    /// <summary>Takes the tables as the build made them, for a scene that runs without a server.</summary>
    public void UseBuiltTables() => UseTables(new QovSerializer().Deserialize<SuiteMasterGetResponse>(
        File.ReadAllBytes(Path.Combine(Content.ContentFolder.Path, "world", "master.bin"))));

    /// <summary>For a game without a server: these count, and nothing is stored.</summary>
    internal void UseTables(SuiteMasterGetResponse tables)
    {
        cachedMasterData = tables;
        createCouplingMap();
    }

    public void DeleteMasterOnMemoryCache() => (cachedMasterData, readingAhead) = (null, null);

    SuiteMasterGetResponse? Read()
    {
        try
        {
            if (File.Exists(masterDataFilePath))
                return Decode<SuiteMasterGetResponse>(Checked(File.ReadAllBytes(masterDataFilePath)));
            Log.Error("master data load error.");
        }
        catch (Exception e)
        {
            Log.Error("master data load error.", e);
        }
        return null;
    }

    static byte[] Checked(byte[] stored) => SHA256.HashData(stored).SequenceEqual(File.ReadAllBytes(ChecksumPath))
        ? stored
        : throw new InvalidDataException("The checksum differs");

    T Decode<T>(byte[] bytes) => serializer.Deserialize<T>(
        crypt.Value.DecryptBytes(bytes, 0) ?? throw new InvalidDataException($"{typeof(T).Name} can't be deciphered"));

    void createCouplingMap()
    {
        couplingTable = [];
        foreach (var bond in LoadMasterData()?.masterBondsMap?.entries?.Values.AsEnumerable() ?? [])
        {
            if (bond.characters is not [var one, var other, ..])
                continue;
            PartnersOf(one).Add(other);
            PartnersOf(other).Add(one);
        }

        List<uint> PartnersOf(uint character) => couplingTable.TryGetValue(character, out var partners)
            ? partners
            : couplingTable[character] = [];
    }
}
