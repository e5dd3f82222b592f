namespace Lanelight.Engine;

/// <summary>A whole texture, or a part of it that may move and repeat. Without a texture it shows nothing.</summary>
public sealed class Image : Widget
{
    Texture? blurred;
    (Texture? Of, float By) blurredFrom;

    public Texture? Texture { get; set; }

    /// <summary>The part of the texture that shows; a repeating texture may be left on any side.</summary>
    public Region Region { get; set; } = Region.Whole;

    public Blend Blend { get; set; }

    /// <summary>How blurred the image is, from 0, sharp, to 1.</summary>
    public float Blur
    {
        get;
        set
        {
            field = value;
            if (value <= 0)
                DropBlurred();
        }
    }

    protected internal override void Draw(Canvas canvas, float alpha)
    {
        if (Texture == null || Color.A * alpha <= 0)
            return;
        var shown = Blur > 0 ? Blurred(canvas, Texture) : Texture;
        canvas.Blend = Blend;
        canvas.Quad(shown, Bounds, Region, Color, alpha);
        canvas.Blend = Blend.Normal;
    }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        Texture?.PrepareUnlessLoaded();
    }

    protected internal override void OnDisable() => DropBlurred();

    internal override void OnCopied() => (blurred, blurredFrom) = (null, default);

    void DropBlurred()
    {
        blurred?.Dispose();
        (blurred, blurredFrom) = (null, default);
    }

    /// <summary>The blurred copy, made anew only when the picture or the blur changes, or when it was unloaded.</summary>
    Texture Blurred(Canvas canvas, Texture picture)
    {
        if (blurred is { IsLoaded: true } && blurredFrom == (picture.AtHand(), Blur))
            return blurred;
        canvas.FitTarget(ref blurred, picture.Width, picture.Height).Repeats = picture.Repeats;
        blurredFrom = (picture.AtHand(), Blur);
        var (target, transform, clip) = (canvas.Target, canvas.Transform, canvas.Clip);
        canvas.Begin(blurred);
        canvas.Blurring.Cover(picture, Blur, isOpaque: false);
        canvas.Target = target;
        (canvas.Transform, canvas.Clip) = (transform, clip);
        return blurred;
    }
}

/// <summary>A sprite of the scene rather than the interface: as large as its picture, sorted by layer, order and z.</summary>
public sealed class SpriteRenderer : Drawable
{
    public SpriteImage? Image { get; set; }

    public Blend Blend { get; set; }

    /// <summary>World units that one design unit of the picture takes.</summary>
    public float UnitSize { get; set; } = 0.01f;

    public System.Numerics.Vector2 Pivot { get; set; } = new(0.5f, 0.5f);

    public override Box Bounds => Image == null
        ? default
        : new Box(-Pivot.X * Image.Width * UnitSize, -Pivot.Y * Image.Height * UnitSize,
            Image.Width * UnitSize, Image.Height * UnitSize);

    protected internal override void Draw(Canvas canvas, float alpha)
    {
        if (Image == null || Color.A * alpha <= 0)
            return;
        canvas.Blend = Blend;
        ImageDrawing.Plain(canvas, Image, Bounds, Color, alpha);
        canvas.Blend = Blend.Normal;
    }
}
