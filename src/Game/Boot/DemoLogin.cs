using System.Collections;
using Lanelight.Client;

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
        while (Scene.Find<TitleController>() is not { IsPrepared: true } || CodeLoader.IsLoading)
            yield return null;
        // After the cache was cleared, the start would ask about the voices and wait for an answer.
        if (!ClientConfig.IsAdditionalVoiceDL)
            VoiceDLConfirmDialog.Remember(isWanted: false);
        Scene.Find<TitleController>()!.StartWithoutTouch();
        while (UserDataManager.Instance.UserInfo == null)
            yield return null;
        // A demo player who has had today's log-in bonuses has read the news with them.
        MenuBootData.Instance.FinishedStartUpHome = UserDataManager.Instance.LoginBonusMap?.entries is not { Count: > 0 };
        while (!MenuBootData.Instance.Initialized || ScreenManager.Instance is not { IsAtRest: true, IsFading: false }
            || ScreenManager.Instance.IsActiveScreen(MenuScreenType.Loading))
            yield return null;
        if (nextScene != null)
            Scene.Load(nextScene);
        Object.Destroy();
    }
}
