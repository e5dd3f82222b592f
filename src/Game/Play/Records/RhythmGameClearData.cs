using Lanelight.Engine;

namespace Lanelight.Play;

/// <summary>How the last play ended, for the screens that come after it.</summary>
public sealed class RhythmGameClearData : Component
{
    public static RhythmGameClearData Instance => Kept.Find<RhythmGameClearData>();

    /// <summary>The record of the last play that was finished.</summary>
    public InGameRecord? UserInGameRecord { get; set; }

    /// <summary>The player left the last play, or its result got lost.</summary>
    public bool RhythmGameInterruptedFlag { get; set; }

    /// <summary>The player comes from a finished play and may be asked for a review.</summary>
    public bool ReviewRequestDialogCheckFlag { get; set; }
}
