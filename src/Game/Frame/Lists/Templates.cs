using System.Numerics;

namespace Lanelight.Frame;

partial class Templates
{
    const float EdgeHeight = 24;

    /// <summary>
    /// A window onto something higher than itself, with a bar at its right edge. What it holds hangs from the view's
    /// upper edge, at half its height; it scrolls below fingers on the view and on all that has been added at once.
    /// </summary>
    public static ScrollView ScrollArea(string name, float width, float height, params SceneObject[] contents) =>
        HardScrollArea(name, width, height, contents).Fades();

    /// <summary>Where its contents are cut off, they fade into the white plate below. Call it before <see cref="Grows(ScrollView)"/>.</summary>
    public static ScrollView Fades(this ScrollView view)
    {
        var (size, y) = (view.Panel.ClipSize, (view.Panel.ClipSize.Y - EdgeHeight) / 2);
        var (upper, lower) = (Picture("Upper", "edge", size.X, EdgeHeight).At(0, y), Picture("Lower", "edge", size.X, EdgeHeight).At(0, -y));
        upper.Object.Sized(-1);
        view.Object.Parent!.AddChild(Group("Edges", upper, lower).Add(new Panel()).Add(new SoftEdges(view.Bar!, upper, lower)));
        return view;
    }

    public static DynamicScrollView Fades(this DynamicScrollView list)
    {
        list.Container.ScrollView.Fades();
        return list;
    }

    static ScrollView HardScrollArea(string name, float width, float height, params SceneObject[] contents)
    {
        var rail = Picture("Bar", "scroll_rail", 10, height - 12).At(width / 2 + 14, 0);
        var thumb = Picture("Thumb", "scroll_thumb_normal", 10, 60);
        rail.Object.AddChild(thumb).Add(new BoxCollider { Size = new Vector2(28, rail.Height) });
        var bar = rail.Object.Put(new ScrollBar { Track = rail, Thumb = thumb });
        // It fades in once there is something to scroll.
        bar.Alpha = 0;
        rail.Object.Add(new ThumbLook { Bar = bar, Thumb = thumb });

        var panel = Group("View", contents).Put(new Panel { Clips = true, ClipSize = new Vector2(width, height) });
        var view = panel.Object.Put(new ScrollView { Bar = bar });
        bar.View = view;
        var touch = Group("Touch").Add(new BoxCollider { Size = new Vector2(width, height) }).Add(new DragToScroll { View = view });
        foreach (var collider in panel.Object.GetAllBelow<BoxCollider>(withInactive: true))
            collider.Object.Add(new DragToScroll { View = view });
        Group(name, touch, panel, rail);
        return view;
    }

    /// <summary>The same for a list that has only the cells that show. It may lie on any ground, so it fades only when told to.</summary>
    public static DynamicScrollView DynamicList(string name, float width, float height, float topSpacing = 0, float cellSpacing = 0)
    {
        var grid = New("Grid").Put(new Image { Pivot = new Vector2(0.5f, 1), Width = width, Height = 0 }).At(0, height / 2);
        var view = HardScrollArea(name, width, height, grid);
        return view.Object.Put(new DynamicScrollView
        {
            Container = new()
            {
                Grid = grid,
                ScrollView = view,
                TopSpacing = topSpacing,
                CellVerticalSpacing = cellSpacing / 2,
                CellHorizontalSpacing = cellSpacing / 2,
            },
        });
    }

    /// <summary>Shows each edge only while something lies beyond it.</summary>
    sealed class SoftEdges(ScrollBar bar, Sprite upper, Sprite lower) : Component
    {
        const float FadeStep = 0.1f, End = 0.001f;

        protected override void OnWake() => upper.Alpha = lower.Alpha = 0;

        protected override void OnUpdate()
        {
            var scrolls = bar.Alpha > 0;
            Fade(upper, scrolls && bar.Value > End);
            Fade(lower, scrolls && bar.Value < 1 - End);
        }

        static void Fade(Sprite edge, bool isShown)
        {
            if (edge.Alpha != (isShown ? 1 : 0))
                edge.Alpha = Math.Clamp(edge.Alpha + (isShown ? FadeStep : -FadeStep), 0, 1);
        }
    }

    /// <summary>A thumb that is held is pink, and wider than its rail.</summary>
    sealed class ThumbLook : Component
    {
        bool wasHeld;

        public required ScrollBar Bar { get; init; }

        public required Sprite Thumb { get; init; }

        protected override void OnUpdate()
        {
            if (wasHeld == Bar.IsHeld)
                return;
            wasHeld = Bar.IsHeld;
            (Thumb.Image, Thumb.Width) = wasHeld ? (Art.Image("scroll_thumb_pressed"), 14) : (Art.Image("scroll_thumb_normal"), 10);
        }
    }
}
