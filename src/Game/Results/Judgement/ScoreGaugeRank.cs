using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Results;

/// <summary>The mark on a score gauge at which a rank begins: a line through the bar, with the rank's letter above it.</summary>
public sealed class ScoreGaugeRank : Component
{
    public required Label RankLabel { get; init; }

    /// <param name="parent">Lies at the gauge's left end.</param>
    public static ScoreGaugeRank InstantiateScoreGaugeRank(LiveClearRank rank, uint score, uint maxScore, float gaugeWidth,
        SceneObject parent)
    {
        var mark = WidgetUtil.InstantiateTemplate(Template, parent, $"ScoreGaugeRank_{rank}").Get<ScoreGaugeRank>()!;
        mark.Init(rank.ToString(), gaugeWidth * ((float)score / maxScore));
        return mark;
    }

    public void Init(string rankText, float x) => (RankLabel.Text, Object.X) = (rankText, x);

    static SceneObject Template()
    {
        var letter = Label("Rank", Type.Strong.Sized(18).In(Palette.Paper)).At(0, 28);
        return Group("ScoreGaugeRank",
            Fill("Line", Palette.Dusk, 3, 28).At(0, 3),
            Picture("Plate", "pill", 28, 28).Tinted(Palette.Dusk).At(0, 28),
            letter).Add(new ScoreGaugeRank { RankLabel = letter });
    }
}
