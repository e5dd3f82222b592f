/*
 * Assembles the gallery: a camera, the pages, a title plate and two arrow buttons under one UI
 * root, returned together with the lasting managers. The pages are built up front and stay in the
 * tree; GalleryPages switches them by their Active flag. Components that restart on enabling or
 * stop on disabling rely on that switch.
 */
using Lanelight.Client;

namespace Lanelight.DevTools;

/// <summary>Every widget and effect of the engine on a few pages, in the look of the game.</summary>
static class GalleryScene
{
    public static IEnumerable<SceneObject> Build()
    {
        var name = Label("Name", Type.Page.Sized(28)).ToTheRight().At(40, 0);
        // The same page objects serve as this list and as children of the root below, so a page
        // added here also appears in the tree.
        var pages = new GalleryPages
        {
            Pages =
            [
                KitPage.Template(),
                ControlsPage.Template(),
                ThumbnailPage.Template(),
                CardListPage.Template(),
                MotionPage.Template(),
                CoopPage.Template(),
                DrawingPage.Template(),
                SoundPage.Template(),
                HalfFigurePage.Template(),
                SmallFigurePage.Template(),
                TownPage.Template(),
            ],
            Title = name,
        };
        var plate = Picture("Title", "plate_page", 300, 58);
        // With the pivot at its left edge the plate grows rightwards from the corner, and the name
        // starts 40 inside it.
        plate.Pivot = new(0, 0.5f);
        plate.Object.AddChild(name);
        var buttons = Group("Pages",
            RoundButton("Previous", "thin_left").Calls(() => pages.Turn(-1)).At(-170, -47),
            RoundButton("Next", "thin_right").Calls(() => pages.Turn(1)).At(-70, -47));

        // The dialog group takes its name from the enum member, so renaming that member renames
        // the group.
        var root = Group("UI Root", new SceneObject("Camera", new Camera { Background = Palette.Mist }))
            .AddChildren([.. pages.Pages])
            .AddChildren(InCorner(CameraAnchor.SideHorizonal.Left, plate.At(0, -47)), InCorner(CameraAnchor.SideHorizonal.Right, buttons))
            .AddChild(Group(nameof(DisplayLayerType.Layer_Dialog)).Add(new Panel()));
        return [Boot.LastingManagers.Build(), root.Add(new UIRoot()).Add(new Panel()).Add(pages).SetLayerBelow(RenderLayer.UI)];
    }

    static SceneObject InCorner(CameraAnchor.SideHorizonal side, SceneObject part) => Group($"Upper{side}", part)
        .Add(new CameraAnchor { Horizonal = side, Vertical = CameraAnchor.SideVertical.Top });
}

/// <summary>Shows one page at a time.</summary>
sealed class GalleryPages : Component
{
    int shown;

    public required IReadOnlyList<SceneObject> Pages { get; init; }

    public required Label Title { get; init; }

    public void Turn(int by)
    {
        // Adding the count keeps the sum from going negative: with 11 pages, -1 from page 0 gives
        // 10 % 11 = 10, the last page.
        shown = (shown + by + Pages.Count) % Pages.Count;
        Show();
    }

    protected override void OnWake()
    {
        // Chosen before Show picks a page, as pages read master data when they start.
        MasterDataManager.Instance.UseBuiltTables();
        Show();
    }

    void Show()
    {
        for (var i = 0; i < Pages.Count; i++)
            Pages[i].Active = i == shown;
        // The object's name doubles as the visible title.
        Title.Text = Pages[shown].Name;
    }
}
