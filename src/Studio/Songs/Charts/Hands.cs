/*
 * Gives each move, taken in order of time, its lanes and hands by a beam search. Play cuts the row
 * into groups of two bars and passes each to Search, which extends the states kept so far through
 * From and Strike. Hand.Reaches rules out strokes, while Comfort, Shape and Stray price those that
 * remain. Each state points back to the one before it, so Play reads off the notes by walking that
 * chain from the end. Lanes found for a group are remembered by its music and favoured when it
 * returns.
 */
using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Songs.Charts;

/// <summary>A note that still looks for its lane.</summary>
public sealed record Move(int Tick, NoteKind Kind, double? Pitch, bool Both)
{
    /// <summary>
    /// Later stops of a held note, in order of Tick; empty for a note that is only struck. Only a
    /// slide takes lanes from these pitches, other kinds stay on their first lane.
    /// </summary>
    public List<(int Tick, double Pitch)> Way { get; init; } = [];
    public bool EndsInFlick { get; init; }

    public int End => Way.Count == 0 ? Tick : Way[^1].Tick;
    /// <summary>
    /// A move for both hands with one stop counts 2 + 1 = 3.
    /// </summary>
    public int Count => (Both ? 2 : 1) + Way.Count;
}

/// <summary>
/// Two hands that play a row of moves. Of all ways to do it they take the most comfortable one that still lets
/// high tones lie right of low ones; music that comes again gets the lanes that it had before.
/// </summary>
public sealed class Hands(Tempo tempo)
{
    /// <summary>
    /// States kept after each move. A way dropped here can't come back, even if it would have ended
    /// cheapest.
    /// </summary>
    const int Ways = 160;

    /// <summary>
    /// The outcome of one move. Notes is empty where it was left out, and the hands and Last values
    /// then stay as they were. LastTime is when the last note began, whereas a hand's Struck is
    /// when its note ended.
    /// </summary>
    sealed record State(Hand Left, Hand Right, bool LastWasRight, int LastLane, double? LastPitch, double LastTime, double Cost, State? Before, ChartNote[] Notes);

    /// <summary>
    /// Belongs to the object, so a second call of Play starts with the lanes that the first one
    /// learned.
    /// </summary>
    readonly Dictionary<string, int[]> memory = [];

    public List<ChartNote> Play(List<Move> moves)
    {
        var state = new State(Hand.RestingLeft, Hand.RestingRight, false, 3, null, -9, 0, null, []);
        foreach (var bars in moves.GroupBy(move => move.Tick / (2 * Clip.Bar)))
        {
            var music = bars.ToList();
            var start = bars.Key * 2 * Clip.Bar;
            // Ticks count from the group's start, so equal music matches wherever it stands.
            // Pitches are rounded: 0.52 and 0.54 read the same.
            var name = string.Join(' ', music.Select(move => $"{move.Tick - start}{move.Kind}{move.Both}{move.Pitch:0.0}{move.Count}"));
            state = Search(state, music, memory.GetValueOrDefault(name));
            // A move left out is stored as -1, which matches no lane, so every lane costs the same
            // extra next time. TryAdd keeps the first version.
            memory.TryAdd(name, [.. Chain(state, music.Count).Select(step => step.Notes.Length > 0 ? step.Notes[0].Lane : -1)]);
        }

        var notes = new List<ChartNote>();
        for (var step = state; step is not null; step = step.Before)
            notes.AddRange(step.Notes);
        notes.Sort((a, b) => a.Tick != b.Tick ? a.Tick - b.Tick : a.Lane - b.Lane);
        return notes;
    }

    /// <summary>
    /// Relies on each move adding exactly one state, even if left out or played by both hands;
    /// otherwise lanes would be remembered for the wrong moves.
    /// </summary>
    static IEnumerable<State> Chain(State last, int count)
    {
        var steps = new List<State>();
        for (var step = last; steps.Count < count; step = step.Before!)
            steps.Add(step);
        steps.Reverse();
        return steps;
    }

    State Search(State start, List<Move> moves, int[]? known)
    {
        List<State> states = [start];
        for (var i = 0; i < moves.Count; i++)
            states = [.. Next(moves[i], known?[i]).OrderBy(state => state.Cost).Take(Ways)];
        // The cheapest, since the list is sorted. Only this one goes on, so a group's lanes are
        // final before the next begins.
        return states[0];

        // what two hands can't play is played by one, or left out
        IEnumerable<State> Next(Move move, int? lane)
        {
            // States that can't play the move drop out as soon as another can.
            foreach (var easier in (Move[])[move, move with { Both = false }])
                if (states.SelectMany(state => From(state, easier, lane)).ToList() is { Count: > 0 } next)
                    return next;
            return states.Select(state => state with { Before = state, Notes = [] });
        }
    }

    IEnumerable<State> From(State state, Move move, int? known)
    {
        if (move.Both)
        {
            // the hand on the tone's side plays it, the other goes with it
            var (low, high) = move.Pitch is null or >= 0.5 ? (move with { Pitch = null }, move) : (move, move with { Pitch = null });
            // The right hand strikes from the state the left one leaves. Before then skips that
            // state, to keep one a move. Gaps of 3 or 4 lanes cost 0.125, of 2 or 5 cost 0.375.
            for (var left = 0; left < Chart.Lanes - 1; left++)
                for (var right = left + 2; right < Math.Min(Chart.Lanes, left + 6); right++)
                    if (Strike(state, low, false, left) is { } first && Strike(first, high, true, right) is { } second)
                        yield return second with
                        {
                            Before = state,
                            Notes = [first.Notes[0], second.Notes[0]],
                            LastLane = high.Pitch is null ? left : right,
                            LastPitch = move.Pitch,
                            Cost = second.Cost + Math.Abs(right - left - 3.5) * 0.25 + Stray(known, left),
                        };
            yield break;
        }
        for (var lane = 0; lane < Chart.Lanes; lane++)
            foreach (var right in (bool[])[false, true])
                if (Strike(state, move, right, lane) is { } next)
                    yield return next with { Cost = next.Cost + Stray(known, lane) };
    }

    /// <summary>
    /// A preference, not a ban: the remembered lane is 3 cheaper than others. For two hands the
    /// left lane is compared, as it is the one stored.
    /// </summary>
    static double Stray(int? known, int lane) => known is null ? 0 : known == lane ? -1.5 : 1.5;

    /// <summary>One hand plays the move on a lane; null where it can't.</summary>
    State? Strike(State state, Move move, bool right, int lane)
    {
        var (hand, other) = right ? (state.Right, state.Left) : (state.Left, state.Right);
        var (now, eighth) = (tempo.SecondsAt(move.Tick), 30.0 / tempo.At(move.Tick));
        if (!hand.Reaches(lane, now, eighth, other) || (move.Both && other.Free > now))
            return null;

        var quick = now - state.LastTime < eighth * 1.3;
        var repeats = RunOn(state, lane, move.Tick);
        if (repeats >= Hand.Repeats)
            return null;

        var (rest, jump) = (now - hand.Struck, Math.Abs(lane - hand.Lane));
        var cost = state.Cost + Comfort(state, right, lane, rest / eighth, jump, quick && !move.Both) + Shape(state, move, lane, now) + repeats * 0.3;
        var way = move.Way.Select(stop => new Stop(stop.Tick, move.Kind == NoteKind.Slide ? LaneOf(stop.Pitch) : lane)).ToList();
        // A slide needs at least one stop, as way[0] is read.
        if (move.Kind == NoteKind.Slide && way.Zip(way.Skip(1), (a, b) => Math.Abs(a.Lane - b.Lane)).Append(Math.Abs(way[0].Lane - lane)).Max() > 3)
            return null;

        var note = new ChartNote(move.Tick, lane, move.Kind) { Way = way, EndsInFlick = move.EndsInFlick };
        var used = hand.Strike(note, tempo);
        return new State(right ? state.Left : used, right ? used : state.Right, right, lane, move.Pitch ?? state.LastPitch, now, cost, state, [note]);
    }

    /// <summary>How many notes came on this lane, each within an eighth of the next.</summary>
    static int RunOn(State? state, int lane, int tick)
    {
        // Only a match moves tick back, so notes on other lanes may lie between. With this lane
        // struck at 0, 24, 48 and 72, a note at 96 counts 4 and is refused.
        var count = 0;
        for (; state is not null && (state.Notes.Length == 0 || tick - state.Notes[0].Tick <= 24); state = state.Before)
            if (state.Notes.Any(note => note.Lane == lane))
                (count, tick) = (count + 1, state.Notes[0].Tick);
        return count;
    }

    /// <summary>Sixteenths alternate; a single hand may run along the lanes in eighths.</summary>
    static double Comfort(State state, bool right, int lane, double eighths, int jump, bool quick)
    {
        var home = right ? 4.8 : 1.2;
        var cost = 0.06 * (lane - home) * (lane - home);
        if (Math.Abs(lane - (right ? state.Left : state.Right).Lane) < 2)
            cost += 0.45;
        if (quick && right == state.LastWasRight)
            cost += eighths < 0.8 ? 2.5 : 0.35 + 0.25 * jump;
        // A lane's distance costs 0.4 after an eighth, 0.2 after two, and 0.5 at most.
        return cost + jump * Math.Min(0.5, 0.4 / Math.Max(0.5, eighths));
    }

    /// <summary>A rising line rises across the lanes, and a tone that comes again stays where it was.</summary>
    static double Shape(State state, Move move, int lane, double now)
    {
        if (move.Pitch is not { } pitch)
            return lane == state.LastLane ? 0.5 : 0.05 * Math.Abs(lane - state.LastLane);
        var cost = 0.7 * Math.Abs(lane - Place(pitch));
        if (state.LastPitch is not { } before || now - state.LastTime > 1.2)
            return cost;
        // Moving with the pitch is free, staying costs 1, moving against it 1.6.
        var (rise, step) = (pitch - before, lane - state.LastLane);
        if (Math.Abs(rise) < 0.02)
            return cost + 0.3 * Math.Abs(step);
        return cost + (step * rise > 0 ? 0 : step == 0 ? 1 : 1.6);
    }

    /// <summary>
    /// Pitch 0.5 lies at lane 3; 0 and 1 fall just outside lanes 0 and 6.
    /// </summary>
    static double Place(double pitch) => -0.2 + pitch * 6.4;

    static int LaneOf(double pitch) => Math.Clamp((int)Math.Round(Place(pitch)), 0, Chart.Lanes - 1);
}
