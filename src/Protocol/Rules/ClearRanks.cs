using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Protocol;

/// <summary>The rank that a score reaches. The game shows it, and the server pays by it.</summary>
public static class ClearRanks
{
    public static LiveClearRank RankOf(this MasterMusicDifficultyGetResponse chart, uint score) =>
        RankOf(score, chart.scoreS, chart.scoreA, chart.scoreB, chart.scoreC);

    /// <summary>What a smaller team is asked for: its share, in hundreds. The tables are made for a full room.</summary>
    public static MasterMultiLiveScore For(this MasterMultiLiveScore fullRoom, int members)
    {
        if (members is <= 0 or >= GameDefine.DeckMemberMaxCount)
            return fullRoom;
        return new()
        {
            musicId = fullRoom.musicId,
            musicDifficulty = fullRoom.musicDifficulty,
            multiLiveDifficultyId = fullRoom.multiLiveDifficultyId,
            multiLiveDifficultyType = fullRoom.multiLiveDifficultyType,
            scoreS = Share(fullRoom.scoreS),
            scoreA = Share(fullRoom.scoreA),
            scoreB = Share(fullRoom.scoreB),
            scoreC = Share(fullRoom.scoreC),
        };

        uint Share(uint score) => (uint)Math.Round(score * (double)members / GameDefine.DeckMemberMaxCount / 100) * 100;
    }

    /// <summary>For the score of a whole co-op team.</summary>
    public static LiveClearRank RankOf(this MasterMultiLiveScore least, uint score) =>
        RankOf(score, least.scoreS, least.scoreA, least.scoreB, least.scoreC);

    /// <summary>The tutorial's live, whose chart is short and can't be lost, is passed with any score.</summary>
    public static LiveClearRank InTutorial(this LiveClearRank rank) => rank == LiveClearRank.D ? LiveClearRank.C : rank;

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
