namespace Lanelight.Studio.Songs.Charts;

/// <summary>
/// What a chart of this difficulty asks for. Rates are judgements a second at 150 beats a minute; steps and
/// lengths are 192nds of a bar.
/// </summary>
public sealed record Difficulty(string Name, double Rate, int Step, int LongFrom, double DoubleFrom, int FeverNotes)
{
    public static readonly Difficulty[] All =
    [
        new("easy", 1.2, 48, 96, 1.9, 4),
        new("normal", 2.2, 24, 96, 1.75, 7),
        new("hard", 3.8, 12, 72, 1.55, 14),
        new("expert", 5.5, 12, 72, 1.45, 20),
    ];

    public int Index => Array.IndexOf(All, this);

    /// <summary>5 to 26, by how many notes come on average and at the worst.</summary>
    public static int LevelOf(Chart chart)
    {
        var (mean, most) = chart.Density();
        var effort = mean + most / 1.6;
        ReadOnlySpan<(double Effort, double Level)> scale =
            [(1.2, 5), (2.6, 7), (3.6, 10), (5.4, 13), (7.6, 17), (9.6, 20), (11.4, 23), (13.5, 26)];
        for (var i = 1; i < scale.Length; i++)
            if (effort < scale[i].Effort)
                return Math.Max(5, (int)Math.Round(scale[i - 1].Level + (effort - scale[i - 1].Effort)
                    / (scale[i].Effort - scale[i - 1].Effort) * (scale[i].Level - scale[i - 1].Level)));
        return 26;
    }
}
