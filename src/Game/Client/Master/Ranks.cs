using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Client;

/// <summary>How good a score is. Difficulties of songs are compared in any case, those of co-op rooms exactly.</summary>
partial class MasterDataManager
{
    public LiveClearRank GetLiveClearRank(uint musicId, string difficultyType, uint score)
    {
        if (MasterMusicUtil.GetMusicDifficulty(musicId, difficultyType) is { } chart)
            return chart.RankOf(score);
        Log.Error($"<not found MasterMusicDifficultyGetResponse> musicId : {musicId}, difficultyType : {difficultyType}");
        return LiveClearRank.D;
    }

    /// <summary>The thresholds of a chart in an everyday room.</summary>
    public MasterMultiLiveScore? GetMasterMultiLiveScore(uint musicId, uint multiLiveDifficultyId, string difficultyType) =>
        ChartsOf(musicId, difficultyType).FirstOrDefault()?.multiLiveScoreMap?.GetValueOrDefault(multiLiveDifficultyId);

    /// <summary>The thresholds of a chart in a room of the week.</summary>
    public MasterMultiLiveScore? GetMasterMultiLiveScore(uint musicId, string multiLiveDifficulty, string musicDifficulty) =>
        ChartsOf(musicId, musicDifficulty)
            .SelectMany(chart => chart.multiLiveScoreMap?.Values.AsEnumerable() ?? [])
            .FirstOrDefault(score => score.multiLiveDifficultyType == multiLiveDifficulty);

    public LiveClearRank GetMultiLiveClearRank(uint musicId, uint multiLiveDifficultyId, string difficultyType, uint score) =>
        RankOf(score, GetMasterMultiLiveScore(musicId, multiLiveDifficultyId, difficultyType));

    public LiveClearRank GetMultiLiveClearRank(uint musicId, string multiLiveDifficulty, string musicDifficultyType, uint score) =>
        RankOf(score, GetMasterMultiLiveScore(musicId, multiLiveDifficulty, musicDifficultyType));

    IEnumerable<MasterMusicDifficultyGetResponse> ChartsOf(uint musicId, string difficulty) =>
        (GetMasterMusicDifficultyList()?.entries ?? [])
            .Where(chart => chart.musicId == musicId && string.Equals(chart.difficulty, difficulty, StringComparison.OrdinalIgnoreCase));

    static LiveClearRank RankOf(uint score, MasterMultiLiveScore? least) => least?.RankOf(score) ?? LiveClearRank.D;
}
