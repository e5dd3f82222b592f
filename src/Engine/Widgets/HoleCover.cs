using System.Numerics;

namespace Lanelight.Engine;

/// <summary>
/// A cover with a hole in the shape of a picture: it fills the widget's box, and where the picture is, what lies
/// behind shows through. Touches are the business of its colliders.
/// </summary>
public sealed class HoleCover : Widget
{
    Texture? target;

    public SpriteImage? Hole { get; set; }

    /// <summary>The hole's middle, in the object's units.</summary>
    public Vector2 HoleCenter { get; set; }

    /// <summary>Size of the hole before <see cref="HoleScale"/>.</summary>
    public Vector2 HoleSize { get; set; } = new(100, 100);

    /// <summary>The scale of the hole; 0 covers everything.</summary>
    public float HoleScale { get; set; } = 1;

    protected internal override void OnDestroy() => target?.Dispose();

    internal override void OnCopied() => target = null;

    protected internal override void Draw(Canvas canvas, float alpha)
    {
        if (Color.A * alpha <= 0)
            return;
        if (Hole == null || HoleScale <= 0)
        {
            canvas.Fill(Bounds, Color, alpha);
            return;
        }

        // The target has the size of what it is drawn on, so that the transform stays as it is.
        var (width, height) = canvas.TargetSize;
        var (outer, transform, clip) = (canvas.Target, canvas.Transform, canvas.Clip);
        canvas.Begin(canvas.FitTarget(ref target, width, height));
        canvas.Fill(Bounds, Color, alpha);
        canvas.Blend = Blend.Cut;
        ImageDrawing.Plain(canvas, Hole, Box.Around(HoleCenter, HoleSize * HoleScale), Color.White, 1);
        canvas.Blend = Blend.Normal;

        canvas.Target = outer;
        canvas.Cover(target);
        (canvas.Transform, canvas.Clip) = (transform, clip);
    }
}
