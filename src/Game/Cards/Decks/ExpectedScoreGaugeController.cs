using Lanelight.Client;
using Lanelight.Play;
using Lanelight.Protocol;
using Lanelight.Results;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>
/// How far a deck would carry the score of the song in the play's start data, before judgements, combo and skills: one bar for
/// its cards, and a longer one behind it with the boosts of area items.
/// </summary>
public sealed class ExpectedScoreGaugeController : Component
{
    const float Width = 576, Height = 20;

    readonly List<ScoreGaugeRank> rankList = [];

    public required ProgressBar TotalParamSlider { get; init; }

    public required ProgressBar AreaItemBonusSlider { get; init; }

    public required SceneObject RankObjectRoot { get; init; }

    public static ExpectedScoreGaugeController Template()
    {
        var gauge = new ExpectedScoreGaugeController
        {
            AreaItemBonusSlider = Bar("WithBoosts", "gauge_mint"),
            TotalParamSlider = Bar("Cards", "gauge_pink"),
            RankObjectRoot = Group("Ranks").At(-Width / 2, 0),
        };
        return Group("ExpectedScore", Picture("Rail", "rail", Width, Height), gauge.AreaItemBonusSlider, gauge.TotalParamSlider,
            gauge.RankObjectRoot).Put(gauge);
    }

    /// <summary>Fills the bars and adds the marks of four ranks. For a chart that the tables don't know the gauge is empty.</summary>
    public void Setup(UserDeck deck)
    {
        var start = RhythmGameStartData.Instance;
        if (MasterMusicUtil.GetMusicDifficulty(start.MusicId, start.Difficulty) is not { } chart)
        {
            SetGaugeEmpty();
            return;
        }
        var max = SinglePlayScoreGauge.GetScoreGaugeMaxValue(start.MusicId, start.Difficulty);
        var rate = ScoreUtility.GetScoreRateByMusicPlayLevel((int)chart.playLevel);
        TotalParamSlider.Value = DeckUtility.GetDeckTotalParameter(deck) * rate * 3 / max;
        AreaItemBonusSlider.Value =
            rate * DeckUtility.GetDeckTotalParameterIncludeAreaItemBonus(deck, DeckUtility.PlacedAreaItems) * 3 / max;

        foreach (var (rank, score) in new[] { chart.scoreS, chart.scoreA, chart.scoreB, chart.scoreC }.Index())
            rankList.Add(ScoreGaugeRank.InstantiateScoreGaugeRank((LiveClearRank)rank, score, max, Width, RankObjectRoot));
    }

    public void SetGaugeEmpty() => TotalParamSlider.Value = AreaItemBonusSlider.Value = 0;

    public void DestroyScoreGaugeRank()
    {
        rankList.ForEach(mark => mark.Object.Destroy());
        rankList.Clear();
    }

    static ProgressBar Bar(string name, string picture)
    {
        var bar = Picture(name, picture, Width, Height);
        return bar.Object.Put(new ProgressBar { Foreground = bar });
    }
}
