/*
 * Tests SoundManager: fades, the pool of sound places, background music, voices, and the loading
 * and removal of cue sheets and bundles. The constructor puts a manager into the scene and adds
 * one sheet, "test", made from two embedded sound files. Run steps frames until a load has ended,
 * and then the tests play cues, step on and compare status, volume, time and the Errors list.
 * Sixty steps are one second, which most of the expected numbers rest on.
 */
using System.Collections;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Engine.Formats;
using Lanelight.Game.Tests.Frame;

namespace Lanelight.Game.Tests.Content;

public class SoundTests : FrameTest
{
    /// <summary>A quarter of a second, and three seconds.</summary>
    static readonly byte[] Tone = Read("tone.ogg");
    static readonly byte[] Song = Read("song.ogg");

    readonly SoundManager sound = new();

    public SoundTests()
    {
        Scene.Add(new SceneObject("SoundManager", sound));
        Add("test", "home", "map", "before_live", "event");
    }

    /// <summary>
    /// Each cue given plays the three-second song. Each sheet also gets a cue of its own with the
    /// short tone, such as "test line" for the sheet "test".
    /// </summary>
    void Add(string sheet, params string[] cues) => Run(sound.AddCueSheet(sheet,
        new CueSheet([.. cues.Select(cue => new Cue(cue, [Song])), new Cue($"{sheet} line", [Tone])]).ToBytes()));

    void Run(IEnumerator steps)
    {
        var routine = sound.StartRoutine(steps);
        StepUntil(() => routine.HasEnded);
    }

    /// <summary>
    /// The fade takes its first step within the call, so 0.75 is read before any frame has passed.
    /// Its length of just over four frames leaves 0.00025 at the fourth reading, which rounds to 0,
    /// and the stop follows. Stopping again must not report a second end.
    /// </summary>
    [Fact]
    public void A_fade_counts_frames_and_ends_in_a_stop_that_is_reported_once()
    {
        var ends = 0;
        var loop = sound.PlaySELoop("home", 1, 0);
        Step(2);
        loop.FadeVolume(1, 0, 4.001f / 60, isVolumeZeroStop: true, _ => ends++);
        var volumes = new List<float>();
        for (var i = 0; i < 5; i++, Step())
            volumes.Add(MathF.Round(loop.source.Volume, 2));
        Assert.Equal([0.75f, 0.5f, 0.25f, 0, 0], volumes);
        Assert.Equal((SoundStatus.Stopped, 1), (loop.source.Status, ends));
        loop.Stop();
        Assert.Equal(1, ends);
    }

    /// <summary>
    /// The loop fades in to 0.8 over 30 frames, and the option changes after 10. The end is the
    /// smaller of the two volumes: 0.3 gives 0.3, not the product 0.24, and 1 leaves 0.8.
    /// </summary>
    [Theory]
    [InlineData(0.3f, 0.3f)]
    [InlineData(1, 0.8f)]
    public void During_a_fade_a_new_volume_only_lowers_its_end(float volume, float end)
    {
        var loop = sound.PlaySELoop("home", 0.8f, 0.5f);
        Step(10);
        sound.SetOptionVolume(1, 1, volume, 1);
        Step(30);
        Assert.Equal(end, loop.source.Volume, 0.001f);
    }

    /// <summary>
    /// Twelve sounds fill the pool. A thirteenth takes the place of the last one started and logs
    /// an error; once a place is free, it is used instead.
    /// </summary>
    [Fact]
    public void Places_are_handed_out_in_turn_and_the_newest_sound_gives_way()
    {
        var places = Enumerable.Range(0, 12).Select(_ => sound.PlaySE("home", 1, 0, 0, 0)).ToList();
        Assert.Equal(12, places.Distinct().Count());
        Assert.Empty(Errors);
        Assert.Same(places[^1], sound.PlaySE("map", 1, 0, 0, 0));
        Assert.Equal(["[SoundResourcePool]Resouce is full:12"], Errors);

        places[3].Stop();
        Assert.Same(places[3], sound.PlaySE("map", 1, 0, 0, 0));
    }

    /// <summary>
    /// Six starts without a frame between them must not fill up the places for music, hence the
    /// check for errors before any step.
    /// </summary>
    [Fact]
    public void Previews_in_quick_succession_take_the_place_of_what_fades_out()
    {
        foreach (var music in (string[])["home", "map", "home", "map", "home", "map"])
            sound.PlayBGM(music, 1, 0);
        Assert.Empty(Errors);
        Step(90);
        Assert.Equal(("map", 1), (sound.CurrentPlayingBGMName, sound.CurrentBGMResource!.source.Volume));
    }

    /// <summary>
    /// Popping when nothing played before the push leaves no music.
    /// </summary>
    [Fact]
    public void Music_steps_aside_and_comes_back_where_it_was()
    {
        sound.PushBGM("map", 0, 0);
        sound.PopBGM(0);
        Assert.Equal("", sound.CurrentPlayingBGMName);

        sound.PlayBGM("home", 0, 500);
        Step(30);
        var home = sound.CurrentBGMResource!;
        sound.PushBGM("map", 0.1f, 0);
        Step(30);
        Assert.Equal(("map", true), (sound.CurrentPlayingBGMName, home.source.IsPaused));
        var time = home.source.Time;
        sound.PopBGM(0.1f);
        Step(60);
        Assert.Same(home, sound.CurrentBGMResource);
        // A second has passed since the pop, and the music has moved on by a second as well, so it
        // resumed at once and didn't wait for the other to fade. The tolerance is a little more
        // than one frame, 0.0167 s.
        Assert.Equal(time + 1, home.source.Time, 0.02);
        Assert.Equal(1, home.source.Volume);
    }

    [Fact]
    public void Music_that_plays_is_not_started_again_but_music_that_ends_is()
    {
        sound.PlayBGMNoRewind("home", 0, 0);
        var first = sound.CurrentBGMResource;
        Step(30);
        sound.PlayBGMNoRewind("home", 0, 0);
        Assert.Same(first, sound.CurrentBGMResource);

        // The stop fades over 30 frames, and the new request comes after 10. Music on its way out
        // doesn't count as playing, so a new resource is started and the old one still ends.
        sound.StopBGM(0.5f);
        Step(10);
        sound.PlayBGMNoRewind("home", 0, 0);
        Step(60);
        Assert.NotSame(first, sound.CurrentBGMResource);
        Assert.True(sound.IsPlayingBGM);
        Assert.False(first!.IsPlaying());
    }

    /// <summary>
    /// Asking for "home" again doesn't restart it, yet it still cancels the music that was waiting
    /// for its bundle. The bundle is removed in between, so that the second round has to load it
    /// again.
    /// </summary>
    [Fact]
    public void Music_that_loads_late_plays_unless_other_music_was_asked_for_meanwhile()
    {
        sound.PlayBGM("home", 0, 0);
        LoadAndPlay(() => sound.PlayBGMNoRewind("home", 0, 0));
        Assert.Equal("home", sound.CurrentPlayingBGMName);

        sound.RemoveSoundBundle("sound/ingame");
        LoadAndPlay(meanwhile: () => { });
        Assert.Equal("perfect1", sound.CurrentPlayingBGMName);

        void LoadAndPlay(Action meanwhile)
        {
            sound.PlayBgmAfterLoadBundle("sound/ingame", "perfect1", 0, 0, rewind: false);
            meanwhile();
            Run(sound.LoadSoundBundleAsync("sound/ingame"));
            Step();
        }
    }

    /// <summary>
    /// The pause holds the music at 0, though it still counts as playing, while a sound effect runs
    /// on for its full second.
    /// </summary>
    [Fact]
    public void A_song_can_be_loaded_held_and_started_on_the_very_frame()
    {
        sound.PlayBGM("home", 0, 0);
        sound.Pause(true);
        sound.PlaySEOneShot("map", 0);
        var later = sound.PlaySE("map", 1, 0, 0, 0);
        Step(60);
        Assert.Equal((true, 0), (sound.IsPlayingBGM, sound.CurrentBGMResource!.source.Time));
        Assert.Equal(1, later.source.Time, 0.02);

        sound.Pause(false);
        // The song lasts 3 s, or 180 frames. It must still play after 179 and be over after 181.
        Step(179);
        Assert.True(sound.IsPlayingBGM);
        Step(2);
        Assert.False(sound.IsPlayingBGM);
    }

    /// <summary>
    /// The tone lasts a quarter of a second, 15 frames, so it still plays after 10 and has ended
    /// after 20. Stopping it then adds no second report, whereas stopping a voice that plays
    /// reports at once. A missing line returns null, with neither a callback nor an error.
    /// </summary>
    [Fact]
    public void A_voice_reports_its_own_end_once_and_one_that_is_missing_is_no_voice()
    {
        var ends = new List<string>();
        Assert.Null(sound.PlayVoice("no such line", _ => ends.Add("none"), 1));
        var first = sound.PlayVoice("test line", _ => ends.Add("first"), 1)!;
        Step(10);
        Assert.Empty(ends);
        Assert.InRange(first.GetAnalyzingOutputLevel(0), 0.66f, 0.88f);
        Step(10);
        sound.StopVoice(first);
        Assert.Equal(["first"], ends);

        sound.PlayVoice("test line", _ => ends.Add("stopped"), 1);
        Step();
        sound.StopVoice();
        Assert.Equal(["first", "stopped"], ends);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Both sheets hold "home", and the one added first is used. When it goes, "home" is found in
    /// the other, but "map", which only the first had, is gone.
    /// </summary>
    [Fact]
    public void A_cue_of_two_sheets_plays_from_the_first_and_outlives_either()
    {
        Add("other", "home");
        sound.PlayBGM("home", 0, 0);
        Assert.Equal("test", sound.CurrentBGMResource!.source.Bank);

        sound.RemoveCueSheet("test");
        Assert.Equal((true, false), (sound.ExistsCueName("home"), sound.ExistsCueName("map")));
        sound.PlayBGM("home", 0, 0);
        Assert.Equal("other", sound.CurrentBGMResource!.source.Bank);
        sound.RemoveCueSheet("other");
        Assert.False(sound.ExistsCueName("home"));
    }

    [Fact]
    public void A_bundle_that_two_ask_for_is_loaded_once_and_goes_as_a_whole()
    {
        var loads = new[]
        {
            sound.StartRoutine(sound.LoadSoundBundleAsync("sound/ingame")),
            sound.StartRoutine(sound.LoadSoundBundleAsync("sound/ingame")),
        };
        // The sleep gives background loading real time, since the frames alone could run out
        // before it is done. The limit turns a load that hangs into a failure.
        for (var i = 0; !Array.TrueForAll(loads, load => load.HasEnded); i++, Thread.Sleep(1))
        {
            Assert.True(i < 10_000);
            Step();
        }
        Assert.Equal((true, true), (sound.IsSoundBundleLoaded("sound/ingame"), sound.ExistsCueName("perfect1")));
        Assert.True(sound.GetSoundLength("RhythmGameSE", "perfect1") > 20);

        // One removal is enough although two asked for the bundle; the askers aren't counted.
        sound.RemoveSoundBundle("sound/ingame");
        Assert.Equal((false, false), (sound.IsSoundBundleLoaded("sound/ingame"), sound.ExistsCueName("perfect1")));
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The constructor's manager is destroyed first, so that the new one stands alone. Nothing here
    /// asks for a load: the menu manager has to fetch its cues by itself while frames pass.
    /// </summary>
    [Fact]
    public void The_sounds_and_the_music_of_the_menus_are_there_from_the_start()
    {
        sound.Object.DestroyNow();
        var menus = new VaskSoundManager();
        Scene.Add(new SceneObject("SoundManager", menus));
        for (var i = 0; !menus.ExistsCueName("map") || !menus.ExistsCueName("decide_1"); i++, Thread.Sleep(1))
        {
            Assert.True(i < 10_000);
            Step();
        }
        menus.PlaySEOneShot("decide_1");
        Assert.Empty(Errors);
    }

    [Fact]
    public void Who_waits_for_a_load_that_is_stopped_loads_the_bundle_instead()
    {
        var first = sound.StartRoutine(sound.LoadSoundBundleAsync("sound/common"));
        var second = sound.LoadSoundBundleAsync("sound/common");
        // Moved on by hand once, so that it has already met the first load before that one is
        // stopped. Had it been started only afterwards, it would simply be a fresh load.
        second.MoveNext();
        first.Stop();
        Run(second);
        Assert.True(sound.IsSoundBundleLoaded("sound/common"));
    }

    /// <summary>
    /// The story bundle is loaded second and removed again. That must not take away the cues that
    /// the member's own bundle brought.
    /// </summary>
    [Fact]
    public void A_members_greetings_stay_while_a_story_with_that_member_comes_and_goes()
    {
        Run(sound.LoadSoundBundleAsync(AssetBundleNames.GetSystemDeformVoiceBundleName(3)));
        Run(sound.LoadSoundBundleAsync(AssetBundleNames.GetMainStoryVoiceBundleName(1)));
        Assert.True(sound.ExistsCueName("talk_003_smile_short_10"));
        sound.RemoveSoundBundle(AssetBundleNames.GetMainStoryVoiceBundleName(1));
        Assert.True(sound.ExistsCueName("voice_003_wink"));
    }

    /// <summary>
    /// Three requests lead to four error lines, and the length of an unknown cue is 0.
    /// </summary>
    [Fact]
    public void Missing_sounds_are_reported()
    {
        Run(sound.LoadSoundBundleAsync("sound/none"));
        sound.PlaySEOneShot("none", 0);
        Assert.Equal(0, sound.GetSoundLength("test", "none"));
        Assert.Equal(4, Errors.Count);
        Assert.False(sound.IsSoundBundleLoaded("sound/none"));
    }

    /// <summary>
    /// Reads a sound embedded in the test assembly. A wrong name gives no stream and fails right
    /// here, while the static fields are being set. ReadExactly fills the whole array or throws, so
    /// a short read can't go unnoticed.
    /// </summary>
    static byte[] Read(string name)
    {
        using var file = typeof(SoundTests).Assembly.GetManifestResourceStream(name)!;
        var data = new byte[file.Length];
        file.ReadExactly(data);
        return data;
    }
}
