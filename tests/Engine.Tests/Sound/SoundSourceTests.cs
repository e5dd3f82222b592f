/*
 * Checks one SoundSource against what the mixer really puts out: places, loops, pauses, fades,
 * volume, pan, pitch and layers. Play and its settings take effect in the blocks that Step mixes,
 * 800 frames each, so a moment in steps maps to an exact frame in Heard. Comparisons often begin
 * 300 frames after a change, because a fade lasts 240 frames (5 ms). Where they begin at the first
 * frame, the test also shows that there is no fade.
 */
namespace Lanelight.Engine.Tests.Sound;

public class SoundSourceTests : SoundTest
{
    [Theory]
    [InlineData("short song")]
    [InlineData("song")]
    public void A_recording_is_heard_whole_and_unchanged_and_tells_its_time_to_the_sample(string cue)
    {
        // Moves the start of the song to frame 800, to show that it begins with the step in which
        // it is played.
        Step();
        var source = Play(cue);
        Assert.Equal(SoundStatus.Playing, source.Status);
        Assert.Equal(0, source.Time);

        Step(60);
        Assert.Equal(1, source.Time, 6);
        // 179 steps are 2.98 s of the song's 3 s; two more pass the end.
        Step(119);
        Assert.Equal(SoundStatus.Playing, source.Status);
        Step(2);

        Assert.Equal(SoundStatus.PlayEnded, source.Status);
        Assert.Equal(3, source.Time, 6);
        Assert.Equal((1 + 181) * StepFrames * 2, Heard.Count);
        AssertSame(Song, HeardFrames(StepFrames, Song.Length / 2));
        // The song fills 180 steps, so the last of the 181 is silence.
        Assert.All(HeardFrames(StepFrames + Song.Length / 2, StepFrames), sample => Assert.Equal(0, sample));
        source.Stop();
        Assert.Equal(SoundStatus.Stopped, source.Status);
    }

    [Theory]
    [InlineData("looped short song")]
    [InlineData("looped song")]
    public void A_loop_has_no_gap(string cue)
    {
        var source = Play(cue);
        Step(300);

        Assert.Equal(SoundStatus.Playing, source.Status);
        // Time goes on counting through the repeats instead of jumping back to the start of the
        // loop.
        Assert.Equal(5, source.Time, 6);
        AssertSame(Frames(Song, 0, 100_000), HeardFrames(0, 100_000));
        AssertSame(Frames(Song, 30_000, 70_000), HeardFrames(100_000, 70_000));
        // 100,000 frames up to the loop's end and two rounds of 70,000 make the 240,000 frames of
        // 300 steps.
        AssertSame(Frames(Song, 30_000, 70_000), HeardFrames(170_000, 70_000));
    }

    [Fact]
    public void The_loop_flag_repeats_any_cue()
    {
        var source = new SoundSource(Mixer) { Loop = true };
        source.Play("test", "tone");
        Step(40);
        // The tone has 12,000 frames, so its second round is heard from frame 12,000 on.
        AssertSame(Tone, HeardFrames(Tone.Length / 2, Tone.Length / 2));
    }

    [Theory]
    [InlineData("short song", 0.2)]
    [InlineData("short song", 2)]
    [InlineData("song", 0.2)]
    [InlineData("song", 2)]
    public void It_starts_anywhere(string cue, double start)
    {
        var source = Play(cue, start);
        Assert.Equal(start, source.Time);
        Step(10);
        // Ten steps add 1/6 s to the place where it started.
        Assert.Equal(start + 1 / 6.0, source.Time, 6);
        // The first 5 ms fade in.
        AssertSame(Frames(Song, (int)(start * 48000) + 300, 7000), HeardFrames(300, 7000));
    }

    [Theory]
    [InlineData("short song")]
    [InlineData("song")]
    public void What_starts_and_pauses_in_one_step_is_silent_and_later_plays_from_its_first_sample(string cue)
    {
        var source = Play(cue);
        source.Pause();
        Step(30);
        // A paused source still counts as playing; only its time stands still.
        Assert.Equal(SoundStatus.Playing, source.Status);
        Assert.Equal(0, source.Time);
        Assert.All(Heard, sample => Assert.Equal(0, sample));

        source.Resume();
        Step(6);
        Assert.Equal(0.1, source.Time, 6);
        // The comparison includes frame 0, so a song that starts from its beginning must not fade
        // in, even after a pause.
        AssertSame(Frames(Song, 0, 4800), HeardFrames(30 * StepFrames, 4800));
    }

    [Fact]
    public void A_pause_keeps_the_place()
    {
        var source = Play("song");
        Step(60);
        source.Pause();
        Step(60);
        var time = source.Time;
        // It fades for 5 ms and stands still then.
        Assert.Equal(1.005, time, 6);
        source.Resume();
        Step(60);
        Assert.Equal(time + 1, source.Time, 6);
        // The pause came at frame 48,000 and its fade used up 240 more, so the song goes on at
        // 48,240. It is heard again from step 120.
        AssertSame(Frames(Song, 48240 + 300, 40_000), HeardFrames(120 * StepFrames + 300, 40_000));
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    public void A_stop_fades_wherever_a_long_recording_is(int steps)
    {
        // At these moments nothing more of it is decoded.
        var source = Play("song");
        Step(steps);
        source.Stop();
        Step();
        // The fade is a straight line over 240 frames: at i = 120 half of the song's sample is
        // left.
        for (var i = 0; i < 240; i++)
            Assert.Equal(Song[(steps * StepFrames + i) * 2] * (240 - i) / 240, Heard[(steps * StepFrames + i) * 2], 0.003f);
        Assert.All(HeardFrames(steps * StepFrames + 240, 500), sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void Nothing_clicks()
    {
        var steadyEdge = SharpestEdge(Tone);
        // The loop keeps the tone from running out: it lasts 0.25 s, and the nine changes take 18
        // steps, or 0.3 s.
        var source = new SoundSource(Mixer) { Loop = true };
        void Do(Action change)
        {
            change();
            Step(2);
        }

        Do(() => source.Play("test", "tone"));
        Do(() => source.Volume = 0.2f);
        Do(() => source.Volume = 1);
        Do(() => source.Pan = 1);
        Do(() => source.Pan = 0);
        Do(source.Pause);
        Do(source.Resume);
        // Replaces a sound that is still playing with a start inside the recording, so both ends
        // could click.
        Do(() => source.Play("test", "tone", 0.1));
        Do(source.Stop);

        // A jump shows as a larger step between samples than the tone has by itself; a fifth more
        // is allowed for the fades.
        Assert.True(SharpestEdge(Heard) < steadyEdge * 1.2, $"an edge of {SharpestEdge(Heard)}, the tone has {steadyEdge}");
    }

    [Fact]
    public void Volume_set_once_a_step_makes_a_straight_fade()
    {
        var source = Play("song", volume: 0);
        for (var i = 1; i <= 60; i++)
        {
            source.Volume = i / 60f;
            Step();
        }
        // Volume must glide within a step, not jump at its edge: frame 24,000 has exactly half.
        // The stride of 1001 frames lands at changing places within the steps of 800.
        for (var frame = 0; frame < 48000; frame += 1001)
            Assert.Equal(Song[frame * 2] * frame / 48000, Heard[frame * 2], 0.001f);
    }

    [Fact]
    public void Pan_pitch_and_the_cues_own_volume_change_what_is_heard()
    {
        var right = Play("half tone");
        right.Pan = 1;
        Step(10);
        for (var i = 0; i < 4000; i++)
        {
            // Even indices are the left side, silent at pan 1. The right keeps the cue's own half
            // volume and gets no boost.
            Assert.Equal(0, Heard[i * 2], 1e-6f);
            Assert.Equal(Tone[i * 2 + 1] / 2, Heard[i * 2 + 1], Rounding);
        }

        Step(10);
        Heard.Clear();
        var high = Play("short song");
        high.Pitch = 1200;
        Step(60);
        // Time counts in the recording: at 1200, twice the speed, one second of steps covers two
        // of the song.
        Assert.Equal(2, high.Time, 6);
        // Frame i carries the song's frame 2i, which is index 4i in stereo.
        for (var i = 0; i < 40_000; i += 97)
            Assert.Equal(Song[i * 4], Heard[i * 2], 0.001f);
        Step(31);
        Assert.Equal(SoundStatus.PlayEnded, high.Status);
    }

    [Fact]
    public void The_level_is_that_of_the_recording_whatever_the_volume()
    {
        var source = Play("tone", volume: 0.1f);
        Step(10);
        // The tone's peak of 0.5 gives a root mean square of 0.354, although it plays at a tenth
        // of that.
        Assert.Equal(0.5 / Math.Sqrt(2), source.Level, 0.02);
        source.Stop();
        // The level drops at once, without waiting for a step.
        Assert.Equal(0, source.Level);
    }

    [Fact]
    public void A_new_sound_takes_the_place_of_the_old_one_unless_there_are_more_layers()
    {
        var single = new SoundSource(Mixer);
        single.Play("test", "short song");
        Step();
        single.Play("test", "tone");
        Step(10);
        // The song that was replaced is still fading out in the first 240 frames, so these are
        // skipped.
        AssertSame(Frames(Tone, 300, 7000), HeardFrames(StepFrames + 300, 7000));
        single.Stop();
        Step();

        Heard.Clear();
        var layered = new SoundSource(Mixer, layers: 2);
        layered.Play("test", "short song");
        Step();
        layered.Play("test", "tone");
        Step(10);
        // With two layers the song goes on at frame 800, and the tone is added from its own first
        // sample.
        for (var i = 0; i < 7000; i++)
            Assert.Equal(Song[(i + StepFrames) * 2] + Tone[i * 2], Heard[(i + StepFrames) * 2], 0.0001f);
    }

    [Fact]
    public void An_unknown_or_damaged_cue_is_one_error_line_and_silence()
    {
        foreach (var cue in (string[])["no such cue", "damaged"])
        {
            var before = Log.Errors;
            var source = Play(cue);
            Step(3);
            // Pausing and resuming a source that failed must neither log again nor change its
            // status.
            source.Pause();
            source.Resume();
            Step(3);
            Assert.Equal(SoundStatus.Error, source.Status);
            Assert.Equal(1, Log.Errors - before);
            Assert.All(Heard, sample => Assert.Equal(0, sample));
        }
    }
}
