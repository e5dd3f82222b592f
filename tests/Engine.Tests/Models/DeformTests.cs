/*
 * Checks a deformable figure: its joints, warps and openings, and the motions, faces, hair swing
 * and blinking that drive its parameters. ModelOf builds the rig and sends it through its bytes,
 * so each test also covers writing and reading. Tests then set parameters directly or let Play run
 * the motion queues, and look at the values or, after model.Update, at the bounds. The order
 * inside Play matters, since faces must work on what the motions left.
 */
using System.Numerics;
using System.Text;
using Lanelight.Engine.Deforming;
using Lanelight.Engine.Formats;

namespace Lanelight.Engine.Tests;

/// <summary>A figure of one square picture, 20 wide, that hangs on an arm 100 below its joint.</summary>
public sealed class DeformTests : EngineTest
{
    const float Rest = MotionCurve.Rest;

    /// <summary>
    /// The numbers are lowest value, highest value and resting value, so ARM rests at 10 and the
    /// eye at 1.
    /// </summary>
    static readonly RigParameter[] Parameters =
        [new("ARM", -90, 90, 10), new("HAND", 0, 5, 0, IsStepped: true), new(EyeBlink.LeftEye, 0, 1, 1), new("HAIR", -9, 9, 0)];

    static readonly SpriteAtlas Pictures =
        new("test", new Atlas(1, [new Picture(20, 20, new byte[1600])], [new("square", 0, 0, 0, 20, 20)]));

    readonly DeformModel model = ModelOf(new RigPart("hand", 0, "square", 1));
    readonly MotionQueue motions = new(), faces = new();

    DeformParameters Values => model.Parameters;

    static DeformModel ModelOf(RigPart part)
    {
        // The first joint turns with ARM, the second hangs on it 100 further down, and the third
        // moves nothing. A part's last number picks its joint.
        Deformer[] joints =
            [new(-1, [new(WarpKind.Turn, new(1, 0), [new(0)])]), new(0, [new(WarpKind.Move, new(0, 100), [])]), new(-1, [])];
        float[] Level(float height) => [.. Enumerable.Repeat(height, Opening.Heights)];
        Opening eye = new(-8, 8, [new(true, Level(-6), [new(2)]), new(false, Level(4), [])]);
        var made = new DeformModel(DeformRig.FromBytes(new DeformRig(new(200), Parameters, joints, [eye], [part]).ToBytes()));
        made.SetTexture(0, Pictures);
        return made;
    }

    /// <summary>
    /// Spreads the values evenly over one second: five of them lie at 0, 0.25, 0.5, 0.75 and 1. It
    /// needs at least two, as one would divide 0 by 0.
    /// </summary>
    static DeformMotion Motion(string parameter, params float[] values) => DeformMotion.FromBytes(new DeformMotion(1,
        [new(parameter, [.. values.Select((_, i) => i / (values.Length - 1f))], values)]).ToBytes());

    static DeformExpression Face(string json) => DeformExpression.FromJson(Encoding.UTF8.GetBytes(json));

    List<float> Play(int steps, string watched) => [.. Enumerable.Range(0, steps).Select(_ =>
    {
        // Restore takes off what the faces added in the step before, and Save comes before they
        // work again. Without this their effect would pile up step by step.
        Values.Restore();
        motions.updateParam(model);
        Values.Save();
        faces.updateParam(model);
        return Values[watched];
    })];

    [Fact]
    public void A_part_follows_its_joints_from_the_inside_out_and_parameters_keep_to_their_range()
    {
        Values.Set("ARM", 500);
        Values.Set("NOTHING", 1);
        model.Update();
        Assert.Equal((90, 0), (Values["ARM"], Values["NOTHING"]));
        // The move to (0, 100) comes first and the turn by 90 degrees carries it to (-100, 0). The
        // other way round the square would stay below the joint.
        Assert.True(Vector2.Distance(new(-100, 0), model.Bounds.Center) < 0.01f);
    }

    /// <summary>
    /// The square spans -10 to 10 and the warp moves it by 30. The ramp leaves the left edge and
    /// carries the right one to 40, and the dome does so for the corner at (10, 10). A dome around
    /// the middle reaches neither edge, and without falloff the whole square goes to 20 and 40.
    /// </summary>
    [Theory]
    [InlineData(Falloff.Ramp, -10, 10, 0, 0, 10, 40)]
    [InlineData(Falloff.Dome, 10, 10, 5, 5, 10, 40)]
    [InlineData(Falloff.Dome, 0, 0, 5, 5, 10, 10)]
    [InlineData(Falloff.None, 0, 0, 0, 0, -20, 40)]
    public void A_falloff_moves_only_the_points_within_its_reach(Falloff falloff, float a, float b, float c, float d, float minusLeft,
        float right)
    {
        Warp warp = new(WarpKind.Move, new(30, 0), []) { Falloff = falloff, Reach = new(a, b, c, d) };
        var bent = ModelOf(new RigPart("hand", 0, "square", 2) { Warps = [warp] });
        bent.Update();
        Assert.Equal((-minusLeft, right), (bent.Bounds.Left, bent.Bounds.Right));
    }

    [Fact]
    public void What_lies_inside_an_opening_shows_only_between_its_edges()
    {
        var eye = ModelOf(new RigPart("eye", 0, "square", 2) { Fit = PartFit.Inside });
        eye.Update();
        // The edges lie at -6 and 4, so 10 of the square's 20 show. With the eye at 0 the upper
        // edge comes to 0 and leaves 4. Up to 3 more is allowed.
        Assert.InRange(eye.Bounds.Height, 10, 13);
        eye.Parameters.Set(EyeBlink.LeftEye, 0);
        eye.Update();
        Assert.InRange(eye.Bounds.Height, 4, 7);
    }

    [Fact]
    public void A_motion_passes_its_keys_without_overshooting_and_ends_where_the_model_rests()
    {
        var entry = motions.StartMotion(Motion("ARM", Rest, 20, 80, 80, Rest));
        var arm = Play(59, "ARM");
        // The curve holds 80 between two keys, where a smooth curve could easily swing above it.
        Assert.Equal(80, arm.Max(), 0.01f);
        Assert.False(motions.IsFinished(entry));
        Assert.Equal(10, Play(2, "ARM")[^1]);
        // An entry that was never started counts as finished, and updateParam returns false once
        // nothing plays.
        Assert.Equal((true, true, false), (motions.IsFinished(entry), motions.IsFinished(-1), motions.updateParam(model)));
    }

    [Fact]
    public void An_interrupted_motion_is_undone_without_a_jump()
    {
        var first = motions.StartMotion(Motion("ARM", Rest, 80, 80, 80, Rest));
        var arm = Play(20, "ARM")[^1..];
        motions.StartMotion(Motion("HAND", Rest, 4, 4, Rest));
        arm.AddRange(Play(25, "ARM"));
        // The new motion does not touch ARM, so the arm goes back to 10 by itself. It may fall by
        // at most 7 a step, where a jump would show about 70.
        Assert.All(arm.Zip(arm[1..]), pair => Assert.InRange(pair.First - pair.Second, -1, 7));
        Assert.Equal((10, true), (arm[^1], motions.IsFinished(first)));
    }

    [Fact]
    public void A_stepped_parameter_never_shows_the_values_between_and_a_loop_never_ends()
    {
        var motion = Motion("HAND", Rest, 4, Rest);
        motion.Loops = true;
        var entry = motions.StartMotion(motion);
        // 200 steps are more than three rounds of the one second motion.
        Assert.Equal([0, 4], Play(200, "HAND").Distinct());
        Assert.False(motions.IsFinished(entry));
    }

    [Fact]
    public void A_face_works_on_top_of_the_motions_without_piling_up_and_gives_way_to_the_next()
    {
        faces.StartMotion(Face("""{ "add": { "ARM": 5, "GONE": 1 }, "multiply": { "ARM": 2 } }"""));
        // The value is multiplied first and then added to: 10 * 2 + 5 = 25, not 30. Names that the
        // model lacks are passed over.
        Assert.Equal(25, Play(100, "ARM")[^1]);
        faces.StartMotion(Face("{}"));
        var arm = Play(20, "ARM");
        // After six steps the old face must be partly gone, neither still at 25 nor already back
        // at 10.
        Assert.InRange(arm[5], 11, 24);
        Assert.Equal(10, arm[^1]);
    }

    [Fact]
    public void Hair_lags_behind_swings_over_and_settles()
    {
        var physics = DeformPhysics.FromBytes(new DeformPhysics([], [new("HAIR", 1.2f, 0.3f, [new("ARM", 0.1f)])]).ToBytes(), 0);
        List<float> hair = [.. Enumerable.Range(0, 400).Select(step =>
        {
            Values.Restore();
            // The first step lets the hair start at rest, and the jump of 40 after it sets it
            // swinging. Restore resets the parameters each step, so the swing has to be remembered
            // in physics.
            Values.Set("ARM", step == 0 ? 10 : 50);
            physics.Update(model);
            return Values["HAIR"];
        })];
        Assert.True(hair[0] == 0 && hair[1] < -3 && hair.Max() > 0.5f && MathF.Abs(hair[^1]) < 0.01f);
    }

    [Fact]
    public void Eyes_blink_every_few_seconds_from_the_openness_they_are_given()
    {
        var blink = new EyeBlink(new Random(1));
        List<float> eye = [.. Enumerable.Range(0, 3600).Select(_ =>
        {
            blink.Update(model, 0.8f, 0.8f);
            return Values[EyeBlink.LeftEye];
        })];
        Assert.Equal(0.8f, eye.Max());
        // 3600 steps are a minute, so 10 to 28 closings mean one every two to six seconds. A
        // closing is a step from above 0 to exactly 0.
        Assert.InRange(eye.Zip(eye[1..]).Count(pair => pair is ( > 0, 0)), 10, 28);
    }

    [Fact]
    public void Bytes_of_another_kind_are_refused()
    {
        var rubbish = "{ no motion at all"u8.ToArray();
        Assert.Throws<InvalidDataException>(() => DeformMotion.FromBytes(rubbish));
        Assert.Throws<InvalidDataException>(() => DeformRig.FromBytes(rubbish));
        Assert.Throws<InvalidDataException>(() => DeformExpression.FromJson(rubbish));
        // This is valid JSON of the wrong shape, and it must raise the same exception as
        // unreadable bytes.
        Assert.Throws<InvalidDataException>(() => Face("""{ "add": 1 }"""));
    }
}
