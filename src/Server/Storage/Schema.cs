namespace Lanelight.Server.Storage;

/// <summary>
/// The database's tables, as steps: every file SUBJECT.N.sql in this project runs once on each database, lower numbers
/// first. A step that players have run never changes; the next number alters what it made.
/// </summary>
static class Schema
{
    static readonly (string Subject, int Version, string File)[] Steps =
    [
        .. typeof(Schema).Assembly.GetManifestResourceNames()
            .Where(file => file.EndsWith(".sql", StringComparison.Ordinal))
            .Select(file => (Subject: file.Split('.')[0], Version: int.Parse(file.Split('.')[1]), file))
            .OrderBy(step => step.Version).ThenBy(step => step.Subject, StringComparer.Ordinal),
    ];

    /// <summary>Each is kept in one of the fields that the file's header leaves to its user.</summary>
    static readonly (string Field, string Query)[] Checksums =
    [
        ("user_version", "SELECT checksum(group_concat(sql, ';' ORDER BY name), NULL) FROM sqlite_schema"),
        ("application_id", "SELECT checksum(coalesce(group_concat(subject || version, ';' ORDER BY subject), ''), NULL) FROM versions"),
    ];

    /// <summary>Runs the steps that the database lacks: all of them, or none.</summary>
    public static void Upgrade(Database database)
    {
        database.Do("BEGIN IMMEDIATE");
        database.Do("CREATE TABLE IF NOT EXISTS versions (subject TEXT PRIMARY KEY, version INTEGER NOT NULL) STRICT");
        var versions = database.List(row => (row.GetString(0), row.GetInt32(1)), "SELECT * FROM versions").ToDictionary();
        if (Steps.GroupBy(step => step.Subject).Any(steps => versions.GetValueOrDefault(steps.Key) > steps.Last().Version))
            throw new NewerPlayersException();

        foreach (var (subject, version, file) in Steps.Where(step => step.Version > versions.GetValueOrDefault(step.Subject)))
        {
            using var text = new StreamReader(typeof(Schema).Assembly.GetManifestResourceStream(file)!);
            database.Do(text.ReadToEnd());
            database.Do("INSERT OR REPLACE INTO versions VALUES (?1, ?2)", subject, version);
        }
        foreach (var (field, query) in Checksums)
            database.Do($"PRAGMA {field} = {(int)database.Number(query)}");
        database.Do("COMMIT");
    }

    /// <summary>
    /// Whether the tables' definitions and versions are as the last upgrade left them. A damaged name or number still parses,
    /// so SQLite wouldn't notice. A database from before these checksums has 0 in their place.
    /// </summary>
    public static bool IsIntact(Database database) => Checksums.All(sum =>
        database.Number($"PRAGMA {sum.Field}") is var noted && (noted == 0 || noted == (int)database.Number(sum.Query)));
}

sealed class NewerPlayersException() : Exception("The players were saved by a newer version of the server");
