namespace Lanelight.Studio.Songs.Charts;

/// <summary>
/// What a chart of this difficulty asks for. The rate is in judgements a second at 150 beats a minute, steps are
/// in 192nds of a bar, and `Both` is the part of all moments that take both hands.
/// </summary>
public sealed record Difficulty(
    string Name, double Rate, int Step, double LongSeconds, double Both, int FeverNotes, int Lowest, int Highest)
{
    public static readonly Difficulty[] All =
    [
        new("easy", 1.2, 48, 1.0, 0.03, 4, 5, 9),
        new("normal", 2.2, 24, 0.85, 0.08, 7, 10, 14),
        new("hard", 3.8, 12, 0.7, 0.16, 14, 15, 20),
        new("expert", 5.5, 12, 0.7, 0.22, 20, 21, 26),
    ];

    public int Index => Array.IndexOf(All, this);

    /// <summary>Whether one hand may play while the other holds, and holds may end in a flick.</summary>
    public bool IsForTheSkilled => Index > 1;

    /// <summary>A flick is an event: so many bars have one at most.</summary>
    public int BarsPerFlick => Index switch { 0 => 8, 1 => 4, _ => 2 };

    /// <summary>Makes the last loud sections the densest; harder charts rise steeply enough with the loudness alone.</summary>
    public double FinaleLift => IsForTheSkilled ? 1 : 1.15;

    /// <summary>Within the difficulty's range, by how many notes come on average and at the worst.</summary>
    public int LevelOf(Chart chart)
    {
        var (mean, most) = chart.Density();
        var effort = (mean + most / 1.6) / (2 * Rate);
        return Math.Clamp((int)Math.Round(Lowest + (Highest - Lowest) * (effort - 0.65) / 0.6), Lowest, Highest);
    }
}
