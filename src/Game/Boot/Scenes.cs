using Lanelight.DevTools;
using Lanelight.MultiLive;
using Lanelight.Play;

namespace Lanelight.Boot;

/// <summary>What builds each scene of the game.</summary>
static class Scenes
{
    public static void Register(bool showsSplash)
    {
        Scene.Register(SceneNames.Title, () => TitleController.Build(showsSplash));
        Scene.Register(SceneNames.Menu, MenuContoller.Build);
        Scene.Register(SceneNames.PreRhythmGame, PreRhythmGame.Build);
        Scene.Register(SceneNames.RhythmGame, MultiPlayScene.Build);
        Scene.Register(FolderLock.RefusalScene, FolderLock.BuildRefusal);
        DemoScenes.Register();
    }
}
