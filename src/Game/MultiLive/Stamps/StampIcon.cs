/*
 * Shows one stamp as a clickable picture: Template builds the button with its glow, and Setup
 * gives it a stamp id and loads the matching icon.
 */
using Lanelight.Client;
using Lanelight.Content;

namespace Lanelight.MultiLive;

/// <summary>A stamp in the window, as a button.</summary>
public sealed class StampIcon : Component, ITemplate
{
    readonly UITextureLoader textureLoader = LoadedPicture("StampIcon", 108, 112);

    public uint StampId { get; private set; }

    public static SceneObject Template()
    {
        var icon = new StampIcon();
        var pressed = Picture("Pressed", "glow", 108, 112).Tinted(Palette.Paper.WithAlpha(0.7f)).Hidden();
        return icon.textureLoader.Object.AddChild(pressed)
            .Add(new BoxCollider()).Add(new VaskUIButton { EnableWidget = pressed }).Add(icon);
    }

    /// <param name="stampId">One that the tables have.</param>
    public void Setup(uint stampId)
    {
        StampId = stampId;
        // An id without a row throws here; StampSelector filters its shelves by the same table
        // beforehand.
        var name = MasterDataManager.Instance.GetMasterStampMap(stampId)!.imageName;
        // The icon shares the bundle with the full stamp and differs by its suffix: for an
        // imageName "a" it is "a_icon".
        textureLoader.Load(AssetBundleNames.GetStampBundleName(stampId), name + "_icon");
    }
}
