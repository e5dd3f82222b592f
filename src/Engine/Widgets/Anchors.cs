using System.Numerics;

namespace Lanelight.Engine;

/// <summary>
/// Where an edge of a widget goes: to a share of another widget's width or height, or of the view's without a target,
/// and so many units on from there. 0 is left and bottom, 1 right and top.
/// </summary>
public readonly record struct Edge(float Share, float Offset = 0, Widget? Target = null);

/// <summary>
/// Holds a widget's edges. Two opposite edges stretch it, a single one takes it along. They are followed when the
/// widget appears, when the window changes its shape, and on demand.
/// </summary>
public sealed class Anchors : Component
{
    (float, float) followed;

    public Edge? Left { get; set; }

    public Edge? Right { get; set; }

    public Edge? Bottom { get; set; }

    public Edge? Top { get; set; }

    public void Refresh()
    {
        followed = (Display.Width, Display.Height);
        if (Get<Widget>() is not { } widget || Camera.Of(Object.Layer) is not { } camera)
            return;
        var scale = Object.Scale;
        var (left, right) = (At(Left, camera, isAcross: true), At(Right, camera, isAcross: true));
        var (bottom, top) = (At(Bottom, camera, isAcross: false), At(Top, camera, isAcross: false));
        if (right - left is { } width)
            widget.Width = width / scale.X;
        if (top - bottom is { } height)
            widget.Height = height / scale.Y;

        var pivot = widget.Pivot;
        var (reachX, reachY) = (widget.Width * scale.X, widget.Height * scale.Y);
        Object.X = left + pivot.X * reachX ?? right - (1 - pivot.X) * reachX ?? Object.X;
        Object.Y = bottom + pivot.Y * reachY ?? top - (1 - pivot.Y) * reachY ?? Object.Y;
        Object.Jump();
    }

    protected internal override void OnStart() => Refresh();

    /// <summary>By now, what it hangs on has taken its new size.</summary>
    protected internal override void OnLateUpdate()
    {
        if (followed != (Display.Width, Display.Height))
            Refresh();
    }

    /// <summary>The edge's place in the units of the object's parent.</summary>
    float? At(Edge? edge, Camera camera, bool isAcross)
    {
        if (edge is not { } wanted)
            return null;
        var (low, high) = wanted.Target.Exists()
            ? (wanted.Target.WorldCorners.BottomLeft, wanted.Target.WorldCorners.TopRight)
            : (camera.ToWorld(default), camera.ToWorld(new Vector2(Display.Width, Display.Height)));
        if (Object.Parent is { } parent)
            (low, high) = (parent.ToLocal(low), parent.ToLocal(high));
        var place = Between.At(low, high, wanted.Share);
        return (isAcross ? place.X : place.Y) + wanted.Offset;
    }
}
