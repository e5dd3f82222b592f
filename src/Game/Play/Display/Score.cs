using Lanelight.Client;

namespace Lanelight.Play;

/// <summary>The score in figures, its gauge with the marks of the ranks, and the rank that it has come to.</summary>
public sealed class Score : PlayComponent
{
    internal const string NoThresholds = "There are no score ranks for this song. That is fine where the play was started by itself.";

    const int MAX_DIGIT = 8;

    static readonly Color Unreached = Color.FromHex("8A81B8");

    /// <summary>From D to S.</summary>
    static readonly (Color Color, string Sprite)[] Ranks =
    [
        (Color.FromHex("58C6FF"), "rank_small_d"),
        (Color.FromHex("3FE0A0"), "rank_small_c"),
        (Color.FromHex("FFB347"), "rank_small_b"),
        (Color.FromHex("FF7FA8"), "rank_small_a"),
        (Palette.Sun, "rank_small_s"),
    ];

    readonly char[] text = new char[MAX_DIGIT + 16];

    /// <summary>The scores of the ranks C to S; none when the tables lack them.</summary>
    uint[] thresholds = [];

    public required Label TotalScore { get; init; }
    public required ProgressBar Progress { get; init; }
    public required Sprite ProgressHead { get; init; }
    public required Sprite RankSprite { get; init; }

    /// <summary>The players' shares of a co-op gauge, by display index; the first lies on top.</summary>
    public required Sprite[] MemberGaugeSpriteList { get; init; }

    /// <summary>In the order of the ranks: C, B, A, S.</summary>
    public required SceneObject[] RankObjects { get; init; }

    /// <summary>Each takes its rank's colour when the score gets there.</summary>
    public required Label[] RankNames { get; init; }

    /// <summary>Raised with the total before and after.</summary>
    public event Action<int, int>? OnTotalScoreChanged;

    public int currentScore { get; private set; }

    /// <summary>The gauge that stands on the score's object, as in a co-op play; a solo gauge if none does.</summary>
    public IScoreGauge ScoreGauge => field ??= Get<IScoreGauge>() ?? Object.Put(new SinglePlayScoreGauge { slider = Progress });

    public void AwakeStart()
    {
        ScoreGauge.slider = Progress;
        ScoreGauge.Initialize(MemberGaugeSpriteList);
        thresholds = ReadThresholds();
        if (thresholds is [])
            Log.Information(NoThresholds);
        for (var i = 0; i < RankObjects.Length; i++)
            RankObjects[i].X = Progress.Foreground!.Width * thresholds.ElementAtOrDefault(i) / Math.Max(1, ScoreGauge.scoreMax);
    }

    public void AwakeEnd()
    {
        currentScore = 0;
        ScoreGauge.SetSliderValue(0);
        ScoreGauge.SetForegroundAlpha(0);
        UpdateTotalScore(0);
        UpdateScoreGauge(0);
    }

    public void UpdateView(int addScore, int score)
    {
        if (addScore == 0)
            return;
        UpdateTotalScore(score);
        UpdateScoreGauge(score);
    }

    /// <summary>Shows the total that this score of the player's own comes to, and its rank.</summary>
    public void UpdateTotalScore(int score)
    {
        var total = ScoreGauge.CalcTotalScore(score);
        if (!InGameManager_.IsRehearsing)
            OnTotalScoreChanged?.Invoke(currentScore, total);
        currentScore = total;
        ShowFigures(total);

        var rank = 0;
        while (rank < thresholds.Length && total >= thresholds[rank])
            rank++;
        for (var i = 0; i < RankNames.Length; i++)
            RankNames[i].Color = i < rank ? Ranks[i + 1].Color : Unreached;
        RankSprite.ImageName = Ranks[rank].Sprite;
    }

    public void UpdateScoreGauge(int score)
    {
        ScoreGauge.UpdateScoreGauge(score);
        var bar = Progress.Foreground!;
        (ProgressHead.Object.X, ProgressHead.Alpha) = (bar.Width * Progress.Value - bar.Height / 2, bar.Alpha);
    }

    uint[] ReadThresholds()
    {
        var start = RhythmGameStartData.Instance;
        if (ScoreGauge is SinglePlayScoreGauge)
            return start.MusicDifficulty is { } own ? [own.scoreC, own.scoreB, own.scoreA, own.scoreS] : [];
        var all = MasterDataManager.Instance.GetMasterMultiLiveScore(start);
        return all == null ? [] : [all.scoreC, all.scoreB, all.scoreA, all.scoreS];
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
}
