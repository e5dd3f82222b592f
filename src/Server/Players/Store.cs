using Microsoft.Data.Sqlite;
using static SQLitePCL.raw;

namespace Lanelight.Server.Players;

/// <summary>
/// The server's memory: one database file, changed by one call at a time. What was committed outlives the end of the
/// process at any moment; what was not is as if it had never begun.
/// </summary>
sealed class Store : IDisposable
{
    readonly SqliteConnection connection;
    readonly Lock gate = new();

    /// <param name="log">Hears when the file is damaged. It is then set aside, and the server begins with an empty one.</param>
    public Store(string folder, Action<string> log)
    {
        Directory.CreateDirectory(folder);
        var file = Path.Combine(folder, "players.db");
        try
        {
            connection = Open(file);
        }
        catch (SqliteException e) when (e.SqliteErrorCode is SQLITE_CORRUPT or SQLITE_NOTADB)
        {
            var aside = $"{file}.{DateTime.UtcNow:yyyyMMddHHmmss}";
            log($"The players can't be read, {aside} keeps them: {e.Message}");
            File.Move(file, aside);
            File.Delete(file + "-wal");
            File.Delete(file + "-shm");
            connection = Open(file);
        }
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

    static SqliteConnection Open(string file)
    {
        var connection = new SqliteConnection($"Data Source={file};Pooling=False");
        try
        {
            connection.Open();
            using var command = connection.CreateCommand();
            command.CommandText = "PRAGMA quick_check(1)";
            if (command.ExecuteScalar() is not "ok" and var fault)
                throw new SqliteException($"{fault}", SQLITE_CORRUPT);
            command.CommandText = "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;" + Schema();
            command.ExecuteNonQuery();
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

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
