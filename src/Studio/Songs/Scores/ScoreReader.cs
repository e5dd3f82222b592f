/*
 * Turns the lines of a score into a Score in two passes. The first goes from top to bottom: it
 * stores facts, parts, clips and chord progressions, and lays each section after the one before
 * with its chords copied in. The second goes through the stored sections and carries out their
 * inner lines, handing a part's line to an Arranger. Progressions must therefore stand above the
 * sections that use them, while clips and parts are looked up only in the second pass. Sequence
 * lays named items over a section's bars for both. The first broken rule ends the reading with an
 * exception.
 */
using System.Text.RegularExpressions;
using Lanelight.Studio.Sounds;

namespace Lanelight.Studio.Songs.Scores;

/// <summary>
/// Reads a score: facts, parts, clips (`line`, `beat`, `chords`), then the sections, which say who plays which
/// clip. assets/songs/README.md explains the whole language.
/// </summary>
public sealed partial class ScoreReader
{
    /// <summary>
    /// Lines that ReadTop merely stores. `tempo`, `swing` and `loop` are here although the
    /// constructor has looked them up already: ReadTop meets them again and would refuse an
    /// unlisted name.
    /// </summary>
    static readonly string[] Facts =
        ["title", "band", "words", "music", "id", "colour", "moves", "tempo", "swing", "loop", "bundle", "tutorial", "effort"];

    readonly Dictionary<string, Instrument> instruments;
    /// <summary>
    /// Filled by `line`, and the next one by `beat`; as they are apart, a melody and a beat may
    /// share a name.
    /// </summary>
    readonly Dictionary<string, Clip> melodies = [];
    readonly Dictionary<string, Clip> beats = [];
    readonly Dictionary<string, List<(int Tick, Chord Chord)>> progressions = [];
    /// <summary>
    /// Needed beside the changes, which don't show where a progression ends: its last bar may hold
    /// only '-'.
    /// </summary>
    readonly Dictionary<string, int> progressionBars = [];
    readonly Score score;
    readonly bool swing;
    /// <summary>
    /// Progressions in the order in which sections first use them; the index becomes Section.Words.
    /// </summary>
    readonly List<string> words = [];
    readonly List<(Line Header, Section Section, int Up)> sections = [];
    /// <summary>
    /// Pitch classes of C major, until a `key` line replaces them. Only Play uses them, after all
    /// top lines are read, so the last `key` line holds for the whole song.
    /// </summary>
    int[] scale = [0, 2, 4, 5, 7, 9, 11];
    /// <summary>
    /// The latest `singer` line so far. A part takes it when its own line is read, so here the
    /// order of lines matters.
    /// </summary>
    Singer? singer;

    /// <summary>
    /// Looks ahead for what must be known before ReadTop starts: clips are read with the swing,
    /// wherever its line stands. The first line becomes the header, so there must be one.
    /// </summary>
    ScoreReader(List<Line> lines, Dictionary<string, Instrument> instruments)
    {
        this.instruments = instruments;
        var tempo = lines.Find(line => line.Name == "tempo") ?? throw lines[0].Wrong("the score has no tempo");
        swing = lines.Exists(line => line.Name == "swing");
        score = new Score { Header = lines[0], Tempo = new Tempo((0, BeatsIn(tempo))), Loops = lines.Exists(line => line.Name == "loop") };
    }

    /// <param name="wanted">The names of the sections to play; null plays them all.</param>
    public static Score Read(string file, Dictionary<string, Instrument> instruments, string[]? wanted = null)
    {
        var lines = Line.Read(file);
        if (lines.Count == 0)
            throw new BadAssetException(file, 1, "the score is empty");
        var reader = new ScoreReader(lines, instruments);
        // Without `wanted` this compares null with false, which lets every section through.
        // Sections left out leave no gap, as each one read starts where the last one read ends.
        foreach (var line in lines.Where(line => line.Name != "section" || wanted?.Contains(line.Words[1]) != false))
            reader.ReadTop(line);
        if (reader.score.Sections.Count == 0)
            throw lines[^1].Wrong("the score has no section");
        // once all chords are known: a bass line may lead into the next section's
        foreach (var (header, section, up) in reader.sections)
            reader.Play(header, section, up);
        foreach (var part in reader.score.Parts)
            part.Notes.Sort((a, b) => a.Start != b.Start ? a.Start - b.Start : a.Key - b.Key);
        return reader.score;
    }

    void ReadTop(Line line)
    {
        switch (line.Name)
        {
            case "part":
                if (line.Words.Length < 3 || !instruments.TryGetValue(line.Words[2], out var instrument))
                    throw line.Wrong("'part' needs a name and an instrument of instruments.txt");
                var sings = instrument.Layers.Exists(layer => layer.Sings);
                if (sings && singer is null)
                    throw line.Wrong($"'{instrument.Name}' needs a line 'singer' above");
                score.Parts.Add(new Part(line.Words[1], instrument, line.Words.Length > 3 ? line.Double(3) : 0, [])
                {
                    Singer = sings ? singer : null,
                });
                break;
            case "line":
                Add(melodies, line, Clip.Read(line, swing));
                break;
            case "beat":
                Add(beats, line, Clip.ReadBeat(line, swing));
                break;
            case "chords":
                ReadChords(line);
                break;
            case "section":
                ReadSection(line);
                break;
            case "singer":
                singer = ReadSinger(line);
                break;
            case "key":
                scale = ReadScale(line);
                break;
            default:
                if (!Facts.Contains(line.Name))
                    throw line.Wrong($"a score has no '{line.Name}'");
                if (!score.Facts.TryAdd(line.Name, line))
                    throw line.Wrong($"'{line.Name}' is there twice");
                break;
        }
    }

    static void Add(Dictionary<string, Clip> clips, Line line, Clip clip)
    {
        if (line.Words.Length != 2 || !clips.TryAdd(line.Words[1], clip))
            throw line.Wrong("a clip needs a name of its own");
    }

    /// <summary>`singer 16 sa na li ...`: the member, then the syllables. They sing the parts below, up to the next singer.</summary>
    static Singer ReadSinger(Line line)
    {
        var voice = Cast.Read().GetValueOrDefault(line.Int(1)) ?? throw line.Wrong($"no member has the id {line.Words[1]}");
        return line.Words.Length > 2
            ? new Singer(voice, [.. line.Words[2..].Select(word => Syllable.Read(word) ?? throw line.Wrong($"nobody can sing '{word}'"))])
            : throw line.Wrong("the singer has nothing to sing");
    }

    static int[] ReadScale(Line line)
    {
        if (line.Words.Length != 3 || Pitch.ReadClass(line.Words[1], out _) is not { } tonic)
            throw line.Wrong("'key' needs a note and major or minor");
        int[] steps = line.Words[2] == "minor" ? [0, 2, 3, 5, 7, 8, 10] : [0, 2, 4, 5, 7, 9, 11];
        // The sums can pass 11, such as tonic 9 and step 3, so each goes through Pitch.Class.
        return [.. steps.Select(step => Pitch.Class(tonic + step))];
    }

    /// <summary>
    /// Each cell between '|' is a bar that its names share equally: `C G` puts G at tick 96 of 192,
    /// and three names fall on 0, 64 and 128. A '-' takes its share but adds no change, so the
    /// chord before goes on. Empty cells count as no bar.
    /// </summary>
    void ReadChords(Line header)
    {
        var (changes, bar) = (new List<(int, Chord)>(), 0);
        foreach (var line in header.Inner)
            foreach (var text in line.Text.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            {
                var names = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                for (var i = 0; i < names.Length; i++)
                    if (names[i] != "-")
                        changes.Add((bar * Clip.Bar + i * Clip.Bar / names.Length,
                            Chord.Parse(names[i]) ?? throw line.Wrong($"'{names[i]}' is no chord")));
                bar++;
            }
        // A progression without bars can't be let in: Sequence takes a length of 0 for an unknown
        // name.
        if (header.Words.Length != 2 || bar == 0 || !progressions.TryAdd(header.Words[1], changes))
            throw header.Wrong("chords need a name of their own and at least a bar");
        progressionBars[header.Words[1]] = bar;
    }

    void ReadSection(Line header)
    {
        var match = SectionHead().Match(header.Rest);
        if (!match.Success)
            throw header.Wrong("expected: section NAME BARS force 0 to 100, perhaps up SEMITONES");
        // score.Bars needs a last section, so the first one gets bar 0 here. Force 60 becomes 0.6.
        var section = new Section(match.Groups[1].Value, score.Sections.Count == 0 ? 0 : score.Bars,
            int.Parse(match.Groups[2].Value), double.Parse(match.Groups[3].Value) / 100);
        var up = match.Groups[4].Success ? int.Parse(match.Groups[4].Value) : 0;
        score.Sections.Add(section);

        var chords = header.Inner.Find(line => line.Name == "chords") ?? throw header.Wrong("the section has no chords");
        // Moves the changes within the chosen bars to their place in the song. For `verse[3-4]` at
        // the section's first bar, from is 2 and bar is 0, so a change at tick 384 goes back two
        // bars, to the section's start. Items come in order of bars, so the ticks rise as
        // Score.ChordAt needs.
        foreach (var (name, bar, from, bars) in Sequence(chords, section, chords.Rest, name => progressionBars.GetValueOrDefault(name)))
            section.Chords.AddRange(progressions[name]
                .Where(change => change.Tick >= from * Clip.Bar && change.Tick < (from + bars) * Clip.Bar)
                .Select(change => (section.Start + (bar - from) * Clip.Bar + change.Tick, change.Chord.Up(up))));
        // Only the first item's bare name counts: `verse[1-4]*2 bridge` gives `verse`, and `up`
        // makes no difference.
        section.Words = WordsOver(chords.Words[1].Split('[', '*')[0]);
        sections.Add((header, section, up));
    }

    /// <summary>
    /// Second pass over a section. The fixed words are tried before the parts, so a part called
    /// `tempo` or `play` would get no notes here.
    /// </summary>
    void Play(Line header, Section section, int up)
    {
        foreach (var line in header.Inner)
            switch (line.Name)
            {
                case "chords":
                    break;
                case "tempo":
                    if (section.Bar == 0)
                        throw line.Wrong("the song's own tempo stands above");
                    // Tempo can't be added to, so a new one takes over the old changes. Sections
                    // come in order, which keeps the ticks rising as Tempo.SecondsAt needs.
                    score.Tempo = new Tempo([.. score.Tempo.Changes, (section.Start, BeatsIn(line))]);
                    break;
                case "play":
                    section.Play = line.Words[1..];
                    if (Array.Find(section.Play, name => score.Find(name) is null) is { } stranger)
                        throw line.Wrong($"no part is called '{stranger}'");
                    break;
                case Mark.Skill or Mark.Hardest:
                    foreach (var place in line.Words[1..])
                        score.Marks.Add(new Mark(Place(line, section, place), line.Name));
                    break;
                case "easy" or "normal" or "hard" or "expert":
                    ReadLanes(line, section);
                    break;
                case "fever":
                    if (line.Words.Length is not (2 or 3) || line.Words[1] is not ("ready" or "start" or "end"))
                        throw line.Wrong("a fever is ready, starts or ends: fever start 1.1");
                    score.Marks.Add(new Mark(Place(line, section, line.Words.Length == 3 ? line.Words[2] : "1.1"), line.Words[1]));
                    break;
                default:
                    var part = score.Find(line.Name) ?? throw line.Wrong($"no part is called '{line.Name}'");
                    new Arranger(score, section, part, scale, up).Play(line, this);
                    break;
            }
    }

    /// <summary>`expert rest*4 waves`: what the players of that difficulty get there instead of the composer's notes.</summary>
    void ReadLanes(Line line, Section section)
    {
        // Bars of `rest` get no LaneBars. Strokes that start within the chosen bars are moved:
        // with `waves[3-4]`, first is 384, and a stroke at 400 lands 16 ticks after start.
        foreach (var (name, bar, from, bars) in Sequence(line, section, line.Rest, name => melodies.GetValueOrDefault(name)?.Bars ?? 0))
        {
            var (start, first) = (section.Start + bar * Clip.Bar, from * Clip.Bar);
            score.LaneBars.Add(new LaneBars(line, line.Name, start, start + bars * Clip.Bar,
            [
                .. melodies[name].Strokes.Where(stroke => stroke.Start >= first && stroke.Start < first + bars * Clip.Bar)
                    .Select(stroke => stroke with { Start = start + stroke.Start - first }),
            ]));
        }
    }

    int WordsOver(string progression)
    {
        if (!words.Contains(progression))
            words.Add(progression);
        return words.IndexOf(progression);
    }

    /// <summary>`hook*2 tail[1-4] rest`: clips one after another; the last goes on to the section's end.</summary>
    internal IEnumerable<(string Name, int Bar, int From, int Bars)> Sequence(Line line, Section section, string text,
        Func<string, int> barsOf)
    {
        // As this is an iterator, a wrong item throws only when the caller reaches it, after the
        // items before it were handed out.
        var items = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var bar = 0;
        for (var i = 0; i < items.Length; i++)
        {
            var match = SequenceItem().Match(items[i]);
            var name = match.Groups[1].Value;
            var length = name == "rest" ? 1 : barsOf(name);
            if (!match.Success || length == 0)
                throw line.Wrong($"nothing is called '{items[i]}' here");

            // Written bars count from 1 and include the last; these count from 0 and leave out the
            // end. `[2-4]` gives 1 and 4, `[3]` gives 2 and 3, and no brackets give the whole
            // length.
            var from = match.Groups[2].Success ? int.Parse(match.Groups[2].Value) - 1 : 0;
            var to = match.Groups[3].Success ? int.Parse(match.Groups[3].Value) : match.Groups[2].Success ? from + 1 : length;
            if (from < 0 || to > length || from >= to)
                throw line.Wrong($"'{name}' has {length} bars");

            var times = match.Groups[4].Success ? int.Parse(match.Groups[4].Value) : 1;
            // The last item repeats until the section is full. In 8 bars, `hook*2 tail` with clips
            // of 2 and 3 bars puts hook at 0 and 2, and tail at 4 and 7.
            for (var n = 0; n < times || (i == items.Length - 1 && bar < section.Bars); n++)
            {
                var bars = to - from;
                // Only such added repeats are cut: the tail at 7 keeps one bar of three. Repeats
                // that the text asks for must fit whole.
                if (bar + bars > section.Bars)
                    bars = i == items.Length - 1 && n >= times ? section.Bars - bar : throw line.Wrong($"more than {section.Bars} bars");
                if (name != "rest")
                    yield return (name, bar, from, bars);
                bar += bars;
            }
        }
    }

    internal IReadOnlyDictionary<string, Clip> ClipsOf(Part part) => part.IsDrums ? beats : melodies;

    static int BeatsIn(Line line) =>
        line.Int(1) is var beats and >= 80 and <= 255 ? beats : throw line.Wrong("the game counts 80 to 255 beats a minute");

    /// <summary>
    /// Bar and beat count from 1, and a beat has 48 ticks: `2.3` is 192 + 96 = 288 ticks into the
    /// section.
    /// </summary>
    static int Place(Line line, Section section, string place)
    {
        var parts = place.Split('.');
        if (parts.Length != 2 || !int.TryParse(parts[0], out var bar) || !int.TryParse(parts[1], out var beat)
            || bar < 1 || bar > section.Bars || beat is < 1 or > 4)
            throw line.Wrong($"'{place}' is no place in this section: write bar.beat, such as 3.1");
        return section.Start + (bar - 1) * Clip.Bar + (beat - 1) * 48;
    }

    /// <summary>
    /// The name grows only until the rest fits, so it may hold spaces and numbers: `Verse 2 8 force
    /// 60` is `Verse 2` with 8 bars.
    /// </summary>
    [GeneratedRegex(@"^(.+?)\s+(\d+)\s+force\s+(\d+)(?:\s+up\s+(-?\d+))?$")]
    private static partial Regex SectionHead();

    [GeneratedRegex(@"^([A-Za-z]\w*)(?:\[(\d+)(?:-(\d+))?\])?(?:\*(\d+))?$")]
    private static partial Regex SequenceItem();
}
