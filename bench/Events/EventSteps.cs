using Lanelight.Bench.Frame;
using Lanelight.Boot;
using Lanelight.Client;
using Lanelight.Engine;
using Lanelight.Events;
using Lanelight.Frame;
using Lanelight.Protocol;

namespace Lanelight.Bench.Events;

/// <summary>The worst step of first opening each screen of an event and of the exchanges, at the speed of the clock.</summary>
static class EventSteps
{
    [Measure("events")]
    public static void Run() => MenuSteps.Run(Measure);

    static void Measure(Session session)
    {
        var open = EventUtility.GetEvent(MasterEvent.EventType.story, EventUtility.EventState.Open)!;
        session.Server!.Order($"points 1 {open.eventId} 20000");
        // The opening story is measured with the stories: this request has it read.
        Report("at rest", () => VaskAPIExecutor.Instance.Execute(new UserStoryEventTopAPI(open.eventId)));
        Report("event", () => ScreenLayerStoryEvent.Open(open.eventId), seconds: 4);
        var screen = Scene.Find<ScreenLayerStoryEvent>()!;
        ThereAndBack("ranking", screen.OnClickRankingButton);
        ThereAndBack("rewards", screen.OnClickRewardListButton);
        ThereAndBack("badges", () => ScreenLayerEventBadgeExchange.Open(open));
        Report("exchanges", () => ScreenManager.Instance.PushUIScreen(MenuScreenType.ExchangeList));

        void ThereAndBack(string name, Action act)
        {
            Report(name, act);
            Report("  and back", () => ScreenManager.Instance.BackUIScreen());
        }

        void Report(string name, Action act, int seconds = 2) => MenuSteps.Report(session, name, act, seconds);
    }
}
