using Lanelight.Protocol;

namespace Lanelight.Results;

/// <summary>A member of a finished co-op play, whether or not they are still in the room.</summary>
/// <param name="DisplayIndex">0 to 4: chooses their place on the stage, their colour and their segment of the gauge.</param>
public sealed record MultiPlayResultUserInfo(
    ulong UserId, string UserName, int DisplayIndex, string SituationSkillId, uint LeaderSituationId)
{
    /// <summary>Zeros until a result is known.</summary>
    public SocketOnePersonResultData ResultData { get; set; } = new(UserId, 0, 0, 0, 0, 0, 0, 0, 0);

    /// <summary>Known only of the master's own member.</summary>
    public bool IsGameOver { get; set; }

    public bool IsConnected { get; set; } = true;

    /// <summary>Never for a member who left before they told their count of notes.</summary>
    public bool IsFullCombo => ResultData.MaxCombo > 0 && ResultData.MaxCombo == ResultData.MaxNotes;
}
