using Lanelight.Bench.Frame;
using Lanelight.Boot;
using Lanelight.Engine;
using Lanelight.Events;
using Lanelight.Frame;

namespace Lanelight.Bench.Events;

/// <summary>
/// The worst step of each thing that a player does in a box of 250 presents, the first time and at the speed of the
/// clock.
/// </summary>
static class PresentBoxSteps
{
    [Measure("presents")]
    public static void Run() => MenuSteps.Run(Measure);

    static void Measure(Session session)
    {
        session.Server!.Order("presents 240");
        Report("at rest", () => { });
        Report("opening", () => ScreenManager.Instance.PushUIScreen(MenuScreenType.PresentList));
        Report("leaving", () => ScreenManager.Instance.BackUIScreen());
        Report("opening again", () => ScreenManager.Instance.PushUIScreen(MenuScreenType.PresentList));

        var list = Scene.Find<ScreenLayerPresentList>()!.NotReceivedList;
        Report("next page", list.OnClickRightArrow);
        Report("one present", list.Object.GetBelow<PresentCell>()!.OnClickReceiveButton);
        Report("closing", Scene.Find<PresentReceiveSingleDialog>()!.Close);
        Report("a whole page", list.OnClickReceivePresentBulk);

        void Report(string name, Action act) => MenuSteps.Report(session, name, act);
    }
}
