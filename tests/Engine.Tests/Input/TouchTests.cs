/*
 * Checks how raw input becomes the touches of each step, and how lane keys are played as if they
 * were fingers. In TouchTests, presses, moves and lifts queue up in Input, and Step turns them
 * into Touches.Now. In LaneKeyTests the test class is itself the guide that LaneKeys asks for
 * button places, for a finger to take over and for the way to release. Both compare touches as
 * short strings, where LaneKeyTests.Seen also advances one step per call.
 */
using System.Numerics;

namespace Lanelight.Engine.Tests;

public class TouchTests : EngineTest
{
    /// <summary>
    /// Shows the touches as number and phase, such as "0:Began", and is empty when there are none.
    /// </summary>
    static string Now => string.Join(' ', Touches.Now.ToArray().Select(touch => $"{touch.FingerId}:{touch.Phase}"));

    [Fact]
    public void A_press_and_release_between_two_steps_take_two()
    {
        Input.Press(7, new(10, 10));
        Input.Lift(7);

        Step();
        Assert.Equal("0:Began", Now);
        Step();
        Assert.Equal("0:Ended", Now);
        Step();
        Assert.Equal("", Now);
    }

    [Fact]
    public void Fingers_get_the_lowest_free_number_and_rest_as_moved()
    {
        Input.Press(100, default);
        Input.Press(200, default);
        Input.Press(300, default);
        Step();
        Input.Lift(200);
        Step();
        Assert.Equal("0:Moved 1:Ended 2:Moved", Now);

        Input.Press(400, default);
        Step();
        // Number 1 became free when its touch ended, and the new finger takes it. The list keeps
        // the order of landing, so it stands last.
        Assert.Equal("0:Moved 2:Moved 1:Began", Now);
    }

    [Fact]
    public void A_flick_that_lifts_within_a_step_is_seen_before_it_ends()
    {
        Input.Press(1, default);
        Input.Move(1, new(0, 60));
        Input.Lift(1);

        Step(2);
        // Press, move and lift each get a step of their own, so the movement of 60 is not
        // swallowed by the end.
        Assert.Equal(new Touch(0, TouchPhase.Moved, new(0, 60), new(0, 60)), Touches.Now[0]);
        Step();
        Assert.Equal("0:Ended", Now);
    }

    [Fact]
    public void After_a_hitch_each_step_gets_the_touches_of_its_own_moment()
    {
        Input.Press(1, default, moment: 0.01);
        Input.Move(1, new(5, 0), moment: 0.03);
        Input.Lift(1, moment: 0.07);

        List<string> seen = [];
        for (var step = 1; step <= 5; step++)
        {
            // Steps end at about 0.017, 0.033, 0.05, 0.067 and 0.083 seconds, so the press falls
            // into the first, the move into the second and the lift into the fifth.
            Input.Step(until: step / 60.0);
            seen.Add($"{Now} {(Touches.Now.Length > 0 ? Touches.Now[0].Position.X : 0)}");
        }
        Assert.Equal(["0:Began 0", "0:Moved 5", "0:Moved 5", "0:Moved 5", "0:Ended 5"], seen);
    }

    [Fact]
    public void The_back_key_is_used_up_by_the_first_who_takes_it()
    {
        Input.KeyDown(Key.Escape);
        Step();
        Assert.True(BackKey.WentDown);
        BackKey.Use();
        Assert.False(BackKey.WentDown);

        Step();
        // The key is still held, but WentDown is true just in the step in which it was struck.
        Assert.False(BackKey.WentDown);
    }
}

public class LaneKeyTests : EngineTest, IKeyGuide
{
    /// <summary>
    /// How far a key's finger moves up: 667 * 0.06 = 40.02, from 50 to 90.02.
    /// </summary>
    const float Flick = 1334 / 2f * 0.06f;

    /// <summary>
    /// -1 tells the keys that no finger is there to be taken over.
    /// </summary>
    int slideFinger = -1;
    KeyRelease release = KeyRelease.Flick;

    public LaneKeyTests() => LaneKeys.TurnOn(this);

    /// <summary>
    /// The x of a touch thus tells its lane: 300 is lane 3.
    /// </summary>
    Vector2 IKeyGuide.ButtonOnScreen(int lane) => new(100 * lane, 50);

    int IKeyGuide.FingerFor(int lane) => slideFinger;

    KeyRelease IKeyGuide.ReleaseOf(int fingerId, int lane) => release;

    /// <summary>
    /// Takes a step first, then describes its touches. The "^" marks a finger above its button's
    /// height of 50.
    /// </summary>
    static string Seen()
    {
        Step();
        return string.Join(' ', Touches.Now.ToArray().Select(touch =>
            $"{touch.FingerId}:{touch.Phase}@{touch.Position.X:0}{(touch.Position.Y > 50 ? "^" : "")}"));
    }

    [Fact]
    public void A_key_flicks_up_after_it_came_down_and_back_before_it_lifts()
    {
        Input.KeyDown(Key.Space);
        Assert.Equal("0:Began@300", Seen());
        Assert.Equal("0:Moved@300^", Seen());
        Assert.Equal(50 + Flick, Touches.Now[0].Position.Y, 3);
        Assert.Equal("0:Moved@300^", Seen());

        Input.KeyUp(Key.Space);
        Assert.Equal("0:Moved@300", Seen());
        Assert.Equal("0:Ended@300", Seen());
        Assert.Equal("", Seen());
    }

    [Fact]
    public void The_quickest_tap_still_flicks_both_ways()
    {
        Input.KeyDown(Key.S);
        Input.KeyUp(Key.S);
        Input.KeyDown(Key.S);
        Assert.Equal("0:Began@0 1:Began@0", Seen());
        Assert.Equal("0:Moved@0^ 1:Moved@0^", Seen());
        // The first tap was over before the first step and still goes up, down and off in order.
        // The second key press has a finger of its own, which stays up while the key is held.
        Assert.Equal("0:Moved@0 1:Moved@0^", Seen());
        Assert.Equal("0:Ended@0 1:Moved@0^", Seen());
    }

    [Fact]
    public void The_key_of_a_slides_next_lane_takes_its_finger_over()
    {
        Input.KeyDown(Key.S);
        Input.KeyDown(Key.L);
        Step(2);
        slideFinger = 0;

        Input.KeyDown(Key.D);
        Assert.Equal("0:Moved@100^ 1:Moved@600^", Seen());
        Input.KeyUp(Key.S);
        // The finger now hangs on the key of the next lane, so letting go of the old one changes
        // nothing.
        Assert.Equal("0:Moved@100^ 1:Moved@600^", Seen());
        Input.KeyUp(Key.D);
        Assert.Equal("0:Moved@100 1:Moved@600^", Seen());
        Assert.Equal("0:Ended@100 1:Moved@600^", Seen());
    }

    [Fact]
    public void A_lingering_finger_lifts_by_itself_when_no_key_takes_it_over()
    {
        release = KeyRelease.Linger;
        Input.KeyDown(Key.S);
        Step(2);
        Input.KeyUp(Key.S);
        Step(8);
        // This is the ninth step after the key was let go. The finger ends in the next one, where
        // it is, without flicking back down.
        Assert.Equal("0:Moved@0^", Seen());
        Assert.Equal("0:Ended@0^", Seen());
    }

    [Fact]
    public void On_any_layout_the_keys_place_counts_and_not_its_letter()
    {
        Input.Strike(Key.O, lane: 0, isDown: true, moment: 0);
        Input.Strike(null, lane: 6, isDown: true, moment: 0);
        // A key without a lane makes no touch but still counts as a key. A lane without a key, as
        // in the line before, does make one.
        Input.Strike(Key.S, lane: -1, isDown: true, moment: 0);
        Assert.Equal("0:Began@0 1:Began@600", Seen());
        Assert.True(LaneKeys.WentDown && Keys.WentDown(Key.O) && Keys.WentDown(Key.S));

        // A held key repeats.
        Input.Strike(Key.O, lane: 0, isDown: true, moment: 0);
        Assert.Equal("0:Moved@0^ 1:Moved@600^", Seen());
        Assert.False(LaneKeys.WentDown);
    }

    [Theory]
    [InlineData("Д", "Д")]
    [InlineData("Space", "Space")]
    [InlineData("س", "S")]
    [InlineData("", "S")]
    public void A_key_is_named_as_on_the_players_keyboard_or_else_by_a_letter_that_the_font_has(string there, string shown)
    {
        Clipboard.Services = new Keyboard(there);
        var name = LaneKeys.NameOf(0, LabelTests.Font);
        // Services is shared by all tests, so it is cleared before the comparison, which may
        // throw.
        Clipboard.Services = null;

        Assert.Equal(shown, name);
    }

    [Fact]
    public void Turned_off_the_keys_lift_and_do_nothing_more()
    {
        Input.KeyDown(Key.J);
        Step(2);
        LaneKeys.TurnOff();
        // Turning off ends the finger at its raised place, without the way back down.
        Assert.Equal("0:Ended@400^", Seen());
        Input.KeyDown(Key.K);
        Assert.Equal("", Seen());
    }

    sealed class Keyboard(string name) : ITextServices
    {
        public string Clipboard { get; set; } = "";

        public string NameOfLaneKey(int lane) => name;

        public void Write(Box caret)
        {
        }

        public void StopWriting()
        {
        }
    }
}
