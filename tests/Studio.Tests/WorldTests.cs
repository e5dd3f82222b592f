/*
 * Checks the demo world that DemoWorld builds from the CSV tables and a list of songs. One group
 * of tests reads the repository's own tables and examines the master data and both players.
 * Another copies them to a temporary folder with CopyTables, spoils one thing and looks for the
 * fault that Read must then report. The last two tests give Table small files of their own, to pin
 * down quoting and line numbers.
 */
using Lanelight.Protocol;
using Lanelight.Studio.World;

namespace Lanelight.Studio.Tests;

public sealed class WorldTests : IDisposable
{
    static readonly string Tables = Path.Combine(Repository.Root, "assets/world");

    /// <summary>
    /// One song with two charts, so that the tests of charts can compare an easy one with a hard
    /// one of the same song. No other music gets into the master data.
    /// </summary>
    static readonly Song[] Songs =
    [
        new(7, "salt-and-citrus", "Salt & Citrus", "Solvinette", "Marisol Quint", "Pip Harrow",
            [new("easy", 7, 150), new("expert", 24, 700)]),
    ];

    readonly string folder = Directory.CreateTempSubdirectory("world").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void TheWorldHasEveryTableAndItsPlayersCanPlay()
    {
        var (master, newcomer, regular) = DemoWorld.Read(Tables, Songs);

        // Reflection covers each public property, so a table that is added to the protocol and not
        // filled fails here without a change to this test.
        Assert.All(master.GetType().GetProperties(), table => Assert.NotNull(table.GetValue(master)));
        Assert.All([newcomer, regular], user =>
        {
            Assert.All(user.GetType().GetProperties(), table => Assert.NotNull(table.GetValue(user)));
            var deck = user.userDeckMap!.Get(user.user!.userGamedata!.mainDeck)!;
            Assert.All(DeckRules.CardsOf(deck), card => Assert.True(user.userSituationMap!.IsExist(card)));
        });
        var trained = regular.userSituationMap!.entries!.Values.Where(card => card.trainingStatus == "done");
        // The keys are compared in order as well, so both maps must list the trained cards alike.
        Assert.Equal(trained.Select(card => card.situationId), regular.userAppendParameterMap!.entries!.Keys);
    }

    /// <summary>
    /// The keys must run from 1 without a gap to the highest level, training included: a limit of
    /// 20 with 10 more from training asks for 1 to 30. A card without training adds 0. The table of
    /// experience must know the same levels.
    /// </summary>
    [Fact]
    public void ACardHasParametersForEveryLevelThatItCanReach()
    {
        var master = DemoWorld.Read(Tables, Songs).Master;

        Assert.All(master.masterCharacterSituationMap!.entries!.Values, card =>
        {
            var levels = card.levelLimit + (card.training?.trainingLevelLimit ?? 0);
            Assert.Equal(Enumerable.Range(1, (int)levels).Select(level => (uint)level), card.parameterMap!.Keys);
            Assert.All(Enumerable.Range(1, (int)levels), level => Assert.True(master.masterSituationExpTableMap!.IsExist((uint)level)));
        });
    }

    /// <summary>
    /// A room's lowest rank must ask for more than the chart's own, which is for one player. Weekly
    /// rooms are matched by their difficulty type, and exactly one set of scores may have it.
    /// </summary>
    [Fact]
    public void EveryChartHasScoresForEveryRoom()
    {
        var master = DemoWorld.Read(Tables, Songs).Master;

        Assert.Equal(4u, Assert.Single(master.masterMusicList!.entries!).bandId);
        Assert.All(master.masterMusicDifficultyList!.entries!, chart =>
        {
            Assert.True(chart.scoreS > chart.scoreC && chart.scoreC > 0);
            Assert.All(master.masterMultiLiveDifficultyMap!.entries!.Keys,
                room => Assert.True(chart.multiLiveScoreMap![room].scoreC > chart.scoreC));
            Assert.All(master.masterWeeklyMultiLiveDifficultyMap!.entries!.Values,
                room => Assert.Single(chart.multiLiveScoreMap!.Values,
                    scores => scores.multiLiveDifficultyType == room.multiLiveDifficultyType));
        });
    }

    /// <summary>
    /// Members of one room may choose different charts, so the four limits have to agree between
    /// the easy and the expert chart, room by room.
    /// </summary>
    [Fact]
    public void MembersWhoPlayDifferentChartsShareTheRanksOfTheirRoom()
    {
        var charts = DemoWorld.Read(Tables, Songs).Master.masterMusicDifficultyList!.entries!;

        Assert.Equal(2, charts.Count());
        Assert.All(charts[0].multiLiveScoreMap!, room =>
        {
            var other = charts[1].multiLiveScoreMap![room.Key];
            Assert.Equal((room.Value.scoreS, room.Value.scoreA, room.Value.scoreB, room.Value.scoreC),
                (other.scoreS, other.scoreA, other.scoreB, other.scoreC));
        });
    }

    /// <summary>
    /// Each case replaces a piece of a real row by a wrong one. In gachas.csv, for example, 85,
    /// 11.5 and 3.5 make 100, and with 4.5 they make 101, which is refused.
    /// </summary>
    [Theory]
    [InlineData("items.csv", "always a little warm.", "always, a little warm.", "comma")]
    [InlineData("degrees.csv", "5,5,degree005", "4,5,degree005", "twice")]
    [InlineData("items.csv", "12,Ember Fork,12", "12,Ember Fork,twelve", "'twelve'")]
    [InlineData("action_sets.csv", "2,3,2,", "2,3,99,", "characters.csv has no '99'")]
    [InlineData("newcomer.csv", "situation,162,1", "situation,169,1", "cards.csv has no '169'")]
    [InlineData("newcomer.csv", "coin,,30000", "gold,,30000", "'gold'")]
    [InlineData("gachas.csv", "85 11.5 3.5,224", "85 11.5 4.5,224", "100")]
    [InlineData("main_stories.csv", "5,5,Chapter 5", "5,6,Chapter 5", "seq should be 5")]
    [InlineData("events.csv", "day 28,day 28 06:00", "day 28,day 26 18:00", "in this order")]
    [InlineData("events.csv", "day 28,day 28 06:00", "day 28,soon", "'soon'")]
    [InlineData("event_rewards.csv", "1,6000,", "1,2000,", "points must not fall")]
    [InlineData("menu_lines.csv", "serious,idle01,Read it slowly", "solemn,idle01,Read it slowly", "'solemn'")]
    [InlineData("upgrades.csv", "3,memorial,30", "3,memorial,51", "end at level 50")]
    [InlineData("main_stories.csv", "main011,30,", "main011,101,", "end at 100")]
    [InlineData("band_stories.csv", "band106,15,", "band106,31,", "end at 30")]
    [InlineData("areas.csv", "5,main_story_5", "5,main_story_13", "no chapter 13")]
    [InlineData("songs.csv", "3,4,Normal,31,5", "3,4,Normal,,", "nothing gives music 3")]
    [InlineData("seal_offers.csv", "none,,day 0,day 7", "none,,day 7,day 7", "closes before it opens")]
    [InlineData("event_rewards.csv", "1,,11,20", "1,,20,11", "no rank lies")]
    [InlineData("event_config.csv", "points_per_badge,20", "points_per_badge,0", "above 0")]
    public void MistakesAreReportedWithFileAndLine(string file, string right, string wrong, string fault)
    {
        CopyTables();
        var path = Path.Combine(folder, file);
        var text = File.ReadAllText(path);
        // Without this check a table that has since been edited would leave the case with nothing
        // to replace, and the failure further down would be hard to understand.
        Assert.Contains(right, text);
        File.WriteAllText(path, text.Replace(right, wrong));
        // The expected line is the first that contains the wrong text, so that text must not occur
        // higher up in the table.
        var line = File.ReadLines(path).TakeWhile(row => !row.Contains(wrong)).Count() + 1;

        var faults = Assert.Throws<BadAssetsException>(() => DemoWorld.Read(folder, Songs)).Faults;

        // Further faults are allowed, since one wrong row may upset others that refer to it.
        Assert.Contains(faults, text => text.StartsWith($"{path}({line}): error") && text.Contains(fault));
    }

    [Theory]
    [InlineData("item,22,", "upgrades.csv")]
    [InlineData("item,61,", "area_items.csv")]
    [InlineData("gacha_ticket,3,", "payments.csv")]
    [InlineData("situation,31,", "cards.csv")]
    public void ACostThatNothingGivesIsRefused(string source, string costs)
    {
        CopyTables();
        // Takes away whatever gives the thing, in all tables but the regular player's. Rows that
        // start with "regular" stay too, and the fault must come all the same. The comma at the
        // end of a source keeps "item,22," from matching item 220.
        foreach (var table in Directory.GetFiles(folder).Where(file => !file.EndsWith("regular.csv")))
            File.WriteAllLines(table, File.ReadAllLines(table).Where(line => !line.Contains(source) || line.StartsWith("regular")));

        var faults = Assert.Throws<BadAssetsException>(() => DemoWorld.Read(folder, Songs)).Faults;

        Assert.Contains(faults, text => text.Contains(costs) && text.Contains($"nothing gives {source.Replace(',', ' ').Trim()}"));
    }

    /// <summary>
    /// The rows are gone, so there is no line to point to, and just the wording of the fault is
    /// compared.
    /// </summary>
    [Theory]
    [InlineData("event_stories.csv", "3,", "no chapter")]
    [InlineData("event_config.csv", "score_per_point,", "is score_per_point")]
    public void WhatTheServerCannotDoWithoutIsMissed(string file, string lines, string fault)
    {
        CopyTables();
        var path = Path.Combine(folder, file);
        File.WriteAllLines(path, File.ReadAllLines(path).Where(line => !line.StartsWith(lines)));

        Assert.Contains(Assert.Throws<BadAssetsException>(() => DemoWorld.Read(folder, Songs)).Faults, text => text.Contains(fault));
    }

    [Theory]
    [InlineData("# 28\" wide\nid,text\n1,a\n", 1)]
    [InlineData("id,text\n# 28\" wide\n1,a\n2,b", 2)]
    [InlineData("id,text\n1,a\n2,\"b\n3,c\n4,\"d\"\n", 3)]
    public void AQuotationMarkThatSwallowsLinesIsAFaultOfItsOwnLine(string text, int line)
    {
        var file = Path.Combine(folder, "lines.csv");
        File.WriteAllText(file, text);

        Assert.StartsWith($"{file}({line}): error", Assert.Throws<BadAssetException>(() => new Table(file)).Message);
    }

    [Fact]
    public void ATableMayComeFromASpreadsheet()
    {
        var file = Path.Combine(folder, "lines.csv");
        File.WriteAllText(file, "\uFEFFid,text\r\n# Remarks, too\r\n1,\"Well, \"\"maybe\"\"\"\r\n,\r\n2,No\r\n");

        Assert.Equal([(3, "1", "Well, \"maybe\""), (5, "2", "No")],
            new Table(file).Entries.Select(row => (row.Line, row["id"], row["text"])));
    }

    /// <summary>
    /// Needs an empty folder, since File.Copy refuses to overwrite: call it once in a test, before
    /// changing a table.
    /// </summary>
    void CopyTables()
    {
        foreach (var table in Directory.EnumerateFiles(Tables))
            File.Copy(table, Path.Combine(folder, Path.GetFileName(table)));
    }
}
