using System.Globalization;

namespace Lanelight.Server;

/// <summary>How many files and connections this process may have open at a time.</summary>
static class OpenFiles
{
    /// <summary>What systems other than Linux allow at least.</summary>
    const int Usual = 1024;

    /// <summary>Where the system sets no limit, memory does.</summary>
    const int Enough = 65536;

    public static int Most { get; } = Math.Min(Enough, Read());

    static int Read()
    {
        const string Limits = "/proc/self/limits", Row = "Max open files";
        if (!File.Exists(Limits) || File.ReadLines(Limits).FirstOrDefault(line => line.StartsWith(Row, StringComparison.Ordinal)) is not { } row)
            return Usual;
        var soft = row[Row.Length..].Split(' ', StringSplitOptions.RemoveEmptyEntries)[0];
        return int.TryParse(soft, CultureInfo.InvariantCulture, out var most) ? most : Enough;
    }
}
