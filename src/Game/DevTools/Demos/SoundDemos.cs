/*
 * Drives the sound manager by hand from two demo stages. The first fetches the bundle of a single
 * cue and then plays it. The second builds its keys and sliders around one demo instance, whose
 * fields remember what the toggling keys did last. On start it sends the volumes, then fetches and
 * loads the three music bundles with taps disabled, and plays the first music only once they are
 * loaded.
 */
using System.Collections;
using Lanelight.Content;
using static Lanelight.DevTools.DebugParts;

namespace Lanelight.DevTools;

/// <summary>Plays one piece of music.</summary>
public sealed class BGMDemo : Demo
{
    const string Cue = "bgm002";

    public static IEnumerable<SceneObject> Build() => new BGMDemo().Stage(Label("Cue", Type.Page, Cue));

    protected override void OnStart() => StartRoutine(Play());

    static IEnumerator Play()
    {
        // The bundle name is derived from the cue, and the play call has to wait for this fetch
        // because it plays out of that bundle.
        yield return Fetch(AssetBundleNames.GetScenarioBgmBundleName(Cue));
        Sounds.PlayBgmAfterLoadBundle(AssetBundleNames.GetScenarioBgmBundleName(Cue), Cue, 0, 0, rewind: true);
    }
}

/// <summary>A button for each thing that the sound manager can do, and its four volumes. The key S leads to the sample API.</summary>
public sealed class SoundManagerDemo : Demo
{
    /// <summary>
    /// Each name serves twice: as the cue in changeBGM and as the source of the bundle name in
    /// Begin. A new entry therefore gets loaded and joins the cycle without further changes.
    /// </summary>
    static readonly string[] bgms = ["bgm001", "bgm002", "bgm003"];

    /// <summary>
    /// The order is fixed by changeVolume, which passes these by index. The names are also the
    /// captions that Build puts beside the sliders.
    /// </summary>
    readonly Slider[] volumes = [.. new[] { "Master", "Music", "Effects", "Voices" }.Select(name => Slider(name, 420))];
    readonly Label playing = Label("Playing", Type.Page);
    /// <summary>
    /// Points at the music that the next press will start, not at the one now playing.
    /// </summary>
    int bgmIdx;
    bool isPush, isPaused;
    /// <summary>
    /// Holds the looping effect while it runs and is null otherwise, so it doubles as the on/off
    /// state of seLoop.
    /// </summary>
    SoundResource? sRes;

    public static IEnumerable<SceneObject> Build()
    {
        var demo = new SoundManagerDemo();
        var keys = Column(
            Row(Key("Next music", demo.changeBGM), Key("Push or pop", demo.pushPopBGM), Key("Stop", () => Sounds.StopBGM(0.5f))),
            Row(Key("Left", () => Shoot(-30)), Key("Middle", () => Shoot(0)), Key("Right", () => Shoot(30))),
            Row(Key("One shot", () => Sounds.PlaySEOneShot("game_button")), Key("Loop", demo.seLoop), Key("Pause", demo.pause)),
            Row([.. new[] { "voice001", "voice002", "voice003" }.Select(cue => Key(cue, () => Speak(cue)).Object)]));
        // The query is lazy and is run once, by the spread below. Rows go down in steps of 56: row
        // 0 lies at -70 and row 3 at -70 - 168 = -238.
        var sliders = demo.volumes.Select((slider, row) =>
            Group("Volume", Label("Caption", Type.Row, slider.Object.Name).ToTheRight().At(-300, 0), slider.At(80, 0))
                .At(0, -70 - (56 * row)));
        return demo.Stage([Plate("Plate", 760, 640), demo.playing.At(0, 264), keys.At(0, 100), .. sliders]);
    }

    /// <summary>
    /// Plays first and advances after, so presses give indexes 0, 1, 2 and 0 again. Clearing isPush
    /// makes the next press of the push key push anew instead of popping.
    /// </summary>
    public void changeBGM()
    {
        isPush = false;
        Sounds.PlayBGM(bgms[bgmIdx], 1, 0);
        bgmIdx = (bgmIdx + 1) % bgms.Length;
    }

    public void pushPopBGM()
    {
        if (isPush)
            Sounds.PopBGM(1);
        else
            Sounds.PushBGM("bgm002", 1, 66000);
        isPush = !isPush;
    }

    /// <summary>
    /// The assignment yields the new value, so the first press passes true and the second false.
    /// </summary>
    public void pause() => Sounds.Pause(isPaused = !isPaused);

    public void seLoop()
    {
        // On the first press sRes is null, so a loop starts and its handle is kept. On the second
        // that handle is stopped here, and the next line only forgets it.
        Sounds.StopSE(sRes, 2);
        sRes = sRes == null ? Sounds.PlaySELoop("heli_Loop", 1, 2) : null;
    }

    protected override void OnStart()
    {
        // The tuple assigns from left to right, so Value is set before the handler is attached and
        // does not set it off. The one call after the loop then sends all four volumes together.
        foreach (var slider in volumes)
            (slider.Value, slider.OnChange) = (1, _ => changeVolume());
        changeVolume();
        StartRoutine(Begin());
    }

    protected override void OnUpdate()
    {
        playing.Text = Sounds.CurrentPlayingBGMName;
        if (Keys.WentDown(Engine.Key.S))
            Scene.Load("demoAPI");
    }

    static void Shoot(float pan) => Sounds.PlaySE("game_button", 1, 0, pan, 0);

    static void Speak(string cue)
    {
        // Stopping first lets a new voice cut off the last one instead of talking over it.
        Sounds.StopVoice();
        Sounds.PlayVoice(cue, 1);
    }

    void changeVolume() => Sounds.SetOptionVolume(volumes[0].Value, volumes[1].Value, volumes[2].Value, volumes[3].Value);

    IEnumerator Begin()
    {
        // Disabling and enabling both pass this component, and taps stay off until every bundle is
        // loaded, so no key can ask for music too early.
        Screens.DisableTapScreen(this);
        string[] bundles = [.. bgms.Select(AssetBundleNames.GetScenarioBgmBundleName)];
        yield return Fetch(bundles);
        foreach (var bundle in bundles)
            yield return Sounds.LoadSoundBundleAsync(bundle);
        Screens.EnableTapScreen(this);
        changeBGM();
    }
}
