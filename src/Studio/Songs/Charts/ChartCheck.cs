/*
 * Tests a finished chart and throws at the first mistake. Check looks at the chart as a whole,
 * then at the fever, the lanes and the hands, and hands its local Wrong to the last two so that
 * their errors name a note's line and bar. The notes must be sorted by tick, as ChartFile.Read
 * leaves them: the first note, the lanes and the hands are all judged in list order.
 */
using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Songs.Charts;

/// <summary>Refuses a chart that two hands can't play or that the game can't use, with the line it is in.</summary>
public static class ChartCheck
{
    const int SkillNotes = 6;

    /// <param name="seconds">The music's length: it must outlast the last note.</param>
    /// <param name="isWhole">Whether it is a whole song: a shortened one may have fewer skill notes.</param>
    public static void Check(string file, Chart chart, Difficulty difficulty, double seconds, bool isWhole)
    {
        BadAssetException Wrong(ChartNote note, string what) => new(file, note.Line, $"bar {note.Tick / Clip.Bar}: {what}");

        // Must come first, as the tests below take the first and the last note for granted.
        if (chart.Notes.Count == 0)
            throw new BadAssetException(file, 1, "the chart has no notes");
        if (chart.Notes[0].Tick < Clip.Bar)
            throw Wrong(chart.Notes[0], "the game leaves out what stands in bar 0");
        // Looks for the latest end, not the last note in the list, because a long note can outlast
        // those that begin after it. In music of 100 seconds an end at 99.75 still passes.
        if (chart.Notes.MaxBy(note => note.End)! is var last && chart.Tempo.SecondsAt(last.End) > seconds - 0.25)
            throw Wrong(last, "the music ends before the last note");

        var skills = chart.Notes.Count(note => note.Mark == NoteMark.Skill);
        if (isWhole ? skills != SkillNotes : skills > SkillNotes)
            throw new BadAssetException(file, 1, $"{skills} skill notes instead of {SkillNotes}: the score sets each by a line such as 'skill 5.1'");
        CheckFever(file, chart, difficulty);
        CheckLanes(chart, Wrong);
        CheckHands(chart, Wrong);
    }

    /// <summary>
    /// A chart without fever commands passes. Otherwise a missing, doubled or swapped phase is
    /// refused, and so is any other name that begins with cmd_fever.
    /// </summary>
    static void CheckFever(string file, Chart chart, Difficulty difficulty)
    {
        var phases = chart.Commands.Where(command => command.Name.StartsWith("cmd_fever")).OrderBy(command => command.Tick).ToList();
        if (phases.Count == 0)
            return;
        if (!phases.Select(command => command.Name).SequenceEqual(["cmd_fever_ready", "cmd_fever_start", "cmd_fever_end"]))
            throw new BadAssetException(file, 1, "a fever is ready, starts and ends, once and in this order");
        var notes = chart.Notes.Count(note => note.Mark == NoteMark.Fever && note.Tick >= phases[0].Tick && note.Tick < phases[1].Tick);
        if (notes < difficulty.FeverNotes)
            throw new BadAssetException(file, 1, $"{notes} fever notes before the fever starts; the players need {difficulty.FeverNotes}");
    }

    static void CheckLanes(Chart chart, Func<ChartNote, string, BadAssetException> wrong)
    {
        // Holds for each lane the last tick that is taken, and the latest note's tick with the
        // length of its quick run.
        var (ends, runs) = (new int[Chart.Lanes], new (int Tick, int Count)[Chart.Lanes]);
        Array.Fill(ends, -1);
        foreach (var note in chart.Notes)
        {
            // Equality counts as taken: after a long note from 192 to 240, a note at 240 is
            // refused and one at 241 passes.
            if (note.Tick <= ends[note.Lane])
                throw wrong(note, $"lane {note.Lane} is still taken by the note before");
            // A slide may move on to other lanes, so it takes only its first tick here.
            ends[note.Lane] = note.Kind == NoteKind.Slide ? note.Tick : note.End;

            var run = runs[note.Lane];
            // Gaps are measured from start to start. Notes at 240, 264 and 288 make a run of 3;
            // one at 313 begins again at 1.
            runs[note.Lane] = note.Tick - run.Tick <= 24 ? (note.Tick, run.Count + 1) : (note.Tick, 1);
            if (runs[note.Lane].Count > Hand.Repeats)
                throw wrong(note, $"more than {Hand.Repeats} quick notes on lane {note.Lane}");
        }
    }

    /// <summary>Follows all ways in which two hands could play the chart; it is wrong where none is left.</summary>
    static void CheckHands(Chart chart, Func<ChartNote, string, BadAssetException> wrong)
    {
        HashSet<(Hand Left, Hand Right)> ways = [(Hand.RestingLeft, Hand.RestingRight)];
        foreach (var moment in chart.Notes.GroupBy(note => note.Tick))
        {
            var notes = moment.OrderBy(note => note.Lane).ToList();
            // Half a beat in seconds: 0.25 at 120 beats a minute.
            var (now, eighth) = (chart.Tempo.SecondsAt(moment.Key), 30.0 / chart.Tempo.At(moment.Key));
            if (notes.Count > 2)
                throw wrong(notes[2], "more notes at once than hands");

            var next = new HashSet<(Hand, Hand)>();
            foreach (var (left, right) in ways)
                if (notes.Count == 2)
                {
                    // The left hand takes the lower lane, so the hands don't cross for a pair.
                    if (left.Reaches(notes[0].Lane, now, eighth, null) && right.Reaches(notes[1].Lane, now, eighth, null))
                        next.Add((left.Strike(notes[0], chart.Tempo), right.Strike(notes[1], chart.Tempo)));
                }
                else
                {
                    // Both branches may add a way, since either hand could take a single note; the
                    // idle hand goes on unchanged.
                    if (left.Reaches(notes[0].Lane, now, eighth, right))
                        next.Add((left.Strike(notes[0], chart.Tempo), right));
                    if (right.Reaches(notes[0].Lane, now, eighth, left))
                        next.Add((left, right.Strike(notes[0], chart.Tempo)));
                }
            // Ways that fail here are dropped for good. The error names this moment's lowest note,
            // though earlier notes may have brought the hands out of reach.
            ways = next.Count > 0 ? next : throw wrong(notes[0], $"no hand can be on lane {notes[0].Lane} in time");
        }
    }
}
