/*
 * Opens the world map, the warehouse and two shops in turn and prints the worst step of opening
 * and of leaving each. Measure makes two rounds, and Visit goes back after each screen, so the
 * next opens from the same place.
 */
using Lanelight.Bench.Frame;
using Lanelight.Boot;
using Lanelight.Frame;
using Lanelight.Map;

namespace Lanelight.Bench.Map;

/// <summary>The worst step while each screen around the town opens, the first time and again.</summary>
static class ShopSteps
{
    [Measure("shops")]
    public static void Run() => MenuSteps.Run(Measure);

    static void Measure(Session session)
    {
        // Three seconds without an action keep work left over from starting up out of the first
        // visit.
        MenuSteps.Report(session, "settling", () => { }, 3);
        foreach (var round in (string[])["first", "second"])
        {
            Console.WriteLine($"{round} visit");
            Visit("world map", () => ScreenManager.Instance.PushUIScreen(MenuScreenType.WorldMap, isWaitExitAnimation: false));
            Visit("warehouse", () => ScreenManager.Instance.PushUIScreen(MenuScreenType.Warehouse, isWaitExitAnimation: false));
            Visit("things", () => OpenShop(1));
            Visit("songs", () => OpenShop(3));
        }

        void Visit(string name, Action open)
        {
            MenuSteps.Report(session, name, open);
            MenuSteps.Report(session, "  back", () => ScreenManager.Instance.BackUIScreen(), 1);
        }
    }

    static void OpenShop(uint id)
    {
        ScreenManager.Instance.PushUIScreen(MenuScreenType.AreaShop, isWaitExitAnimation: false);
        // Setup follows the push within the same action, so filling the shop counts towards the
        // opening's first step.
        ScreenManager.Instance.GetLayerComponent<ScreenLayerAreaShop>(MenuScreenType.AreaShop)!.Setup(id, null);
    }
}
