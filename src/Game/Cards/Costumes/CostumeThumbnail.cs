/*
 * Shows a costume's picture by its id alone: Setup stores the id, and Master and LoadThumbnail
 * look up the rest when they are asked. Kind ties the costume resource type to this thumbnail and
 * creates one without click callbacks.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>A costume, on its member.</summary>
public sealed class CostumeThumbnail : ThumbnailBase<CostumeThumbnail>, ITemplate
{
    public uint CostumeId { get; private set; }

    public MasterCostume? Master => MasterDataManager.Instance.GetMasterCostume(CostumeId);

    public static SceneObject Template() => Thumbnail(new CostumeThumbnail());

    public void Setup(uint costumeId, Action<CostumeThumbnail>? onClick = null, Action<CostumeThumbnail>? onLongTap = null)
    {
        CostumeId = costumeId;
        RegisterClickCallback(onClick, onLongTap);
    }

    /// <summary>
    /// Needs Setup first, as both the bundle and the picture's name come from CostumeId; a costume
    /// missing from the tables gives an empty name.
    /// </summary>
    public override void LoadThumbnail(Action<ItemElement>? onFinish = null) =>
        LoadPicture(AssetBundleNames.GetCostumeThumbnailBundleName(CostumeId), Master?.assetBundleName ?? "", onFinish);

    sealed class Kind : IResourceKind
    {
        public ResourceType Type => ResourceType.costume;

        public ThumbnailBase CreateThumbnail(uint resourceId, uint quantity, SceneObject parent)
        {
            var thumbnail = ThumbnailFactory.Instantiate<CostumeThumbnail>(parent, $"costume:{resourceId}");
            thumbnail.Setup(resourceId);
            return thumbnail;
        }
    }
}
