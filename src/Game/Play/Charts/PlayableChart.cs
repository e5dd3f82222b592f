/*
 * Read turns a chart's text into what a play runs on, in steps whose order matters. Tempo changes
 * and commands are collected first, because the notes that carry them may be dropped next. What
 * remains is numbered, so that the count holds only notes that can be played, and at last moved to
 * the player's lanes. SecondsAt works from the collected tempos alone.
 */
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>A chart as the play needs it: its notes numbered and in the lanes that the player wants, tempos and commands apart.</summary>
public sealed class PlayableChart
{
    PlayableChart(int startBpm) => StartBpm = startBpm;

    public static PlayableChart Empty { get; } = new(NoteDataBMSBuilder.DefaultTempo);

    /// <summary>
    /// Holds from position 0 until the first tempo change.
    /// </summary>
    public int StartBpm { get; }

    /// <summary>Judgements that it gives in all.</summary>
    public int NoteCount { get; private set; }

    /// <summary>Moments with something to hit, in their order.</summary>
    public List<NoteBatchInformation> Moments { get; private init; } = [];

    /// <summary>
    /// SecondsAt stops at the first change that isn't before its position, so these have to be in
    /// rising order.
    /// </summary>
    public List<(int At, int Bpm)> TempoChanges { get; } = [];

    /// <summary>Notes that only give orders, such as those of a fever.</summary>
    public List<(int At, GameCommandType Command)> Commands { get; } = [];

    public static PlayableChart Read(string text, LiveCoreSettingsProtoData.GameStyle style)
    {
        // The factory is shared and remembers only the chart read last, so its tempo and title are
        // taken after this chart is read and before another is.
        var factory = NoteBatchInformationListFactory.Instance_;
        var batches = factory.CreateNoteBatchInformationList(text);
        var chart = new PlayableChart(factory.startBpm) { Moments = batches };
        foreach (var batch in batches)
            foreach (var note in batch.informationList_)
                chart.TakeOrders(note);

        // Only notes on lanes are counted here; those that just give orders fail IsNote and go
        // silently in the next step.
        var unplayable = batches.Sum(static batch => batch.informationList_.RemoveAll(static note => !IsPlayable(note) && IsNote(note)));
        if (unplayable > 0)
            Log.Warning($"{unplayable} notes of the chart '{factory.GetTitle()}' can't be played and don't count: " +
                "long notes without an end, or notes in bar 0");
        batches.ForEach(static batch => batch.informationList_.RemoveAll(static note => !IsNote(note)));
        // Moments holds this same list, so a position that had only orders vanishes from it too.
        batches.RemoveAll(static batch => batch.informationList_.Count == 0);

        chart.Number();
        chart.Arrange(style);
        return chart;
    }

    /// <summary>Seconds of the song at a position.</summary>
    public double SecondsAt(int position)
    {
        // Adds up stretches of constant tempo. With a start at 120 and a change to 240 at position
        // 100, position 150 gets the time of 100 at 120 plus that of 50 at 240. A change exactly
        // at the position is left out, as it would add no distance.
        var (seconds, from, bpm) = (0.0, 0, StartBpm);
        foreach (var change in TempoChanges.TakeWhile(change => change.At < position))
            (seconds, from, bpm) = (seconds + NoteUtility.GetSecWithDistance(change.At - from, bpm), change.At, change.Bpm);
        return seconds + NoteUtility.GetSecWithDistance(position - from, bpm);
    }

    void TakeOrders(NoteInformation note)
    {
        // The two checks are independent: one note may change the tempo and give a command.
        if (note.IsTempoChange)
            TempoChanges.Add((note.AbsolutePos, note.NewTempo));
        if (FeverCoreUtil.GetGameCommandTypeWithSoundValue(note) is var command and not GameCommandType.None)
            Commands.Add((note.AbsolutePos, command));
    }

    static bool IsNote(NoteInformation note) => note.GameNoteType != GameNoteType.None && note.buttonType_.IsLane();

    /// <summary>
    /// A slide needs all its parts on lanes as well, since Arrange uses a part's lane as an index.
    /// </summary>
    static bool IsPlayable(NoteInformation note) =>
        note.BarIndex > 0 && note.FireNoteType != FrontNoteType.None &&
        (note.GameNoteType != GameNoteType.Long || note.AfterNoteType != AfterNoteType.None) &&
        note.slideNoteList.TrueForAll(static part => part.buttonType_.IsLane());

    /// <summary>
    /// A note's index is the running total including its own judgements, and its slide parts take
    /// the last numbers up to it. After 10, a note with 4 judgements and 3 parts gets 14, and its
    /// parts 12, 13 and 14.
    /// </summary>
    void Number()
    {
        foreach (var moment in Moments)
        {
            foreach (var note in moment.informationList_)
            {
                NoteCount += note.JudgementCount;
                note.index_ = NoteCount;
                for (var i = 0; i < note.slideNoteList.Count; i++)
                    note.slideNoteList[i].index_ = NoteCount - note.slideNoteList.Count + 1 + i;
            }
        }
    }

    /// <summary>Mirrored, or each lane in the place of another by chance, where slides keep their way; else as charted.</summary>
    void Arrange(LiveCoreSettingsProtoData.GameStyle style)
    {
        if (style == LiveCoreSettingsProtoData.GameStyle.Normal)
            return;
        var isMirror = style == LiveCoreSettingsProtoData.GameStyle.Mirror;
        // Read as a map: the entry at a charted lane is the lane to play it in. It is made once
        // for the whole chart and holds each lane once, so two lanes never fall together.
        var lanes = Enumerable.Range(0, BMSDefine.GameButtonCount).ToArray();
        if (isMirror)
            Array.Reverse(lanes);
        else
            Random.Shared.Shuffle(lanes);

        foreach (var note in Moments.SelectMany(moment => moment.informationList_))
        {
            note.buttonType_ = (ButtonType)lanes[(int)note.buttonType_];
            // A shuffle goes through an empty list here, so only a mirrored chart moves the parts.
            foreach (var part in isMirror ? note.slideNoteList : [])
                part.buttonType_ = (ButtonType)lanes[(int)part.buttonType_];
        }
    }
}
