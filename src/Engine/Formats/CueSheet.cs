using System.Text;

namespace Lanelight.Engine.Formats;

/// <summary>
/// A sound that can be asked for by name. Of several recordings each play takes another one.
/// A loop runs from LoopStart to LoopEnd, in samples; LoopEnd 0 means that the cue ends by itself.
/// </summary>
public sealed record Cue(string Name, IReadOnlyList<FileSection> Recordings)
{
    public float Volume { get; init; } = 1;
    public int LoopStart { get; init; }
    public int LoopEnd { get; init; }

    /// <summary>Samples of silence with which a cue ends that has no loop.</summary>
    public int Rest { get; init; }

    /// <summary>Whether the cue is decoded while it plays, as long ones are; short ones are decoded when their sheet is loaded.</summary>
    public bool Streamed { get; init; }
}

/// <summary>Cues that are loaded and dropped together. Recordings are Ogg Vorbis; one that several cues share is in the file once.</summary>
public sealed record CueSheet(IReadOnlyList<Cue> Cues)
{
    public byte[] ToBytes()
    {
        using var memory = new MemoryStream();
        var places = new Dictionary<FileSection, int>();
        using (var writer = new BinaryWriter(memory, Encoding.UTF8, leaveOpen: true))
        {
            writer.Write(Cues.Count);
            foreach (var cue in Cues)
            {
                writer.Write(cue.Name);
                writer.Write(cue.Volume);
                writer.Write(cue.LoopStart);
                // What loops has no end, so one number tells both.
                writer.Write(cue.LoopEnd > 0 ? cue.LoopEnd : -cue.Rest);
                writer.Write(cue.Streamed);
                writer.Write(cue.Recordings.Count);
                foreach (var recording in cue.Recordings)
                {
                    if (!places.TryAdd(recording, places.Count))
                    {
                        writer.Write(~places[recording]);
                        continue;
                    }
                    writer.Write(recording.Length);
                    writer.Write(recording.ToArray());
                }
            }
        }
        return memory.ToArray();
    }

    /// <summary>Reads a cue sheet; its recordings stay in the file.</summary>
    public static CueSheet Read(FileSection file)
    {
        using var reader = new BinaryReader(new BufferedStream(file.Open(), 1024));
        var cues = new Cue[reader.ReadInt32()];
        var found = new List<FileSection>();
        for (var i = 0; i < cues.Length; i++)
        {
            var (name, volume) = (reader.ReadString(), reader.ReadSingle());
            var (start, end, streamed) = (reader.ReadInt32(), reader.ReadInt32(), reader.ReadBoolean());
            var recordings = new FileSection[reader.ReadInt32()];
            for (var r = 0; r < recordings.Length; r++)
            {
                var length = reader.ReadInt32();
                if (length >= 0)
                {
                    found.Add(file.Part(reader.BaseStream.Position, length));
                    reader.BaseStream.Seek(length, SeekOrigin.Current);
                }
                recordings[r] = length < 0 ? found[~length] : found[^1];
            }
            cues[i] = new Cue(name, recordings)
            {
                Volume = volume,
                LoopStart = start,
                LoopEnd = Math.Max(0, end),
                Rest = Math.Max(0, -end),
                Streamed = streamed,
            };
        }
        return new CueSheet(cues);
    }
}
