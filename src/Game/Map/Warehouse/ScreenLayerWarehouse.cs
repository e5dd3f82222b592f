/*
 * Runs the warehouse screen, from the player's owned things to the cells that place them. OnBoot
 * groups the things by spawn point, and OnInitComponent wires the scroll view and starts loadData,
 * which adds the spawn cells in small steps. While the list moves, OnUpdate shows the name and
 * area of the cell under the line; when it comes to rest, selectCell marks that cell and rebuilds
 * the right list. A click on a thing places it, after a dialog if something stands at its spawn
 * point.
 */
using System.Collections;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>The player's things by spawn point: the spawn points on the left, what fits the chosen one on the right.</summary>
public sealed partial class ScreenLayerWarehouse : ScreenLayer
{
    const float outScreenPositionX = 1000, SlideSeconds = 0.2f;
    const int CellsPerStep = 4;

    readonly List<SpawnPointCell> cells = [];
    readonly List<WarehouseAreaItemCell> warehouseCells = [];
    /// <summary>
    /// Indexing a lookup with an unknown key gives an empty sequence, so spawn points without
    /// things need no check.
    /// </summary>
    ILookup<string?, MasterAreaItem> areaItemMap = null!;

    /// <summary>The spawn point whose things are listed, and the one that lies under the selection line.</summary>
    SpawnPointCell? selectedCell, passingCell;

    static MasterDataManager Master => MasterDataManager.Instance;

    /// <summary>
    /// The way scrolled, in whole steps of 76: a Y of 160 gives row 2. Overscroll is clamped to the
    /// first or last cell. At least one cell must exist, since Math.Clamp throws when the upper
    /// bound is below the lower.
    /// </summary>
    SpawnPointCell CellUnderLine => cells[Math.Clamp((int)(spawnPointGrid.Object.Y / spawnPointGrid.CellHeight), 0, cells.Count - 1)];

    protected override void OnBoot()
    {
        // Comes before the boot is reported done, because loadData and createAreaItemList index
        // the lookup without a null check.
        parseWarehouseItemElements();
        screenBootDone();
    }

    protected override void OnInitComponent()
    {
        ScreenManager.Instance.HideCoverBg();
        MapController.Instance?.ShowCover();
        notHaveObj.Active = false;
        scrollView.OnFinishScrollCallback = _ => selectCell(CellUnderLine);
        scrollView.OnBeginDragCallback = onBeginDrag;
        scrollView.Init(0);
        StartRoutine(loadData());
    }

    protected override void OnScreenStart() => Slide(1, 0);

    protected override void OnExiting() => Slide(0, 1);

    /// <summary>
    /// Clearing selectedCell along with the cells matters: loadData chooses a first cell only while
    /// it is null.
    /// </summary>
    protected override void OnExit()
    {
        scrollView.DestoryCell();
        WidgetUtil.DeleteGridCells(warehouceGrid);
        cells.Clear();
        warehouseCells.Clear();
        (selectedCell, passingCell) = (null, null);
    }

    protected override void OnUpdate()
    {
        if (cells.Count == 0 || CellUnderLine == passingCell)
            return;
        // The first cell to come under the line makes no sound, as nothing has been scrolled yet.
        if (passingCell != null)
            SoundManager.Instance.PlaySEOneShot("SE_VERTICAL_SCROLL");
        var spawn = CellUnderLine.MasterData;
        if (spawn.areaId != passingCell?.MasterData.areaId)
            setAreaInfo(spawn.areaId);
        (passingCell, activeCellLabel.Text) = (CellUnderLine, spawn.spawnName ?? "");
    }

    protected override void OnLateUpdate() => placeSelectionLine();

    /// <summary>
    /// The line lies on the list's second row, so that the cell before it can be tapped. Near both ends the line moves
    /// instead of the cells, which fill the list at any time.
    /// </summary>
    void placeSelectionLine()
    {
        var way = spawnPointGrid.Object.Y;
        var rowsInView = (int)(spawnListClip.ClipSize.Y / SpawnStep);
        // The cells hang below the line, so their net shift is way + (hidden - way) = hidden. With
        // ten cells and six rows in view, hidden ends at 4 * 76 = 304. At way 0 the line is on the
        // first row, from 76 to 380 it stays on the second, and at 684 it has moved down to the
        // sixth.
        var hidden = Math.Clamp(way - SpawnStep, 0, SpawnStep * Math.Max(0, cells.Count - rowsInView));
        selectionLine.Y = linePointer.Object.Y = hidden - way;
    }

    /// <summary>A thing that is owned at several levels counts once, at the highest, as it does on the map.</summary>
    void parseWarehouseItemElements() => areaItemMap = (UserDataManager.Instance.AreaItemMap?.entries?.Keys.AsEnumerable() ?? [])
        .Select(Master.GetMasterAreaItem).OfType<MasterAreaItem>()
        .GroupBy(item => item.categoryId, (_, levels) => levels.MaxBy(item => item.level)!)
        .ToLookup(item => item.spawnPoint);

    IEnumerator loadData()
    {
        var spawns = Master.GetMasterAreaItemSpawnMap()?.entries?.Values.OrderBy(spawn => spawn.seq).ToList() ?? [];
        scrollView.Init(spawns.Count);
        foreach (var spawn in spawns)
        {
            // Hands control back before the first cell and then after every four, so that a long
            // list isn't built in one go.
            if (cells.Count % CellsPerStep == 0)
                yield return null;
            var cell = WidgetUtil.InstantiateTemplate(SpawnPointCell.Template, spawnPointGrid, spawn.spawnPoint!).Get<SpawnPointCell>()!;
            cell.Setup(spawn, areaItemMap[spawn.spawnPoint].Count(), onClickSpawnPointCell);
            cells.Add(cell);
            spawnPointGrid.Reposition();
            // The first cell is chosen as soon as it exists, so the right side fills while the
            // others are still being made.
            if (selectedCell == null)
                selectCell(cell);
        }
    }

    /// <summary>
    /// Takes off the marks but keeps selectedCell, so coming to rest on the same cell doesn't
    /// rebuild its list.
    /// </summary>
    void onBeginDrag() => cells.ForEach(cell => cell.ReleaseSelect());

    void onClickSpawnPointCell(SpawnPointCell cell)
    {
        onBeginDrag();
        // Only scrolls; the choice itself is made by selectCell when the scroll view reports its
        // end.
        scrollView.ScrollToCommandedPosition(new(0, -cell.Object.Y));
    }

    void selectCell(SpawnPointCell cell)
    {
        // Released before the new mark is set, or choosing the same cell again would leave it
        // unmarked.
        selectedCell?.ReleaseSelect();
        cell.Select();
        if (cell != selectedCell)
            createAreaItemList(cell.MasterData.spawnPoint);
        selectedCell = cell;
    }

    void setAreaInfo(uint areaId)
    {
        areaTitleLabel.Text = Master.GetMasterArea(areaId)?.areaName ?? "";
        WorldMapArea.LoadIcon(areaIconLoader, areaId);
    }

    void createAreaItemList(string? spawnPoint)
    {
        WidgetUtil.DeleteGridCells(warehouceGrid);
        warehouseCells.Clear();
        foreach (var item in areaItemMap[spawnPoint])
        {
            var cell = WidgetUtil.InstantiateTemplate(WarehouseAreaItemCell.Template, warehouceGrid, $"AreaItem{item.areaItemId}")
                .Get<WarehouseAreaItemCell>()!;
            cell.Setup(item, IsPut(item), onClickPut);
            warehouseCells.Add(cell);
        }
        notHaveObj.Active = warehouseCells.Count == 0;
        warehouceGrid.Reposition();
        warehouceGrid.Object.GetAbove<ScrollView>()!.ResetPosition();
    }

    /// <summary>
    /// Without a map the comparison of null with true is false, so nothing counts as placed.
    /// </summary>
    static bool IsPut(MasterAreaItem item) => MapController.Instance?.IsPutAreaItem(item.areaItemId) == true;

    void onClickPut(WarehouseAreaItemCell cell)
    {
        var item = cell.MasterAreaItem;
        if (MapController.Instance?.GetInstallationSameSpawnPointAreaItem(item.areaItemId) is { } standing)
            Dialogs.Show<AreaShopReplaceDialog>(() => onClickReplace(item)).Init(standing, item);
        else
            onClickReplace(item);
    }

    /// <summary>
    /// Afterwards all the cells are asked anew, since a thing that was replaced may be in the same
    /// list and must lose its mark.
    /// </summary>
    void onClickReplace(MasterAreaItem item) =>
        AreaItemPutAPI.PlaceAndShow(item, Object.Children[0],
            () => warehouseCells.ForEach(cell => cell.IsPut = IsPut(cell.MasterAreaItem)));

    /// <summary>At 0 both halves are in their places, at 1 outside the view.</summary>
    void Slide(float from, float to)
    {
        // Sets the start at once, without waiting for the animation's first step.
        onAnimateContainer(from);
        Object.Animate(from, to, SlideSeconds, onAnimateContainer).Named("MoveContainer");
    }

    void onAnimateContainer(float share) =>
        (leftContainer.X, rightContainer.X) = (-outScreenPositionX * share, outScreenPositionX * share);
}
