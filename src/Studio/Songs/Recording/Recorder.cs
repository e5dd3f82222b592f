using Lanelight.Studio.Songs.Scores;
using Lanelight.Studio.Sounds;
using MeltySynth;
using Instrument = Lanelight.Studio.Songs.Scores.Instrument;

namespace Lanelight.Studio.Songs.Recording;

/// <summary>Makes a recording from a score: all parts play at once, each on its own track.</summary>
public sealed class Recorder(string fontFile)
{
    public const int Rate = 48000;

    /// <summary>The drums come in groups that are filtered apart.</summary>
    static readonly (string Name, string[] Drums, Instrument Strip)[] Kit =
    [
        ("kick", ["kick"], new("kick") { LowCut = 32, Gain = 0, Bells = { (62, 2, 1.2), (350, -5, 1), (3800, 4, 1.2) } }),
        ("snare", ["side", "snare", "clap", "rim"],
            new("snare") { LowCut = 110, Bells = { (210, 2, 1.4), (480, -2, 1), (4800, 2.5, 0.9) }, Room = 0.3, Hall = 0.05 }),
        ("toms", ["tom1", "tom2", "tom3", "tom4", "tom5"],
            new("toms") { Gain = -3.5, LowCut = 60, Bells = { (400, -4, 1), (3500, 2, 1) }, Room = 0.3, Hall = 0.05 }),
        ("hats", ["hat", "pedal", "open"], new("hats") { LowCut = 350, Air = 2, Room = 0.08 }),
        ("cymbals", ["crash", "crash2", "splash", "china", "ride", "bell"],
            new("cymbals") { Gain = 2.5, LowCut = 280, Air = 1, Room = 0.15, Hall = 0.04 }),
        ("hands", ["tambourine", "cowbell", "bongo", "conga", "shaker", "block", "triangle"],
            new("hands") { LowCut = 300, Room = 0.2, Hall = 0.05 }),
    ];

    /// <summary>Fills and crashes are rare: weighed like the others, they would come out above the whole band.</summary>
    static readonly string[] Rare = ["toms", "cymbals"];

    readonly SoundFont font = new(fontFile);

    public Sound Record(Score score)
    {
        var desk = new Desk(score, Rate);
        var tracks = score.Parts.SelectMany(part => part.IsDrums
            ? Kit.Select(group => (Part: part, Group: group))
            : [(Part: part, Group: ("", [], part.Instrument))]);
        Parallel.ForEach(tracks, track =>
        {
            var (part, group) = track;
            var notes = part.Notes.FindAll(note => !part.IsDrums || group.Drums.Any(drum => Drums.Keys[drum] == note.Key));
            if (notes.Count == 0)
                return;
            var sound = new Player(font, score, Rate).Play(part, notes);
            var gain = part.Gain + (part.IsDrums ? part.Instrument.Pieces.GetValueOrDefault(group.Name) + part.Instrument.Gain : 0);
            // the font's strokes grow with the square of their force
            desk.Add(group.Strip, gain, sound,
                Rare.Contains(group.Name) ? notes.Sum(note => Math.Pow(note.Force, 4)) : null);
        });
        return desk.Finish();
    }
}
