using System.Numerics;
using Microsoft.Data.Sqlite;

namespace Lanelight.Server.Storage;

/// <summary>One connection, for one thread at a time. Values stand for ?1, ?2 and so on; each statement is compiled once.</summary>
sealed class Database : IDisposable
{
    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> statements = [];

    public Database(string file, SqliteOpenMode mode = SqliteOpenMode.ReadWriteCreate)
    {
        connection = new(new SqliteConnectionStringBuilder { DataSource = file, Mode = mode, Pooling = false }.ToString());
        connection.Open();
        connection.CreateFunction<string, byte[]?, long>("checksum", Checksum, isDeterministic: true);
        IsReadOnly = mode == SqliteOpenMode.ReadOnly;
    }

    public bool IsReadOnly { get; }

    /// <summary>For how long statements that are new to this connection wait for another program's lock.</summary>
    public int SecondsToWait { set => connection.DefaultTimeout = value; }

    /// <summary>Grows with every row that is inserted, updated or deleted.</summary>
    public int RowsWritten => SQLitePCL.raw.sqlite3_total_changes(connection.Handle);

    public bool IsInTransaction => SQLitePCL.raw.sqlite3_get_autocommit(connection.Handle) == 0;

    /// <summary>Runs a statement, and returns how many rows it changed.</summary>
    public int Do(string sql, params ReadOnlySpan<object?> values) => Statement(sql, values).ExecuteNonQuery();

    /// <summary>The first value that a query finds, or null. Whole numbers come as <c>long</c>.</summary>
    public object? Find(string sql, params ReadOnlySpan<object?> values) =>
        Statement(sql, values).ExecuteScalar() is var value and not DBNull ? value : null;

    /// <summary>The first value that a query finds, as a whole number; 0 without one.</summary>
    public long Number(string sql, params ReadOnlySpan<object?> values) => (long?)Find(sql, values) ?? 0;

    /// <summary>All rows that a query finds.</summary>
    public List<T> List<T>(Func<SqliteDataReader, T> row, string sql, params ReadOnlySpan<object?> values)
    {
        using var reader = Statement(sql, values).ExecuteReader();
        List<T> rows = [];
        while (reader.Read())
            rows.Add(row(reader));
        return rows;
    }

    public void Dispose()
    {
        foreach (var statement in statements.Values)
            statement.Dispose();
        connection.Dispose();
    }

    /// <summary>CRC-32C of a row's key and content. Saved rows hold it, so it never changes.</summary>
    static long Checksum(string key, byte[]? content)
    {
        var sum = uint.MaxValue;
        foreach (var letter in key)
            sum = BitOperations.Crc32C(sum, letter);
        foreach (var value in content ?? [])
            sum = BitOperations.Crc32C(sum, value);
        return sum;
    }

    SqliteCommand Statement(string sql, ReadOnlySpan<object?> values)
    {
        if (!statements.TryGetValue(sql, out var statement))
        {
            statements[sql] = statement = new SqliteCommand(sql, connection);
            for (var i = 1; i <= values.Length; i++)
                statement.Parameters.Add(new SqliteParameter { ParameterName = $"?{i}" });
        }
        for (var i = 0; i < values.Length; i++)
            statement.Parameters[i].Value = values[i] ?? DBNull.Value;
        return statement;
    }
}
