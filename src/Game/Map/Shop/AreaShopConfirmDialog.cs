/*
 * Asks whether to buy an area item or raise its level, and shows the price. Template builds the
 * parts without content; Init fills them from the item, the shop's offer and the kind of purchase,
 * and decides whether OK can be pressed. A press closes the dialog and then runs onPressOK, so the
 * purchase itself is not made here.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>A thing at the level that is about to be bought, and what that costs in coins and materials.</summary>
public sealed class AreaShopConfirmDialog : SelectableCommonDialog, ITemplate
{
    public enum ConfirmType { Buy, Levelup }

    const float Left = -180, Width = 780, MaterialWidth = 100;

    readonly SceneObject thing = Group("Thing");
    readonly AreaItemThumbnail thumb = AreaItemThumbnail.Template(-300, 70);
    readonly Label level = Label("Level", Type.Strong.In(Palette.Pink)).ToTheRight().At(Left, 138);
    readonly Label itemName = Label("Name", Type.Heading).ToTheRight().Within(510).At(Left, 98);
    readonly Label effectText = Label("Effect", Type.Body).ToTheRight().Within(560).At(Left, 52);
    readonly Label spawnPointLabel = Label("Place", Type.Row.In(Palette.Ink2)).ToTheRight().Within(520).At(Left + 34, 6);
    readonly VaskUIButton infoButton = RoundButton("Info", "thin_info").At(366, 98);
    readonly Grid thumbGrid = Group("Materials").Put(new Grid { CellWidth = MaterialWidth });
    readonly Bill bill = Bill.Template(Width).At(0, -110);

    public static new SceneObject Template()
    {
        var dialog = new AreaShopConfirmDialog();
        dialog.thing.AddChildren(
            dialog.thumb,
            dialog.level,
            dialog.itemName,
            dialog.effectText,
            Picture("Pin", "icon_areataeget_pink").At(Left + 12, 6),
            dialog.spawnPointLabel,
            dialog.infoButton);
        return Window(dialog, DialogSize.L, null, Group("Contents", dialog.thing, dialog.bill, dialog.thumbGrid));
    }

    /// <summary>
    /// The item is given at the level to be reached: a level-up to 3 shows 2 and 3, a purchase
    /// shows the item's own level.
    /// </summary>
    public void Init(MasterAreaItem item, UserShoplist shopList, ConfirmType type)
    {
        thumb.Show(item.areaItemId);
        level.Text = type == ConfirmType.Buy
            ? Word("word_levelAndNum", item.level)
            : Word("areaShop_levelChange", item.level - 1, item.level);
        (itemName.Text, effectText.Text) = (item.areaItemName ?? "", item.description ?? "");
        var place = AreaShopReplaceDialog.PlaceOf(item);
        // Only a purchase asks whether something stands there already. Without a map the place
        // counts as free.
        var isTaken = type == ConfirmType.Buy && MapController.Instance?.GetInstallationSameSpawnPointAreaItem(item.areaItemId) != null;
        spawnPointLabel.Text = isTaken ? Word("areaShop_placeTaken", place) : place;
        // Assigned, not added, so an earlier item's handler is replaced. The details open on a
        // layer of their own above this dialog.
        infoButton.OnClickEvent = () => Dialogs.Show<AreaItemDetailDialog>(layer: DisplayLayerType.Layer_DialogTop).Init(item.areaItemId);
        OkButtonLabel!.Text = Word(type == ConfirmType.Buy ? "word_buy" : "word_levelUp");

        var offer = MasterDataManager.Instance.GetMasterShoplist(shopList.shopListId);
        var coins = new Price(offer?.amount ?? 0);
        bill.Show(coins);
        createMaterials([.. offer?.costs?.entries ?? []]);
        // Without an offer the bill shows 0 coins, which alone says nothing about a purchase, so
        // OK also needs the offer itself. That test comes first because the materials are looked
        // up in it.
        OkButton.Enabled = offer != null && coins.CanBePaid && Price.AreMaterialsHeld(offer);
    }

    protected override void OnPressOKButton() => CloseThen(onPressOK);

    /// <summary>
    /// Adds to the grid without emptying it, so it counts on a dialog that has not been filled
    /// before.
    /// </summary>
    void createMaterials(PlayerResource[] costs)
    {
        foreach (var cost in costs)
        {
            var thumbnail = PlayerResourceUtility.CreateThumbnail(cost.resourceType!, cost.resourceId, cost.quantity, thumbGrid,
                ThumbnailBase.ThumbnailSizeType.SM);
            // Costs of another kind keep their thumbnail, but get no tap and no count of what is
            // held.
            if (thumbnail is not MaterialThumbnail material)
                continue;
            material.RegisterClickCallback(showItemDetail, showItemDetail);
            material.SetQuantity((long)new Price(cost.quantity, cost.resourceId).Held.Amount, cost.quantity);
        }
        // Centres the row: three costs start at (1 - 3) × 100 / 2 = -100 and stand at -100, 0 and
        // 100.
        thumbGrid.At((1 - costs.Length) * MaterialWidth / 2, -130).Reposition();
        // Materials need room below, so the thing moves up to 46 and the bill from -110 to -26.
        // Without any, both stay where the template put them.
        if (costs.Length > 0)
            (thing.Y, bill.Object.Y) = (46, -26);
    }

    static void showItemDetail(MaterialThumbnail material) => material.ShowDetailAboveDialog();
}
