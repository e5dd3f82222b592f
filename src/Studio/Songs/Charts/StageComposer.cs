using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Songs.Charts;

/// <summary>Writes what happens on the stage: how the five members move, and the crowd's glow sticks.</summary>
public static class StageComposer
{
    const string Nod = "chara_zun", Jump = "chara_jumpMNoAnim", Spin = "chara_note_spin";

    /// <summary>The members from left to right.</summary>
    static readonly int[] Members = [16, 11, 12, 13, 14];

    public static Chart Compose(Score score)
    {
        var chart = new Chart(score.Facts["title"].Rest, score.Tempo, 0);
        var colour = score.Facts.TryGetValue("colour", out var line) ? line.Rest : "default";
        var loud = score.Sections.Max(section => section.Force);
        for (var i = 0; i < score.Sections.Count; i++)
        {
            var section = score.Sections[i];
            var ends = i == score.Sections.Count - 1;
            chart.Commands.Add(new Command(section.Start, "psy_move_" + MoveAt(section.Force / loud), 15));
            chart.Commands.Add(new Command(section.Start, "psy_color_" + (section.Force == loud ? "colorful" : i % 2 == 0 ? colour : "white"), 18));
            for (var bar = 0; bar < section.Bars; bar++)
                Dance(chart, section, bar, section.Force / loud, ends);
        }
        return chart;
    }

    static string MoveAt(double energy) => energy switch { < 0.72 => "idle", < 0.82 => "sway", < 0.94 => "jump", _ => "cheer" };

    /// <summary>Quiet parts take turns, loud ones nod together; all jump into a new part and one spins out of it.</summary>
    static void Dance(Chart chart, Section section, int bar, double energy, bool ends)
    {
        var start = section.Start + bar * Clip.Bar;
        var together = energy > 0.85;
        for (var beat = 0; beat < 4; beat++)
            for (var member = 0; member < Members.Length; member++)
            {
                var jumps = beat == 0 && (bar == 0 && together || together && bar % 4 == 0 || ends && bar == section.Bars - 1);
                var spins = beat == 2 && bar == section.Bars - 1 && !ends && member == section.Bar % Members.Length;
                if (jumps || spins || (together ? beat % 2 == 0 || member == 2 : (beat + member) % 2 == 0))
                    chart.Commands.Add(new Command(start + beat * 48, jumps ? Jump : spins ? Spin : Nod, Members[member]));
            }
    }
}
