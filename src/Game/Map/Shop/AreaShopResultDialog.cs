/*
 * Serves as the closing notice for things and songs alike. Template stacks a thumbnail and a
 * framed jacket on the same spot, both hidden, and the caller then reveals one of them through
 * Init or InitMusic. The title isn't set here but comes from whoever opens the dialog.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Events;
using Lanelight.Home;
using Lanelight.Protocol;
using Lettering = Lanelight.Frame.Type;

namespace Lanelight.Map;

/// <summary>Shows what the player has bought or raised.</summary>
public sealed class AreaShopResultDialog : ConfirmCommonDialog, ITemplate
{
    /// <summary>
    /// Within this class the name Type means this enum, so the lettering styles go by the alias
    /// Lettering.
    /// </summary>
    public enum Type { SendInventory, LevelUp, Buy }

    readonly AreaItemThumbnail thumb = AreaItemThumbnail.Template(0, 44).Hidden();
    readonly UITextureLoader jacket = LoadedPicture("Jacket", 160, 160);
    readonly Label itemName = Label("Name", Lettering.Heading).Within(540).At(0, -76);
    readonly Label remark = Label("Remark", Lettering.Strong.In(Palette.Pink)).Within(540).At(0, -114);

    public static new SceneObject Template()
    {
        var dialog = new AreaShopResultDialog();
        var contents = Group("Contents",
            RewardDialog.Rays("Rays", 220).At(0, 44),
            dialog.thumb,
            Framed(dialog.jacket.Texture).At(0, 44).Hidden(),
            dialog.itemName,
            dialog.remark);
        return Window(dialog, DialogSize.M, null, contents, "dialog_button_ok");
    }

    public void Init(MasterAreaItem item, Type dialogType)
    {
        thumb.Object.Active = true;
        thumb.Show(item.areaItemId);
        itemName.Text = item.areaItemName ?? "";
        // For LevelUp the item must be the level just reached: an item of level 5 is worded with 4
        // and 5.
        remark.Text = dialogType switch
        {
            Type.LevelUp => Word("areaShop_levelChange", item.level - 1, item.level),
            Type.Buy => AreaShopReplaceDialog.PlaceOf(item),
            _ => Word("areaShop_stored"),
        };
    }

    public void InitMusic(MusicData song)
    {
        // Template hid the frame around the jacket, not the jacket itself, so the parent is what
        // has to be activated.
        jacket.Object.Parent!.Active = true;
        jacket.LoadJacket(song, MasterMusicUtil.JACKET_THUMB_NAME);
        (itemName.Text, remark.Text) = (song.Title, Word("areaShop_songBought"));
    }
}
