using System.Text;
using Lanelight.Protocol.Charts;
using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Songs.Charts;

/// <summary>
/// The text of a chart: header lines, then one line for each bar and channel. `#01213:0A00` puts the sound 0A on
/// the first half of bar 12, channel 13; the sound's name says what kind of note it is.
/// </summary>
public static class ChartFile
{
    const int LongKind = 40;

    /// <summary>Sorts tempo changes before all else in their bar.</summary>
    const int TempoChannel = 0;

    static readonly int[] Channels = [16, 11, 12, 13, 14, 15, 18];

    public static string Write(Chart chart)
    {
        var cells = new SortedDictionary<(int Bar, int Channel), SortedDictionary<int, string>>();
        var codes = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (var command in chart.Commands)
            Put(command.Tick, command.Channel, command.Name);
        foreach (var note in chart.Notes)
            PutNote(note);

        var text = new StringBuilder($"#TITLE {chart.Title}\n#BPM {chart.Tempo.Beats}\n#PLAYLEVEL {chart.Level}\n");
        foreach (var (name, code) in codes)
            text.Append($"#WAV{code} {name}.wav\n");
        // the game counts from the first bar that is there
        cells.TryAdd((0, 1), new() { [0] = "00" });
        foreach (var change in chart.Tempo.Changes.Skip(1))
            foreach (var bar in (int[])[change.Tick / Clip.Bar, change.Tick / Clip.Bar + 1])
                cells.TryAdd((bar, TempoChannel), []);
        foreach (var ((bar, channel), row) in cells)
        {
            if (channel == TempoChannel)
            {
                text.Append(TempoLines(chart.Tempo, bar));
                continue;
            }
            var step = row.Keys.Aggregate(Clip.Bar, Gcd);
            var line = Enumerable.Range(0, Clip.Bar / step).Select(i => row.GetValueOrDefault(i * step, "00"));
            text.Append($"#{bar:000}{channel:00}:{string.Concat(line)}\n");
        }
        return text.ToString();

        void Put(int tick, int channel, string name)
        {
            if (!codes.TryGetValue(name, out var code))
                codes[name] = code = $"{codes.Count + 1:X2}";
            if (!cells.TryGetValue((tick / Clip.Bar, channel), out var row))
                cells[(tick / Clip.Bar, channel)] = row = [];
            row[tick % Clip.Bar] = code;
        }

        void PutNote(ChartNote note)
        {
            var mark = note.Mark switch { NoteMark.Fever => "fever_note", NoteMark.Skill => "skill", _ => "" };
            var channel = Channels[note.Lane];
            switch (note.Kind)
            {
                case NoteKind.Tap:
                    Put(note.Tick, channel, mark == "" ? "tap" : mark);
                    break;
                case NoteKind.Flick:
                    Put(note.Tick, channel, note.Mark == NoteMark.Fever ? "fever_note_flick" : "flick");
                    break;
                case NoteKind.Long:
                    Put(note.Tick, channel + LongKind, mark == "" ? "long" : mark);
                    Put(note.End, channel + LongKind, note.EndsInFlick ? "flick" : "long");
                    break;
                default:
                    Put(note.Tick, channel, (mark == "" ? "" : mark + "_") + "slide_" + note.Group);
                    foreach (var stop in note.Way)
                        Put(stop.Tick, Channels[stop.Lane], stop == note.Way[^1]
                            ? (note.EndsInFlick ? "slide_end_flick_" : "slide_end_") + note.Group
                            : "slide_" + note.Group);
                    break;
            }
        }
    }

    /// <summary>
    /// The game takes a new tempo over one bar late: channel 8 gives that bar and the next their true lengths, and
    /// an empty line in the next bar lets the old tempo go before anything is timed with it.
    /// </summary>
    static string TempoLines(Tempo tempo, int bar) =>
        tempo.Changes.Any(change => change.Tick == bar * Clip.Bar && bar > 0)
            ? $"#{bar:000}03:{tempo.At(bar * Clip.Bar):X2}\n#{bar:000}08:00\n"
            : $"#{bar:000}01:00\n#{bar:000}08:00\n";

    static int Gcd(int a, int b) => b == 0 ? a : Gcd(b, a % b);

    /// <summary>Reads a chart with the game's own reader; what that would log or leave out is refused with its line.</summary>
    public static Chart Read(string file, string text)
    {
        var read = ChartNotes.Read(text);
        if (read.Faults is [var fault, ..])
            throw new BadAssetException(file, fault.Line, fault.Text);

        // Whatever stands in a lane is a note to the game, also under a command's name.
        var byIsPlayed = read.Notes.ToLookup(note => note.buttonType_.IsLane());
        var changes = read.Notes.Where(note => note.IsTempoChange).Select(note => (note.AbsolutePos, note.NewTempo));
        return new Chart(read.Title, new Tempo([(0, read.StartBpm), .. changes]), Math.Max(0, read.Level))
        {
            Notes = [.. byIsPlayed[true].Select(note => NoteOf(file, note)).OrderBy(note => (note.Tick, note.Lane))],
            Commands = [.. byIsPlayed[false].SelectMany(CommandsOf)],
        };
    }

    static IEnumerable<Command> CommandsOf(NoteInformation note) => note.SoundValueList.Prepend(note.SoundValue).Distinct()
        .Where(name => name.StartsWith("cmd_", StringComparison.Ordinal)).Select(name => new Command(note.AbsolutePos, name, note.CCNum));

    static ChartNote NoteOf(string file, NoteInformation note)
    {
        if (FaultOf(note) is { } fault)
            throw new BadAssetException(file, note.Line, $"bar {note.BarIndex}: {fault}");

        var (lane, type) = ((int)note.buttonType_, note.GameNoteType);
        var kind = note.isSlideNoteHead ? NoteKind.Slide : type.IsLong() ? NoteKind.Long
            : type == GameNoteType.Flick ? NoteKind.Flick : NoteKind.Tap;
        return new ChartNote(note.AbsolutePos, lane, kind)
        {
            Way = kind == NoteKind.Long
                ? [new Stop(note.AfterNoteAbsolutePos, lane)]
                : [.. note.slideNoteList.Select(piece => new Stop(piece.AbsolutePos, (int)piece.buttonType_))],
            EndsInFlick =
                note.slideNoteList is [.., var end] ? end.GameNoteType.IsSlideFlickEnd() : note.AfterNoteType == AfterNoteType.Flick,
            Mark = note.GameNoteAdditionalType switch
            {
                GameNoteAdditionalType.Fever => NoteMark.Fever,
                GameNoteAdditionalType.Skill => NoteMark.Skill,
                _ => NoteMark.None,
            },
            Group = type.IsSlideB() ? 'b' : 'a',
            Line = note.Line,
        };
    }

    static string? FaultOf(NoteInformation note) => note switch
    {
        { FireNoteType: FrontNoteType.None } => "a note ends that never began",
        { GameNoteType: GameNoteType.Long, AfterNoteType: AfterNoteType.None } => "the long note has no end",
        { isSlideNoteHead: true } when note.slideNoteList.LastOrDefault()?.GameNoteType.IsSlideEnd() != true => "the slide has no end",
        _ when note.slideNoteList.Exists(piece => !piece.buttonType_.IsLane()) => "the slide leaves the lanes",
        _ => null,
    };
}
