/*
 * Damages, replaces or ages the files of a server and checks who can still log in afterwards. Most
 * tests register players, let Restart run an action on the files while the server is down, and log
 * in again. The server keeps a copy of its database in "players.copy", from which it restores
 * players, so several tests delete or spoil that as well. Started yields null after a good start
 * and otherwise the problem, and Logged holds the lines the server has logged.
 */
using System.Net;
using System.Text;
using Lanelight.Protocol;
using Lanelight.Server.Storage;

namespace Lanelight.Server.Tests;

/// <summary>Saved players that are old, damaged or out of reach.</summary>
public sealed class StorageTests : ServerTest
{
    /// <summary>
    /// SQLite's usual page size; the loop over all pages and Ruin are right only if the database
    /// uses it.
    /// </summary>
    const int PageSize = 4096;
    /// <summary>
    /// A status outside the named ones, by which a client can tell lost data from an unknown
    /// account.
    /// </summary>
    const HttpStatusCode Damaged = (HttpStatusCode)ClientErrorResponse.STATUS_SAVED_DATA_DAMAGED;

    string CopyFile => Path.Combine(Folder, "players.copy");

    [Fact]
    public async Task Whichever_page_is_ruined_no_player_is_lost()
    {
        var callers = await Register(3);
        // A server renews its copy when it ends, so from here on the copy holds all three players.
        Restart();
        Assert.Null(await Server.Started);
        var (sound, copy) = (File.ReadAllBytes(DatabaseFile), File.ReadAllBytes(CopyFile));
        for (var page = 0; page < sound.Length / PageSize; page++)
        {
            // Both files are put back each time, since recovery from the page before may have
            // changed them. The log is emptied so that a failure shows only the lines for its own
            // page.
            Restart(() =>
            {
                File.WriteAllBytes(DatabaseFile, sound);
                File.WriteAllBytes(CopyFile, copy);
                Ruin(page);
                Logged.Clear();
            });
            foreach (var caller in callers)
                Assert.True(await LogIn(caller) == HttpStatusCode.OK, $"Page {page}: {string.Join('\n', Logged)}");
        }
    }

    [Theory]
    [InlineData("signature BLOB")]
    [InlineData("not_doing")]
    public async Task A_damaged_letter_is_found_in_a_definition_and_in_a_message(string word)
    {
        var caller = await Caller.Register(Server.Address);
        Restart(() =>
        {
            var bytes = File.ReadAllBytes(DatabaseFile);
            // Latin-1 maps each byte to one character and back, so the rest of the file survives.
            // The word keeps its length, as in "Xot_doing", so nothing in the file moves.
            File.WriteAllBytes(DatabaseFile, Encoding.Latin1.GetBytes(Encoding.Latin1.GetString(bytes).Replace(word, "X" + word[1..])));
        });
        var tables = await caller.At(Server.Address).Tables();
        Assert.All(tables.userSituationMap!.entries!.Values, card => Assert.Equal("not_doing", card.trainingStatus));
    }

    /// <summary>
    /// The database stays readable in each case, so only the values can give the damage away: a
    /// version too high, one too low, and signatures of zeros. The last needs the checks switched
    /// off to be written at all.
    /// </summary>
    [Theory]
    [InlineData("UPDATE versions SET version = 67 WHERE subject = 'players'")]
    [InlineData("UPDATE versions SET version = 1 WHERE subject = 'players'")]
    [InlineData("PRAGMA ignore_check_constraints = ON; UPDATE players SET signature = zeroblob(32)")]
    public async Task A_value_that_was_damaged_but_still_reads_locks_nobody_out(string damage)
    {
        var caller = await Caller.Register(Server.Address);
        Restart(() => Sql(damage));
        Assert.Equal(HttpStatusCode.OK, await LogIn(caller));

        // While the server runs: its end must leave the last sound copy.
        Sql(damage);
        Restart();
        Assert.Equal(HttpStatusCode.OK, await LogIn(caller));
    }

    [Fact]
    public async Task A_server_that_runs_for_days_keeps_a_copy_on_each()
    {
        var (clock, folder) = (new Calendar(), Path.Combine(Folder, "other"));
        using var server = LocalServer.Start(new(folder, ServerOptions.BuiltContent) { Clock = clock });
        await Caller.Register(server.Address);
        var copy = Path.Combine(folder, "players.copy");
        // Whatever copy exists by now is removed, so one that is found later was made on the new
        // day.
        File.Delete(copy);
        clock.Days++;
        // This call on the new day is what brings about the copy. It may be answered before the
        // copy is written, hence the wait of up to 30 seconds.
        await Caller.Register(server.Address);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(copy), 30_000));
        using var database = new Database(copy);
        Assert.NotEqual(0, database.Number("SELECT count(*) FROM players"));
    }

    /// <summary>Both on a new day and at its end a server makes a copy anew.</summary>
    [Theory]
    [InlineData(0, "")]
    [InlineData(1, "")]
    [InlineData(1, "CREATE TABLE songs (title TEXT)")]
    public async Task Players_whose_database_was_emptied_while_the_server_runs_come_back_from_its_copy(int days, string tables)
    {
        // The other database has no players: it is either empty or sound but with a foreign table.
        // Neither may replace the good copy, be it at the change of day or at the server's end.
        var (clock, folder, other) = (new Calendar(), Path.Combine(Folder, "other"), Path.Combine(Folder, "songs.db"));
        using (var database = new Database(other))
            database.Do(tables);
        using var first = StartOther();
        var caller = await Caller.Register(first.Address);
        // Ending the first server leaves the copy from which the player has to come back.
        first.Dispose();

        using var second = StartOther();
        // Waits until the second server has its database open, so that the file is changed under a
        // running server.
        await second.Started;
        File.WriteAllBytes(Path.Combine(folder, "players.db"), File.ReadAllBytes(other));
        clock.Days += days;
        await caller.At(second.Address).LogIn();
        second.Dispose();

        using var third = StartOther();
        Assert.Equal(HttpStatusCode.OK, (await caller.At(third.Address).LogIn()).Status);

        LocalServer StartOther() => LocalServer.Start(new(folder, ServerOptions.BuiltContent) { Clock = clock });
    }

    [Fact]
    public async Task An_older_database_in_the_place_of_a_newer_one_leaves_the_newer_ones_copy()
    {
        await Register(1);
        byte[] older = [];
        Restart(() => older = File.ReadAllBytes(DatabaseFile));
        await Register(1);
        // The database has one player again while the copy has two, so the copy is the newer of
        // the two.
        Restart(() => File.WriteAllBytes(DatabaseFile, older));
        Assert.Null(await Server.Started);
        // The copy was set aside under a longer name instead of being overwritten, and still holds
        // both players.
        using var newer = new Database(Assert.Single(Directory.GetFiles(Folder, "players.copy.2*")));
        Assert.Equal(2, newer.Number("SELECT count(*) FROM players"));
    }

    [Fact]
    public async Task A_header_that_forbids_writing_is_damage_too()
    {
        var caller = await Caller.Register(Server.Address);
        Restart(() =>
        {
            using var file = File.OpenHandle(DatabaseFile, access: FileAccess.Write);
            // Byte 18 of an SQLite header is the version needed for writing. A value this high
            // lets the file be read but not written.
            RandomAccess.Write(file, [0x55], 18);
        });
        Assert.Equal(HttpStatusCode.OK, await LogIn(caller));
    }

    [Fact]
    public async Task What_can_be_read_is_kept_without_a_copy_too()
    {
        var callers = await Register(3);
        Restart(() =>
        {
            File.Delete(CopyFile);
            // The ruined page belongs to a table other than that of the players, so their rows can
            // still be read out.
            Ruin(PageOf("event_chapters"));
        });
        foreach (var caller in callers)
            Assert.Equal(HttpStatusCode.OK, await LogIn(caller));
        Assert.Contains("damaged", Assert.Single(Logged));
        // The damaged file itself is also kept, under a longer name.
        Assert.NotEmpty(Directory.GetFiles(Folder, "players.db.2*"));
    }

    [Fact]
    public async Task A_player_who_cannot_be_recovered_is_told_that_data_was_damaged()
    {
        var caller = await Caller.Register(Server.Address);
        Restart(() =>
        {
            File.Delete(CopyFile);
            // The first page holds the header and the table definitions, so without a copy nothing
            // can be read out.
            Ruin(0);
        });
        // New players are still taken in, and the lost one is told of the damage even so.
        await Register(1);
        Assert.Equal(Damaged, await LogIn(caller));
    }

    /// <summary>It lies on the same disk as the players, and is written on the thread that saves them.</summary>
    [Fact]
    public void A_log_whose_disk_is_full_fails_nobody() =>
        new ServerOptions("", "") { Log = _ => throw new IOException("No space left on device") }.Log("The disk is full");

    [Fact]
    public async Task Commits_that_went_missing_are_noticed()
    {
        var early = await Caller.Register(Server.Address);
        byte[] before = [];
        Restart(() => before = File.ReadAllBytes(DatabaseFile));
        var late = await Caller.Register(Server.Address);

        // As after a kill, when the write-ahead log is lost.
        Restart(() => File.WriteAllBytes(DatabaseFile, before));
        // The early player is in the restored file and the late one isn't. The late one must hear
        // of damaged data, not be treated as a stranger.
        Assert.Equal((HttpStatusCode.OK, Damaged), (await LogIn(early), await LogIn(late)));
        Assert.Contains("write-ahead log", Assert.Single(Logged));
    }

    /// <summary>As where a folder was copied over that of another computer, whose game had been killed.</summary>
    [Theory]
    [InlineData(8, false)]
    [InlineData(1, true)]
    public async Task A_log_that_belongs_to_another_database_is_left_out(int others, bool wasClosedByOlderVersion)
    {
        // One after another, since those that come together share a commit.
        Caller[] callers = [await Caller.Register(Server.Address), await Caller.Register(Server.Address)];
        var other = Directory.CreateDirectory(Path.Combine(Folder, "other")).FullName;
        using (var server = LocalServer.Start(new(other, ServerOptions.BuiltContent)))
        {
            for (var i = 0; i < others; i++)
                await Caller.Register(server.Address);
            Restart(() =>
            {
                // Marks the database as one with a write-ahead log, so SQLite would look for such
                // a file next to it.
                if (wasClosedByOlderVersion)
                    Sql("PRAGMA journal_mode = WAL");
                // Copied while the other server still runs, because SQLite removes the log when a
                // database is closed properly.
                File.Copy(Path.Combine(other, "players.db-wal"), $"{DatabaseFile}-wal");
            });
        }
        foreach (var caller in callers)
            Assert.Equal(HttpStatusCode.OK, await LogIn(caller));
        Assert.Empty(Logged);
    }

    [Fact]
    public async Task A_damaged_table_of_a_player_is_the_servers_fault()
    {
        var caller = await Caller.Register(Server.Address);
        // Done while the server runs, so no start can repair it. The player gets 500 instead of
        // the status for lost data, and one line is logged.
        Sql("UPDATE tables SET content = x'ffff', sum = NULL WHERE name = 'userDeckMap'");
        Assert.Equal(HttpStatusCode.InternalServerError, await LogIn(caller));
        Assert.Single(Logged);
    }

    [Fact]
    public async Task Players_of_an_older_server_get_what_they_lack()
    {
        var caller = await Caller.Register(Server.Address);
        // Takes the database back to an older layout, without the later columns, tables and index,
        // so that the next start has to bring it up to date.
        Restart(() => Sql("""
            DELETE FROM tables WHERE name = 'userLiveBoost';
            PRAGMA user_version = 0;
            PRAGMA application_id = 0;
            ALTER TABLE players DROP COLUMN sum;
            ALTER TABLE tables DROP COLUMN sum;
            DROP TABLE former_signatures;
            DROP TABLE unused_accounts;
            DROP INDEX event_points_in_order;
            UPDATE versions SET version = 1 WHERE subject = 'players'
            """));
        var tables = await caller.At(Server.Address).Tables();
        Assert.NotEqual(0u, tables.userLiveBoost!.liveBoost);
        // An account that never existed is still refused as unknown, not reported as damaged.
        Assert.Equal(HttpStatusCode.Forbidden, await LogIn(new Caller(Server.Address)));
    }

    [Fact]
    public async Task Points_from_before_they_brought_stars_bring_them_in_the_running_event()
    {
        var callers = await Register(2);
        // The second player is one point short of 100,000. Both get points in three events, but
        // only the running one may bring stars, so a single present is expected.
        foreach (var (caller, points) in callers.Zip([100_000, 99_999]))
            foreach (var happening in (uint[])[1, 2, 3])
                Server.Order($"points {caller.Account.userId} {happening} {points}");
        // With the version set back, the next start has to go through the points that are already
        // there.
        Restart(() => Sql("UPDATE versions SET version = 2 WHERE subject = 'events'; PRAGMA application_id = 0"));
        Assert.Null(await Server.Started);
        using var database = new Database(DatabaseFile);
        // The time passed in is tomorrow's: the present was sent before it and must not have
        // expired by then.
        Assert.Equal([callers[0].Account.userId], database.List(row => (ulong)row.GetInt64(0),
            "SELECT player FROM presents WHERE type = 'star' AND quantity = 300 AND sent < ?1 AND expires > ?1",
            DateTimeOffset.UtcNow.AddDays(1).ToUnixTimeMilliseconds()));
    }

    [Fact]
    public async Task Players_of_a_newer_server_are_left_alone()
    {
        await Server.Started;
        Restart(() => Sql("UPDATE versions SET version = 999; PRAGMA application_id = 0"));
        // Started yields the problem, which must be recognised as data from a newer server.
        Assert.True(LocalServer.IsOutdated((await Server.Started)!));
    }

    [Fact]
    public async Task A_folder_serves_one_server_and_may_have_any_name()
    {
        await Server.Started;
        using var second = Start();
        Assert.NotNull(await second.Started);
        // These characters have a meaning of their own in a connection string, so the path must be
        // quoted properly to work.
        using var odd = LocalServer.Start(new(Path.Combine(Folder, "a;b='c\""), ServerOptions.BuiltContent));
        Assert.Null(await odd.Started);
    }

    async Task<Caller[]> Register(int players) =>
        await Task.WhenAll(Enumerable.Range(0, players).Select(_ => Caller.Register(Server.Address)));

    /// <summary>
    /// A restarted server may have another address, so the caller is always directed to the current
    /// one.
    /// </summary>
    async Task<HttpStatusCode> LogIn(Caller caller) => (await caller.At(Server.Address).LogIn()).Status;

    long PageOf(string table)
    {
        using var database = new Database(DatabaseFile);
        // SQLite counts pages from 1 and Ruin from 0, so root page 5 becomes 4.
        return database.Number("SELECT rootpage - 1 FROM sqlite_schema WHERE name = ?1", table);
    }

    /// <summary>
    /// Overwrites one whole page in place, so the file keeps its length; page 2 covers bytes 8192
    /// to 12287.
    /// </summary>
    void Ruin(long page)
    {
        using var file = File.OpenHandle(DatabaseFile, access: FileAccess.Write);
        RandomAccess.Write(file, Enumerable.Repeat((byte)0x55, PageSize).ToArray(), page * PageSize);
    }

    /// <summary>
    /// Real time moved ahead by whole days, so a test can bring on a new day without waiting.
    /// </summary>
    sealed class Calendar : TimeProvider
    {
        public int Days { get; set; }

        public override DateTimeOffset GetUtcNow() => base.GetUtcNow().AddDays(Days);
    }
}
