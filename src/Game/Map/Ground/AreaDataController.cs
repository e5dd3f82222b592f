/*
 * Finds an area's objects by scanning the direct children of four groups whenever they are needed,
 * so objects added later are found without being registered. FinalizeMapObjects comes first: it
 * keeps the gesture trigger, gives tappable objects one shared click handler and sets the first
 * time zone. A tap then runs through that handler to one of the callbacks that the owner has set.
 * Time zones go to the background and the static objects alike, while icons and area items are
 * searched, faded, switched or paused group by group.
 */
using System.Numerics;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>The root of one area's objects: it finds them, passes their taps on, and takes them through the times of the day.</summary>
public sealed class AreaDataController : Component
{
    const float IconFadeSeconds = 0.2f;

    /// <summary>
    /// Null until FinalizeMapObjects; WireTaps relies on it for places and shops.
    /// </summary>
    GestureTrigger? cameraTouchTrigger;
    /// <summary>
    /// Built on the first request for the grid, then only switched on and off.
    /// </summary>
    SceneObject? developerGrid;

    public required MapGridData mapGridData { get; init; }

    /// <summary>The edges that the camera's view never passes, and where it starts; with y downwards.</summary>
    public Vector2 scrollMin { get; init; }
    public required Vector2 scrollMax { get; init; }
    public required Vector2 defaultPosition { get; init; }

    public required AreaBgController bgController { get; init; }
    public required SceneObject StaticObjectParent { get; init; }
    public required SceneObject DynamicObjectParent { get; init; }
    public required SceneObject areaItemObjectParent { get; init; }
    public required SceneObject iconAreaObjectsParent { get; init; }

    /// <summary>
    /// These callbacks are read at the moment of the tap, so they may be set after wiring; a tap
    /// whose callback is null does nothing.
    /// </summary>
    public Action<IMapObjectPlace>? OnChangeArea { private get; set; }
    public Action<MapObjectCharacter>? OnClickCharacter { private get; set; }
    public Action<IMapObjectShop>? OnEnterShop { private get; set; }
    public Action<IMapObject>? OnClickItemCrafter { private get; set; }
    public Action<IMapObject>? OnClickMapObject { private get; set; }

    public IEnumerable<MapObjectIconShop> Shops => ChildrenWith<MapObjectIconShop>(iconAreaObjectsParent);

    public bool ShowsGrid => developerGrid is { Active: true };

    IEnumerable<MapObjectAreaItem> SpawnObjects => ChildrenWith<MapObjectAreaItem>(areaItemObjectParent);

    IEnumerable<MapObjectIconBase> Icons => ChildrenWith<MapObjectIconBase>(iconAreaObjectsParent).Where(icon => icon.Enabled);

    /// <summary>
    /// The background isn't a child of the static group, so it is put in front by hand.
    /// </summary>
    IEnumerable<IDailyTimeZoneChanger> DailyTimeZoneChangers =>
        ChildrenWith<IDailyTimeZoneChanger>(StaticObjectParent).Prepend(bgController);

    /// <summary>Once, when items and characters are there. Drags and pinches on an object go to the trigger's receivers.</summary>
    public void FinalizeMapObjects(DailyTimeZone dailyTimeZone, GestureTrigger origTrigger)
    {
        // Must precede the wiring, which hands this trigger to places and shops.
        cameraTouchTrigger = origTrigger;
        foreach (var group in (SceneObject[])[StaticObjectParent, DynamicObjectParent, iconAreaObjectsParent, areaItemObjectParent])
            WireTaps(group);
        foreach (var changer in DailyTimeZoneChangers)
            changer.SetupTimeZone(dailyTimeZone);
    }

    /// <summary>For characters who have come since.</summary>
    public void ReattachDynamicObjectEvent() => WireTaps(DynamicObjectParent);

    /// <summary>
    /// The background ignores a zone it has no container for and keeps reporting its former zone,
    /// so changers can differ in their current zone.
    /// </summary>
    public void ChangeDailyTimeZone(DailyTimeZone dailyTimeZone)
    {
        foreach (var changer in DailyTimeZoneChangers)
            changer.ChangeTimeZone(dailyTimeZone);
    }

    public MapObjectAreaItem? GetAreaItemSpawnObject(string? spawnPoint) =>
        SpawnObjects.FirstOrDefault(spawn => spawn.Object.Name == spawnPoint);

    /// <summary>
    /// Takes the first match in child order. A spawn point without a master never matches, as null
    /// equals no id.
    /// </summary>
    public MapObjectAreaItem? FindAreaItemFromCategory(uint categoryId) =>
        SpawnObjects.FirstOrDefault(spawn => spawn.IsPut && spawn.Master?.categoryId == categoryId);

    public MapObjectAreaItem? FindAreaItem(uint areaItemId) =>
        SpawnObjects.FirstOrDefault(spawn => spawn.IsPut && spawn.Master?.areaItemId == areaItemId);

    public void PauseAreaItemAnimation()
    {
        foreach (var spawn in SpawnObjects)
            spawn.PauseAnimation();
    }

    public void ResumeAreaItemAnimation(float timeScale)
    {
        foreach (var spawn in SpawnObjects)
            spawn.ResumeAnimation(timeScale);
    }

    public void ShowIconObjects()
    {
        foreach (var icon in Icons)
            icon.AlphaIn(IconFadeSeconds);
    }

    public void HideIconObjects()
    {
        foreach (var icon in Icons)
            icon.AlphaOut(IconFadeSeconds);
    }

    /// <param name="type">Only icons of exactly this class; none for all.</param>
    public void ActiveIconObjects(System.Type? type = null) => SwitchIcons(type, isActive: true);

    public void DeactiveIconObjects(System.Type? type = null) => SwitchIcons(type, isActive: false);

    /// <summary>Frees the area's pictures at once. It can't be shown again before they are loaded anew.</summary>
    public void Unload() => Get<ResourceContainer>()?.Unload();

    /// <summary>Lays a half-transparent tile on each cell.</summary>
    public void CreateGridObjectForDebug() =>
        (developerGrid ??= WidgetUtil.InstantiateTemplate(GridTemplate, StaticObjectParent.Parent, "Grid")).Active = true;

    /// <summary>
    /// Hides the grid but keeps its tiles for the next time; without a grid it does nothing.
    /// </summary>
    public void DestroyGridObjectForDebug() => developerGrid?.Active = false;

    /// <summary>
    /// Looks at direct children only, and skips those without such a component.
    /// </summary>
    static IEnumerable<T> ChildrenWith<T>(SceneObject group) where T : class => group.Children.Select(child => child.Get<T>()).OfType<T>();

    void WireTaps(SceneObject group)
    {
        foreach (var item in ChildrenWith<IMapObject>(group).Where(item => item.RoleType != MapObjectRoleType.None))
        {
            if (item.RoleType is MapObjectRoleType.Place or MapObjectRoleType.Shop)
                item.AddTapTrigger(cameraTouchTrigger!);
            // Assigned, not added, so wiring a group again replaces the handler and a tap still
            // reports once.
            item.OnClick = onClick;
        }
    }

    void onClick(IMapObject item)
    {
        // The type decides before the role does: the role only parts item crafters from whatever
        // is no place, shop or character.
        if (item is IMapObjectPlace place)
            OnChangeArea?.Invoke(place);
        else if (item is IMapObjectShop shop)
            OnEnterShop?.Invoke(shop);
        else if (item is MapObjectCharacter character)
            OnClickCharacter?.Invoke(character);
        else
            (item.RoleType == MapObjectRoleType.ItemCrafter ? OnClickItemCrafter : OnClickMapObject)?.Invoke(item);
    }

    void SwitchIcons(System.Type? type, bool isActive)
    {
        // Compares the exact class, so an icon of a derived class is left alone. Icons that aren't
        // enabled keep their state even when no type is given.
        foreach (var icon in Icons.Where(icon => type == null || icon.GetType() == type))
            icon.Object.Active = isActive;
    }

    SceneObject GridTemplate() => Group("Grid", [.. mapGridData.rows.Select((cells, row) =>
        Group($"row{row}", [.. cells.columns.Select((cell, column) => Tile(column, row, cell.height))]))]);

    /// <summary>A square that is turned by an eighth and then flattened is the cell's diamond.</summary>
    SceneObject Tile(int column, int row, float height)
    {
        var square = MapSprites.Sprite("Tile", MapSprites.Atlas["music_bg"], MapSprites.Middle, MapLayers.BG);
        (square.PixcelSize, square.BaseColor, square.SortingOrder) = (mapGridData.cellSize * 0.95f, Color.White.WithAlpha(0.5f), 3);
        square.Object.Rotation = 45;
        // Rows run towards negative values: column 2, row 1 has its middle 2.5 cells along and 1.5
        // cells back from the offset.
        var middle = mapGridData.offset + new Vector2(column + 0.5f, -row - 0.5f) * mapGridData.cellSize;
        // The turn is on the square and the scale on this group around it, so the flattening comes
        // after the turn. A side of 1 has a diagonal of 1.41, which the scale of about 1.41 by
        // 0.71 makes 2 wide and 1 high.
        var tile = Group($"cell[{column},{row}]", square);
        (tile.Position, tile.Scale) = (MapGridData.ToView(new(middle.X, height, middle.Y)), new Vector2(2, 1) / MathF.Sqrt(2));
        return tile;
    }
}
