/*
 * Reads the charts under assets/songs and measures how their notes are spread over hands and time,
 * how long fast runs last and what surrounds a held note. Songs lists the folders with an
 * expert.bms, and each theory runs for all of them, so a new song is tested without a change here
 * but needs easy and normal charts too. Lanes run from 0 to 6 with 3 in the middle. The last test
 * reads no chart and looks at LaneChooser alone.
 */
using Lanelight.Studio.Songs.Charts;
using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Tests.Songs;

/// <summary>What makes the game's own charts good to play, beyond what the build refuses.</summary>
public class SongChartTests
{
    static readonly string Folder = Path.Combine(Repository.Root, "assets/songs");

    public static TheoryData<string> Songs =>
        [.. Directory.GetFiles(Folder, "expert.bms", SearchOption.AllDirectories).Select(file => Directory.GetParent(file)!.Name)];

    [Theory]
    [MemberData(nameof(Songs))]
    public void AnExpertChartHasEveryKindOfNoteAndSharesThemOut(string song)
    {
        var notes = Read($"{song}/expert.bms");

        Assert.Contains(notes, note => note is { Kind: NoteKind.Slide, Group: 'b' });
        Assert.Contains(notes, note => note.EndsInFlick);
        Assert.InRange(notes.Count(IsFlick), 12, 40);
        // Looks at eight bars at a time, so a good average can't hide a lopsided stretch. A lane
        // left of 3 counts -1 and one right of it +1: with 40 notes the sum may be off by 10, with
        // 24 or fewer by 6.
        Assert.All(notes.GroupBy(note => note.Tick / (8 * Clip.Bar)), bars =>
        {
            Assert.InRange(bars.Count(IsFlick), 0, 8);
            Assert.True(Math.Abs(bars.Sum(note => Math.Sign(note.Lane - 3))) <= Math.Max(6, bars.Count() / 4),
                "one hand has most of the work");
        });
    }

    [Theory]
    [MemberData(nameof(Songs))]
    public void AnExpertChartSavesItsFastestBarsForTheLastChorus(string song)
    {
        var chart = ChartFile.Read(song, File.ReadAllText(Path.Combine(Folder, song, "expert.bms")));
        var end = chart.Notes[^1].Tick;
        // The same chart without its last third, so that both densities are measured in the same
        // way.
        var before = chart with { Notes = [.. chart.Notes.Where(note => note.Tick < end * 2 / 3)] };

        // Compared below as if the song's fastest tempo were 150: a density of 9 at 180 beats
        // counts as 7.5.
        var most = chart.Density().Most;

        // in triplets a bar has twelve steps, not sixteen; a song may speed up
        Assert.InRange(most * 150 / chart.Tempo.Changes.Max(change => change.Beats), 6.8, 10);
        Assert.True(before.Density().Most < most);
    }

    [Theory]
    [MemberData(nameof(Songs))]
    public void TheGentlerChartsUseBothHandsAtOnceAndAreDensestNearTheEnd(string song)
    {
        foreach (var notes in new[] { "easy", "normal" }.Select(name => Read($"{song}/{name}.bms")))
        {
            // Adds up what the notes count for in the four bars that open with the given note.
            int InFourBars(ChartNote first) =>
                notes.Where(note => note.Tick - first.Tick is >= 0 and < 4 * Clip.Bar).Sum(note => note.Count);

            Assert.Contains(notes.CountBy(note => note.Tick), moment => moment.Value == 2);
            Assert.All(notes.GroupBy(note => note.Tick / (8 * Clip.Bar)), bars =>
                Assert.True(Math.Abs(bars.Sum(note => Math.Sign(note.Lane - 3))) <= Math.Max(4, bars.Count() / 4),
                    "one hand has most of the work"));
            // The fullest four bars have to begin in the last third. An earlier stretch that is
            // just as full does no harm.
            Assert.Equal(notes.Max(InFourBars), notes.Where(note => note.Tick > notes[^1].Tick * 2 / 3).Max(InFourBars));
        }
    }

    [Theory]
    [MemberData(nameof(Songs))]
    public void BeginnersPlayOnAllLanesAndExpertsCanTakeBreath(string song)
    {
        var easy = Read($"{song}/easy.bms");
        var expert = ChartFile.Read(song, File.ReadAllText(Path.Combine(Folder, song, "expert.bms")));

        Assert.InRange(easy.Count(note => note.Lane == 3), 0, easy.Count * 3 / 10);
        // a tune is more than its first and third beats
        var bars = easy.GroupBy(note => note.Tick / Clip.Bar).ToList();
        Assert.InRange(bars.Count(bar => bar.All(note => note.Tick % (Clip.Bar / 2) == 0)), 0, bars.Count * 2 / 5);
        // and one thing at a time: a hand has let go before the other strikes
        Assert.All(easy.Where(note => note.Way.Count > 0), held =>
            Assert.DoesNotContain(easy, note => note.Tick > held.Tick && note.Tick <= held.End));
        // The start a whole bar before tick 0 makes the first note open a run. Its gap is over 16,
        // so the tempo is never asked about a negative tick.
        var (run, last) = (0, -Clip.Bar);
        foreach (var tick in expert.Notes.Select(note => note.Tick).Distinct())
        {
            // A run goes on while strikes are at most 16 ticks, a triplet's step, and less than
            // 0.2 seconds apart; otherwise it starts again at 1. Notes struck together count once.
            run = tick - last <= 16 && expert.Tempo.Between(last, tick) < 0.2 ? run + 1 : 1;
            Assert.InRange(run, 1, 16);
            last = tick;
        }
        Assert.All(expert.Notes.Where(note => note.Kind == NoteKind.Slide), slide => Assert.DoesNotContain(expert.Notes,
            note => note.Tick > slide.Tick && note.Tick < slide.End && Math.Abs(note.Lane - LaneAt(slide, note.Tick)) < 1.5));
    }

    /// <summary>
    /// Gives the lane of a slide between its stops: from lane 2 at tick 0 to lane 4 at tick 96,
    /// tick 24 gives 2.5. The tick mustn't lie past the last stop, where FindIndex returns -1 and
    /// the indexing throws.
    /// </summary>
    static double LaneAt(ChartNote slide, int tick)
    {
        var next = slide.Way.FindIndex(stop => stop.Tick >= tick);
        var (from, to) = (next == 0 ? new Stop(slide.Tick, slide.Lane) : slide.Way[next - 1], slide.Way[next]);
        return from.Lane + (to.Lane - from.Lane) * (tick - from.Tick) / (double)(to.Tick - from.Tick);
    }

    /// <summary>
    /// The kinds are compared with the whole enum, so a new NoteKind fails here until the
    /// tutorial's chart has one.
    /// </summary>
    [Fact]
    public void TheTutorialsSongHasAllThatIsTaught() =>
        Assert.Equal(Enum.GetValues<NoteKind>(), Read("paper-planets/easy_tutorial.bms").Select(note => note.Kind).Distinct().Order());

    [Fact]
    public void ATuneThatComesAgainBringsItsPatternBackMirroredAndThenAsItWas()
    {
        double[] tune = [0.2, 0.5, 0.9, 0.6, 0.1, 0.4, 0.8, 0.3];
        // Four notes to a bar make the tune of eight two bars long, and it comes three times. It
        // starts at tick 384, in bar 2, so the names 0 and 1 given to the bars come round together
        // with the tune.
        List<Move> moves = [.. Enumerable.Range(0, 24).Select(i => new Move(384 + i * 48, NoteKind.Tap, tune[i % 8], Both: false))];

        var times = new LaneChooser(new Tempo((0, 120))).Play(moves, bar => $"{bar % 2}").Select(note => note.Lane).Chunk(8).ToList();

        // Mirrors around the middle lane: 1 becomes 5, and 3 stays.
        Assert.Equal(times[0].Select(lane => 6 - lane), times[1]);
        Assert.Equal(times[0], times[2]);
    }

    static bool IsFlick(ChartNote note) => note.Kind == NoteKind.Flick || note.EndsInFlick;

    static List<ChartNote> Read(string file) => ChartFile.Read(file, File.ReadAllText(Path.Combine(Folder, file))).Notes;
}
