/*
 * Runs an Animator on a small object with one child and checks poses, timed calls, transitions,
 * layers and copies. A static controller holds the clips and is shared by all tests, while the
 * constructor builds a new figure for each, with idle playing as soon as it joins the scene. Clips
 * call methods of Figure by name, and these write into Heard, which the tests compare. Step
 * advances by a sixtieth of a second, so a clip of 0.1 s lasts six steps.
 */
using System.Numerics;

namespace Lanelight.Engine.Tests;

public class AnimatorTests : EngineTest
{
    /// <summary>
    /// An empty path means the animator's own object and "star" its child. The first clip of a
    /// layer is its default state. Jump lists its call at 0.1 before the one at 0, so the order
    /// heard must come from the times and not from the listing.
    /// </summary>
    static readonly AnimatorController Controller = new AnimatorController(
            new Clip("idle", 0).Move("", (0, Vector2.Zero)),
            new Clip("jump", 0.1f)
                .Move("", (0, new(10, 0)), (0.05f, new(10, 40), Ease.QuadOut), (0.1f, Vector2.Zero))
                .Scale("star", (0, 1), (0.1f, 3))
                .Show("star", (0, false), (0.05f, true))
                .Call(0.1f, "onLanded")
                .Call(0, "PlaySound", "SE_JUMP"),
            new Clip("spin", 0.1f, loops: true)
                .Rotate("", (0, 0), (0.1f, 360))
                .Call(0.05f, "PlaySound", "turn")
                .Then("jump", "cutStart"),
            new Clip("enter", 0.05f).Then("spin"))
        .Layer("Light", new Clip("off", 0), new Clip("on", 1).Fade("star", (0, 0.5f), (1, 1)));

    class FigureBase : Component
    {
        public List<string> Heard { get; } = [];

        /// <summary>
        /// Private and declared in the base class, so a clip reaches it only if the search by name
        /// also goes through base types.
        /// </summary>
        void PlaySound(string cue) => Heard.Add(cue);
    }

    sealed class Figure : FigureBase
    {
        public Action? Landed { get; set; }

        /// <summary>
        /// Declares that this method relies on a call from the jump clip, which MissingCalls checks
        /// against the controller.
        /// </summary>
        [CalledBy("jump")]
        void onLanded()
        {
            Heard.Add("landed");
            Landed?.Invoke();
        }
    }

    readonly Figure figure = new();
    readonly Animator animator = new() { Controller = Controller };
    readonly SceneObject item;

    public AnimatorTests()
    {
        item = new SceneObject("figure", figure, animator).AddChild(new SceneObject("star", new Panel()));
        Root.AddChild(item);
    }

    [Fact]
    public void A_play_shows_its_first_pose_at_once_calls_in_time_and_passes_its_end()
    {
        // Idle has length 0, so its progress must come out as 0 and not as the result of a
        // division by zero.
        Assert.Equal(0, animator.NormalizedTime());
        animator.Play("jump");
        Assert.Equal(10, item.X);
        Assert.False(item.Children[0].Active);
        Assert.Equal(0, animator.NormalizedTime());

        // Three steps are 0.05 s: y is at its top key, and the scale is half-way from 1 to 3.
        Step(3);
        Assert.Equal(40, item.Y, 3);
        Assert.Equal(2, item.Children[0].Scale.X, 3);
        Assert.True(item.Children[0].Active);
        Assert.Equal(["SE_JUMP"], figure.Heard);
        Assert.True(animator.IsPlaying);

        Step(4);
        Assert.Equal(["SE_JUMP", "landed"], figure.Heard);
        Assert.Equal(0, item.X);
        Assert.True(animator.NormalizedTime() > 1);
        Assert.False(animator.IsPlaying);
        // A finished clip must let go of the object, or it would write x back to 0 in the next
        // step.
        item.X = 7;
        Step();
        Assert.Equal(7, item.X);

        // Starting at 0.099 s, one step passes the call at 0.1. The call at 0 lies before the
        // start and is skipped, so the count grows from 2 to 3.
        animator.Play("jump", from: 0.99f);
        Step();
        Assert.Equal("landed", figure.Heard[^1]);
        Assert.Equal(3, figure.Heard.Count);
    }

    [Fact]
    public void States_go_on_at_their_end_or_when_a_flag_is_set()
    {
        animator.Play("enter");
        Step(5);
        Assert.Equal("spin", animator.CurrentClip()?.Name);
        // After 16 steps in all, spin has run for about 0.2 s and passed its call at 0.05 and
        // 0.15. Rotation starts over with each loop and doesn't add up.
        Step(11);
        Assert.Equal(["turn", "turn"], figure.Heard);
        Assert.InRange(item.Rotation, 0, 360);

        animator.SetTrigger("cutStart");
        // The flag ends spin in the middle of a loop, and the transition uses it up, so it can't
        // trigger a second one.
        Step();
        Assert.Equal("jump", animator.CurrentClip()?.Name);
        Assert.False(animator.HasFlag("cutStart"));
    }

    [Fact]
    public void Layers_run_side_by_side_and_speed_counts_for_all()
    {
        animator.Speed = 0.5f;
        animator.Play("on");
        animator.Play("spin");
        Step(30);
        // 30 steps at half speed are 0.25 s of a one-second clip, which puts alpha at 0.5 + 0.25 ×
        // 0.5 = 0.625.
        Assert.Equal(0.25f, animator.NormalizedTime(1), 3);
        Assert.Equal(0.625f, item.Children[0].Get<Panel>()!.Alpha, 3);
        animator.Stop();
        Step(30);
        Assert.Equal(0.25f, animator.NormalizedTime(1), 3);
    }

    [Fact]
    public void Enabling_plays_the_default_state_unless_another_was_asked_for_meanwhile()
    {
        animator.Play("jump");
        animator.Enabled = false;
        Step(9);
        Assert.Equal(10, item.X);

        animator.Enabled = true;
        // Switching on shows the default state within the assignment, with no step in between.
        Assert.Equal(("idle", 0f), (animator.CurrentClip()!.Name, item.X));

        item.Active = false;
        // A state asked for while the object is off wins over the default. It starts at three
        // sixths of its length and one step adds another, hence 4 / 6.
        animator.Play("jump", from: 0.5f);
        item.Active = true;
        Step();
        Assert.Equal("jump", animator.CurrentClip()!.Name);
        Assert.Equal(4 / 6f, animator.NormalizedTime(), 3);
    }

    [Fact]
    public void A_call_may_start_the_next_state_or_end_its_object()
    {
        // The clip is replaced from inside its own last call, so the animator must not go on with
        // the old one when the call returns.
        figure.Landed = () => animator.Play("jump");
        animator.Play("jump");
        Step(7);
        Assert.Equal("jump", animator.CurrentClip()!.Name);
        Assert.True(animator.NormalizedTime() < 0.5f);

        // Here the call destroys the animator's own object, and nothing may be logged as the
        // animator finishes that step.
        figure.Landed = () => item.DestroyNow();
        Step(9);
        Assert.False(item.Exists());
        Assert.Equal(0, Log.Errors - errorsBefore);
    }

    /// <summary>
    /// The error count is static and carries on across tests, so only the difference counts. As a
    /// field initializer this runs before the constructor builds the figure.
    /// </summary>
    readonly int errorsBefore = Log.Errors;

    [Fact]
    public void A_copy_moves_its_own_objects()
    {
        animator.Play("jump");
        var copy = item.Copy();
        Root.AddChild(copy);
        copy.Get<Animator>()!.Play("spin");
        item.Rotation = 0;
        Step(2);
        // Both animators use the same controller, so tracks have to be bound per object: the copy
        // has turned by 120 degrees while the source stands still.
        Assert.Equal(0, item.Rotation);
        Assert.NotEqual(0, copy.Rotation);
        Assert.Equal("jump", animator.CurrentClip()!.Name);
    }

    [Fact]
    public void A_clip_without_the_call_that_a_component_waits_for_is_named()
    {
        // The template is checked without ever joining a scene. Its jump clip makes no calls, so
        // onLanded would wait in vain.
        var template = new SceneObject("judge", new Figure(),
            new Animator { Controller = new AnimatorController(new Clip("jump", 1)) });
        var missing = Assert.Single(Animator.MissingCalls(template));
        Assert.Contains("'jump' never makes it", missing);
        Assert.Empty(Animator.MissingCalls(item));
    }
}
