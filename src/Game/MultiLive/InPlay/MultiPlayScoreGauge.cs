using Lanelight.Client;
using Lanelight.Play;
using Lanelight.Protocol;

namespace Lanelight.MultiLive;

/// <summary>The bar of a co-op play: the members' scores end to end, each in its player's colour.</summary>
public sealed class MultiPlayScoreGauge : PlayComponent, IScoreGauge
{
    const float MaxOverS = 1.333333f;
    const uint MaxWithoutTable = 60000;

    IReadOnlyList<Sprite> memberGaugeSpriteList = [];
    int myDisplayIndex;
    float gaugeLength;

    /// <summary>The bar of a solo play, which stays hidden.</summary>
    public ProgressBar slider { get; set; } = null!;

    public int scoreMax { get; set; }

    /// <summary>Each member's last known score, by display index.</summary>
    public int[] PlayerScoreArray { get; } = new int[RealTimeNetworkBase.MAX_PLAYERS];

    /// <summary>A third more than rank S asks in the play's room.</summary>
    public static uint GetScoreGaugeMaxValue(RhythmGameStartData start) => Enum.IsDefined(start.RoomType)
        ? MaxOf(MasterDataManager.Instance.GetMasterMultiLiveScore(start))
        : Invalid(start.RoomType);

    public static uint GetScoreGaugeMaxValue(uint musicId, uint multiLiveDifficultyId, string difficulty) =>
        MaxOf(MasterDataManager.Instance.GetMasterMultiLiveScore(musicId, multiLiveDifficultyId, difficulty));

    public static uint GetScoreGaugeMaxValue(uint musicId, string multiLiveDifficulty, string difficulty) =>
        MaxOf(MasterDataManager.Instance.GetMasterMultiLiveScore(musicId, multiLiveDifficulty, difficulty));

    public void Initialize(IReadOnlyList<Sprite> gaugeList)
    {
        slider.Foreground?.Alpha = 0;
        (memberGaugeSpriteList, gaugeLength) = (gaugeList, gaugeList[0].Width);
        scoreMax = (int)GetScoreGaugeMaxValue(RhythmGameStartData.Instance);
    }

    public void SetMyDisplayIndex(int displayIndex) => myDisplayIndex = displayIndex;

    public void SetSliderValue(float value) { }

    public void SetForegroundAlpha(float value) { }

    /// <summary>A share is never shorter than its round ends.</summary>
    public void UpdateScoreGauge(int score)
    {
        PlayerScoreArray[myDisplayIndex] = score;
        Span<int> widths = stackalloc int[PlayerScoreArray.Length];
        MultiPlayUtil.GetScoreGaugeWidthList(PlayerScoreArray, scoreMax, gaugeLength, widths);
        for (var i = 0; i < widths.Length; i++)
        {
            var share = memberGaugeSpriteList[i];
            (share.Width, share.Enabled) = (MathF.Max(widths[i], share.Height), PlayerScoreArray[i] > 0);
        }
    }

    public int CalcTotalScore(int score)
    {
        PlayerScoreArray[myDisplayIndex] = score;
        return InGameManager_.InGameRecord_.ReserveTotalScore = PlayerScoreArray.Sum();
    }

    public float TargetRate() =>
        scoreMax > 0 && RhythmGameStartData.Instance.RhythmGameTargetData is { } target ? (float)target.targetScore / scoreMax : 0;

    static uint MaxOf(MasterMultiLiveScore? row)
    {
        if (row != null)
            return (uint)(row.scoreS * MaxOverS);
        Log.Error(Score.NoThresholds);
        return MaxWithoutTable;
    }

    static uint Invalid(VaskRoomProperties.RoomType type)
    {
        Log.Error($"GetScoreGaugeMaxValue > invalid live type : {type}");
        return 0;
    }
}

partial class MultiPlayUtil
{
    /// <summary>
    /// How far each member's segment reaches from the gauge's left end, so that earlier ones must lie on top. Scores that overflow the
    /// gauge are scaled down together.
    /// </summary>
    public static int[] GetScoreGaugeWidthList(int[] scoreArray, int scoreMax, float gaugeLength)
    {
        var widths = new int[scoreArray.Length];
        GetScoreGaugeWidthList(scoreArray, scoreMax, gaugeLength, widths);
        return widths;
    }

    internal static void GetScoreGaugeWidthList(int[] scoreArray, int scoreMax, float gaugeLength, Span<int> widths)
    {
        var (sum, reached) = (scoreArray.Sum(), 0);
        var factor = (float)scoreMax / sum;
        for (var i = 0; i < scoreArray.Length; i++)
        {
            reached += scoreMax < sum ? (int)(scoreArray[i] * factor) : scoreArray[i];
            widths[i] = scoreMax > 0 ? (int)((float)reached / scoreMax * gaugeLength) : 0;
        }
    }
}
