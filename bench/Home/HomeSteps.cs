using Lanelight.Bench.Frame;
using Lanelight.Boot;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Home;

namespace Lanelight.Bench.Home;

/// <summary>The worst step of opening the home screen, its menu, the profile and the titles, each twice.</summary>
static class HomeSteps
{
    [Measure("home")]
    public static void Run() => MenuSteps.Run(Measure);

    static void Measure(Session session)
    {
        foreach (var visit in (string[])["", " again"])
        {
            Report("menu", () => Dialogs.Show<MenuListDialog>());
            Report("closing", Scene.Find<MenuListDialog>()!.Close);
            Report("profile", () => ScreenManager.Instance.PushUIScreen(MenuScreenType.MyProfile));
            Report("titles", () => ScreenManager.Instance.PushUIScreen(MenuScreenType.DegreeSelect));
            Report("home", () => ScreenManager.Instance.ChangeUIScreen(MenuScreenType.Home));

            void Report(string name, Action act) => MenuSteps.Report(session, name + visit, act);
        }
    }
}
