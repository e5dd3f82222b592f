using Lanelight.Protocol;
using Microsoft.Data.Sqlite;
using Microsoft.Win32.SafeHandles;
using static SQLitePCL.raw;
using Disk = System.IO.File;

namespace Lanelight.Server.Storage;

/// <summary>
/// The files of a data folder: the database, a copy from when it was last known to be sound, and the count of its commits,
/// which shows when some are missing. The count's file is also the lock that keeps a second server out.
/// </summary>
sealed class SavedPlayers : IDisposable
{
    const int WithoutLog = 1, WithLog = 2;

    readonly Action<string> log;
    readonly SafeFileHandle count;

    public SavedPlayers(string folder, Action<string> log)
    {
        this.log = log;
        PrivateFiles.CreateFolder(folder);
        File = Path.Combine(Path.GetFullPath(folder), "players.db");
        count = Disk.OpenHandle(Path.ChangeExtension(File, "count"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
    }

    public string File { get; }

    string Copy => Path.ChangeExtension(File, "copy");

    /// <summary>
    /// Checks the database, rebuilds it if it is damaged or gone, and brings its tables up to date. Throws if it
    /// can't be written.
    /// </summary>
    public Database Open()
    {
        DropStrangeLog();
        if (FindDamage() is { } damage)
            Rebuild(damage);
        var database = new Database(File);
        try
        {
            database.Do("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA temp_store = MEMORY");
            Schema.Upgrade(database);
            KeepCopy(database, keepsLast: NoteMissingCommits(database));
            return database;
        }
        catch
        {
            database.Dispose();
            throw;
        }
    }

    public void Commit(Database database)
    {
        var commits = database.Number("UPDATE commits SET count = count + 1 RETURNING count");
        database.Do("COMMIT");
        try
        {
            WriteCount(commits);
        }
        catch (IOException e)
        {
            // The changes are kept all the same: a count that is behind only notices fewer losses.
            log($"The commits can't be counted: {e.Message}");
        }
    }

    /// <summary>The old copy stays until the new one is whole and sound.</summary>
    /// <param name="database">Still has players whose file was deleted. Without it, no change waits for the copy.</param>
    /// <param name="keepsLast">Whether the old copy stays beside the new one, too.</param>
    public void KeepCopy(Database? database = null, bool keepsLast = false)
    {
        try
        {
            ReplaceCopy(database, Copy + ".new", keepsLast);
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            log($"No copy of the players could be kept: {e.Message}");
        }
    }

    void ReplaceCopy(Database? database, string unfinished, bool keepsLast)
    {
        Disk.Delete(unfinished);
        try
        {
            using (var beside = database == null ? new Database(File, SqliteOpenMode.ReadOnly) : null)
                (database ?? beside!).Do("VACUUM INTO ?1", unfinished);
            if (FindDamageIn(unfinished) is { } damage)
            {
                log($"The saved players are damaged ({damage}); their last sound copy stays");
                return;
            }
            if (keepsLast && Disk.Exists(Copy))
                Disk.Move(Copy, Aside(Copy));
            Disk.Move(unfinished, Copy, overwrite: true);
        }
        finally
        {
            Disk.Delete(unfinished);
        }
    }

    /// <summary>To be called with the last connection. SQLite then notes in the database itself that it has no write-ahead log.</summary>
    public void Close(Database database)
    {
        try
        {
            database.SecondsToWait = 1;
            database.Do("PRAGMA journal_mode = DELETE");
        }
        catch (SqliteException e)
        {
            log($"Copied over another folder, {File} may mix with the players there: {e.Message}");
        }
        database.Dispose();
    }

    public void Dispose() => count.Dispose();

    /// <summary>
    /// Whoever copies a folder over that of another computer, whose game was killed, leaves the old write-ahead log there. SQLite would
    /// mix its pages in, also beside a database that notes that it has none.
    /// </summary>
    void DropStrangeLog()
    {
        if (!Disk.Exists(File) || !Disk.Exists(File + "-wal"))
            return;
        try
        {
            // An older version left no such note. There only the commits tell: a database's own log never takes any away.
            if (FormatOf(File) != WithoutLog && CommitsIn(File) >= CommitsIn($"{new Uri(File).AbsoluteUri}?immutable=1"))
                return;
            Disk.Delete(File + "-wal");
            Disk.Delete(File + "-shm");
        }
        catch (SqliteException)
        {
            // Without its log it is new, old or damaged, which shows in a moment.
        }

        static long CommitsIn(string file)
        {
            using var database = new Database(file, SqliteOpenMode.ReadOnly);
            return database.Number("SELECT count FROM commits");
        }
    }

    string? FindDamage() =>
        new FileInfo(File) is { Exists: true, Length: > 0 } ? FindDamageIn(File, mayBeNew: !Disk.Exists(Copy))
        : Disk.Exists(Copy) ? "the file is empty or gone"
        : null;

    /// <param name="mayBeNew">Whether it is sound without any table, too, as after a first start that was cut short.</param>
    static string? FindDamageIn(string file, bool mayBeNew = false)
    {
        if (FormatOf(file) is not (WithoutLog or WithLog))
            return "its header names an unknown file format";
        try
        {
            using var database = new Database(file);
            if (database.Find("PRAGMA integrity_check(1)") is string fault and not "ok")
                return fault.ReplaceLineEndings(" ");
            if (!mayBeNew && database.Find("SELECT 1 FROM sqlite_schema WHERE name = 'commits'") == null)
                return "it has no tables of players";
            return Schema.IsIntact(database) ? null : "a table's definition or version has changed";
        }
        catch (SqliteException e) when (e.SqliteErrorCode is SQLITE_CORRUPT or SQLITE_NOTADB or SQLITE_ERROR)
        {
            return e.Message;
        }
    }

    /// <summary>The header's write version. SQLite takes a file with an unknown one for a sound one that it may only read.</summary>
    static int FormatOf(string file)
    {
        const int WriteVersionOffset = 18;
        using var bytes = Disk.OpenRead(file);
        bytes.Position = WriteVersionOffset;
        return bytes.ReadByte();
    }

    /// <summary>The damaged file stays in place until the new one is whole, so that a start that is cut short loses nothing.</summary>
    void Rebuild(string damage)
    {
        var (rebuilt, aside) = (File + ".new", Aside(File));
        Disk.Delete(rebuilt);
        var unreadable = Salvage.Into(rebuilt, File, Copy);
        foreach (var suffix in (string[])["", "-wal"])
            if (Disk.Exists(File + suffix))
                Disk.Copy(File + suffix, aside + suffix);
        // A container makes a folder of a file that it was to mount and didn't find.
        if (Directory.Exists(File))
            Directory.Move(File, aside);
        Disk.Delete(File + "-wal");
        Disk.Delete(File + "-shm");
        Disk.Move(rebuilt, File, overwrite: true);
        log($"The saved players are damaged ({damage}); {aside} keeps them as they were. " + (unreadable is []
            ? "Every row could be read."
            : $"What could not be read of {string.Join(", ", unreadable)} was taken from the last sound copy, as far as that has it."));
    }

    static string Aside(string file) => $"{file}.{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}";

    /// <summary>
    /// Whether some are missing. A write-ahead log that was lost or damaged leaves a sound database, but an older one, and so does
    /// whoever puts an old file in its place.
    /// </summary>
    bool NoteMissingCommits(Database database)
    {
        var (commits, expected) = (database.Number("SELECT count FROM commits"), new byte[sizeof(long)]);
        var missing = RandomAccess.Read(count, expected, 0) == expected.Length ? BitConverter.ToInt64(expected) - commits : 0;
        if (missing > 0)
        {
            log($"The saved players lack their last {missing} commits: {File} or its write-ahead log was lost or damaged. " +
                $"A {Path.GetFileName(Copy)} with a date in its name has them as far as they were copied");
            database.Do("INSERT INTO losses (what) VALUES (?1)", $"{missing} commits");
        }
        WriteCount(commits);
        return missing > 0;
    }

    void WriteCount(long commits) => RandomAccess.Write(count, BitConverter.GetBytes(commits), 0);
}
