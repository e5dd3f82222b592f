/*
 * Runs SoundFeed against a real SDL stream with no device behind it. feed.Step fills the stream;
 * Take draws 256-frame buffers, moves the test's moment on by their length and fails if one comes
 * back short. The mixer reads that same moment through TellMoment, so sound and clock advance
 * together and the tests need no real time.
 */
using Lanelight.Engine.Desktop;
using Lanelight.Engine.Formats;
using SDL;
using static SDL.SDL3;

namespace Lanelight.Engine.Tests.Sound;

/// <summary>A device that empties a live mixer's stream, without one: the test takes its buffers.</summary>
public sealed unsafe class SoundFeedTests : IDisposable
{
    const int Buffer = 256;

    readonly SDL_AudioStream* stream;
    readonly Mixer mixer;
    readonly SoundFeed feed;
    readonly List<float> heard = [];
    double moment = 1;
    int pauses;

    public SoundFeedTests()
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.SampleRate };
        // Source and target format are the same, so samples come out as they went in and can be
        // compared with the recording.
        stream = SDL_CreateAudioStream(&format, &format);
        mixer = new Mixer(TellMoment);
        mixer.Load("test", new CueSheet([new Cue("song", [SoundTest.Read("song.ogg")])]));
        mixer.Find("test")!.Decode();
        feed = new SoundFeed(mixer, stream);
    }

    public void Dispose()
    {
        // The feed goes first, as it works with both the stream and the mixer.
        feed.Dispose();
        SDL_DestroyAudioStream(stream);
        mixer.Dispose();
    }

    [Fact]
    public void What_holds_the_program_up_for_40_ms_leaves_no_gap_and_a_prompt_mixer_has_nothing_waiting()
    {
        var song = new SoundSource(mixer);
        song.Play("test", "song");
        mixer.EndStep();
        for (var hitch = 0; hitch < 5; hitch++)
        {
            feed.Step();
            // Eight buffers are 42.7 ms without a step of the feed.
            Take(8);
        }

        mixer.IsPrompt = true;
        feed.Step();
        // Here 107 ms follow a single step, and afterwards nothing may be left waiting.
        Take(20);
        Assert.Equal(0, feed.Waiting);
        // The song's time is brought up to date at the start of a step.
        mixer.BeginStep(moment);
        Assert.Equal(heard.Count / 2.0 / Mixer.SampleRate, song.Time, 0.01);

        mixer.IsPrompt = false;
        feed.Step();
        Take(8);
        // Across both switches, no sample may be lost or repeated.
        SoundTest.AssertSame(SoundTest.Song[..heard.Count], heard);
    }

    [Fact]
    public void A_collection_that_comes_while_the_feed_looks_at_the_device_is_no_gap()
    {
        mixer.Clock.Begin(0.01);
        for (var i = 0; i < 400; i++)
        {
            feed.Step();
            Take(1);
            // The next two questions for the time each let the device take four buffers first, so
            // 42.7 ms can pass between a look at the stream and one at the clock.
            pauses = i % 100 == 99 ? 2 : 0;
        }
        Assert.Equal(0, mixer.Clock.Gaps);
    }

    /// <summary>The device goes on in a pause.</summary>
    double TellMoment()
    {
        if (pauses-- > 0)
            Take(4);
        return moment;
    }

    void Take(int buffers)
    {
        var taken = new float[Buffer * 2];
        for (var i = 0; i < buffers; i++, moment += (double)Buffer / Mixer.SampleRate)
        {
            int got;
            fixed (float* data = taken)
                got = SDL_GetAudioStreamData(stream, (nint)data, taken.Length * sizeof(float));
            // SDL counts in bytes and returns -1 on failure; divided by 4 that gives 0, so nothing
            // is added and the assertion below reports it.
            heard.AddRange(taken.AsSpan(0, got / sizeof(float)));
            Assert.Equal(taken.Length * sizeof(float), got);
        }
    }
}
