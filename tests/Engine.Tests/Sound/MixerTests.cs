/*
 * Checks the mixer as a whole: banks and their cues, limiting, pausing, taps and decoding in the
 * background. Most cases use the inherited mixer, where Step mixes 800 frames and Heard gathers
 * them, so results can be compared by sample. The last two build a live Mixer instead, which takes
 * its time from a delegate and mixes only when Fill is called.
 */
using Lanelight.Engine.Formats;

namespace Lanelight.Engine.Tests.Sound;

public class MixerTests : SoundTest
{
    [Fact]
    public void A_bank_lists_its_cues_and_what_plays_survives_it()
    {
        var bank = Mixer.Find("test")!;
        Assert.Equal(["tone", "half tone", "turns"], bank.Cues.Take(3));
        Assert.Equal(3, bank.LengthOf("song"));
        Assert.Null(bank.LengthOf("none"));

        var source = Play("song");
        Step();
        Mixer.Unload("test");
        Assert.Null(Mixer.Find("test"));
        // The song needs 180 steps; together with the one before the unload, 181 carry it past its
        // end.
        Step(180);
        Assert.Equal(SoundStatus.PlayEnded, source.Status);
        AssertSame(Song, HeardFrames(0, Song.Length / 2));
    }

    [Fact]
    public void Variants_take_turns()
    {
        var source = new SoundSource(Mixer);
        var lengths = new List<double>();
        for (var i = 0; i < 4; i++)
        {
            source.Play("test", "turns");
            // 200 steps are 3.33 s, enough for the longer variant to end, so Time then tells which
            // one was played.
            Step(200);
            lengths.Add(Math.Round(source.Time, 3));
        }
        Assert.Equal([0.25, 3, 0.25, 3], lengths);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Cues_that_share_a_recording_each_end_with_a_silence_of_their_own(bool isStreamed)
    {
        FileSection tone = Read("tone.ogg");
        var file = new CueSheet([.. new[] { 12_000, 36_000 }.Select(rest =>
            new Cue($"{rest}", [tone]) { Streamed = isStreamed, Rest = rest })]).ToBytes();
        // Two cues hold the same tone, yet the file is at most 100 bytes longer than one copy of
        // it.
        Assert.InRange(file.Length, tone.Length, tone.Length + 100);

        var bank = Mixer.Load("rests", CueSheet.Read(file));
        // The tone lasts 0.25 s; rests of 12,000 and 36,000 frames add 0.25 s and 0.75 s.
        Assert.Equal((0.5, 1), (bank.LengthOf("12000"), bank.LengthOf("36000")));
        var source = new SoundSource(Mixer);
        source.Play("rests", "36000");
        // The cue ends at step 60, rest included, so it must still play at 59 and be over at 61.
        Step(59);
        Assert.Equal(SoundStatus.Playing, source.Status);
        Step(2);
        Assert.Equal(SoundStatus.PlayEnded, source.Status);
        AssertSame([.. Tone, .. new float[36_000 * 2]], HeardFrames(0, 48_000));
    }

    [Fact]
    public void Many_loud_sounds_stay_below_full_scale_and_the_rest_is_left_alone()
    {
        for (var i = 0; i < 64; i++)
            Play("tone");
        // 64 tones with peaks of 0.5 would add up to 32. The lower bounds make sure that they are
        // not simply turned down to little.
        Step(20);
        Assert.InRange(Heard.Max(), 0.7f, 1);
        Assert.InRange(Heard.Min(), -1, -0.7f);

        // The tones are long over by now. What held them down must have let go as well, or the
        // song would not come out at exactly twice its samples.
        Step(30);
        Heard.Clear();
        Play("short song", volume: 2);
        Step(60);
        AssertSame([.. Frames(Song, 0, 48000).Select(sample => sample * 2)], Heard);
    }

    [Fact]
    public void Pausing_all_leaves_alone_what_the_game_had_paused_and_what_starts_later()
    {
        var (music, waiting) = (Play("song"), Play("song"));
        Step();
        waiting.Pause();
        Step();
        Mixer.PauseAll();
        // Gives the fade of the pause a step to finish, so that the times read next stand still.
        Step();
        var (still, stillWaiting) = (music.Time, waiting.Time);
        var later = Play("tone");
        Step(6);
        Assert.Equal((still, stillWaiting), (music.Time, waiting.Time));
        Assert.Equal(0.1, later.Time, 6);

        Mixer.ResumeAll();
        Step(6);
        Assert.Equal(still + 0.1, music.Time, 6);
        // This one was paused by its own source, so ResumeAll must not wake it.
        Assert.Equal(stillWaiting, waiting.Time);
    }

    [Fact]
    public void Taps_are_mixed_apart_from_the_music_pause_with_it_and_leave_it_room()
    {
        using var live = new Mixer(() => 1);
        live.Load("test", Sheet);
        // Decodes up front, so the first block need not wait for the background.
        live.Find("test")!.Decode();
        live.Taps.HasOwnOutput = true;
        var (music, tap) = (new SoundSource(live) { Volume = 4 }, new SoundSource(live.Taps) { Volume = 4 });
        float[] Hear(Mixer mixer)
        {
            var heard = new float[Mixer.BlockFrames * 2];
            mixer.Fill(heard);
            return heard;
        }

        tap.Play("test", "tone");
        live.EndStep();
        // With an output of their own, taps must not be heard in the main mix too.
        Assert.All(Hear(live), static sample => Assert.Equal(0, sample));
        // A peak of 0.5 at volume 4 would be 2. Taps and music are each held well below full
        // scale, which leaves room for the other.
        Assert.InRange(Hear(live.Taps).Max(), 0.6f, 0.7f);
        music.Play("test", "tone");
        live.EndStep();
        Assert.InRange(Hear(live).Max(), 0.55f, 0.65f);

        live.PauseAll();
        // The first block after the pause may still carry the fade, so it is dropped and the next
        // must be silent.
        Hear(live.Taps);
        Assert.All(Hear(live.Taps), static sample => Assert.Equal(0, sample));

        // What follows a play belongs into the usual mix, though its taps still ring out.
        live.IsPrompt = true;
        Assert.True(live.WantsTapsApart);
        live.IsPrompt = false;
        Assert.False(live.WantsTapsApart);
    }

    [Fact]
    public void A_live_mixer_decodes_in_the_background_and_allocates_nothing_while_it_mixes()
    {
        var moment = 0.0;
        using var live = new Mixer(() => moment);
        live.Load("test", new CueSheet([.. Sheet.Cues.Where(cue => cue.Name != "damaged")]));
        var (music, tap) = (new SoundSource(live), new SoundSource(live, layers: 8) { Pitch = 50 });
        music.Play("test", "song", 1);
        // A live mixer decodes on another thread, so the start has to be waited for; the time
        // limit turns a hang into a failed assertion.
        SpinWait.SpinUntil(() => music.Status == SoundStatus.Playing, 10_000);
        Assert.Equal(SoundStatus.Playing, music.Status);

        var buffer = new float[240 * 2];
        var allocating = 0;
        for (var i = 0; i < 180; i++)
        {
            live.BeginStep(moment);
            if (i % 10 == 0)
                tap.Play("test", "tone");
            live.EndStep();
            // Only Fill is measured, on this thread; BeginStep, Play and EndStep may allocate. The
            // first round is left out of the count below.
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var k = 0; k < 3; k++, moment += 0.005)
                live.Fill(buffer);
            if (i > 0 && GC.GetAllocatedBytesForCurrentThread() > before)
                allocating++;
        }
        // The first time that two threads meet at a lock, the runtime sets something up.
        Assert.InRange(allocating, 0, 1);

        // Nobody decodes as fast as this test mixes: the song waits for its data and still loses none.
        SpinWait.SpinUntil(() =>
        {
            live.Fill(buffer);
            live.BeginStep(moment += 0.005);
            return music.Status == SoundStatus.PlayEnded;
        }, 10_000);
        // Had the song skipped ahead or been cut while it waited for data, its time would not end
        // at its full 3 s.
        Assert.Equal(3, music.Time, 6);
    }
}
