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
            NoteMissingCommits(database);
            KeepCopy();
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

    /// <summary>The old copy stays until the new one is whole and sound. Reads beside the changes, so that none waits for it.</summary>
    public void KeepCopy()
    {
        var unfinished = Copy + ".new";
        try
        {
            Disk.Delete(unfinished);
            using (var database = new Database(File, SqliteOpenMode.ReadOnly))
                database.Do("VACUUM INTO ?1", unfinished);
            if (FindDamageIn(unfinished) is { } damage)
                log($"The saved players are damaged ({damage}); their last sound copy stays");
            else
                Disk.Move(unfinished, Copy, overwrite: true);
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            log($"No copy of the players could be kept: {e.Message}");
        }
    }

    /// <summary>To be called when the last connection is closed.</summary>
    public void Dispose()
    {
        LeaveLogWithoutChanges();
        count.Dispose();
    }

    /// <summary>
    /// Whoever copies this folder over that of a killed game has to replace the write-ahead log there, too, since SQLite would mix its
    /// pages in. But SQLite deletes its own log with the last connection, so another one takes its place.
    /// </summary>
    void LeaveLogWithoutChanges()
    {
        try
        {
            // Too short for a log's header, so SQLite passes over it. Not empty, since some tools copy no empty files.
            if (!Disk.Exists(File + "-wal"))
                Disk.WriteAllText(File + "-wal", "No changes");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            log($"Copying {Path.GetDirectoryName(File)} over another folder may mix their players: {e.Message}");
        }
    }

    /// <summary>
    /// An older version left no log when it closed a folder. One that lies beside its database may be that of a killed game, over whose
    /// folder it was copied. A database's own log never takes commits away.
    /// </summary>
    void DropStrangeLog()
    {
        if (!Disk.Exists(File + "-wal"))
            return;
        try
        {
            if (CommitsIn(File) >= CommitsIn($"{new Uri(File).AbsoluteUri}?immutable=1"))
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
        new FileInfo(File) is { Exists: true, Length: > 0 } ? FindDamageIn(File)
        : Disk.Exists(Copy) ? "the file is empty or gone"
        : null;

    static string? FindDamageIn(string file)
    {
        if (!HasKnownFormat(file))
            return "its header names an unknown file format";
        try
        {
            using var database = new Database(file);
            if (database.Find("PRAGMA integrity_check(1)") is string fault and not "ok")
                return fault.ReplaceLineEndings(" ");
            return Schema.IsIntact(database) ? null : "a table's definition or version has changed";
        }
        catch (SqliteException e) when (e.SqliteErrorCode is SQLITE_CORRUPT or SQLITE_NOTADB or SQLITE_ERROR)
        {
            return e.Message;
        }
    }

    /// <summary>SQLite takes a file with another write version for a sound one that it may only read.</summary>
    static bool HasKnownFormat(string file)
    {
        const int WriteVersionOffset = 18;
        using var bytes = Disk.OpenRead(file);
        bytes.Position = WriteVersionOffset;
        return bytes.ReadByte() is 1 or 2;
    }

    /// <summary>The damaged file stays in place until the new one is whole, so that a start that is cut short loses nothing.</summary>
    void Rebuild(string damage)
    {
        var (rebuilt, aside) = (File + ".new", $"{File}.{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}");
        Disk.Delete(rebuilt);
        var unreadable = Salvage.Into(rebuilt, File, Copy);
        foreach (var suffix in (string[])["", "-wal"])
            if (Disk.Exists(File + suffix))
                Disk.Copy(File + suffix, aside + suffix);
        Disk.Delete(File + "-wal");
        Disk.Delete(File + "-shm");
        Disk.Move(rebuilt, File, overwrite: true);
        log($"The saved players are damaged ({damage}); {aside} keeps them as they were. " + (unreadable is []
            ? "Every row could be read."
            : $"What could not be read of {string.Join(", ", unreadable)} was taken from the last sound copy, as far as that has it."));
    }

    /// <summary>A write-ahead log that was lost or damaged leaves a sound database, but an older one.</summary>
    void NoteMissingCommits(Database database)
    {
        var (commits, expected) = (database.Number("SELECT count FROM commits"), new byte[sizeof(long)]);
        if (RandomAccess.Read(count, expected, 0) == expected.Length && BitConverter.ToInt64(expected) - commits is > 0 and var missing)
        {
            log($"The saved players lack their last {missing} commits: {File} or its write-ahead log was lost or damaged");
            database.Do("INSERT INTO losses (what) VALUES (?1)", $"{missing} commits");
        }
        WriteCount(commits);
    }

    void WriteCount(long commits) => RandomAccess.Write(count, BitConverter.GetBytes(commits), 0);
}
