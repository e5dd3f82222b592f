using Lanelight.Protocol;
using Lanelight.Server.Calls;

namespace Lanelight.Server.Lives;

/// <summary>
/// Keeps those out of the rooms for a while who let others play for them. Playing badly is no offence, and neither is a lost connection.
/// </summary>
static class BadPlay
{
    const uint IdlePercent = 90, Strikes = 3;
    const ulong Minute = 60_000, PenaltyLength = 10 * Minute, ForgottenAfter = 24 * 60 * Minute;

    /// <summary>Counts a co-op live in which nearly every note was missed, and says whether this is one.</summary>
    public static bool Judge(Call call, MasterMusicDifficultyGetResponse chart, uint missCount)
    {
        if (missCount * 100L < chart.notesQuantity * IdlePercent)
            return false;
        var record = call.Player.Tables.userBadPenalty!;
        record.badCount = call.Now < record.badDate + ForgottenAfter ? record.badCount + 1 : 1;
        (record.userId, record.badDate) = (call.Player.Id, call.Now);
        if (record.badCount >= Strikes)
            record.penaltyDate = call.Now + PenaltyLength;
        return true;
    }

    public static void RequireNoPenalty(Call call)
    {
        if (call.Player.Tables.userBadPenalty!.penaltyDate > call.Now)
            throw new Refusal(409, "penalty");
    }
}
