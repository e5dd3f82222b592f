/*
 * Builds two answer buttons once and reuses them for each choice. The owner sets OnSelect and
 * calls Show with the titles; a press runs the action of the same index but leaves the group on
 * screen until Hide.
 */
namespace Lanelight.Story;

/// <summary>The two answers of a choice, above the talk window.</summary>
public sealed class ScenarioChoices : Component
{
    const float Width = 520, Height = 54, Pitch = 66;

    public required VaskUIButton[] Answers { get; init; }

    /// <summary>What each answer does.</summary>
    public Action[] OnSelect { get; set; } = [];

    public static ScenarioChoices Template()
    {
        var look = new Look("answer", Palette.Ink);
        VaskUIButton[] answers = [Button("AnswerA", look, "", Width, Height), Button("AnswerB", look, "", Width, Height).At(-6, -Pitch)];
        var choices = new ScenarioChoices { Answers = answers };
        // OnSelect is looked up at the press, so actions set after building count. It needs an
        // entry for each answer shown.
        foreach (var (index, answer) in answers.Index())
            answer.Calls(() => choices.OnSelect[index]());
        return Group("Choices", answers[0], answers[1])
            .Add(new Panel())
            .Add(new CameraAnchor { Vertical = CameraAnchor.SideVertical.Bottom, PixelOffset = new(0, 340) })
            .Put(choices).Hidden();
    }

    public void Show(string[] titles)
    {
        // With one title the second button is switched off and emptied; a third title would be
        // ignored.
        foreach (var (index, answer) in Answers.Index())
            (answer.Object.Active, answer.Label!.Text) = (index < titles.Length, titles.ElementAtOrDefault(index) ?? "");
        (Object.Active, Get<Panel>()!.Alpha) = (true, 0);
        Object.FadeTo(1, 0.2f, Ease.Linear);
    }

    public void Hide() => Object.Active = false;
}
