using Lanelight.Studio.Sounds;
using MeltySynth;

namespace Lanelight.Studio.Songs;

/// <summary>Makes a recording from a score: all parts play at once, each on its own track.</summary>
public sealed class Recorder(string fontFile)
{
    public const int Rate = 48000;

    /// <summary>The drums come in groups that are filtered apart.</summary>
    static readonly (string Name, int[] Keys, Instrument Strip)[] Kit =
    [
        ("kick", [35, 36], new("kick") { LowCut = 32, Gain = 0, Bells = { (62, 2, 1.2), (350, -5, 1), (3800, 4, 1.2) } }),
        ("snare", [37, 38, 39, 40], new("snare") { LowCut = 110, Bells = { (210, 2, 1.4), (480, -2, 1), (4800, 2.5, 0.9) }, Room = 0.3, Hall = 0.05 }),
        ("toms", [41, 43, 45, 47, 48, 50], new("toms") { LowCut = 60, Bells = { (400, -4, 1), (3500, 2, 1) }, Room = 0.3, Hall = 0.05 }),
        ("hats", [42, 44, 46], new("hats") { LowCut = 350, Air = 2, Room = 0.08 }),
        ("cymbals", [49, 51, 52, 53, 55, 57, 59], new("cymbals") { LowCut = 280, Air = 1, Room = 0.15, Hall = 0.04 }),
        ("hands", [54, 56, 60, 63, 70, 76, 81], new("hands") { LowCut = 300, Room = 0.2, Hall = 0.05 }),
    ];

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
            if (part.Notes.Count == 0)
                return;
            var sound = new Player(font, score, Rate).Play(part, part.IsDrums ? note => group.Keys.Contains(note.Key) : null);
            var gain = part.Gain + (part.IsDrums ? part.Instrument.Pieces.GetValueOrDefault(group.Name) + part.Instrument.Gain : 0);
            desk.Add(group.Strip, gain, sound);
        });
        return desk.Finish();
    }
}
