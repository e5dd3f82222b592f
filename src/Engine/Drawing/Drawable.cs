using System.Numerics;

namespace Lanelight.Engine;

/// <summary>
/// Anything that can be seen. What is in front is decided in this order: sorting layer, order, queue, the panel's
/// depth, the widget's depth, smaller z, later in the tree.
/// </summary>
public abstract class Drawable : Component
{
    SortingLayer sortingLayer;
    int order;
    int queue = DefaultQueue;
    Widget? follows;
    int followOffset;

    public const int DefaultQueue = 3000;

    public SortingLayer SortingLayer { get => sortingLayer; set => Set(ref sortingLayer, value); }

    public int Order { get => order; set => Set(ref order, value); }

    public int Queue { get => queue; set => Set(ref queue, value); }

    /// <summary>
    /// Draws this right after a widget, wherever that stands; a higher offset draws it later. Without a widget its own order counts.
    /// </summary>
    public void DrawAfter(Widget? widget, int offset = 1)
    {
        Set(ref follows, widget);
        Set(ref followOffset, offset);
    }

    /// <summary>The colour that what is drawn is multiplied by.</summary>
    public virtual Color Color { get; set; } = Color.White;

    public float Alpha { get => Color.A; set => Color = Color.WithAlpha(value); }

    /// <summary>The bounding box, in the object's own units.</summary>
    public abstract Box Bounds { get; }

    /// <summary>Draws this with the canvas's transform set to the object's place. The alpha is that of the panels above.</summary>
    protected internal abstract void Draw(Canvas canvas, float alpha);

    internal Widget? Follows => follows.Exists() ? follows : null;

    internal int FollowOffset => followOffset;

    protected static void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Scene.OrderChanged();
    }
}

/// <summary>Named bands above the order of single drawables; declared once, from back to front.</summary>
public readonly record struct SortingLayer
{
    static readonly List<string> Names = ["Default"];

    readonly sbyte index;

    SortingLayer(int index) => this.index = (sbyte)index;

    public int Id => index;

    public string Name => Names[index];

    /// <summary>A name that wasn't declared comes in front of all others.</summary>
    public static SortingLayer Named(string name)
    {
        var index = Names.IndexOf(name);
        if (index < 0)
        {
            index = Names.Count;
            Names.Add(name);
        }
        return new SortingLayer(index);
    }

    public override string ToString() => Name;
}

/// <summary>A rectangle with y upwards.</summary>
public readonly record struct Box(float Left, float Bottom, float Width, float Height)
{
    public float Right => Left + Width;

    public float Top => Bottom + Height;

    public Vector2 Center => new(Left + Width / 2, Bottom + Height / 2);

    public static Box Around(Vector2 center, Vector2 size) =>
        new(center.X - size.X / 2, center.Y - size.Y / 2, size.X, size.Y);

    public bool Contains(Vector2 point) =>
        point.X >= Left && point.X <= Right && point.Y >= Bottom && point.Y <= Top;

    public Box Joined(Box other)
    {
        var (left, bottom) = (MathF.Min(Left, other.Left), MathF.Min(Bottom, other.Bottom));
        return new Box(left, bottom, MathF.Max(Right, other.Right) - left, MathF.Max(Top, other.Top) - bottom);
    }

    /// <summary>The box that holds this one after a transform.</summary>
    public Box Transformed(in Matrix3x2 matrix)
    {
        var a = Vector2.Transform(new Vector2(Left, Bottom), matrix);
        var b = Vector2.Transform(new Vector2(Right, Bottom), matrix);
        var c = Vector2.Transform(new Vector2(Left, Top), matrix);
        var d = Vector2.Transform(new Vector2(Right, Top), matrix);
        var low = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var high = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new Box(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }
}
