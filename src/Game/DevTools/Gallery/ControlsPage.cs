/*
 * Lays out two sheets: four looks of button in their states, for viewing, and live controls for
 * trying out. The live check boxes and radio buttons need an Init call, which the Setup component
 * on the second sheet makes when it starts.
 */
namespace Lanelight.DevTools;

/// <summary>Buttons in each of their states, and controls to be used.</summary>
static class ControlsPage
{
    public static SceneObject Template()
    {
        var checks = CheckBoxes("Checks", 3, 170, "Powerful", "Cool", "Pure").At(-235, 110);
        var choice = ChoiceBar("Choice", 240, "On", "Off");
        return Group("Controls",
            KitPage.Sheet("States", -327, -40, 600, 560, [.. States("Start", Look.Primary, 130), .. States("Change", Look.Second, 40),
                .. States("Draw", Look.Gold, -50), .. States("Close", Look.Quiet, -140)]),
            KitPage.Sheet("To be used", 320, -40, 614, 560,
                checks, choice.Object.Parent!.At(-135, 40), Slider("Slider", 480).At(-15, -30),
                Field("Field", 480, "Your name", 12).At(-15, -100), LoadingLanes("Lanes").At(0, -190))
            .Add(new Setup { CheckBoxes = checks, Choice = choice }));
    }

    /// <summary>
    /// One button per ButtonState value, 180 apart from -180, so column 2 stands at x = 180. The
    /// state is applied before the button component is removed; the object is fetched first because
    /// it is what the sheet receives.
    /// </summary>
    static IEnumerable<SceneObject> States(string text, Look look, float y) => Enum.GetValues<ButtonState>().Select((state, column) =>
    {
        var button = Button($"{text}{state}", look, text, 160, 54).At(-180 + column * 180, y);
        var face = button.Object;
        button.SetState(state);
        button.Remove();
        return face;
    });

    sealed class Setup : Component
    {
        public required VaskUICheckBoxManager CheckBoxes { get; init; }

        public required VaskUIRadioButtonManager Choice { get; init; }

        protected override void OnStart()
        {
            CheckBoxes.Init();
            // The choice needs no reaction here, hence the empty callback.
            Choice.Init(() => { });
        }
    }
}
