using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Songs.Charts;

/// <summary>
/// Two hands that play a row of moves. Of all ways to do it they take the most comfortable one that shares the work
/// and lets high tones lie right of low ones; music that comes again gets the lanes that it had before, or their mirror.
/// </summary>
public sealed class LaneChooser(Tempo tempo)
{
    const int Ways = 160;
    const int Middle = Chart.Lanes / 2;

    /// <summary>How much of the lean is left after each note.</summary>
    const double LeanMemory = 0.93;

    /// <summary>What it costs that one hand has more of the work: more in slow music, where either hand could play.</summary>
    const double Balance = 0.4;

    /// <summary>So far it may lean for nothing: a single note to one side is no burden.</summary>
    const double Leeway = 1;

    /// <param name="tuneOf">Names each bar's music; bars of the same name get the same pattern.</param>
    public List<ChartNote> Play(List<Move> moves, Func<int, string> tuneOf)
    {
        var patterns = new Patterns(moves, tuneOf);
        var (state, notes) = (new State(Hand.RestingLeft, Hand.RestingRight), new List<ChartNote>());
        var timesHeard = new Dictionary<string, int>();
        foreach (var bars in moves.GroupBy(move => move.Tick / (2 * Clip.Bar)))
        {
            var tune = $"{tuneOf(2 * bars.Key)}|{tuneOf(2 * bars.Key + 1)}";
            var isMirrored = (timesHeard[tune] = timesHeard.GetValueOrDefault(tune) + 1) % 2 == 0;
            var start = state;
            state = Search(start, isMirrored
                ? bars.Select(move => (move.Mirrored(), patterns.Of(move)?.Mirrored()))
                : bars.Select(move => (move, patterns.Of(move))));

            var played = NotesBetween(start, state);
            patterns.Remember(played, isMirrored);
            notes.AddRange(played);
        }
        return InGroups(notes.OrderBy(note => (note.Tick, note.Lane)));
    }

    static List<ChartNote> NotesBetween(State start, State end)
    {
        var notes = new List<ChartNote>();
        for (var step = end; !ReferenceEquals(step, start); step = step.Before!)
            notes.InsertRange(0, step.Notes);
        return notes;
    }

    /// <summary>A slide that begins while one of the first group runs belongs to the second.</summary>
    static List<ChartNote> InGroups(IEnumerable<ChartNote> notes)
    {
        var (grouped, firstGroupEnd) = (new List<ChartNote>(), -1);
        foreach (var note in notes)
        {
            var isSecond = note.Kind == NoteKind.Slide && note.Tick <= firstGroupEnd;
            if (note.Kind == NoteKind.Slide && !isSecond)
                firstGroupEnd = note.End;
            grouped.Add(isSecond ? note with { Group = 'b' } : note);
        }
        return grouped;
    }

    State Search(State start, IEnumerable<(Move Move, Pattern? Known)> moves)
    {
        List<State> states = [start];
        foreach (var (move, known) in moves)
            states = [.. Next(move, known).OrderBy(state => state.Cost).DistinctBy(state => state.Outlook).Take(Ways)];
        return states[0];

        // what two hands can't play is played by one, or left out
        IEnumerable<State> Next(Move move, Pattern? known)
        {
            if (move.Written is { } written && states.SelectMany(state => AsWritten(state, written)).ToList() is { Count: > 0 } ways)
                return ways;
            if (move.Both && states.SelectMany(state => WithBothHands(state, move, known)).ToList() is { Count: > 0 } chords)
                return chords;
            if (states.SelectMany(state => WithOneHand(state, move with { Both = false }, known)).ToList() is { Count: > 0 } singles)
                return singles;
            return states.Select(state => state with { Before = state, Notes = [] });
        }
    }

    /// <summary>Only the choice of the hand is left.</summary>
    IEnumerable<State> AsWritten(State state, ChartNote[] notes)
    {
        if (notes is [var left, var right])
        {
            if (AreFree(state, left.Tick) && Strike(state, false, left, true) is { } first && Strike(first, true, right, true) is { } second)
                yield return second with { Before = state, Notes = notes };
            yield break;
        }
        foreach (var isRight in (bool[])[false, true])
            if (Strike(state, isRight, notes[0]) is { } next)
                yield return next;
    }

    bool AreFree(State state, int tick) => Math.Max(state.Left.Free, state.Right.Free) <= tempo.SecondsAt(tick);

    IEnumerable<State> WithOneHand(State state, Move move, Pattern? known)
    {
        for (var lane = 0; lane < Chart.Lanes; lane++)
            foreach (var right in (bool[])[false, true])
                if (Strike(state, right, NoteOf(move, lane)) is { } next)
                    yield return (next with { Cost = next.Cost + Shape(state, move, lane) + (known?.CostOf(lane) ?? 0) }).Sang(move, lane);
    }

    /// <summary>The hand on the tone's side plays it, the other goes with it.</summary>
    IEnumerable<State> WithBothHands(State state, Move move, Pattern? known)
    {
        if (!AreFree(state, move.Tick))
            yield break;
        for (var left = 0; left < Middle; left++)
            for (var right = Math.Max(Middle + 1, left + 2); right < Chart.Lanes; right++)
            {
                if (Strike(state, false, NoteOf(move, left), true) is not { } first
                    || Strike(first, true, NoteOf(move, right), true) is not { } second)
                    continue;
                var lead = move.Pitch is null or >= 0.5 ? right : left;
                var spread = Math.Abs(right - left - move.Spread) * 0.7;
                var cost = second.Cost + spread + Shape(state, move, lead) + (known?.CostOf(left) + known?.CostOf(right) ?? 0);
                yield return (second with { Before = state, Notes = [first.Notes[0], second.Notes[0]], Cost = cost }).Sang(move, lead);
            }
    }

    static ChartNote NoteOf(Move move, int lane) =>
        new(move.Tick, lane, move.Kind) { Way = WayOf(move, lane), EndsInFlick = move.EndsInFlick };

    /// <summary>One hand plays the note; null where it can't.</summary>
    State? Strike(State state, bool right, ChartNote note, bool withOther = false)
    {
        var (hand, other) = right ? (state.Right, state.Left) : (state.Left, state.Right);
        var (lane, now, eighth) = (note.Lane, tempo.SecondsAt(note.Tick), 30.0 / tempo.At(note.Tick));
        if (!hand.Reaches(lane, now, eighth, other) || RunOn(state, lane, note.Tick) is not (var repeats and < Hand.Repeats))
            return null;

        var used = hand.Strike(note, tempo);
        var crosses = other.Free > now && (right ? used.Low <= other.High : used.High >= other.Low);
        if (used.Low < 0 || used.High >= Chart.Lanes || crosses)
            return null;

        var isAgain = !withOther && right == state.LastWasRight && now - hand.Struck < eighth * 1.3;
        var lean = state.Lean * LeanMemory + Math.Sign(lane - Middle) * note.Count;
        var burden = Math.Max(0, Math.Abs(lean) - Leeway);
        return state with
        {
            Left = right ? state.Left : used,
            Right = right ? used : state.Right,
            LastWasRight = right,
            Lean = lean,
            Cost = state.Cost + Reach(hand, lane, (now - hand.Struck) / eighth, isAgain) + Room(used, other, now) + repeats * 0.3 +
                Balance * Math.Clamp((now - Math.Max(hand.Struck, other.Struck)) / eighth, 1, 4) * burden * burden,
            Before = state,
            Notes = [note],
        };
    }

    /// <summary>A glide moves one to three lanes at each tone, the way the pitch goes.</summary>
    static List<Stop> WayOf(Move move, int lane)
    {
        var (way, pitch) = (new List<Stop>(), move.Pitch ?? 0.5);
        foreach (var stop in move.Way)
        {
            var rise = move.Kind == NoteKind.Slide ? Place(stop.Pitch) - Place(pitch) : 0;
            (lane, pitch) = (lane + Math.Sign(rise) * Math.Clamp((int)Math.Round(Math.Abs(rise)), 1, move.Both ? 2 : 3), stop.Pitch);
            way.Add(new Stop(stop.Tick, lane));
        }
        return way;
    }

    /// <summary>How many notes came on this lane, each within an eighth of the next.</summary>
    static int RunOn(State? state, int lane, int tick)
    {
        var count = 0;
        for (; state is not null && (state.Notes.Length == 0 || tick - state.Notes[0].Tick <= 24); state = state.Before)
            if (state.Notes.Any(note => note.Lane == lane))
                (count, tick) = (count + 1, state.Notes[0].Tick);
        return count;
    }

    /// <summary>Sixteenths alternate; a single hand may run along the lanes in eighths.</summary>
    static double Reach(Hand hand, int lane, double eighths, bool isAgain)
    {
        var jump = Math.Abs(lane - hand.Lane);
        var again = !isAgain ? 0 : eighths < 0.8 ? 2.5 : 0.35 + 0.25 * jump;
        return again + (jump == 0 && eighths < 2.5 ? 0.35 : jump * Math.Min(0.25, 0.3 / Math.Max(0.5, eighths)));
    }

    /// <summary>Each hand keeps to its own half, as on a keyboard it must, and leaves room beside the other.</summary>
    static double Room(Hand used, Hand other, double now)
    {
        var (home, beyond) = used.Right ? (4.8, Middle - used.Low) : (1.2, used.High - Middle);
        var gap = used.Right ? used.Low - other.High : other.Low - used.High;
        var crowding = gap >= 2 ? 0 : other.Free >= now ? 8 : 0.3;
        return 0.1 * (used.Lane - home) * (used.Lane - home) + 3 * Math.Max(0, beyond) + crowding;
    }

    /// <summary>A rising line rises across the lanes, and a tone that comes again stays where it was.</summary>
    double Shape(State state, Move move, int lane)
    {
        // a slow song's bar is still one line
        const double Line = 2.6;
        if (move.Pitch is not { } pitch)
            return 0;
        var cost = 0.7 * Math.Abs(lane - Place(pitch));
        if (state.Tone is not { } before || tempo.Between(before.Tick, move.Tick) > Line)
            return cost;
        var (rise, step) = (pitch - before.Pitch, lane - before.Lane);
        if (Math.Abs(rise) < 0.02)
            return cost + 0.3 * Math.Abs(step);
        return cost + (step * rise > 0 ? 0 : step == 0 ? 1 : 1.6);
    }

    static double Place(double pitch) => -0.2 + pitch * 6.4;

    /// <summary>One way to have played the moves so far.</summary>
    sealed record State(Hand Left, Hand Right)
    {
        public bool LastWasRight { get; init; }

        /// <summary>The last note that had a pitch.</summary>
        public (int Tick, int Lane, double Pitch)? Tone { get; init; }

        /// <summary>How many more of the latest notes lay right of the middle than left of it.</summary>
        public double Lean { get; init; }
        public double Cost { get; init; }
        public State? Before { get; init; }
        public ChartNote[] Notes { get; init; } = [];

        /// <summary>What the next moves depend on: of ways that agree in it, only the cheapest is followed.</summary>
        public (Hand, Hand, int?, double) Outlook => (Left, Right, Tone?.Lane, Math.Round(Lean));

        public State Sang(Move move, int lane) => move.Pitch is { } pitch ? this with { Tone = (move.Tick, lane, pitch) } : this;
    }
}
