using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Songs.Charts;

/// <summary>
/// Writes what happens on the stage: how the five members move, who stands in a spotlight, and the crowd's glow sticks.
/// A score's `moves` line names the band's own motions: for quiet parts, for loud ones, and the flourish that ends a part.
/// </summary>
public static class StageComposer
{
    const string Nod = "zun", Jump = "jumpMNoAnim";
    const int Beat = Clip.Bar / 4;
    const int Singer = 2;

    /// <summary>From this share of the loudest part's force on, the band moves as one.</summary>
    const double Loud = 0.85;

    /// <summary>The motions that a score may name, and the beats that each is given.</summary>
    static readonly Dictionary<string, int> Motions = new()
    {
        [Nod] = 2,
        [Jump] = 2,
        ["headbang"] = 2,
        ["note_spin"] = 2,
        ["sway"] = 2,
        ["point"] = 2,
        ["wave"] = 4,
        ["skill"] = 4,
    };

    /// <summary>The members' channels from left to right.</summary>
    static readonly int[] Members = [16, 11, 12, 13, 14];

    sealed record Moves(string Quiet, string Loud, string Flourish);

    public static Chart Compose(Score score)
    {
        var chart = new Chart(score.Facts["title"].Rest, score.Tempo, 0);
        var colour = score.Facts.TryGetValue("colour", out var line) ? line.Rest : "default";
        var moves = MovesOf(score);
        var loudest = score.Sections.Max(section => section.Force);
        int? lit = null;
        foreach (var (i, section) in score.Sections.Index())
        {
            var energy = section.Force / loudest;
            chart.Commands.Add(new Command(section.Start, "psy_move_" + CrowdMove(energy), 15));
            chart.Commands.Add(new Command(section.Start, "psy_color_" + (energy == 1 ? "colorful" : i % 3 == 2 ? "white" : colour), 18));

            int? featured = energy > Loud ? null : section.Play is ["lead", ..] && score.Find("lead")?.Singer != null ? Singer : SoloistOf(i);
            MoveSpotlight(chart, section.Start, lit, featured);
            lit = featured;
            for (var bar = 0; bar < section.Bars; bar++)
                Dance(chart, section, bar, energy > Loud, moves, SoloistOf(i));
        }
        return chart;
    }

    static Moves MovesOf(Score score)
    {
        if (!score.Facts.TryGetValue("moves", out var line))
            return new Moves(Nod, Nod, "note_spin");
        return line.Words is [_, var quiet, var loud, var flourish] && line.Words.Skip(1).All(Motions.ContainsKey)
            ? new Moves(quiet, loud, flourish)
            : throw line.Wrong($"expected three motions, for quiet parts, loud ones and their ends: {string.Join(", ", Motions.Keys)}");
    }

    static string CrowdMove(double energy) => energy switch { < 0.72 => "idle", < 0.82 => "sway", < 0.94 => "jump", _ => "cheer" };

    /// <summary>The four beside the singer take turns.</summary>
    static int SoloistOf(int section) => (section % 4) switch { 0 => 0, 1 => 3, 2 => 1, _ => 4 };

    /// <summary>Just after the bar's line, where the members' channels hold their motions.</summary>
    static void MoveSpotlight(Chart chart, int tick, int? from, int? to)
    {
        if (from == to)
            return;
        if (from is { } former)
            chart.Commands.Add(new Command(tick + Beat / 4, "spot_off", Members[former]));
        if (to is { } next)
            chart.Commands.Add(new Command(tick + Beat / 4, "spot_on", Members[next]));
    }

    /// <summary>
    /// In loud parts all jump into each phrase and move as one; in quiet ones neighbours take turns. Each part ends in a
    /// flourish.
    /// </summary>
    static void Dance(Chart chart, Section section, int bar, bool isLoud, Moves moves, int soloist)
    {
        foreach (var (member, channel) in Members.Index())
            for (var beat = 0; beat < 4;)
            {
                var motion = bar == section.Bars - 1 && (isLoud || member == soloist) ? moves.Flourish
                    : isLoud ? (beat == 0 && bar % 4 == 0 ? Jump : beat + Motions[moves.Loud] <= 4 ? moves.Loud : Nod)
                    : (bar + member) % 2 == 0 ? moves.Quiet : Nod;
                chart.Commands.Add(new Command(section.Start + bar * Clip.Bar + beat * Beat, "chara_" + motion, channel));
                beat += Motions[motion];
            }
    }
}
