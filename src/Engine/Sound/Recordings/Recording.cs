using Lanelight.Engine.Formats;

namespace Lanelight.Engine;

/// <summary>One recording of a cue. A short one is decoded before its first use, a long one while it plays.</summary>
sealed class Recording(string name, Cue cue, byte[] data)
{
    readonly Lock decoding = new();
    volatile bool isReady;

    public float Volume => cue.Volume;

    public bool IsStreamed => cue.Streamed;

    public int LoopStart => cue.LoopStart;

    /// <summary>Where a loop turns back.</summary>
    public long LoopEnd => HasLoop ? Math.Min(cue.LoopEnd, Length) : Length;

    /// <summary>Whether the cue repeats by itself.</summary>
    public bool HasLoop => cue.LoopEnd > 0;

    public bool IsReady => isReady;

    public bool IsDamaged { get; private set; }

    /// <summary>All of a short recording: stereo, interleaved.</summary>
    public float[] Samples { get; private set; } = [];

    public int Rate { get; private set; } = Mixer.SampleRate;

    public long Length { get; private set; }

    public VorbisFrames Open()
    {
        var vorbis = new VorbisFrames(data);
        (Rate, Length) = (vorbis.Rate, vorbis.Length);
        return vorbis;
    }

    /// <summary>Decodes a short recording, and finds out how long any is. The second thread that asks waits for the first.</summary>
    public void Prepare()
    {
        lock (decoding)
        {
            if (isReady)
                return;
            try
            {
                if (data.AsSpan().StartsWith("RIFF"u8))
                    DecodeWav();
                else
                    DecodeVorbis();
            }
            catch (Exception e)
            {
                ReportDamage(e);
            }
            isReady = true;
        }
    }

    public void ReportDamage(Exception cause)
    {
        if (!IsDamaged)
            Log.Error($"The sound {name} is damaged", cause);
        IsDamaged = true;
    }

    void DecodeWav()
    {
        (Rate, Samples) = WavReader.Read(data);
        Length = Samples.Length / 2;
    }

    void DecodeVorbis()
    {
        using var vorbis = Open();
        if (IsStreamed)
            return;
        var samples = new float[Length * 2];
        Length = vorbis.Read(samples);
        Samples = samples;
    }
}
