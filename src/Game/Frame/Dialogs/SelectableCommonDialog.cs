namespace Lanelight.Frame;

/// <summary>A question with two buttons. Dialogs with two buttons and contents of their own derive from it.</summary>
public class SelectableCommonDialog : AbstractDialog, ITemplate
{
    bool replaceBackKeyTargetButtonFlag;
    protected Action? onPressOK;
    protected Action? onPressCancel;

    public Label? TitleLabel { get; init; }

    public Label? ContentsText { get; init; }

    public required VaskUIButton OkButton { get; init; }

    public Label? OkButtonLabel => OkButton.Label;

    public required VaskUIButton CancelButton { get; init; }

    public Label? CancelButtonLabel => CancelButton.Label;

    public static SceneObject Template()
    {
        var title = Label("Title", Type.Heading);
        var text = Label("Text", Type.Body).Within(780, 12);
        var cancel = Button("CancelButton", Look.Quiet, Word("dialog_button_cancel"));
        var ok = Button("OkButton", Look.Primary, Word("dialog_button_ok"));

        return Window("SelectableCommonDialog", DialogSize.L, title, text, cancel, ok)
            .Add(new SelectableCommonDialog { TitleLabel = title, ContentsText = text, OkButton = ok, CancelButton = cancel });
    }

    public override void InitSelectableDialog(string title, string contents, Action? onPressOK, Action? onPressCancel,
        string okButtonLabel, string cancelButtonLabel, DialogManager.eDialogSize dialogSize)
    {
        base.InitSelectableDialog(title, contents, onPressOK, onPressCancel, okButtonLabel, cancelButtonLabel, dialogSize);
        if (TitleLabel != null)
            TitleLabel.Text = title;
        if (ContentsText != null)
            ContentsText.Text = contents;
        FitText(ContentsText, dialogSize);

        (this.onPressOK, this.onPressCancel) = (onPressOK, onPressCancel);
        OkButton.OnClickEvent += OnPressOKButton;
        CancelButton.OnClickEvent += OnPressCancelButton;
        WidgetUtil.SetTextSafety(OkButtonLabel, okButtonLabel);
        WidgetUtil.SetTextSafety(CancelButtonLabel, cancelButtonLabel);
        checkAndSetupNegativeButton(CancelButton, CancelButtonLabel);
    }

    public void SetContentsTextColorWhite()
    {
        if (ContentsText != null)
            ContentsText.Color = Color.White;
    }

    /// <summary>For a dialog whose cancel side is no retreat.</summary>
    public void SetCancelButtonSeToPositive() => CancelButton.ClickSE = ClickSEType.Decide1;

    /// <summary>The back key presses OK from now on.</summary>
    public void SetReplaceBackKeyTargetButtonFlag() => replaceBackKeyTargetButtonFlag = true;

    protected virtual void OnPressOKButton()
    {
        onPressOK?.Invoke();
        Close();
    }

    protected virtual void OnPressCancelButton()
    {
        onPressCancel?.Invoke();
        Close();
    }

    protected override void onHardwareBackKeyProcess()
    {
        if (!BackKeyProcess.Accepts(replaceBackKeyTargetButtonFlag ? OkButton : CancelButton))
            return;
        if (replaceBackKeyTargetButtonFlag)
            OnPressOKButton();
        else
            OnPressCancelButton();
    }
}
