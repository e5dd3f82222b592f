using System.Collections;
using System.Numerics;

namespace Lanelight.MultiLive;

/// <summary>A screen's one message that slides in, stays, slides out, and then calls the screen.</summary>
public sealed class SlideInMessageController : Component
{
    SlideInMessagePlate? messagePlate;
    Routine? animationCoroutine;

    /// <summary>Does nothing when it has its plate.</summary>
    public void CreateMessagePlate(SceneObject parent, string messageObjectName) => messagePlate ??=
        WidgetUtil.InstantiateTemplate(SlideInMessagePlate.Template, parent, messageObjectName).Get<SlideInMessagePlate>();

    /// <summary>Also takes away a message that shows.</summary>
    public void Setup(string message, Action? onFinished)
    {
        Cancel();
        messagePlate!.Setup(message, onFinished);
    }

    /// <summary>A message that shows begins again, and calls the screen only at the end of that.</summary>
    public void ShowMessage()
    {
        animationCoroutine?.Stop();
        animationCoroutine = StartRoutine(messagePlate!.Play());
    }

    /// <summary>Takes away a message that shows, without calling the screen.</summary>
    public void Cancel()
    {
        animationCoroutine?.Stop();
        messagePlate?.Hidden();
    }
}

/// <summary>A leaning banner across the middle of the view.</summary>
public sealed class SlideInMessagePlate : Component
{
    const float Away = 1200;

    static readonly AnimatorController States = new(
        new Clip("In", 0.35f)
            .Move("Banner", (0, new Vector2(Away, 0)), (0.35f, Vector2.Zero, Ease.CubicOut))
            .Move("Stripe", (0, new Vector2(-Away, 0)), (0.35f, new Vector2(-14, -12), Ease.CubicOut)),
        new Clip("Wait", 0.9f)
            .Move("Banner", (0, Vector2.Zero), (0.9f, new Vector2(-12, 0))),
        new Clip("Out", 0.3f)
            .Move("Banner", (0, new Vector2(-12, 0)), (0.3f, new Vector2(-Away, 0), Ease.CubicIn))
            .Move("Stripe", (0, new Vector2(-14, -12)), (0.3f, new Vector2(Away, -12), Ease.CubicIn)));

    readonly Label messageLabel = Label("Message", Type.Page.Sized(54).In(Palette.Paper)).Within(720);
    readonly Animator animator = new() { Controller = States };
    Action? onFinishedCallback;

    /// <summary>Hidden except while it plays.</summary>
    public static SceneObject Template()
    {
        var plate = new SlideInMessagePlate();
        var messagePlateBackground = Picture("Banner", "leaning", 840, 112).Tinted(Palette.Pink);
        return Group(nameof(SlideInMessagePlate),
            Picture("Stripe", "leaning", 840, 112).Tinted(Palette.Sun),
            messagePlateBackground.Object.AddChild(plate.messageLabel)).Hidden().Add(new Panel()).Add(plate.animator).Add(plate);
    }

    public void Setup(string message, Action? onFinished) => (messageLabel.Text, onFinishedCallback) = (message, onFinished);

    public IEnumerator Play()
    {
        Object.Active = true;
        foreach (var state in States.Clips)
        {
            animator.Play(state.Name);
            do
                yield return null;
            while (animator.NormalizedTime() < 1);
        }
        Object.Active = false;
        OnFinished();
    }

    public void OnFinished() => onFinishedCallback?.Invoke();
}
