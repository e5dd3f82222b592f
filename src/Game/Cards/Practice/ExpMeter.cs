/*
 * Draws a gauge for the experience within one level, with the gained amount below it on the left
 * and the missing amount on the right. Show sets all but the gained amount, in one of two looks: a
 * running level, or the limit with a full gauge and a word for the number. PracticeResultDialog
 * writes GainedLabel itself, calls Show at each level reached, and calls ShowMissing in every
 * frame while the gauge plays.
 */
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>The gauge of a level's experience; below it what a practice adds, and what is missing to the next level.</summary>
public sealed class ExpMeter : Component
{
    public const float Height = 20;

    public required GaugeController ExpGauge { get; init; }
    public required Label GainedLabel { get; init; }
    public required Label MissingCaption { get; init; }
    public required Label MissingLabel { get; init; }

    /// <summary>The gauge around its place, the words below.</summary>
    public static ExpMeter Template(float width)
    {
        var gainedCaption = Label("GainedCaption", Type.Strong.Sized(17).In(Palette.Pink), Word("practice_exp"));
        var meter = new ExpMeter
        {
            ExpGauge = Gauge("Gauge", width, Height),
            GainedLabel = Label("Gained", Type.Strong.Sized(17).In(Palette.Pink), "0").ToTheRight(),
            MissingCaption = Label("MissingCaption", Type.Caption, Word("practice_nextLevel")).ToTheLeft(),
            MissingLabel = Label("Missing", Type.Strong.Sized(19)).ToTheLeft().At(width / 2, -29),
        };
        return Group("Exp",
            meter.ExpGauge,
            gainedCaption.ToTheRight().At(-width / 2, -29),
            meter.GainedLabel.At(gainedCaption.PrintedSize.X + 2 - width / 2, -29),
            meter.MissingCaption.At(0, -29),
            meter.MissingLabel).Put(meter);
    }

    public void Show(LevelProgress progress)
    {
        if (progress.IsAtLimit)
        {
            changeShowMax();
            return;
        }
        ExpGauge.Init(GaugeType.Normal, 0, progress.ExpOfLevel, progress.Exp);
        (MissingLabel.Effect, MissingLabel.Color) = (TextEffect.None, ColorUtility.GetVaskBlack());
        // changeShowMax hides the caption and outlines the number, so a meter that returns to a
        // running level needs effect, colour and caption set again.
        MissingCaption.Object.Active = true;
        // The amounts are unsigned: Exp must not exceed ExpOfLevel, or the difference wraps round
        // to a huge number.
        ShowMissing(progress.ExpOfLevel - progress.Exp);
    }

    public void ShowMissing(uint exp)
    {
        MissingLabel.Text = $"{exp:N0}";
        // The number counts as at least 48 wide: printed 30 wide it puts the caption 54 to its
        // left, printed 70 wide 76. So the caption stands still while a short number counts down.
        MissingCaption.Object.X = MissingLabel.Object.X - Math.Max(48, MissingLabel.PrintedSize.X) - 6;
    }

    void changeShowMax()
    {
        // 1 of 1 fills the gauge without using the level's own amounts.
        ExpGauge.Init(GaugeType.Normal, 0, 1, 1);
        MissingCaption.Object.Active = false;
        (MissingLabel.Text, MissingLabel.Color) = (Word("word_max"), ColorUtility.WHITE_ALPHA_1);
        (MissingLabel.Effect, MissingLabel.EffectDistance) = (TextEffect.Outline, 2.5f);
        MissingLabel.EffectColor = ColorUtility.GetVaskBlack();
    }
}
