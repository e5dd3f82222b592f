/*
 * Holds one spawn point of an area and swaps the item shown on it. InstantiateObject clears the
 * point, looks up the master data, builds the view from the cached template under
 * instantiateParent, then places and sorts it. Placement runs through the calcPosition and
 * gridData inherited from MapObjectBase, and in Grid mode it moves the spawn point itself, which
 * carries the view along. Animation, pause and visibility calls are passed on to the view and do
 * nothing while there is none.
 */
using System.Numerics;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>A spawn point of an area, and the area item that the player has put on it, if any.</summary>
public sealed class MapObjectAreaItem : MapObjectBase, IMapObjectAreaItem
{
    public enum PositionType
    {
        /// <summary>The item stands on <see cref="buildCellPosition"/>.</summary>
        Grid,

        /// <summary>The item stands where the spawn point does.</summary>
        Direct,
    }

    const string Spawn = "AreaItemSpawn";

    /// <summary>A new item springs up from the ground and wobbles.</summary>
    static readonly AnimatorController SpawnAnimation = new(new Clip(Spawn, 0.6f).Scale("",
        (0, Vector2.Zero), (0.2f, new Vector2(0.85f, 1.25f), Ease.QuadOut), (0.34f, new Vector2(1.12f, 0.88f), Ease.QuadInOut),
        (0.47f, new Vector2(0.96f, 1.05f), Ease.QuadInOut), (0.6f, Vector2.One, Ease.QuadInOut)));

    MapAreaItemViewController? viewController;

    public required string SpawnAreaName { get; init; }

    public required SceneObject instantiateParent { get; init; }

    public PositionType positionType { get; init; }

    /// <summary>The first item takes <see cref="buildCellPosition"/> from where the spawn point stands.</summary>
    public bool adjustPosition { get; set; }

    /// <summary>
    /// Used in Grid mode only. While adjustPosition is still true the next item overwrites it, so a
    /// caller that picks the cell must also set adjustPosition to false.
    /// </summary>
    public IntVector2 buildCellPosition { get; set; }

    public override MapObjectRoleType RoleType => MapObjectRoleType.AreaItem;

    public MasterAreaItem? Master { get; private set; }

    /// <summary>
    /// Follows the view, not Master: an item whose template is null leaves Master set and this
    /// false.
    /// </summary>
    public bool IsPut => viewController != null;

    /// <summary>0 while nothing stands here.</summary>
    public uint AreaItemId => Master?.areaItemId ?? 0;

    public ColorFader? ColorFader => viewController?.ColorFader;

    public Vector3 WorldPosition => Object.WorldPosition;

    public static MapObjectAreaItem Template(string spawnPoint, PositionType positionType = PositionType.Direct)
    {
        var parent = new SceneObject("Item");
        return new SceneObject(spawnPoint).AddChild(parent).Put(new MapObjectAreaItem
        {
            SpawnAreaName = spawnPoint,
            instantiateParent = parent,
            positionType = positionType,
            adjustPosition = positionType == PositionType.Grid,
        });
    }

    /// <summary>Puts the item here, in place of any other.</summary>
    public void InstantiateObject(AreaItemCacheData areaItemCache)
    {
        DeleteObject();
        Master = MasterDataManager.Instance.GetMasterAreaItem(areaItemCache.areaItemId);
        instantiateIconResource(areaItemCache);
    }

    /// <summary>
    /// Leaves the spawn point, its cell and adjustPosition as they are, so the next item lands in
    /// the same cell. Does no harm on an empty point.
    /// </summary>
    public void DeleteObject()
    {
        viewController?.Object.Destroy();
        (viewController, Master) = (null, null);
    }

    /// <summary>For a level that looks like the one before.</summary>
    public void UpdateMasterAreaItem(MasterAreaItem master) => Master = master;

    /// <summary>
    /// This animator is separate from the view's own animator field, so PauseAnimation doesn't stop
    /// it.
    /// </summary>
    public void PlaySpawnAnimation() => viewController?.Object.Put(new Animator { Controller = SpawnAnimation }).Play(Spawn);

    public void PlayAnimation(string name, float normalizedStartTime, bool isLoop) =>
        viewController?.PlayAnimation(name, normalizedStartTime, isLoop);

    public void PauseAnimation() => viewController?.PauseAnimation();

    public void ResumeAnimation(float timeScale) => viewController?.ResumuAnimation(timeScale);

    /// <summary>
    /// Showing sets the speed to 1, whatever ResumeAnimation had set before.
    /// </summary>
    public void Visible(bool isVisible)
    {
        if (isVisible)
            ResumeAnimation(1);
        else
            PauseAnimation();
        viewController?.Object.Active = isVisible;
    }

    void instantiateIconResource(AreaItemCacheData areaItemCache)
    {
        if (areaItemCache.itemTemplate is not { } template)
        {
            Log.Error("prefab is null:");
            return;
        }
        // The template's root must carry a MapAreaItemViewController, or the Initialize call below
        // throws.
        viewController = WidgetUtil.InstantiateTemplate(template, instantiateParent, $"AreaItem{areaItemCache.areaItemId}")
            .Get<MapAreaItemViewController>()!;
        viewController.Initialize();
        if (updatePosition(viewController.OriginPosition))
            viewController.SetDrawOrder(DrawOrder);
    }

    /// <returns>False when there is no grid to stand on.</returns>
    bool updatePosition(MapObjectOriginPosition origin)
    {
        viewToCalcPosition();
        if (positionType == PositionType.Direct)
            return true;
        // Found by looking upwards, so a Grid point must hang below its area before an item is put
        // on it. The cell conversions below need gridData.
        gridData = Object.GetAbove<AreaDataController>()?.mapGridData;
        if (gridData == null)
            return false;

        if (adjustPosition)
            (adjustPosition, buildCellPosition) = (false, convertCalcToCellPosition(calcPosition));
        // With a grid offset of 0 and cells of 100 by 100, a Character in cell (2, 3) gets X 270
        // and Z -370, hence draw order 640.
        calcPosition = origin == MapObjectOriginPosition.Character
            ? CenterOf(buildCellPosition)
            : convertCellToCalcPosition(buildCellPosition.x, buildCellPosition.y, CELL_RIGHT_X, CELL_BOTTOM_Y);
        updateCellPosition();
        updateViewPosition();
        return true;
    }
}
