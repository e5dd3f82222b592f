/*
 * Turns a chart's text into notes with a start in seconds, grouped by bar and button. Initialize
 * sets the starting state, then ExcuteParseLineForNoteDataManager takes the lines in text order
 * and tries a line as a header before it tries it as a bar line. Headers set the song's
 * properties, sound names and tempos by key; bar lines go by channel to the readers of lengths,
 * tempos and cells. These share currentBpm, tempoChanges and keyedTempos, so a line can use only
 * what was read before it. Report gathers faults with the current line's number, and reading goes
 * on.
 */
using System.Globalization;
using System.Numerics;

namespace Lanelight.Protocol.Charts;

/// <summary>A mistake in a chart's text; lines count from 1.</summary>
public sealed record ChartFault(int Line, string Text);

/// <summary>
/// Reads a chart line by line into a table of bars. Lines count in their order: a tempo or a bar's length changes
/// only what stands below it.
/// </summary>
public sealed class NoteDataBMSBuilder
{
    public const int DefaultTempo = 125;
    const int TempoOfUnreadable = 116;
    const string EmptyCell = "00";

    const int SoundChannel = 1;
    const int LengthChannel = 2;
    public const int TempoChannel = 3;
    const int KeyedTempoChannel = 8;
    const int FirstLongChannel = 51;
    const int LastLongChannel = 62;

    /// <summary>
    /// Tempos by the number of their hexadecimal key: "#BPM0A 150.5" is stored under 10.
    /// ReadKeyedTempos looks them up while it reads, so the definition has to stand above the bar
    /// line that asks for it.
    /// </summary>
    readonly Dictionary<int, float> keyedTempos = [];
    /// <summary>
    /// The changes of the latest tempo line in the order of its cells, kept until a line of another
    /// bar moves the last one into currentBpm. tempoChangeBar has a meaning only while this list
    /// has entries.
    /// </summary>
    readonly List<BMSNoteMaterial> tempoChanges = [];
    int tempoChangeBar;
    /// <summary>
    /// Stays 0 until Initialize runs, and SecondsPerBar divides by it.
    /// </summary>
    int currentBpm;
    int lineNumber;

    /// <summary>What couldn't be understood; the rest of the chart is read all the same.</summary>
    public List<ChartFault> Faults { get; } = [];

    public SortedDictionary<int, BMSBarData> resultDictionary_ { get; } = [];

    /// <summary>Bars whose cells have tempos of their own.</summary>
    public SortedDictionary<int, BMSBarData> specificBpmBarDictionary_ { get; } = [];

    public int startBpm { get; private set; } = DefaultTempo;
    public string cueName_ { get; private set; } = "";
    public string title_ { get; private set; } = "";
    public string mainBgmName_ { get; private set; } = "";
    public float endTime_ { get; private set; }

    /// <summary>Whether the cue sheet lies in the player's data folder.</summary>
    public bool isAddingMusicResouce_ { get; private set; }
    /// <summary>
    /// Stays -1 until a readable "#PLAYLEVEL" line comes, as noteArrivalTime_ does for
    /// "#ArrivalSecond".
    /// </summary>
    public int difficultyValue_ { get; private set; } = -1;
    public float noteArrivalTime_ { get; private set; } = -1;

    /// <summary>
    /// Must run before the first line, and again before another chart, because tempos, bars and the
    /// line count carry over between calls. The caller's dictionary of names isn't cleared.
    /// </summary>
    public void Initialize()
    {
        currentBpm = startBpm = DefaultTempo;
        (cueName_, title_, mainBgmName_) = ("", "", "");
        (endTime_, isAddingMusicResouce_, difficultyValue_, noteArrivalTime_) = (0, false, -1, -1);
        resultDictionary_.Clear();
        specificBpmBarDictionary_.Clear();
        keyedTempos.Clear();
        Faults.Clear();
        lineNumber = 0;
        tempoChanges.Clear();
    }

    /// <summary>Reads one line. The dictionary gathers the names behind the chart's two-letter codes.</summary>
    public void ExcuteParseLineForNoteDataManager(string line, Dictionary<string, string> musicDictionary)
    {
        // Counted before anything is skipped, so that empty lines and comments keep the numbers in
        // step with the text.
        lineNumber++;
        if (line.Length == 0 || line[0] is '*' or '%' or ';')
            return;
        if (line.Length <= 4 || !ReadHeader(line, musicDictionary))
            ReadBarLine(line, musicDictionary);
    }

    /// <summary>
    /// True means that the line is used up, even if its number was unreadable and only added a
    /// fault; false hands it on to ReadBarLine. The first key that matches wins.
    /// </summary>
    bool ReadHeader(string line, Dictionary<string, string> names)
    {
        // The key may stand anywhere in the line, but the value is cut at a fixed index, the key's
        // length plus a separator: "#TITLE" has 6 characters, so its text starts at 7. In "#WAV0A
        // kick.wav" the code takes 4 and 5, so the name from 6 on keeps its blank until ReadCells
        // removes it.
        string? After(string key, int start) =>
            line.Contains(key, StringComparison.Ordinal) && line.Length > start ? line[start..] : null;

        if (line.Contains("#BPM", StringComparison.Ordinal))
            return ReadTempo(line);
        if (After("#cueName", 9) is { } cue)
            cueName_ = cue;
        else if (After("#WAV", 6) is { } name)
            names[line[4..6]] = name.Split('.')[0];
        else if (After("#ENDTIME", 9) is { } end)
            endTime_ = Number(end, endTime_, line);
        else if (After("#ADDING_REDSOURCE", 18) is { } flag)
            isAddingMusicResouce_ |= flag.TrimEnd() is "1" or "TRUE";
        else if (After("#BGM", 5) is { } music)
            mainBgmName_ = music;
        else if (After("#PLAYLEVEL", 11) is { } level)
            difficultyValue_ = Number(level, difficultyValue_, line);
        else if (After("#TITLE", 7) is { } title)
            title_ = title;
        else if (After("#ArrivalSecond", 15) is { } seconds)
            noteArrivalTime_ = Number(seconds, noteArrivalTime_, line);
        else
            return false;
        return true;
    }

    /// <summary>"#BPM 150" is the song's tempo, "#BPM0A 150.5" one that cells ask for by its key.</summary>
    bool ReadTempo(string line)
    {
        var blank = line.IndexOf(' ');
        if (blank < 0)
            return false;

        var value = line[(blank + 1)..];
        if (blank == 4)
        {
            if (int.TryParse(value, CultureInfo.InvariantCulture, out var tempo) && tempo > 0)
                currentBpm = startBpm = tempo;
            else
            {
                // Reached for "150.5" too, since only whole numbers above 0 pass. New bars below
                // then get this tempo, while startBpm keeps its earlier value.
                currentBpm = TempoOfUnreadable;
                Report($"BPM Parse ERROR!!! {line.TrimEnd()}");
            }
            return true;
        }

        var key = blank > 4 ? line[4..blank] : "";
        if (TryHex(key, out var number) && TryNumber(value, out float keyed) && keyed > 0)
            keyedTempos[number] = keyed;
        else
            Report($"SpecificBPM Parse ERROR!!! bpmValue: {value.TrimEnd()} bpmKey: {key}");
        return true;
    }

    /// <summary>"#01213:0A00": bar 12, channel 13, two cells.</summary>
    void ReadBarLine(string line, Dictionary<string, string> names)
    {
        var colon = line.IndexOf(':');
        // A colon at 6 or later ensures that both cuts lie within the line. NumberStyles.None
        // takes digits alone, so a sign or a blank makes the line no bar line, and it is dropped
        // without a fault.
        if (colon < 6 || !int.TryParse(line.AsSpan(1, 3), NumberStyles.None, CultureInfo.InvariantCulture, out var bar) ||
            !int.TryParse(line.AsSpan(4, 2), NumberStyles.None, CultureInfo.InvariantCulture, out var channel) || channel == 0)
            return;

        var data = line[(colon + 1)..].TrimEnd('\r');
        var bars = channel == KeyedTempoChannel ? specificBpmBarDictionary_ : resultDictionary_;
        // A bar is created for any channel, even 4 to 7 and 9, whose data is then ignored. bpm_ is
        // set before the tempo moves on below, so it agrees with the tempo that times this line.
        if (!bars.TryGetValue(bar, out var target))
            bars[bar] = target = new BMSBarData { bpm_ = currentBpm };

        // The line that ends a bar of tempo changes is itself still timed by the old tempo; charts are written for that.
        var tempo = currentBpm;
        // If bar 3 changes from 125 to 150, the first line of bar 4 is timed by 125 and its second
        // by 150.
        if (tempoChanges.Count > 0 && bar != tempoChangeBar)
        {
            currentBpm = Tempo(tempoChanges[^1]);
            // TempoAt doesn't look at bar numbers, so changes left here would be applied to the
            // new bar's cells.
            tempoChanges.Clear();
        }

        // A length that is unreadable or not above 0 counts as 1, without a fault.
        if (channel == LengthChannel)
            target.magnification_ = TryNumber(data, out float length) && length > 0 ? length : 1;
        else if (channel == TempoChannel)
            ReadTempoChanges(data, bar, target);
        else if (channel == KeyedTempoChannel)
            ReadKeyedTempos(data, tempo, target);
        else if (channel is not (>= 4 and <= 7 or 9))
            ReadCells(data, bar, channel, tempo, target, names);
    }

    void ReadCells(string data, int bar, int channel, int tempo, BMSBarData target, Dictionary<string, string> names)
    {
        var kind = channel switch
        {
            SoundChannel => GameNoteType.None,
            >= FirstLongChannel and <= LastLongChannel => GameNoteType.Long,
            _ => GameNoteType.Normal,
        };
        var list = target.ListOf(ButtonOf(channel));
        // Null unless a keyed tempo line of the same bar was read earlier; the cells then go by
        // the plain tempo.
        var timed = specificBpmBarDictionary_.GetValueOrDefault(bar)?.bmsNoteList_[^1].noteList_;
        var count = data.Length / 2;
        for (var i = 0; i < count; i++)
        {
            var code = data.Substring(i * 2, 2);
            if (code == EmptyCell)
                continue;
            var share = (float)i / count;
            var name = names.GetValueOrDefault(code, "").Replace(" ", "");
            var (front, game) = KindsOf(name, kind);
            // At tempo 120 a bar takes 2 seconds, so cell 1 of 4 starts at 0.5, or at 0.375 in a
            // bar of length 0.75. A keyed cell at the same share gives its own start instead of
            // the 0.5.
            var place = list.Insert(new BMSNoteMaterial
            {
                barIndex = bar,
                numerator_ = i,
                denominator_ = count,
                divdedValue_ = (TimedAt(timed, share) ?? SecondsPerBar(TempoAt(share, tempo)) * share) * target.magnification_,
                fireNoteType_ = front,
                gameNoteType_ = game,
                gameNoteAdditionalType_ = ChartKinds.GetGameNoteAdditionalTypeWithSoundValue(name),
                soundValue = name,
                ccNum = channel,
                Line = lineNumber,
                soundValueList = [],
            });
            if (channel == SoundChannel)
                list.noteList_[place].soundValueList.Add(name);
        }
    }

    /// <summary>The changes count for the bar's lines below; the play follows them as notes without a lane.</summary>
    void ReadTempoChanges(string data, int bar, BMSBarData target)
    {
        // A second tempo line for a bar replaces the first for timing, though the notes of both
        // stay in the bar.
        tempoChanges.Clear();
        tempoChangeBar = bar;
        var count = data.Length / 2;
        for (var i = 0; i < count; i++)
        {
            var cell = data.Substring(i * 2, 2);
            if (cell == EmptyCell)
                continue;
            // Zero is refused because the tempo becomes a divisor. Two hexadecimal digits allow 1
            // to 255; "96" is 150.
            if (!TryHex(cell, out var tempo) || tempo == 0)
            {
                Report($"Bar {bar} of the chart has the tempo '{cell}'");
                continue;
            }
            tempoChanges.Add(new BMSNoteMaterial
            {
                barIndex = bar,
                numerator_ = i,
                denominator_ = count,
                fireNoteType_ = FrontNoteType.Normal,
                gameNoteType_ = GameNoteType.None,
                soundValue = cell,
                ccNum = TempoChannel,
                Line = lineNumber,
                soundValueList = [],
            });
        }
        var list = new BMSBarDataWithButton(ButtonType.None);
        // Copies the entries, so that clearing tempoChanges later leaves the bar's notes in place.
        list.noteList_.AddRange(tempoChanges);
        target.bmsNoteList_.Add(list);
    }

    /// <summary>Every cell lasts as long as its own tempo makes it.</summary>
    void ReadKeyedTempos(string data, int tempo, BMSBarData target)
    {
        if (target.bmsNoteList_.Count > 0)
            Report("Specific BPM is Only one line! not arrowed maluti defined");
        var list = target.ListOf(ButtonType.None);
        var count = data.Length / 2;
        // Sums the lengths of the cells read so far. With 240 under key 0A and nothing under 00,
        // "0A00" at tempo 120 gives starts of 0 and 0.5 and a bar of 1.5 seconds.
        var start = 0f;
        for (var i = 0; i < count; i++)
        {
            var cell = data.Substring(i * 2, 2);
            // "00" isn't skipped here as in other channels: it is key 0, and without a tempo of
            // its own the cell lasts as the bar's tempo makes it.
            if (!TryHex(cell, out var key))
            {
                Report($"The chart asks for a tempo by the key '{cell}', which is no hexadecimal number");
                continue;
            }
            list.Insert(new BMSNoteMaterial
            {
                barIndex = 0,
                numerator_ = i,
                denominator_ = count,
                divdedValue_ = start,
                fireNoteType_ = FrontNoteType.None,
                gameNoteType_ = GameNoteType.None,
                soundValue = "",
                soundValueList = [],
            });
            start += SecondsPerBar(keyedTempos.GetValueOrDefault(key, TempoAt((float)i / count, tempo))) / count;
        }
        target.barSecTime_ = start;
    }

    void Report(string text) => Faults.Add(new ChartFault(lineNumber, text));

    int TempoAt(float share, int tempo)
    {
        // The changes stand in cell order, so the last one at or before the share wins; before the
        // first, the tempo passed in holds.
        foreach (var change in tempoChanges)
            if (change.Share <= share)
                tempo = Tempo(change);
        return tempo;
    }

    static float? TimedAt(List<BMSNoteMaterial>? timed, float share)
    {
        // Only an exact match counts: with four keyed cells, a note at 0.5 takes the third one's
        // start, while a note at 0.125 finds none.
        foreach (var cell in timed ?? [])
            if (cell.Share == share)
                return cell.divdedValue_;
        return null;
    }

    /// <summary>
    /// A bar has four beats, so this is 240 / tempo, and the tempo must be above 0.
    /// </summary>
    static float SecondsPerBar(float tempo) => 60 / (tempo * 0.25f);

    /// <summary>
    /// Parse can't fail on entries of tempoChanges, because ReadTempoChanges adds only cells that
    /// TryHex accepted.
    /// </summary>
    static int Tempo(BMSNoteMaterial change) => int.Parse(change.soundValue, NumberStyles.HexNumber, CultureInfo.InvariantCulture);

    /// <summary>
    /// Long channels share the buttons of the channels 40 below them: 53 becomes 13. Channels
    /// without a button, such as the sound channel, give None.
    /// </summary>
    static ButtonType ButtonOf(int channel) => (channel >= FirstLongChannel ? channel - 40 : channel) switch
    {
        16 => ButtonType.Button_00_BMS_1P_SC,
        11 => ButtonType.Button_01_BMS_1P_01,
        12 => ButtonType.Button_02_BMS_1P_02,
        13 => ButtonType.Button_03_BMS_1P_03,
        14 => ButtonType.Button_04_BMS_1P_04,
        15 => ButtonType.Button_05_BMS_1P_05,
        18 => ButtonType.Button_06_BMS_1P_06,
        19 => ButtonType.Button_07_BMS_1P_07,
        21 => ButtonType.Button_08_BMS_2P_01,
        22 => ButtonType.Button_09_BMS_2P_02,
        _ => ButtonType.None,
    };

    static (FrontNoteType, GameNoteType) KindsOf(string name, GameNoteType kind)
    {
        bool Holds(string part) => name.Contains(part, StringComparison.Ordinal);

        // Flicks must match the whole name, slides only a part of it, and the first match wins.
        // The channel's kind matters only for flicks and for names that match nothing.
        if (name is BMSDefine.NoteTypeFlick or BMSDefine.NoteTypeFeverFlick)
            return kind == GameNoteType.Long
                ? (FrontNoteType.None, GameNoteType.LongEndFlick)
                : (FrontNoteType.Flick, GameNoteType.Flick);
        if (Holds(BMSDefine.NoteTypeSlideA))
            return (FrontNoteType.SlideA, GameNoteType.SlideA);
        if (Holds(BMSDefine.NoteTypeSlideEndA))
            return (FrontNoteType.None, GameNoteType.SlideEndA);
        if (Holds(BMSDefine.NoteTypeSlideEndFlickA))
            return (FrontNoteType.None, GameNoteType.SlideEndFlickA);
        if (Holds(BMSDefine.NoteTypeSlideB))
            return (FrontNoteType.SlideB, GameNoteType.SlideB);
        if (Holds(BMSDefine.NoteTypeSlideEndB))
            return (FrontNoteType.None, GameNoteType.SlideEndB);
        if (Holds(BMSDefine.NoteTypeSlideEndFlickB))
            return (FrontNoteType.None, GameNoteType.SlideEndFlickB);
        // The cast goes by number, so None, Normal and Long need equal values in both enums.
        return ((FrontNoteType)kind, kind);
    }

    static bool TryHex(string text, out int number) =>
        int.TryParse(text, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out number);

    /// <summary>Without thousands separators, so that "0,75" isn't taken for 75.</summary>
    static bool TryNumber<T>(string text, out T number) where T : struct, INumber<T> =>
        T.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && T.IsFinite(number);

    /// <summary>
    /// T follows the field, so "7.5" is accepted for seconds but refused for the whole-number
    /// level, which then keeps its previous value.
    /// </summary>
    T Number<T>(string text, T otherwise, string line) where T : struct, INumber<T>
    {
        if (TryNumber(text, out T number))
            return number;
        Report($"The chart's line '{line.TrimEnd()}' holds no number of the kind that it needs");
        return otherwise;
    }
}
