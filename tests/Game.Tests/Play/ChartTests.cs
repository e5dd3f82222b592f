/*
 * Feeds short chart texts to the reader and checks the notes, times and tempo changes that come
 * out. A line names a three-digit bar, a two-digit channel and, after the colon, cells of two
 * characters that divide the bar evenly. A bar spans 192 positions whatever its length in seconds.
 * Read gives batches, one for a moment, and Notes flattens them; PlayableChart.Read goes a step
 * further, to moments, tempo changes and commands. The factory behind the batches is a single
 * shared instance, so its header values are those of the latest read.
 */
using Lanelight.Frame;
using Lanelight.Play;

namespace Lanelight.Game.Tests.Play;

public sealed class ChartTests : PlayTest
{
    /// <summary>
    /// Keeps the order of the batches and, within a batch, the reading order, which the tests below
    /// rely on when they index notes.
    /// </summary>
    static NoteInformation[] Notes(List<NoteBatchInformation> batches) => [.. batches.SelectMany(batch => batch.informationList_)];

    /// <summary>
    /// Positions count from bar 0, seconds from the first bar in use. At the starting tempo a bar
    /// lasts 2 seconds, so the fourth of four cells in bar 1 is at 1.5 seconds and 192 + 144 = 336.
    /// Channel 02 stretches the seconds of its bar but not its positions: a quarter of a 0.75 bar
    /// is 0.375 seconds, still at 240. An odd last character is dropped, so seven characters make
    /// three cells, and the third starts at 192 + 128 = 320.
    /// </summary>
    [Theory]
    [InlineData("#00111:01000000", 0, 192)]
    [InlineData("#00111:00000001", 1.5, 336)]
    [InlineData("#00011:01", 0, 0)]
    [InlineData("#00011:01\n#00211:01", 4, 384)]
    [InlineData("#00111:01\n#00311:01", 4, 576)]
    [InlineData("#00102:0.75\n#00111:00010000", 0.375, 240)]
    [InlineData("#00111:0001\n#00102:2\n#00118:0001", 2, 288)]
    [InlineData("#00111:0000010", 4 / 3.0, 320)]
    public void A_note_stands_where_its_cell_says(string lines, float seconds, int position)
    {
        var last = Read(lines).MaxBy(batch => batch.noteEndTime_)!;

        Assert.Equal(seconds, last.noteEndTime_, 0.0001f);
        Assert.Equal(position, last.absolutePos);
        // A note sets out 3.5 seconds before it is due, wherever it stands.
        Assert.Equal(3.5f, last.noteEndTime_ - last.noteStartTime_, 0.0001f);
    }

    [Fact]
    public void Notes_of_one_moment_come_together_in_reading_order()
    {
        // The 02 in the second half of channel 16 makes a later batch of its own, which the range
        // cuts off; the three notes at the bar's start must share the one that is left.
        var batch = Assert.Single(Read("#00113:01", "#00116:0102", "#00118:01")[..^1]);

        Assert.Equal([3, 0, 6], batch.informationList_.Select(note => (int)note.buttonType_));
    }

    /// <summary>
    /// The first read ends its lines with a carriage return, which mustn't get into the values. The
    /// second has no end time and must give 0, not the 90.5 left over from the first.
    /// </summary>
    [Fact]
    public void Header_values_belong_to_the_chart_that_was_read_last()
    {
        var factory = NoteBatchInformationListFactory.Instance_;

        Read("#cueName own\r", "#ADDING_REDSOURCE TRUE\r", "#ENDTIME 90.5");
        Assert.Equal(($"{FileUtility.GetPersistentDataPath()}/snd/own", 90.5f), (factory.GetCueName(), factory.GetEndTime()));

        Read("#cueName song", "#ADDING_REDSOURCE 0");
        Assert.Equal(("song", 0f), (factory.GetCueName(), factory.GetEndTime()));
    }

    [Fact]
    public void The_first_of_two_notes_in_one_place_stays()
    {
        var note = Assert.Single(Notes(Read("#00111:02", "#00111:01")));

        Assert.Equal(GameNoteType.Flick, note.GameNoteType);
    }

    [Theory]
    [InlineData("01", 11, FrontNoteType.Normal, GameNoteType.Normal, GameNoteAdditionalType.None)]
    [InlineData("02", 18, FrontNoteType.Flick, GameNoteType.Flick, GameNoteAdditionalType.None)]
    [InlineData("03", 16, FrontNoteType.SlideA, GameNoteType.SlideA, GameNoteAdditionalType.None)]
    [InlineData("05", 16, FrontNoteType.SlideB, GameNoteType.SlideB, GameNoteAdditionalType.None)]
    [InlineData("08", 13, FrontNoteType.Normal, GameNoteType.Normal, GameNoteAdditionalType.Skill)]
    [InlineData("09", 13, FrontNoteType.Flick, GameNoteType.Flick, GameNoteAdditionalType.Fever)]
    [InlineData("01", 51, FrontNoteType.Long, GameNoteType.Long, GameNoteAdditionalType.None)]
    public void The_name_of_a_sound_makes_the_kind(
        string code, int channel, FrontNoteType front, GameNoteType game, GameNoteAdditionalType additional)
    {
        var note = Assert.Single(Notes(Read($"#001{channel}:{code}")));

        Assert.Equal((front, game, additional), (note.FireNoteType, note.GameNoteType, note.GameNoteAdditionalType));
    }

    /// <summary>
    /// Cells 01 and 09 of bar 1 pair up, so the end at 192 + 96 = 288 is no note of its own but
    /// lives in fields of the head. The third note finds no partner and keeps AfterNoteType.None.
    /// </summary>
    [Fact]
    public void Long_notes_pair_in_reading_order_and_the_end_lives_on_in_the_head()
    {
        var notes = Notes(Read("#00152:0109", "#00252:01"));

        Assert.Equal(2, notes.Length);
        Assert.Equal((AfterNoteType.Flick, 288, GameNoteAdditionalType.Fever),
            (notes[0].AfterNoteType, notes[0].AfterNoteAbsolutePos, notes[0].GameNoteAdditionalTypeLongNoteEnd));
        Assert.Equal(AfterNoteType.None, notes[1].AfterNoteType);
    }

    /// <summary>
    /// Two slides, from 192 and from 384. Their later pieces hang in the head's slideNoteList, and
    /// a piece points to the next one: the head at 192 to 240, that one to 288. Code 07 closes the
    /// second slide as a flick.
    /// </summary>
    [Fact]
    public void A_slide_chains_up_to_its_end_also_when_that_is_a_flick()
    {
        var notes = Notes(Read("#00111:03000000", "#00112:00030000", "#00113:00000400", "#00211:03", "#00213:0007"));

        Assert.Equal([192, 384], notes.Select(note => note.AbsolutePos));
        Assert.Equal([240, 288], notes[0].slideNoteList.Select(note => note.AbsolutePos));
        Assert.Equal((240, 288), (notes[0].AfterNoteAbsolutePos, notes[0].slideNoteList[0].AfterNoteAbsolutePos));
        Assert.Equal(GameNoteType.SlideEndFlickA, notes[1].slideNoteList[^1].GameNoteType);
    }

    [Fact]
    public void A_change_of_tempo_travels_as_a_note_without_a_lane()
    {
        var change = Notes(Read("#00103:00B4", "#00111:0001", "#00211:01")).Single(note => note.IsTempoChange);

        Assert.Equal(("B4", 1, 2, ButtonType.None), (change.SoundValue, change.Numerator, change.Denominator, change.buttonType_));
    }

    /// <summary>
    /// The change stands at 576 + 144 = 720 with hexadecimal B4, which is 180. It goes into
    /// TempoChanges and must neither become a moment nor drag the note at 576 along.
    /// </summary>
    [Fact]
    public void A_tempo_change_late_in_a_bar_leaves_the_bars_first_note_in_its_place()
    {
        var chart = PlayableChart.Read(Chart("#00111:01", "#00303:000000B4", "#00313:01"), default);

        Assert.Equal([192, 576], chart.Moments.Select(moment => moment.absolutePos));
        Assert.Equal([(720, 180)], chart.TempoChanges);
    }

    /// <summary>
    /// The tempo rises in mid bar, at 288, where a tap and the end of a hold stand too. The hold
    /// sits in cells 3 and 4 of eight, so it runs from 192 + 72 = 264 to 288.
    /// </summary>
    [Fact]
    public void A_tempo_rise_inside_a_bar_neither_drops_nor_reorders_notes()
    {
        var notes = Notes(Read("#00103:00F0", "#00111:01010101", "#00152:0000000101000000"));

        Assert.Equal([192, 240, 288, 336], notes.Where(note => note.GameNoteType == GameNoteType.Normal).Select(note => note.AbsolutePos));
        var hold = notes.Single(note => note.GameNoteType == GameNoteType.Long);
        Assert.Equal((264, 288), (hold.AbsolutePos, hold.AfterNoteAbsolutePos));
    }

    [Fact]
    public void A_command_at_a_tempo_change_is_kept() =>
        Assert.Single(PlayableChart.Read(Chart("#WAV0Acmd_fever_ready.wav", "#00103:B4", "#00101:0A"), default).Commands);

    /// <summary>
    /// A tempo from channel 08 holds for its own cell alone. The first third of the bar runs at 60
    /// and takes 4/3 seconds; the other two run at the starting tempo and take 2/3 each, so bar 2
    /// begins at 8/3.
    /// </summary>
    [Fact]
    public void Cells_with_tempos_of_their_own_last_as_long_as_those_make_them()
    {
        var batches = Read("#BPM0A 60", "#00108:0A0000", "#00111:000100", "#00211:01");

        Assert.Equal([4 / 3f, 8 / 3f], batches.Select(batch => batch.noteEndTime_), (a, b) => Math.Abs(a - b) < 0.0001f);
    }

    /// <summary>
    /// A damaged line may still leave a tempo batch behind, which has no lane and is filtered out
    /// below. The times must stay finite because a tempo of 0 would otherwise divide its way to
    /// infinity.
    /// </summary>
    [Theory]
    [InlineData("#BPM 0")]
    [InlineData("#BPM fast")]
    [InlineData("#BPM0A 0\n#00108:0A")]
    [InlineData("#00103:0G")]
    [InlineData("#WAV")]
    [InlineData("#00A11:01\n#001:01\n#00111\n#:")]
    [InlineData("#BPM")]
    [InlineData("#ENDTIME soon")]
    public void A_damaged_line_leaves_the_rest_of_the_chart_readable(string line)
    {
        var batches = Read(line, "#00111:0101");

        Assert.Equal([192, 288],
            batches.Where(batch => batch.informationList_[0].buttonType_ != ButtonType.None).Select(batch => batch.absolutePos));
        Assert.All(batches, batch => Assert.True(float.IsFinite(batch.noteEndTime_)));
    }

    [Fact]
    public void An_empty_text_holds_nothing() =>
        Assert.Empty(NoteBatchInformationListFactory.Instance_.CreateNoteBatchInformationList(""));
}
