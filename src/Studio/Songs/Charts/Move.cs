namespace Lanelight.Studio.Songs.Charts;

/// <summary>A note that still looks for its lane.</summary>
public sealed record Move(int Tick, NoteKind Kind, double? Pitch, bool Both)
{
    public List<(int Tick, double Pitch)> Way { get; init; } = [];
    public bool EndsInFlick { get; init; }

    /// <summary>How many lanes lie between both hands' notes, if they can choose.</summary>
    public double Spread { get; init; } = 3.5;

    /// <summary>From left to right, where the score itself gives the lanes.</summary>
    public ChartNote[]? Written { get; init; }

    /// <summary>Of the score, for those.</summary>
    public Line? Line { get; init; }

    public int End => Way.Count == 0 ? Tick : Way[^1].Tick;
    public int Count => (Both ? 2 : 1) * (1 + Way.Count);

    /// <summary>The same with high and low exchanged.</summary>
    public Move Mirrored() => this with { Pitch = 1 - Pitch, Way = [.. Way.Select(stop => (stop.Tick, 1 - stop.Pitch))] };
}
