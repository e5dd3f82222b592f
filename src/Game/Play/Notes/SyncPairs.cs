namespace Lanelight.Play;

/// <summary>Finds notes that belong to one moment, ends of long notes included, and joins them.</summary>
sealed class SyncPairs
{
    readonly List<NoteAfterNormal> ends = new(16);
    NoteFrontBase? first;
    NoteFrontBase? last;

    public void BeginMoment() => (first, last) = (null, null);

    /// <summary>All later notes of a moment are joined to its first.</summary>
    public void Add(NoteFrontBase note)
    {
        if (first == null)
        {
            first = note;
            return;
        }
        note.SetupSyncLine(first);
        last = note;
    }

    public void EndMoment(float musicPos)
    {
        Join(first);
        Join(last);
        for (var i = ends.Count - 1; i >= 0; i--)
            if (ends[i].IsStateDeactive || ends[i].AbsolutePos < musicPos)
                ends.RemoveAt(i);
        JoinEnds();
    }

    /// <summary>A long note that ends as this one begins.</summary>
    void Join(NoteFrontBase? note)
    {
        if (note == null)
            return;
        for (var i = 0; i < ends.Count; i++)
        {
            if (ends[i].IsStateDeactive || MathF.Abs(ends[i].AbsolutePos - note.AbsolutePos) >= BMSDefine.SyncJudgeSecond)
                continue;
            ends[i].SetupSyncLine(note);
            ends.RemoveAt(i);
            break;
        }
        if (note is NoteLong { NoteAfterRef_: { } own } && !ends.Contains(own))
            ends.Add(own);
    }

    void JoinEnds()
    {
        for (var i = 0; i < ends.Count; i++)
            for (var k = i + 1; k < ends.Count; k++)
            {
                if (ends[i].AbsolutePos != ends[k].AbsolutePos)
                    continue;
                ends[k].SetupSyncLine(ends[i]);
                ends.RemoveAt(k);
                ends.RemoveAt(i);
                return;
            }
    }
}
