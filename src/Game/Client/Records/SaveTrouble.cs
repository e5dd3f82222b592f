using System.ComponentModel;
using System.Diagnostics;

namespace Lanelight.Client;

/// <summary>What the player is told when the game's files can't be written.</summary>
public static class SaveTrouble
{
    /// <summary>Mostly the disk is full. But one start as another user leaves files that are theirs.</summary>
    public static Phrase Reason => FindOtherOwner() is { } owner
        ? Phrase.Of("dialog_error_foreignFiles", owner, App.DataFolder)
        : "dialog_error_saveDataErrorMessage";

    /// <summary>Who owns the first file below the data folder that this user may not write. Only the system's tools know names.</summary>
    static string? FindOtherOwner()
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
            return search.StandardOutput.ReadLine() is { Length: > 0 } owner && owner != Environment.UserName ? owner : null;
        }
        catch (Win32Exception)
        {
            return null;
        }
    }
}
