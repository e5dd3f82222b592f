/*
 * Builds the splash objects and their clip, plays them, and then brings on the title itself.
 * SplashTemplate names the objects and SplashClip animates them by those names, so the two must
 * change together. PlaySplash loads the sound sheets, waits for the clip to end, swaps the splash
 * for the road and starts the title's clip and music. Meanwhile TouchSplash may move the clip
 * forward, which shortens that wait, and the clips call the voice methods by name.
 */
using System.Collections;
using System.Numerics;
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Boot;

/// <summary>What comes before the title: the two makers' marks and a word on how to play. A tap skips to the end of each.</summary>
partial class TitleController
{
    const string STRING_VOICE_BASE_HALVRIN = "halvrin_", STRING_VOICE_BASE_VOSKATEL = "voskatel_";
    const string STRING_VOICE_BASE_TITLE_CALL = "TITLE_CALL_";
    /// <summary>
    /// Both the clip's length and the factor that turns its normalised time back into seconds in
    /// TouchSplash.
    /// </summary>
    const float SplashSeconds = 11;

    static readonly string[] CueSheets = ["Splash", "TitleCall"];

    /// <summary>In seconds of the splash: a tap between the first two jumps to the third.</summary>
    static readonly (float After, float Before, float To)[] Skips = [(1.1f, 4.05f, 4.05f), (4.35f, 7.2f, 7.5f), (7.9f, 10.6f, 10.8f)];

    /// <summary>Inactive from the beginning where the title comes without a splash.</summary>
    public required SceneObject splashRootObject { get; init; }

    /// <summary>The band on its road, which comes on only after the splash.</summary>
    public required SceneObject Road { get; init; }

    static SceneObject SplashTemplate()
    {
        var ground = Fill("Night", Palette.Night, 1500, 1100).Object.Add(new BoxCollider()).Add(new VaskUIButton());
        var names = Enumerable.Range(0, 7).Select(lane => LaneKeys.NameOf(lane, Fonts.Heavy));
        // Keys with a name of more than one character get the wide picture.
        var keys = names.Select(name => Key(name, name.Length > 1 ? 190 : 76));
        var advice = Group("Advice",
            Part("Sign", "splash_headphones").At(0, 140),
            Label("Headphones", Type.Page.In(Palette.Paper), Word("splash_headphones")).At(0, 30),
            Label("Hands", Type.Body.In(Palette.Ink3), Word("splash_hands")).At(0, -20),
            Row(12, [.. keys]).At(0, -104),
            Label("Rest", Type.Row.In(Palette.Ink3), Word("splash_rest")).At(0, -210));
        return Group("Splash", ground, Mark("Halvrin", "splash_halvrin"), Mark("Voskatel", "splash_voskatel"), advice.Add(new Panel()));

        static SceneObject Key(string name, float width) => Picture(name, "button_quiet_normal", width, 72).Object
            .AddChild(Label("Letter", Type.Heading, name).At(0, 2));

        static SceneObject Mark(string name, string picture)
        {
            // The picture's name is also the key of its text, and with "_role" added the key of
            // the line below it.
            var word = Label("Name", Type.Page.Sized(58).In(Palette.Paper), Word(picture)).At(0, -96);
            var role = Label("Role", Type.Row.In(Palette.Ink3), Word($"{picture}_role")).At(0, -158);
            (word.LetterSpacing, role.LetterSpacing) = (10, 4);
            return Group(name, Part("Sign", picture).At(0, 84), word, role).Add(new Panel());
        }
    }

    static Clip SplashClip()
    {
        var clip = new Clip("splash", SplashSeconds)
            .Call(0.9f, nameof(PlayVoiceHalvrin))
            .Call(4.8f, nameof(PlayVoidVoskatel));
        // The first mark starts to appear at 0.1, is opaque at 0.5, starts to fade at 4.05 and is
        // gone at 4.35, just when the second one comes. A change to these times must be carried
        // over to Skips.
        Stage("Halvrin", 0.1f, 4.05f, 4.35f);
        Stage("Voskatel", 4.35f, 7.2f, 7.5f);
        Stage("Advice", 7.5f, 10.6f, SplashSeconds);
        return clip;

        void Stage(string name, float comes, float leaves, float isGone) => clip
            .Fade($"Splash/{name}", (0, 0), (comes, 0), (comes + 0.4f, 1), (leaves, 1), (isGone, 0))
            .Move($"Splash/{name}", (0, new Vector2(0, -18)), (comes, new Vector2(0, -18)), (comes + 0.8f, default, Ease.CubicOut))
            .Scale($"Splash/{name}/Sign", (0, 0.6f), (comes, 0.6f), (comes + 0.7f, 1, Ease.BackOut), (isGone, 1.05f));
    }

    IEnumerator PlaySplash()
    {
        // Comes before the clips, whose calls play voices.
        foreach (var sheet in CueSheets)
            SoundManager.Instance.AddCueSheet(sheet, $"{sheet}.cues");
        if (splashRootObject.Active)
        {
            titleAnimator.Play("splash");
            while (titleAnimator.NormalizedTime() < 1)
                yield return null;
            // Covers the screen at once, so that the change from splash to road happens unseen,
            // and then fades in.
            ScreenManager.Instance.SetScreenCoverDirect(Palette.Night);
            ScreenManager.Instance.FadeIn(0, 0.4f);
        }
        (splashRootObject.Active, Road.Active) = (false, true);
        titleAnimator.Play("show_title");
        GameServiceInterface.Login();
        // Without a splash the music may not have been read yet.
        while (!SoundManager.Instance.ExistsCueName("title"))
            yield return null;
        SoundManager.Instance.PlayBGM("title", 0.25f, 0);
    }

    void TouchSplash()
    {
        if (titleAnimator.CurrentClip()?.Name != "splash")
            return;
        var elapsed = titleAnimator.NormalizedTime() * SplashSeconds;
        // A tap at 2 s lies between 1.1 and 4.05 and jumps to 4.05, where the first mark begins to
        // fade; one at 8 s jumps to 10.8, halfway through the last fade. A tap at 4.2 s falls
        // between the ranges and does nothing. The ranges don't overlap, so at most one jump is
        // made.
        foreach (var (after, before, to) in Skips)
            if (elapsed > after && elapsed < before)
                titleAnimator.Play("splash", to / SplashSeconds);
    }

    [CalledBy("splash")]
    void PlayVoiceHalvrin() => PlayVoice(STRING_VOICE_BASE_HALVRIN, 25);

    [CalledBy("splash")]
    void PlayVoidVoskatel() => PlayVoice(STRING_VOICE_BASE_VOSKATEL, 25);

    /// <summary>
    /// Next(5) + 1 gives 1 to 5, so the cues run from TITLE_CALL_001 to TITLE_CALL_005. The count
    /// must match the recordings, here and in the two calls above.
    /// </summary>
    [CalledBy("show_title")]
    void PlayVoiceTitleCall() => PlayVoice(STRING_VOICE_BASE_TITLE_CALL, 5);

    /// <summary>One of so many recordings, by chance.</summary>
    static void PlayVoice(string prefix, int count) => SoundManager.Instance.PlayVoice($"{prefix}{Random.Shared.Next(count) + 1:D3}", 1);
}
