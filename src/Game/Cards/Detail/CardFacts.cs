/*
 * Draws a card's level, experience, three parameters with their sum, and its skill on two plates.
 * The labels and gauges are made as fields of the instance; Template places them once, and from
 * then on Show only rewrites them, so it can be called again whenever the card has changed. The
 * arrays of labels and gauges follow the order of Kinds, so one index finds the name, gauge and
 * number of a row.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>The plates of the card detail that tell of level, parameters and skill.</summary>
public sealed class CardFacts : Component
{
    /// <summary>
    /// The detail screen also takes the width of its episodes and training buttons from here, which
    /// keeps the column even.
    /// </summary>
    public const float Width = 507;

    /// <summary>
    /// Leaves a margin of 24 on both sides: -229.5 and 229.5 around the middle.
    /// </summary>
    const float Left = 24 - Width / 2, Right = -Left;

    /// <summary>
    /// The order is binding: ShowParameters lists the basic values as performance, technique,
    /// visual, and another order here would put them beside the wrong names.
    /// </summary>
    static readonly (SituationParameter Kind, string Fill)[] Kinds =
        [(SituationParameter.Performance, "gauge_pink"), (SituationParameter.Technique, "gauge_blue"),
            (SituationParameter.Visual, "gauge_gold")];

    readonly Label levelLabel = Label("Level", Type.Page).ToTheRight().Within(44).At(Left + 36, 2);
    /// <summary>
    /// Has no place yet, because ShowLevel sets it by the printed width of the level.
    /// </summary>
    readonly Label levelBaseLabel = Label("LevelLimit", Type.Caption).ToTheRight();
    readonly Label expLabel = Label("Exp", Type.Strong.Sized(16)).Within(280).At(Right - 155, 0);
    readonly GaugeController expGauge = Gauge("ExpGauge", 310, 22, "gauge_mint").At(Right - 155, 0);
    readonly SituationParamLabel[] paramLabels = [.. Kinds.Select(_ => SituationParamLabel.Template(Type.Strong.Sized(22)).At(Right, 0))];
    readonly GaugeController[] paramGauges = [.. Kinds.Select(kind => Gauge("Gauge", 216, 14, kind.Fill).At(Right - 202, 0))];
    readonly Label totalParamLabel = Label("Total", Type.Page.In(Palette.Pink)).ToTheLeft().At(Right, 0);
    readonly Label skillTitleLabel = Label("SkillTitle", Type.Strong).ToTheRight().Within(360).At(Left, 32);
    readonly Label skillLevelLabel = Label("SkillLevel", Type.Strong.Sized(16).In(Palette.Paper)).Within(70).At(Right - 42, 32);
    readonly Label skillLabel = Label("SkillText", Type.Caption.Sized(18)).ToTheRight().Within(Width - 48, 2).At(Left, -18);

    /// <summary>356 high, around its place.</summary>
    public static CardFacts Template()
    {
        var facts = new CardFacts();
        // The three rows stand at 36, 1 and -34.
        var parameters = Kinds.Select((kind, i) => Group(kind.Kind.ToString(),
            Label("Name", Type.Strong.Sized(19), Word($"band_sortingKind_param{kind.Kind}")).ToTheRight().Within(140).At(Left, 0),
            facts.paramGauges[i],
            facts.paramLabels[i]).At(0, 36 - 35 * i));
        var values = Group("Values",
        [
            Plate("Plate", Width, 226),
            Group("Growth",
                Label("Lv", Type.Strong.Sized(18).In(Palette.Ink2), Word("word_lv")).ToTheRight().At(Left, 0),
                facts.levelLabel,
                facts.levelBaseLabel,
                facts.expGauge,
                facts.expLabel).At(0, 80),
            .. parameters,
            Fill("Line", Palette.Line, Width - 48, 2).At(0, -58),
            Group("Sum",
                Label("Name", Type.Strong.In(Palette.Ink2), Word("band_sortingKind_paramAll")).ToTheRight().At(Left, 0),
                facts.totalParamLabel).At(0, -84),
        ]);
        var skill = Group("Skill",
            Plate("Plate", Width, 116),
            facts.skillTitleLabel,
            Picture("Pill", "pill", 84, 28).Tinted(Palette.Grape).At(Right - 42, 32),
            facts.skillLevelLabel,
            facts.skillLabel);
        // The plates, 226 and 116 high, reach from 178 to -48 and from -62 to -178, which leaves a
        // gap of 14 between them.
        return Group("Facts", values.At(0, 65), skill.At(0, -120)).Put(facts);
    }

    /// <param name="withAdditions">Whether what this player's episodes and training have added to the card counts.</param>
    public void Show(UserSituation owned, bool withAdditions)
    {
        ShowLevel(owned);
        ShowParameters(owned, withAdditions);

        var master = MasterDataManager.Instance;
        // A card or effect that the tables lack falls back here and below instead of throwing.
        var skillId = DeckUtility.GetMasterSituationData(owned.situationId)?.situationSkillId ?? 0;
        var effect = master.GetMasterSituationSkillEffectWithSituationIdAndSkillLevel(owned.situationId, owned.skillLevel);
        skillTitleLabel.Text = master.GetMasterSituationSkill(skillId)?.skillName ?? "";
        skillLevelLabel.Text = Word("card_skillLevel", owned.skillLevel);
        // The description is a format string, into which colorDescription goes as argument 0.
        skillLabel.Text = string.Format(effect?.description ?? "", effect?.colorDescription);
    }

    void ShowLevel(UserSituation owned)
    {
        var limit = SituationUtility.GetLevelLimit(owned);
        (levelLabel.Text, levelBaseLabel.Text) = ($"{owned.level}", $"/ {limit}");
        // Must follow the new text, since PrintedSize is that of the level just written; the limit
        // then stands 7 to its right.
        levelBaseLabel.At(levelLabel.Object.X + levelLabel.PrintedSize.X + 7, -1);
        // The experience is measured against the row of the next level: at level 30 of 50 that is
        // row 31. At the limit, or when the table has no such row, this is null.
        var needed = owned.level < limit ? MasterDataManager.Instance.GetMasterSituationExpTableMap()?.Get(owned.level + 1)?.exp : null;
        // Without a next level the gauge gets 1 of 1 and so is full, whatever experience the card
        // holds.
        expGauge.Init(GaugeType.Normal, 0, needed ?? 1, needed == null ? 1 : owned.exp);
        expLabel.Text = needed == null ? Word("word_max") : $"{owned.exp:N0} / {needed:N0}";
        (expLabel.Color, expLabel.Effect) = needed == null ? (Palette.Paper, TextEffect.Outline) : (Palette.Ink, TextEffect.None);
        (expLabel.EffectColor, expLabel.EffectDistance) = (Palette.Ink, 1.5f);
    }

    /// <summary>A full bar is the best that any card reaches by its levels.</summary>
    void ShowParameters(UserSituation owned, bool withAdditions)
    {
        // An unknown card or level counts as zeros.
        var basic = SituationUtility.ParametersAt(owned.situationId, owned.level) ?? new();
        uint[] values = withAdditions
            ? [.. Kinds.Select(kind => SituationUtility.GetParameter(owned, kind.Kind))]
            : [basic.performance, basic.technique, basic.visual];
        // Takes the last entry of each card's parameterMap as its top level, so the map has to be
        // in ascending order. A card that ends at 5,000, 7,200 and 6,100 enters with 7,200, and
        // the highest of these over the whole table is the scale that the three gauges share. The
        // table must be loaded and hold a card, as Max throws on an empty sequence.
        var best = MasterDataManager.Instance.GetMasterCharacterSituation()!.entries!.Values
            .Select(card => card.parameterMap?.Values.LastOrDefault() ?? new())
            .Max(top => Math.Max(top.performance, Math.Max(top.technique, top.visual)));
        foreach (var (i, value) in values.Index())
        {
            paramLabels[i].SetNumber(value);
            paramGauges[i].Init(0, best, value);
        }
        // Sums the values shown above, so the total fits the rows with and without additions.
        totalParamLabel.Text = $"{values.Sum(value => value):N0}";
    }
}
