/*
 * Plays members' skills on small charts and reads their effect from the score, the life, the
 * judgements and the glowing parts of the screen. Most skills are put straight into the queue
 * through the multi-play entrance, so no skill note has to be hit first. For effects that last,
 * PlaySkill starts a chart and queues one skill, and the test then steps to a note while that
 * skill runs. Other tests look at the queue itself, the notice and the bonds between members.
 */
using Lanelight.Engine;
using Lanelight.Game.Tests.Play;
using Lanelight.Play;
using static Lanelight.Play.SituationSkillActivateEffectType;

namespace Lanelight.Game.Tests.Show;

/// <summary>A member's skill, while it plays.</summary>
public sealed class SkillTests : LivePlayTest
{
    /// <summary>
    /// Inactive objects are not found here, so an empty list means that no glow is switched on.
    /// </summary>
    static string[] Glowing => [.. Game.Object.GetAllBelow<SkillGlow>().Select(glow => glow.Object.Name)];

    static SituationSkillManager Skills => Game.SituationSkillManager_;

    /// <summary>
    /// The four notes of the chart lie at 192, 240, 288 and 336. The skill is queued at the start
    /// and by default outlasts the first of them.
    /// </summary>
    void PlaySkill(SituationSkillActivateEffectType type, SituationSkillValueType valueType, NoteResultType from, float value,
        float seconds = 9)
    {
        Begin(["#00111:01010101"]);
        Assert.Empty(Glowing);
        Queue(new SituationSkillMaster { duration = seconds, activateEffectList = [new(type, valueType, from, value)] });
    }

    static void Queue(SituationSkillMaster skill, int member = 0, int note = 1) =>
        Skills.AddOtherPlayerSituationSkillToPlayListForMultiPlay(member, skill, note);

    [Fact]
    public void Skills_play_one_after_the_other_with_a_gap_and_rest_in_a_pause()
    {
        Begin(["#00911:01"]);
        List<(long Frame, string What)> heard = [];
        Skills.RegisterPlaySituationSkillCallback((data, isEncore) => heard.Add((Time.Frame, $"{data.charaIndex} {isEncore}")));
        Skills.RegisterFinishSituationSkillCallback(() => heard.Add((Time.Frame, "end")));
        Queue(new SituationSkillMaster { duration = 1 }, member: 3, note: 5);
        Queue(new SituationSkillMaster { duration = 2 }, member: 2, note: 6);

        // The first skill is already running, so these 100 frames are added to its length.
        Game.ChangeGameState(GameState.PauseSound);
        Step(100);
        Game.ChangeGameState(GameState.PlayingSound);
        Step(300);

        // An encore that has waited isn't told as one.
        Assert.Equal(["3 False", "end", "2 False", "end"], heard.Select(entry => entry.What));
        // The first skill takes 60 frames plus the 100 of the pause, the gap 45, and the second
        // skill 120. Two frames of slack are allowed for each.
        foreach (var (i, frames) in new[] { 160, 45, 120 }.Index())
            Assert.InRange(heard[i + 1].Frame - heard[i].Frame, frames, frames + 2);

        Step(50);
        // Nothing else is playing or waiting now, so the skill starts within this call and is told
        // as an encore.
        Queue(new SituationSkillMaster { duration = 1 }, member: 2, note: 6);
        Assert.Equal("2 True", heard[^1].What);
    }

    [Fact]
    public void A_ninth_waiting_skill_is_dropped_and_a_seventh_skill_note_sets_nothing_off()
    {
        Begin(["#00911:01"]);
        Skills.AddSituationSkillToPlayList(7);
        Assert.Null(Skills.CurrentPlayingSkillData);
        // No frame is stepped between the nine, so the queue cannot empty meanwhile, and exactly
        // one error line must come of it.
        for (var i = 0; i < 9; i++)
            Queue(new SituationSkillMaster { duration = 1 });
        Assert.Single(Errors);
    }

    /// <summary>
    /// Life starts at 1000. A real value is added as it is, 1000 + 120 = 1120, while a rate is a
    /// percentage, 1000 + 15 % = 1150. Both go beyond the starting life.
    /// </summary>
    [Theory]
    [InlineData(SituationSkillValueType.real_value, 120, 1120)]
    [InlineData(SituationSkillValueType.rate, 15, 1150)]
    public void A_skill_can_give_life_at_once(SituationSkillValueType type, int value, int life)
    {
        Begin(["#00911:01"]);
        var told = 0;
        Game.OnLifeChanged += (current, _) => told = current;
        Queue(new SituationSkillMaster { onceEffect = new(SituationSkillOnceEffectType.life, type, value) });
        // The listener must be told the new life, not the change.
        Assert.Equal((life, life), (Record.iPower, told));
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(-1, false)]
    public void A_skill_note_shows_its_notice_unless_that_is_turned_off(int setting, bool isShown)
    {
        Begin(["#00111:08"], prepare: () => Start.IsShowSkillWindow = setting);
        StepTo(192);
        Press(1);
        Step(2);

        var (notice, member) = (Game.StackNoticeManager.SkillPlayer, Skills.SkillCharaList[0]);
        var skill = Skills.SituationSkillList[member]!;
        Assert.Same(skill, Skills.CurrentPlayingSkillData?.skill);
        Assert.Equal(isShown, notice.Object.Active);
        // The text is expected in both cases: the setting hides the notice but does not keep it
        // from being filled.
        Assert.Equal($"{skill.simpleDescription}\n[F8D248]Lv. {Start.DeckUserSituationArray[member].SituationSkillLevel}[-]",
            notice.ThirdLabel.Text);
        Step(150);
        Assert.False(notice.Object.Active);
    }

    [Fact]
    public void Bonds_multiply_their_rates_and_add_their_amounts()
    {
        // Marisol, the leader, has a bond with Bastian and one with Nalani; both raise her visual by 3 percent.
        Open();
        var bonds = Game.BondsEffectManager;
        // Two bonds give 1.03 × 1.03 = 1.0609. Four decimals are needed to tell this from the sum,
        // 1.06.
        Assert.Equal(1.03f * 1.03f, bonds.GetParamUpRateValue(16, Protocol.GameDefine.SituationParameter.Visual), 4);
        Assert.Equal(1.03f, bonds.GetParamUpRateValue(16, Protocol.GameDefine.SituationParameter.Performance), 4);
        Assert.Equal(0u, bonds.GetParamUpFixedValue(16, Protocol.GameDefine.SituationParameter.Visual));
        Assert.Equal((50u, 1f), (bonds.GetLifeUpValue(), bonds.GetSkillEffectUpRateAtIndex(2)));
    }

    [Fact]
    public void Good_hits_become_perfect_and_the_line_turns_golden()
    {
        // The length is chosen between two notes: the skill must still run at 192 and be over
        // before 240.
        PlaySkill(judge, SituationSkillValueType.none, NoteResultType.Good, 0, seconds: 2.25f);
        Assert.Equal(["SkillAdjustEffect"], Glowing);
        StepTo(192, framesLate: 6);
        Press(1);
        Assert.Equal(NoteResultType.Perfect, Judged[^1].Result);

        Lift();
        StepUntil(() => Skills.CurrentPlayingSkillData == null);
        Assert.Empty(Glowing);
        // The same six frames of delay as before, now without the skill, show that the hit is only
        // a Good by itself.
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
        // The score is cut to a whole number before the skill's factor and again after it. With a
        // base of 105, 115.5 becomes 115 and 172.5 becomes 172; a single cut at the end would give
        // 173.
        Assert.Equal((int)((int)(ScoreUtility.BaseScore * 1.1f) * factor), Record.score);
    }

    /// <summary>
    /// A miss costs 100. Half of it leaves 950, 30 less leaves 930, and 300 less would turn into a
    /// gain but stops at no loss, 1000.
    /// </summary>
    [Theory]
    [InlineData(SituationSkillValueType.rate, 50, 950)]
    [InlineData(SituationSkillValueType.real_value, 30, 930)]
    [InlineData(SituationSkillValueType.real_value, 300, 1000)]
    public void Misses_hurt_less_but_never_heal(SituationSkillValueType type, float value, int life)
    {
        PlaySkill(damage, type, NoteResultType.Miss, value);
        StepTo(192, framesLate: 20);
        Assert.Equal(life, Record.iPower);
    }

    [Fact]
    public void Hits_heal()
    {
        PlaySkill(heal, SituationSkillValueType.real_value, NoteResultType.Perfect, 70);
        // The heal is measured from 500, so one Perfect has to bring 570.
        Record.AddIPower(-500);
        StepTo(192);
        Press(1);
        Assert.Equal(570, Record.iPower);
    }
}
