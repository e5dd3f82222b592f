/*
 * Plays short charts in the real scene and checks how touches are judged, and what score and life
 * come of it. A test calls Begin, which opens the play and collects judgements in Judged, then
 * runs the song with StepTo, where bar n starts at n times BarSteps. Press, Move and Lift act and
 * then step once, while Input.Press alone doesn't step, so several fingers can land in one frame.
 * Longer charts are left to a PlayerHand until the record says that all notes are judged.
 */
using Lanelight.Engine;
using Lanelight.Play;
using static Lanelight.Play.JudgeNoteType;
using static Lanelight.Play.NoteResultType;

namespace Lanelight.Game.Tests.Play;

public sealed class NoteTests : LivePlayTest
{
    /// <summary>Every kind of note, alone and together.</summary>
    static readonly string[] AllKinds =
    [
        "#00111:01000200", "#00118:02", "#00116:08",
        "#00252:0101", "#00254:0102",
        "#00314:03000000", "#00316:00030000", "#00318:00000400",
        "#00412:03", "#00413:0007",
    ];

    [Theory]
    [InlineData(5, 0)]
    [InlineData(1, 0)]
    [InlineData(11, 0)]
    [InlineData(5, 0.035f)]
    [InlineData(5, -0.035f)]
    public void Every_kind_of_note_can_be_hit_perfectly_at_any_speed(float speed, float late)
    {
        Begin(AllKinds, prepare: () => Start.HiSpeed = speed);
        // The chart holds a skill note (08). Without effects it can't raise the score, so the sum
        // below needs no skill factor.
        foreach (var skill in Game.SituationSkillManager_.SituationSkillList)
            skill!.activateEffectList.Clear();
        Scene.Add(new SceneObject("Hand", new PlayerHand(late)));

        StepUntil(() => Record.IsEndAllNoteJudge_);

        // Long notes count twice, for front and end, and slides once for each point: 4 in bar 1, 4
        // in bar 2, 3 in bar 3 and 2 in bar 4 make 13.
        Assert.Equal((13, 13), (Record.perfectCount, Record.maxNoteCount));
        var perfect = ScoreUtility.BaseScore * ScoreUtility.GetResultTypeCorrectionRate(Perfect);
        Assert.Equal(
            Enumerable.Range(1, 13).Sum(combo => ScoreUtility.Points(perfect, ScoreUtility.GetComboCorrectionRate(combo), 1)),
            Record.score);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Notes_arrive_on_their_beat_also_when_the_tempo_changes_while_they_travel()
    {
        // Channel 03 sets the tempo in hexadecimal: 3C is 60, from the middle of bar 2. Bars 0 and
        // 1 take 2 seconds each, bar 2 takes 1 + 2 and bar 3 takes 4, so the last note is due at
        // 11 seconds.
        Begin(["#00111:01", "#00203:003C", "#00212:0001", "#00211:00000001", "#00411:01"]);
        Scene.Add(new SceneObject("Hand", new PlayerHand(0)));

        StepUntil(() => Record.IsEndAllNoteJudge_);

        Assert.Equal(4, Record.perfectCount);
        Assert.Equal(60, Game.NoteManager_.CurrentBpm);
        // Half of the second bar and all of the third take twice as long.
        Assert.Equal(2 + 1 + 2 + 4 + 2, Game.GetInGameSec(), 0.05);
    }

    /// <summary>
    /// Damage is for the whole line: an untouched long note gives two misses but costs 100 in all,
    /// a slide of three points 250. An untouched flick is reported as Normal.
    /// </summary>
    [Theory]
    [InlineData("#00111:01", -100, new[] { Normal }, new[] { Miss })]
    [InlineData("#00111:02", -100, new[] { Normal }, new[] { Miss })]
    [InlineData("#00151:0101", -100, new[] { LongMiss, LongMiss }, new[] { Miss, Miss })]
    [InlineData("#00111:03000000\n#00112:00030000\n#00113:00000400", -250, new[] { Slide, Slide, Slide }, new[] { Miss, Miss, Miss })]
    public void What_nobody_touches_costs_life(string lines, int damage, JudgeNoteType[] types, NoteResultType[] results)
    {
        Begin([lines]);

        StepUntil(() => Record.IsEndAllNoteJudge_);

        Assert.Equal(types.Zip(results), Judged.Select(judged => (judged.Type, judged.Result)));
        Assert.Equal(1000 + damage, Record.iPower);
        Assert.True(Game.NoteManager_.IsEmpty);
    }

    [Fact]
    public void A_flick_note_wants_a_flick_soon_after_the_touch()
    {
        Begin(["#00111:02000200"]);

        StepTo(BarSteps);
        Press(1);
        Step(10);
        Lift();
        Assert.Equal((1, Normal, Miss), Assert.Single(Judged));

        // The second flick sits halfway through the bar, at 288. Touched three frames late and
        // then moved up, it counts as Great.
        StepTo(BarSteps * 3 / 2, 3);
        Press(1);
        Step(2);
        Move(1, up: 0.06f);
        Assert.Equal((1, Flick, Great), Judged[^1]);
    }

    [Fact]
    public void A_flick_note_that_was_touched_is_lost_to_the_next_touch()
    {
        Begin(["#00111:02"]);

        StepTo(BarSteps);
        // The first touch claims the note without flicking, so the second finds nothing, and its
        // upward move adds no judgement.
        Press(1);
        Lift();
        Press(1);
        Move(1, up: 0.06f);
        Step(5);
        Assert.Equal((1, Normal, Miss), Assert.Single(Judged));
    }

    [Fact]
    public void A_long_note_wants_to_be_held_to_its_end_and_let_go_over_its_lane()
    {
        // Three ways to lose the end, each after a perfect front: let go too early, let go over
        // lane 3, and held until bar 4 although the end is at bar 3 and a half. Each costs 100,
        // which leaves 700.
        Begin(["#00151:0101", "#00251:0101", "#00351:0101"]);

        StepTo(BarSteps);
        Press(1);
        Step(10);
        Lift();

        StepTo(BarSteps * 2);
        Press(1);
        StepTo(BarSteps * 5 / 2);
        Move(3);
        Lift();

        StepTo(BarSteps * 3);
        Press(1);
        StepTo(BarSteps * 4);
        Lift();

        Assert.Equal([LongFront, LongMiss, LongFront, LongMiss, LongFront, LongMiss], Judged.Select(judged => judged.Type));
        Assert.Equal([Perfect, Miss, Perfect, Miss, Perfect, Miss], Judged.Select(judged => judged.Result));
        Assert.Equal(700, Record.iPower);
    }

    [Fact]
    public void A_slide_that_was_let_go_can_be_taken_again()
    {
        // The points lie at 192, 288, 384 and 480. Letting go loses only the second, for 50 life;
        // a new touch on lane 5 takes up the third, which is reported with lane 1, where the slide
        // began.
        Begin(["#00111:0300", "#00113:0003", "#00215:0300", "#00216:0004"]);

        StepTo(BarSteps);
        Press(1);
        Step(5);
        Lift();
        StepTo(BarSteps * 2);
        Press(5);
        Move(3);
        Move(0);
        StepTo(BarSteps * 5 / 2);
        Lift();

        Assert.Equal([Perfect, Miss, Perfect, Perfect], Judged.Select(judged => judged.Result));
        Assert.Equal([1, 3, 1, 0], Judged.Select(judged => judged.Lane));
        Assert.Equal(950, Record.iPower);
    }

    [Fact]
    public void A_touch_between_lanes_goes_to_the_one_with_a_note()
    {
        Begin(["#00113:01", "#00211:01", "#00214:01"]);

        StepTo(BarSteps);
        // 2.4 is nearer to lane 2, but only lane 3 has a note there.
        Press(2.4f);
        Lift();
        Assert.Equal((3, Normal, Perfect), Assert.Single(Judged));

        // A second finger finds nothing on a lane whose note is taken; the far one meets nothing at all.
        StepTo(BarSteps * 2);
        Input.Press(1, Lane(1));
        Input.Press(2, Lane(1));
        Input.Press(3, Lane(4) + new System.Numerics.Vector2(0, Display.Height * 0.5f));
        Step(2);
        Assert.Equal(2, Judged.Count);
    }

    [Fact]
    public void A_chord_of_all_lanes_counts_every_note()
    {
        Begin(["#00111:01", "#00112:01", "#00113:01", "#00114:01", "#00115:01", "#00116:01", "#00118:01"]);

        StepTo(BarSteps);
        // No step comes between the presses, so one frame has to judge all seven fingers.
        for (var lane = 0; lane < 7; lane++)
            Input.Press(lane + 1, Lane(lane));
        Step();

        Assert.Equal((7, 7), (Record.perfectCount, Record.currentCombo));
        Assert.True(Record.IsEndAllNoteJudge_);
    }

    [Fact]
    public void Each_kind_of_hit_has_a_look_of_its_own()
    {
        Begin(["#00111:01"]);
        var lane = Game.ButtonManager_.GetGirlButton(ButtonType.Button_01_BMS_1P_01)!;
        (NoteResultType, bool)[] hits =
            [(Bad, false), (Good, false), (Great, false), (Perfect, false), (Good, true), (Great, true), (Perfect, true)];

        var looks = hits.Select(hit =>
        {
            // The wait lets the previous hit's picture go; Single would throw if two were still
            // showing.
            Step(25);
            lane.PlayAnimation(hit.Item1, Normal, isSkillNote: hit.Item2);
            var shown = lane.Object.GetAllBelow<SpriteRenderer>().Single(sprite => sprite.Image != null);
            return (shown.Image, shown.Object.Scale);
        });

        // Select is lazy: the hits are played only while ToList runs, and just once. A look is
        // picture and size together, so two hits may share one of them.
        Assert.Distinct(looks.ToList());
    }

    [Fact]
    public void Lanes_can_be_mirrored()
    {
        // The style has to be set in prepare, because Begin reads the chart with it. Mirroring
        // turns lane n into 6 - n: 0 becomes 6 and 1 becomes 5.
        Begin(["#00116:03000000", "#00111:00000400"],
            prepare: () => Start.GameStyle = Protocol.LiveCoreSettingsProtoData.GameStyle.Mirror);

        var slide = Game.NoteManager_.Chart.Moments[0].informationList_[0];
        Assert.Equal((6, 5), ((int)slide.buttonType_, (int)slide.slideNoteList[0].buttonType_));
    }
}
