namespace Lanelight.DevTools;

/// <summary>The scenes that show a part of the game by itself: <c>./play --scene NAME</c>.</summary>
static class DemoScenes
{
    public static void Register()
    {
        Scene.Register("gallery", GalleryScene.Build);
        Scene.Register("frame", FrameScene.Build);
        Scene.Register("tutorial", TutorialScene.Build);
    }
}
