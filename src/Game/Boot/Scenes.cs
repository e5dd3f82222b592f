using Lanelight.DevTools;
using Lanelight.MultiLive;
using Lanelight.Play;

namespace Lanelight.Boot;

/// <summary>What builds each scene of the game.</summary>
static class Scenes
{
    public static void Register(bool showsSplash)
    {
        Scene.Register(SceneNames.Title, () =>
        {
            // No screen exits on the way there.
            ScreenManager.Instance?.KeepChoice();
            return TitleController.Build(showsSplash);
        });
        Scene.Register(SceneNames.Menu, MenuContoller.Build);
        Scene.Register(SceneNames.PreRhythmGame, PreRhythmGame.Build);
        Scene.Register(SceneNames.RhythmGame, MultiPlayScene.Build);
        Scene.Register(FolderLock.RefusalScene, FolderLock.BuildRefusal);
    }

    /// <summary>Only for a program that was asked for a demo: a player's has none.</summary>
    public static void RegisterDemos() => DemoScenes.Register();

    /// <summary>A demo that talks to the server gets a player, and a server that answers the developers' calls.</summary>
    public static ProgramOptions WithWhatTheSceneNeeds(ProgramOptions options) =>
        options.Scene != null && DemoScenes.Find(options.Scene) is { NeedsPlayer: true }
            ? options with { Player = options.Player ?? "regular", IsDeveloper = true }
            : options;

    /// <summary>The list of all demos, when what was asked for is none of them.</summary>
    public static string? ListUnlessKnown(string? name) => name == null || DemoScenes.Find(name) != null ? null : DemoScenes.List();

    public static void SwitchOnDeveloperTools() => Scene.Add(new SceneObject(nameof(DeveloperTools), new DeveloperTools()));

    public static void SwitchOnNarrator() => Scene.Add(new SceneObject(nameof(Narrator), new Narrator()));
}
