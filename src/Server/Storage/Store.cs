using System.Collections.Concurrent;
using System.Diagnostics;
using Microsoft.Data.Sqlite;
using static SQLitePCL.raw;

namespace Lanelight.Server.Storage;

/// <summary>
/// The server's memory: one database, changed by one call at a time and read by any number beside it. What was committed
/// outlives the end of the process at any moment; what was not is as if it had never begun.
/// </summary>
sealed class Store : IDisposable
{
    /// <summary>Changes that wait share a commit, which costs more than any of them.</summary>
    const int ChangesPerCommit = 32;

    /// <summary>After so long without a change, the write-ahead log is copied into the database's own file.</summary>
    static readonly TimeSpan Rest = TimeSpan.FromSeconds(0.5);

    /// <summary>So soon at the latest, also while changes keep coming. Until then a power cut would take the last ones back.</summary>
    static readonly TimeSpan LongestUnsafe = TimeSpan.FromSeconds(1);

    readonly SavedPlayers files;
    readonly Action<string> log;
    readonly TimeProvider clock;
    readonly Database writing;
    readonly ConcurrentBag<Database> readers = [];
    readonly BlockingCollection<Job> waiting = [];
    readonly Thread writer;
    DateTime copyDay;
    Task copying = Task.CompletedTask;

    /// <param name="log">Hears what is damaged, and what was done about it.</param>
    /// <param name="clock">Each day that brings changes gets a copy of the players.</param>
    public Store(string folder, Action<string> log, TimeProvider clock)
    {
        (this.log, this.clock, copyDay) = (log, clock, clock.GetUtcNow().Date);
        files = new SavedPlayers(folder, log);
        try
        {
            writing = files.Open();
        }
        catch
        {
            files.Dispose();
            throw;
        }
        writer = new Thread(Write) { Name = "Store", IsBackground = true };
        writer.Start();
    }

    /// <summary>Whether a change failed because the disk is full or broken.</summary>
    public static bool CantWrite(Exception failure) => failure is SqliteException { SqliteErrorCode: SQLITE_FULL or SQLITE_IOERR };

    /// <summary>Carries out work as a whole, in its turn: if it throws, nothing has changed. The task ends after the commit.</summary>
    public async Task<T> Change<T>(Func<Database, T> work)
    {
        var result = default(T)!;
        var job = new Job(database => result = work(database));
        waiting.Add(job);
        await job.Done.Task;
        return result;
    }

    /// <summary>Reads one consistent state on the calling thread; it waits for no change, and no change waits for it.</summary>
    public T Read<T>(Func<Database, T> work)
    {
        var database = readers.TryTake(out var idle) ? idle : new Database(files.File, SqliteOpenMode.ReadOnly);
        try
        {
            database.Do("BEGIN");
            return work(database);
        }
        finally
        {
            RollBack(database);
            readers.Add(database);
        }
    }

    public void Dispose()
    {
        if (waiting.IsAddingCompleted)
            return;
        waiting.CompleteAdding();
        writer.Join();
        foreach (var reader in readers)
            reader.Dispose();
        copying.Wait();
        files.KeepCopy(writing);
        files.Close(writing);
        files.Dispose();
    }

    void Write()
    {
        foreach (var first in waiting.GetConsumingEnumerable())
        {
            var unsafeFor = Stopwatch.StartNew();
            Commit(first);
            while (LongestUnsafe - unsafeFor.Elapsed is var left && left > TimeSpan.Zero
                && waiting.TryTake(out var next, left < Rest ? left : Rest))
                Commit(next);
            Checkpoint();
            KeepDailyCopy();
        }
    }

    void Commit(Job first)
    {
        List<Job> jobs = [first];
        while (jobs.Count < ChangesPerCommit && waiting.TryTake(out var next))
            jobs.Add(next);
        try
        {
            writing.Do("BEGIN IMMEDIATE");
            jobs.ForEach(Run);
            files.Commit(writing);
            jobs.ForEach(job => job.Finish());
        }
        catch (Exception failure)
        {
            jobs.ForEach(job => job.Done.TrySetException(failure));
            RollBack(writing);
        }
    }

    /// <summary>A full disk ends the whole transaction, and so fails every change in it; anything else fails one.</summary>
    void Run(Job job)
    {
        writing.Do("SAVEPOINT job");
        try
        {
            job.Work(writing);
        }
        catch (Exception failure) when (writing.IsInTransaction)
        {
            job.Failure = failure;
            writing.Do("ROLLBACK TO job");
        }
        writing.Do("RELEASE job");
    }

    void Checkpoint()
    {
        try
        {
            writing.Do("PRAGMA wal_checkpoint(PASSIVE)");
        }
        catch (SqliteException e)
        {
            log($"The last changes stay in the write-ahead log: {e.Message}");
        }
    }

    /// <summary>The first changes of a day bring it about; those that follow don't wait for it.</summary>
    void KeepDailyCopy()
    {
        var today = clock.GetUtcNow().Date;
        if (today != copyDay && copying.IsCompleted)
            (copyDay, copying) = (today, Task.Run(() => files.KeepCopy()));
    }

    static void RollBack(Database database)
    {
        if (database.IsInTransaction)
            database.Do("ROLLBACK");
    }

    sealed record Job(Action<Database> Work)
    {
        public TaskCompletionSource Done { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public Exception? Failure { get; set; }

        public void Finish() => _ = Failure == null ? Done.TrySetResult() : Done.TrySetException(Failure);
    }
}
