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
        null when PluginInterface.GetStorageAvailableMB() < GameDefine.STORAGE_FEW_MB_FOR_ALERT_PLAY_GAME =>
            "dialog_error_saveDataErrorMessage",
        _ => Phrase.Of("dialog_error_closedFolder", App.DataFolder),
    };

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
