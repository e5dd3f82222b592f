namespace Lanelight.Studio.Songs.Scores;

/// <summary>How fast the song goes: from each of these bars on, so many beats a minute.</summary>
public sealed class Tempo(params (int Bar, int Beats)[] changes)
{
    public IReadOnlyList<(int Bar, int Beats)> Changes => changes;

    /// <summary>At the song's beginning, and what its list shows.</summary>
    public int Beats => changes[0].Beats;

    public int At(int tick) => changes.Last(change => change.Bar * Clip.Bar <= tick || change.Bar == 0).Beats;

    public double SecondsAt(int tick)
    {
        var seconds = 0.0;
        for (var i = 0; i < changes.Length && changes[i].Bar * Clip.Bar < tick; i++)
        {
            var end = i + 1 < changes.Length ? Math.Min(tick, changes[i + 1].Bar * Clip.Bar) : tick;
            seconds += (end - changes[i].Bar * Clip.Bar) * 240.0 / changes[i].Beats / Clip.Bar;
        }
        return seconds;
    }

    public double Between(int from, int to) => SecondsAt(to) - SecondsAt(from);
}
