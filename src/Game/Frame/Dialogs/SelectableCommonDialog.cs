using System.Collections;

namespace Lanelight.Frame;

/// <summary>A question with two buttons. Dialogs with two buttons and contents of their own derive from it.</summary>
public class SelectableCommonDialog : AbstractDialog, ITemplate
{
    bool replaceBackKeyTargetButtonFlag;
    protected Action? onPressOK;
    protected Action? onPressCancel;

    public VaskUIButton OkButton { get; } = Button("OkButton", Look.Primary, Word("dialog_button_ok"));

    public Label? OkButtonLabel => OkButton.Label;

    public VaskUIButton CancelButton { get; } = Button("CancelButton", Look.Quiet, Word("dialog_button_cancel"));

    public Label? CancelButtonLabel => CancelButton.Label;

    /// <summary>
    /// How long no finger may come down or lift before the dialog's buttons answer, for one that may open under fingers which still tap.
    /// </summary>
    protected virtual float SecondsToLetGo => 0;

    public static SceneObject Template()
    {
        var text = Label("Text", Type.Body).Within(780, 12);
        return Window(new SelectableCommonDialog { ContentsText = text }, DialogSize.L, null, text);
    }

    public override void InitSelectableDialog(string title, string contents, Action? onPressOK, Action? onPressCancel,
        string okButtonLabel, string cancelButtonLabel, DialogManager.eDialogSize dialogSize)
    {
        base.InitSelectableDialog(title, contents, onPressOK, onPressCancel, okButtonLabel, cancelButtonLabel, dialogSize);
        TitleLabel.Text = title;
        if (ContentsText != null)
            ContentsText.Text = contents;
        FitText(ContentsText, dialogSize);

        (this.onPressOK, this.onPressCancel) = (onPressOK, onPressCancel);
        OkButton.Calls(OnPressOKButton);
        CancelButton.Calls(OnPressCancelButton);
        WidgetUtil.SetTextSafety(OkButtonLabel, okButtonLabel);
        WidgetUtil.SetTextSafety(CancelButtonLabel, cancelButtonLabel);
        checkAndSetupNegativeButton(CancelButton, CancelButtonLabel);
    }

    public override void Open()
    {
        base.Open();
        if (SecondsToLetGo > 0)
            StartRoutine(WaitForFingers());
    }

    public void SetContentsTextColorWhite()
    {
        if (ContentsText != null)
            ContentsText.Color = Color.White;
    }

    /// <summary>Gives the cancel button the sound of a step forward, for a dialog where it is no retreat.</summary>
    public void SetCancelButtonSeToPositive() => CancelButton.ClickSE = ClickSEType.Decide1;

    /// <summary>Lets the back key press OK from now on.</summary>
    public void SetReplaceBackKeyTargetButtonFlag() => replaceBackKeyTargetButtonFlag = true;

    protected virtual void OnPressOKButton() => CloseAfter(onPressOK);

    protected virtual void OnPressCancelButton() => CloseAfter(onPressCancel);

    protected override void onHardwareBackKeyProcess()
    {
        if (!BackKeyProcess.Accepts(replaceBackKeyTargetButtonFlag ? OkButton : CancelButton))
            return;
        if (replaceBackKeyTargetButtonFlag)
            OnPressOKButton();
        else
            OnPressCancelButton();
    }

    IEnumerator WaitForFingers()
    {
        LetTouch(false);
        for (var quiet = 0f; quiet < SecondsToLetGo; quiet += Time.Delta)
        {
            yield return null;
            if (!AreFingersBusy())
                continue;
            // Who taps too early sees why nothing happens.
            OkButton.Enabled = CancelButton.Enabled = false;
            quiet = 0;
        }
        OkButton.Enabled = CancelButton.Enabled = true;
        if (CurrentState <= DialogState.Show)
            LetTouch(true);
    }

    /// <summary>Lane keys press no button, and one finger may rest on a held note while another answers.</summary>
    static bool AreFingersBusy()
    {
        foreach (var touch in Touches.Now)
            if (touch is { IsExact: false, Phase: not TouchPhase.Moved })
                return true;
        return false;
    }

    void LetTouch(bool isTouchable) =>
        OkButton.Get<BoxCollider>()!.Enabled = CancelButton.Get<BoxCollider>()!.Enabled = isTouchable;
}
