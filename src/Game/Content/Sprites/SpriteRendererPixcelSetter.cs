using System.Numerics;

namespace Lanelight.Content;

/// <summary>Scales a sprite renderer's object so that its sprite shows in a given size.</summary>
public sealed class SpriteRendererPixcelSetter : Component
{
    public SpriteRenderer? spriteRenderer { get; init; }

    public Vector2 PixcelSize
    {
        get;
        set
        {
            field = value;
            updateScale();
        }
    }

    public float Width { get => PixcelSize.X; set => PixcelSize = PixcelSize with { X = value }; }

    public float Height { get => PixcelSize.Y; set => PixcelSize = PixcelSize with { Y = value }; }

    /// <summary>Does nothing without a renderer or a sprite.</summary>
    internal static void Scale(SpriteRenderer? renderer, Vector2 size)
    {
        if (renderer.Exists() && renderer.Bounds is { Width: > 0, Height: > 0 } bounds)
            renderer.Object.Scale = size / new Vector2(bounds.Width, bounds.Height);
    }

    protected override void OnWake() => updateScale();

    void updateScale() => Scale(spriteRenderer, PixcelSize);
}
