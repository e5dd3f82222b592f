using Lanelight.Client;

namespace Lanelight.Boot;

/// <summary>Opens the menus for a player who has come through the title.</summary>
public sealed class MenuContoller : Component
{
    /// <summary>What the player hasn't seen yet.</summary>
    public required GameNotice Notice { get; init; }

    public static IEnumerable<SceneObject> Build()
    {
        var notice = new GameNotice();
        return [.. MenuFrame.Build(), new SceneObject(nameof(MenuContoller), notice, new MenuContoller { Notice = notice })];
    }

    protected override void OnStart()
    {
        if (UserDataManager.Instance?.UserInfo == null)
        {
            Scene.Load(SceneNames.Title);
            return;
        }
        TouchEffectManager.InstantiateTouchEffectManager();
        Notice.Load();
        ScreenManager.Instance.AddScreen(MenuScreenType.Header);
        ScreenManager.Instance.GetLayerComponent<ScreenLayerHeader>(MenuScreenType.Header)?.HideBackButton();
        ScreenManager.Instance.ChangeUIScreen(MenuScreenType.MusicSelect);
    }

    /// <summary>The machine may have slept, and the server's time gone on without the game.</summary>
    protected override void OnPause(bool paused)
    {
        if (!paused && UserDataManager.Instance?.UserInfo != null)
            VaskAPIExecutor.Instance.Execute(new GetServerSystemAPI());
    }
}
