using System.Numerics;

namespace Lanelight.Frame;

partial class Templates
{
    public const float Gap = 16;

    /// <summary>Lays parts out below each other, the whole around the group's place.</summary>
    public static SceneObject Column(params SceneObject[] parts) => Column(Gap, parts);

    public static SceneObject Column(float gap, params SceneObject[] parts)
    {
        var height = gap * (parts.Length - 1);
        foreach (var part in parts)
            height += BoundsOf(part).Height;

        var top = height / 2;
        foreach (var part in parts)
        {
            var bounds = BoundsOf(part);
            part.Y += top - bounds.Top;
            top -= bounds.Height + gap;
        }
        return Group("Column", parts);
    }

    /// <summary>Lays parts out beside each other, the whole around the group's place.</summary>
    public static SceneObject Row(params SceneObject[] parts) => Row(Gap, parts);

    public static SceneObject Row(float gap, params SceneObject[] parts)
    {
        var width = gap * (parts.Length - 1);
        foreach (var part in parts)
            width += BoundsOf(part).Width;

        var left = -width / 2;
        foreach (var part in parts)
        {
            var bounds = BoundsOf(part);
            part.X += left - bounds.Left;
            left += bounds.Width + gap;
        }
        return Group("Row", parts);
    }

    /// <summary>The box that the widgets of a part fill, in the units of its parent. Shadows don't count.</summary>
    public static Box BoundsOf(SceneObject part) =>
        BoundsWithin(part, Matrix3x2.Identity) ?? new Box(part.X, part.Y, 0, 0);

    static Box? BoundsWithin(SceneObject part, in Matrix3x2 outer)
    {
        var matrix = part.Place.Matrix * outer;
        // A widget speaks for all that it carries.
        if (part.Get<Widget>() is { } widget)
            return widget.Bounds.Transformed(matrix);

        Box? all = null;
        foreach (var child in part.Children)
            if (BoundsWithin(child, matrix) is { } bounds)
                all = all?.Joined(bounds) ?? bounds;
        return all;
    }
}
