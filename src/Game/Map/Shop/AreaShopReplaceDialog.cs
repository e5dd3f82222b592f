/*
 * Shows the thing that stands on a spawn point beside the one that is to replace it, and lets the
 * player choose. Template builds the window with two equal Side panels; Init must follow to fill
 * them and the line that names the place. PlaceOf is static because the shop's cells and the
 * result dialog word a place in the same way.
 */
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>Asks whether a thing is to take the place of the one that stands on its spawn point, and shows the two side by side.</summary>
public sealed class AreaShopReplaceDialog : SelectableCommonDialog, ITemplate
{
    readonly Side before = new(), after = new();
    readonly Label spawnPointName = Label("Place", Type.Strong.In(Palette.Ink2)).At(18, 180);
    readonly Sprite spawnPointIcon = Picture("Pin", "icon_areataeget_pink").At(0, 180);

    public static new SceneObject Template()
    {
        var dialog = new AreaShopReplaceDialog();
        var contents = Group("Contents",
            dialog.spawnPointIcon,
            dialog.spawnPointName,
            dialog.before.Template("Before", "tray").At(-215, -16),
            Picture("Arrow", "thin_right", 44, 44).Tinted(Palette.Pink).At(0, -16),
            dialog.after.Template("After", "tray_chosen").At(215, -16));
        return Window(dialog, DialogSize.L, "dialog_areaShop_replace", contents, "areaShop_replace_ok", "areaShop_replace_cancel");
    }

    /// <summary>A thing's area and spawn point, by their names.</summary>
    public static string PlaceOf(MasterAreaItem item) => Word("areaShop_place",
        MasterDataManager.Instance.GetMasterArea(item.areaId)?.areaName,
        MasterDataManager.Instance.AreaItemSpawnPointToName(item.spawnPoint ?? ""));

    /// <summary>
    /// Both things belong to the same spawn point, so the place is read from the coming one alone.
    /// </summary>
    public void Init(MasterAreaItem standing, MasterAreaItem coming)
    {
        before.Show(standing);
        after.Show(coming);
        spawnPointName.Text = PlaceOf(coming);
        // Needs the text set first, because the icon's place follows from the printed width: a
        // text 200 wide puts it at -104.
        spawnPointIcon.Object.X = -spawnPointName.PrintedSize.X / 2 - 4;
    }

    /// <summary>
    /// One half of the comparison. Template lays it out once, and Show fills it from a thing.
    /// </summary>
    sealed class Side
    {
        readonly AreaItemThumbnail thumb = AreaItemThumbnail.Template(0, 70);
        readonly Label level = Label("Level", Type.Strong.Sized(18).In(Palette.Pink)).At(0, -30);
        readonly Label name = Label("Name", Type.Strong.Sized(22)).Within(330).At(0, -62);
        readonly Label effect = Label("Effect", Type.Row.In(Palette.Ink2)).Within(260, 2).At(0, -114);
        readonly VaskUIButton info = RoundButton("Info", "thin_info").At(144, 126);

        public SceneObject Template(string objectName, string tray) =>
            Group(objectName, Picture("Tray", tray, 364, 326), thumb, level, name, effect, info);

        public void Show(MasterAreaItem item)
        {
            thumb.Show(item.areaItemId);
            (level.Text, name.Text) = (Word("word_levelAndNum", item.level), item.areaItemName ?? "");
            effect.Text = item.description ?? "";
            // Assigned and not added, so showing another thing replaces the handler along with the
            // item it holds.
            info.OnClickEvent = () => Dialogs.Show<AreaItemDetailDialog>(layer: DisplayLayerType.Layer_DialogTop).Init(item.areaItemId);
        }
    }
}
