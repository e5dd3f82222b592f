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

/// <summary>A member of the band, and the syllables that they sing.</summary>
public sealed record Singer(Timbre Voice, IReadOnlyList<(string Consonant, char Vowel)> Syllables);

public sealed record Part(string Name, Instrument Instrument, double Gain, List<Note> Notes)
{
    /// <summary>Null where nobody sings.</summary>
    public Singer? Singer { get; init; }

    public bool IsDrums => Instrument.Layers[0].Bank == 128;
}

/// <summary>A stretch of the song. What a chart needs to know stands here too.</summary>
public sealed record Section(string Name, int Bar, int Bars, double Force)
{
    /// <summary>The parts that the player plays along with, the most important first.</summary>
    public string[] Play { get; set; } = [];
    public List<(int Tick, Chord Chord)> Chords { get; } = [];
    /// <summary>Sections over the same chords have the same words: they share this number, from 0.</summary>
    public int Words { get; set; }

    public int Start => Bar * Clip.Bar;
    public int End => (Bar + Bars) * Clip.Bar;
}

/// <summary>A moment that a chart marks: a skill note, the phases of the fever, or where its densest four bars begin.</summary>
public sealed record Mark(int Tick, string Kind)
{
    public const string Skill = "skill", Hardest = "hardest";

    public bool IsFever => Kind is not (Skill or Hardest);
}

/// <summary>Bars of one difficulty's chart that stand in the score, as lanes from 1 to 7.</summary>
public sealed record LaneBars(Line Line, string Difficulty, int Start, int End, List<Stroke> Strokes);

/// <summary>A song as it is written in its text: everything but the sound.</summary>
public sealed class Score
{
    public required Line Header { get; init; }
    public required Tempo Tempo { get; set; }
    public bool Loops { get; init; }
    public List<Part> Parts { get; } = [];
    public List<Section> Sections { get; } = [];
    public List<Mark> Marks { get; } = [];
    public List<LaneBars> LaneBars { get; } = [];
    /// <summary>What the song's list shows, by name: title, words, music, ...</summary>
    public Dictionary<string, Line> Facts { get; } = [];

    /// <summary>How many notes its hard charts have, beside other songs' as fast as this.</summary>
    public double Effort => Facts.TryGetValue("effort", out var line) ? line.Double(1) / 100 : 1;

    public int Bars => Sections[^1].Bar + Sections[^1].Bars;

    public Part? Find(string part) => Parts.Find(candidate => candidate.Name == part);

    public Section SectionAt(int tick) => Sections.FindLast(section => section.Start <= tick) ?? Sections[0];

    public Chord ChordAt(int tick) => SectionAt(tick).Chords.FindLast(change => change.Tick <= tick).Chord;
}
