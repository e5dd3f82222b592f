namespace Lanelight.Studio.Songs.Charts;

/// <summary>
/// What a chart of this difficulty asks for. `Rate`, over the whole song, and `Peak`, in its densest four bars, are judgements
/// a second at 150 beats a minute; `Step` is in 192nds of a bar; `Both` is the part of all moments that take both hands.
/// </summary>
public sealed record Difficulty(
    string Name, double Rate, double Peak, int Step, double LongSeconds, double Both, int FeverNotes, int Lowest, int Highest)
{
    public static readonly Difficulty[] All =
    [
        new("easy", 1.2, 2.0, 48, 1.0, 0.03, 4, 5, 9),
        new("normal", 2.2, 3.5, 16, 0.85, 0.08, 7, 10, 14),
        new("hard", 3.8, 6.0, 12, 0.7, 0.16, 14, 15, 20),
        new("expert", 5.5, 9.0, 12, 0.7, 0.22, 20, 21, 28),
    ];

    public int Index => Array.IndexOf(All, this);

    /// <summary>How much a moment's place in the bar counts: less for beginners, who remember a tune by its long tones.</summary>
    public double Metre => Index == 0 ? 0.4 : 1;

    /// <summary>How much the length of a tone counts.</summary>
    public double Length => Index == 0 ? 2.5 : 1;

    /// <summary>Whether one hand may play while the other holds, and holds may end in a flick.</summary>
    public bool IsForTheSkilled => Index > 1;

    /// <summary>Whether the densest bars need both hands for their runs, so that nothing is held there.</summary>
    public bool RunsAtClimax => Index > 0;

    /// <summary>So long before each new idea the hands rest: half a bar, less for those who can take it.</summary>
    public int Breath => Index switch { 0 => 96, 1 => 72, 2 => 24, _ => 12 };

    /// <summary>A flick is an event: so many bars have one at most.</summary>
    public int BarsPerFlick => Index switch { 0 => 8, 1 => 4, _ => 2 };

    /// <summary>Within the difficulty's range, by how many notes come on average and at the worst.</summary>
    public int LevelOf(Chart chart)
    {
        var (mean, most) = chart.Density();
        var effort = (mean + most / 1.6) / (2 * Rate);
        return Math.Clamp((int)Math.Round(Lowest + (Highest - Lowest) * (effort - 0.65) / 0.6), Lowest, Highest);
    }
}
