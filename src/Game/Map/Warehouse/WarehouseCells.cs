/*
 * Holds the two kinds of cell in the warehouse: a spawn point in the left list and an owned thing
 * in the right one. For both, Template builds the objects around a new component, and Setup then
 * fills in the master data and the click callback. The cells decide nothing themselves: they hand
 * themselves to the callback, and the screen sets their look through Select, ReleaseSelect and
 * IsPut.
 */
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>A spawn point in the warehouse's list. Drags on it turn the list.</summary>
public sealed class SpawnPointCell : Component, ITemplate
{
    /// <summary>
    /// The height also sets the list's step, 68 + 8 = 76, by which the screen finds the cell under
    /// the line.
    /// </summary>
    public const float Width = 360, Height = 68;

    readonly Sprite bgSpriteActive = Picture("Chosen", "box", Width, Height).Tinted(Palette.Pink);
    readonly Sprite areaIcon = Picture("Pin", "icon_areataeget_pink").At(-146, 0);
    readonly Label title = Label("Title", Type.Strong.Sized(22)).ToTheRight().Within(230).At(-118, 10);
    readonly Label area = Label("Area", Type.Caption).ToTheRight().Within(230).At(-118, -16);
    readonly Label count = Label("Count", Type.Strong).ToTheLeft().At(158, 0);

    /// <summary>
    /// Starts as an empty record, so it can be read before Setup without a null check.
    /// </summary>
    public MasterAreaItemSpawn MasterData { get; private set; } = new();

    public static SceneObject Template()
    {
        var cell = new SpawnPointCell();
        return Picture("Cell", "box", Width, Height).Tinted(Palette.Tray).Object
            .AddChildren(cell.bgSpriteActive, cell.areaIcon, cell.title, cell.area, cell.count)
            .Add(new BoxCollider()).Add(new VaskUIButton { ClickSE = ClickSEType.Decide1 }).Add(cell);
    }

    /// <param name="owned">How many of the player's things could stand there.</param>
    public void Setup(MasterAreaItemSpawn master, int owned, Action<SpawnPointCell> onClick)
    {
        (MasterData, title.Text, count.Text) = (master, master.spawnName ?? "", owned > 0 ? $"{owned}" : "");
        area.Text = MasterDataManager.Instance.GetMasterArea(master.areaId)?.areaName ?? "";
        Get<VaskUIButton>()!.Calls(() => onClick(this));
        // The cell must already hang below the scroll view when Setup runs, because the view is
        // looked up among its ancestors.
        GestureTriggerUtility.RegisterScrollViewGestureTriggerCallback(
            Object.GetAbove<VaskScrollView>()!, Object.Put(new GestureTrigger()));
        // A new cell starts unmarked; the screen marks it when it is chosen.
        ReleaseSelect();
    }

    public void Select() => Show(true);

    public void ReleaseSelect() => Show(false);

    void Show(bool isChosen)
    {
        bgSpriteActive.Object.Active = isChosen;
        (title.Color, count.Color) = isChosen ? (Palette.Paper, Palette.Paper) : (Palette.Ink, Palette.Ink2);
        // Copies the colour just given to the count, so it has to follow that assignment.
        area.Color = count.Color;
        areaIcon.ImageName = isChosen ? "icon_areataeget" : "icon_areataeget_pink";
    }
}

/// <summary>A thing that the player owns, with the button that places it.</summary>
public sealed class WarehouseAreaItemCell : AreaItemCellBase, ITemplate
{
    public const float Width = 776, Height = 236;

    /// <summary>
    /// The common left edge of the level, name, effect and flavor texts; the placed mark stands 146
    /// further right, at -40.
    /// </summary>
    const float Left = -186;

    readonly Label flavor = Label("Flavor", Type.Row.Sized(18).In(Palette.Ink2)).ToTheRight().Within(350, 3).At(Left, -62);
    readonly VaskUIButton actionButton = Button("Put", Look.Primary, Word("warehouse_put"), 172, 54).At(278, -66);
    readonly SceneObject installationInObj = ShopItemCell.Mark("Placed", "areaShop_placed", Palette.Mint).At(Left + 146, 84);

    /// <summary>
    /// The mark's own visibility is the stored state, and the button is enabled just when the mark
    /// is hidden, so the two can't disagree after a set.
    /// </summary>
    public bool IsPut
    {
        get => installationInObj.Active;
        set => (installationInObj.Active, actionButton.Enabled) = (value, !value);
    }

    public static SceneObject Template()
    {
        var cell = new WarehouseAreaItemCell();
        cell.infoButton.Object.Add(new DragToScroll());
        cell.actionButton.Object.Add(new DragToScroll());
        return Picture("Cell", "tray", Width, Height).Object.AddChildren(
            cell.thumb.At(-288, 0),
            cell.levelLabel.At(Left, 84),
            cell.installationInObj,
            cell.nameLabel.Within(490).At(Left, 46),
            cell.effectLabel.Within(540).Tinted(Palette.Ink).At(Left, 8),
            cell.flavor,
            cell.infoButton.At(346, 76),
            cell.actionButton).Add(cell);
    }

    /// <summary>
    /// The click closure passes this cell, from which the screen reads the item; a missing flavor
    /// text becomes an empty one.
    /// </summary>
    public void Setup(MasterAreaItem item, bool isPut, Action<WarehouseAreaItemCell> onClick)
    {
        Show(item, item.level);
        (flavor.Text, IsPut, actionButton.OnClickEvent) = (item.flavorText ?? "", isPut, () => onClick(this));
    }
}
