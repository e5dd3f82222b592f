using System.Collections;

namespace Lanelight.Frame;

/// <summary>
/// Base of every dialog: a window that grows over a dimmed screen, waits for its buttons or the back key, and is
/// destroyed when it has closed. What a button calls runs before the window closes.
/// </summary>
public abstract class AbstractDialog : Component
{
    public enum DialogState { Instantiated, Initialized, PlayOpenAnimation, Show, PlayCloseAnimation, Closed }

    public enum DisableColliderTiming { Closing, Closed }

    const float dialogDuration = 0.15f;
    const float backgroundFadeDuration = 0.14f;
    const float backgroundDefaultAlpha = 0.5f;

    /// <summary>The room for a text in the two small windows.</summary>
    internal const int SmallTextWidth = 572, SmallLines = 9, VerySmallLines = 4;

    const float SmallestScale = 0.8f;

    /// <summary>Nobody sees a dialog and presses a key for it in less time.</summary>
    const double SecondsToSee = 0.3;

    double openedAt;
    bool keepsGestureState;

    protected BackKeyGuard BackKeyProcess { get; } = new();

    public DialogState CurrentState { get; private set; }

    public Label TitleLabel { get; } = Label("Title", Type.Heading);

    /// <summary>The message, in a dialog whose caller writes one.</summary>
    public Label? ContentsText { get; init; }

    /// <summary>When its buttons stop to answer while it closes.</summary>
    protected DisableColliderTiming disableColliderTiming { get; set; }

    /// <summary>Whether it has only just come, so that a key press was still meant for what lay there before.</summary>
    internal bool IsUnseen => Time.RealTime - openedAt < SecondsToSee;

    protected SceneObject WindowObject => Object.Child("Window") ?? throw new InvalidOperationException($"{this} has no window");

    protected SceneObject? ButtonContainer => WindowObject.Child("Buttons");

    protected SceneObject? BackgroundObject => Object.Child("Background");

    public virtual void InitConfirmDialog(string title, string contentsText, Action? onPressConfirm, string confirmButtonLabel,
        DialogManager.eDialogSize dialogSize) =>
        Initialize(dialogSize);

    public virtual void InitSelectableDialog(string title, string contents, Action? onPressOK, Action? onPressCancel,
        string okButtonLabel, string cancelButtonLabel, DialogManager.eDialogSize dialogSize) =>
        Initialize(dialogSize);

    public virtual void Open()
    {
        openedAt = Time.RealTime;
        syncLayerParentObject();
        setActiveBackground(true);
        setDialogState(DialogState.PlayOpenAnimation);
        Move(SmallestScale, 1, 0, 1, Ease.BackOut, onFinishOpenAnimation);
        StartRoutine(fadeBackground(0, backgroundDefaultAlpha, backgroundFadeDuration));
    }

    /// <summary>Closes the dialog with a movement. One that still waits for its turn goes without being seen.</summary>
    public virtual void Close()
    {
        if (CurrentState < DialogState.PlayOpenAnimation && WindowObject.Scale == default)
            destroyMyself();
        if (CurrentState >= DialogState.PlayCloseAnimation)
            return;
        setDialogState(DialogState.PlayCloseAnimation);
        if (disableColliderTiming == DisableColliderTiming.Closing)
            disableAllColliders();
        Move(1, SmallestScale, 1, 0, Ease.QuadIn, destroyMyself);
        StartRoutine(fadeBackground(backgroundDefaultAlpha, 0, backgroundFadeDuration));
    }

    /// <summary>Turns gestures off for as long as the dialog lives.</summary>
    public void SetupGestureState()
    {
        keepsGestureState = true;
        DialogManager.Instance.PushGestureEnableStateStackList(Gestures.Enabled);
        Gestures.Enabled = false;
    }

    internal bool HasAtFoot(VaskUIButton button) => ButtonContainer is { } buttons && button.Object.IsBelow(buttons);

    /// <summary>All of it wakes and can be set up, but nothing shows before it opens.</summary>
    protected override void OnWake() => WindowObject.Scale = default;

    protected override void OnUpdate()
    {
        // One that waits for its turn isn't there yet.
        if (BackKey.WentDown && CurrentState >= DialogState.PlayOpenAnimation)
            onHardwareBackKeyProcess();
    }

    protected virtual void onFinishOpenAnimationCallback() { }

    protected virtual void onFinishCloseAnimationCallback() { }

    /// <summary>
    /// Called when the back key went down. A dialog with a button for it presses that, if <see cref="BackKeyGuard"/> allows it.
    /// </summary>
    protected virtual void onHardwareBackKeyProcess() { }

    /// <summary>Calls what a button stands for and then closes the dialog, also when the call fails.</summary>
    protected void CloseAfter(Action? callback)
    {
        try
        {
            callback?.Invoke();
        }
        finally
        {
            Close();
        }
    }

    /// <summary>Closes the dialog and then makes a call, so that no dialog which the call brings up stands behind this one.</summary>
    protected void CloseThen(Action? callback)
    {
        Close();
        callback?.Invoke();
    }

    protected void setDialogState(DialogState state) => CurrentState = state;

    /// <summary>Puts the dialog in front of all dialogs beside it.</summary>
    protected void depthToFront() => Object.SiblingIndex = int.MaxValue;

    /// <summary>Lets the cameras that draw the dialog's parent draw it too, in front of all that its parent is in front of.</summary>
    protected void syncLayerParentObject()
    {
        if (Object.Parent == null)
            return;
        Object.SetLayerBelow(Object.Parent.Layer);
        if (Panel.Of(Object.Parent) is { Depth: var depth and not 0 })
            foreach (var panel in Object.GetAllBelow<Panel>())
                panel.Depth += depth;
    }

    protected void setActiveBackground(bool isActive)
    {
        if (BackgroundObject is { } background)
            background.Active = isActive;
    }

    protected void disableAllColliders()
    {
        foreach (var collider in Object.GetAllBelow<BoxCollider>())
            collider.Enabled = false;
    }

    /// <summary>Closing and cancelling sound like a step back.</summary>
    protected static void checkAndSetupNegativeButton(VaskUIButton? button, Label? label)
    {
        if (checkNegativeButton(button, label))
            button!.ClickSE = ClickSEType.Cancel;
    }

    protected static bool checkNegativeButton(VaskUIButton? button, Label? label) =>
        button != null && label != null &&
        (label.Text == Word("dialog_button_close") || label.Text == Word("dialog_button_cancel"));

    protected void adjustDialogSize(DialogManager.eDialogSize dialogSize)
    {
        if (dialogSize != DialogManager.eDialogSize.Default)
            Resize(dialogSize == DialogManager.eDialogSize.Small ? DialogSize.M : DialogSize.S);
    }

    /// <summary>
    /// Changes the window's size. Title and buttons keep their distances from its edges; the contents stay where they are.
    /// </summary>
    protected void Resize(DialogSize size)
    {
        if (WindowObject.Get<Sprite>() is not { } window)
            return;
        if (ButtonContainer is { } buttons)
            buttons.Y += (window.Height - size.Height) / 2;
        (window.Width, window.Height) = (size.Width, size.Height);
        WindowObject.Child("Header")?.Get<DialogHeader>()?.Setup();
    }

    /// <summary>Keeps a text within what the window leaves between its title and its buttons.</summary>
    protected static void FitText(Label? text, DialogManager.eDialogSize dialogSize)
    {
        if (text == null || dialogSize == DialogManager.eDialogSize.Default)
            return;
        text.Within(SmallTextWidth, dialogSize == DialogManager.eDialogSize.Small ? SmallLines : VerySmallLines);
    }

    protected IEnumerator fadeBackground(float fromAlpha, float toAlpha, float duration)
    {
        if (BackgroundObject?.Get<Widget>() is not { } dimming)
            yield break;
        for (var passed = 0f; passed < duration; passed += Time.Delta)
        {
            dimming.Alpha = Between.At(fromAlpha, toAlpha, passed / duration);
            yield return null;
        }
        dimming.Alpha = toAlpha;
    }

    void Initialize(DialogManager.eDialogSize dialogSize)
    {
        adjustDialogSize(dialogSize);
        if (BackgroundObject == null)
            Log.Error("<AbstractDialog.setupBackgroundObjectReference> background object is null");
        setActiveBackground(false);
        setDialogState(DialogState.Initialized);
    }

    void onFinishOpenAnimation()
    {
        if (CurrentState != DialogState.PlayOpenAnimation)
            return;
        setDialogState(DialogState.Show);
        onFinishOpenAnimationCallback();
    }

    /// <summary>Destroys the dialog at once; <see cref="Close"/> does it with a movement.</summary>
    public void destroyMyself()
    {
        if (CurrentState == DialogState.Closed)
            return;
        if (disableColliderTiming == DisableColliderTiming.Closed)
            disableAllColliders();
        setDialogState(DialogState.Closed);
        Object.Destroy();
        onFinishCloseAnimationCallback();
    }

    /// <summary>However it goes, the gestures' state comes back.</summary>
    protected override void OnDestroy()
    {
        if (keepsGestureState && DialogManager.Instance.Exists())
            Gestures.Enabled = DialogManager.Instance.PopGestureEnableStateStackList();
    }

    void Move(float fromScale, float toScale, float fromAlpha, float toAlpha, Curve curve, Action end)
    {
        var window = WindowObject;
        window.Scale = new(fromScale);
        window.Jump();
        if (window.Get<Panel>() is { } panel)
        {
            panel.Alpha = fromAlpha;
            window.FadeTo(toAlpha, dialogDuration, Ease.Linear).Named("DialogFade");
        }
        window.ScaleTo(toScale, dialogDuration, curve).Named("DialogScale").Then(end);
    }
}
