using System.Reflection;

namespace Lanelight.Content;

/// <summary>Where the bundles lie that the build made: beside a published program, else in the repository's artifacts.</summary>
public static class ContentFolder
{
    public static string Path { get; } = Find();

    public static string FileOf(string bundle) => System.IO.Path.Combine(Path, bundle + ".bundle");

    /// <summary>Whether a bundle ships with the program instead of being downloaded.</summary>
    public static bool IsBuiltIn(string bundle) => bundle.StartsWith("builtin/", StringComparison.Ordinal);

    static string Find()
    {
        var beside = System.IO.Path.Combine(AppContext.BaseDirectory, "content");
        return Directory.Exists(beside)
            ? beside
            : typeof(ContentFolder).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(a => a.Key == "Content").Value!;
    }
}
