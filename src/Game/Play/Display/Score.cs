using System.Numerics;
using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>The score in figures, its gauge with the marks of the ranks, and the rank that it has come to.</summary>
public sealed class Score : PlayComponent
{
    const int MAX_DIGIT = 8;
    const float MaxOverS = 1.333333f;
    const int MaxWithoutTable = 60000;

    static readonly Color Unreached = Color.FromHex("8A81B8");

    /// <summary>From D to S.</summary>
    static readonly (Color Color, string Gauge, string Sprite)[] Ranks =
    [
        (Color.FromHex("58C6FF"), "score_meter_blue", "rank_small_d"),
        (Color.FromHex("3FE0A0"), "score_meter_green", "rank_small_c"),
        (Color.FromHex("FFB347"), "score_meter_orange", "rank_small_b"),
        (Color.FromHex("FF7FA8"), "score_meter_pink", "rank_small_a"),
        (Palette.Sun, "score_meter_s", "rank_small_s"),
    ];

    readonly char[] text = new char[MAX_DIGIT + 16];
    int scoreMax;

    public required Label TotalScore { get; init; }
    public required Sprite Progress { get; init; }
    public required Sprite ProgressHead { get; init; }
    public required Sprite RankSprite { get; init; }
    public required float GaugeWidth { get; init; }

    /// <summary>In the order of the ranks: C, B, A, S.</summary>
    public required SceneObject[] RankObjects { get; init; }

    /// <summary>Each takes its rank's colour when the score gets there.</summary>
    public required Label[] RankNames { get; init; }

    /// <summary>Raised with the total before and after.</summary>
    public event Action<int, int>? OnTotalScoreChanged;

    public int currentScore { get; private set; }

    static MasterMusicDifficultyGetResponse? Thresholds => RhythmGameStartData.Instance.MusicDifficulty;

    public void AwakeEnd()
    {
        if (Thresholds == null)
            Log.Information("目標スコアデータが null です（RhythmGameシーンから起動した場合は無視してok）");
        scoreMax = Thresholds == null ? MaxWithoutTable : (int)(Thresholds.scoreS * MaxOverS);
        ReadOnlySpan<uint> marks = Thresholds is { } row ? [row.scoreC, row.scoreB, row.scoreA, row.scoreS] : [0, 0, 0, 0];
        for (var i = 0; i < RankObjects.Length; i++)
            RankObjects[i].X = GaugeWidth * marks[i] / scoreMax;
        Show(0);
    }

    public void UpdateView(int addScore, int score)
    {
        if (addScore != 0)
            Show(score);
    }

    void Show(int score)
    {
        OnTotalScoreChanged?.Invoke(currentScore, score);
        currentScore = score;
        ShowFigures(score);

        var width = GaugeWidth * Math.Min(1, (float)score / scoreMax);
        (Progress.Width, Progress.Alpha) = (MathF.Max(width, Progress.Height), width > 0 ? 1 : 0);
        ProgressHead.Object.X = Progress.Width - Progress.Height / 2;
        ProgressHead.Alpha = Progress.Alpha;
        var rank = RankOf(score);
        for (var i = 0; i < RankNames.Length; i++)
            RankNames[i].Color = i < rank ? Ranks[i + 1].Color : Unreached;
        (_, Progress.ImageName, RankSprite.ImageName) = Ranks[rank];
    }

    /// <summary>Always eight figures; zeros in front are faint.</summary>
    void ShowFigures(int score)
    {
        Span<char> figures = stackalloc char[MAX_DIGIT + 3];
        score.TryFormat(figures, out var count, "D8");
        var zeros = Math.Min(figures.IndexOfAnyExcept('0'), MAX_DIGIT - 1);
        text.AsSpan().TryWrite($"[8A81B8]{figures[..zeros]}[-]{figures[zeros..count]}", out var length);
        TotalScore.SetText(text.AsSpan(0, length));
    }

    /// <summary>0 for D, up to 4 for S.</summary>
    static int RankOf(int score) => Thresholds switch
    {
        { } row when score >= row.scoreS => 4,
        { } row when score >= row.scoreA => 3,
        { } row when score >= row.scoreB => 2,
        { } row when score >= row.scoreC => 1,
        _ => 0,
    };
}
