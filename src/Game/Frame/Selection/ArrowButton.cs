namespace Lanelight.Frame;

/// <summary>Turns pages to the left or right. It bounces at a click, and hides only when it has bounced.</summary>
public sealed class ArrowButton : Component
{
    public enum ArrowDirectionType { Left, Right }

    const float BounceTime = 0.2f, Swing = 8, SwingTime = 0.6f;

    Tween? bounce;
    bool isHidden;

    public required VaskUIButton Button { get; init; }

    /// <summary>The arrow itself, which swings to its side.</summary>
    public required Sprite ArrowSprite { get; init; }

    public required ArrowDirectionType Direction { get; init; }

    public Action? OnClick { get; set; }

    public void Show()
    {
        isHidden = false;
        Appear(true);
    }

    public void Hide()
    {
        isHidden = true;
        if (bounce is null or { HasEnded: true })
            Appear(false);
    }

    protected override void OnWake() => Button.OnClickEvent = onClick;

    protected override void OnEnable()
    {
        ArrowSprite.Object.X = 0;
        ArrowSprite.Object.MoveTo(new(Direction == ArrowDirectionType.Left ? -Swing : Swing, 0, 0), SwingTime, Ease.QuadInOut)
            .Repeat(LoopMode.PingPong).Named("Swing");
    }

    void onClick()
    {
        if (isHidden)
            return;
        ArrowSprite.Object.Sized(1.2f);
        bounce = ArrowSprite.Object.ScaleTo(1, BounceTime, Ease.BackOut).Named("Bounce").Then(() => Appear(!isHidden));
        OnClick?.Invoke();
    }

    void Appear(bool isShown) => (ArrowSprite.Enabled, Button.Enabled, Get<BoxCollider>()!.Enabled) = (isShown, isShown, isShown);
}
