using System.Numerics;

namespace Lanelight.Frame;

partial class Templates
{
    /// <summary>
    /// A window onto something higher than itself, with a bar at its right edge. What it holds hangs from the view's
    /// upper edge, at half its height; it scrolls below fingers on the view and on all that has been added at once.
    /// </summary>
    public static ScrollView ScrollArea(string name, float width, float height, params SceneObject[] contents)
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

    /// <summary>The same for a list that has only the cells that show.</summary>
    public static DynamicScrollView DynamicList(string name, float width, float height, float topSpacing = 0, float cellSpacing = 0)
    {
        var grid = New("Grid").Put(new Image { Pivot = new Vector2(0.5f, 1), Width = width, Height = 0 }).At(0, height / 2);
        var view = ScrollArea(name, width, height, grid);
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
