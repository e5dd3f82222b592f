/*
 * Clicks through two practice screens and the special training, and has MenuSteps report every
 * action. The actions form a chain: each one needs the window that the one before opened, and a
 * window that hasn't come by then ends the run with an exception.
 */
using Lanelight.Bench.Frame;
using Lanelight.Boot;
using Lanelight.Cards;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Tutorial;

namespace Lanelight.Bench.Cards;

/// <summary>The worst step of each thing that a player does to make a card grow, the first time and at the speed of the clock.</summary>
static class TrainingSteps
{
    const uint Card = 233;

    [Measure("training")]
    public static void Run() => MenuSteps.Run(Measure);

    static void Measure(Session session)
    {
        Practise<ScreenLayerSituationTraining>("training");
        Practise<ScreenLayerSkillPractice>("skill");

        Open("special", () => ScreenManager.Instance.PushUIScreen(MenuScreenType.SpecialTraining));
        Report("  question", () => Click("cell_2", "TrainButton"));
        Report("  animation", () => Click(nameof(SpecialTrainingDialog), "OkButton"), seconds: 5);
        // The animation is looked up before Report starts, so it must already be there when the
        // five seconds of the previous line are over.
        Report("  parameters", Scene.Find<SpecialTrainingAnimation>()!.OnClickWindow);

        void Practise<T>(string name) where T : ScreenLayerPracticeBase, IMenuScreen
        {
            Open(name, () => ScreenLayerPracticeBase.Open<T>(Card));
            var screen = Scene.Find<T>()!;
            Report("  auto", screen.OnClickAutoSelectButton);
            Report("  question", () => Click(screen.Object.Name, "DecideButton"));
            Report("  result", () => Click(nameof(SelectableCommonDialog), "OkButton"), seconds: 4);
            Report("  closing", Scene.Find<PracticeResultDialog>()!.ConfirmButton.OnClick);
        }

        void Open(string name, Action open)
        {
            Report(name, open);
            // A tutorial may cover a newly opened screen. It is closed after the report, outside
            // the measured steps.
            Scene.Find<TutorialSlideWindow>()?.OnClickCloseButton();
        }

        void Report(string name, Action act, int seconds = 1) => MenuSteps.Report(session, name, act, seconds);
    }

    /// <summary>
    /// Calls the button's handler directly, without any touch input. The first button of that name
    /// below the owner is taken, and First throws if there is none.
    /// </summary>
    static void Click(string owner, string button) =>
        Scene.Find(owner)!.GetAllBelow<VaskUIButton>().First(found => found.Object.Name == button).OnClick();
}
