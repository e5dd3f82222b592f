using Lanelight.Content;

namespace Lanelight.Map;

partial class ScreenLayerWarehouse : IMenuScreen
{
    const float SpawnStep = SpawnPointCell.Height + 8, SpawnListHeight = 470, ItemListHeight = 510;

    readonly SceneObject leftContainer = Group("Left"), rightContainer = Group("Right");
    readonly UITextureLoader areaIconLoader = LoadedPicture("AreaIcon", 116, 116);
    readonly Label areaTitleLabel = Label("AreaName", Type.Heading).ToTheRight().Within(230);
    readonly Label activeCellLabel = Label("SpawnName", Type.Heading).ToTheRight().Within(700);

    readonly Grid spawnPointGrid = Group("Grid").Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = SpawnStep });

    readonly Grid warehouceGrid = Group("Grid").At(0, (ItemListHeight - WarehouseAreaItemCell.Height) / 2)
        .Put(new Grid { Arrangement = GridArrangement.Vertical, CellHeight = WarehouseAreaItemCell.Height + 12 });

    readonly SceneObject notHaveObj = Group("Nothing",
        Picture("Sign", "sign_warehouse", 96, 96).At(0, 70),
        Label("Text", Type.Body.In(Palette.Ink2), Word("warehouse_empty")).Within(640, 2).At(0, -30));

    readonly VaskScrollView scrollView;

    ScreenLayerWarehouse() => scrollView = new() { CellGrid = spawnPointGrid, SnapType = VaskScrollView.ListSnapType.Near };

    public static ScreenLayerData Record { get; } = ScreenLayerData.Page(MenuScreenType.Warehouse, Template, "home_button_warehouse");

    static SceneObject Template()
    {
        var screen = new ScreenLayerWarehouse();
        screen.leftContainer.AddChild(Group("Places",
            Plate("Plate", 420, 624),
            screen.areaIconLoader.At(-126, 242),
            screen.areaTitleLabel.At(-54, 240),
            Fill("Rule", Palette.Line, 372, 2).At(0, 178),
            screen.SpawnList().At(0, -60)).At(-433, -40));
        screen.rightContainer.AddChild(Group("Things",
            Plate("Plate", 850, 624),
            Picture("Pin", "icon_areataeget_pink").At(-378, 264),
            screen.activeCellLabel.At(-352, 264),
            ScrollArea("List", WarehouseAreaItemCell.Width, ItemListHeight, screen.warehouceGrid).Object.Parent!.At(-6, -34),
            screen.notHaveObj).At(218, -40));
        return Group("Warehouse", Group("Contents", screen.leftContainer, screen.rightContainer)).Add(screen);
    }

    /// <summary>The selection line is the list's second row, so that the cell before it can be tapped.</summary>
    SceneObject SpawnList()
    {
        const float Line = SpawnListHeight / 2 - SpawnStep * 1.5f;
        var touch = Group("Touch").Add(new BoxCollider { Size = new(400, SpawnListHeight) });
        GestureTriggerUtility.RegisterScrollViewGestureTriggerCallback(scrollView, touch.Put(new GestureTrigger()));
        var view = Group("View", Group("Line", spawnPointGrid).At(0, Line))
            .Add(new Panel { Clips = true, ClipSize = new(400, SpawnListHeight) });
        return Group("SpawnPoints", touch, view, Picture("Pointer", "thin_right", 28, 28).Tinted(Palette.Pink).At(194, Line))
            .Add(scrollView);
    }
}
