/*
 * Leads through two pages in one window: Setting, where a password is typed, and Finished, which
 * shows the id with that password. On opening, the server is asked for an id: a known one leads to
 * the question about a reset, a 404 straight to Setting, and an interruption closes the dialog as
 * cancelled. OK sends the password, and the answer turns the page to Finished. ShowPage sets the
 * mode and fills the texts, while ChangePage wraps it in an animation under a cover that takes the
 * presses.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Client.APICoreParam;

namespace Lanelight.Home;

/// <summary>
/// Prepares the account's move to another device: the player sets a password and gets an id. The server keeps both; a password
/// shows only right after it was set. An account of the built-in server moves with its folder instead, which is named here; there
/// the password only brings it back.
/// </summary>
public sealed class TakeoverSettingDialog : SelectableCommonDialog, ITemplate
{
    public enum BehaviorMode { Setting, Finished }

    const int HTTP_STATUS_TAKEOVER_NOT_FOUND = 404;
    /// <summary>
    /// Both ends are allowed: 8 and 16 characters pass, 7 and 17 don't.
    /// </summary>
    const int ShortestPassword = 8, LongestPassword = 16;
    const float Wide = 640, PageSeconds = 0.2f, ButtonsY = -185;
    const DisplayLayerType dialogLayer = DisplayLayerType.Layer_DialogTop;

    readonly TextInput settingPassword = Field("Password", 440, Word("dialog_takeOver_inputPassword"), 2 * LongestPassword);
    readonly Label takeoverUserId = Label("Id", Type.Heading).AsWritten();
    readonly Label finishedPassword = Label("Password", Type.Heading).AsWritten();
    readonly VaskUIButton copyButton = Button("CopyButton", Look.Second, width: 200);
    readonly VaskUIButton finishButton = Button("FinishButton", Look.Primary, Word("dialog_takeOver_finish"), 200);
    /// <summary>
    /// The cover isn't hidden at the start, so it lies over the pages until OnRead or ChangePage
    /// switches it off.
    /// </summary>
    readonly SceneObject coverCollider = Group("Cover").Add(new BoxCollider { Size = new(2000) });
    /// <summary>
    /// Both containers are filled by the page methods that Template calls; a dialog made with the
    /// constructor alone has none.
    /// </summary>
    SceneObject settingContainer = null!;
    SceneObject finishedContainer = null!;
    BehaviorMode mode;
    /// <summary>
    /// Empty as long as the server has given no id. OnPressOKButton chooses between POST and PUT by
    /// it.
    /// </summary>
    string responseTakeOverId = "";

    SceneObject currentObject => mode == BehaviorMode.Setting ? settingContainer : finishedContainer;

    /// <summary>Each page has its own buttons.</summary>
    public static new SceneObject Template()
    {
        // The dialog has to exist before its pages, because they place its fields and store their
        // containers in it.
        var dialog = new TakeoverSettingDialog();
        // Submitting the text only takes the focus away; the password is sent by the OK button
        // alone.
        dialog.settingPassword.OnSubmit = () => dialog.settingPassword.IsFocused = false;
        var pages = Group("Pages", dialog.SettingPage(), dialog.FinishedPage()).At(0, 41);
        return Window(dialog, new DialogSize(780, 500), "dialog_takeOver_titleSetting", pages, []).AddChild(
            Group("Front", dialog.coverCollider).Add(new Panel()));
    }

    /// <summary>The key of the text that tells what is wrong with a password; null for a good one.</summary>
    public static string? FaultOf(string password)
    {
        // The length is judged first: "ab!" is reported as a wrong length, while "abc!1234" has 8
        // characters and is reported for its sign.
        if (password.Length is < ShortestPassword or > LongestPassword)
            return "dialog_takeOver_errorPasswordLimit";
        return StringUtility.IsAlphanumericCharacters(password) ? null : "dialog_takeOver_errorInvalidPassword";
    }

    /// <summary>The window shows once the server has said whether the account has an id.</summary>
    public override void InitSelectableDialog(string title, string contents, Action? onPressOK, Action? onPressCancel,
        string okButtonLabel, string cancelButtonLabel, DialogManager.eDialogSize dialogSize)
    {
        // The caller's title is dropped for the dialog's own; the other arguments pass through.
        base.InitSelectableDialog(Word("dialog_takeOver_titleSetting"), contents, onPressOK, onPressCancel, okButtonLabel,
            cancelButtonLabel, dialogSize);
        // Both pages start hidden, so the window would be empty until the answer comes.
        WindowObject.Active = false;
        // A 404 is a normal answer here: the account has no id yet. It passes through to OnRead
        // without a message, while null leaves other errors to the usual handling.
        VaskAPIExecutor.Instance.Execute(new GetTakeOverSettingAPI(), OnRead, onInterruption: GiveUp)
            .ErrorHandlingMessageChange = static (http, _) => http.ResultInfo.StatusCode == HTTP_STATUS_TAKEOVER_NOT_FOUND
                ? new("", AfterErrorDetectionType.Through, AfterInterruptionType.Stay)
                : null;
    }

    protected override void OnPressOKButton()
    {
        var request = new UserInherit { inheritId = responseTakeOverId, password = settingPassword.Value };
        // A bad password only brings up a message; nothing is sent and the page stays. A good one
        // is created with POST the first time and replaced with PUT once there is an id.
        if (FaultOf(request.password) is { } fault)
            Dialogs.Tell("word_error", fault, layer: dialogLayer);
        else if (responseTakeOverId == "")
            new PostTakeOverSettingAPI(request).Send(OnStored);
        else
            new PutTakeOverSettingAPI(request).Send(OnStored);
    }

    protected override void onHardwareBackKeyProcess()
    {
        // On the Finished page the password is already stored, so the back key ends in onPressOK,
        // as the finish button does, and not in a cancel.
        if (mode == BehaviorMode.Setting)
            base.onHardwareBackKeyProcess();
        else if (BackKeyProcess.Accepts(finishButton))
            OnClickFinish();
    }

    /// <summary>How the account of the built-in server comes to another computer.</summary>
    static string WayOfFolder => Word("dialog_takeOver_folder", App.DataFolder);

    SceneObject SettingPage() => settingContainer = Group("Setting",
        Label("Description", Type.Body, PlayerFolder.HoldsServer
            ? $"{WayOfFolder}\n\n{Word("dialog_takeOver_descriptionSettingHere")}"
            : Word("dialog_takeOver_descriptionSetting")).AsWritten().Within(Wide, 6).At(0, 76),
        settingPassword.At(0, -54),
        Label("Rule", Type.Caption, Word("dialog_takeOver_passwordRule", ShortestPassword, LongestPassword)).At(0, -104),
        Row(24, CancelButton, OkButton).At(0, ButtonsY)).Hidden();

    SceneObject FinishedPage() => finishedContainer = Group("Finished",
        Label("Description", Type.Body, Word(PlayerFolder.HoldsServer
            ? "dialog_takeOver_descriptionSettingFinishHere"
            : "dialog_takeOver_descriptionSettingFinish")).Within(Wide).At(0, 134),
        Secret("dialog_takeOver_inputId", takeoverUserId).At(0, 62),
        Secret("dialog_takeOver_inputPassword", finishedPassword).At(0, -14),
        Label("Warning", Type.Row.In(Palette.Pink), Word("dialog_takeOver_descriptionSettingWarning")).Within(Wide).At(0, -92),
        Row(20,
            Button("ResetButton", Look.Quiet, Word("dialog_takeOver_reset"), 220).Calls(() => AskForReset(null)),
            copyButton.Calls(OnClickCopy),
            finishButton.Calls(OnClickFinish)).At(0, ButtonsY)).Hidden();

    static SceneObject Secret(string captionKey, Label value) => Picture("Row", "tray", Wide, 64).Object.AddChildren(
        Label("Caption", Type.Row.In(Palette.Ink2), Word(captionKey)).ToTheRight().At(28 - Wide / 2, 0),
        value.ToTheRight().Within(400).At(-110, 0));

    void OnRead(APICore<EmptyRequest, UserInherit> request)
    {
        if (request.Succeeded(out var known))
        {
            (responseTakeOverId, WindowObject.Active) = (known.inheritId ?? "", true);
            // Neither page is visible yet, so refusing the reset has to close the whole dialog. On
            // the Finished page the same question gets null, and refusing leaves that page as it
            // was.
            AskForReset(OnPressCancelButton);
        }
        else if (request.HttpInfo.ResultInfo.StatusCode == HTTP_STATUS_TAKEOVER_NOT_FOUND)
        {
            (WindowObject.Active, coverCollider.Active) = (true, false);
            // The first page appears without animation. ChangePage doesn't run here, which is why
            // the cover is switched off by hand just before.
            ShowPage(BehaviorMode.Setting);
        }
    }

    void GiveUp()
    {
        // The window may still be hidden at this point; whoever opened the dialog hears of a
        // cancel.
        onPressCancel?.Invoke();
        destroyMyself();
    }

    void OnStored(UserInherit answer)
    {
        // The id has to be stored before the page changes, because ShowPage copies it into the
        // label.
        responseTakeOverId = answer.inheritId ?? "";
        StartRoutine(ChangePage(BehaviorMode.Finished));
        // The title has no pages.
        ScreenManager.Instance?.ShowWhatWasLost();
    }

    /// <summary>Whoever has a password already comes no further without a new one, so the folder is named here, too.</summary>
    void AskForReset(Action? cancel)
    {
        var text = Word("dialog_takeOver_descriptionReset");
        Dialogs.Ask("dialog_takeOver_titleConfirm", new(PlayerFolder.HoldsServer ? $"{WayOfFolder}\n\n{text}" : text),
            () => StartRoutine(ChangePage(BehaviorMode.Setting)), cancel, "dialog_takeOver_reset", layer: dialogLayer)
            .ContentsText!.AsWritten();
    }

    void OnClickCopy()
    {
        // The labels are the source, as ShowPage has emptied the input by now.
        Clipboard.Text = Word("dialog_takeOver_clipboard", takeoverUserId.Text, finishedPassword.Text);
        copyButton.Label!.Text = Word("dialog_takeOver_copied");
    }

    void OnClickFinish() => CloseAfter(onPressOK);

    /// <summary>
    /// The old page shrinks for 0.2 seconds, the pages are swapped at size zero, and the new one
    /// grows for 0.2 seconds after a pause of 0.075. The cover stays on for all 0.475 seconds, so
    /// no button is pressed halfway.
    /// </summary>
    IEnumerator ChangePage(BehaviorMode next)
    {
        coverCollider.Active = true;
        currentObject.ScaleTo(0, PageSeconds, Ease.Linear).Named("Page");
        yield return Wait.Seconds(PageSeconds);
        ShowPage(next);
        // The page may still have a tween from an earlier change; it is stopped before the size is
        // set to zero, so that the growth starts from nothing.
        currentObject.StopTweens();
        currentObject.Sized(0).Jump();
        currentObject.ScaleTo(1, PageSeconds, Ease.Linear).After(0.075f).Named("Page");
        yield return Wait.Seconds(0.075f + PageSeconds);
        coverCollider.Active = false;
    }

    /// <summary>
    /// A tuple assignment reads its whole right side before it writes, so the typed password
    /// reaches the Finished page before the input is cleared. Turning back to Setting copies the
    /// empty input, which wipes the shown password, too.
    /// </summary>
    void ShowPage(BehaviorMode next)
    {
        // The mode comes first: the next line and currentObject depend on it.
        mode = next;
        (settingContainer.Active, finishedContainer.Active) = (mode == BehaviorMode.Setting, mode == BehaviorMode.Finished);
        (takeoverUserId.Text, finishedPassword.Text, settingPassword.Value) = (responseTakeOverId, settingPassword.Value, "");
        copyButton.Label!.Text = Word("dialog_takeOver_copy");
    }
}
