/*
 * Turns a dialog type into a dialog on a parent layer, and keeps the stack of gesture states that
 * open dialogs leave behind. The Show methods run through the Instantiate methods to
 * instantiateDialog, then one of the two Init methods, and last Opened; the Instantiate methods
 * stop before Opened, so their caller must open the dialog. A null from instantiateDialog passes
 * through the whole chain, so callers have to expect it. Dialogs builds from the same catalogue
 * but does not pass through these methods.
 */
namespace Lanelight.Frame;

/// <summary>
/// Makes every dialog. One is shown at once, or made unopened for the queue. While dialogs are open gestures rest; the
/// state from before comes back when the last has gone. <see cref="Dialogs"/> is the short way to it.
/// </summary>
public sealed partial class DialogManager : SingletonComponent<DialogManager>
{
    /// <summary>
    /// Dialogs.SizeFor picks VerySmall or Small when the text fits their line limits, and Default
    /// for longer ones.
    /// </summary>
    public enum eDialogSize { Default, Small, VerySmall }

    /// <summary>
    /// Last in, first out: after pushes of true and then false, the pops give false and then true.
    /// </summary>
    readonly Stack<bool> gestureEnableStateStackList = new();

    public AbstractDialog? ShowConfirmCommonDialog(SceneObject? parentTransform, string title, string contentsText, Action? onPressConfirm,
        string confirmButtonLabel = "", eDialogType dialogType = eDialogType.ConfirmCommonDialog,
        eDialogSize dialogSize = eDialogSize.Default) =>
        Opened(InstantiateConfirmCommonDialog(parentTransform, title, contentsText, onPressConfirm, confirmButtonLabel, dialogType,
            dialogSize));

    public AbstractDialog? ShowConfirmCommonDialog(SceneObject? parentTransform, Action? onPressConfirm, eDialogType dialogType) =>
        Opened(InstantiateConfirmCommonDialog(parentTransform, onPressConfirm, dialogType));

    public AbstractDialog? ShowConfirmCommonDialog(Action? onPressConfirm, eDialogType dialogType) =>
        Opened(InstantiateConfirmCommonDialog(onPressConfirm, dialogType));

    public SceneObject? ShowSelectableDialog(SceneObject? parentTransform, string title, string contentsValue, Action? onPressOK,
        Action? onPressCancel, string okButtonLabel = "", string cancelButtonLabel = "",
        eDialogType dialogType = eDialogType.SelectableCommonDialog, eDialogSize dialogSize = eDialogSize.Default) =>
        Opened(instantiateSelectableDialog(parentTransform, title, contentsValue, onPressOK, onPressCancel, okButtonLabel,
            cancelButtonLabel, dialogType, dialogSize))?.Object;

    public SceneObject? ShowSelectableDialog(SceneObject? parentTransform, Action? onPressOK, Action? onPressCancel,
        eDialogType dialogType, eDialogSize dialogSize = eDialogSize.Default) =>
        Opened(instantiateSelectableDialog(parentTransform, onPressOK, onPressCancel, dialogType, dialogSize))?.Object;

    public SceneObject? ShowSelectableDialog(Action? onPressOK, Action? onPressCancel, eDialogType dialogType,
        eDialogSize dialogSize = eDialogSize.Default) =>
        ShowSelectableDialog(DialogLayer, onPressOK, onPressCancel, dialogType, dialogSize);

    /// <summary>Makes a dialog that waits unseen, for <see cref="DialogQueueManager"/>.</summary>
    public AbstractDialog? InstantiateConfirmCommonDialog(SceneObject? parentTransform, string title, string contentsText,
        Action? onPressConfirm, string confirmButtonLabel = "", eDialogType dialogType = eDialogType.ConfirmCommonDialog,
        eDialogSize dialogSize = eDialogSize.Default)
    {
        // The type must suit the call: ConfirmCommonDialog takes its action in InitConfirmDialog,
        // SelectableCommonDialog its two in InitSelectableDialog.
        var dialog = instantiateDialog(parentTransform, dialogType);
        dialog?.InitConfirmDialog(title, contentsText, onPressConfirm, confirmButtonLabel, dialogSize);
        return dialog;
    }

    /// <summary>
    /// In a ConfirmCommonDialog the empty title and button label leave the template's words, but
    /// the empty contents replace the text of ContentsText if there is one.
    /// </summary>
    public AbstractDialog? InstantiateConfirmCommonDialog(SceneObject? parentTransform, Action? onPressConfirm, eDialogType dialogType) =>
        InstantiateConfirmCommonDialog(parentTransform, "", "", onPressConfirm, "", dialogType);

    public AbstractDialog? InstantiateConfirmCommonDialog(Action? onPressConfirm, eDialogType dialogType) =>
        InstantiateConfirmCommonDialog(DialogLayer, onPressConfirm, dialogType);

    public AbstractDialog? instantiateSelectableDialog(SceneObject? parentTransform, string title, string contentsValue,
        Action? onPressOK, Action? onPressCancel,
        string okButtonLabel, string cancelButtonLabel, eDialogType dialogType, eDialogSize dialogSize)
    {
        var dialog = instantiateDialog(parentTransform, dialogType);
        dialog?.InitSelectableDialog(title, contentsValue, onPressOK, onPressCancel, okButtonLabel, cancelButtonLabel, dialogSize);
        return dialog;
    }

    public AbstractDialog? instantiateSelectableDialog(SceneObject? parentTransform, Action? onPressOK, Action? onPressCancel,
        eDialogType dialogType, eDialogSize dialogSize) =>
        instantiateSelectableDialog(parentTransform, "", "", onPressOK, onPressCancel, "", "", dialogType, dialogSize);

    /// <summary>Whether the game has such a dialog.</summary>
    public static bool IsExist(eDialogType dialogType) => loadDialogTemplate(dialogType) != null;

    public void PushGestureEnableStateStackList(bool state) => gestureEnableStateStackList.Push(state);

    public bool PopGestureEnableStateStackList()
    {
        // A pop without a matching push is logged and answered with true, so that a miscount
        // leaves gestures on rather than off for good.
        if (gestureEnableStateStackList.TryPop(out var state))
            return state;
        Log.Error("PopGestureEnableStateStackList: no open dialog has kept a state");
        return true;
    }

    /// <summary>
    /// Paired with OnDisable; without the removal a disabled manager would still be called on each
    /// scene load.
    /// </summary>
    protected override void OnEnable() => Scene.Loaded += ResetGestureState;

    protected override void OnDisable() => Scene.Loaded -= ResetGestureState;

    /// <summary>No dialog of the last scene keeps gestures off in the next.</summary>
    void ResetGestureState()
    {
        // With nothing kept there is nothing to undo, and a dialog found in the new scene still
        // needs its state on the stack for its own pop.
        if (gestureEnableStateStackList.Count == 0 || Scene.Find<AbstractDialog>() != null)
            return;
        // The states belong to dialogs that are gone and will not pop them, so they are dropped
        // together and gestures go on directly.
        gestureEnableStateStackList.Clear();
        Gestures.Enabled = true;
    }

    /// <summary>
    /// Null without a ScreenManager; the overloads that take no parent then make no dialog and
    /// return null.
    /// </summary>
    static SceneObject? DialogLayer => ScreenManager.Instance?.GetLayerObject(DisplayLayerType.Layer_Dialog);

    /// <summary>
    /// Open comes before SetupGestureState, the same order that DialogQueueManager and Dialogs
    /// keep.
    /// </summary>
    static AbstractDialog? Opened(AbstractDialog? dialog)
    {
        dialog?.Open();
        dialog?.SetupGestureState();
        return dialog;
    }

    static AbstractDialog? instantiateDialog(SceneObject? parentTransform, eDialogType dialogType)
    {
        // A missing parent gives null without a log entry, while a missing template below is
        // logged as an error.
        if (!parentTransform.Exists())
            return null;
        // The type's name serves twice, as the key in the catalogue and as the name of the new
        // object.
        if (loadDialogTemplate(dialogType) is { } template)
            return WidgetUtil.InstantiateTemplate(template, parentTransform, dialogType.ToString()).Get<AbstractDialog>();
        Log.Error($"There is no template for the dialog {dialogType}");
        return null;
    }

    static Func<SceneObject>? loadDialogTemplate(eDialogType dialogType) => Catalogue.Dialogs.GetValueOrDefault(dialogType.ToString());
}
