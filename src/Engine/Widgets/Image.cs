namespace Lanelight.Engine;

/// <summary>A whole texture, or a part of it that may move and repeat. Without a texture it shows nothing.</summary>
public sealed class Image : Widget
{
    /// <summary>The sizes of blurred copies, so that an image that grows needs few.</summary>
    const int BlurredSizes = 16;

    Texture? blurred;
    (Texture? Of, float By) blurredFrom;

    public Texture? Texture { get; set; }

    /// <summary>The part of the texture that shows; a repeating texture may be left on any side.</summary>
    public Region Region { get; set; } = Region.Whole;

    public Blend Blend { get; set; }

    /// <summary>Whether the texture is known to have no transparent parts; blurring it then costs half.</summary>
    public bool IsOpaque { get; set; }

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

    /// <summary>
    /// The blurred copy, with hardly more pixels than the view shows. It is made anew only when the picture, its size or the blur
    /// changes, or when it was unloaded.
    /// </summary>
    Texture Blurred(Canvas canvas, Texture picture)
    {
        var (target, transform, clip) = (canvas.Target, canvas.Transform, canvas.Clip);
        var pixelsWide = Bounds.Width * MathF.Max(MathF.Abs(transform.M11), MathF.Abs(transform.M12)) / (Region.Right - Region.Left);
        var size = (int)Math.Clamp(MathF.Ceiling(pixelsWide / picture.Width * BlurredSizes), 1, BlurredSizes);
        var (width, height) = (Math.Max(1, picture.Width * size / BlurredSizes), Math.Max(1, picture.Height * size / BlurredSizes));
        var from = (picture.FittingScale(width, 1), Blur);
        if (blurred is { IsLoaded: true } && (blurred.Width, blurred.Height) == (width, height) && blurredFrom == from)
            return blurred;

        canvas.FitTarget(ref blurred, width, height).Repeats = picture.Repeats;
        blurredFrom = from;
        canvas.Begin(blurred);
        canvas.Cover(picture);
        canvas.Blurring.Cover(blurred, Blur, IsOpaque);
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
