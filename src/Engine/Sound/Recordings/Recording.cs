using Lanelight.Engine.Formats;

namespace Lanelight.Engine;

/// <summary>One recording of a cue. A short one is decoded before its first use, a long one while it plays.</summary>
sealed class Recording(string name, Cue cue, FileSection file)
{
    readonly Lock decoding = new();
    volatile bool isReady;

    /// <summary>All of a short recording: one channel, or two interleaved.</summary>
    float[] samples = [];
    bool isMono;

    public float Volume => cue.Volume;

    public bool IsStreamed => cue.Streamed;

    public int LoopStart => cue.LoopStart;

    /// <summary>Where a loop turns back.</summary>
    public long LoopEnd => HasLoop ? Math.Min(cue.LoopEnd, Length) : Length;

    /// <summary>Whether the cue repeats by itself.</summary>
    public bool HasLoop => cue.LoopEnd > 0;

    public bool IsReady => isReady;

    public bool IsDamaged { get; private set; }

    public int Rate { get; private set; } = Mixer.SampleRate;

    public long Length { get; private set; }

    public VorbisFrames Open()
    {
        var vorbis = new VorbisFrames(file);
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
                if (IsWav())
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

    /// <summary>Fills stereo frames from a short recording, beginning at one of its frames.</summary>
    public void Read(int from, Span<float> frames)
    {
        if (isMono)
            VorbisFrames.Spread(samples.AsSpan(from, frames.Length / 2), frames);
        else
            samples.AsSpan(from * 2, frames.Length).CopyTo(frames);
    }

    public void ReportDamage(Exception cause)
    {
        if (!IsDamaged)
            Log.Error($"The sound {name} is damaged", cause);
        IsDamaged = true;
    }

    bool IsWav()
    {
        using var reader = file.Open();
        Span<byte> magic = stackalloc byte[4];
        return reader.ReadAtLeast(magic, magic.Length, throwOnEndOfStream: false) == magic.Length && magic.SequenceEqual("RIFF"u8);
    }

    void DecodeWav()
    {
        (Rate, samples) = WavReader.Read(file.ToArray());
        Length = samples.Length / 2;
    }

    void DecodeVorbis()
    {
        using var vorbis = Open();
        if (IsStreamed)
            return;
        (samples, isMono) = (new float[Length * vorbis.Channels], vorbis.Channels == 1);
        Length = vorbis.ReadAsStored(samples);
    }
}
