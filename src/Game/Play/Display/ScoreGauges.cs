using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>The bar of the play's score: a player's own, or in a co-op play that of all together.</summary>
public interface IScoreGauge
{
    ProgressBar slider { get; set; }

    /// <summary>The score at which the bar is full.</summary>
    int scoreMax { get; set; }

    /// <summary>The sprites are the players' shares of a co-op bar, by display index.</summary>
    void Initialize(IReadOnlyList<Sprite> gaugeList);

    void SetSliderValue(float value);

    void SetForegroundAlpha(float value);

    /// <summary>Shows the player's own score.</summary>
    void UpdateScoreGauge(int score);

    /// <summary>The total to show, given the player's own score.</summary>
    int CalcTotalScore(int score);

    /// <summary>Where the score to reach lies on the bar, from 0 to 1.</summary>
    float TargetRate();
}

/// <summary>One player's bar, in the colour of the rank that the score has come to.</summary>
public sealed class SinglePlayScoreGauge : Component, IScoreGauge
{
    const float MaxOverS = 1.333333f;
    const uint MaxWithoutTable = 60000;

    MasterMusicDifficultyGetResponse? masterMusicDifficulty;

    public required ProgressBar slider { get; set; }

    public int scoreMax { get; set; }

    /// <summary>A third more than rank S asks.</summary>
    public static uint GetScoreGaugeMaxValue(uint musicId, string difficulty)
    {
        if (RowOf(musicId, difficulty) is { } row)
            return (uint)(row.scoreS * MaxOverS);
        Log.Information(Score.NoThresholds);
        return MaxWithoutTable;
    }

    public void Initialize(IReadOnlyList<Sprite> gaugeList)
    {
        foreach (var share in gaugeList)
            share.Enabled = false;
        var start = RhythmGameStartData.Instance;
        masterMusicDifficulty = RowOf(start.MusicId, start.Difficulty);
        scoreMax = (int)GetScoreGaugeMaxValue(start.MusicId, start.Difficulty);
    }

    public void SetSliderValue(float value) => slider.Value = value;

    public void SetForegroundAlpha(float value) => slider.Foreground?.Alpha = value;

    /// <summary>The bar is never shorter than its round ends.</summary>
    public void UpdateScoreGauge(int score)
    {
        if (slider.Foreground is not { } bar)
            return;
        if (masterMusicDifficulty is { } row)
            bar.ImageName = score < row.scoreC ? "score_meter_blue"
                : score < row.scoreB ? "score_meter_green"
                : score < row.scoreA ? "score_meter_orange"
                : score < row.scoreS ? "score_meter_pink"
                : "score_meter_s";
        if (score > 0)
            (slider.Value, bar.Alpha) = (MathF.Max((float)score / scoreMax, bar.Height / bar.Width), 1);
    }

    public int CalcTotalScore(int score) => score;

    public float TargetRate() => 0;

    static MasterMusicDifficultyGetResponse? RowOf(uint musicId, string difficulty) =>
        Enum.TryParse<DifficultyType>(difficulty, out var type) ? MasterMusicUtil.GetMusicDifficulty(musicId, type) : null;
}
