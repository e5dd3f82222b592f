/*
 * Builds the object tree of a fever and the animations that run on it. One animator on the root
 * drives gauge, words and curtains, and finds them by their paths, so an object's name and the
 * paths in the clips must change together. FeverTimeDisplayController picks the state to play. The
 * sparks have animators of their own, which FeverSparkManager sets off.
 */
using System.Numerics;
using static Lanelight.Play.FeverTimeDisplayController;

namespace Lanelight.Play;

/// <summary>Builds what a fever shows: its gauge below the life, and behind the notes its word, curtains and sparks.</summary>
static class FeverTemplates
{
    /// <summary>
    /// The controller doesn't play this state by name; it is reached from Ready through the flag.
    /// </summary>
    const string AllReady = "FC_AllReady";
    const float GaugeX = 1172, GaugeWidth = 250;

    /// <summary>
    /// Default hides everything and is the way out of the other states. Ready puts the gauge at its
    /// resting place and full strength, as it can begin while ChanceIn is still sliding it in from
    /// 320 to the right. In FeverIn the word is switched off at 1.4 seconds, but the curtains stay
    /// at 0.85 until Default is played.
    /// </summary>
    static readonly AnimatorController Motion = new AnimatorController().Layer(ChanceLayer,
        Showing(new Clip(Default, 0), "").Show("Gauge", (0, false)).Show("Curtains", (0, false)).Show("Word", (0, false)),
        Showing(new Clip(ChanceIn, 0.3f), "Chance")
            .Show("Gauge", (0, true))
            .Fade("Gauge", (0, 0), (0.15f, 1))
            .Move("Gauge", (0, new(320, 0)), (0.3f, default, Ease.CubicOut)),
        Showing(new Clip(Ready, 0.3f), "Ready").Move("Gauge", (0, default)).Fade("Gauge", (0, 1)).Then(AllReady, AllReadyFlag),
        Showing(new Clip(AllReady, 0.3f), "AllReady"),
        Showing(new Clip(FeverIn, 1.4f), "Fever")
            .Show("Curtains", (0, true))
            .Show("Word", (0, true), (1.4f, false))
            .Fade("Curtains", (0, 0), (0.1f, 0.85f))
            .Move("Curtains", (0, new(0, 750)), (0.3f, default, Ease.CubicOut))
            .Fade("Word", (0, 0), (0.1f, 1), (1.1f, 1), (1.4f, 0))
            .Scale("Word", (0, 0.4f), (0.25f, 1, Ease.BackOut), (1.1f, 1.04f), (1.4f, 1.3f, Ease.QuadIn)));

    /// <summary>
    /// Starts with Hidden, so a spark can't be seen before it is played. The burst keeps its full
    /// strength for 0.25 seconds, then fades while it is still growing.
    /// </summary>
    static readonly AnimatorController SparkMotion = new(
        new Clip("Hidden", 0).Fade("", (0, 0)),
        new Clip(FeverSpark.Explosion, 0.7f).Scale("", (0, 0.2f), (0.7f, 1.6f, Ease.CubicOut)).Fade("", (0, 1), (0.25f, 1), (0.7f, 0)));

    public static FeverTimeDisplayController Build()
    {
        var (gaugePanel, gauge) = Gauge();
        SceneObject[] curtains = [Curtain(-1), Curtain(1)];
        var word = Group("Word", WordPicture("Picture", "word_fever", 0.8f)).Add(StageTemplates.Layer(StageQueue.Cutins + 1));
        var behind = new[] { Group("Curtains", curtains).Add(StageTemplates.Layer(StageQueue.Curtains)), word.At(0, 375 - 180), Sparks() };
        var animator = new Animator { Controller = Motion };
        // The gauge keeps the UI layer that Gauge gave it; the other parts are moved to the
        // stage's back layer, behind the notes.
        return Group("FeverContent", [gaugePanel, .. behind.Select(static part => part.SetLayerBelow(StageTemplates.Back))])
            .Add(new UIRoot()).Add(animator)
            .Put(new FeverTimeDisplayController { Animator = animator, FcGauge = gauge, Curtains = curtains });
    }

    /// <summary>Lets a state pop one of the words over the gauge, and hides the others.</summary>
    static Clip Showing(Clip clip, string word)
    {
        // Sets all four words in each state, so none is left over from the state before. An empty
        // name matches none and hides them all.
        foreach (var name in (ReadOnlySpan<string>)["Chance", "Ready", "AllReady", "Fever"])
            clip.Show($"Gauge/Words/{name}", (0, name == word));
        return clip.Scale("Gauge/Words", (0, 1.3f), (0.2f, 1, Ease.BackOut));
    }

    static (SceneObject Panel, GaugeController Gauge) Gauge()
    {
        // The bar reaches from 1047 to 1297 and changes by its fill, not its width. The rail
        // stands out 6 on every side.
        var bar = PlayTemplates.Stretched("Bar", "fever_gauge", GaugeX - GaugeWidth / 2, 118, GaugeWidth, 12);
        bar.Fill = FillDirection.Horizontal;
        // Named Fever because Showing looks for it under that name, although it shows the score
        // rate.
        var rate = Label("Fever", new Type(28, Fonts.Heavy, Palette.Sun), Word("rhythmgame_fever_scoreRate"));
        rate.Outlined(Color.FromHex("7A1FB8"), 3);
        var words = Group("Words",
            WordPicture("Chance", "word_fever_chance", 0.34f),
            WordPicture("Ready", "word_fever_ready", 0.32f),
            WordPicture("AllReady", "word_fever_success", 0.36f),
            rate).At(GaugeX - Display.ManualWidth / 2, 375 - 94);
        // Starts with an alpha of 0; ChanceIn fades it in.
        var panel = Group("Gauge",
            PlayTemplates.Stretched("Rail", "fever_gauge_back", GaugeX - GaugeWidth / 2 - 6, 112, GaugeWidth + 12, 24),
            bar,
            words).Add(new Panel { Depth = 2, Alpha = 0 }).SetLayerBelow(RenderLayer.UI);
        return (panel, bar.Object.Put(new GaugeController { GaugeSprite = bar, Curve = Ease.QuadOut }));
    }

    static SceneObject WordPicture(string name, string image, float size) =>
        PlayTemplates.Shown(name, image, 0, 0).Object.At(0, 0).Sized(size);

    /// <summary>It hangs behind the band, from the edge of the screen on one side.</summary>
    static SceneObject Curtain(int side)
    {
        var curtain = PlayTemplates.Whole("Curtain", "Images/BMS/Overlay/fever_curtain", 120, 750).Grows();
        curtain.Pivot = new Vector2(0, 0.5f);
        // The pivot is the picture's outer edge. For side -1 that edge lies on the left and the
        // scale of 1 lets the curtain reach inwards; for side 1 it lies on the right and the scale
        // of -1 mirrors it, so it reaches inwards too.
        curtain.Object.At(side * Display.ManualWidth / 2, 0).Scale = new Vector2(-side, 1);
        return curtain;
    }

    static SceneObject Sparks()
    {
        // Two mirrored pairs about the middle at 667: 150 with 1184, and 400 with 934.
        FeverSpark[] sparks =
            [Spark(150, 250, "FF6FB8"), Spark(400, 140, "FFD75A"), Spark(934, 140, "5CE1F7"), Spark(1184, 250, "A97BFF")];
        return Group("Sparks", [.. sparks.Select(static spark => spark.Object)]).Add(new FeverSparkManager { Sparks = sparks });
    }

    static FeverSpark Spark(float x, float y, string color)
    {
        var animator = new Animator { Controller = SparkMotion };
        return Group("FeverSpark",
            StageTemplates.Light("ring", Color.FromHex(color), 220, 220),
            StageTemplates.Light("flare", Color.FromHex(color), 300, 300))
            .Add(StageTemplates.Layer(StageQueue.Cutins)).Add(animator).Put(new FeverSpark { Animator = animator }).Placed(x, y);
    }
}
