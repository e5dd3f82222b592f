using Lanelight.Studio.Songs.Charts;
using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Tests.Songs;

public sealed class ScoreTests : IDisposable
{
    /// <summary>
    /// Bar 1 has the chord C, and bar 2 shares itself out between G/B and F. The empty last line
    /// leaves a line break at the end, without which appended text would run on from the chords.
    /// </summary>
    const string Head = """
        tempo 120
        key C major
        part lead piano
        part drums kit
        chords home
          C | G/B F

        """;

    readonly string folder = Directory.CreateTempSubdirectory("songs").FullName;

    /// <summary>
    /// Parts in a score refer to these names. The piano's range matters to the tests: C2 is key 36,
    /// below Low, and has to be refused.
    /// </summary>
    readonly Dictionary<string, Instrument> instruments = new()
    {
        ["piano"] = new Instrument("piano") { Low = 48, High = 84, Voices = 3, Layers = { new Layer(0, 0) } },
        ["singer"] = new Instrument("singer") { Layers = { new Layer(0, 0) { Sings = true } } },
        ["kit"] = new Instrument("kit") { Layers = { new Layer(128, 0) } },
    };

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Signs share a bar evenly: four get 48 ticks each, and brackets split one share, so [E5 G5]
    /// gives 24 to each note. A null expectation means that the score must be refused.
    /// </summary>
    [Theory]
    [InlineData("C5 - E5 G", "0+96:72 96+48:76 144+48:79")]                 // the octave stays
    [InlineData("C5 . . [E5 G5]", "0+48:72 144+24:76 168+24:79")]
    [InlineData("C5 D5 E5", "0+64:72 64+64:74 128+64:76")]
    [InlineData("C5 | - . E5 -", "0+240:72 288+96:76")]                     // held over the bar line
    [InlineData("1 5 8 <", "0+48:48 48+48:55 96+48:60 144+48:58")]          // leads into the next bar's B
    [InlineData("rest", null)]
    public void ALineSharesOutItsBars(string line, string? expected)
    {
        // The section has two bars. A line of one bar needs a rest after it to fill them, while a
        // line with a bar line fills them alone and is used whole.
        var rest = line.Contains('|') ? "" : " rest";
        var text = $"{Head}line tune\n  {line}\nsection A 2 force 100\n  chords home\n  lead tune[1]{rest}\n";
        if (line.Contains('|'))
            text = text.Replace("tune[1]", "tune");
        if (expected is null)
        {
            Assert.Throws<BadAssetException>(() => Read(text));
            return;
        }

        var notes = Read(text).Find("lead")!.Notes;

        Assert.Equal(expected, string.Join(' ', notes.Select(note => $"{note.Start}+{note.Length}:{note.Key}")));
    }

    [Fact]
    public void SwingMakesEighthsUnevenAndLeavesTriplets()
    {
        var score = Read(Head + """
            swing
            line tune
              C5 C C C C C C C | C5 C C C C C C C C C C C
            section A 2 force 100
              chords home
              lead tune
            """);

        var starts = score.Find("lead")!.Notes.Select(note => note.Start).ToList();

        // Two eighths last 48 ticks together, and the second falls at 32, two thirds of the way,
        // instead of 24. Twelve notes in a bar are 16 ticks apart and stay so, from 12 * 16 = 192
        // on.
        Assert.Equal([0, 32, 48, 80, 96, 128, 144, 176], starts[..8]);
        Assert.Equal(Enumerable.Range(12, 12).Select(i => i * 16), starts[8..]);
    }

    /// <summary>
    /// The bar is G/B up to tick 96 and F from there. A chord held from 0 is struck again as F at
    /// 96, but one that starts at 72 and is held over the change is F from its start.
    /// </summary>
    [Theory]
    [InlineData("x", "0:G 96:F")]
    [InlineData(". . . x - . . .", "72:F")]
    [InlineData(". . x' . . . . .", "48:G")]
    public void AChordChangesWithTheHarmonyWhileItIsHeld(string line, string expected)
    {
        var score = Read($"{Head}line tune\n  {line}\nsection A 1 force 100\n  chords home[2]\n  lead tune\n");

        // Pitch class 5 is the note F, which the chord of F has and that of G hasn't, so it tells
        // the two apart.
        var chords = score.Find("lead")!.Notes.GroupBy(note => note.Start)
            .Select(chord => $"{chord.Key}:{(chord.Any(note => note.Key % 12 == 5) ? "F" : "G")}");

        Assert.Equal(expected, string.Join(' ', chords));
    }

    [Fact]
    public void SectionsCanBeHigherAndPartsCanSingAThirdBelow()
    {
        var score = Read(Head + """
            line tune
              E5
            section A 1 force 100
              chords home[1]
              lead tune
            section B 1 force 100 up 2
              chords home[1]
              lead tune below
            """);

        // E5 is 76. Section B lifts it by 2 to 78, and a third below that in D major is D5, 74.
        Assert.Equal([76, 74], score.Find("lead")!.Notes.Select(note => note.Key));
        Assert.Equal(2, score.ChordAt(192).Root);
    }

    [Theory]
    [InlineData("line tune\n  C5 H5", 8, "'H5'")]
    [InlineData("line tune\n  C5 D5 E5 F5 G5", 8, "5 signs")]
    [InlineData("beat rock\n  kick x...\n  gong x...", 9, "'gong'")]
    [InlineData("beat rock\n  kick x... x... x... x...\n  clap .... x...", 9, "8 steps beside bars of 16")]
    [InlineData("secton A 8 force 80", 7, "'secton'")]
    [InlineData("section A 8 force 80\n  lead tune", 7, "no chords")]
    [InlineData("section A 2 force 80\n  chords home\n  lead tune", 9, "'tune'")]
    [InlineData("line tune\n  C2\nsection A 1 force 80\n  chords home[1]\n  lead tune", 11, "C2 in bar 1")]
    [InlineData("chords away\n  C | Hm", 8, "'Hm'")]
    [InlineData("part voice singer\nsinger 8 la", 7, "a line 'singer' above")]
    public void MistakesNameTheirLine(string text, int line, string what)
    {
        var fault = Assert.Throws<BadAssetException>(() => Read(Head + text));

        Assert.Contains($"({line}): ", fault.Message);
        Assert.Contains(what, fault.Message);
    }

    [Fact]
    public void AWrittenBarStandsInItsChartAndTheComposerFillsTheRest()
    {
        // The digits 1 to 7 are lanes 0 to 6; + strikes two at once, ! is a flick and ~ leads a
        // slide on to the next digit. After rest*4 the two bars of waves are bars 4 and 5, counted
        // from 0, and the rests leave their bars to the composer.
        const string Song = Head + """
            title Test
            line tune
              C5 - E5 - G5 - E5 -
            line waves
              1+7 . 2+6 . 3+5 . 4! . | 3~ - 5~ - 2 . 1 .
            section A 8 force 100
              chords home
              lead tune
              play lead
              expert rest*4 waves rest
            """;

        List<ChartNote> Compose(string text, string difficulty) =>
            new ChartComposer(Read(text), Difficulty.All.First(all => all.Name == difficulty)).Compose("Test").Notes;
        // Shows bars 4 and 5 only, with ticks counted from the start of their bar. A slide is its
        // first lane and then each stop, so 3~ 5~ 2 reads Slide2>4>1.
        static string Show(IEnumerable<ChartNote> notes) => string.Join(' ', notes.Where(note => note.Tick / 192 is 4 or 5)
            .Select(note => $"{note.Tick % 192}:{note.Kind}{note.Lane}{string.Concat(note.Way.Select(stop => $">{stop.Lane}"))}"));

        var expert = Compose(Song, "expert");

        Assert.Equal("0:Tap0 0:Tap6 48:Tap1 48:Tap5 96:Tap2 96:Tap4 144:Flick3 0:Slide2>4>1 144:Tap0", Show(expert));
        Assert.Contains(expert, note => note.Tick < 4 * 192);
        Assert.Contains(expert, note => note.Tick >= 6 * 192);
        // The bars are written for expert alone, so the hard chart must have something else there.
        Assert.NotEqual(Show(expert), Show(Compose(Song, "hard")));
        // Four notes in one share of 24 ticks come 6 ticks apart, about 0.06 seconds at 120 beats.
        var fault = Assert.Throws<BadAssetException>(() => Compose(Song.Replace("4! .", "[1 7 1 7] ."), "expert"));
        Assert.Contains("in time", fault.Message);
    }

    Score Read(string text)
    {
        var file = Path.Combine(folder, "score.txt");
        File.WriteAllText(file, text);
        return ScoreReader.Read(file, instruments);
    }
}
