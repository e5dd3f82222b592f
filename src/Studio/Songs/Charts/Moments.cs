using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Songs.Charts;

/// <summary>
/// A moment of the song at which something sounds. The weight says how much it asks to be played; the pitch
/// runs from 0, the lowest of its surroundings, to 1.
/// </summary>
public sealed record Moment(int Tick, double Weight, double? Pitch)
{
    /// <summary>How long the melody's note sounds on; 0 for a stroke.</summary>
    public int Length { get; init; }
    /// <summary>Strong enough for both hands.</summary>
    public double Force { get; init; }
    public bool Accent { get; init; }
    public bool PhraseEnds { get; init; }
    /// <summary>Where the tone glides to, and how high that is.</summary>
    public List<(int Tick, double Pitch)> Glide { get; init; } = [];
}

/// <summary>Finds the moments that a chart can use. The same music always gives the same moments.</summary>
public sealed class Moments(Score score, Difficulty difficulty)
{
    /// <summary>How much each drum asks to be played, and where it lies between low and high.</summary>
    static readonly Dictionary<int, (double Weight, double Pitch)> Beats = new (string Drum, double Weight, double Pitch)[]
    {
        ("kick", 0.45, 0.15),
        ("snare", 0.5, 0.85),
        ("clap", 0.3, 0.8),
        ("side", 0.35, 0.8),
        ("tom1", 0.5, 0.95),
        ("tom2", 0.5, 0.65),
        ("tom3", 0.5, 0.35),
        ("tom4", 0.5, 0.1),
        ("tom5", 0.5, 0),
        ("crash", 0.6, 0.5),
        ("crash2", 0.5, 0.5),
        ("open", 0.2, 0.7),
        ("hat", 0.12, 0.6),
    }.ToDictionary(beat => Drums.Keys[beat.Drum], beat => (beat.Weight, beat.Pitch));

    static readonly int[] Toms = [.. new[] { "tom1", "tom2", "tom3", "tom4", "tom5" }.Select(drum => Drums.Keys[drum])];
    static readonly int[] Rolling = [Drums.Keys["snare"], .. Toms];

    public List<Moment> In(Section section)
    {
        var found = new SortedDictionary<int, Moment>();
        foreach (var part in score.Parts)
        {
            var rank = Array.IndexOf(section.Play, part.Name);
            var follow = rank switch { < 0 => 0.25, 0 => 1, 1 => 0.75, _ => 0.5 };
            if (part.IsDrums)
                AddBeats(found, part, section, follow);
            else
                AddTones(found, part, section, follow, rank >= 0);
        }
        return [.. found.Values];
    }

    /// <summary>Names a bar by the rhythm of the part that is followed, and by where that rises and falls, in whatever key.</summary>
    public string TuneOf(int bar)
    {
        var line = LineOf(bar);
        return string.Join(' ', line.Select((note, i) => $"{note.Start % Clip.Bar}:{Math.Sign(note.Key - line[Math.Max(0, i - 1)].Key)}"));
    }

    /// <summary>A bar's highest notes in the part that is followed: the first of them that plays at all.</summary>
    public List<Note> LineOf(int bar)
    {
        var notes = score.SectionAt(bar * Clip.Bar).Play.Select(score.Find).OfType<Part>()
            .Select(part => part.Notes.Where(note => note.Start / Clip.Bar == bar).OrderBy(note => note.Start).ToList())
            .FirstOrDefault(found => found.Count > 0) ?? [];
        return [.. notes.GroupBy(note => note.Start).Select(chord => chord.MaxBy(note => note.Key)!)];
    }

    void AddBeats(SortedDictionary<int, Moment> found, Part part, Section section, double follow)
    {
        var strokes = In(part, section).Where(note => note.Force >= 0.45 && Beats.ContainsKey(note.Key)).ToList();
        // a hat that closes is heard as the end of its ringing, not as a stroke
        var notes = strokes.FindAll(note => note.Key != Drums.Keys["hat"]
            || !strokes.Exists(open => open.Key == Drums.Keys["open"] && note.Start - open.Start is > 0 and <= Clip.Bar / 16));
        foreach (var note in notes)
        {
            var (beat, isRoll) = (Beats[note.Key], IsRoll(notes, note));
            var weight = (beat.Weight + (isRoll ? 0.4 : 0)) * follow * (note.Accent ? 1.3 : 1);
            // Toms run down the lanes; a beat under a melody and a snare's roll go to whichever hand is free.
            var hasPlace = follow > 0.5 && (Toms.Contains(note.Key) || (follow == 1 && !isRoll));
            Merge(found, new Moment(note.Start, weight, hasPlace ? beat.Pitch + Sway(note.Start) : null)
            {
                Force = (note.Key == Drums.Crash ? 1.2 : note.Accent ? 0.8 : 0.35) * follow,
            });
        }
    }

    /// <summary>Four strokes within half a bar: a fill, which every player wants to join.</summary>
    static bool IsRoll(List<Note> notes, Note note) =>
        Rolling.Contains(note.Key) && notes.Count(other => Rolling.Contains(other.Key) && Math.Abs(other.Start - note.Start) <= 48) >= 4;

    void AddTones(SortedDictionary<int, Moment> found, Part part, Section section, double follow, bool followed)
    {
        var notes = In(part, section).GroupBy(note => note.Start).Select(chord => chord.MaxBy(note => note.Key)!).ToList();
        for (var i = 0; i < notes.Count; i++)
        {
            var note = notes[i];
            var near = notes.Where(other => Math.Abs(other.Start - note.Start) <= 2 * Clip.Bar).Select(other => other.Key).ToList();
            double Height(int key) => 0.5 + (key - (near.Min() + near.Max()) / 2.0) / Math.Max(7, near.Max() - near.Min());

            var glide = new List<(int, double)>();
            while (notes[i].Glides && i + 1 < notes.Count)
                glide.Add((notes[++i].Start, Height(notes[i].Key)));
            if (glide.Count > 0)
                glide.Add((notes[i].End, Height(notes[i].Key)));

            var rest = (i + 1 < notes.Count ? notes[i + 1].Start : section.End) - notes[i].End;
            var endsPhrase = followed && rest >= Clip.Bar / 4;
            var stress = (note.Accent || glide.Count > 0 ? 0.4 : endsPhrase ? 0.15 : 0) + Math.Min(0.2, note.Length / 480.0) * difficulty.Length;
            Merge(found, new Moment(note.Start, follow * (followed ? 0.9 + stress : 0.5), followed ? Height(note.Key) : null)
            {
                Length = followed ? notes[i].End - note.Start : 0,
                Force = (note.Accent ? 0.8 : 0.3) * follow,
                Accent = followed && note.Accent,
                PhraseEnds = endsPhrase,
                Glide = followed ? glide : [],
            });
        }
    }

    static IEnumerable<Note> In(Part part, Section section) =>
        part.Notes.Where(note => note.Start >= section.Start && note.Start < section.End);

    /// <summary>Several sounds at once are one moment: the strongest leads, the others add to it.</summary>
    void Merge(SortedDictionary<int, Moment> found, Moment moment)
    {
        if (!found.TryGetValue(moment.Tick, out var other))
        {
            found[moment.Tick] = moment with { Weight = moment.Weight + Metre(moment.Tick) };
            return;
        }
        var (first, second) = moment.Weight > other.Weight - Metre(moment.Tick) ? (moment, other) : (other, moment);
        found[moment.Tick] = first with
        {
            Weight = Math.Max(moment.Weight + Metre(moment.Tick), other.Weight) + 0.1,
            Pitch = first.Pitch ?? second.Pitch,
            Length = Math.Max(first.Length, second.Length),
            Force = moment.Force + other.Force,
            Accent = first.Accent || second.Accent,
            PhraseEnds = first.PhraseEnds || second.PhraseEnds,
            Glide = first.Glide.Count > 0 ? first.Glide : second.Glide,
        };
    }

    /// <summary>A drum always has the same pitch; a player's hand would rather walk a little.</summary>
    static double Sway(int tick) => (tick / 24 % 4 - 1.5) * 0.09;

    double Metre(int tick) => difficulty.Metre * (tick % Clip.Bar) switch
    {
        0 => 0.6,
        96 => 0.45,
        48 or 144 => 0.4,
        // the step that leads into a beat matters more than the one behind it
        var part => part % 24 == 0 ? 0.15 : part % 48 == 36 ? 0.1 : 0,
    };
}
