/*
 * Shows a material's picture with a count, or with the number held against the number needed.
 * Setup looks up the master record and resets the colours, and SetQuantity may then change them.
 * LoadThumbnail names the picture by ResourceId, so it has to follow Setup. The nested Kind does
 * the set-up from a resource id alone.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>A material, with how many there are, or how many of those that are needed.</summary>
public sealed class MaterialThumbnail : CountedThumbnail<MaterialThumbnail>, ITemplate
{
    static readonly Color Lacking = Color.FromHex("808080");

    public required SceneObject NewIcon { get; init; }

    public MasterItem? Master { get; private set; }

    /// <summary>The number of its picture.</summary>
    public uint ResourceId { get; private set; }

    public bool IsNew { get => NewIcon.Active; set => NewIcon.Active = value; }

    public static SceneObject Template()
    {
        var thumbnail = new MaterialThumbnail { NewIcon = NewMark() };
        return Thumbnail(thumbnail, thumbnail.QuantityLabel, thumbnail.NewIcon);
    }

    /// <summary>
    /// Undoes the colours that an earlier SetQuantity may have left, so that a reused thumbnail
    /// starts afresh. An id without a master record gives picture number 0.
    /// </summary>
    public void Setup(uint materialId)
    {
        Master = MasterDataManager.Instance.GetMasterItem(materialId);
        ResourceId = Master?.resourceId ?? 0;
        (Texture.Color, QuantityLabel.Color) = (Color.White, Palette.Ink);
    }

    public void Setup(uint materialId, uint resourceId, Action<MaterialThumbnail>? onClick, Action<MaterialThumbnail>? onLongTap)
    {
        Setup(materialId);
        // Has to follow the shorter Setup, which would overwrite it with the master record's
        // number.
        ResourceId = resourceId;
        RegisterClickCallback(onClick, onLongTap);
    }

    /// <summary>
    /// The number is padded to three digits: 7 asks for material007.
    /// </summary>
    public override void LoadThumbnail(Action<ItemElement>? onFinish = null) =>
        LoadPicture(AssetBundleNames.MaterialItemBundleName, $"material{ResourceId:D3}", onFinish);

    /// <summary>Too few show in red, on a grey picture.</summary>
    public void SetQuantity(long quantity, long needQuantity)
    {
        // While the quantity is hidden, the picture keeps its colour too, even if there are too
        // few.
        if (!IsShowQuantity)
            return;
        // Holding exactly enough isn't lacking: 5 of 5 reads 5/5 in ink, while 4 of 5 gets the
        // colour marks.
        var lacks = quantity < needQuantity;
        // Colour marks are multiplied by the label's own colour.
        QuantityLabel.Color = lacks ? Color.White : Palette.Ink;
        QuantityLabel.Text = lacks ? $"[FE2349]{quantity:N0}[-][241B4B]/{needQuantity}" : $"{quantity:N0}/{needQuantity}";
        Texture.Color = lacks ? Lacking : Color.White;
    }

    /// <summary>Tells what the material is, above the dialog in which it stands.</summary>
    public void ShowDetailAboveDialog()
    {
        // The dialog is given this thumbnail's object, and the copy found in it is changed, not
        // this one. Without a master record both texts are empty.
        var copy = Dialogs.Show<CommonItemDetailDialog>(layer: DisplayLayerType.Layer_DialogTop)
            .Setup(Object, Master?.itemName ?? "", Master?.description ?? "").Get<MaterialThumbnail>()!;
        copy.SetThumbnailSize(ThumbnailSizeType.L);
        copy.DisableCollider();
    }

    sealed class Kind : IResourceKind
    {
        public ResourceType Type => ResourceType.item;

        public ThumbnailBase CreateThumbnail(uint resourceId, uint quantity, SceneObject parent)
        {
            var thumbnail = ThumbnailFactory.Instantiate<MaterialThumbnail>(parent, $"Material{resourceId}");
            thumbnail.Setup(resourceId);
            thumbnail.SetQuantity(quantity);
            return thumbnail;
        }

        public void Tap(uint resourceId, SceneObject thumbnail) => PlayerResourceUtility.ShowDetails(Type, resourceId, thumbnail);
    }
}
