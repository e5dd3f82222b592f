namespace Lanelight.DevTools;

/// <summary>A scene that shows a part of the game by itself.</summary>
/// <param name="NeedsPlayer">Whether it opens only after a log-in and the first download.</param>
sealed record DemoScene(string Name, string About, Func<IEnumerable<SceneObject>> Build, bool NeedsPlayer = true);

/// <summary>What <c>./play --scene NAME</c> opens.</summary>
static class DemoScenes
{
    static readonly DemoScene[] All =
    [
        new("gallery", "the engine's drawing, motion and sound, the controls, figures and thumbnails", GalleryScene.Build, NeedsPlayer: false),
        new("frame", "screens, dialogs, lists and effects of the frame", FrameScene.Build, NeedsPlayer: false),
        new("tutorial", "the tutorial's arrow and slides", TutorialScene.Build),
        new("demoAPI", "the codec and the sample API", ProtbufSample.Build),
    ];

    public static DemoScene? Find(string? name) => Array.Find(All, demo => demo.Name == name);

    /// <summary>A line for each.</summary>
    public static string List() => string.Join('\n', All.Select(demo => $"  {demo.Name,-30}{demo.About}"));

    public static void Register()
    {
        foreach (var demo in All)
            Scene.Register(demo.Name, demo.Build);
    }
}
