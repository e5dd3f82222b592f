using Lanelight.Engine.Formats;

namespace Lanelight.Engine;

/// <summary>One recording of a cue. A short one is decoded before its first use, a long one while it plays.</summary>
sealed class Recording(string name, Cue cue, FileSection file)
{
    /// <summary>Vorbis may overshoot full scale, so that is half of what a sample can hold.</summary>
    const float FullScale = 16384;

    readonly Lock decoding = new();
    volatile bool isReady;

    /// <summary>All of a short recording: one channel, or two interleaved. A song of two minutes takes 21 MB.</summary>
    short[] samples = [];
    bool isMono;

    public float Volume => cue.Volume;

    public bool IsStreamed => cue.Streamed;

    public int LoopStart => cue.LoopStart;

    /// <summary>The frame at which a loop turns back.</summary>
    public long LoopEnd => HasLoop ? Math.Min(cue.LoopEnd, Length) : Length;

    /// <summary>Whether the cue repeats by itself.</summary>
    public bool HasLoop => cue.LoopEnd > 0;

    /// <summary>Whether silence follows what was recorded.</summary>
    public bool HasRest => cue.Rest > 0;

    public bool IsReady => isReady;

    public bool IsDamaged { get; private set; }

    public int Rate { get; private set; } = Mixer.SampleRate;

    public long Length { get; private set; }

    public VorbisFrames Open()
    {
        var vorbis = new VorbisFrames(file);
        (Rate, Length) = (vorbis.Rate, vorbis.Length + cue.Rest);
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
            for (var i = 0; i < frames.Length; i++)
                frames[i] = samples[from + i / 2] / FullScale;
        else
            for (var i = 0; i < frames.Length; i++)
                frames[i] = samples[from * 2 + i] / FullScale;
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
        (Rate, var decoded) = WavReader.Read(file.ToArray());
        samples = new short[decoded.Length];
        Keep(decoded, 0);
        Length = samples.Length / 2;
    }

    void DecodeVorbis()
    {
        using var vorbis = Open();
        if (IsStreamed)
            return;
        (samples, isMono) = (new short[Length * vorbis.Channels], vorbis.Channels == 1);
        Length = 0;
        var portion = new float[4096];
        while (vorbis.ReadAsStored(portion) is > 0 and var frames)
        {
            Keep(portion.AsSpan(0, frames * vorbis.Channels), (int)Length * vorbis.Channels);
            Length += frames;
        }
        Length += cue.Rest;
    }

    void Keep(ReadOnlySpan<float> decoded, int from)
    {
        for (var i = 0; i < decoded.Length; i++)
            samples[from + i] = (short)Math.Clamp(MathF.Round(decoded[i] * FullScale), short.MinValue, short.MaxValue);
    }
}
