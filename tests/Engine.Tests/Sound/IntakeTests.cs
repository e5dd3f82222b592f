/*
 * Feeds Intake made-up readings of how much sound a device has taken and at what moment, and
 * checks its verdicts: stopped, starved or bottomless. Play moves both running totals on, so
 * successive calls in a test form one continuous history.
 */
namespace Lanelight.Engine.Tests.Sound;

public class IntakeTests
{
    readonly Intake intake = new();
    double taken = 100;
    double moment = 50;

    public IntakeTests() => intake.Begin(taken, moment);

    /// <summary>Looks at a device that takes so much of the sound.</summary>
    void Play(double seconds, double share = 1)
    {
        // Both totals advance before the look, so the first look comes one pause after Begin. A
        // share of 0 moves only the moment.
        for (var look = 0; look < seconds * 1000 / Intake.Pause; look++)
            intake.Look(taken += share * Intake.Pause / 1000, moment += Intake.Pause / 1000.0);
    }

    [Fact]
    public void A_device_that_stops_was_not_starved_before()
    {
        Play(1.1);
        for (var look = 0; !intake.HasStopped; look++)
        {
            Play(0.005, share: 0);
            Assert.False(intake.IsStarved);
            // Each round plays at least 5 ms, and more than 101 rounds without a stop fail the
            // test instead of looping forever.
            Assert.InRange(look, 0, 100);
        }
        Play(0.25);
        Assert.False(intake.HasStopped);
    }

    [Theory]
    [InlineData(256, true)]
    [InlineData(480, true)]
    [InlineData(1024, false)]
    public void A_server_that_takes_1024_frames_at_a_time_starves_on_shorter_buffers(int buffer, bool isStarved)
    {
        Play(1, share: buffer / 1024.0);
        Assert.Equal(isStarved, intake.IsStarved);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void Only_the_first_device_is_blamed_for_taking_all_at_once(double playedBefore, bool isBottomless)
    {
        Play(playedBefore);
        // Twelve times real speed for 0.25 s takes 3 s of sound.
        Play(0.25, share: 12);
        Assert.Equal(isBottomless, intake.IsBottomless);
    }

    [Theory]
    [InlineData(0.2)]
    [InlineData(0.35)]
    [InlineData(0.45)]
    public void One_long_gap_starves_no_device(double gap)
    {
        Play(0.525);
        Play(gap, share: 0);
        // Looks on for a second after the gap, since a wrong verdict could also come late.
        for (var look = 0; look < 200; look++)
        {
            Play(0.005);
            Assert.False(intake.IsStarved);
        }
    }
}
