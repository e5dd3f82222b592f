namespace Lanelight.Studio;

/// <summary>A file that people edit holds a mistake. The message has the form that build tools link to the line.</summary>
public sealed class BadAssetException(string file, int line, string what)
    : Exception($"{file}({Math.Max(line, 1)}): error STUDIO: {what}")
{
    public static BadAssetException Missing(string file) => new(file, 1, "the file is missing");
}

/// <summary>All mistakes of one run, so that they can be mended together.</summary>
public sealed class BadAssetsException(IEnumerable<BadAssetException> faults) : Exception("some assets can't be built")
{
    public IReadOnlyList<BadAssetException> Causes { get; } = [.. faults];

    public IReadOnlyList<string> Faults => [.. Causes.Select(f => f.Message).Distinct().Order(StringComparer.Ordinal)];
}
