/*
 * Tests charts both as text and as notes: ChartFile writes and reads them, and ChartCheck refuses
 * what can't be played. A bar has 192 ticks; in a line such as #00116: the first three digits are
 * the bar and the next two the channel, which tells the lane of a note. One test sends random
 * music through LaneChooser and lets ChartCheck judge the outcome, so the two have to agree on
 * what two hands can do.
 */
using CsCheck;
using Lanelight.Studio.Songs.Charts;
using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Tests.Songs;

public class ChartTests
{
    static readonly Difficulty Expert = Difficulty.All[^1];

    [Fact]
    public void AChartIsWrittenInTheLinesThatTheGameReads()
    {
        var chart = new Chart("Test", new Tempo((0, 120), (4 * 192, 90)), 7)
        {
            Notes =
            [
                new(192, 0, NoteKind.Tap),
                new(192 + 96, 6, NoteKind.Flick) { Mark = NoteMark.Fever },
                new(384, 1, NoteKind.Long) { Way = [new(384 + 144, 1)], EndsInFlick = true, Mark = NoteMark.Skill },
                new(576, 2, NoteKind.Slide) { Way = [new(576 + 48, 3), new(576 + 96, 4)] },
            ],
            Commands = [new(0, "cmd_fever_ready")],
        };

        var text = ChartFile.Write(chart);

        // Maps the codes to sound names: #WAV01 tap.wav gives 01 and tap. A code without a name,
        // such as 00 for an empty step, shows as a dash in Sounds.
        var names = text.Split('\n').Where(line => line.StartsWith("#WAV")).ToDictionary(line => line[4..6], line => line[7..^4]);
        string Sounds(string bar) => string.Join(' ', text.Split('\n').Single(line => line.StartsWith(bar))[7..].Chunk(2)
            .Select(code => names.GetValueOrDefault(new string(code), "-")));
        Assert.Equal("tap", Sounds("#00116:"));
        Assert.Equal("- fever_note_flick", Sounds("#00118:"));
        // The long note starts bar 2 and ends 144 of 192 ticks later, which is the last of four
        // steps.
        Assert.Equal("skill - - flick", Sounds("#00251:"));
        Assert.Equal("slide_a", Sounds("#00312:"));
        Assert.Equal("- slide_a - -", Sounds("#00313:"));
        Assert.Equal("- slide_end_a", Sounds("#00314:"));
        Assert.Equal("cmd_fever_ready", Sounds("#00001:"));
        // The tempo changes at tick 768, the start of bar 4, and 90 is 5A in hexadecimal.
        Assert.Contains("#00403:5A\n#00408:00\n#00501:00\n#00508:00\n", text);

        var again = ChartFile.Read("test", text);
        Assert.Equal(text, ChartFile.Write(again));
        // Tap and flick count once, the long note for its start and end, and the slide for its
        // three points: 1 + 1 + 2 + 3.
        Assert.Equal(7, again.Count);
    }

    [Theory]
    [InlineData("#00016:01", 5, "bar 0")]
    [InlineData("#00116:0101010101010101", 5, "more than 4 quick notes")]
    [InlineData("#00116:01\n#00111:01\n#00112:01", 7, "more notes at once than hands")]
    [InlineData("#00151:01000001\n#00114:00010000\n#00111:00010000", 7, "still taken")]
    [InlineData("#00153:01000001\n#00111:00010000\n#00115:00010000", 6, "no hand can be on lane 1")]
    [InlineData("#09916:01", 5, "the music ends")]
    [InlineData("#00151:01", 5, "has no end")]
    [InlineData("#WAV02 slide_a.wav\n#00116:0202", 6, "the slide has no end")]
    [InlineData("#00116:01\n#00203:0G", 6, "the tempo '0G'")]
    [InlineData("#00116:01\n#PLAYLEVEL 12.5", 6, "no number")]
    [InlineData("#00116:01\n#BPM0A 60,5", 6, "SpecificBPM")]
    [InlineData("#WAV02 cmd_fever_ready.wav\n#00116:01\n#00111:02\n#00112:01", 8, "more notes at once than hands")]
    public void WhatCantBePlayedIsRefusedWithItsLine(string bars, int line, string what)
    {
        var text = $"#TITLE Test\n#BPM 120\n#PLAYLEVEL 7\n#WAV01 tap.wav\n{bars}\n";

        var fault = Assert.Throws<BadAssetException>(() => Check(text, isWhole: false));

        Assert.StartsWith($"test({line}): ", fault.Message);
        Assert.Contains(what, fault.Message);
    }

    [Fact]
    public void AWholeSongNeedsItsSkillNotes()
    {
        var fault = Assert.Throws<BadAssetException>(() => Check("#BPM 120\n#WAV01 tap.wav\n#00116:01\n", isWhole: true));

        Assert.Contains("0 skill notes instead of 6", fault.Message);
    }

    /// <summary>
    /// Four plain bars at 120 beats take 8 seconds. F0 is 240 and 3C is 60, so F03C in bar 3 gives
    /// 6 + 0.5 + 2 = 8.5. The lines with #BPM0A and the bar length 0.75 have to leave the time at
    /// 8.
    /// </summary>
    [Theory]
    [InlineData("#ENDTIME 90.5\n#BGM song\n#cueName song\n#ArrivalSecond 2.0\n#GENRE rock", 8)]
    [InlineData("#BPM0A 60\n#00208:0A00\n#00202:0.75", 8)]
    [InlineData("#00201:01\n#00204:01\n#00217:01", 8)]
    [InlineData("#00211:0100000000\n#00315:00000001000000", 8)]
    [InlineData("#00303:F000", 7)]
    [InlineData("#00303:000000F0", 7.75)]
    [InlineData("#00303:F03C", 8.5)]
    public void TheWholeFormatIsReadAsTheGameReadsIt(string lines, double secondsAtBar4)
    {
        var chart = ChartFile.Read("test", $"#BPM 120\n#WAV01 tap.wav\n#00116:01\n{lines}\n");

        ChartCheck.Check("test", chart, Expert, 60, isWhole: false);
        Assert.Equal(secondsAtBar4, chart.Tempo.SecondsAt(4 * 192), 0.001);
    }

    [Fact]
    public void TwoHandsPlayWhateverMusicTheyGet()
    {
        var move = Gen.Select(Gen.Int[1, 8], Gen.Enum<NoteKind>(), Gen.Double[0, 1], Gen.Bool, Gen.Int[3, 10]);
        Gen.Select(Gen.Int[100, 190], move.Array[1, 120]).Sample((tempo, music) =>
        {
            // Starting at 192 keeps bar 0 empty, as ChartCheck refuses notes there.
            var (tick, moves) = (192, new List<Move>());
            foreach (var (step, kind, pitch, both, length) in music)
            {
                // Twelve ticks are a sixteenth of a bar. Only the step moves the time on, not the
                // length, so later moves can fall within a held note.
                tick += step * 12;
                moves.Add(kind is NoteKind.Long or NoteKind.Slide
                    ? new Move(tick, kind, pitch, false) { Way = [(tick + length * 12, 1 - pitch)] }
                    : new Move(tick, kind, pitch, both));
            }
            var steady = new Tempo((0, tempo));
            var chart = new Chart("Test", steady, 7) { Notes = new LaneChooser(steady).Play(moves, bar => $"{bar % 4}") };

            ChartCheck.Check("test", chart, Expert, 600, isWhole: false);
            // The chooser may leave moves out to keep the music playable, but at least half as
            // many notes as moves must remain.
            Assert.True(chart.Notes.Count >= moves.Count / 2);
        }, iter: 60);
    }

    static void Check(string text, bool isWhole) => ChartCheck.Check("test", ChartFile.Read("test", text), Expert, 60, isWhole);
}
