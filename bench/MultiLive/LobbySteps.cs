/*
 * Walks one session into a multiplayer room twice, so that the second round can be compared with
 * the first. Run hands Measure to MenuSteps.Run, and the local Report passes each stage on to
 * MenuSteps.Report with its action and its seconds. The stages must keep their order, because each
 * looks up what an earlier one brought into the scene.
 */
using Lanelight.Bench.Frame;
using Lanelight.Boot;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.MultiLive;
using Lanelight.Tutorial;

namespace Lanelight.Bench.MultiLive;

/// <summary>The worst steps on the way into a room: the first time, and once more.</summary>
static class LobbySteps
{
    [Measure("lobby")]
    public static void Run() => MenuSteps.Run(Measure);

    static void Measure(Session session)
    {
        session.Server!.Order("guests 3");
        foreach (var round in (string[])["first", "second"])
        {
            Console.WriteLine($"{round} room");
            Report("levels", () => ScreenManager.Instance.ChangeUIScreen(MenuScreenType.MultiPlayLiveLevelSelect));
            Scene.Find<TutorialSlideWindow>()?.OnClickCloseButton();
            Report("search, room", Scene.Find<ScreenLayerMultiPlayLiveLevelSelect>()!.OnClickOKButton, 3);
            // Nothing is pressed here: the empty action only gives five seconds to the arrival of
            // the guests.
            Report("guests come", () => { }, 5);
            Report("stamps", Scene.Find<StampSelector>()!.OnClickOpenButton);
        }

        void Report(string name, Action act, int seconds = 2) => MenuSteps.Report(session, name, act, seconds);
    }
}
