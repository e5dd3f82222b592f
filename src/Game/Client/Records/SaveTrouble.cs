using System.ComponentModel;
using System.Diagnostics;
using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>What the player is told when the game's files can't be written.</summary>
public static class SaveTrouble
{
    /// <summary>
    /// One start as another user leaves files that are theirs. Whoever has room isn't asked to make some: the folder may be closed, or its
    /// disk mounted read-only.
    /// </summary>
    public static Phrase Reason => FindClosed() switch
    {
        { } owner when owner != Environment.UserName => Phrase.Of("dialog_error_foreignFiles", owner, App.DataFolder),
        null when LacksRoom() => "dialog_error_saveDataErrorMessage",
        _ => Phrase.Of("dialog_error_closedFolder", App.DataFolder),
    };

    /// <summary>A disk with free room may still have none for this user, or for another file.</summary>
    static bool LacksRoom()
    {
        const int NoSpace = 28, Quota = 122, QuotaOnMac = 69, DiskFull = unchecked((int)0x80070070);
        if (PluginInterface.GetStorageAvailableMB() < GameDefine.STORAGE_FEW_MB_FOR_ALERT_PLAY_GAME)
            return true;
        try
        {
            var probe = Path.Combine(App.DataFolder, "room");
            using var file = new FileStream(probe, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0, FileOptions.DeleteOnClose);
            file.Write(new byte[1 << 20]);
            return false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return e.HResult is NoSpace or Quota or QuotaOnMac or DiskFull;
        }
    }

    /// <summary>Who owns the first file below the data folder that this user may not write. Only the system's tools know names.</summary>
    static string? FindClosed()
    {
        if (!OperatingSystem.IsLinux())
            return null;
        try
        {
            using var search = Process.Start(new ProcessStartInfo("find", [App.DataFolder, "!", "-writable", "-printf", "%u\n", "-quit"])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            })!;
            return search.StandardOutput.ReadLine();
        }
        catch (Win32Exception)
        {
            return null;
        }
    }
}
