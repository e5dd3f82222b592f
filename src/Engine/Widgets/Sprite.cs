namespace Lanelight.Engine;

public enum FillDirection { None, Horizontal, Vertical, Radial }

/// <summary>
/// A picture of an atlas, stretched to the widget's size: pictures with borders keep their corners.
/// It may show only a part, from the left, the bottom or around its middle.
/// </summary>
public sealed class Sprite : Widget
{
    string imageName = "";
    SpriteAtlas? atlas;
    SpriteImage? image;

    public SpriteImage? Image
    {
        get => image;
        set
        {
            image = value;
            imageName = value?.Name ?? "";
        }
    }

    /// <summary>The atlas with the sprite's pictures. Exchanging it looks the picture up again by its name.</summary>
    public SpriteAtlas? Atlas
    {
        get => atlas;
        set
        {
            atlas = value;
            image = value?[imageName];
        }
    }

    /// <summary>Finds the pictures of a sprite that has no atlas of its own, such as one whose pictures lie in several.</summary>
    public Func<string, SpriteImage?>? FindImage { get; init; }

    /// <summary>The name of the picture that shows; empty for none.</summary>
    public string ImageName
    {
        get => imageName;
        set
        {
            if (imageName == value && image != null)
                return;
            imageName = value;
            image = atlas != null ? atlas[value] : FindImage?.Invoke(value);
        }
    }

    public FillDirection Fill { get; set; }

    /// <summary>How much of the picture shows, from 0 to 1.</summary>
    public float FillAmount { get; set; } = 1;

    /// <summary>Whether the picture fills from the other end.</summary>
    public bool FillsBackwards { get; set; }

    public bool FlipsX { get; set; }

    public Blend Blend { get; set; }

    /// <summary>Gives the widget the size that the picture was drawn in.</summary>
    public Sprite AtNaturalSize()
    {
        if (image != null)
            (Width, Height) = (image.Width, image.Height);
        return this;
    }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        image?.Texture.PrepareUnlessLoaded();
    }

    protected internal override void Draw(Canvas canvas, float alpha)
    {
        if (image == null || Color.A * alpha <= 0 || FillAmount <= 0)
            return;
        canvas.Blend = Blend;
        if (Fill == FillDirection.Radial && FillAmount < 1)
            ImageDrawing.Fan(canvas, image, Bounds, FillAmount, FillsBackwards, Color, alpha);
        else if (image.HasBorder)
            ImageDrawing.Sliced(canvas, image, ShownBounds, Color, alpha);
        else
            ImageDrawing.Plain(canvas, image, Bounds, Shown, FlipsX, Color, alpha);
        canvas.Blend = Blend.Normal;
    }

    /// <summary>A picture with borders isn't cut but drawn so much shorter, so that a rounded bar keeps its ends.</summary>
    Box ShownBounds
    {
        get
        {
            var (box, shown) = (Bounds, Shown);
            return new Box(box.Left + box.Width * shown.Left, box.Bottom + box.Height * shown.Bottom,
                box.Width * shown.Width, box.Height * shown.Height);
        }
    }

    /// <summary>The part of the picture that shows, as shares of its width and height from the bottom left.</summary>
    Box Shown => Fill switch
    {
        FillDirection.Horizontal => new Box(FillsBackwards ? 1 - FillAmount : 0, 0, FillAmount, 1),
        FillDirection.Vertical => new Box(0, FillsBackwards ? 1 - FillAmount : 0, 1, FillAmount),
        _ => new Box(0, 0, 1, 1),
    };
}
