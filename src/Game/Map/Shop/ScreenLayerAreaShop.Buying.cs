/*
 * Carries a purchase from the pressed button to the closing of its result. A thing is confirmed,
 * then bought or upgraded on the server; a new one is placed at once if its spawn point is free,
 * and otherwise the player chooses between replacing and storing. A song goes straight from the
 * answer to its result. The cover is switched on at the press, and Uncover, given to the dialogs
 * as a callback, takes it off at the end. A Purchase hands the item, the answer and the earlier
 * player data from step to step.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using Lanelight.Tutorial;
using static Lanelight.Map.AreaShopConfirmDialog;

namespace Lanelight.Map;

/// <summary>From a pressed offer to the last notice of what it brought.</summary>
partial class ScreenLayerAreaShop
{
    void OnClickBuyButton(ShopItemCell cell)
    {
        if (cell.ProductStatus == ShopItemCell.BuyStatus.SoldOut)
            return;
        // Taken from the cell now, because a refill may give the cell another offer while the
        // dialog or the request is still open.
        var (item, offer, isNew) = (cell.MasterAreaItem, cell.Shoplist, cell.ProductStatus == ShopItemCell.BuyStatus.Buy);
        coverObject.Active = true;
        Dialogs.Show<AreaShopConfirmDialog>(() => onClickOKAreaShopConfirmDialog(item, offer, isNew), Uncover,
            isNew ? "dialog_areaShop_buyConfirm" : "dialog_areaShop_levelupConfirm")
                .Init(item, offer, isNew ? ConfirmType.Buy : ConfirmType.Levelup);
    }

    void onClickOKAreaShopConfirmDialog(MasterAreaItem item, UserShoplist offer, bool isNew)
    {
        // Fetched before the request goes out, since ShowResult compares its rank with the rank
        // afterwards. That works only if the answer puts a new object in UserInfo and leaves this
        // one unchanged.
        var beforeBuyGamedata = UserDataManager.Instance.UserInfo!;
        SoundManager.Instance.PlaySEOneShot("SE_SHOP_BUY");
        if (isNew)
            new AreaShopBuyAPI(offer.shopListId, shopId)
                .Send(answer => onFinishBuyAPI(new(item, answer, beforeBuyGamedata)), afterInterruptionType: ToTitle);
        else
            new AreaShopUpgradeAPI(offer.shopListId, shopId)
                .Send(answer => onFinishUpgradeAPI(new(item, answer, beforeBuyGamedata)), afterInterruptionType: ToTitle);
    }

    void onFinishBuyAPI(Purchase purchase)
    {
        // The offers have changed as soon as the thing is paid for, whether or not it is placed
        // afterwards.
        reloadShopList(purchase);
        if (purchase.Placed is not { } placed)
        {
            Place(purchase);
            return;
        }
        // The first callback replaces the standing thing, the second leaves it and reports the new
        // one as stored.
        Dialogs.Show<AreaShopReplaceDialog>(() => Place(purchase), () => onClickSendInventory(purchase)).Init(placed, purchase.Item);
    }

    void onClickSendInventory(Purchase purchase) =>
        ShowResult(purchase, "dialog_areaShop_send", AreaShopResultDialog.Type.SendInventory, Uncover);

    void Place(Purchase purchase) => AreaItemPutAPI.PlaceAndShow(purchase.Item, componentRoot, () =>
    {
        // Uses the same answer as before, but the cells ask the map again what is placed, so their
        // marks now include this thing.
        reloadShopList(purchase);
        ShowResult(purchase, "dialog_areaShop_buy", AreaShopResultDialog.Type.Buy, onClickConfirmAfterPutItem);
    });

    void onClickConfirmAfterPutItem()
    {
        TutorialManager.Instance.ShowSeparateTutorialSlide(SeparateTutorialSlideType.AreaItemShopPurchase);
        Uncover();
    }

    void onFinishUpgradeAPI(Purchase purchase)
    {
        var item = purchase.Item;
        reloadShopList(purchase);
        // Only a thing that is on the map is put there again under its new id. If another category
        // holds the spot, the map stays as it is.
        if (purchase.Placed?.categoryId == item.categoryId)
            new AreaItemPutAPI(item.areaId, item.areaItemId)
                .Send(_ => MapController.Instance?.AreaItemLevelUp(item.areaItemId), afterInterruptionType: ToTitle);
        // Queued without waiting for the answer to the placement above.
        ShowResult(purchase, "dialog_areaShop_levelup", AreaShopResultDialog.Type.LevelUp, Uncover);
    }

    void reloadShopList(Purchase purchase)
    {
        Screens.UpdateHeader();
        normalShopGridController.LoadData(purchase.Answer.userShopList?.entries, this);
    }

    /// <summary>The result first, then a new rank, then what has opened.</summary>
    static void ShowResult(Purchase purchase, string titleKey, AreaShopResultDialog.Type type, Action confirm)
    {
        Dialogs.Queue<AreaShopResultDialog>(confirm, title: titleKey).Init(purchase.Item, type);
        // Storing a thing ends with its result; the notices below are for the other two types.
        if (type == AreaShopResultDialog.Type.SendInventory)
            return;
        UserGameDataUtility.NotifyRankup(purchase.Before.rank, UserDataManager.Instance.UserInfo!.rank, null);
        UserGameDataUtility.NotifyUnlockNewlyContents(new() { entries = [.. purchase.Answer.newlyOpenedContents ?? []] });
    }

    void OnClickMusicBuyButton(MusicShopItemCell cell)
    {
        coverObject.Active = true;
        Dialogs.Show<MusicShopConfirmDialog>(() => onClickOKMusicConfirmDialog(cell), Uncover).Init(cell);
    }

    void onClickOKMusicConfirmDialog(MusicShopItemCell cell)
    {
        SoundManager.Instance.PlaySEOneShot("SE_SHOP_BUY");
        new MusicShopBuyAPI(shopId, cell.MasterMusicShop.musicShopId).Send(answer =>
        {
            Screens.UpdateHeader();
            // The song is read from the cell before the list is loaded again, because the refill
            // may give that cell a different song.
            Dialogs.Show<AreaShopResultDialog>(Uncover, title: "dialog_areaShop_buyMusic").InitMusic(cell.MusicData);
            normalShopGridController.LoadData(answer.userMusicShopList?.entries, this);
        }, afterInterruptionType: ToTitle);
    }

    void Uncover() => coverObject.Active = false;

    /// <summary>A thing that has been paid for, the server's answer, and the player as they were before it.</summary>
    sealed record Purchase(MasterAreaItem Item, SuiteUserShoplistResponse Answer, UserGamedata Before)
    {
        /// <summary>What stands on the thing's spawn point now.</summary>
        public MasterAreaItem? Placed => MapController.Instance?.GetInstallationSameSpawnPointAreaItem(Item.areaItemId);
    }
}
