/*
 * Checks the readers of half figures: the rig with its parameters, deformers and parts, and the
 * acting with its poses, motions, faces, physics and transitions. Rig and Acting build small valid
 * examples from text, to which the tests add a few lines. Refuses then expects a fault that begins
 * with the file and line and contains the given words.
 */
using Lanelight.Engine.Deforming;
using Lanelight.Studio.HalfFigures;

namespace Lanelight.Studio.Tests;

public sealed class HalfFigureTests
{
    const string Head = "canvas 100 100\nparameter ARM_? -90 90 0\nparameter EYE_?_OPEN 0 1 1\ndeformer body\n";

    /// <summary>
    /// Finds a picture for every part but 'hat', and knows one measure, a shoulder of 80.
    /// </summary>
    static DeformRig Rig(string text)
    {
        var lines = Line.Parse("rig.txt", Head + text);
        return RigReader.Read("rig.txt", lines, RigReader.ParametersIn(lines), new Dictionary<string, float> { ["shoulder"] = 80 },
            (_, picture) => picture != "hat");
    }

    static ActingReader Acting => new(Rig("").Parameters, Line.Parse("poses.txt", "columns ARM_?\nup 80"));

    /// <summary>
    /// A question mark in a name makes one thing for L and one for R. The optional hat has no
    /// picture and is left out without a fault.
    /// </summary>
    [Fact]
    public void Both_sides_come_from_one_line_and_the_layers_of_a_side_stay_together()
    {
        var rig = Rig("""
            deformer arm_? in body
                move 0.5*shoulder*side 0 ARM_?:0..90
            part hat in body optional
            part hand_? in arm_?
            part sleeve_? in arm_? costume
            """);
        // The numbers are deformer and slot. Body is deformer 0, so the arms are 1 and 2, and the
        // left hand and sleeve both come before the right hand.
        Assert.Equal(["hand_L 1 0", "sleeve_L 1 1", "hand_R 2 0", "sleeve_R 2 1"],
            rig.Parts.Select(part => $"{part.Id} {part.Deformer} {part.Slot}"));
        // Side is -1 for left and 1 for right, so 0.5*80*side gives -40 and 40. ARM_R is parameter
        // 2 and not 1, because an eye parameter lies between the arms.
        Assert.Equal([(-40, new(0, 0, 90)), (40f, new Factor(2, 0, 90))],
            rig.Deformers[1..].Select(arm => (arm.Warps[0].Value.X, arm.Warps[0].Amount.Single())));
    }

    [Theory]
    [InlineData("part hat in body", 5, "no picture hat.svg")]
    [InlineData("part face in head", 5, "no deformer 'head'")]
    [InlineData("part face in body grid 0 4", 5, "above 0")]
    [InlineData("part face in body inside mouth", 5, "no opening")]
    [InlineData("deformer body", 5, "twice")]
    [InlineData("parameter NOD 0 1 2", 5, "outside its range")]
    [InlineData("    turn 4 NOD", 5, "no parameter NOD")]
    [InlineData("    move 1 height", 5, "neither a number nor a measure")]
    [InlineData("    move 1 2 3", 5, "'3' is not expected")]
    [InlineData("opening eye -9 9\n    top 1 2 3", 6, "a number is expected")]
    [InlineData("    move 0,5 1", 5, "neither a number nor a measure")]
    [InlineData("    turn NaN", 5, "neither a number nor a measure")]
    [InlineData("parameter NOD 0 1 0\n    turn 4 NOD", 6, "nothing can be indented")]
    public void A_broken_rig_names_its_line(string text, int line, string what) => Refuses($"rig.txt({line})", what, () => Rig(text));

    [Theory]
    [InlineData("ARM_L 0.5 10 0.4 20", "times must rise")]
    [InlineData("ARM_L 1.0 10", "times must rise")]
    [InlineData("blink 0.9", "times must rise")]
    [InlineData("ARM_L 0.5 100", "runs from -90 to 90")]
    [InlineData("ARM_L 0.5", "pairs")]
    [InlineData("ARM_L 0.5 1,5", "is no number")]
    [InlineData("LEG 0.5 1", "no parameter LEG")]
    [InlineData("left 0.5 down", "no pose 'down'")]
    [InlineData("arms 0.5 up", "already moves ARM_R")]
    public void A_broken_motion_names_its_line(string curve, string what) =>
        Refuses("motions.txt(3)", what, () => Acting.Motion(Line.Parse("motions.txt", $"motion wave 1\n right 0.5 up\n {curve}")[0]));

    [Fact]
    public void Faces_physics_and_transitions_are_checked_too()
    {
        Refuses("f(2)", "no parameter", () => Acting.ExpressionJson(Line.Parse("f", "expression sad\n TEARS 1")[0]));
        Refuses("f(1)", "letters, digits", () => ActingReader.ByName(Line.Parse("f", "motion a.b 1"), "motion"));
        Refuses("f(1)", "no parameter HOP", () => Acting.Physics(Line.Parse("f", "spring ARM_L 1 0.3 HOP 1")));
        Refuses("f(1)", "needs a number", () => Acting.Motion(Line.Parse("f", "motion endless NaN")[0]));
        Refuses("f(2)", "nothing can be indented", () => Acting.Physics(Line.Parse("f", "drift ARM_L 1 1\n drift ARM_R 1 1")));
        Refuses("f(1)", "another parameter", () => new ActingReader(Rig("").Parameters, Line.Parse("f", "columns ARM_L\nup 80")));
        Refuses("nowhere.txt(1)", "missing", () => Line.Read("nowhere.txt"));
        // Only 'nod' is passed in as a known motion, so playing 'bow' must fail.
        Refuses("f(3)", "no motion 'bow'", () => ActingReader.Transitions(Line.Parse("f", "default nod\nafter nod\n play bow"), ["nod"]));

        var written = ActingReader.Transitions(Line.Parse("f", "default nod\nafter nod\n on yes nod hello"), ["nod"]);
        // Read back from bytes: the transition is filed under the motion it follows, 'nod', and
        // leads to 'nod' again on 'yes'.
        Assert.Equal(new(TransitionType.StringValue, "nod", "hello", 0, "yes"),
            VaskDeformMotionTransitionData.FromBytes(written.ToBytes()).elements.GetTable()["nod"].transitions.Single());
    }

    static void Refuses(string place, string what, Func<object> read)
    {
        var message = Assert.Throws<BadAssetException>(read).Message;
        Assert.StartsWith(place, message);
        Assert.Contains(what, message);
    }
}
