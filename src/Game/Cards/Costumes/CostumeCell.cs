/*
 * Builds one row of a vertical list that serves either as the default entry or as a costume.
 * Template makes the scene object with its parts and its click; then SetupDefault or SetupCostume
 * fills it and stores the callback. Both end in Release, which paints the look of a row that isn't
 * chosen. The list's owner calls Select and Release from then on, as the row itself doesn't record
 * whether it is chosen.
 */
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Cards;

/// <summary>A row of the costume list: a costume, or the default, which is to choose none.</summary>
public sealed class CostumeCell : Component, ITemplate
{
    public enum ContentType { Default, Costume }

    public const float Width = 620, Height = 136;

    readonly SceneObject thumbnailRoot = Group("Thumbnail").At(-242, 0);
    readonly SceneObject defaultContent = Group("Default",
        Picture("Sign", "thin_reset", 56, 56).Tinted(Palette.Ink3).At(-242, 0),
        Label("Name", Frame.Type.Strong.Sized(22), Word("costume_default")).ToTheRight().Within(280).At(-156, 14),
        Label("Text", Frame.Type.Caption, Word("costume_defaultText")).ToTheRight().Within(280).At(-156, -16));

    readonly Sprite lockSprite = Picture("Lock", "thin_lock", 48, 48).Tinted(Palette.Paper).At(-242, 0);
    readonly Label costumeName = Label("Name", Frame.Type.Strong.Sized(22)).ToTheRight().Within(280, 2).At(-156, 0);
    readonly Sprite buttonSprite = Picture("Button", "button_thin_small", 160, SmallButtonHeight).At(214, 0);
    readonly Label buttonLabel = Label("Label", Frame.Type.Strong.Sized(18)).Within(132).At(214, 0);
    Action<CostumeCell>? onClickCell;

    /// <summary>Of the default cell: what the member wears without a choice.</summary>
    public MasterCostume? Master { get; private set; }

    public ContentType Type { get; private set; }

    /// <summary>
    /// Only SetupCostume sets it, so a new cell that becomes the default keeps false, and its
    /// button reads like that of an owned costume.
    /// </summary>
    public bool IsLock { get; private set; }

    public CostumeThumbnail? Thumbnail { get; private set; }

    public static SceneObject Template()
    {
        var cell = new CostumeCell();
        return Picture("Cell", "tray", Width, Height).Object
            .AddChildren(cell.thumbnailRoot, cell.defaultContent, cell.lockSprite, cell.costumeName, cell.buttonSprite, cell.buttonLabel)
            .Add(new BoxCollider()).Add(new VaskUIButton { ClickSE = ClickSEType.Decide1 }.Calls(cell.OnClickCell)).Add(cell);
    }

    public void SetupDefault(MasterCostume? defaultCostume, Action<CostumeCell> onClick)
    {
        (Type, Master, onClickCell, lockSprite.Object.Active) = (ContentType.Default, defaultCostume, onClick, false);
        Release();
    }

    /// <summary>
    /// The default content is visible from the start and has to be hidden here, or its sign and
    /// texts would lie over the thumbnail and the name.
    /// </summary>
    public void SetupCostume(uint costumeId, bool isLock, Action<CostumeCell> onClick)
    {
        (Type, Master, IsLock, onClickCell) = (ContentType.Costume, MasterDataManager.Instance.GetMasterCostume(costumeId),
            isLock, onClick);
        (defaultContent.Active, lockSprite.Object.Active) = (false, isLock);
        costumeName.Text = Master?.description ?? "";
        Thumbnail = PlayerResourceUtility.CreateThumbnail(GameDefine.ResourceType.costume, costumeId, 1, thumbnailRoot,
            ThumbnailBase.ThumbnailSizeType.M) as CostumeThumbnail;
        // With its own collider off, the thumbnail leaves the press to the row's BoxCollider, and
        // thereby to OnClickCell.
        Thumbnail?.DisableCollider();
        Thumbnail?.Texture.Color = isLock ? Palette.Ink2 : Color.White;
        Release();
    }

    public void OnClickCell() => onClickCell?.Invoke(this);

    public void Select() => Show("tray_chosen", "button_thin_small_red_active", "word_usedCard", Palette.Paper);

    /// <summary>
    /// Reads IsLock, which is why the setups call it last: a locked costume offers word_howToGet,
    /// an owned one or the default word_setting.
    /// </summary>
    public void Release() => Show("tray", "button_thin_small", IsLock ? "word_howToGet" : "word_setting", Palette.Ink);

    void Show(string tray, string button, Phrase word, Color ink)
    {
        (Get<Sprite>()!.Image, buttonSprite.Image) = (Art.Image(tray), Art.Image(button));
        (buttonLabel.Text, buttonLabel.Color) = (word.Text, ink);
    }
}
