/*
 * Checks what a single skill effect does to judgement, score and life while it is active.
 * PlaySkill begins a play with four notes on lane 1 and starts a made-up skill directly, without a
 * skill note or a deck member. The tests then touch or miss a note and read Judged or the record.
 */
using Lanelight.Engine;
using Lanelight.Play;
using static Lanelight.Play.SituationSkillActivateEffectType;

namespace Lanelight.Game.Tests.Play;

/// <summary>A member's skill, while it plays.</summary>
public sealed class SkillTests : LivePlayTest
{
    static string[] Glowing => [.. Game.Object.GetAllBelow<SkillGlow>().Select(glow => glow.Object.Name)];

    /// <summary>
    /// The notes lie at 192, 240, 288 and 336, half a second apart. Nothing may glow before the
    /// skill starts, so whatever glows afterwards comes from it.
    /// </summary>
    void PlaySkill(SituationSkillActivateEffectType type, SituationSkillValueType valueType, NoteResultType from, float value)
    {
        Begin(["#00111:01010101"]);
        Assert.Empty(Glowing);
        Game.SituationSkillManager_.PlaySkill(new SituationSkillData
        {
            skill = new SituationSkillMaster { activateEffectList = [new(type, valueType, from, value)] },
        }, isEncore: false);
    }

    [Fact]
    public void Good_hits_become_perfect_and_the_line_turns_golden()
    {
        PlaySkill(judge, SituationSkillValueType.none, NoteResultType.Good, 0);
        Assert.Equal(["SkillAdjustEffect"], Glowing);
        // Six frames late is a Good by itself, as the second note shows once the skill has ended.
        StepTo(192, framesLate: 6);
        Press(1);
        Assert.Equal(NoteResultType.Perfect, Judged[^1].Result);

        Lift();
        Game.SituationSkillManager_.FinishSkill();
        Assert.Empty(Glowing);
        StepTo(240, framesLate: 6);
        Press(1);
        Assert.Equal(NoteResultType.Good, Judged[^1].Result);
    }

    [Theory]
    [InlineData(SituationSkillValueType.rate, 100, 2)]
    [InlineData(SituationSkillValueType.rate, 50, 1.5)]
    public void Scores_rise(SituationSkillValueType type, float value, double factor)
    {
        PlaySkill(score, type, NoteResultType.Great, value);
        Assert.Equal(["ScoreUpGauge"], Glowing);
        StepTo(192);
        Press(1);
        // The points of a perfect hit are cut to a whole number before the skill's factor and
        // again after it; a single rounding could differ by one.
        Assert.Equal((int)((int)(ScoreUtility.BaseScore * 1.1f) * factor), Record.score);
    }

    [Theory]
    [InlineData(SituationSkillValueType.rate, 50, 950)]
    [InlineData(SituationSkillValueType.real_value, 30, 930)]
    [InlineData(SituationSkillValueType.real_value, 300, 1000)]
    public void Misses_hurt_less_but_never_heal(SituationSkillValueType type, float value, int life)
    {
        PlaySkill(damage, type, NoteResultType.Miss, value);
        // Twenty frames lose the first note only, as the next is due after thirty. A miss costs
        // 100: half of it leaves 950, 30 less leaves 930, and a relief of 300 stops at no loss.
        StepTo(192, framesLate: 20);
        Assert.Equal(life, Record.iPower);
    }

    [Fact]
    public void Hits_heal()
    {
        PlaySkill(heal, SituationSkillValueType.real_value, NoteResultType.Perfect, 70);
        // Life is lowered to 500 first, to leave room for the 70.
        Record.AddIPower(-500);
        StepTo(192);
        Press(1);
        Assert.Equal(570, Record.iPower);
    }
}
