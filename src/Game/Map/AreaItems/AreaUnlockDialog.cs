/*
 * Announces an opened area with a text and a picture. Template creates the dialog and places its
 * texture loader in the window, Init fills both from the area's id, and Open brings the dialog to
 * the front with a sound.
 */
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.Map;

/// <summary>Announces an area that has just opened, with its picture from the world map. An unknown area leaves the dialog empty.</summary>
public sealed class AreaUnlockDialog : ConfirmCommonDialog, ITemplate, IUnlockNotice
{
    readonly UITextureLoader areaTextureLoader = LoadedPicture("Area", 280, 280);

    public static new SceneObject Template()
    {
        var text = Label("Text", Type.Body).Within(780);
        var dialog = new AreaUnlockDialog { ContentsText = text };
        return Window(dialog, DialogSize.L, null, Group("Contents",
            Picture("Tray", "tray", 560, 315).At(0, 30),
            dialog.areaTextureLoader.At(0, 30),
            text.At(0, -172)), "dialog_button_ok");
    }

    public override void Open()
    {
        base.Open();
        depthToFront();
        SoundManager.Instance.PlaySEOneShot("SE_DIALOG_HAPPY");
    }

    public void Init(uint areaId)
    {
        if (MasterDataManager.Instance.GetMasterArea(areaId) is not { } area)
            return;
        // Template has set ContentsText, so a dialog built there has it.
        ContentsText!.Text = Word("dialog_unlockArea_contentsText", area.areaName);
        // The number is padded to three digits: area 7 gives "area_icon007".
        areaTextureLoader.Load(AssetBundleNames.WorldMapBundleName, $"area_icon{areaId:D3}");
    }
}
