namespace Lanelight.Boot;

/// <summary>Keeps a second program out of a player's folder, where each would overwrite the other's account and settings.</summary>
public static class FolderLock
{
    /// <summary>
    /// Holds the folder until it is disposed or the process ends. None for a folder that can't be written: the player hears
    /// of that when something is to be saved.
    /// </summary>
    /// <exception cref="FolderInUseException">Another program holds it.</exception>
    public static IDisposable? Take(string folder)
    {
        var file = Path.Combine(folder, "lock");
        try
        {
            Directory.CreateDirectory(folder);
            return File.OpenHandle(file, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (IOException) when (File.Exists(file))
        {
            throw new FolderInUseException(folder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}

public sealed class FolderInUseException(string folder)
    : IOException($"Lanelight is already running on {folder}. A second player needs a folder of their own: ./play --data FOLDER");
