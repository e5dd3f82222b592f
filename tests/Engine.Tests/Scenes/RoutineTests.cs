/*
 * Checks how routines, which are iterators run by a component, start, wait, stop and fail. Each
 * test starts them on a Host in the scene, steps frames and then reads the diary or the frame in
 * which a routine resumed. Steps is the usual routine: it writes one entry per frame and a last
 * one when it runs out. Host also lets a test run code inside an update.
 */
using System.Collections;

namespace Lanelight.Engine.Tests.Scenes;

public class RoutineTests : EngineTest
{
    sealed class Host : Component
    {
        public Action? Update { get; set; }

        protected internal override void OnUpdate() => Update?.Invoke();
    }

    readonly Host host;
    readonly List<string> diary = [];

    public RoutineTests() => host = Scene.Add(new SceneObject("host")).Put(new Host());

    /// <summary>
    /// With a count of 0 it never yields, so it ends within the call that starts it.
    /// </summary>
    IEnumerator Steps(string name, int count)
    {
        for (var i = 0; i < count; i++)
        {
            diary.Add($"{name}{i}");
            yield return null;
        }
        diary.Add($"{name} end");
    }

    [Fact]
    public void The_first_step_runs_inside_the_call_that_starts_it()
    {
        host.StartRoutine(Steps("a", 1));
        Assert.Equal(["a0"], diary);
        Step();
        Assert.Equal(["a0", "a end"], diary);
    }

    [Fact]
    public void One_that_an_update_starts_goes_on_in_the_next_frame()
    {
        host.Update = () =>
        {
            // Clears itself so that the second frame doesn't start another routine.
            host.Update = null;
            host.StartRoutine(Steps("a", 2));
        };
        Step();
        // A routine started during an update must not be advanced again in the same frame, or a1
        // would be here already.
        Assert.Equal(["a0"], diary);
        Step();
        Assert.Equal(["a0", "a1"], diary);
    }

    [Fact]
    public void Waiting_for_a_routine_costs_a_frame_even_when_it_has_ended()
    {
        var ended = host.StartRoutine(Steps("a", 0));
        Assert.True(ended.HasEnded);
        // Starts at -1 because frame 0 is the one in which the routine is started; resuming within
        // that call would show up as 0.
        var resumedAt = -1L;
        host.StartRoutine(Outer());
        Assert.Equal(-1, resumedAt);
        Step();
        Assert.Equal(1, resumedAt);

        IEnumerator Outer()
        {
            yield return ended;
            resumedAt = Time.Frame;
        }
    }

    /// <summary>
    /// The expected frame is one more than the seconds take: 0.1 s is six frames of a sixtieth, and
    /// the routine goes on in the seventh. A wait of 0 still costs one frame.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(0.1f, 7)]
    [InlineData(1, 61)]
    public void Seconds_are_summed_up_from_frame_times(float seconds, int frames)
    {
        var resumedAt = 0L;
        host.StartRoutine(Waits());
        Step(100);
        Assert.Equal(frames, resumedAt);

        IEnumerator Waits()
        {
            yield return Wait.Seconds(seconds);
            resumedAt = Time.Frame;
        }
    }

    [Fact]
    public void Stopping_takes_along_what_it_waits_for_but_lets_a_running_step_finish()
    {
        Routine? outer = null;
        outer = host.StartRoutine(Outer());
        Step();
        // The inner routine wrote a0 inside the start and a1 in the step. Stopping the outer one
        // has to end it too, or three more entries would follow.
        outer.Stop();
        Step(3);
        Assert.Equal(["a0", "a1"], diary);

        Routine? own = null;
        own = host.StartRoutine(StopsItself());
        Step(3);
        Assert.Equal("step finished", diary[^1]);
        Assert.True(own.HasEnded);

        IEnumerator Outer()
        {
            yield return Steps("a", 9);
        }

        IEnumerator StopsItself()
        {
            // The first step runs inside StartRoutine, before its result is assigned, so own is
            // still null until this yield has passed.
            yield return null;
            // Stopping from within can't cut the step short; it only keeps the routine from going
            // on after the next yield.
            own!.Stop();
            diary.Add("step finished");
            yield return null;
            diary.Add("went on");
        }
    }

    [Fact]
    public void It_ends_with_its_objects_activity_and_not_with_its_components()
    {
        host.StartRoutine(Steps("a", 9));
        // Disabling the component leaves its routines running, hence a1 after this step.
        host.Enabled = false;
        Step();
        Assert.Equal(["a0", "a1"], diary);
        // Going off ends the routine for good, and switching on again doesn't resume it.
        host.Object.Active = false;
        host.Object.Active = true;
        Step(2);
        Assert.Equal(["a0", "a1"], diary);

        host.Object.Active = false;
        // On an object that is off, the start logs an error and returns a routine that has already
        // ended, without running a step.
        Assert.True(host.StartRoutine(Steps("b", 1)).HasEnded);
        Assert.DoesNotContain("b0", diary);
        Assert.Single(Errors);
        host.Object.Destroy();
        // On a destroyed object it also returns an ended routine, but silently: the error count
        // stays at 1.
        Assert.True(host.StartRoutine(Steps("b", 1)).HasEnded);
        Assert.Single(Errors);
    }

    [Fact]
    public void A_failure_ends_only_that_routine()
    {
        host.StartRoutine(Fails());
        host.StartRoutine(WaitsBadly());
        // Started last, behind the two that fail, so it reaches its end only if their failures
        // don't break off the round.
        host.StartRoutine(Steps("a", 2));
        Step(2);
        Assert.Equal("a end", diary[^1]);
        Assert.Equal(2, Errors.Count);

        static IEnumerator WaitsBadly()
        {
            // The condition itself throws, which has to end and report the routine just like an
            // exception in its body.
            yield return Wait.Until(static () => throw new InvalidOperationException("broken"));
        }

        static IEnumerator Fails()
        {
            yield return null;
            throw new InvalidOperationException("broken");
        }
    }
}
