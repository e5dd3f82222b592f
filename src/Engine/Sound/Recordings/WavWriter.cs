/*
 * Appends samples behind a header that the constructor writes for an empty recording; Dispose goes
 * back and overwrites it with the real lengths, so the file is complete only then.
 */
namespace Lanelight.Engine;

/// <summary>Writes stereo frames to a WAV file of 16 bits.</summary>
public sealed class WavWriter : IDisposable
{
    const int HeaderBytes = 44;

    readonly BinaryWriter file;

    public WavWriter(string path)
    {
        file = new BinaryWriter(File.Create(path));
        WriteHeader();
    }

    public void Write(ReadOnlySpan<float> frames)
    {
        // Clamped first, as a louder sample would not fit into 16 bits; -1 becomes -32767.
        foreach (var sample in frames)
            file.Write((short)Math.Round(Math.Clamp(sample, -1, 1) * short.MaxValue));
    }

    /// <summary>The header gets its lengths at the end.</summary>
    public void Dispose()
    {
        file.Seek(0, SeekOrigin.Begin);
        WriteHeader();
        file.Dispose();
    }

    void WriteHeader()
    {
        const int FrameBytes = 4;
        // At first the file is empty, and 0 - 44 is raised to 0; after 100 frames it is 444 - 44 =
        // 400.
        var dataBytes = Math.Max(0, (int)file.BaseStream.Length - HeaderBytes);
        file.Write("RIFF"u8);
        file.Write(dataBytes + HeaderBytes - 8);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)2);
        file.Write(Mixer.SampleRate);
        file.Write(Mixer.SampleRate * FrameBytes);
        file.Write((short)FrameBytes);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(dataBytes);
    }
}
