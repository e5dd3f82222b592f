/*
 * Shows the cards that can be trained, or a note if there are none. refresh loads the list and
 * sets the note from the number that LoadData returns. It runs when the screen opens and again
 * when the list calls it back.
 */
using Lanelight.Tutorial;

namespace Lanelight.Cards;

/// <summary>Lists the cards that are ready for their special training.</summary>
public sealed class ScreenLayerSpecialTraining : ScreenLayer, IMenuScreen
{
    readonly SpecialTrainingScrollViewController specialTrainingController = SpecialTrainingScrollViewController.Template();
    readonly SceneObject emptyMessage = EmptyNote("Empty", "sign_members", "specialTraining_noCards");

    public static ScreenLayerData Record { get; } =
        ScreenLayerData.Page(MenuScreenType.SpecialTraining, Template, "specialTraining_title");

    protected override void OnInitComponent()
    {
        ScreenManager.Instance.SetBackButtonEventToDefault();
        specialTrainingController.RegisterCallbackRefresh(refresh);
        refresh();
        TutorialManager.Instance.ShowSeparateTutorialSlide(SeparateTutorialSlideType.SpecialTraining);
    }

    /// <summary>
    /// Set to the default on entering and on leaving, so that a handler set while the screen is
    /// open doesn't outlast it.
    /// </summary>
    protected override void OnExit() => ScreenManager.Instance.SetBackButtonEventToDefault();

    static SceneObject Template()
    {
        var screen = new ScreenLayerSpecialTraining();
        return Group(nameof(ScreenLayerSpecialTraining), Group("Cards",
            PagePlate(),
            screen.specialTrainingController.At(-6, -36),
            screen.emptyMessage.At(0, -36))).Add(screen);
    }

    void refresh() => emptyMessage.Active = specialTrainingController.LoadData() == 0;
}
