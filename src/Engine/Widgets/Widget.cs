using System.Numerics;

namespace Lanelight.Engine;

/// <summary>A rectangle of the interface: size in its object's units, a pivot, and a depth within its panel.</summary>
public abstract class Widget : Drawable
{
    int depth;

    public virtual float Width { get; set; } = 100;

    public virtual float Height { get; set; } = 100;

    public Vector2 Size { get => new(Width, Height); set => (Width, Height) = (value.X, value.Y); }

    /// <summary>The point of the rectangle that lies at the object's place: 0, 0 is its bottom left, 0.5, 0.5 its middle.</summary>
    public Vector2 Pivot { get; set; } = new(0.5f, 0.5f);

    public int Depth { get => depth; set => Set(ref depth, value); }

    public override Box Bounds => new(-Pivot.X * Width, -Pivot.Y * Height, Width, Height);

    /// <summary>World places of the corners: bottom left, top left, top right, bottom right.</summary>
    public (Vector3 BottomLeft, Vector3 TopLeft, Vector3 TopRight, Vector3 BottomRight) WorldCorners
    {
        get
        {
            var box = Bounds;
            return (Object.ToWorld(new(box.Left, box.Bottom, 0)), Object.ToWorld(new(box.Left, box.Top, 0)),
                Object.ToWorld(new(box.Right, box.Top, 0)), Object.ToWorld(new(box.Right, box.Bottom, 0)));
        }
    }
}

/// <summary>
/// Holds the widgets below it together: their alpha, their place before or behind other panels and, where asked, the
/// rectangle beyond which nothing of them shows.
/// </summary>
public sealed class Panel : Component
{
    int depth;
    int queue;
    Vector2 offsetBefore;

    public float Alpha { get; set; } = 1;

    public int Depth
    {
        get => depth;
        set
        {
            depth = value;
            Scene.OrderChanged();
        }
    }

    /// <summary>A fixed render queue for all widgets below the panel; 0 leaves each its own.</summary>
    public int StartingQueue
    {
        get => queue;
        set
        {
            queue = value;
            Scene.OrderChanged();
        }
    }

    /// <summary>The picture that masks all below the panel, stretched over the clip rectangle.</summary>
    public SpriteImage? Mask { get; set; }

    public bool Clips { get; set; }

    public Vector2 ClipCenter { get; set; }

    public Vector2 ClipSize { get; set; }

    /// <summary>Moves the clip rectangle against the content; a scrolling list moves itself and this in opposite directions.</summary>
    public Vector2 ClipOffset { get; set; }

    /// <summary>The clip rectangle with its offset, in the panel's own units.</summary>
    public Box FinalClip => Box.Around(ClipCenter + ClipOffset, ClipSize);

    /// <summary>Like the places of objects, the offset is drawn between the last two steps, or a list's edges would shiver.</summary>
    internal Box ClipAt(float share) => Box.Around(ClipCenter + Between.At(offsetBefore, ClipOffset, share), ClipSize);

    internal void RememberClip() => offsetBefore = ClipOffset;

    /// <summary>What can show at all of the clip rectangle: the part of it where the mask has pixels.</summary>
    internal Box Shown(in Box clip)
    {
        if (Mask == null)
            return clip;
        var (x, y) = (clip.Width / Mask.Width, clip.Height / Mask.Height);
        return new Box(clip.Left + Mask.Content.Left * x, clip.Bottom + Mask.Content.Bottom * y,
            Mask.Content.Width * x, Mask.Content.Height * y);
    }

    protected internal override void OnEnable() => Object.Jump();

    /// <summary>The panel that an object belongs to: on it, or the nearest above.</summary>
    public static Panel? Of(SceneObject item) => item.GetAbove<Panel>();
}

partial class SceneObject
{
    /// <summary>The box around all active widgets below it, in its own units; none when there are none.</summary>
    public Box? BoundsBelow()
    {
        Box? box = null;
        foreach (var child in children)
            Include(child, Matrix3x2.Identity, ref box);
        return box;
    }

    static void Include(SceneObject item, Matrix3x2 place, ref Box? box)
    {
        if (!item.Active)
            return;
        place = item.Place.Matrix * place;
        if (item.Get<Widget>() is { } widget)
        {
            var own = widget.Bounds.Transformed(place);
            box = box?.Joined(own) ?? own;
        }
        foreach (var child in item.children)
            Include(child, place, ref box);
    }
}
