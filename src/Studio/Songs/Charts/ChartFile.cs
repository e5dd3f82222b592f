using System.Globalization;
using System.Text;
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
            foreach (var bar in (int[])[change.Bar, change.Bar + 1])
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
        tempo.Changes.Any(change => change.Bar == bar && bar > 0)
            ? $"#{bar:000}03:{tempo.At(bar * Clip.Bar):X2}\n#{bar:000}08:00\n"
            : $"#{bar:000}01:00\n#{bar:000}08:00\n";

    static int Gcd(int a, int b) => b == 0 ? a : Gcd(b, a % b);

    /// <summary>Reads a chart for the check; what can't be understood is refused with its line.</summary>
    public static Chart Read(string file, string text)
    {
        var (title, tempo, level) = ("", 0, 0);
        var changes = new List<(int Bar, int Beats)>();
        var names = new Dictionary<string, string>();
        var cells = new List<(int Tick, int Channel, string Name, int Line)>();
        var number = 0;
        foreach (var raw in text.Split('\n'))
        {
            var line = raw.TrimEnd('\r');
            number++;
            if (line.Length == 0 || line[0] is '*' or '%' or ';')
                continue;
            BadAssetException Wrong(string what) => new(file, number, what);

            if (line.StartsWith("#TITLE "))
                title = line[7..];
            else if (line.StartsWith("#BPM "))
                tempo = int.TryParse(line[5..], out tempo) ? tempo : throw Wrong("the tempo must be a whole number");
            else if (line.StartsWith("#PLAYLEVEL "))
                level = int.TryParse(line[11..], out level) ? level : throw Wrong("the level must be a whole number");
            else if (line.StartsWith("#WAV") && line.Length > 7 && line.IndexOf('.') is var dot && dot > 6)
                _ = names.TryAdd(line[4..6], line[6..dot].Replace(" ", "")) ? true : throw Wrong($"{line[4..6]} is there twice");
            else if (line.Length >= 9 && line[0] == '#' && line[6] == ':' && int.TryParse(line[1..4], out var bar)
                && int.TryParse(line[4..6], out var channel))
            {
                if (channel == 3)
                    changes.Add((bar, int.TryParse(line[7..], NumberStyles.HexNumber, null, out var beats) && beats >= 80
                        ? beats
                        : throw Wrong("a bar's new tempo is one number of two hexadecimal digits, 50 or more")));
                else
                    ReadBar(line[7..], bar, channel, Wrong);
            }
            else
                throw Wrong("neither a header nor a bar of notes");
        }
        if (tempo < 80)
            throw new BadAssetException(file, 1, "the chart needs a #BPM of 80 or more");
        return Assemble(file, new Chart(title, new Tempo([(0, tempo), .. changes]), level), cells);

        void ReadBar(string data, int bar, int channel, Func<string, BadAssetException> wrong)
        {
            var count = data.Length / 2;
            if (data.Length % 2 != 0 || Clip.Bar % count != 0)
                throw wrong($"{data.Length} characters don't share out a bar");
            for (var i = 0; i < count; i++)
                if (data.Substring(2 * i, 2) is var code && code != "00")
                    cells.Add((bar * Clip.Bar + i * Clip.Bar / count, channel,
                        names.GetValueOrDefault(code) ?? throw wrong($"no #WAV line says what {code} is"), number));
        }
    }

    static Chart Assemble(string file, Chart chart, List<(int Tick, int Channel, string Name, int Line)> cells)
    {
        var holds = new Dictionary<int, ChartNote>();
        var slides = new Dictionary<char, ChartNote>();
        foreach (var (tick, channel, name, line) in cells.OrderBy(cell => cell.Tick).ThenBy(cell => cell.Channel))
        {
            BadAssetException Wrong(string what) => new(file, line, what);
            var (lane, held) = (Array.IndexOf(Channels, channel), Array.IndexOf(Channels, channel - LongKind));
            var mark = name.Contains("fever") ? NoteMark.Fever : name.Contains("skill") ? NoteMark.Skill : NoteMark.None;
            if (name.StartsWith("cmd_") || name.StartsWith("chara_") || name.StartsWith("psy_"))
                chart.Commands.Add(new Command(tick, name, channel));
            else if (held >= 0 && holds.Remove(held, out var head))
                chart.Notes.Add(head with { Way = [new Stop(tick, held)], EndsInFlick = name.EndsWith("flick") });
            else if (held >= 0)
                holds[held] = new ChartNote(tick, held, NoteKind.Long) { Mark = mark, Line = line };
            else if (lane < 0)
                throw Wrong($"channel {channel} is no lane");
            else if (name.Contains("slide_"))
                AddSlide(name, tick, lane, mark, line, Wrong);
            else
                chart.Notes.Add(new ChartNote(tick, lane, name.EndsWith("flick") ? NoteKind.Flick : NoteKind.Tap) { Mark = mark, Line = line });
        }
        foreach (var note in holds.Values.Concat(slides.Values))
            throw new BadAssetException(file, note.Line, $"the {note.Kind.ToString().ToLowerInvariant()} note in bar {note.Tick / Clip.Bar} has no end");
        chart.Notes.Sort((a, b) => a.Tick != b.Tick ? a.Tick - b.Tick : a.Lane - b.Lane);
        return chart;

        void AddSlide(string name, int tick, int lane, NoteMark mark, int line, Func<string, BadAssetException> wrong)
        {
            var (group, ends) = (name[^1], name.Contains("slide_end_"));
            if (group is not ('a' or 'b'))
                throw wrong($"'{name}' belongs to no group of slides: a or b");
            if (slides.TryGetValue(group, out var slide))
                slide.Way.Add(new Stop(tick, lane));
            else if (ends)
                throw wrong("a slide ends that never began");
            else
                slides[group] = slide = new ChartNote(tick, lane, NoteKind.Slide) { Mark = mark, Group = group, Line = line };
            if (!ends)
                return;
            slides.Remove(group);
            chart.Notes.Add(slide with { EndsInFlick = name.Contains("_flick_") });
        }
    }
}
