/*
 * Takes the player through the gacha screens and prints the worst step of each action. Measure
 * first orders the state it needs from the session's server, then opens the list and its rates
 * dialog. Draw goes from a button through confirmation and reveal to the result screen, and each
 * call starts from the screen that the one before left open.
 */
using Lanelight.Bench.Frame;
using Lanelight.Boot;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Gacha;

namespace Lanelight.Bench.Gacha;

/// <summary>The worst step of the list, the rates, and two whole draws of ten, at the speed of the clock.</summary>
static class DrawSteps
{
    [Measure("draws")]
    public static void Run() => MenuSteps.Run(Measure);

    static void Measure(Session session)
    {
        session.Server!.Order("seed 2");
        session.Server.Order("give star 0 5000");
        Report("opening", () => ScreenManager.Instance.PushUIScreen(MenuScreenType.GachaTop), 3);
        Report("rates", Scene.Find<ScreenLayerGachaTop>()!.OnClickInfoButton);
        Report("closing", Scene.Find<GachaDetailTabDialog>()!.Close);
        Draw("StarButton0", seconds: 12);
        Draw("RetryButton", seconds: 12);
        Report("to the list", Scene.Find<ScreenLayerGachaResult>()!.OnChangeScreenGachaTop);
        Draw("StarButton1", seconds: 50);

        void Draw(string button, int seconds)
        {
            Report(button, Scene.Find(button)!.Get<VaskUIButton>()!.OnClick, 1);
            Report("  spin", Scene.Find<GachaConfirmDialog>()!.OkButton.OnClick, 5);
            Report("  reveal", Scene.Find<GachaSpinScene1>()!.OnTapTicket, seconds);
            // Steps beyond the reported seconds go unmeasured until the result screen is at rest,
            // so the last report starts from stillness.
            while (ScreenManager.Instance.CurrentScreenType != MenuScreenType.GachaResult || !ScreenManager.Instance.IsAtRest)
                MenuSteps.Step(session, null);
            // The dialogs are copied to a list first, so closing one can't disturb the search that
            // finds them.
            foreach (var dialog in ScreenManager.Instance.Object.GetAllBelow<AbstractDialog>().ToList())
                dialog.Close();
            Report("  result", () => { }, 1);
        }

        void Report(string name, Action act, int seconds = 2) => MenuSteps.Report(session, name, act, seconds);
    }
}
