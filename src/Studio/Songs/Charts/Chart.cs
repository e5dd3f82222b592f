using Lanelight.Studio.Songs.Scores;

namespace Lanelight.Studio.Songs.Charts;

public enum NoteKind { Tap, Flick, Long, Slide }

public enum NoteMark { None, Skill, Fever }

/// <summary>A place on a slide's way, or a long note's end.</summary>
public sealed record Stop(int Tick, int Lane);

/// <summary>
/// A note that the player hits, with all that hangs on it: a long note's end, or the places that a slide
/// passes. Ticks are 192nds of a bar.
/// </summary>
public sealed record ChartNote(int Tick, int Lane, NoteKind Kind)
{
    public List<Stop> Way { get; init; } = [];
    public bool EndsInFlick { get; init; }
    public NoteMark Mark { get; set; }
    /// <summary>Which of the two groups of slides it belongs to, so that two can run at once.</summary>
    public char Group { get; init; } = 'a';
    /// <summary>The line of the chart's text that it stands in.</summary>
    public int Line { get; init; }

    public int End => Way.Count == 0 ? Tick : Way[^1].Tick;

    /// <summary>How many judgements it gives.</summary>
    public int Count => 1 + Way.Count;
}

/// <summary>Something that happens at a moment without a touch: a fever's phases, or a move on the stage.</summary>
public sealed record Command(int Tick, string Name, int Channel = 1);

public sealed record Chart(string Title, Tempo Tempo, int Level)
{
    public const int Lanes = 7;

    public List<ChartNote> Notes { get; init; } = [];
    public List<Command> Commands { get; init; } = [];

    public int Count => Notes.Sum(note => note.Count);

    /// <summary>Judgements a second: over the whole chart, and in its densest four bars.</summary>
    public (double Mean, double Most) Density()
    {
        if (Notes.Count == 0)
            return (0, 0);
        var ticks = Notes.SelectMany(note => note.Way.Select(stop => stop.Tick).Prepend(note.Tick)).Order().ToArray();
        var most = 0.0;
        for (var (first, last) = (0, 0); last < ticks.Length; last++)
        {
            while (ticks[last] - ticks[first] >= 4 * Clip.Bar)
                first++;
            most = Math.Max(most, (last - first + 1) / Tempo.Between(ticks[first], ticks[first] + 4 * Clip.Bar));
        }
        return (ticks.Length / Tempo.Between(ticks[0], ticks[^1]), most);
    }
}
