namespace Lanelight.Engine.Deforming;

/// <summary>
/// Shows a deforming model in its object's layer. A figure fades as one picture: its layers never show through each other.
/// </summary>
public sealed class DeformRenderer : Widget
{
    /// <summary>Where a translucent figure is put together; all renderers take turns on it.</summary>
    static Texture? fadeTarget;

    /// <summary>The figure that is drawn, if any.</summary>
    public DeformModel? Model { get; set; }

    public override Box Bounds => Model?.Bounds ?? default;

    /// <summary>Frees the target that all renderers share; it is made again when it is next needed.</summary>
    internal static void ReleaseShared()
    {
        fadeTarget?.Dispose();
        fadeTarget = null;
    }

    protected internal override void Draw(Canvas canvas, float alpha)
    {
        if (Model is not { Opacity: > 0 and var opacity } model)
            return;
        alpha *= opacity * Color.A;
        if (alpha >= 1)
            model.Draw(canvas, 1);
        else if (alpha > 0)
            DrawTranslucent(canvas, model, 1 / opacity, alpha);
    }

    static void DrawTranslucent(Canvas canvas, DeformModel model, float partAlpha, float alpha)
    {
        var (outer, clip, (width, height)) = (canvas.Target, canvas.Clip, canvas.TargetSize);
        canvas.Begin(canvas.FitTarget(ref fadeTarget, width, height));
        canvas.Clip = clip;
        model.Draw(canvas, partAlpha);
        canvas.Target = outer;
        canvas.Cover(fadeTarget, alpha);
    }
}
