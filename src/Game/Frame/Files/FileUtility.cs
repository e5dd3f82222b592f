using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Frame;

/// <summary>Whole files and the game's folders. What fails is the caller's to answer.</summary>
public static class FileUtility
{
    /// <summary>Whether there is a file or a folder at a path.</summary>
    public static bool IsFileExists(string path) => Path.Exists(path);

    /// <summary>Creates a folder, with all that lie above it.</summary>
    public static void CreateDirectory(string path) => Directory.CreateDirectory(path);

    /// <summary>Creates the folder in which a file is to lie.</summary>
    public static void CreateBaseDirectory(string path)
    {
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
            Directory.CreateDirectory(folder);
    }

    public static void DeleteFile(string path) => File.Delete(path);

    public static void DeleteDirectory(string path, bool sw) => Directory.Delete(path, recursive: sw);

    /// <summary>Writes a whole file; its old content stays until the new one is complete.</summary>
    public static void WriteAllBytes(string path, byte[] data) => WholeFile.Write(path, data);

    /// <summary>Writes a whole file beside the main thread, and calls from there when it is done.</summary>
    public static Task BeginWriteAllBytes(string path, byte[] data, Action? onComplete = null) => Background.Run(() =>
    {
        WriteAllBytes(path, data);
        onComplete?.Invoke();
    });

    public static byte[] ReadAllBytes(string path) => File.ReadAllBytes(path);

    public static string ReadTextFile(string path) => File.ReadAllText(path);

    public static void WriteTextFile(string path, string data) => WriteAllBytes(path, TextUtils.StringToByteArray(data));

    /// <summary>The folder with what came with the program.</summary>
    public static string GetStreamingAssetsPath() => ContentFolder.Path;

    /// <summary>The folder for what the player must not lose.</summary>
    public static string GetPersistentDataPath() => App.DataFolder;

    /// <summary>A bundle as the content server names it.</summary>
    public static string AssetBundlePath(string fileName) => $"{DeviceUtility.Os}/{fileName}";

    public static string GetFileName(string path) => Path.GetFileName(path);

    public static string GetExtension(string path) => Path.GetExtension(path);

    public static string GetFileNameWithoutExtension(string path) => Path.GetFileNameWithoutExtension(path);

    public static string GetDirectoryName(string path) => Path.GetDirectoryName(path) ?? "";
}
