/*
 * Checks what the client keeps on disk, from the account and the player's settings to seen gachas
 * and error logs, and what it makes of files that are damaged, empty or can't be written. The
 * tests save through the client's own classes, change the real files below Folder and load again.
 * Account tests call StartAgain in between, because a manager that still holds the account would
 * answer from memory. Settings are written in the background, so FinishSaving has to run before a
 * test looks at or changes their files.
 */
using System.IO.Compression;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Protocol;
using static Lanelight.Client.PersistentDataUtility;

namespace Lanelight.Game.Tests.Client;

public sealed class StorageTests : ClientTest
{
    static readonly UserPostResponse Mio = new() { userId = 7, hash = "abc", userName = "Mio" };

    [Fact]
    public void An_account_is_found_again_among_its_neighbours()
    {
        Assert.Null(Account.LoadAccountData());
        Assert.Equal("", Account.UserHashCode);
        Assert.True(Account.SaveAccountData(Sent(Mio), isAPI: true));

        // Takes the files without an extension, which leaves out the ".copy". All 11 have the same
        // length and no two the same content, so neither size nor repetition shows which one holds
        // the account.
        var files = Directory.GetFiles(Folder).Where(file => Path.GetExtension(file) == "").Select(File.ReadAllBytes).ToList();
        Assert.Equal(11, files.Count);
        Assert.Single(files.Select(file => file.Length).Distinct());
        Assert.Equal(11, files.Select(Convert.ToHexString).Distinct().Count());

        StartAgain();
        Assert.Equal("Mio", Account.LoadAccountData()!.userName);
        Assert.Equal("abc", Account.UserHashCode);
    }

    [Fact]
    public void An_account_survives_any_damage_to_one_of_its_two_files()
    {
        Account.SaveAccountData(Sent(Mio), isAPI: true);
        var sound = File.ReadAllBytes(AccountFile);
        foreach (var file in (string[])[AccountFile, AccountFile + ".copy"])
        {
            var whole = File.ReadAllBytes(file);
            // For a file of N bytes this makes N + 5 cases: one changed bit at each position, then
            // an empty file, one byte too few, half the file, one byte too many, and null for no
            // file at all.
            IEnumerable<byte[]?> damages =
                [.. whole.Select((_, at) => Changed(whole, at)), [], whole[..^1], whole[..(whole.Length / 2)], [.. whole, 0], null];
            foreach (var damaged in damages)
            {
                File.Delete(file);
                if (damaged != null)
                    File.WriteAllBytes(file, damaged);
                // Drops the account held in memory, so the load below has to manage with the
                // files.
                StartAgain();
                Assert.Equal("abc", Account.LoadAccountData()?.hash);
                // Loading also repairs: the damaged file is restored byte for byte from its twin.
                // The next case relies on this, as it again damages only one of two whole files.
                Assert.Equal(whole, File.ReadAllBytes(file));
                Assert.Equal(sound, File.ReadAllBytes(AccountFile));
            }
        }

        // Flips the top bit of one byte, so that 0x41 becomes 0xC1 and the content differs at that
        // position whatever it was.
        static byte[] Changed(byte[] whole, int at) => [.. whole[..at], (byte)(whole[at] ^ 128), .. whole[(at + 1)..]];
    }

    [Fact]
    public void A_damaged_account_is_reported_and_kept()
    {
        // Bytes that were never encrypted fail at the first stage, loading and decrypting.
        File.WriteAllBytes(AccountFile, new byte[17]);
        Assert.Null(Account.LoadAccountData());
        Assert.Equal(UserAccountLoadState.LoadOrDeserializeCryptedAccountDataFailed, Account.GetUserAccountLoadState);

        // This record decrypts properly but its content can't be deserialized, so it gets past the
        // first stage and is reported with the state of the second.
        File.WriteAllBytes(AccountFile, Ciphers.Account.Encrypt([0xff, 0xff], 0)!);
        Assert.Null(Account.LoadAccountData());
        Assert.Equal(UserAccountLoadState.DeserializeAccountDataToObjectFailed, Account.GetUserAccountLoadState);
        Assert.True(File.Exists(AccountFile));

        // Deleting takes the file away from its place but leaves one ".old" file, so a damaged
        // account is still there to be examined.
        Account.DeleteAccountData();
        Assert.False(File.Exists(AccountFile));
        Assert.Single(Directory.GetFiles(Folder, "*.old"));
    }

    /// <summary>
    /// Accounts are set aside in two ways, by deletion and by taking over another user, and each
    /// needs a file name of its own. The names must also sort in the order of replacement, as the
    /// comparison below relies on it. "fourth" is missing from the list because it is the account
    /// in use.
    /// </summary>
    [Fact]
    public void No_account_that_was_replaced_is_ever_overwritten()
    {
        foreach (var hash in (string[])["first", "second"])
        {
            Account.SaveAccountData(Sent(new UserPostResponse { hash = hash }), isAPI: true);
            Account.DeleteAccountData();
        }
        Account.SaveAccountData(Sent(new UserPostResponse { hash = "third" }), isAPI: true);
        Account.TakeOverUser(new() { hash = "fourth" });

        var aside = Directory.GetFiles(Folder, "*.old").Order().Select(file => Ciphers.Account.DecryptBytes(File.ReadAllBytes(file), 0)!);
        Assert.Equal(["first", "second", "third"], aside.Select(record => new QovSerializer().Deserialize<UserPostResponse>(record).hash));
    }

    [Fact]
    public void An_empty_file_is_no_record()
    {
        // WriteAllBytes below creates no folders, so the client has to have stored its records
        // before they can be emptied.
        Receive();
        SaveLiveSettingsData(new() { hiSpeed = 5 });
        FinishSaving();
        foreach (var file in (string[])[AccountFile, "settings/ls", "master/cache", "installation"])
            File.WriteAllBytes(Path.Combine(Folder, file), []);
        // Without this the master data would come from memory and the emptied cache file would not
        // be read.
        Master.DeleteMasterOnMemoryCache();

        Assert.Null(Account.LoadAccountData());
        Assert.Equal(UserAccountLoadState.LoadOrDeserializeCryptedAccountDataFailed, Account.GetUserAccountLoadState);
        Assert.Null(LoadLiveSettingsData());
        Assert.Null(Master.LoadMasterData());
        // An empty installation file must not lead to an empty id.
        Account.StartGetAdId(null);
        Assert.NotEmpty(Account.AdId);
    }

    [Fact]
    public void The_server_is_not_told_the_name_of_the_machine() => Assert.NotEqual(Environment.MachineName, DeviceUtility.Device.model);

    [Fact]
    public void An_account_that_cant_be_written_stays_in_use_until_it_can()
    {
        // A folder with the name of the ".new" file stands in the way of the write, so saving
        // fails without any change to access rights.
        Directory.CreateDirectory(AccountFile + ".new");
        Assert.False(Account.SaveAccountData(Sent(Mio), isAPI: true));
        Assert.True(Account.HasUnsavedAccount);
        // The failed save still hands over the account for use, and it comes from memory here.
        // Only the load after StartAgain shows that it has reached the disk.
        Assert.Equal("Mio", Account.LoadAccountData()!.userName);

        Directory.Delete(AccountFile + ".new");
        Assert.True(Account.OverwriteAccountData());
        Assert.False(Account.HasUnsavedAccount);
        StartAgain();
        Assert.Equal("Mio", Account.LoadAccountData()!.userName);
    }

    [Fact]
    public void Choices_are_found_again()
    {
        Assert.Null(LoadStampHistoryCacheData());
        // The repeated 7 shows that neither duplicates nor order are changed on the way.
        SaveStampHistoryCacheData([7, 7, 3]);
        SaveStampLastTabCacheData(-2);
        SaveInAppCacheData(new() { lastSelectedSoloPlayMusicId = "24" });
        // Saving null changes nothing: the choice saved before is still found, and no error is
        // logged.
        SaveInAppCacheData(null);
        Assert.Equal([7u, 7u, 3u], LoadStampHistoryCacheData());
        Assert.Equal(-2, LoadStampLastTabCacheData());
        Assert.Equal("24", LoadInAppCacheData()!.lastSelectedSoloPlayMusicId);
        Assert.Empty(Errors);

        FinishSaving();
        Assert.Equal(-2, LoadStampLastTabCacheData());
        // Written only after FinishSaving, as a pending save could otherwise replace these bytes.
        // An unreadable record gives null and one logged error.
        File.WriteAllBytes(Path.Combine(Folder, "settings", "iacd"), [1, 2, 3]);
        Assert.Null(LoadInAppCacheData());
        Assert.Single(Errors);
    }

    [Fact]
    public void A_choice_that_the_disk_doesnt_take_stays_in_use_and_is_written_at_the_end()
    {
        var file = Path.Combine(Folder, "settings", "ls");
        Directory.CreateDirectory(file + ".new");
        SaveLiveSettingsData(new() { hiSpeed = 5 });
        // Waits for the background write to fail. The value then still comes from memory, and
        // FinishSaving tries again once the folder is out of the way.
        Background.WaitForIdle(TimeSpan.FromSeconds(10));
        Assert.Equal(5, LoadLiveSettingsData()!.hiSpeed);
        Assert.Single(Errors);

        Directory.Delete(file + ".new");
        FinishSaving();
        Assert.True(File.Exists(file));
    }

    [Fact]
    public void A_deleted_choice_is_gone_at_once_and_on_the_disk()
    {
        SaveMultiPlayMatchingData(new() { roomId = "24" });
        FinishSaving();
        DeleteMultiPlayMatchingData();
        Assert.Null(LoadMultiPlayMatchingData());
        FinishSaving();
        Assert.Empty(Directory.GetFiles(Path.Combine(Folder, "settings")));

        // A deletion followed at once by a save must leave the saved value. If the two reached the
        // disk in the wrong order, room 25 would be lost.
        DeleteMultiPlayMatchingData();
        SaveMultiPlayMatchingData(new() { roomId = "25" });
        FinishSaving();
        Assert.Equal("25", LoadMultiPlayMatchingData()!.roomId);
    }

    [Fact]
    public void Choices_of_earlier_versions_move_to_where_they_last()
    {
        var old = Directory.CreateDirectory(Path.Combine(Folder, "temporary", "cache")).FullName;
        var settings = new QovSerializer().Serialize(new SystemSettingsProtoData { bgmVolume = 0.3f });
        File.WriteAllBytes(Path.Combine(old, "ss"), Ciphers.OldRecords.Encrypt(settings, 0)!);
        File.WriteAllBytes(Path.Combine(old, "ls"), [1, 2, 3]);
        // Saved at the new place before the move, to show that migration leaves existing choices
        // alone.
        SaveStampLastTabCacheData(4);

        DataCacheUtility.MigrateTempDataToPersistentData();
        Assert.Equal(0.3f, LoadSystemSettingsData()!.bgmVolume);
        Assert.Equal(4, LoadStampLastTabCacheData());
        // The readable "ss" has left the old folder, while "ls", which can't be read, stays where
        // it was.
        Assert.Equal([Path.Combine(old, "ls")], Directory.GetFiles(old));
    }

    /// <summary>
    /// Saving drops the oldest entry: of the ids 1 to 25, 1 is forgotten and 2 is the oldest one
    /// left, which makes 24.
    /// </summary>
    [Fact]
    public void Only_the_last_gachas_count_as_seen()
    {
        var notice = Scene.Add(new SceneObject("Notice")).Put(new GameNotice());
        notice.Load();
        for (var id = 1u; id <= 25; id++)
            notice.RegisterKnownGacha(id);
        notice.Save();
        notice.Load();
        Assert.False(notice.ExistsKnownGacha(1));
        Assert.True(notice.ExistsKnownGacha(2));
    }

    [Fact]
    public void Errors_of_the_last_days_reach_support()
    {
        var clock = new Calendar();
        Scene.Add(new SceneObject("Log", new SystemLog { Clock = clock }));
        // Day 0 falls on 1 March and Day 16 on 17 March. The clock moves on once more after the
        // last error, so the lines below belong to 18 March. Of these 18 days, 15 keep their file.
        for (var day = 0; day < 17; day++, clock.Now = clock.Now.AddDays(1))
            Log.Error($"Day {day}");
        Log.Warning("Only a warning");
        SystemLog.Instance.PrintLog(SystemLog.eLogType.LogWarning, "A feature's own line");
        Assert.Equal(15, SystemLog.LogFileList.Length);

        var package = Path.Combine(Folder, "package");
        MailUtility.Pack(package);
        // Undoes the packing in reverse order, first the cipher and then the compression.
        using var deciphered = new MemoryStream(Ciphers.Support.DecryptBytes(File.ReadAllBytes(package), 0)!);
        var text = new StreamReader(new DeflateStream(deciphered, CompressionMode.Decompress)).ReadToEnd();
        var file = Path.Combine(SystemLog.LogDirectory, "log-2017-03-18.log");
        Assert.StartsWith(
            $"*** Log Start : {file}\n[2017/03/18] Log file created\n[23:59:00] LogWarning:\nA feature's own line\n", text);
        // The package lists the newest day first. "Day 1" needs its line break in the next check,
        // as it would otherwise also match Day 10 to Day 16.
        Assert.True(text.IndexOf("Day 16", StringComparison.Ordinal) < text.IndexOf("Day 4", StringComparison.Ordinal));
        Assert.DoesNotContain("Day 1\n", text);
        // The comparison heeds case, so it catches "Only a warning" but not the LogWarning heading
        // that the text does contain.
        Assert.DoesNotContain("warning", text);
    }

    /// <summary>Managers without a memory, as after a new start of the program.</summary>
    void StartAgain()
    {
        App.Begin();
        Scene.Add(new SceneObject("Managers", new UserAccountManager()));
    }

    /// <summary>
    /// A clock that moves only when the test sets it. With UTC as the local zone, dates and times
    /// in the log are the same on any machine.
    /// </summary>
    sealed class Calendar : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = new(2017, 3, 1, 23, 59, 0, TimeSpan.Zero);

        public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

        public override DateTimeOffset GetUtcNow() => Now;
    }
}
