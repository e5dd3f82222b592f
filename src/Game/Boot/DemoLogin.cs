using System.Collections;

namespace Lanelight.Boot;

/// <summary>
/// Takes a demo player through the title without a tap, by the real log-in and the real start of the menus. It goes when
/// they have come to rest.
/// </summary>
/// <param name="nextScene">A scene that needs a logged-in player, loaded after the menus; none stays in them.</param>
public sealed class DemoLogin(string? nextScene) : Component
{
    public static void Begin(string? nextScene)
    {
        Scene.Load(SceneNames.Title);
        Scene.Add(new SceneObject(nameof(DemoLogin), new DemoLogin(nextScene)));
    }

    protected override void OnWake() => Scene.Keep(Object);

    protected override void OnStart() => StartRoutine(LogIn());

    IEnumerator LogIn()
    {
        while (Scene.Find<TitleController>() is not { IsPrepared: true })
            yield return null;
        Scene.Find<TitleController>()!.StartWithoutTouch();
        while (!MenuBootData.Instance.Initialized || ScreenManager.Instance is not { IsAtRest: true, IsFading: false }
            || ScreenManager.Instance.IsActiveScreen(MenuScreenType.Loading))
            yield return null;
        if (nextScene != null)
            Scene.Load(nextScene);
        Object.Destroy();
    }
}
