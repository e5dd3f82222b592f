using Lanelight.MultiLive;

namespace Lanelight.Play;

/// <summary>How the last play ended, for the screens that come after it.</summary>
public sealed class RhythmGameClearData : SingletonComponent<RhythmGameClearData>
{
    /// <summary>The record of the last play that was finished.</summary>
    public InGameRecord? UserInGameRecord { get; set; }

    /// <summary>The record of the last play that was left before its end.</summary>
    public InGameRecord? LeftInGameRecord { get; set; }

    /// <summary>What this game last knew of the others in a co-op play.</summary>
    public MultiPlayRoomGameResult? OthersAsSeen { get; set; }

    /// <summary>The player left the last play, or its result got lost.</summary>
    public bool RhythmGameInterruptedFlag { get; set; }

    /// <summary>The player comes from a finished play and may be asked for a review.</summary>
    public bool ReviewRequestDialogCheckFlag { get; set; }
}
