namespace Lanelight.Engine;

/// <summary>
/// A long recording, decoded up to a second ahead while it plays. Its loop is closed here, so that it runs on without
/// a gap. One thread fills, one reads.
/// </summary>
sealed class RecordingStream(Recording recording, double start, bool loops)
{
    const int Capacity = Mixer.SampleRate;
    const int Portion = 2400;

    /// <summary>A decoder on a busy machine needs a start, or the first moments come in pieces.</summary>
    const int Start = Mixer.SampleRate / 4;

    float[] ring = [];
    VorbisFrames? vorbis;
    long place;
    long written;
    long taken;
    volatile bool isComplete;
    volatile bool isClosed;

    /// <summary>Without a decoder's thread, the reader fills it by itself.</summary>
    public bool FillsItself { get; init; }

    /// <summary>Whether enough is at hand to begin.</summary>
    public bool IsReady => isComplete || Volatile.Read(ref written) >= (FillsItself ? 1 : Start);

    /// <summary>Whether nothing is left to read, nor will be.</summary>
    public bool IsComplete => isComplete && Volatile.Read(ref taken) == Volatile.Read(ref written);

    /// <summary>Ends the stream for its reader; what was decoded stays, for the last fade.</summary>
    public void Close() => isClosed = true;

    /// <summary>Whether all is decoded, or nobody wants the rest.</summary>
    public bool IsOver => isComplete || (isClosed && !FillsItself);

    /// <summary>Decodes a little more, a tenth of a second at most, so that others get their turn. False when there was no room.</summary>
    public bool Fill()
    {
        try
        {
            for (var portions = 0; portions < 2; portions++)
            {
                if (IsOver || Capacity - (written - Volatile.Read(ref taken)) < Portion)
                    return portions > 0;
                FillPortion();
            }
        }
        catch (Exception e)
        {
            recording.ReportDamage(e);
            isComplete = true;
        }
        return true;
    }

    public int Read(Span<float> frames)
    {
        var done = 0;
        while (done < frames.Length)
        {
            var from = (int)(taken % Capacity);
            var there = Volatile.Read(ref written) - taken;
            if (there == 0 && FillsItself && !isComplete)
            {
                Fill();
                continue;
            }
            var count = (int)Math.Min(Math.Min(there, Capacity - from) * 2, frames.Length - done);
            if (count == 0)
                break;
            ring.AsSpan(from * 2, count).CopyTo(frames[done..]);
            done += count;
            Volatile.Write(ref taken, taken + count / 2);
        }
        return done / 2;
    }

    void FillPortion()
    {
        if (vorbis == null)
            Begin();
        var at = (int)(written % Capacity);
        var end = loops ? recording.LoopEnd : recording.Length;
        var count = (int)Math.Min(Math.Min(Portion, Capacity - at), end - place);
        var frames = ring.AsSpan(at * 2, Math.Max(0, count) * 2);
        var got = count > 0 ? vorbis!.Read(frames) : 0;
        if (got == 0 && recording.HasRest)
        {
            frames.Clear();
            got = frames.Length / 2;
        }
        place += got;
        if (got > 0)
            Volatile.Write(ref written, written + got);
        else if (loops && place > recording.LoopStart)
            vorbis!.GoTo(place = recording.LoopStart);
        else
            isComplete = true;
    }

    void Begin()
    {
        vorbis = recording.Open();
        ring = new float[Capacity * 2];
        place = (long)(start * recording.Rate);
        if (place > 0)
            vorbis.GoTo(place);
    }
}
