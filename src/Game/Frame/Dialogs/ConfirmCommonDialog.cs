namespace Lanelight.Frame;

/// <summary>A message with one button. Dialogs with one button and contents of their own derive from it.</summary>
public class ConfirmCommonDialog : AbstractDialog, ITemplate
{
    protected Action? onPressConfirm;

    public Label? TitleLabel { get; init; }

    public Label? ContentsText { get; init; }

    public required VaskUIButton ConfirmButton { get; init; }

    public Label? ConfirmButtonLabel => ConfirmButton.Label;

    public static SceneObject Template()
    {
        var title = Label("Title", Type.Heading);
        var text = Label("Text", Type.Body).Within(780, 12);
        var confirm = Button("ConfirmButton", Look.Primary, Word("dialog_button_ok"));

        return Window("ConfirmCommonDialog", DialogSize.L, title, text, confirm)
            .Add(new ConfirmCommonDialog { TitleLabel = title, ContentsText = text, ConfirmButton = confirm });
    }

    /// <summary>An empty title or label keeps the template's.</summary>
    public override void InitConfirmDialog(string title, string contentsText, Action? onPressConfirm, string confirmButtonLabel, DialogManager.eDialogSize dialogSize)
    {
        base.InitConfirmDialog(title, contentsText, onPressConfirm, confirmButtonLabel, dialogSize);
        WidgetUtil.SetTextSafety(TitleLabel, title);
        WidgetUtil.SetTextSafety(ConfirmButtonLabel, confirmButtonLabel);
        this.onPressConfirm = onPressConfirm;
        ConfirmButton.OnClickEvent += onPressConfirmButton;
        if (ContentsText != null)
            ContentsText.Text = contentsText;
        FitText(ContentsText, dialogSize);
        checkAndSetupNegativeButton(ConfirmButton, ConfirmButtonLabel);
    }

    public void SetContentsTextColorWhite()
    {
        if (ContentsText != null)
            ContentsText.Color = Color.White;
    }

    protected virtual void onPressConfirmButton()
    {
        onPressConfirm?.Invoke();
        Close();
    }

    protected override void onHardwareBackKeyProcess()
    {
        if (BackKeyProcess.Accepts(ConfirmButton))
            onPressConfirmButton();
    }
}
