/*
 * Shows one stamp as a reward: Setup keeps its id, and LoadThumbnail turns that id into the bundle
 * and the picture to load. So Setup has to come before LoadThumbnail. The nested kind does the
 * first step for stamp resources, and leaves the loading to its caller.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.MultiLive;

/// <summary>A stamp as a reward.</summary>
public sealed class StampThumbnail : ThumbnailBase<StampThumbnail>, ITemplate
{
    public uint StampId { get; private set; }

    /// <summary>
    /// Looked up again at each read, so it follows StampId; when it is null, LoadThumbnail asks for
    /// a picture with an empty name.
    /// </summary>
    public MasterStamp? MasterStamp => MasterDataManager.Instance.GetMasterStampMap(StampId);

    /// <summary>
    /// Multiplies before it divides, as 26 / 27 alone is 0 in whole numbers.
    /// </summary>
    public static SceneObject Template() => Thumbnail(new StampThumbnail(), Side * 26 / 27, Side);

    public void Setup(uint stampId, Action<StampThumbnail>? onClick = null, Action<StampThumbnail>? onLongTap = null)
    {
        StampId = stampId;
        RegisterClickCallback(onClick, onLongTap);
    }

    public override void LoadThumbnail(Action<ItemElement>? onFinish = null) =>
        LoadPicture(AssetBundleNames.GetStampBundleName(StampId), MasterStamp?.imageName ?? "", onFinish);

    sealed class Kind : IResourceKind
    {
        public ResourceType Type => ResourceType.stamp;

        public ThumbnailBase CreateThumbnail(uint resourceId, uint quantity, SceneObject parent)
        {
            var thumbnail = ThumbnailFactory.Instantiate<StampThumbnail>(parent, $"stamp:{resourceId}");
            thumbnail.Setup(resourceId);
            return thumbnail;
        }
    }
}
