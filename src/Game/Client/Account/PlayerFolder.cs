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

    public static string Path => server == null || IsHomeTried
        ? App.DataFolder
        : Folders.Combine(App.DataFolder, "servers", server.FolderName);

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

    static void BringSettings()
    {
        try
        {
            var (from, to) = (Folders.Combine(App.DataFolder, SettingsFolder), Folders.Combine(Path, SettingsFolder));
            if (Directory.Exists(to))
                return;
            Directory.CreateDirectory(to);
            foreach (var name in Settings.Select(FileOf).Where(name => File.Exists(Folders.Combine(from, name))))
                File.Copy(Folders.Combine(from, name), Folders.Combine(to, name));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The settings from home can't be brought along", e);
        }
    }
}
