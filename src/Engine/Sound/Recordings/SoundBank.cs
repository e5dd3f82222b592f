using Lanelight.Engine.Formats;

namespace Lanelight.Engine;

/// <summary>The cues of one sheet, ready to be played by name.</summary>
public sealed class SoundBank
{
    readonly Dictionary<string, Recording[]> recordings = [];
    readonly Dictionary<string, int> turns = [];

    internal SoundBank(string name, CueSheet sheet)
    {
        Name = name;
        Cues = [.. sheet.Cues.Select(cue => cue.Name)];
        turns.EnsureCapacity(Cues.Count);
        foreach (var cue in sheet.Cues)
            recordings.TryAdd(cue.Name, [.. cue.Recordings.Select(data => new Recording($"'{cue.Name}' of '{name}'", cue, data))]);
    }

    public string Name { get; }

    /// <summary>The names of the cues, in the order of the sheet.</summary>
    public IReadOnlyList<string> Cues { get; }

    public bool Has(string cue) => recordings.ContainsKey(cue);

    /// <summary>A cue's length in seconds, loops played once; null when there is no such cue.</summary>
    public double? LengthOf(string cue)
    {
        if (!recordings.TryGetValue(cue, out var variants) || variants is [])
            return null;
        variants[0].Prepare();
        return (double)variants[0].Length / variants[0].Rate;
    }

    /// <summary>Decodes all short recordings before it returns; may be called beside the main thread.</summary>
    public void Decode()
    {
        foreach (var recording in Recordings)
            recording.Prepare();
    }

    internal IEnumerable<Recording> Recordings => recordings.Values.SelectMany(variants => variants);

    /// <summary>The next recording of a cue, whose variants take turns.</summary>
    internal Recording? Take(string cue)
    {
        if (!recordings.TryGetValue(cue, out var variants) || variants is [])
            return null;
        if (variants is [var only])
            return only;
        ref var turn = ref System.Runtime.InteropServices.CollectionsMarshal.GetValueRefOrAddDefault(turns, cue, out _);
        return variants[turn++ % variants.Length];
    }
}
