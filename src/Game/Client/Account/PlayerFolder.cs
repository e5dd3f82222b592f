using static Lanelight.Client.PersistentDataUtility;
using Folders = System.IO.Path;

namespace Lanelight.Client;

/// <summary>
/// Where this device keeps what belongs to its player on the present server: account, choices, tables. At home, on the built-in
/// server, that is the data folder itself; each other server has a folder below it, so that a visit changes nothing at home.
/// </summary>
public static class PlayerFolder
{
    /// <summary>What a player would otherwise set again on each server. The other records speak of what an account has.</summary>
    static readonly DataType[] Settings =
    [
        DataType.AdditionalDLSettings, DataType.LiveSettings, DataType.LiveCoreSettings, DataType.LiveVolumeSettings, DataType.SystemSettings,
    ];

    static NamedServer? server;

    /// <summary>Whether the account lives in the server that the game brings along, which no other device can reach.</summary>
    public static bool HoldsServer => server == null;

    static string Visits => Folders.Combine(App.DataFolder, "servers");

    public static string Path => server == null || IsHomeTried
        ? App.DataFolder
        : Folders.Combine(Visits, server.FolderName);

    /// <summary>
    /// Whether the account from home is to be tried first: a server on this machine may well hold the players of the built-in one. So may
    /// any server where no built-in one has ever run, since earlier versions kept a visitor's account there.
    /// </summary>
    public static bool IsHomeTried { get; private set; }

    /// <param name="named">None for the built-in server.</param>
    public static void Enter(NamedServer? named)
    {
        (server, IsHomeTried) = (named, false);
        if (named == null)
            return;
        IsHomeTried = UserAccountManager.HasAccountIn(App.DataFolder)
            && (named.IsHere || (named.Fingerprint == null && !Directory.Exists(Folders.Combine(App.DataFolder, "server"))));
        if (!IsHomeTried)
            BringSettings();
    }

    /// <summary>The server doesn't know the account from home. What has been read from there is to be read again.</summary>
    public static void LeaveHome()
    {
        FinishSaving();
        IsHomeTried = false;
        BringSettings();
    }

    /// <summary>
    /// Whoever was first here on a server of this machine may have left their account in its folder, though it is one of the built-in
    /// server's players. Brings it home with all that lies beside it, and returns whether there was one.
    /// </summary>
    /// <param name="isFromHome">Whether the built-in server knows an account's key.</param>
    public static bool BringAccountHome(Func<string, bool> isFromHome)
    {
        if (server != null || !Directory.Exists(Visits))
            return false;
        var visit = Directory.GetDirectories(Visits).FirstOrDefault(folder => UserAccountManager.Instance.BringAccountFrom(folder, isFromHome));
        if (visit == null)
            return false;
        FinishSaving();
        CopySettings(visit, App.DataFolder, Enum.GetValues<DataType>());
        return true;
    }

    static void BringSettings()
    {
        if (!Directory.Exists(Folders.Combine(Path, SettingsFolder)))
            CopySettings(App.DataFolder, Path, Settings);
    }

    static void CopySettings(string home, string destination, DataType[] kinds)
    {
        try
        {
            var (from, to) = (Folders.Combine(home, SettingsFolder), Folders.Combine(destination, SettingsFolder));
            Directory.CreateDirectory(to);
            foreach (var name in kinds.Select(FileOf).Where(name => File.Exists(Folders.Combine(from, name))))
                File.Copy(Folders.Combine(from, name), Folders.Combine(to, name), overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The player's settings can't be brought along", e);
        }
    }
}
