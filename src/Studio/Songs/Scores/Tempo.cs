namespace Lanelight.Studio.Songs.Scores;

/// <summary>How fast the song goes: from each of these ticks on, so many beats a minute.</summary>
public sealed class Tempo(params (int Tick, int Beats)[] changes)
{
    public IReadOnlyList<(int Tick, int Beats)> Changes => changes;

    /// <summary>At the song's beginning, and what its list shows.</summary>
    public int Beats => changes[0].Beats;

    public int At(int tick) => changes.Last(change => change.Tick <= tick || change.Tick == 0).Beats;

    public double SecondsAt(int tick)
    {
        var seconds = 0.0;
        for (var i = 0; i < changes.Length && changes[i].Tick < tick; i++)
        {
            var end = i + 1 < changes.Length ? Math.Min(tick, changes[i + 1].Tick) : tick;
            seconds += (end - changes[i].Tick) * 240.0 / changes[i].Beats / Clip.Bar;
        }
        return seconds;
    }

    public double Between(int from, int to) => SecondsAt(to) - SecondsAt(from);
}
