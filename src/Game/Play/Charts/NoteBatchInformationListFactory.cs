namespace Lanelight.Play;

/// <summary>Turns a chart's text into the moments of a play, and logs what is wrong with it.</summary>
public sealed class NoteBatchInformationListFactory
{
    ChartNotes last = ChartNotes.Read("");

    public static NoteBatchInformationListFactory Instance_ { get; } = new();

    /// <summary>Header values of the chart read last.</summary>
    public int startBpm => last.StartBpm;
    public string GetTitle() => last.Title;
    public float GetEndTime() => last.EndTime;
    public string GetCueName() => last.IsCueAdded ? $"{FileUtility.GetPersistentDataPath()}/snd/{last.CueName}" : last.CueName;

    /// <summary>One batch for each position that holds something, in their order.</summary>
    public List<NoteBatchInformation> CreateNoteBatchInformationList(string musicScoreData)
    {
        last = ChartNotes.Read(musicScoreData);
        foreach (var fault in last.Faults)
            Log.Error(fault.Text);
        return [.. last.Notes.GroupBy(note => note.AbsolutePos).Select(BatchOf)];
    }

    static NoteBatchInformation BatchOf(IGrouping<int, NoteInformation> notes)
    {
        // A tempo change carries the time of its bar's start.
        var moment = notes.Max(note => note.Seconds);
        return new NoteBatchInformation
        {
            noteStartTime_ = moment - NoteUtility.ArrivalSecondsAtBasicTempo,
            noteEndTime_ = moment,
            absolutePos = notes.Key,
            informationList_ = [.. notes],
        };
    }
}

/// <summary>All notes of one moment.</summary>
public sealed class NoteBatchInformation
{
    /// <summary>Seconds from the start of bar 0: when the notes appear, and when they are to be hit.</summary>
    public required float noteStartTime_ { get; init; }
    public required float noteEndTime_ { get; init; }

    public required int absolutePos { get; init; }
    public required List<NoteInformation> informationList_ { get; init; }
}
