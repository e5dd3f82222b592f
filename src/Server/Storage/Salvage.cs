using Microsoft.Data.Sqlite;
using static SQLitePCL.raw;

namespace Lanelight.Server.Storage;

/// <summary>Builds a sound database from what can be read of a damaged one, and from an older copy where that isn't all.</summary>
static class Salvage
{
    /// <summary>Returns the tables that could not be read to their end.</summary>
    public static List<string> Into(string file, string damaged, string copy)
    {
        using var target = new Database(file);
        Schema.Upgrade(target);
        target.Do("PRAGMA foreign_keys = OFF; BEGIN; DELETE FROM commits");
        var tables = target.List(row => row.GetString(0), """
            SELECT name FROM sqlite_schema WHERE type = 'table' AND name NOT LIKE 'sqlite%' AND name != 'versions'
            """);
        var unreadable = tables.FindAll(table => !CopyRows(damaged, table, target));
        foreach (var table in unreadable)
            CopyRows(copy, table, target);
        // Also when all could be read: not every damaged value shows.
        target.Do("INSERT INTO losses (what) VALUES (?1)", $"rebuilt without {string.Join(", ", unreadable)}");
        target.Do("DELETE FROM commits WHERE rowid > 1; INSERT INTO commits SELECT 0 WHERE NOT EXISTS (SELECT 1 FROM commits)");

        // An account without its player would pass for a newcomer's, and the rows of a lost one for those of the next.
        target.Do("DELETE FROM players WHERE id NOT IN (SELECT player FROM tables WHERE name = 'user')");
        foreach (var table in tables.Where(table => ColumnsOf(table, target).Contains("player")))
            target.Do($"DELETE FROM [{table}] WHERE player NOT IN (SELECT id FROM players)");
        target.Do("COMMIT");
        return unreadable;
    }

    /// <summary>
    /// Whether the table was read whole. If not, it is read from its other end too, to reach what lies behind the
    /// damage.
    /// </summary>
    static bool CopyRows(string file, string table, Database target)
    {
        var keys = target.List(row => $"[{row.GetString(0)}]", "SELECT name FROM pragma_table_info(?1) WHERE pk > 0 ORDER BY pk", table);
        var order = target.Number("SELECT wr FROM pragma_table_list(?1)", table) == 1 ? keys : ["rowid"];
        if (CopyRows(file, table, target, string.Join(", ", order)))
            return true;
        CopyRows(file, table, target, string.Join(", ", order.Select(key => $"{key} DESC")));
        return false;
    }

    static bool CopyRows(string file, string table, Database target, string order)
    {
        try
        {
            using var source = new Database(file, SqliteOpenMode.ReadOnly);
            // Skips table definitions that can't be parsed, and reads a file that was cut short.
            source.Do("PRAGMA writable_schema = ON");
            // A file of an older version may lack columns; one that has others is damaged.
            var columns = ColumnsOf(table, source).ConvertAll(column => $"[{column}]");
            var names = string.Join(", ", columns);
            var insert = $"INSERT OR IGNORE INTO [{table}] ({names}) VALUES ({string.Join(", ", columns.Select((_, i) => $"?{i + 1}"))})";
            return source.List(row => Insert(row, insert, target), $"SELECT {names} FROM [{table}] ORDER BY {order}")
                .TrueForAll(fits => fits);
        }
        catch (SqliteException e) when (e.SqliteErrorCode != SQLITE_FULL)
        {
            return false;
        }
    }

    /// <summary>Whether the row fits the table: its types, its key, its checksum.</summary>
    static bool Insert(SqliteDataReader row, string statement, Database target)
    {
        var values = new object[row.FieldCount];
        row.GetValues(values);
        try
        {
            return target.Do(statement, values) > 0;
        }
        catch (SqliteException e) when (e.SqliteErrorCode != SQLITE_FULL)
        {
            return false;
        }
    }

    static List<string> ColumnsOf(string table, Database database) =>
        database.List(row => row.GetString(0), "SELECT name FROM pragma_table_info(?1)", table);
}
