namespace Lanelight.Protocol.Charts;

/// <summary>
/// A chart's text as the game and the build both read it: its notes by position, with long notes paired and slides
/// chained. Notes of one position stand in reading order; tempo changes and sounds are notes without a lane.
/// </summary>
public sealed record ChartNotes(string Title, int StartBpm, int Level, List<NoteInformation> Notes, List<ChartFault> Faults)
{
    public string CueName { get; private init; } = "";

    /// <summary>Whether the cue sheet lies in the player's data folder.</summary>
    public bool IsCueAdded { get; private init; }

    public float EndTime { get; private init; }

    public static ChartNotes Read(string text)
    {
        var reader = new NoteDataBMSBuilder();
        var soundNames = new Dictionary<string, string>();
        reader.Initialize();
        foreach (var line in text.Split('\n'))
            reader.ExcuteParseLineForNoteDataManager(line, soundNames);

        var notes = InReadingOrder(reader).OrderBy(note => note.AbsolutePos).ToList();
        var openLongs = new NoteInformation?[BMSDefine.GameButtonCount];
        foreach (var note in notes.Where(note => note.GameNoteType.IsLong() && note.buttonType_.IsLane()))
            Pair(note, ref openLongs[(int)note.buttonType_]);
        Chain(SlideGroup(notes, ChartKinds.IsSlideA));
        Chain(SlideGroup(notes, ChartKinds.IsSlideB));
        notes.RemoveAll(IsFoldedAway);
        return new ChartNotes(reader.title_.TrimEnd(), reader.startBpm, reader.difficultyValue_, notes, reader.Faults)
        {
            CueName = reader.cueName_.TrimEnd(),
            IsCueAdded = reader.isAddingMusicResouce_,
            EndTime = reader.endTime_,
        };
    }

    static IEnumerable<NoteInformation> InReadingOrder(NoteDataBMSBuilder reader)
    {
        var skillNotes = 0;
        foreach (var (bar, start) in TimedBars(reader))
            foreach (var list in bar.bmsNoteList_)
                foreach (var material in list.noteList_)
                {
                    var isSkill = material.gameNoteAdditionalType_ == GameNoteAdditionalType.Skill;
                    yield return NoteInformation.From(material, list.buttonType_, start, isSkill ? ++skillNotes : 0);
                }
    }

    /// <summary>The written bars with the second at which each starts. One that isn't written counts at the next one's tempo.</summary>
    static IEnumerable<(BMSBarData Bar, float Start)> TimedBars(NoteDataBMSBuilder reader)
    {
        var (end, previous) = (0f, 0);
        foreach (var (number, bar) in reader.resultDictionary_)
        {
            var fourBeats = 240f / bar.bpm_;
            var timed = reader.specificBpmBarDictionary_.GetValueOrDefault(number)?.barSecTime_ ?? 0;
            var length = (timed > 0 ? timed : fourBeats) * bar.magnification_;
            var start = end + fourBeats * Math.Max(0, number - previous - 1);
            (end, previous) = (start + length, number);
            yield return (bar, start);
        }
    }

    /// <summary>Long notes of a lane pair in order of position: the first starts, the second ends.</summary>
    static void Pair(NoteInformation note, ref NoteInformation? open)
    {
        if (open == null)
        {
            open = note;
            return;
        }
        open.AfterNoteType = note.GameNoteType == GameNoteType.LongEndFlick ? AfterNoteType.Flick : AfterNoteType.Normal;
        open.AfterNoteAbsolutePos = note.AbsolutePos;
        open.AfterNoteShortRhythmUnder8beat = note.ShortRhythmUnder8beat;
        open.GameNoteAdditionalTypeLongNoteEnd = note.GameNoteAdditionalType;
        note.buttonType_ = ButtonType.None;
        open = null;
    }

    /// <summary>One group's notes by position; of two at one position, the one read later comes first.</summary>
    static IEnumerable<NoteInformation> SlideGroup(IEnumerable<NoteInformation> notes, Func<GameNoteType, bool> belongs) =>
        notes.Where(note => belongs(note.GameNoteType)).Reverse().OrderBy(note => note.AbsolutePos);

    /// <summary>A slide is its first note with all later ones up to an end.</summary>
    static void Chain(IEnumerable<NoteInformation> slides)
    {
        NoteInformation? head = null;
        NoteInformation? previous = null;
        foreach (var note in slides)
        {
            if (head == null)
            {
                note.isSlideNoteHead = true;
                head = note;
            }
            else
            {
                previous!.AfterNoteAbsolutePos = note.AbsolutePos;
                previous.AfterNoteShortRhythmUnder8beat = note.ShortRhythmUnder8beat;
                head.slideNoteList.Add(note);
                if (note.GameNoteType.IsSlideEnd())
                    head = null;
            }
            previous = note;
        }
    }

    /// <summary>Ends of long notes and the rest of slides live on in their heads; what neither sounds nor shows is dropped.</summary>
    static bool IsFoldedAway(NoteInformation note)
    {
        if (note.GameNoteType.IsLong())
            return note.buttonType_ == ButtonType.None;
        if (note.GameNoteType.IsSlideA() || note.GameNoteType.IsSlideB())
            return !note.isSlideNoteHead;
        return note.buttonType_ == ButtonType.None && !note.IsTempoChange &&
            note.SoundValue.Length == 0 && note.SoundValueList.Count == 0;
    }
}
