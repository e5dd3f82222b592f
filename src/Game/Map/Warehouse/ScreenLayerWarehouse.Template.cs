/*
 * Builds the warehouse screen out of the fields that its callbacks and per-frame updates then work
 * on. Template makes one screen component, hangs its fields under a left half with the area and
 * spawn points and a right half with the things, and attaches the component to the root. SpawnList
 * assembles the scrolling list, in which the selection line is the parent of the cells, so that
 * moving the line shifts them too.
 */
using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Map;

partial class ScreenLayerWarehouse : IMenuScreen
{
    const float SpawnStep = SpawnPointCell.Height + 8, SpawnListHeight = 470, ItemListHeight = 510;

    /// <summary>
    /// Slide overwrites the X of these two, so the resting place of each half is set on the group
    /// inside it.
    /// </summary>
    readonly SceneObject leftContainer = Group("Left"), rightContainer = Group("Right");
    readonly UITextureLoader areaIconLoader = LoadedPicture("AreaIcon", 116, 116);
    readonly Label areaTitleLabel = Label("AreaName", Type.Heading).ToTheRight().Within(230);
    readonly Label activeCellLabel = Label("SpawnName", Type.Heading).ToTheRight().Within(700);

    readonly Grid spawnPointGrid = Group("Grid").Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = SpawnStep });

    /// <summary>
    /// (510 - 236) / 2 = 137 puts the first cell's upper edge at 137 + 118 = 255, the top of the
    /// list.
    /// </summary>
    readonly Grid warehouceGrid = Group("Grid").At(0, (ItemListHeight - WarehouseAreaItemCell.Height) / 2)
        .Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = WarehouseAreaItemCell.Height + 12 });

    readonly SceneObject notHaveObj = EmptyNote("Nothing", "sign_warehouse", "warehouse_empty", 640);

    readonly SceneObject selectionLine = Group("Line");
    readonly Sprite linePointer = Picture("Pointer", "thin_right", 28, 28).Tinted(Palette.Pink);
    readonly Panel spawnListClip = new() { Clips = true, ClipSize = new(400, SpawnListHeight) };

    readonly VaskScrollView scrollView;

    /// <summary>
    /// A field initializer can't read another instance field, here spawnPointGrid, hence the
    /// constructor.
    /// </summary>
    ScreenLayerWarehouse() => scrollView = new() { CellGrid = spawnPointGrid, SnapType = VaskScrollView.ListSnapType.Near };

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.Warehouse, Template, "home_button_warehouse");

    static SceneObject Template()
    {
        var screen = new ScreenLayerWarehouse();
        screen.leftContainer.AddChild(Group("Places",
            Plate("Plate", 420, 630).Grows(),
            screen.areaIconLoader.At(-126, 242).KeepsTop(),
            screen.areaTitleLabel.At(-54, 240).KeepsTop(),
            Fill("Rule", Palette.Line, 372, 2).At(0, 178).KeepsTop(),
            screen.SpawnList().At(0, -60)).At(-433, -36));
        // The grid has to lie below a scroll view, as createAreaItemList looks for one above it
        // without a null check.
        screen.rightContainer.AddChild(Group("Things",
            Plate("Plate", 850, 630).Grows(),
            Picture("Pin", "icon_areataeget_pink").At(-378, 264).KeepsTop(),
            screen.activeCellLabel.At(-352, 264).KeepsTop(),
            ScrollArea("List", WarehouseAreaItemCell.Width, ItemListHeight, screen.warehouceGrid).Grows().Object.Parent!.At(-6, -34),
            screen.notHaveObj).At(218, -36));
        return Group("Warehouse", Group("Contents", screen.leftContainer, screen.rightContainer)).Add(screen);
    }

    SceneObject SpawnList()
    {
        const float FirstRow = (SpawnListHeight - SpawnStep) / 2;
        var reach = new BoxCollider { Size = spawnListClip.ClipSize };
        var touch = Group("Touch").Add(reach);
        GestureTriggerUtility.RegisterScrollViewGestureTriggerCallback(scrollView, touch.Put(new GestureTrigger()));
        selectionLine.AddChild(spawnPointGrid.Object);
        // The clip grows first and the collider takes its new size, so touches reach as far as the
        // rows are seen.
        var view = Group("View", Group("Rows", selectionLine).At(0, FirstRow).KeepsTop()).Add(spawnListClip)
            .Add(new FollowsHeight(more => reach.Size = spawnListClip.ClipSize += new Vector2(0, more)));
        // The pointer is outside the clipped view, so it needs the same FirstRow to keep level
        // with the line.
        var pointer = Group("PointerRows", linePointer).At(194, FirstRow).KeepsTop();
        var edge = Picture("Edge", "edge", 400, 24).At(0, 12 - SpawnListHeight / 2).KeepsBottom().Object.Add(new Panel());
        return Group("SpawnPoints", touch, view, edge, pointer).Add(scrollView);
    }
}
