using NVorbis;
using OggVorbisEncoder;

namespace Lanelight.Studio.Sounds;

/// <summary>Writes and reads Ogg Vorbis, sample by sample the same length.</summary>
public static class Vorbis
{
    /// <summary>Quality runs from −0.1 (smallest) to 1; 0.4 is a good record, 0.1 a clear voice.</summary>
    public static byte[] Encode(Sound sound, float quality)
    {
        // What the encoder writes for a single channel can't be decoded; the second one costs next to nothing.
        if (sound.Channels is [var only])
            sound = new Sound(sound.Rate, only, only);
        var info = VorbisInfo.InitVariableBitRate(sound.Channels.Length, sound.Rate, quality);
        var (stream, output) = (new OggStream(1), new MemoryStream());
        stream.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        stream.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        stream.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        WritePages(stream, output, all: true);

        // the encoder swallows half a long block at the start: give it silence instead of sound
        var lead = info.CodecSetup.BlockSizes[1] / 2;
        var state = ProcessingState.Create(info);
        state.WriteData([.. sound.Channels.Select(_ => new float[lead])], lead, 0);
        for (var i = 0; i < sound.Length; i += lead)
        {
            state.WriteData(sound.Channels, Math.Min(lead, sound.Length - i), i);
            WritePackets(state, stream, output);
        }
        state.WriteEndOfStream();
        WritePackets(state, stream, output);
        WritePages(stream, output, all: true);
        return output.ToArray();
    }

    public static Sound Decode(byte[] recording)
    {
        using var reader = new VorbisReader(new MemoryStream(recording));
        var (channels, length) = (reader.Channels, (int)reader.TotalSamples);
        var sound = Sound.Silence(reader.SampleRate, channels, length);
        var buffer = new float[4096 * channels];
        for (int at = 0, read; at < length && (read = reader.ReadSamples(buffer) / channels) > 0; at += read)
            for (var i = 0; i < read && at + i < length; i++)
                for (var c = 0; c < channels; c++)
                    sound.Channels[c][at + i] = buffer[i * channels + c];
        return sound;
    }

    public static double SecondsOf(string file)
    {
        using var reader = new VorbisReader(file);
        return reader.TotalTime.TotalSeconds;
    }

    static void WritePackets(ProcessingState state, OggStream stream, Stream output)
    {
        while (!stream.Finished && state.PacketOut(out var packet))
        {
            stream.PacketIn(packet);
            WritePages(stream, output, all: false);
        }
    }

    static void WritePages(OggStream stream, Stream output, bool all)
    {
        while (stream.PageOut(out var page, all))
        {
            output.Write(page.Header);
            output.Write(page.Body);
        }
    }
}
