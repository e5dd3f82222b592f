using Lanelight.Studio.Sounds;

namespace Lanelight.Studio.Songs.Scores;

/// <summary>A note of the finished arrangement, in 192nds of a bar from the song's start.</summary>
public sealed record Note(int Start, int Length, int Key, double Force)
{
    public bool Accent { get; init; }
    public bool Glides { get; init; }
    /// <summary>Place within a strummed chord, from the first string struck.</summary>
    public int String { get; init; }

    public int End => Start + Length;
}

public sealed record Part(string Name, Instrument Instrument, double Gain, List<Note> Notes)
{
    public bool IsDrums => Instrument.Layers[0].Bank == 128;
}

/// <summary>A stretch of the song. What a chart needs to know stands here too.</summary>
public sealed record Section(string Name, int Bar, int Bars, double Force)
{
    /// <summary>The parts that the player plays along with, the most important first.</summary>
    public string[] Play { get; set; } = [];
    public List<(int Tick, Chord Chord)> Chords { get; } = [];

    public int Start => Bar * Clip.Bar;
    public int End => (Bar + Bars) * Clip.Bar;
}

/// <summary>A moment that a chart marks: a skill note, or the phases of the fever.</summary>
public sealed record Mark(int Tick, string Kind);

/// <summary>A song as it is written in its text: everything but the sound.</summary>
public sealed class Score
{
    public required Line Header { get; init; }
    public required Tempo Tempo { get; set; }
    public bool Loops { get; init; }
    /// <summary>Who sings, and the syllables that they sing.</summary>
    public Timbre? Singer { get; set; }
    public List<(string Consonant, char Vowel)> Syllables { get; } = [];
    public List<Part> Parts { get; } = [];
    public List<Section> Sections { get; } = [];
    public List<Mark> Marks { get; } = [];
    /// <summary>What the song's list shows, by name: title, words, music, ...</summary>
    public Dictionary<string, Line> Facts { get; } = [];

    public int Bars => Sections[^1].Bar + Sections[^1].Bars;

    public Part? Find(string part) => Parts.Find(candidate => candidate.Name == part);

    public Section SectionAt(int tick) => Sections.FindLast(section => section.Start <= tick) ?? Sections[0];

    public Chord ChordAt(int tick) => SectionAt(tick).Chords.FindLast(change => change.Tick <= tick).Chord;
}
