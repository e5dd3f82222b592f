using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Boot;

/// <summary>Keeps a second program out of a player's folder, where each would overwrite the other's account and settings.</summary>
static class FolderLock
{
    public const string RefusalScene = "FolderInUse";

    const int RefusalExitCode = 4;

    /// <summary>
    /// False when another program holds the folder. Otherwise it is held until the handle is disposed or the process ends.
    /// A folder that can't be written has no handle: the player hears of that when something is to be saved.
    /// </summary>
    public static bool TryTake(string folder, out IDisposable? handle)
    {
        var file = Path.Combine(folder, "lock");
        handle = null;
        try
        {
            PrivateFiles.CreateFolder(folder);
            handle = File.OpenHandle(file, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return e is UnauthorizedAccessException || !File.Exists(file);
        }
    }

    /// <summary>All that the second program shows. It has none of the managers that read or write the player's files.</summary>
    public static IEnumerable<SceneObject> BuildRefusal() =>
    [
        new SceneObject("Refusal", new VaskSoundManager(), new DialogManager(), new MainButtonKey(), new Refusal()),
        .. MenuFrame.Build([]),
    ];

    sealed class Refusal : Component
    {
        protected override void OnStart()
        {
            Console.Error.WriteLine($"Lanelight is already running on {App.DataFolder}. For a second player: ./play --data FOLDER");
            Dialogs.Tell("word_alert", "dialog_folderInUse_message", () => App.Quit(RefusalExitCode), "dialog_button_close");
        }
    }
}
