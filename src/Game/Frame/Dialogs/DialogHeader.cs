namespace Lanelight.Frame;

/// <summary>The title band of a window. It follows the window's size.</summary>
public sealed class DialogHeader : Component
{
    const float WIDTH_MARGIN = 80, Y_MARGIN = 44, LABEL_X_MARGIN = 38, LABEL_Y = 2;

    /// <summary>What the coloured marks at the band's end take.</summary>
    const float MarksWidth = 170;

    public required Sprite BaseSprite { get; init; }

    public required Sprite HeaderImageSprite { get; init; }

    public required Label TextLabel { get; init; }

    public void Setup()
    {
        HeaderImageSprite.Width = BaseSprite.Width - WIDTH_MARGIN;
        HeaderImageSprite.Object.Y = BaseSprite.Height / 2 - Y_MARGIN;
        TextLabel.Object.At(LABEL_X_MARGIN - HeaderImageSprite.Width / 2, LABEL_Y, TextLabel.Object.Z);
        TextLabel.ToTheRight().Within(HeaderImageSprite.Width - LABEL_X_MARGIN - MarksWidth);
    }

    protected override void OnWake() => Setup();
}
