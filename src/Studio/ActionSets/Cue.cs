using Lanelight.Protocol;
using static Lanelight.Protocol.ActionSetEmote;

namespace Lanelight.Studio.ActionSets;

/// <summary>A cell that a script names. A spot that is named without an offset also says where one looks there.</summary>
readonly record struct Mark(IntVector2 Cell, CharacterDirection Facing = CharacterDirection.None);

/// <summary>What one member does in one beat. Times are tenths of a second.</summary>
sealed record Cue(Line Line, string Who)
{
    public enum Way { None, At, To, Runs, Appears }

    /// <summary>How the member comes to <see cref="Place"/>.</summary>
    public Way Comes { get; init; }

    public Mark Place { get; init; }

    public bool Hides { get; init; }

    public CharacterDirection Direction { get; init; }

    public string? FacedMember { get; init; }

    public IntVector2? FacedCell { get; init; }

    public string Motion { get; init; } = "";

    /// <summary>The motion for all beats from now on in which the member has no other.</summary>
    public string? Keeps { get; init; }

    public EmoteType Emote { get; init; }

    public bool UsesThing { get; init; }

    public int? Length { get; init; }

    public string Text { get; init; } = "";

    public bool Walks => Comes is Way.To or Way.Runs;

    /// <summary>For how long the balloon stays.</summary>
    public int ReadingTime => Text.Length == 0 ? 0 : 13 + Text.Length * 55 / 100;
}
