/*
 * Builds a window with a text and one button, and runs the caller's action on a press.
 * InitConfirmDialog must run first, since it stores the action and binds the button. A press and
 * the back key then both end in onPressConfirmButton, which hands the action to CloseAfter.
 */
namespace Lanelight.Frame;

/// <summary>A message with one button. Dialogs with one button and contents of their own derive from it.</summary>
public class ConfirmCommonDialog : AbstractDialog, ITemplate
{
    protected Action? onPressConfirm;

    public VaskUIButton ConfirmButton { get; } = Button("ConfirmButton", Look.Primary);

    public Label? ConfirmButtonLabel => ConfirmButton.Label;

    public static SceneObject Template()
    {
        var text = Label("Text", Type.Body).Within(780, 12);
        return Window(new ConfirmCommonDialog { ContentsText = text }, DialogSize.L, null, text, "dialog_button_ok");
    }

    /// <summary>An empty title or label keeps the template's.</summary>
    public override void InitConfirmDialog(string title, string contentsText, Action? onPressConfirm, string confirmButtonLabel,
        DialogManager.eDialogSize dialogSize)
    {
        base.InitConfirmDialog(title, contentsText, onPressConfirm, confirmButtonLabel, dialogSize);
        WidgetUtil.SetTextSafety(TitleLabel, title);
        WidgetUtil.SetTextSafety(ConfirmButtonLabel, confirmButtonLabel);
        this.onPressConfirm = onPressConfirm;
        // Binds the virtual method, not the action itself, so a derived dialog that overrides
        // onPressConfirmButton changes both the button and the back key.
        ConfirmButton.Calls(onPressConfirmButton);
        // An empty contents text is written too, unlike an empty title. Dialogs without this
        // label, such as SimpleScrollDialog, pass by.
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

    protected virtual void onPressConfirmButton() => CloseAfter(onPressConfirm);

    protected override void onHardwareBackKeyProcess()
    {
        if (BackKeyProcess.Accepts(ConfirmButton))
            onPressConfirmButton();
    }
}
