using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Songs.Charts;

/// <summary>Moves of the bars that a score writes lane by lane.</summary>
static class WrittenBars
{
    /// <summary>What is held ends so much before the next sign, to leave the hand time.</summary>
    const int Release = 12;

    public static IEnumerable<Move> MovesOf(LaneBars bars)
    {
        for (var i = 0; i < bars.Strokes.Count; i++)
        {
            var first = i;
            while (bars.Strokes[i].Glides && i + 1 < bars.Strokes.Count)
                i++;
            yield return MoveOf(bars.Line, bars.Strokes[first..(i + 1)]);
        }
    }

    static Move MoveOf(Line line, List<Stroke> strokes)
    {
        var (head, last) = (strokes[0], strokes[^1]);
        if (strokes.Exists(stroke => stroke.Tone != Tone.Degree || stroke.Values.Max() > Chart.Lanes || stroke.Values.Length > 2
            || stroke.Values.Length != head.Values.Length))
            throw line.Wrong($"bar {head.Start / Clip.Bar}: lanes are 1 to 7, or two for both hands: 1+7");

        var isFlick = last.Stress == Stress.Accent;
        var kind = strokes.Count > 1 ? NoteKind.Slide : last.Held ? NoteKind.Long : isFlick ? NoteKind.Flick : NoteKind.Tap;
        var notes = head.Values.Order().Select((_, hand) =>
        {
            int LaneOf(Stroke stroke) => stroke.Values.Order().ElementAt(hand) - 1;
            var way = strokes.Skip(1).Select(stroke => new Stop(stroke.Start, LaneOf(stroke))).ToList();
            if (last.Held)
                way.Add(new Stop(last.Start + last.Length - Release, LaneOf(last)));
            return new ChartNote(head.Start, LaneOf(head), kind) { Way = way, EndsInFlick = isFlick && way.Count > 0 };
        }).ToArray();
        return new Move(head.Start, kind, null, notes.Length == 2)
        {
            Way = [.. notes[0].Way.Select(stop => (stop.Tick, 0.5))],
            EndsInFlick = notes[0].EndsInFlick,
            Written = notes,
            Line = line,
        };
    }
}
