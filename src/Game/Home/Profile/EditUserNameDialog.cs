using Lanelight.Client;
using Lanelight.Protocol;
using Lanelight.Tutorial;

namespace Lanelight.Home;

/// <summary>Asks for the player's name. The confirm callback runs only once the name is stored; the back key never closes it.</summary>
public sealed class EditUserNameDialog : ConfirmCommonDialog, ITemplate
{
    /// <summary>In the tutorial there is no way to cancel.</summary>
    public enum Mode { Tutorial, Menu }

    const int Longest = GameDefine.USER_NAME_LENGTH;
    const float FieldWidth = 520;

    string backupName = "";

    public required TextInput nameInput { get; init; }

    public required VaskUIButton cancelButton { get; init; }

    /// <summary>The name is checked, but not stored. <see cref="Setup"/> clears it.</summary>
    public bool IsDemo { get; set; }

    NameField CheckedName => field ??= new(nameInput, Longest);

    public static new SceneObject Template()
    {
        var input = WrittenText.CountedField("Name", FieldWidth, Longest);
        var cancel = Button("CancelButton", Look.Quiet, Word("dialog_button_cancel")).Sounds(ClickSEType.Cancel);
        var dialog = new EditUserNameDialog { nameInput = input, cancelButton = cancel };
        input.OnSubmit = dialog.OnSubmitInput;
        dialog.ConfirmButtonLabel!.Text = Word("dialog_editUserName_confirm");
        var hint = Label("Hint", Type.Row.In(Palette.Ink2), Word("dialog_editUserName_message")).Within(FieldWidth, 2);
        return Window(dialog, new DialogSize(640, 380), "dialog_editUserName_title", Column(20, hint, input),
            [cancel.Calls(dialog.OnPressCancelButton), dialog.ConfirmButton]);
    }

    public void Setup(Mode mode, string defaultName)
    {
        nameInput.Value = nameInput.DefaultText = backupName = defaultName;
        IsDemo = false;
        cancelButton.Object.Active = mode == Mode.Menu;
        ConfirmButton.Object.X = mode == Mode.Menu ? -cancelButton.Object.X : 0;
    }

    public void OnSubmitInput() => CheckedName.PassesRules();

    public void OnPressCancelButton()
    {
        CheckedName.Cancel();
        Close();
    }

    protected override void onFinishOpenAnimationCallback() => nameInput.KeepsFocus = nameInput.IsFocused = true;

    protected override void onHardwareBackKeyProcess() { }

    protected override void onPressConfirmButton() => CheckedName.Confirm(Store);

    /// <summary>During the tutorial an unchanged name is sent, too: it tells the server that the opening is done.</summary>
    void Store(string name)
    {
        if (IsDemo || (TutorialManager.Instance.IsComplete && name == backupName))
        {
            CloseAfter(onPressConfirm);
            return;
        }
        VaskAPIExecutor.Instance.Execute(new PutUserNameAPI(new() { userName = name }), request =>
        {
            if (request.Succeeded())
                CloseAfter(onPressConfirm);
        }, afterInterruptionType: APICoreParam.AfterInterruptionType.Restart, showLoadingIndicator: false);
    }
}
