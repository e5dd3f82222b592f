/*
 * Shows the speed setting and a sliding preview, and hands the player's decision to the caller.
 * Template builds the window; waking loads the saved settings into RhythmGameStartData, from which
 * the preview reads; InitConfirmDialog connects the buttons; Open slides the preview in. OK runs
 * the caller's action and then saves, while Cancel and the back key only close.
 */
using System.Numerics;
using Lanelight.Client;

namespace Lanelight.Play;

/// <summary>Asks for the notes' speed before a live, beside a note that falls at it. Only deciding saves the speed.</summary>
public sealed class HiSpeedSettingDialog : SlidingDialog, ITemplate
{
    static readonly Vector3 HiSpeedAnimationStartPos = new(800, 0, 0);

    readonly VaskUIButton okButton = Button("OkButton", Look.Primary, Word("dialog_button_ok"));
    readonly VaskUIButton cancelButton = Button("CancelButton", Look.Quiet, Word("dialog_button_cancel"));
    readonly LiveSettingsHiSpeed hiSpeedSettings = new();
    readonly VaskUICheckBox neverShow = CheckBox("NeverShow", Word("dialog_hiSpeed_neverShow"), 360);
    /// <summary>
    /// The inner preview carries the offset, so the outer group rests at zero and can slide to and
    /// from there.
    /// </summary>
    readonly SceneObject hiSpeedWindow = Group("hiSpeedWindow", HiSpeedNoteWindow.Template().At(280, 14).Sized(0.92f)).Add(new Panel());

    Action? onPressOK;

    public static SceneObject Template()
    {
        var dialog = new HiSpeedSettingDialog();
        var contents = Group("Contents",
            Label("About", Type.Body, Word("dialog_hiSpeed_about")).ToTheRight().Within(500, 4).At(-400, 110),
            dialog.hiSpeedSettings.Build().At(-400, -20),
            dialog.neverShow.At(-384, -130));
        return Window(dialog, DialogSize.L, "dialog_hiSpeed_title", contents, [dialog.cancelButton, dialog.okButton])
            .AddChild(dialog.hiSpeedWindow);
    }

    public override void InitConfirmDialog(string title, string contentsText, Action? onPressConfirm, string confirmButtonLabel,
        DialogManager.eDialogSize dialogSize)
    {
        base.InitConfirmDialog(title, contentsText, onPressConfirm, confirmButtonLabel, dialogSize);
        onPressOK = onPressConfirm;
        okButton.Calls(OnPressDecideButton);
        cancelButton.Calls(OnPressCancelButton).ClickSE = ClickSEType.Cancel;
        neverShow.OnChange = OnPressNeverShowButton;
        // When no cache data is saved the pattern fails just as for a false flag, and the box
        // stays unticked.
        if (PersistentDataUtility.LoadInAppCacheData() is { isNeverShowHiSpeedDialog: true })
            neverShow.Check();
    }

    public override void Open()
    {
        hiSpeedSettings.Init();
        // Switching it on also starts the note's fall from the top, through the preview's
        // OnEnable.
        hiSpeedWindow.Active = true;
        base.Open();
        Slide(hiSpeedWindow, HiSpeedAnimationStartPos, default);
    }

    public override void Close()
    {
        // A second call while the dialog is already closing must not start the slide again. It
        // leaves from the current position, so closing during the opening slide makes no jump.
        if (CurrentState < DialogState.PlayCloseAnimation)
            Slide(hiSpeedWindow, hiSpeedWindow.Position, HiSpeedAnimationStartPos);
        base.Close();
    }

    public void OnPressDecideButton() => CloseAfter(() =>
    {
        // The action comes before the save, so whatever it changes in the start data's live
        // settings is saved too.
        onPressOK?.Invoke();
        SettingsManager.Instance.SaveLiveSettings();
    });

    public void OnPressCancelButton() => Close();

    protected override void OnWake()
    {
        base.OnWake();
        // Keeps the preview out of sight until Open slides it in.
        hiSpeedWindow.Active = false;
        SettingsManager.Instance.LoadLiveSettings();
    }

    protected override void onHardwareBackKeyProcess()
    {
        // The back key counts as Cancel, but only while BackKeyProcess accepts it for that button.
        if (BackKeyProcess.Accepts(cancelButton))
            OnPressCancelButton();
    }

    /// <summary>Saved at once, also when the dialog is then cancelled.</summary>
    static void OnPressNeverShowButton(bool isTicked) =>
        PersistentDataUtility.ChangeInAppCacheData(cache => cache.isNeverShowHiSpeedDialog = isTicked);
}
