using Microsoft.Data.Sqlite;

namespace Lanelight.Server.Players;

/// <summary>
/// The server's memory: one database file, changed by one call at a time. What was committed outlives the end of the
/// process at any moment; what was not is as if it had never begun.
/// </summary>
sealed class Store : IDisposable
{
    readonly SqliteConnection connection;
    readonly Lock gate = new();

    public Store(string folder)
    {
        Directory.CreateDirectory(folder);
        connection = new SqliteConnection($"Data Source={Path.Combine(folder, "players.db")};Pooling=False");
        connection.Open();
        Do("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL");
        Do(Schema());
    }

    /// <summary>Carries out one call as a whole: if it throws, nothing has changed.</summary>
    public T Change<T>(Func<T> work)
    {
        lock (gate)
        {
            using var transaction = connection.BeginTransaction();
            var result = work();
            transaction.Commit();
            return result;
        }
    }

    /// <summary>Runs a statement; the values stand for ?1, ?2 and so on.</summary>
    public int Do(string sql, params ReadOnlySpan<object> values)
    {
        using var command = Command(sql, values);
        return command.ExecuteNonQuery();
    }

    /// <summary>The first value that a query finds, or null.</summary>
    public object? Find(string sql, params ReadOnlySpan<object> values)
    {
        using var command = Command(sql, values);
        return command.ExecuteScalar();
    }

    /// <summary>All rows that a query finds.</summary>
    public List<T> List<T>(Func<SqliteDataReader, T> row, string sql, params ReadOnlySpan<object> values)
    {
        using var command = Command(sql, values);
        using var reader = command.ExecuteReader();
        List<T> rows = [];
        while (reader.Read())
            rows.Add(row(reader));
        return rows;
    }

    public void Dispose() => connection.Dispose();

    SqliteCommand Command(string sql, ReadOnlySpan<object> values)
    {
        var command = connection.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"?{i + 1}", values[i]);
        return command;
    }

    static string Schema()
    {
        using var file = new StreamReader(typeof(Store).Assembly.GetManifestResourceStream("schema.sql")!);
        return file.ReadToEnd();
    }
}
