/*
 * Tests how the master tables are stored, reloaded and refused, and the lookups built on them.
 * Most tests begin with Receive, which saves the demo tables, changed where a rule needs known
 * numbers. Dropping the memory cache then stands for a new start of the program, because the next
 * lookup has to read the stored file.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Game.Tests.Client;

public sealed class MasterDataTests : ClientTest
{
    [Fact]
    public void Stored_tables_serve_the_next_start()
    {
        Receive();
        var song = MasterMusicUtil.GetMusicData(1)!;
        Assert.Equal([DifficultyType.easy, DifficultyType.normal, DifficultyType.hard, DifficultyType.expert],
            song.GetDifficultyTypeList());
        Assert.Equal(song.BgmFileName + "_hard.bms", song.GetFileName(DifficultyType.hard));

        Master.DeleteMasterOnMemoryCache();
        Assert.Equal(song.Title, MasterMusicUtil.GetMusicData(1)!.Title);
        Assert.Empty(Errors);

        // This removes the stored tables as well, so the lookup finds nothing and reports one
        // error.
        Master.DeleteMasterData();
        Assert.Null(Master.GetMasterBand(1));
        Assert.Equal(["master data load error."], Errors);
    }

    [Fact]
    public void Tables_that_cant_be_read_leave_the_stored_ones()
    {
        Receive();
        // Three stray bytes are refused with false, and the tables saved before must still load
        // afterwards.
        Assert.False(Master.SaveMasterData([1, 2, 3]));
        Master.DeleteMasterOnMemoryCache();
        Assert.NotNull(Master.GetMasterBand(1));
    }

    [Fact]
    public void A_status_that_cant_be_read_in_the_middle_of_the_game_changes_nothing()
    {
        Receive();
        Master.UpdateAppGetResponseDataOnlyMaintenaice(Sent(new AppGetResponse { gacha = "maintenance" }));
        // The unreadable status is dropped whole, so the maintenance notice from the call before
        // stays.
        Master.UpdateAppGetResponseDataOnlyMaintenaice([1, 2, 3]);
        Assert.Equal("maintenance", ClientConfig.CurrentAppStatus!.gacha);
    }

    [Fact]
    public void Stored_tables_that_were_damaged_are_not_used_even_if_they_decode()
    {
        Receive();
        var other = Master.LoadMasterData()!;
        other.masterBandMap!.Get(1)!.bandName = "Damaged";
        // The file is written past the manager, in the right format and encryption. It would
        // decode without complaint, so only a check of the content against what was saved can
        // refuse it.
        File.WriteAllBytes(Path.Combine(Folder, "master", "cache"), Sent(other));
        Master.DeleteMasterOnMemoryCache();
        Assert.Null(Master.LoadMasterData());
    }

    [Fact]
    public void Partners_are_known_to_each_other()
    {
        Receive(master => master.masterBondsMap = new()
        {
            entries = new()
            {
                [1] = new() { characters = [3, 5] },
                [2] = new() { characters = [5, 8] },
                [3] = new() { characters = [3, 5] },
            },
        });
        // Character 5 meets 3, 8 and 3 again in entries 1 to 3. Partners keep the order of the
        // entries, and a repeated pair is listed twice.
        Assert.Equal([3u, 8u, 3u], Master.CouplingTable![5]);
    }

    [Fact]
    public void Chapters_open_by_the_machines_clock()
    {
        var now = (ulong)DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
        Receive(master =>
        {
            // One chapter opened a second ago and the others open in a minute, which leaves the
            // test time to finish before they do.
            master.masterMainStoryMap!.entries![1].publishedAt = now - 1000;
            master.masterMainStoryMap!.entries![2].publishedAt = now + 60_000;
            master.masterTamberluxStoryMap!.entries!.GetAt(0).Value.publishedAt = now + 60_000;
        });
        Assert.NotNull(Master.GetMasterMainStory(1));
        Assert.Null(Master.GetMasterMainStory(2));

        var later = Master.GetMasterBandStoryMap(3)!.entries!.GetAt(0).Key;
        Assert.Null(Master.GetMasterBandStory(3, later));
        // Looked up by its id alone the same chapter is found, though it isn't open yet. Only the
        // lookup that names the band checks the date.
        Assert.Equal(3u, Master.GetMasterBandStory(later)!.bandId);
        Assert.Null(Master.GetMasterBandStoryMap(6));
    }

    [Theory]
    [InlineData(400, LiveClearRank.S)]
    [InlineData(399, LiveClearRank.A)]
    [InlineData(200, LiveClearRank.B)]
    [InlineData(100, LiveClearRank.C)]
    [InlineData(99, LiveClearRank.D)]
    public void A_score_has_its_rank(uint score, LiveClearRank rank)
    {
        Receive(master =>
        {
            // Each limit belongs to the rank it opens: 400 is an S, 399 an A, and anything below
            // 100 a D. The same limits go into the multi live entry, so all the lookups must
            // agree.
            var chart = Array.Find(master.masterMusicDifficultyList!.entries!, chart => chart is { musicId: 1, difficulty: "hard" })!;
            (chart.scoreS, chart.scoreA, chart.scoreB, chart.scoreC) = (400, 300, 200, 100);
            chart.multiLiveScoreMap = new()
            {
                [7] = new() { scoreS = 400, scoreA = 300, scoreB = 200, scoreC = 100, multiLiveDifficultyType = "friday" },
            };
        });
        Assert.Equal(rank, Master.GetLiveClearRank(1, "HARD", score));
        Assert.Equal(rank, Master.GetMultiLiveClearRank(1, 7, "Hard", score));
        Assert.Equal(rank, Master.GetMultiLiveClearRank(1, "friday", "hard", score));
        // The difficulty is matched in any case, but the multi live type is not: "Friday" finds no
        // entry and gives D, even for 400 points.
        Assert.Equal(LiveClearRank.D, Master.GetMultiLiveClearRank(1, "Friday", "hard", score));
    }

    [Fact]
    public void Types_of_resources_are_exact()
    {
        Assert.Equal(ResourceType.paid_star, Master.ConvertPlayerResourceTypeToEnumType("paid_star"));
        Assert.Equal(ResourceType.none, Master.ConvertPlayerResourceTypeToEnumType("Coin"));
        // A plain enum parse would accept the number "3"; here only the exact name counts.
        Assert.Equal(ResourceType.none, Master.ConvertPlayerResourceTypeToEnumType("3"));
    }
}
