/*
 * Plays two card animations with chosen cards and measures the frame rate. Both animations
 * download their bundles and wait for them before building anything from the art. The reveal
 * starts by itself and reloads its own scene when it ends, while the training waits for its
 * button. The frame rate demo works in OnUpdate and keeps its tallies in static fields, so they
 * outlive the scene.
 */
using System.Collections;
using Lanelight.Cards;
using Lanelight.Content;
using Lanelight.Gacha;
using Lanelight.Protocol;
using static Lanelight.Play.PsylliumObject;

namespace Lanelight.DevTools;

/// <summary>The reveal of a draw, for a card of each rarity, again and again.</summary>
public sealed class demoGacha : Demo
{
    public sealed record Element(uint situationId, bool isFirstGet);

    static readonly Element[] getElement = [new(12, false), new(163, true), new(224, true)];

    public static IEnumerable<SceneObject> Build() => new demoGacha().Stage();

    protected override void OnStart() => StartRoutine(Reveal());

    /// <summary>
    /// Each step needs the one before: the bundles are on the device before the art is prepared,
    /// the art is ready before the templates use it, and Setup gets the lights' manager before
    /// Play.
    /// </summary>
    IEnumerator Reveal()
    {
        var cards = getElement.Select(element => DeckUtility.GetMasterSituationData(element.situationId)!).ToList();
        yield return Fetch(cards.Select(card => AssetBundleNames.GetCharacterResourceSetBundleName(card.resourceSetName!)));
        var art = new RevealArt();
        yield return art.Prepare(cards.Select(card => card.characterId));
        var spinController = GachaSpinController.Template(art);
        Object.AddChild(spinController);
        var psylliumManager = WidgetUtil
            .InstantiateTemplate(() => GachaPsylliumManager.Template(art), spinController.PsylliumRoot, "psyllium")
            .Get<GachaPsylliumManager>()!;
        psylliumManager.Setup(PsylliumMoveMode.IdleLoop, GachaPsylliumManager.PsylliumColor.White, 1);
        Screens.AttachBlur(downsample: 1, size: 1, iterations: 2);

        // The finish handler loads this scene by its registered name, which builds a new demo and
        // so repeats the reveal.
        spinController.Initialize(GachaSpinController.LoopMode.Scene2);
        (spinController.IsDebugMode, spinController.OnFinished) = (true, () => Scene.Load(nameof(demoGacha)));
        // Puts the fixed elements into the form of a server's answer, in the order of getElement.
        // No draw is asked for.
        var drawn = getElement.Select(card => new UserGachaResponse { situationId = card.situationId, isFirstGet = card.isFirstGet });
        spinController.Setup(new() { entries = [.. drawn] }, psylliumManager);
        spinController.Play();
        Sounds.PlayBGM("19_Gacha_Play", 0.25f, 0);
    }
}

/// <summary>The special training of one card, as often as the button is pressed.</summary>
public sealed class demoSpecialTrainingAnimation : Demo
{
    const uint Card = 164;

    public static IEnumerable<SceneObject> Build()
    {
        var demo = new demoSpecialTrainingAnimation();
        return demo.Stage(Button("Play", Look.Primary, "Play").Calls(demo.OnClickPlayButton));
    }

    public void OnClickPlayButton() => StartRoutine(Play());

    /// <summary>The animation slides the header away.</summary>
    protected override void OnStart() => Screens.AddScreen(MenuScreenType.Header);

    /// <summary>
    /// Returns the element at once; its texture may be read only after the wait in Play.
    /// </summary>
    static SpotAssetManager.ItemElement Load(string bundle, string name) =>
        SpotAssetManager.Instance.LoadAsset(bundle, name, doCache: true, showDLIndicator: true, null);

    static IEnumerator Play()
    {
        var bundle = AssetBundleNames.GetCharacterResourceSetBundleName(DeckUtility.GetMasterSituationData(Card)!.resourceSetName!);
        var (before, after) = (Load(bundle, "card_normal"), Load(bundle, "card_after_training"));
        var materials = new[] { "material041", "material042", "material051" }
            .Select(name => Load(AssetBundleNames.MaterialItemBundleName, name)).ToList();
        var effects = SpecialTrainingAnimation.LoadEffects();
        // Covers the two card pictures, the materials and the effects, which were all requested
        // above. Below this line their contents are read.
        yield return SpotAssetManager.Instance.WaitForAllLoadFinished();

        var animation = WidgetUtil.InstantiateTemplate(() => SpecialTrainingAnimation.Template(effects.loadedResource as SpriteAtlas),
            Screens.GetLayerObject(DisplayLayerType.Layer_Event), "sptanim").Get<SpecialTrainingAnimation>()!;
        // Made up here to tell the animation what the trained card looks like; the player's own
        // card is not changed.
        UserSituation trained = new() { situationId = Card, level = 50, trainingStatus = "done", illust = "after_training" };
        animation.Setup(static () => { }, before.Texture, after.Texture, [.. materials.Select(material => material.Texture)], trained);
        animation.Play();
    }
}

/// <summary>
/// The frame rate by the machine's clock; after it the last rates below 50, 30, 20 and 10, and below them how many there were
/// in this run of the program.
/// </summary>
public sealed class FPSDemo : Demo
{
    /// <summary>
    /// The first 299 frames of the program's run in this demo are left out, so frame 300 is the
    /// first to be measured. As counter60 is static, reopening the scene does not start the warm-up
    /// again.
    /// </summary>
    const int UnmeasuredFrames = 299;

    static readonly int[] Bounds = [50, 30, 20, 10];
    /// <summary>
    /// Both arrays run parallel to Bounds: index 0 belongs to 50, index 3 to 10.
    /// </summary>
    static readonly int[] lastBelow = new int[Bounds.Length], countBelow = new int[Bounds.Length];
    static int counter60;

    readonly Label label = Label("Rate", Type.Page, "Warming up").Within(900, 2);
    long lastFrame = System.Diagnostics.Stopwatch.GetTimestamp();

    public static IEnumerable<SceneObject> Build()
    {
        var demo = new FPSDemo();
        return demo.Stage(demo.label);
    }

    protected override void OnUpdate()
    {
        var seconds = System.Diagnostics.Stopwatch.GetElapsedTime(lastFrame).TotalSeconds;
        // Also set during the warm-up, so that the first measured time spans one frame and not all
        // of them.
        lastFrame = System.Diagnostics.Stopwatch.GetTimestamp();
        if (++counter60 <= UnmeasuredFrames)
            return;
        var rate = (int)(1 / seconds);
        // Bounds must fall from high to low, since the loop stops at the first one that the rate
        // reaches. A frame of 0.04 seconds gives a rate of 25, which is entered under 50 and 30
        // but not under 20 or 10. A rate of exactly 50 is entered nowhere.
        for (var i = 0; i < Bounds.Length && rate < Bounds[i]; i++)
            (lastBelow[i], countBelow[i]) = (rate, countBelow[i] + 1);
        label.Text = $"{rate} {string.Join(' ', lastBelow)}\n {counter60} {string.Join(' ', countBelow)}";
    }
}
