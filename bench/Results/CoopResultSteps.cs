/*
 * Takes a multiplayer session from level selection through two lives and their results, timing
 * each stage with MenuSteps.Report. Run hands Measure to MenuSteps.Run, which supplies the
 * session. Within a round, every press brings up what the next stage looks for, and the last one
 * asks for another live, so the stages depend on their order.
 */
using Lanelight.Bench.Frame;
using Lanelight.Boot;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.MultiLive;
using Lanelight.Results;
using Lanelight.Tutorial;

namespace Lanelight.Bench.Results;

/// <summary>The worst step of each stage after a live with four guests, the first time and once more.</summary>
static class CoopResultSteps
{
    [Measure("coop result")]
    public static void Run() => MenuSteps.Run(Measure);

    static void Measure(Session session)
    {
        session.Server!.Order("guests choose 24");
        Report("levels", () => ScreenManager.Instance.ChangeUIScreen(MenuScreenType.MultiPlayLiveLevelSelect), 2);
        Scene.Find<TutorialSlideWindow>()?.OnClickCloseButton();
        Scene.Find<ScreenLayerMultiPlayLiveLevelSelect>()!.OnClickOKButton();
        foreach (var round in (string[])["first", "second"])
        {
            // The rhythm game has to be seen first: a round begins from the menu, so waiting for
            // the menu alone could end at once, before the live.
            IdleUntil(SceneNames.RhythmGame);
            IdleUntil(SceneNames.Menu);
            Console.WriteLine($"{round} live");
            Report("behind loading", () => { }, 1);
            Report("team, verdict", () => { }, 8);
            var screen = Scene.Find<ScreenLayerMultiPlayResult>()!;
            Report("drops", screen.OnClickPlayButton, 7);
            Report("score sheet", screen.OnClickNext, 2);
            Report("all members", screen.OnClickResultDetail, 1);
            // This argument is evaluated before Report runs, so the score sheet must already be
            // there from the stages above.
            Report("rewards", Scene.Find<LiveResultMyScore>()!.OnClickNextButton, 5);
            Report("once more", Scene.Find<ScreenLayerLiveReward>()!.onClickPlayLiveOnceMore, 2);
        }

        void Report(string name, Action act, int seconds) => MenuSteps.Report(session, name, act, seconds);
    }

    /// <summary>At full speed: the room's time limits take a player along who does nothing.</summary>
    static void IdleUntil(string scene)
    {
        while (Scene.Name != scene)
        {
            Background.WaitForIdle(TimeSpan.FromSeconds(1));
            App.Step();
        }
    }
}
