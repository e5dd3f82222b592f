using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Songs.Charts;

/// <summary>
/// One of the player's hands: where it last was and when, and until when a held note keeps it. Low and High are
/// the lanes that the held note covers.
/// </summary>
public sealed record Hand(bool Right, int Lane, double Struck, double Free, int Low, int High)
{
    /// <summary>No more notes than this on one lane, one after another, in eighths or faster.</summary>
    public const int Repeats = 4;

    /// <summary>Seconds between two strokes of one hand: faster runs need both.</summary>
    public const double Least = 0.157;

    public static readonly Hand RestingLeft = new(false, 1, -9, -9, 1, 1), RestingRight = new(true, 5, -9, -9, 5, 5);

    /// <summary>
    /// Whether it can strike a lane now, while the other hand stays where it is, or moves too (null).
    /// An eighth's time is the measure: in it, a hand gets three lanes far.
    /// </summary>
    public bool Reaches(int lane, double now, double eighth, Hand? other)
    {
        var (rest, jump) = (now - Struck, Math.Abs(lane - Lane));
        if (Free > now - 0.08 || rest < Least || (rest < eighth * 1.1 && jump > 3) || (rest < eighth * 0.6 && jump > 1))
            return false;
        // hands keep to their sides of each other while both are down
        return other is null || (other.Free <= now && now - other.Struck >= 0.3) || (Right ? lane > other.High : lane < other.Low);
    }

    public Hand Strike(ChartNote note, Tempo tempo)
    {
        var (now, end) = (tempo.SecondsAt(note.Tick), tempo.SecondsAt(note.End));
        var lanes = note.Way.Select(stop => stop.Lane).Append(note.Lane).ToList();
        return note.Way.Count == 0
            ? new Hand(Right, note.Lane, now, now, note.Lane, note.Lane)
            : new Hand(Right, note.Way[^1].Lane, end, end, lanes.Min(), lanes.Max());
    }
}
