using Lanelight.Engine.Formats;
using NVorbis;

namespace Lanelight.Engine;

/// <summary>Reads an Ogg Vorbis recording as stereo frames; one channel sounds on both sides.</summary>
sealed class VorbisFrames : IDisposable
{
    readonly FileSection file;
    VorbisReader reader;

    public VorbisFrames(FileSection file)
    {
        this.file = file;
        reader = Open();
        if (reader.Channels > 2)
            throw new InvalidDataException($"it has {reader.Channels} channels");
    }

    public int Rate => reader.SampleRate;

    public int Channels => reader.Channels;

    public long Length => reader.TotalSamples;

    /// <summary>Reads stereo frames; fewer than asked for at the end only.</summary>
    public int Read(Span<float> frames)
    {
        // A single channel is read into the second half and then spread over the whole.
        var samples = frames[^(frames.Length / 2 * Channels)..];
        var got = ReadAsStored(samples);
        if (Channels == 1)
            Spread(samples[..got], frames);
        return got;
    }

    /// <summary>Reads samples with as many channels as the recording has.</summary>
    public int ReadAsStored(Span<float> samples)
    {
        int done = 0, got;
        while (done < samples.Length && (got = reader.ReadSamples(samples[done..])) > 0)
            done += got;
        return done / Channels;
    }

    public static void Spread(ReadOnlySpan<float> mono, Span<float> frames)
    {
        for (var i = 0; i < mono.Length; i++)
            frames[i * 2] = frames[i * 2 + 1] = mono[i];
    }

    /// <summary>
    /// Goes to a frame by decoding all before it, some 3 ms for each second: the reader's own way there misses
    /// or never ends near the first and the last page.
    /// </summary>
    public void GoTo(long frame)
    {
        reader.Dispose();
        reader = Open();
        Span<float> passed = new float[8192];
        while (frame > 0)
        {
            var got = Read(passed[..(int)Math.Min(frame * 2, passed.Length)]);
            if (got == 0)
                return;
            frame -= got;
        }
    }

    public void Dispose() => reader.Dispose();

    VorbisReader Open() => new(file.Open()) { ClipSamples = false };
}
