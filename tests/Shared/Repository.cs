namespace Lanelight.Tests;

/// <summary>The folder that the tests were built from.</summary>
public static class Repository
{
    public static string Root { get; } = Find();

    static string Find()
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Lanelight.slnx")))
            folder = Path.GetDirectoryName(folder)!;
        return folder;
    }
}
