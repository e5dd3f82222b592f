using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Protocol;

/// <summary>The rank that a score reaches. The game shows it, and the server pays by it.</summary>
public static class ClearRanks
{
    public static LiveClearRank RankOf(this MasterMusicDifficultyGetResponse chart, uint score) =>
        RankOf(score, chart.scoreS, chart.scoreA, chart.scoreB, chart.scoreC);

    /// <summary>For the score of a whole co-op team.</summary>
    public static LiveClearRank RankOf(this MasterMultiLiveScore least, uint score) =>
        RankOf(score, least.scoreS, least.scoreA, least.scoreB, least.scoreC);

    /// <summary>The rank as messages and picture names spell it: "s" to "d".</summary>
    public static string Letter(this LiveClearRank rank) => rank.ToString().ToLowerInvariant();

    /// <summary>How members see it who talk about the live.</summary>
    public static LiveClearStatus Outcome(this LiveClearRank rank) => rank switch
    {
        LiveClearRank.S => LiveClearStatus.great_success,
        LiveClearRank.D => LiveClearStatus.failure,
        _ => LiveClearStatus.success,
    };

    static LiveClearRank RankOf(uint score, uint s, uint a, uint b, uint c) =>
        score >= s ? LiveClearRank.S : score >= a ? LiveClearRank.A : score >= b ? LiveClearRank.B : score >= c ? LiveClearRank.C
            : LiveClearRank.D;
}
