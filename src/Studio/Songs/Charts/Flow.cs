using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Songs.Charts;

/// <summary>Sees to it that a chart neither wears out the player's hands nor leaves them waiting.</summary>
sealed class Flow(Score score, Moments moments, Difficulty difficulty)
{
    /// <summary>Seconds without a note that feel like a fault.</summary>
    const double Wait = 1.9;

    /// <summary>So many notes may follow each other as fast as sixteenths.</summary>
    const int Run = 16;

    /// <summary>A triplet's step, and a sixteenth's too.</summary>
    const int Quick = 16;

    /// <summary>A note that was added has at least an eighth to itself.</summary>
    int Calm => Math.Max(difficulty.Step, Clip.Bar / 8);

    List<LaneBars> written = [];

    /// <summary>A longer run is broken before each bar.</summary>
    public void TakeBreath(List<Move> moves)
    {
        bool Follows(int i) => i < moves.Count && moves[i].Tick - moves[i - 1].Tick <= Quick
            && score.Tempo.Between(moves[i - 1].Tick, moves[i].Tick) < 0.2;

        for (var first = 0; first < moves.Count;)
        {
            var end = first + 1;
            while (Follows(end))
                end++;
            if (end - first > Run)
            {
                var tired = moves[first..end].Where(move => move.Tick % Clip.Bar >= Clip.Bar - Quick && move.Way.Count == 0).ToList();
                moves.RemoveAll(tired.Contains);
                end -= tired.Count;
            }
            first = end;
        }
    }

    /// <summary>Where the score writes bars of this chart itself, nothing else is left.</summary>
    public void PutIn(List<Move> moves, List<LaneBars> bars)
    {
        written = bars;
        moves.RemoveAll(move => IsWritten(move.Tick));
        for (var i = 0; i < moves.Count; i++)
            if (bars.Exists(part => moves[i].Tick < part.Start && moves[i].End >= part.Start))
                moves[i] = moves[i] with { Kind = NoteKind.Tap, Way = [], EndsInFlick = false };
        moves.AddRange(bars.SelectMany(WrittenBars.MovesOf));
        List<Move> inOrder = [.. moves.OrderBy(move => move.Tick)];
        moves.Clear();
        moves.AddRange(inOrder);
    }

    bool IsWritten(int tick) => written.Exists(part => tick >= part.Start && tick < part.End);

    /// <summary>
    /// A tune is remembered by its rhythm: a bar that would only keep time gets the longest tone beside its strong beats,
    /// or the heaviest stroke where drums lead.
    /// </summary>
    public void KeepRhythm(List<Move> moves)
    {
        static bool IsStrong(int tick) => tick % (Clip.Bar / 2) == 0;
        bool IsFree(int tick) => moves.TrueForAll(move => move.Tick > tick ? move.Tick >= tick + Calm
            : move.Tick <= tick - Calm && move.End + (move.Kind == NoteKind.Slide ? Calm : 0) <= tick);

        foreach (var section in score.Sections)
            foreach (var bar in moments.In(section).GroupBy(moment => moment.Tick / Clip.Bar))
            {
                var taken = moves.FindAll(move => move.Tick / Clip.Bar == bar.Key);
                if (taken.Count == 0 || !taken.TrueForAll(move => IsStrong(move.Tick)))
                    continue;
                var tune = moments.LineOf(bar.Key);
                var best = bar.Where(moment => !IsStrong(moment.Tick) && moment.Tick < section.End - difficulty.Breath
                        // whoever plays an upbeat wants to land on the beat
                        && moment.Tick % Clip.Bar <= Clip.Bar - Calm
                        && tune.Exists(note => note.Start == moment.Tick) && !IsWritten(moment.Tick) && IsFree(moment.Tick))
                    .MaxBy(moment => (moment.Length, moment.Weight));
                if (best == null)
                    continue;
                var before = moves.FindLastIndex(move => move.Tick < best.Tick);
                if (before >= 0 && moves[before] is { Kind: NoteKind.Long, Way: [var end] } held && end.Tick == best.Tick)
                    moves[before] = held with { Way = [end with { Tick = end.Tick - Clip.Bar / 8 }] };
                moves.Insert(before + 1, new Move(best.Tick, NoteKind.Tap, best.Pitch, false));
            }
    }

    /// <summary>Puts a note into the middle of each long wait, unless the band is silent too.</summary>
    public void FillWaits(List<Move> moves)
    {
        var sounds = score.Sections.SelectMany(moments.In).Where(moment => !IsWritten(moment.Tick)).ToList();
        for (var i = 1; i < moves.Count; i++)
        {
            var (from, to) = (moves[..i].Max(move => move.End), moves[i].Tick);
            if (score.Tempo.Between(from, to) <= Wait)
                continue;
            double Worth(Moment moment) => moment.Weight - Math.Abs(moment.Tick - (from + to) / 2.0) / 96;
            if (sounds.Where(moment => moment.Tick >= from + Calm && moment.Tick <= to - Calm).MaxBy(Worth) is { } best)
                moves.Insert(i--, new Move(best.Tick, NoteKind.Tap, best.Pitch, false));
        }
    }

    /// <summary>What two hands can't play is left out; in written bars that is a mistake.</summary>
    public static void CheckWritten(List<ChartNote> notes, List<Move> moves)
    {
        foreach (var move in moves)
            if (move.Written?.FirstOrDefault(note => !notes.Exists(other => other.Tick == note.Tick && other.Lane == note.Lane)) is { } lost)
                throw move.Line!.Wrong($"no hand can be on lane {lost.Lane + 1} at bar {lost.Tick / Clip.Bar} in time");
    }
}
