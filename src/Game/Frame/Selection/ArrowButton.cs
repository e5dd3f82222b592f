using System.Numerics;

namespace Lanelight.Frame;

/// <summary>Turns pages to the left or right. It bounces at a click, and hides only when it has bounced.</summary>
public sealed class ArrowButton : Component
{
    public enum ArrowSpriteType { UnitSlide }

    public enum ArrowDirectionType { Left, Right }

    ClickSEType clickSe;
    Action? onClickCallback;
    bool isHidden;

    public required VaskUIButton Button { get; init; }

    public required Sprite ArrowSprite { get; init; }

    /// <summary>Lets the arrow swing to its side.</summary>
    public required PositionTweener TweenPosition { get; init; }

    /// <summary>The bounce; it rests until a click.</summary>
    public required ScaleTweener TweenScale { get; init; }

    public void Init(ArrowSpriteType spriteType, ArrowDirectionType directionType) => ArrowSprite.Image = Art.Image(spriteType switch
    {
        ArrowSpriteType.UnitSlide when directionType == ArrowDirectionType.Left => "button_unit_slide_left",
        _ => "button_unit_slide_right",
    });

    public void Show()
    {
        (isHidden, Button.ClickSE) = (false, clickSe);
        Appear(true);
    }

    public void Hide()
    {
        (isHidden, Button.ClickSE) = (true, ClickSEType.None);
        if (!TweenScale.Enabled)
            Appear(false);
    }

    public void SetShown(bool isShown)
    {
        if (isShown)
            Show();
        else
            Hide();
    }

    public void RegisterOnClickEvent(Action onClickCallback) => this.onClickCallback = onClickCallback;

    /// <summary>Swings from the beginning, in step with other arrows that do so now.</summary>
    public void ResetPosition() => Replay(TweenPosition);

    /// <summary>Where the arrow swings, within the button.</summary>
    public void SetTweenPosition(Vector2 from, Vector2 movement) =>
        (TweenPosition.From, TweenPosition.To) = (new Vector3(from, 0), new Vector3(from + movement, 0));

    public void SetColliderSize(Vector2 size) => Get<BoxCollider>()!.Size = size;

    protected override void OnWake()
    {
        clickSe = Button.ClickSE;
        Button.OnClickEvent = onClick;
        TweenScale.OnFinish = () => Appear(!isHidden);
    }

    static void Replay(Tweener tweener)
    {
        tweener.ResetToBeginning();
        tweener.PlayForward();
    }

    void onClick()
    {
        if (isHidden)
            return;
        Replay(TweenScale);
        onClickCallback?.Invoke();
    }

    void Appear(bool isShown) => (ArrowSprite.Enabled, Get<BoxCollider>()!.Enabled) = (isShown, isShown);
}
