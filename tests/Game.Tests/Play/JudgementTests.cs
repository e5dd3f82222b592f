/*
 * Checks the arithmetic of a play without a scene: how timing becomes a judgement, what a hit is
 * worth, how life moves, and how the judgements of one pass fold into totals and sounds. The
 * constructor sets level, deck, damage and base score for each test, since these sit in static
 * utilities that the record and the fold draw on. JudgementFold takes judgements through Add, and
 * ReflectOneFrameData then writes them to the record, returns the total and empties the fold.
 */
using Lanelight.Play;
using static Lanelight.Play.NoteResultType;

namespace Lanelight.Game.Tests.Play;

public sealed class JudgementTests : PlayTest
{
    const float Frame = BMSDefine.OneFrameIntervalIn60;

    readonly InGameRecord record = new(RhythmGamePlayMode.Single);

    public JudgementTests()
    {
        // The level and the deck come first, then the damage and the base score, so that the
        // calculations find the test's values and not those of an earlier one.
        Start.PlayLevel = 26;
        Start.DeckUserSituationArray =
            [.. Enumerable.Repeat(new DeckUserSituationData { Performance = 2000, Technique = 2000, Visual = 2000 }, 5)];
        DamageUtility.CalcDamage();
        ScoreUtility.InitBaseScore(500);
        record.InitHitPoint(1000, 2000);
    }

    /// <summary>
    /// The limit for Perfect is 2.5 frames, itself included: about 0.04167 seconds, so 0.041 is
    /// inside and 0.042 outside. Beyond 7.5 frames there is no judgement. A sweet frame moves the
    /// limits out by one: 3 frames become Perfect and 7.51 still count as Bad.
    /// </summary>
    [Theory]
    [InlineData(0.041f, 0, Perfect)]
    [InlineData(0.042f, 0, Great)]
    [InlineData(2.5f * Frame, 0, Perfect)]
    [InlineData(3.5f * Frame, 0, Great)]
    [InlineData(6.5f * Frame, 0, Good)]
    [InlineData(7 * Frame, 0, Bad)]
    [InlineData(7.51f * Frame, 0, None)]
    [InlineData(7.51f * Frame, 1, Bad)]
    [InlineData(3 * Frame, 1, Perfect)]
    [InlineData(9 * Frame, 1, None)]
    public void How_far_off_the_beat_a_touch_is_makes_its_judgement(float seconds, int sweetFrames, NoteResultType result) =>
        Assert.Equal(result, NoteUtility.GetResult(seconds, sweetFrames));

    /// <summary>
    /// Points are cut to whole numbers, not rounded: a Perfect at about 1.1 times 217.8 is some
    /// 239.6 and gives 239. The cut comes before the last factor, since a rate of 2 gives exactly
    /// twice 246.
    /// </summary>
    [Theory]
    [InlineData(Perfect, 10, 1, 239)]
    [InlineData(Perfect, 120, 1, 246)]
    [InlineData(Perfect, 701, 1, 265)]
    [InlineData(Perfect, 120, 2, 492)]
    [InlineData(Great, 120, 1, 179)]
    [InlineData(Good, 0, 1, 108)]
    [InlineData(Bad, 0, 1, 0)]
    public void A_hit_is_worth(NoteResultType result, int combo, float rate, int points)
    {
        Assert.Equal(217.8f, ScoreUtility.BaseScore, 0.001f);
        var corrected = ScoreUtility.BaseScore * ScoreUtility.GetResultTypeCorrectionRate(result);
        Assert.Equal(points, ScoreUtility.Points(corrected, ScoreUtility.GetComboCorrectionRate(combo), rate));
    }

    /// <summary>
    /// A step begins just after the round number: 20 is still 1.00, 21 is 1.01. The floats are
    /// compared exactly, so the rate must be the very value of the literal.
    /// </summary>
    [Theory]
    [InlineData(20, 1.00f)]
    [InlineData(21, 1.01f)]
    [InlineData(300, 1.06f)]
    [InlineData(700, 1.10f)]
    [InlineData(701, 1.11f)]
    public void A_longer_combo_raises_the_worth(int combo, float rate) => Assert.Equal(rate, ScoreUtility.GetComboCorrectionRate(combo));

    /// <summary>
    /// AddIPower returns the new life, held between 0 and the maximum of 2000. While
    /// ImmortalityTimer runs, losses don't count, and once the play is over, gains don't either.
    /// </summary>
    [Fact]
    public void Life_is_capped_and_ends_the_play_at_zero()
    {
        Assert.Equal(2000, record.AddIPower(5000));
        record.ImmortalityTimer = 1;
        Assert.Equal(2000, record.AddIPower(-100));
        record.ImmortalityTimer = 0;
        Assert.Equal(0, record.AddIPower(-3000));
        Assert.True(record.IsSinglePlayGameOver);
        Assert.Equal(0, record.AddIPower(100));
        Assert.Equal(0, record.iPower);

        record.IsSinglePlayGameOver = false;
        // Full recovery goes back to the starting 1000, not to the maximum, hence 1100 after
        // another 100.
        record.FullRecoveryIPower();
        Assert.Equal(1100, record.AddIPower(100));
    }

    [Fact]
    public void A_co_op_player_without_life_scores_a_tenth()
    {
        var shared = new InGameRecord(RhythmGamePlayMode.Multi);
        shared.InitHitPoint(100, 2000);
        shared.AddIPower(-100);

        Assert.True(shared.IsMultiPlayGameOver && !shared.IsSinglePlayGameOver);
        Assert.Equal(ScoreUtility.BaseScore / 10, ScoreUtility.GetBaseScore(shared), 0.001f);
    }

    /// <summary>
    /// Good and Miss break the combo, so it runs 2, 0, 1, 2, 0, 1: the maximum is 2 and the end 1.
    /// Counting the pass as a lump would lose that. The total's addCombo_ is the combo at the end,
    /// not the sum of the steps.
    /// </summary>
    [Fact]
    public void A_pass_counts_its_judgements_in_their_order_however_many_there_are()
    {
        var fold = new JudgementFold(record);
        foreach (var result in (NoteResultType[])[Perfect, Perfect, Good, Perfect, Great, Miss, Perfect])
            fold.Add(Judged(result));

        var total = fold.ReflectOneFrameData();

        Assert.Equal((4, 1, 1, 1), (record.perfectCount, record.greatCount, record.goodCount, record.missCount));
        Assert.Equal((1, 2, 1), (record.currentCombo, record.maxCombo, record.perfectCombo));
        Assert.Equal((Perfect, -100, 1), (total.adjustedResult_, total.addPower_, total.addCombo_));
        Assert.Equal(JudgeSounds.Perfect | JudgeSounds.Great | JudgeSounds.Good, fold.Sounds);
        // The combo stays far below 21, so its rate is 1: four Perfects at 239, a Great at 174 and
        // a Good at 108; the Miss adds nothing.
        Assert.Equal(4 * 239 + 174 + 108, total.addScore_);
        // A second call without new judgements gives None, which shows that the first one emptied
        // the fold.
        Assert.Equal(OneFrameTotalData.None, fold.ReflectOneFrameData());
    }

    [Fact]
    public void A_miss_is_heard_only_when_it_is_alone()
    {
        var fold = new JudgementFold(record);
        fold.Add(Judged(Miss));
        fold.ReflectOneFrameData();
        Assert.Equal(JudgeSounds.Miss, fold.Sounds);

        fold.Add(Judged(Miss));
        // The judgement is Good but its adjusted result is Great, and both the total and the sound
        // follow the adjusted one. The Miss beside it is silent, and nothing is left of the sound
        // from the pass before.
        fold.Add(Judged(Good) with { adjustedResult = Great, noteType_ = JudgeNoteType.Flick });
        Assert.Equal(Great, fold.ReflectOneFrameData().adjustedResult_);
        Assert.Equal(JudgeSounds.FlickGreat, fold.Sounds);
    }

    /// <summary>
    /// Builds a judgement as a normal note would give it. Great or better adds to the combo and
    /// anything less breaks it, which rests on the order of NoteResultType.
    /// </summary>
    static OneFrameData Judged(NoteResultType result) => new(
        1, ButtonType.Button_03_BMS_1P_03, ScoreUtility.BaseScore * ScoreUtility.GetResultTypeCorrectionRate(result),
        DamageUtility.CalcBasePowerPoint(result), result >= Great ? 1 : -1, JudgeNoteType.Normal, result, result, 1);
}
