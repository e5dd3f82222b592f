/*
 * Finds the format and data chunks of a WAV file by name, whatever order they have, and turns the
 * samples into floats from -1 to just below 1.
 */
using System.Runtime.InteropServices;

namespace Lanelight.Engine.Formats;

/// <summary>Reads a WAV file of 16 bits as stereo frames; one channel sounds on both sides.</summary>
static class WavReader
{
    public static (int Rate, float[] Frames) Read(byte[] file)
    {
        var format = MemoryMarshal.Read<Format>(Chunk(file, "fmt "u8));
        if (format is not { Encoding: 1, Channels: 1 or 2, Rate: > 0, Bits: 16 })
            throw new InvalidDataException("it is no PCM of 16 bits in one or two channels");

        var samples = MemoryMarshal.Cast<byte, short>(Chunk(file, "data"u8));
        // Dividing first drops half a frame: 5 stereo samples give 4 floats, while 3 mono ones
        // give 6, each sample twice.
        var frames = new float[samples.Length / format.Channels * 2];
        for (var i = 0; i < frames.Length; i++)
            frames[i] = samples[format.Channels == 2 ? i : i / 2] / 32768f;
        return (format.Rate, frames);
    }

    static ReadOnlySpan<byte> Chunk(ReadOnlySpan<byte> file, ReadOnlySpan<byte> name)
    {
        for (var rest = file[12..]; rest.Length >= 8;)
        {
            var length = (int)Math.Min(MemoryMarshal.Read<uint>(rest[4..]), rest.Length - 8);
            if (rest.StartsWith(name))
                return rest.Slice(8, length);
            // Chunks are padded to even length, so one of 5 bytes moves on by 14, header included.
            rest = rest[Math.Min(rest.Length, 8 + length + length % 2)..];
        }
        throw new InvalidDataException("a chunk is missing");
    }

    /// <summary>
    /// The fields lie as in the file, 16 bytes without gaps; their order must stay.
    /// </summary>
    readonly record struct Format(short Encoding, short Channels, int Rate, int BytesPerSecond, short FrameBytes, short Bits);
}
