/*
 * Lays out one of each control on a single page and reports what is done with them in one shared
 * label. Template builds the parts and hands those that need starting to the screen component, and
 * OnInitComponent then initialises them and attaches their handlers. The small button and the
 * pop-up list write to the label through closures made in Template, so they need no property on
 * the screen.
 */
namespace Lanelight.DevTools;

/// <summary>Every control, to be played with.</summary>
sealed class ControlScreen : ScreenLayer
{
    public static ScreenLayerData Record { get; } = FrameScene.Sliding(MenuScreenType.NoticeDetail, Template, "Controls");

    /// <summary>
    /// Holds the row of radio buttons and the choice bar alike, since both are the same kind of
    /// manager and share one handler.
    /// </summary>
    public required IReadOnlyList<VaskUIRadioButtonManager> RadioGroups { get; init; }
    public required VaskUICheckBoxManager CheckBoxes { get; init; }
    public required TabController Tabs { get; init; }
    public required Label Notice { get; init; }

    protected override void OnInitComponent()
    {
        // Each pass has its own group variable, so every handler asks its own group. The index
        // counts from zero: the first button gives "Answer 1".
        foreach (var group in RadioGroups)
            group.Init(() => Notice.Text = $"Answer {group.GetCheckedRadioButtonIndex() + 1}");
        CheckBoxes.Init();
        // The handler is attached after Init, so selecting the first tab here does not overwrite
        // the notice.
        Tabs.Init(0);
        Tabs.OnActiveTab = tab => Notice.Text = $"Tab {tab.TabIndex + 1}";
    }

    static SceneObject Template()
    {
        // Takes the part as a SceneObject and returns one, so that parts of different types can be
        // placed inline in the list below.
        static SceneObject At(SceneObject part, float x, float y) => part.At(x, y);
        static SceneObject Words(string text, float y) =>
            Label(text, Type.Strong.Sized(18).In(Palette.Ink2), text).ToTheRight().At(-560, y);

        // Made before the other parts because the handlers of the button and the pop-up list
        // capture it.
        var notice = Label("Notice", Type.Body).At(430, -230);
        var tabs = Tabs("Tabs", 480, "Cards", "Items", "Stamps").At(-150, 215);
        var checks = Templates.CheckBoxes("Checks", 4, 170, "Powerful", "Cool", "Pure", "Happy").At(-370, 80);
        var radios = RadioGroup("Radios", 3, 180, "Show", "Hide", "Friends").At(-370, 15);
        var choice = ChoiceBar("Choice", 240, "On", "Off");
        var sort = PopupList("Sort", 236, "Newest", "Level", "Rarity", "Skill", "Total").At(-268, 150);
        var off = Button("Off", Look.Primary, "Not yet", 190, SmallButtonHeight).At(-60, -230);
        off.Enabled = false;

        // The plate comes first and the pop-up list last, as later children lie in front. The
        // choice bar is placed through its parent, because the manager sits on an object inside
        // the whole control.
        var parts = Group("ControlScreen", At(Plate("Plate", 1240, 560), 0, -30), tabs,
            Words("Pop-up list", 150), Words("Check box", 80), Words("Radio", 15), Words("Radio group", -50), Words("Slider", -110),
            Words("Text field", -170), Words("Buttons", -230),
            checks, radios, At(choice.Object.Parent!, -265, -50), At(Slider("Slider", 300), -235, -110),
            Field("Field", 300, "Your name", 10).At(-235, -170),
            Button("Small", Look.Second, "Change", 190, SmallButtonHeight).Calls(() => notice.Text = "Changed").At(-290, -230), off,
            RoundButton("Close", "thin_close").At(90, -230), RoundButton("Plus", "thin_plus").At(150, -230),
            Arrow("Left", ArrowButton.ArrowDirectionType.Left).At(300, 60),
            Arrow("Right", ArrowButton.ArrowDirectionType.Right).At(560, 60),
            LoadingLanes("Lanes").At(430, 60), notice, sort);
        sort.OnChange = chosen => notice.Text = chosen;
        return parts.Add(new ControlScreen { RadioGroups = [radios, choice], CheckBoxes = checks, Tabs = tabs, Notice = notice });
    }
}
