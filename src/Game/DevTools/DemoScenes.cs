/*
 * Holds the table of demo scenes and makes them reachable by name. Each entry pairs a name and a
 * short text with a function that builds the scene's objects, so filling the table builds no scene
 * yet. Register passes name and function to Scene, after which Scene.Load can open a demo by that
 * name. Find looks up one entry, and List turns the table into text in the table's order.
 */
namespace Lanelight.DevTools;

/// <summary>A scene that shows a part of the game by itself.</summary>
/// <param name="NeedsPlayer">Whether it opens only after a log-in and the first download.</param>
sealed record DemoScene(string Name, string About, Func<IEnumerable<SceneObject>> Build, bool NeedsPlayer = true);

/// <summary>What <c>./play --scene NAME</c> opens.</summary>
static class DemoScenes
{
    /// <summary>
    /// Find returns the first match, so the names have to differ. Where nameof is used, renaming
    /// the class renames the scene too; demoGacha loads itself again by nameof(demoGacha) and so
    /// depends on its entry here. OneButton reads the name from the method that it is handed, which
    /// must therefore be a named method and not a lambda.
    /// </summary>
    static readonly DemoScene[] All =
    [
        new("gallery", "drawing, motion and sound, the controls, figures and thumbnails", GalleryScene.Build, NeedsPlayer: false),
        new("frame", "screens, dialogs, lists and effects of the frame", FrameScene.Build, NeedsPlayer: false),
        new("tutorial", "the tutorial's arrow and slides", TutorialScene.Build),
        new("demoAPI", "the codec and the sample API", ProtbufSample.Build),
        new(nameof(ScenarioDemo), "two scenes for ever, with a list of their snippets", ScenarioDemo.Build),
        new(nameof(BGMDemo), "one piece of music", BGMDemo.Build),
        new(nameof(SoundManagerDemo), "music, effects, voices and volumes", SoundManagerDemo.Build),
        new(nameof(DeformDemo), "a half-figure's motions and expressions", DeformDemo.Build),
        new(nameof(demoSkeletal), "small figures' animations and skins", demoSkeletal.Build),
        new(nameof(demoAssetBundle), "the first download, then two figures out of the cache", demoAssetBundle.Build),
        new(nameof(SpotDownloadDemo), "pictures that are downloaded when they are needed", SpotDownloadDemo.Build),
        new(nameof(demoMasterData), "the download of the master data", demoMasterData.Build),
        new(nameof(BMSDemo), "a chart that plays itself", BMSDemo.Build),
        new(nameof(DemoCutin), "the same with buttons for the cut-ins", DemoCutin.Build),
        new(nameof(demoGacha), "the reveal of three cards", demoGacha.Build),
        new(nameof(demoSpecialTrainingAnimation), "a card's special training", demoSpecialTrainingAnimation.Build),
        new(nameof(demoActionSet), "the town with fixed action sets", demoActionSet.Build),
        new("spares", "the dialogs and screens that nothing in the demo world leads to", SpareDemo.Build),
        new(nameof(FPSDemo), "the frame rate, and how many frames were slow", FPSDemo.Build),
        OneButton(DialogDemos.demoConfirmCommonDialog, "a message"),
        OneButton(DialogDemos.demoSelectableCommonDialog, "a question"),
        OneButton(DialogDemos.demoDeckSortDialog, "the dialog that sorts cards"),
        OneButton(DialogDemos.demoEpisodeUnlockDialog, "the dialog that unlocks an episode"),
        OneButton(DialogDemos.demoRhythmGameContinueDialog, "the question after a game over"),
        OneButton(DialogDemos.demoRhythmGameSettingDialog, "the settings of the play"),
        OneButton(DialogDemos.demoReleaseDialog, "the animation of something that is unlocked"),
        OneButton(DialogDemos.demoButton, "the publisher's page in the browser", "DarukinWeb Get Html Url"),
    ];

    /// <summary>
    /// The name must match in full and in case: "gallery" is found, "Gallery" is not. Null or an
    /// unknown name gives null.
    /// </summary>
    public static DemoScene? Find(string? name) => Array.Find(All, demo => demo.Name == name);

    /// <summary>A line for each.</summary>
    public static string List() => string.Join('\n', All.Select(demo => $"  {demo.Name,-30}{demo.About}"));

    /// <summary>
    /// Has to run before a demo is loaded by name, as demoGacha does when its reveal ends.
    /// </summary>
    public static void Register()
    {
        foreach (var demo in All)
            Scene.Register(demo.Name, demo.Build);
    }

    /// <summary>The scene is named as the method that its button calls.</summary>
    static DemoScene OneButton(Action click, string about, string text = "Open") =>
        new(click.Method.Name, about, DialogDemos.With(click, text));
}
