/*
 * Walks from the home screen through its menu, profile, titles and notices, returns home, and then
 * brings up two log-in bonuses. Measure makes the same round twice, so a first opening can be
 * compared with a repeated one. Each action relies on the screen or dialog that the one before it
 * left open.
 */
using Lanelight.Bench.Frame;
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Home;
using Lanelight.Protocol;

namespace Lanelight.Bench.Home;

/// <summary>The worst step of opening the home screen, what its menu leads to, and the log-in bonuses, each twice.</summary>
static class HomeSteps
{
    [Measure("home")]
    public static void Run() => MenuSteps.Run(Measure);

    static void Measure(Session session)
    {
        foreach (var visit in (string[])["", " again"])
        {
            Report("menu", () => Dialogs.Show<MenuListDialog>());
            // The dialog is looked up before this report's first step, so it must already be open
            // from the report above.
            Report("closing", Scene.Find<MenuListDialog>()!.Close);
            Report("profile", () => ScreenManager.Instance.PushUIScreen(MenuScreenType.MyProfile));
            Report("titles", () => ScreenManager.Instance.PushUIScreen(MenuScreenType.DegreeSelect));
            Report("notices", () => new GetNoticeListAPI().Send(ShowNotices));
            Report("notice", () => ScreenManager.Instance.PushUIScreen(MenuScreenType.NoticeDetail));
            Report("home", () => ScreenManager.Instance.ChangeUIScreen(MenuScreenType.Home));
            Report("daily", () => ShowBonus(1), seconds: 5);
            Report("leaving", () => ScreenManager.Instance.RemoveScreen(MenuScreenType.LoginBonus));
            Report("event", () => ShowBonus(2), seconds: 4);
            Report("leaving", () => ScreenManager.Instance.RemoveScreen(MenuScreenType.EventLoginBonus));

            // The suffix tells the rounds apart: "menu" in the first, "menu again" in the second.
            void Report(string name, Action act, int seconds = 2) => MenuSteps.Report(session, name + visit, act, seconds);
        }
    }

    /// <summary>
    /// Runs as the callback of the request. The screen is pushed first, because the response is
    /// handed to the component found in the scene.
    /// </summary>
    static void ShowNotices(NoticeListResponse notices)
    {
        ScreenManager.Instance.PushUIScreen(MenuScreenType.NoticeList, isWaitExitAnimation: false);
        Scene.Find<ScreenLayerNoticeList>()!.ApiResponse = notices;
    }

    /// <summary>
    /// Gives the user data a bonus entry with this id and two days, then initializes the home
    /// screen again so that it acts on the entry.
    /// </summary>
    static void ShowBonus(uint id)
    {
        UserDataManager.Instance.UpdateUserLoginBonus(new() { entries = new() { [id] = new() { loginBonusId = id, days = 2 } } });
        Scene.Find<ScreenLayerHome>()!.Initialize();
    }
}
