using Lanelight.Engine;
using Lanelight.Play;
using Lanelight.Protocol.Charts;

namespace Lanelight.Drive;

/// <summary>
/// Plays the running song on the keyboard. Every press and release is up to the jitter, in seconds, early or late, and along a
/// slide it lifts one key before, with or after pressing the next. The seed decides.
/// </summary>
public sealed class KeyPlayer(double jitter, int seed) : Component
{
    /// <summary>Seconds for which a tapped key is down, and by which a slide's keys overlap or leave a gap.</summary>
    const double Tap = 0.06, Change = 0.05;

    /// <summary>Seconds that a key needs to go down or to come up.</summary>
    const double Travel = 0.005;

    readonly Random chance = new(seed);

    /// <summary>For each lane, the one whose key it presses for that lane's notes.</summary>
    public IReadOnlyList<int> LanesPressed { get; init; } = [0, 1, 2, 3, 4, 5, 6];

    /// <summary>A tapped key goes down once more so many seconds after it came up, where there is time; 0 for never.</summary>
    public double Bounce { get; init; }

    InGameManager? play;
    Queue<KeyEvent>? events;

    protected override void OnLateUpdate()
    {
        if (!play.Exists())
            (play, events) = (Scene.Find<InGameManager>(), null);
        if (play == null || !play.GameStateCurrent_.HasSound())
            return;

        events ??= Plan(play.NoteManager_.Chart);
        while (events.TryPeek(out var next) && next.Second <= play.GetInGameSec() + Time.Delta / 2)
        {
            if (events.Dequeue().IsDown)
                Input.KeyDown(next.Key);
            else
                Input.KeyUp(next.Key);
        }
    }

    Queue<KeyEvent> Plan(PlayableChart chart)
    {
        var strokes = chart.Moments.SelectMany(moment => moment.informationList_).SelectMany(note => StrokesOf(note, chart));
        return new Queue<KeyEvent>(strokes.GroupBy(stroke => LanesPressed[(int)stroke.Lane]).SelectMany(EventsOf).OrderBy(key => key.Second));
    }

    IEnumerable<Stroke> StrokesOf(NoteInformation note, PlayableChart chart)
    {
        var (lane, due) = (note.buttonType_, chart.SecondsAt(note.AbsolutePos));
        foreach (var piece in note.slideNoteList)
        {
            if (piece.buttonType_ == lane)
                continue;
            var change = chart.SecondsAt(piece.AbsolutePos);
            yield return new Stroke(lane, Roughly(due), Roughly(change + chance.Next(-1, 2) * Change));
            (lane, due) = (piece.buttonType_, change);
        }
        var end = note.slideNoteList is [.., var last] ? last.AbsolutePos : note.AfterNoteAbsolutePos;
        yield return new Stroke(lane, Roughly(due), Roughly(Math.Max(due + Tap, chart.SecondsAt(end))));
    }

    /// <summary>A key comes up before it goes down again.</summary>
    IEnumerable<KeyEvent> EventsOf(IGrouping<int, Stroke> lane)
    {
        var (key, strokes) = (LaneKeys.KeyOf(lane.Key), lane.OrderBy(stroke => stroke.Down).ToList());
        for (var i = 0; i < strokes.Count; i++)
        {
            var again = i + 1 < strokes.Count ? strokes[i + 1].Down : double.PositiveInfinity;
            yield return new KeyEvent(strokes[i].Down, key, IsDown: true);
            yield return new KeyEvent(Math.Max(strokes[i].Down, Math.Min(strokes[i].Up, again - Travel)), key, IsDown: false);
            var (second, isTap) = (strokes[i].Up + Bounce, strokes[i].Up - strokes[i].Down <= 2 * Tap);
            if (Bounce > 0 && isTap && second + 2 * Tap < again)
            {
                yield return new KeyEvent(second, key, IsDown: true);
                yield return new KeyEvent(second + Tap / 2, key, IsDown: false);
            }
        }
    }

    double Roughly(double second) => second + (chance.NextDouble() * 2 - 1) * jitter;

    sealed record Stroke(ButtonType Lane, double Down, double Up);

    sealed record KeyEvent(double Second, Key Key, bool IsDown);
}
