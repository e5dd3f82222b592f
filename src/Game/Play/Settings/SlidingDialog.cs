/*
 * Gives a dialog its way in from the left and back out, with the background dimming alongside.
 * Open and Close set the dialog's state first and start the animations after, and the end of each
 * slide either shows the dialog or destroys it.
 */
using System.Numerics;

namespace Lanelight.Play;

/// <summary>A dialog whose window slides in from the left and out again.</summary>
public abstract class SlidingDialog : AbstractDialog
{
    const float SlideSeconds = 0.15f, FadeSeconds = 0.14f, Dimming = 0.5f;

    static readonly Vector3 AnimationStartPos = new(-800, 0, 0);

    public override void Open()
    {
        syncLayerParentObject();
        setActiveBackground(true);
        setDialogState(DialogState.PlayOpenAnimation);
        WindowObject.Scale = Vector2.One;
        Slide(WindowObject, AnimationStartPos, default).Then(OnSlidIn);
        StartRoutine(fadeBackground(0, Dimming, FadeSeconds));
    }

    public override void Close()
    {
        if (CurrentState >= DialogState.PlayCloseAnimation)
            return;
        setDialogState(DialogState.PlayCloseAnimation);
        disableAllColliders();
        // Starts from where the window is now, which may be halfway in if it closes while still
        // opening.
        Slide(WindowObject, WindowObject.Position, AnimationStartPos).Then(destroyMyself);
        StartRoutine(fadeBackground(Dimming, 0, FadeSeconds));
    }

    /// <summary>The way ends inside the view, so the panel fades as it goes.</summary>
    protected static Tween Slide(SceneObject panel, Vector3 from, Vector3 to)
    {
        // The resting place is the origin, so a way that ends there is the way in.
        var comes = to == default;
        (panel.Position, panel.Get<Panel>()!.Alpha) = (from, comes ? 0 : 1);
        panel.Jump();
        panel.FadeTo(comes ? 1 : 0, SlideSeconds, Ease.Linear).Named("SlideFade");
        return panel.MoveTo(to, SlideSeconds, Ease.Linear).Named("Slide");
    }

    void OnSlidIn()
    {
        // If the dialog was closed during its opening, the state has moved on and mustn't go back
        // to Show.
        if (CurrentState == DialogState.PlayOpenAnimation)
            setDialogState(DialogState.Show);
    }
}
