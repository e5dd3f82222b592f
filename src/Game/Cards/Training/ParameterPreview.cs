/*
 * Compares a card's present parameters with those at a chosen level. Template builds a row for
 * each Line, and Show hands the card and the level to the lines, which look up their values and
 * set two bars on one scale. No values are kept for later, so Show has to be called again when the
 * card or the level changes.
 */
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>A card's three parameters as bars up to their values at the level limit, with what a higher level would add.</summary>
public sealed class ParameterPreview : Component
{
    const float Width = 232;

    readonly Line[] lines =
    [
        new(SituationParameter.Performance, "gauge_pink"),
        new(SituationParameter.Technique, "gauge_blue"),
        new(SituationParameter.Visual, "gauge_gold"),
    ];

    public static ParameterPreview Template()
    {
        var preview = new ParameterPreview();
        return Group("Parameters", [.. preview.lines.Select((line, i) => line.Template().At(0, 50 - 50 * i))]).Put(preview);
    }

    public void Show(UserSituation card, uint afterLevel)
    {
        foreach (var line in lines)
            line.Show(card, afterLevel);
    }

    sealed class Line(SituationParameter kind, string fill)
    {
        readonly Label value = Label("Value", Type.Strong.Sized(18)).ToTheLeft().Within(62).At(Width / 2 - 66, 9);
        readonly Label gain = Label("Gain", Type.Strong.Sized(16).In(Palette.Mint)).ToTheLeft().Within(58).At(Width / 2, 9);
        readonly GaugeController afterBar = Gauge("After", Width, 10, fill).At(0, -13);
        /// <summary>
        /// Has the place and size of the paler bar, which therefore shows only where it reaches
        /// further.
        /// </summary>
        readonly Sprite presentBar = Picture("Present", fill, Width, 10).At(0, -13);

        public SceneObject Template()
        {
            (afterBar.GaugeSprite.Alpha, presentBar.Fill) = (0.4f, FillDirection.Horizontal);
            return Group(kind.ToString(),
                Label("Name", Type.Caption, Word($"band_sortingKind_param{kind}")).ToTheRight().Within(100).At(-Width / 2, 9),
                value,
                gain,
                afterBar,
                presentBar);
        }

        public void Show(UserSituation card, uint afterLevel)
        {
            uint At(uint level) => SituationUtility.GetParameter(card.situationId, kind, level);
            // With now 1,200, after 1,500 and most 2,000, the gain reads +300 and the present bar
            // fills 0.6. The gain stays empty unless after is larger, which also keeps the
            // unsigned subtraction from wrapping round.
            var (now, after, most) = (At(card.level), At(afterLevel), At(SituationUtility.GetLevelLimit(card)));
            (value.Text, gain.Text) = ($"{now:N0}", after > now ? $"+{after - now:N0}" : "");
            afterBar.Init(0, most, after);
            // The cast comes before the division, which would otherwise drop the fraction; the 1
            // avoids dividing by zero.
            presentBar.FillAmount = (float)now / Math.Max(1, most);
        }
    }
}
