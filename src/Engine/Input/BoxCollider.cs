using System.Numerics;

namespace Lanelight.Engine;

/// <summary>Makes its object touchable within a box. It is only for touching: nothing collides.</summary>
public sealed class BoxCollider : Component
{
    internal static readonly List<BoxCollider> Live = [];

    /// <summary>The middle of the collider's box, in the object's units; it counts only with a <see cref="Size"/>.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>The size of the collider's box. Without one the box is that of the widget on the same object.</summary>
    public Vector2? Size { get; set; }

    public Box Box => Size is { } size ? Box.Around(Offset, size) : Get<Widget>()?.Bounds ?? default;

    protected internal override void OnEnable() => Live.Add(this);

    protected internal override void OnDisable() => Live.Remove(this);

    internal bool Contains(Vector2 world) =>
        Matrix3x2.Invert(Object.WorldMatrix, out var toLocal) && Box.Contains(Vector2.Transform(world, toLocal));
}
