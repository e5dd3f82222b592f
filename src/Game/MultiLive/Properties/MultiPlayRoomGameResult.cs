using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>What the master last knew of every member's play. It stands in for the result of a member who can't send one.</summary>
public sealed class MultiPlayRoomGameResult
{
    /// <summary>By user id in decimal digits.</summary>
    public Dictionary<string, MultiPlayRoomGameResultUser> entries { get; init; } = [];

    /// <summary>An entry of zeros for each member of a party table.</summary>
    public static MultiPlayRoomGameResult Empty(IEnumerable<VaskRoomMember> party) =>
        new() { entries = party.Where(slot => !slot.IsEmpty).ToDictionary(slot => slot.uid, _ => new MultiPlayRoomGameResultUser()) };
}

/// <summary>Only the master's own entry has a count of notes.</summary>
public sealed record MultiPlayRoomGameResultUser(
    ulong userId = 0, int maxCombo = 0, int maxNotes = 0, int score = 0, int perfectCount = 0, int greatCount = 0, int goodCount = 0,
    int badCount = 0, int missCount = 0)
{
    public static MultiPlayRoomGameResultUser Of(SocketOnePersonResultData result) => new(result.UserId, result.MaxCombo, result.MaxNotes,
        result.Score, result.PerfectCount, result.GreatCount, result.GoodCount, result.BadCount, result.MissCount);

    internal bool IsSound() => ((int[])[maxCombo, maxNotes, score, perfectCount, greatCount, goodCount, badCount, missCount])
        .All(number => number is >= 0 and <= SocketMessages.LargestNumber);
}
