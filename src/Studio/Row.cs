namespace Lanelight.Studio;

/// <summary>A line of a small text table: cells apart by blanks; "#" begins a comment.</summary>
public sealed record Row(string File, int Line, string[] Cells)
{
    public static IEnumerable<Row> Read(string file) =>
        System.IO.File.ReadLines(file)
            .Select((text, i) => new Row(file, i + 1, text.Split('#')[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)))
            .Where(row => row.Cells.Length > 0);

    public BadAssetException Fault(string what) => new(File, Line, what);
}
