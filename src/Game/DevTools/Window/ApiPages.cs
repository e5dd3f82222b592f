/*
 * Holds three pages of the debug window. The date page sends the debug date calls and writes the
 * answered time into its fields; the status code page only steps a remembered value; the tutorial
 * page compares the chosen state with the manager's and asks it to skip forward. Each page is a
 * component added to the objects its Template builds, and fills its labels or fields in OnStart.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Client.APICoreParam;
using static Lanelight.DevTools.DebugParts;

namespace Lanelight.DevTools;

/// <summary>Reads, sets and resets the server's date. The six fields are in the device's time zone.</summary>
public sealed class DebugWindowDialogPageAPIDateTime : Component
{
    /// <summary>
    /// The order is shared: Generate joins the fields in it to match its date format, and Show
    /// pairs them with the parts of a date in the same order.
    /// </summary>
    readonly TextInput[] parts =
        [.. new[] { "Year", "Month", "Day", "Hour", "Minute", "Second" }.Select(name => Field(name, 150, name, 4))];
    readonly TextInput Generated = Field("Generated", 420, "Milliseconds since 1970", 15);

    public static SceneObject Template()
    {
        var page = new DebugWindowDialogPageAPIDateTime();
        return Column(28,
            Row([.. page.parts.Select(part => Column(4, Label("Caption", Type.Caption, part.Object.Name), part))]),
            Row(Key("Generate", page.OnClickGenerateButton), page.Generated),
            Row(Key("Change", page.OnClickChangeButton), Key("Clear", page.OnClickInputClear), Key("Reset", page.OnClickResetButton)))
            .At(0, -50).Add(page);
    }

    /// <summary>Leaves the milliseconds as they are unless the six fields name a moment since 1970.</summary>
    public void OnClickGenerateButton()
    {
        // On a device one hour ahead of UTC, the fields 1970, 1, 1, 1, 0, 1 become "1970 1 1 1 0
        // 1" and give 1000. An empty field leaves two blanks in a row, which does not parse, so
        // nothing changes.
        var written = string.Join(' ', parts.Select(part => part.Value));
        if (DateTimeOffset.TryParseExact(written, "yyyy M d H m s", null, default, out var date) && date >= DateTimeOffset.UnixEpoch)
            Generated.Value = $"{date.ToUnixTimeMilliseconds()}";
    }

    public void OnClickChangeButton()
    {
        // Empty, negative or other unreadable text sends nothing. After a change the server's time
        // is asked for, but with null the answer is not written into the fields.
        if (ulong.TryParse(Generated.Value, out var date))
            new ChangeUserDebugDateAPI(date).Send(_ => AskServerTime(null));
    }

    public void OnClickInputClear()
    {
        foreach (var field in parts.Append(Generated))
            field.Value = "";
    }

    /// <summary>
    /// The fields are emptied only once the deletion is answered, and are then filled with the time
    /// the server reports.
    /// </summary>
    public void OnClickResetButton() => new DeleteUserDebugDateAPI().Send(_ =>
    {
        OnClickInputClear();
        AskServerTime(Show);
    });

    protected override void OnStart() => new GetUserDebugDateAPI().Send(answer => Show(answer.userDate));

    static void AskServerTime(Action<ulong>? then) => new GetServerSystemAPI()
        .Send(answer => then?.Invoke(answer.serverDate), AfterErrorDetectionType.RetryCancel, AfterInterruptionType.Restart);

    void Show(ulong time)
    {
        // The fields hold whole seconds while Generated keeps the exact number. After a time of
        // 1500, pressing Generate therefore gives 1000.
        var date = new DateTimeUtc(time).DateLocal;
        foreach (var (field, value) in parts.Zip([date.Year, date.Month, date.Day, date.Hour, date.Minute, date.Second]))
            field.Value = $"{value}";
        Generated.Value = $"{time}";
    }
}

/// <summary>Steps through the names of the states that a request can be in. The choice is only shown.</summary>
public sealed class DebugWindowDialogPageAPIStatusCode : Component
{
    const int Last = (int)APIState.SuccessComplete;

    /// <summary>
    /// Static, so the choice outlives the page; OnStart shows it again when the window is next
    /// built.
    /// </summary>
    static APIState apiState;

    readonly Label statusCodeLabel = Value();

    public static SceneObject Template()
    {
        var page = new DebugWindowDialogPageAPIStatusCode();
        return Group("StatusCode",
            Stepper("State", page.statusCodeLabel, page.OnPressDownButton, page.OnPressUpButton),
            Key("Reset", page.OnPressResetButton).At(40, -80)).Add(page);
    }

    /// <summary>
    /// Up and Down go round the values from 1 to Last: Up from Last gives 1, and Down from 1 or
    /// below gives Last.
    /// </summary>
    public void OnPressUpButton() => Choose((int)apiState == Last ? (APIState)1 : apiState + 1);

    public void OnPressDownButton() => Choose((int)apiState <= 1 ? (APIState)Last : apiState - 1);

    public void OnPressResetButton() => Choose(APIState.Ready);

    protected override void OnStart() => Choose(apiState);

    /// <summary>
    /// Ready is shown as an empty label, so a reset looks like no choice.
    /// </summary>
    void Choose(APIState state) => (apiState, statusCodeLabel.Text) = (state, state == APIState.Ready ? "" : $"{state}");
}

/// <summary>Shows where the tutorial stands, and brings it forward to a chosen state.</summary>
public sealed class DebugWindowDialogPageAPITutorial : Component
{
    readonly Label checkStateResultLabel = Value(), jumpTutorialStateSelectorLabel = Value(), jumpTutorialStateResultLabel = Value(3);
    TutorialState tutorialState = TutorialState.start;

    static TutorialManager Tutorial => TutorialManager.Instance;

    public static SceneObject Template()
    {
        var page = new DebugWindowDialogPageAPITutorial();
        return Group("Tutorial",
            Group("Current", Key("Refresh", page.OnClickRefreshState).At(-305, 0), page.checkStateResultLabel.At(40, 0)).At(0, 60),
            Stepper("Jump to", page.jumpTutorialStateSelectorLabel, () => page.Step(-1), () => page.Step(1)).At(0, -10),
            Row(Key("Jump", page.OnClickJumpTutorialStateButton), Key("To the title", OnClickGoTitleSceneButton)).At(40, -84),
            Group("Result", page.jumpTutorialStateResultLabel).At(40, -164)).Add(page);
    }

    public static void OnClickGoTitleSceneButton() => Scene.Load(SceneNames.Title);

    public void OnClickRefreshState() => checkStateResultLabel.Text = $"{Tutorial.CurrentTutorialState}";

    public void OnClickJumpTutorialStateButton()
    {
        // The jump only goes forward, by the numeric order of the states. Choosing the current
        // state is refused too.
        if (Tutorial.CurrentTutorialState >= tutorialState)
        {
            jumpTutorialStateResultLabel.Text = "DON'T\nBACK!!";
            return;
        }
        // The title is loaded from the callback, so the scene is not left before Skip reports
        // back.
        Tutorial.Skip(tutorialState, () =>
        {
            jumpTutorialStateResultLabel.Text = $"jump to\n[{tutorialState}]\ndone.";
            OnClickGoTitleSceneButton();
        });
    }

    protected override void OnStart()
    {
        OnClickRefreshState();
        // A step of 0 moves nothing but writes the selector's label.
        Step(0);
    }

    void Step(int by)
    {
        // Turn works from 0, so the state is counted from start and start is added again
        // afterwards. The ring has as many values as the number of end; one step down from start
        // lands on the last of them.
        tutorialState = TutorialState.start + Turn(tutorialState - TutorialState.start, by, (int)TutorialState.end);
        jumpTutorialStateSelectorLabel.Text = $"{tutorialState}";
    }
}
