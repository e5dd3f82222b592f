/*
 * Holds two notices, one for an opened area and one for a new shop item. In both, Template puts
 * the dialog's own picture widget and text into a window, and Init later fills them from an id.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Events;

namespace Lanelight.Map;

/// <summary>Tells that an area of the town can be visited from now on.</summary>
public sealed class AreaUnlockDialog : RewardDialog, ITemplate, IUnlockNotice
{
    /// <summary>
    /// Created with the dialog, so that Template can place it and Init can load into the same
    /// loader.
    /// </summary>
    readonly UITextureLoader areaTextureLoader = LoadedPicture("Area", 210, 210).At(0, 40);

    public static new SceneObject Template()
    {
        var dialog = new AreaUnlockDialog { ContentsText = Label("Text", Type.Body).Within(540, 2).At(0, -104) };
        var contents = Group("Contents", Rays("Rays", 260).At(0, 36), dialog.areaTextureLoader, dialog.ContentsText);
        return Window(dialog, DialogSize.M, "dialog_unlockArea_title", contents, "dialog_button_ok");
    }

    public void Init(uint areaId)
    {
        // An unknown area leaves text and picture unset, and the dialog stays open.
        if (MasterDataManager.Instance.GetMasterArea(areaId) is not { } area)
            return;
        ContentsText!.Text = Word("dialog_unlockArea_contentsText", area.areaName);
        WorldMapArea.LoadIcon(areaTextureLoader, areaId);
    }
}

/// <summary>Tells that a shop has a new thing, and where that shop is.</summary>
public sealed class AreaItemUnlockDialog : RewardDialog, ITemplate, IUnlockNotice
{
    readonly AreaItemThumbnail thumb = AreaItemThumbnail.Template(0, 40);

    public static new SceneObject Template()
    {
        var dialog = new AreaItemUnlockDialog { ContentsText = Label("Text", Type.Body).Within(540, 2).At(0, -104) };
        var contents = Group("Contents", Rays("Rays", 260).At(0, 40), dialog.thumb, dialog.ContentsText);
        return Window(dialog, DialogSize.M, "dialog_unlockAreaItem_title", contents, "dialog_button_ok");
    }

    /// <summary>A thing that no shop sells is only named.</summary>
    public void Init(uint areaItemId)
    {
        var master = MasterDataManager.Instance;
        // An unknown item gets an empty name, which then stands in either form of the text.
        var name = master.GetMasterAreaItem(areaItemId)?.areaItemName ?? "";
        // When several offers have the item, the first one found decides which shop is named.
        var offer = master.GetMasterShoplistMap()?.entries?.Values.FirstOrDefault(offer => offer.areaItemId == areaItemId);
        thumb.Show(areaItemId);
        // No offer becomes shop id 0, which is expected to match no shop, so the text falls back
        // to the bare name.
        ContentsText!.Text = master.GetMasterShop(offer?.shopId ?? 0) is { } shop
            ? Word("dialog_unlockAreaItem_contentsText", master.GetMasterArea(shop.areaId)?.areaName, shop.shopName, name)
            : name;
    }
}
