using Lanelight.Engine.Formats;

namespace Lanelight.Engine;

/// <summary>
/// One recording of a cue. A short one is decoded whole before its first use; of a long one only the beginning is,
/// so that it starts at once, and a <see cref="RecordingStream"/> plays on from there.
/// </summary>
sealed class Recording(string name, Cue cue, byte[] data)
{
    const double HeadSeconds = 0.5;

    readonly Lock decoding = new();
    volatile bool isReady;

    public byte[] Data => data;

    public string Name => name;

    public float Volume => cue.Volume;

    public bool IsStreamed => cue.Streamed;

    public int LoopStart => cue.LoopStart;

    /// <summary>0 when the cue has no loop of its own.</summary>
    public int LoopEnd => cue.LoopEnd;

    public bool IsReady => isReady;

    public bool IsDamaged { get; private set; }

    /// <summary>The decoded beginning, or all of it: stereo, interleaved.</summary>
    public float[] Samples { get; private set; } = [];

    public int Frames => Samples.Length / 2;

    /// <summary>Where a loop turns back.</summary>
    public long LoopFrames => LoopEnd > 0 ? Math.Min(LoopEnd, Length) : Length;

    public int Rate { get; private set; } = Mixer.SampleRate;

    /// <summary>Frames of the whole recording.</summary>
    public long Length { get; private set; }

    /// <summary>Decodes what must be at hand. Any thread may ask; the second one waits for the first.</summary>
    public void Prepare()
    {
        lock (decoding)
        {
            if (isReady)
                return;
            try
            {
                Decode();
            }
            catch (Exception e)
            {
                IsDamaged = true;
                Log.Error($"The sound {name} is damaged", e);
            }
            isReady = true;
        }
    }

    void Decode()
    {
        using var vorbis = new VorbisFrames(data);
        (Rate, Length) = (vorbis.Rate, vorbis.Length);
        var wanted = IsStreamed ? Math.Min(LoopFrames, (long)(HeadSeconds * Rate)) : Length;
        var samples = new float[wanted * 2];
        var got = vorbis.Read(samples);
        Samples = got == wanted ? samples : samples[..(got * 2)];
    }
}
