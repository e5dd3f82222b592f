/*
 * Checks that MixClock turns irregular buffer requests into an even playing time. Run plays the
 * device: it marks the buffers that fall due and reads the clock at 60 steps a second. The fields
 * carry moment, due time and frame count from one Run to the next, so a test can shift them in
 * between to stage a stall or a change of output. The fixed random seed makes the delays repeat.
 */
namespace Lanelight.Engine.Tests.Sound;

public class MixClockTests
{
    const double Buffer = 256.0 / Mixer.SampleRate;
    const double Step = 1.0 / 60;

    readonly Random random = new(7);
    readonly MixClock clock = new();
    double moment = 100;
    double due = 100;
    double asked;
    long frames;

    /// <summary>An output at work: it asks for buffers late by up to so much, its crystal off by so much.</summary>
    List<double> Run(double seconds, double latest, double crystal = 0)
    {
        var times = new List<double>();
        for (var end = moment + seconds; moment < end; moment += Step)
        {
            // A positive crystal shortens the time between buffers, so the device runs fast.
            for (; due <= moment; due += Buffer / (1 + crystal), frames += 256)
            {
                // Now and then a thread is on time, however busy the machine.
                asked = Math.Max(asked, due + latest * Math.Pow(random.NextDouble(), 2));
                // Math.Max above keeps requests in order: a late one also holds up those after it.
                clock.Mark(asked, frames);
            }
            times.Add(clock.FramesAt(moment) / Mixer.SampleRate);
        }
        return times;
    }

    [Fact]
    public void Time_runs_evenly_though_buffers_are_asked_for_late()
    {
        var times = Run(10, latest: 0.012);
        var steps = times.Zip(times.Skip(1), (a, b) => b - a).Skip(30);
        Assert.All(steps, step => Assert.Equal(Step, step, 0.001));
        // Run leaves moment one step past its last reading, and the clock started at 100.
        Assert.Equal(moment - Step - 100, times[^1], 0.001);
    }

    [Fact]
    public void An_output_that_catches_up_after_a_long_wait_leaves_time_even()
    {
        var before = Run(1, latest: 0.002)[^1];
        // Some 75 overdue buffers are marked at one and the same moment, as after a long hold-up.
        for (; due <= moment + 0.4; due += Buffer, frames += 256)
            clock.Mark(moment + 0.4, frames);
        moment += 0.4;
        Assert.Equal(before + 0.4 + Step, Run(0.1, latest: 0.002)[0], 0.001);
    }

    [Fact]
    public void Missed_steps_see_the_time_of_their_own_moment()
    {
        Run(2, latest: 0.002);
        for (; due <= moment + 0.3; due += Buffer, frames += 256)
            clock.Mark(due, frames);
        // The marks already reach 0.3 s ahead, while these readings go back to moment and end 17
        // steps (0.283 s) after it. The clock must answer for the moment asked, not for its newest
        // mark.
        for (var missed = 0; missed < 18; missed++)
            Assert.Equal(moment + missed * Step - 100, clock.FramesAt(moment + missed * Step) / Mixer.SampleRate, 0.001);
    }

    [Fact]
    public void A_device_with_a_crystal_of_its_own_is_told_how_far_off_it_is()
    {
        Run(2, latest: 0.002);
        Assert.Equal(0, clock.Drift, 0.0005);
        Run(10, latest: 0.002, crystal: 0.0005);
        // Ten seconds at 0.0005 too fast put the device 0.005 s ahead.
        Assert.Equal(0.005, clock.Drift, 0.0005);
        Assert.Equal(0, clock.Gaps);
    }

    [Theory]
    [InlineData(0.0005)]
    [InlineData(-0.0005)]
    public void A_steered_device_keeps_the_games_time(double crystal)
    {
        var (pace, wanted, worst) = (new Pace(), 0.0, 0.0);
        for (; due < 220; due += Buffer / (1 + crystal))
        {
            asked = Math.Max(asked, due + 0.004 * Math.Pow(random.NextDouble(), 2));
            clock.Mark(asked, frames);
            wanted += 256 * pace.Follow(clock.Drift, Buffer);
            // The fraction stays in wanted, so rounding down to whole frames does not add up.
            // Unsteered, 120 s would drift by 0.06 s, twenty times what is allowed below.
            frames = (long)wanted;
            worst = Math.Max(worst, Math.Abs(clock.FramesAt(due) / Mixer.SampleRate - (due - 100)));
        }
        Assert.InRange(worst, 0, 0.003);
        Assert.Equal(0, clock.Drift, 0.0005);
        Assert.Equal(0, clock.Gaps);
    }

    [Fact]
    public void Another_output_with_a_longer_queue_takes_over_at_once()
    {
        Run(2, latest: 0.002);
        clock.Begin(0.06);
        // 2400 frames are 0.05 s. The told time takes over this jump at once, counted neither as
        // drift nor as a gap.
        frames += 2400;
        var times = Run(2, latest: 0.002);
        Assert.Equal(moment - Step - 100 + 0.05, times[^1], 0.001);
        Assert.Equal(0, clock.Drift, 0.001);
        Assert.Equal(0, clock.Gaps);
    }

    [Fact]
    public void Time_waits_for_a_device_that_stands_still()
    {
        var before = Run(1, latest: 0.002)[^1];
        due += 1;
        var standing = Run(0.99, latest: 0.002);
        // With no requests coming in, time may run on by 0.26 s at most, though nearly a second
        // passes.
        Assert.InRange(standing[^1], before, before + 0.26);
        var after = Run(1, latest: 0.002);
        Assert.Equal(before + 1, after[^1], 0.02);
        Assert.Equal(1, clock.Gaps);
    }

    [Theory]
    [InlineData(0.012)]
    [InlineData(0.035)]
    public void A_gap_counts_once_though_its_time_stays_lost(double lost)
    {
        clock.Begin(0.01);
        Run(2.1, latest: 0.002);
        // Both losses exceed the queue of 0.01 s, and the buffers after them stay late by as much,
        // yet only the first counts.
        due += lost;
        Run(3, latest: 0.002);
        Assert.Equal(1, clock.Gaps);
    }

    [Theory]
    [InlineData(0.015, 0)]
    [InlineData(0.025, 1)]
    public void A_request_is_late_when_the_queue_has_run_dry(double late, int gaps)
    {
        clock.Begin(0.02);
        Run(2, latest: 0.002);
        // The queue holds 0.02 s: 0.015 s late is still covered, 0.025 s is not. Storing the
        // moment in asked keeps the requests of the next Run from going back before it.
        for (moment = due + late; due <= moment; due += Buffer, frames += 256)
            clock.Mark(asked = moment, frames);
        Run(1, latest: 0.002);
        Assert.Equal(gaps, clock.Gaps);
    }
}
