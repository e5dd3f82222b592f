namespace Lanelight.Play;

/// <summary>Turns a chart's text into the moments of a play: times its bars, pairs long notes, chains slides.</summary>
public sealed class NoteBatchInformationListFactory
{
    static readonly Comparer<NoteBatchInformation> ByStartTime =
        Comparer<NoteBatchInformation>.Create((a, b) => a.noteStartTime_.CompareTo(b.noteStartTime_));

    readonly Dictionary<string, string> soundNames = [];
    readonly NoteDataBMSBuilder reader = new();

    public static NoteBatchInformationListFactory Instance_ { get; } = new();

    /// <summary>Header values of the chart read last.</summary>
    public int startBpm => reader.startBpm;
    public string GetTitle() => reader.title_;

    public List<NoteBatchInformation> CreateNoteBatchInformationList(string musicScoreData)
    {
        reader.Initialize();
        soundNames.Clear();
        foreach (var line in musicScoreData.Split('\n'))
            reader.ExcuteParseLineForNoteDataManager(line, soundNames);

        var batches = BuildBatches();
        foreach (var batch in batches)
            batch.informationList_.RemoveAll(IsFoldedAway);
        return [.. batches.Where(batch => batch.informationList_.Count > 0).OrderBy(batch => batch.absolutePos)];
    }

    List<NoteBatchInformation> BuildBatches()
    {
        List<NoteBatchInformation> batches = [];
        List<NoteInformation> slidesA = [], slidesB = [];
        var openLongs = new NoteInformation?[BMSDefine.GameButtonCount];
        var arrival = NoteUtility.ArrivalSecondsAtBasicTempo;
        var skillNotes = 0;

        foreach (var (bar, start) in TimedBars())
        {
            foreach (var list in bar.bmsNoteList_)
            {
                foreach (var material in list.noteList_)
                {
                    var isSkill = material.gameNoteAdditionalType_ == GameNoteAdditionalType.Skill;
                    var note = NoteInformation.From(material, list.buttonType_, isSkill ? ++skillNotes : 0);
                    if (note.GameNoteType.IsLong() && note.buttonType_.IsLane())
                        Pair(note, ref openLongs[(int)note.buttonType_]);
                    else if (note.GameNoteType.IsSlideA())
                        InsertByPosition(slidesA, note);
                    else if (note.GameNoteType.IsSlideB())
                        InsertByPosition(slidesB, note);
                    BatchAt(batches, start + material.divdedValue_, arrival, note).informationList_.Add(note);
                }
            }
        }
        Chain(slidesA);
        Chain(slidesB);
        return batches;
    }

    /// <summary>The bars that hold notes, with the second at which each starts. A bar that isn't written counts at the next one's tempo.</summary>
    IEnumerable<(BMSBarData Bar, float Start)> TimedBars()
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

    static NoteBatchInformation BatchAt(List<NoteBatchInformation> batches, float moment, float arrival, NoteInformation first)
    {
        var batch = new NoteBatchInformation
        {
            noteStartTime_ = moment - arrival,
            noteEndTime_ = moment,
            absolutePos = first.AbsolutePos,
        };
        var index = batches.BinarySearch(batch, ByStartTime);
        if (index >= 0)
            return batches[index];
        batches.Insert(~index, batch);
        return batch;
    }

    /// <summary>Long notes of a lane pair in reading order: the first starts, the second ends.</summary>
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

    static void InsertByPosition(List<NoteInformation> slides, NoteInformation note)
    {
        var place = slides.FindIndex(other => other.AbsolutePos >= note.AbsolutePos);
        slides.Insert(place < 0 ? slides.Count : place, note);
    }

    /// <summary>A slide is its first note with all later ones up to an end.</summary>
    static void Chain(List<NoteInformation> slides)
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
        return note.buttonType_ == ButtonType.None && !note.IsTempoChange && note.SoundValue.Length == 0 && note.SoundValueList.Count == 0;
    }
}
