using Lanelight.Engine;

namespace Lanelight.Boot;

/// <summary>Every scene of the game, by the name under which it is loaded.</summary>
static class Scenes
{
    public const string First = "Title";

    public static void Register()
    {
        Scene.Register(First, TitleController.Build);
        Scene.Register("Menu", MenuContoller.Build);
        Scene.Register("gallery", Gallery.GalleryScene.Build);
        Scene.Register("frame", Frame.Demo.FrameScene.Build);
        Scene.Register(Play.RhythmGameScene.Name, Play.RhythmGameScene.Build);
    }
}
