using System.Numerics;

namespace Lanelight.Frame;

/// <summary>
/// Colours all that a camera shows, as a memory in a story. It stands on the camera's object, which must be on a layer
/// that this camera draws; it is drawn last.
/// </summary>
public sealed class PostColorAdjuster : Drawable
{
    public PostColorAdjuster() => SortingLayer = SortingLayer.Named(nameof(PostColorAdjuster));

    /// <summary>Takes colours away, the more the higher its alpha.</summary>
    public Color Wash { get; init; } = Palette.OldPaper.WithAlpha(0.35f);

    /// <summary>Colours what is left.</summary>
    public Color Tint { get; init; } = Palette.OldPaper;

    public override Box Bounds => new(0, 0, Display.Width, Display.Height);

    /// <summary>Switches it on or off.</summary>
    public void Active(bool isActive) => Enabled = isActive;

    protected override void Draw(Canvas canvas, float alpha)
    {
        canvas.Transform = Matrix3x2.Identity;
        canvas.Fill(Bounds, Wash, alpha);
        canvas.Blend = Blend.Multiply;
        canvas.Fill(Bounds, Tint, alpha);
        canvas.Blend = Blend.Normal;
    }
}
