using System.Numerics;

namespace Lanelight.Frame;

partial class Templates
{
    const float EdgeHeight = 24;

    /// <summary>
    /// A window onto something higher than itself, with a bar at its right edge. What it holds hangs from the view's
    /// upper edge, at half its height; it scrolls below fingers on the view and on all that has been added at once.
    /// Where it is cut off, it fades into the white plate below.
    /// </summary>
    public static ScrollView ScrollArea(string name, float width, float height, params SceneObject[] contents)
    {
        var view = BareScrollArea(name, width, height, contents);
        var (upper, lower) = (Picture("Upper", "edge", width, EdgeHeight), Picture("Lower", "edge", width, EdgeHeight));
        upper.Object.At(0, (height - EdgeHeight) / 2).Sized(-1);
        lower.At(0, (EdgeHeight - height) / 2);
        view.Object.Parent!.AddChild(Group("Edges", upper, lower).Add(new Panel()).Add(new SoftEdges(view.Bar!, upper, lower)));
        return view;
    }

    static ScrollView BareScrollArea(string name, float width, float height, params SceneObject[] contents)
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

    /// <summary>The same for a list that has only the cells that show. It may lie on any ground, so its edges are hard.</summary>
    public static DynamicScrollView DynamicList(string name, float width, float height, float topSpacing = 0, float cellSpacing = 0)
    {
        var grid = New("Grid").Put(new Image { Pivot = new Vector2(0.5f, 1), Width = width, Height = 0 }).At(0, height / 2);
        var view = BareScrollArea(name, width, height, grid);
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
