using System.Globalization;
using System.Numerics;
using System.Reflection;
using Lanelight.Protocol;
using nietras.SeparatedValues;

namespace Lanelight.Studio.World;

/// <summary>
/// A table as people or spreadsheets write it: a line with the names of its columns, then a line for each entry, cells apart
/// by commas and in quotes where they hold one. Lines that begin with # and columns in brackets are remarks.
/// </summary>
public sealed class Table
{
    public string File { get; }
    public string[] Columns { get; }
    public IReadOnlyList<Entry> Entries { get; }

    public Table(string file)
    {
        File = file;
        var lines = Rows(file).Where(line => line.Cells.Any(cell => cell != "") && !line.Cells[0].StartsWith('#')).ToList();
        Columns = lines.Count > 0 ? lines[0].Cells : throw new BadAssetException(file, 1, "the table is empty");
        Entries = lines.Skip(1).Select(line => new Entry(this, line.Number, line.Cells)).ToList();
    }

    static List<(int Number, string[] Cells)> Rows(string file)
    {
        using var reader = Sep.New(',')
            .Reader(o => o with { HasHeader = false, Unescape = true, DisableColCountCheck = true })
            .FromFile(file);
        List<(int, string[])> rows = [];
        foreach (var row in reader)
        {
            // The reader gives a first row that never ends the number of the last line.
            var (line, cells) = (rows.Count == 0 ? 1 : row.LineNumberFrom, row[..].ToStringsArray());
            if (cells.Any(cell => cell.Contains('\n')))
                throw new BadAssetException(file, line, "a quotation mark here isn't closed in its line, and swallows those below");
            rows.Add((line, cells));
        }
        return rows;
    }
}

/// <summary>A line of a table. Reading a cell that doesn't hold what is asked for is a fault of that line.</summary>
public sealed class Entry
{
    readonly Table table;
    readonly string[] cells;

    public int Line { get; }

    internal Entry(Table table, int line, string[] cells)
    {
        (this.table, Line, this.cells) = (table, line, cells);
        if (cells.Length > table.Columns.Length)
            throw Fault($"{cells.Length} cells in a table of {table.Columns.Length} columns; a text with a comma stands in quotes");
        if (cells.Length < table.Columns.Length)
            throw Fault($"only {cells.Length} cells in a table of {table.Columns.Length} columns");
    }

    public string this[string column] => Array.IndexOf(table.Columns, column) is var i and >= 0
        ? cells[i]
        : throw new BadAssetException(table.File, 1, $"the column '{column}' is missing");

    public uint Number(string column) => Parse<uint>(this[column], column);

    public uint[] Numbers(string column) => Numbers<uint>(column);

    public T[] Numbers<T>(string column) where T : INumber<T> => [.. Words(column).Select(word => Parse<T>(word, column))];

    public string[] Words(string column) => this[column].Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>"3..7" gives the value of a level from the first to the last; a single number stays.</summary>
    public float Between(string column, int level, int levels)
    {
        var ends = this[column].Split("..").Select(end => Parse<float>(end, column)).ToArray();
        return levels < 2 ? ends[^1] : ends[0] + ((ends[^1] - ends[0]) * (level - 1) / (levels - 1));
    }

    /// <summary>
    /// A message with the members that columns are named after. An empty cell leaves its member as it is.
    /// Columns that mean something else must be named, so that a slip is noticed.
    /// </summary>
    public T As<T>(params string[] others) where T : new()
    {
        var made = new T();
        foreach (var (column, cell) in table.Columns.Zip(cells))
            if (!column.StartsWith('(') && !others.Contains(column))
                Fill(made, typeof(T).GetProperty(column)
                    ?? throw new BadAssetException(table.File, 1, $"{typeof(T).Name} has no '{column}'"), cell);
        return made;
    }

    public BadAssetException Fault(string what) => new(table.File, Line, what);

    void Fill(object made, PropertyInfo member, string cell)
    {
        if (cell == "")
            return;
        var type = Nullable.GetUnderlyingType(member.PropertyType) ?? member.PropertyType;
        member.SetValue(made, type switch
        {
            _ when type == typeof(string) => cell.Replace("\\n", "\n"),
            _ when type == typeof(uint) => Parse<uint>(cell, member.Name),
            _ when type == typeof(float) => Parse<float>(cell, member.Name),
            _ when type == typeof(bool) => cell is "true" or "TRUE" ? true : throw Fault($"'{cell}' is not 'true'"),
            _ when type == typeof(uint[]) => Numbers(member.Name),
            _ when member.Name.EndsWith("At", StringComparison.Ordinal) => Time(cell),
            _ when type == typeof(ulong) => Parse<ulong>(cell, member.Name),
            _ => throw Fault($"'{member.Name}' can't stand in a table"),
        });
    }

    /// <summary>A date, or a day of the season: "day 14 12:00".</summary>
    ulong Time(string cell)
    {
        if (cell.Split(' ') is ["day", var day, .. var rest]
            && int.TryParse(day, CultureInfo.InvariantCulture, out var days)
            && TimeSpan.TryParse(rest is [var hour] ? hour : "0:00", CultureInfo.InvariantCulture, out var time))
            return Milliseconds(Season.First.AddDays(days) + time);
        return DateTime.TryParseExact(cell, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var date)
            ? Milliseconds(date)
            : throw Fault($"'{cell}' is neither a date like 2099-12-31 nor a time like 'day 14 12:00'");
    }

    public static ulong Milliseconds(DateTime time) => (ulong)(time - DateTime.UnixEpoch).TotalMilliseconds;

    public T Parse<T>(string word, string column) where T : INumber<T> =>
        T.TryParse(word, CultureInfo.InvariantCulture, out var value) ? value : throw Fault($"'{word}' is no number for '{column}'");
}
