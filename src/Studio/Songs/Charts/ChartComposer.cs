using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Songs.Charts;

/// <summary>
/// Writes a chart from a score: picks the moments that matter most until the difficulty's density is reached,
/// decides what kind of note each becomes, and lets two hands find its lane.
/// </summary>
public sealed class ChartComposer(Score score, Difficulty difficulty)
{
    const double LoudForce = 0.9;
    const int Phrase = 4 * Clip.Bar;

    readonly Moments moments = new(score, difficulty);

    /// <summary>Beginners get as many notes in a song that is hard for others.</summary>
    readonly double effort = difficulty.IsForTheSkilled ? score.Effort : 1;

    /// <summary>Where the densest phrase begins: it ends the last chorus, if the score doesn't name another.</summary>
    readonly int climax = score.Marks.Find(mark => mark.Kind == Mark.Hardest)?.Tick
        ?? score.Sections.OrderBy(s => Math.Min(s.Bars, 8)).ThenBy(s => s.Force).Last().End - Phrase;

    public Chart Compose(string title)
    {
        var moves = new List<Move>();
        var climaxMoves = Choose(score.SectionAt(climax), climax, difficulty.Peak * effort, int.MaxValue);
        foreach (var (section, rate) in Rates())
            moves.AddRange(WithHighlights(WithFewFlicks(MovesIn(section, rate, climaxMoves), section), section));
        WithQuietSlides(moves);
        // the last note is worth waiting for
        if (difficulty.Index > 0 && moves[^1].Kind is NoteKind.Tap or NoteKind.Flick)
            moves[^1] = moves[^1] with { Kind = NoteKind.Flick, Both = true };
        Tidy(moves);
        // both hands must be free for a highlight
        foreach (var highlight in moves.FindAll(move => move is { Both: true, Kind: not NoteKind.Tap }))
            moves.RemoveAll(move => move.Way.Count == 0 && highlight.Tick - move.Tick is > 0 and < Clip.Bar / 8);

        var flow = new Flow(score, moments, difficulty);
        flow.TakeBreath(moves);
        flow.PutIn(moves, [.. score.LaneBars.Where(bars => bars.Difficulty == difficulty.Name)]);
        if (!difficulty.IsForTheSkilled)
            flow.KeepRhythm(moves);
        flow.FillWaits(moves);

        var notes = new LaneChooser(score.Tempo).Play(moves, moments.TuneOf);
        Flow.CheckWritten(notes, moves);
        var chart = new Chart(title, score.Tempo, 0) { Notes = notes };
        MarkSkills(chart);
        MarkFever(chart);
        return chart with { Level = difficulty.LevelOf(chart) };
    }

    /// <summary>The louder a section, the denser; what the climax takes for itself, all others spare.</summary>
    IEnumerable<(Section Section, double Rate)> Rates()
    {
        var (low, high) = (score.Sections.Min(s => s.Force), score.Sections.Max(s => s.Force));
        double Energy(Section s) =>
            (0.75 + (0.5 + 0.12 * difficulty.Index) * (s.Force - low) / Math.Max(0.01, high - low)) * (s.Bar == 0 ? 0.8 : 1);
        var mean = score.Sections.Sum(s => s.Bars * Energy(s)) / score.Bars;
        var rest = effort * (difficulty.Rate * score.Bars - difficulty.Peak * 4) / (score.Bars - 4);
        return score.Sections.Select(s => (s, rest * Energy(s) / mean));
    }

    /// <summary>
    /// Four bars at a time, so that no phrase is left out because another is louder. None gets as many notes as the climax.
    /// </summary>
    IEnumerable<Move> MovesIn(Section section, double rate, List<Move> climaxMoves)
    {
        for (var start = section.Start; start < section.End; start += Phrase)
            foreach (var move in start == climax ? climaxMoves : Choose(section, start, rate, CountOf(climaxMoves) * 7 / 8))
                yield return move;
    }

    static int CountOf(List<Move> moves) => moves.Sum(move => move.Count);

    /// <summary>Of the accents and phrase ends within a few bars only the last stays a flick, and for one hand.</summary>
    List<Move> WithFewFlicks(IEnumerable<Move> moves, Section section) =>
    [
        .. from move in moves
           group move by (move.Tick - section.Start) / (difficulty.BarsPerFlick * Clip.Bar) into bars
           let last = bars.LastOrDefault(move => move.Kind == NoteKind.Flick || move.EndsInFlick)
           from move in bars
           select move == last ? move with { Both = false }
               : move with { Kind = move.Kind == NoteKind.Flick ? NoteKind.Tap : move.Kind, EndsInFlick = false },
    ];

    /// <summary>A loud section begins with both hands: for the skilled with two flicks, and its last glide takes both too.</summary>
    List<Move> WithHighlights(List<Move> moves, Section section)
    {
        if (section.Force < LoudForce)
            return moves;
        if (moves is [{ Kind: NoteKind.Tap } first, ..] && first.Tick == section.Start &&
            !score.Marks.Contains(new Mark(first.Tick, Mark.Skill)))
            moves[0] = first with { Kind = difficulty.IsForTheSkilled ? NoteKind.Flick : NoteKind.Tap, Both = true };
        if (difficulty.IsForTheSkilled && moves.FindLastIndex(move => move.Kind == NoteKind.Slide) is var glide and >= 0)
            moves[glide] = moves[glide] with { Both = true };
        return moves;
    }

    /// <summary>However quiet the music is before a fever, there must be notes enough to earn it, and some to miss.</summary>
    int LeastBetween(int start, int end)
    {
        var phases = score.Marks.Where(mark => mark.IsFever).ToList();
        if (phases.Count != 3)
            return 1;
        var shared = Math.Min(end, phases[1].Tick) - Math.Max(start, phases[0].Tick);
        return 1 + (int)(difficulty.FeverNotes * 1.25 * Math.Max(0, shared) / (phases[1].Tick - phases[0].Tick));
    }

    /// <summary>The same weight means the same music: takes all of a phrase's moments above a weight, or none.</summary>
    List<Move> Choose(Section section, int start, double rate, int most)
    {
        var end = Math.Min(start + Phrase, section.End);
        var all = moments.In(section)
            .Where(moment => moment.Tick >= Math.Max(start, 2 * Clip.Bar) && moment.Tick < end && !IsBreath(moment, section))
            .Select(moment => start == climax && difficulty.RunsAtClimax ? moment with { Length = 0, Glide = [] } : moment)
            .ToList();
        var choices = all.Select(moment => Math.Round(moment.Weight, 2)).Distinct().OrderDescending()
            .Select(least => WithQuietSlides(Moves(Pick(all, least), difficulty.Both * rate / difficulty.Rate)))
            .ToList();

        // a fast song asks for as many notes a bar as a slow one
        var wanted = rate * 4 * 60 / 150 * (end - start) / Clip.Bar;
        // rather too few than too many
        double Distance(List<Move> moves) => CountOf(moves) is var count && count > wanted ? 1.5 * (count - wanted) : wanted - count;
        return choices.OrderBy(moves => CountOf(moves) > most).ThenBy(Distance)
            .FirstOrDefault(moves => moves.Count(move => move.Kind != NoteKind.Slide) >= LeastBetween(start, end))
            ?? choices.LastOrDefault() ?? [];
    }

    bool IsBreath(Moment moment, Section section) =>
        section.End - moment.Tick <= difficulty.Breath && section != score.Sections[^1];

    List<Moment> Pick(List<Moment> all, double least)
    {
        var taken = new SortedDictionary<int, Moment>();
        foreach (var moment in all.Where(moment => Math.Round(moment.Weight, 2) >= least)
            .OrderByDescending(moment => Math.Round(moment.Weight, 2)).ThenBy(moment => moment.Tick))
            if (!taken.Keys.Any(tick => Math.Abs(tick - moment.Tick) < difficulty.Step))
                taken[moment.Tick] = moment;
        return [.. taken.Values];
    }

    /// <summary>The strongest moments that leave both hands time take both; those that are equally strong all do, or none.</summary>
    List<Move> Moves(List<Moment> taken, double shareOfBoth)
    {
        bool LeavesTime(int i) => taken[i].Glide.Count == 0
            && (i == 0 || score.Tempo.Between(taken[i - 1].Tick, taken[i].Tick) >= Hand.Least)
            && (i == taken.Count - 1 || score.Tempo.Between(taken[i].Tick, taken[i + 1].Tick) >= Hand.Least);

        var forces = taken.Where((_, i) => LeavesTime(i)).Select(moment => Math.Round(moment.Force, 2)).ToList();
        var least = forces.Where(force => force >= 0.6).Append(double.MaxValue).Distinct()
            .MinBy(limit => Math.Abs(forces.Count(force => force >= limit) - taken.Count * shareOfBoth));
        return [.. taken.Select((moment, i) => MoveOf(moment, Math.Round(moment.Force, 2) >= least && LeavesTime(i)))];
    }

    Move MoveOf(Moment moment, bool both)
    {
        var endsInFlick = moment.PhraseEnds && difficulty.IsForTheSkilled;
        if (moment.Glide.Count > 0)
            return new Move(moment.Tick, NoteKind.Slide, moment.Pitch, false) { Way = moment.Glide, EndsInFlick = endsInFlick };
        if (score.Tempo.Between(moment.Tick, moment.Tick + moment.Length) >= difficulty.LongSeconds)
            return new Move(moment.Tick, NoteKind.Long, moment.Pitch, false)
            {
                Way = [(moment.Tick + moment.Length / 24 * 24, moment.Pitch ?? 0.5)],
                EndsInFlick = endsInFlick,
            };
        return new Move(moment.Tick, moment.Accent || moment.PhraseEnds ? NoteKind.Flick : NoteKind.Tap, moment.Pitch, both)
        {
            // close together for soft chords, from shore to shore for crashes
            Spread = Math.Clamp(2 + (moment.Force - 0.85) * 4, 2, 6),
        };
    }

    /// <summary>Only the skilled play beside a slide.</summary>
    List<Move> WithQuietSlides(List<Move> moves)
    {
        if (!difficulty.IsForTheSkilled)
            foreach (var slide in moves.FindAll(move => move.Kind == NoteKind.Slide))
                moves.RemoveAll(move => move.Tick > slide.Tick && move.Tick < slide.End + difficulty.Step);
        return moves;
    }

    /// <summary>Long notes give way to what comes next, or become taps where too little is left.</summary>
    void Tidy(List<Move> moves)
    {
        for (var i = 0; i < moves.Count; i++)
        {
            if (moves[i].Kind != NoteKind.Long)
                continue;
            var next = i + 1 < moves.Count ? moves[i + 1].Tick : int.MaxValue;
            var end = moves[i].Way[0].Tick;
            // only the skilled play beside a held note, and only while a hand is free
            var isAHandFree = difficulty.IsForTheSkilled && !moves[i].Both && !moves[..i].Exists(held => held.End > next - 12);
            if (end > next - 12 && (!isAHandFree || next - moves[i].Tick < 24))
                end = next - 24;
            // runs and highlights need both hands
            for (var j = i + 1; j < moves.Count && moves[j].Tick <= end; j++)
                if (moves[j] is { Both: true, Kind: not NoteKind.Tap }
                    || (j > i + 1 && score.Tempo.Between(moves[j - 1].Tick, moves[j].Tick) < Hand.Least))
                    end = moves[j].Tick - 24;
            moves[i] = end - moves[i].Tick >= 36
                ? moves[i] with { Way = [(end, moves[i].Way[0].Pitch)] }
                : moves[i] with { Kind = NoteKind.Tap, Way = [], EndsInFlick = false };
        }
    }

    void MarkSkills(Chart chart)
    {
        foreach (var mark in score.Marks.Where(mark => mark.Kind == Mark.Skill))
        {
            var note = chart.Notes.Where(note => note.Kind is NoteKind.Tap or NoteKind.Long && note.Mark == NoteMark.None)
                .MinBy(note => Math.Abs(note.Tick - mark.Tick));
            note?.Mark = NoteMark.Skill;
        }
    }

    /// <summary>Half as many fever notes again as all players need, spread over the fever's chance.</summary>
    void MarkFever(Chart chart)
    {
        var phases = score.Marks.Where(mark => mark.IsFever).ToList();
        if (phases.Count != 3)
            return;
        foreach (var mark in phases)
            chart.Commands.Add(new Command(mark.Tick, "cmd_fever_" + mark.Kind));
        var (from, to) = (phases[0], phases[1]);

        var free = chart.Notes.Where(note => note.Tick > from.Tick && note.Tick < to.Tick && note.Mark == NoteMark.None
            && note.Kind != NoteKind.Slide).ToList();
        var count = Math.Min(free.Count, difficulty.FeverNotes * 3 / 2);
        for (var i = 0; i < count; i++)
            free[i * free.Count / count].Mark = NoteMark.Fever;
    }
}
