using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Songs.Charts;

/// <summary>The lanes that a move had when its music came first, and how much it matters to have them again.</summary>
public sealed record Pattern(int[] Lanes, double Weight)
{
    public Pattern Mirrored() => this with { Lanes = [.. Lanes.Select(lane => Chart.Lanes - 1 - lane)] };

    public double CostOf(int lane) => Lanes.Contains(lane) ? -Weight : Weight;
}

/// <summary>
/// Remembers which lanes each bar's music got: by its tune, so that a richer verse keeps the notes of the plainer one,
/// and less firmly by its bare rhythm.
/// </summary>
public sealed class Patterns(List<Move> moves, Func<int, string> tuneOf)
{
    const double TuneWeight = 2.5, RhythmWeight = 0.8;

    readonly Dictionary<(string Music, int Tick), int[]> lanes = [];
    readonly Dictionary<int, (string Tune, string Rhythm)> bars = moves.GroupBy(move => move.Tick / Clip.Bar).ToDictionary(
        bar => bar.Key,
        bar => (tuneOf(bar.Key), string.Join(' ', bar.Select(move => $"{move.Tick % Clip.Bar}x{move.Count}"))));

    public Pattern? Of(Move move)
    {
        var (bar, tick) = (bars[move.Tick / Clip.Bar], move.Tick % Clip.Bar);
        if (lanes.TryGetValue((bar.Tune, tick), out var known))
            return new Pattern(known, TuneWeight);
        return lanes.TryGetValue((bar.Rhythm, tick), out known) ? new Pattern(known, RhythmWeight) : null;
    }

    public void Remember(IEnumerable<ChartNote> notes, bool areMirrored)
    {
        foreach (var moment in notes.GroupBy(note => note.Tick))
        {
            int[] played = [.. moment.Select(note => areMirrored ? Chart.Lanes - 1 - note.Lane : note.Lane)];
            var bar = bars[moment.Key / Clip.Bar];
            lanes.TryAdd((bar.Tune, moment.Key % Clip.Bar), played);
            lanes.TryAdd((bar.Rhythm, moment.Key % Clip.Bar), played);
        }
    }
}
