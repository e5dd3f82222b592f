/*
 * Shows a town item as a thumbnail and makes such items available as a resource kind. Setup only
 * stores the id and callbacks; LoadThumbnail then derives the picture from the master entry of
 * that id, and Show does both for a picture without touches. The nested Kind creates thumbnails
 * for general resource lists and opens the detail dialog on a tap.
 */
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Map;

/// <summary>A thing that can be placed in the town.</summary>
public sealed class AreaItemThumbnail : ThumbnailBase<AreaItemThumbnail>, ITemplate
{
    public uint AreaItemId { get; private set; }

    /// <summary>
    /// Looked up at each read, so it follows AreaItemId; null for an unknown id.
    /// </summary>
    public MasterAreaItem? Master => MasterDataManager.Instance.GetMasterAreaItem(AreaItemId);

    public required SceneObject NewIcon { get; init; }

    public bool IsNew { get => NewIcon.Active; set => NewIcon.Active = value; }

    public static SceneObject Template()
    {
        var mark = NewMark();
        return Thumbnail(new AreaItemThumbnail { NewIcon = mark }, mark);
    }

    /// <summary>A new thumbnail at that place in its template.</summary>
    public static AreaItemThumbnail Template(float x, float y) => Template().At(x, y).Get<AreaItemThumbnail>()!;

    /// <summary>Shows a thing as a picture that takes no touches.</summary>
    public void Show(uint areaItemId)
    {
        // The id must be set before loading, because the picture's name comes from Master.
        Setup(areaItemId);
        LoadThumbnail();
        DisableCollider();
    }

    public void Setup(uint areaItemId, Action<AreaItemThumbnail>? onClick = null, Action<AreaItemThumbnail>? onLongTap = null)
    {
        AreaItemId = areaItemId;
        RegisterClickCallback(onClick, onLongTap);
    }

    /// <summary>
    /// Resource 42 gives "areaItemRes00042". Without a master entry the bundle is asked for with 0
    /// and the name has no digits.
    /// </summary>
    public override void LoadThumbnail(Action<ItemElement>? onFinish = null) => LoadPicture(
        AssetBundleNames.GetAreaItemThumbnailBundleName(Master?.resourceId ?? 0), $"areaItemRes{Master?.resourceId:D5}", onFinish);

    sealed class Kind : IResourceKind
    {
        public ResourceType Type => ResourceType.area_item;

        /// <summary>
        /// Here resourceId is the area item's id, not the resourceId of its master entry. The
        /// picture is not loaded yet on return.
        /// </summary>
        public ThumbnailBase CreateThumbnail(uint resourceId, uint quantity, SceneObject parent)
        {
            var thumbnail = ThumbnailFactory.Instantiate<AreaItemThumbnail>(parent, $"AreaItem{resourceId}");
            thumbnail.Setup(resourceId);
            return thumbnail;
        }

        public void Tap(uint resourceId, SceneObject thumbnail) => Dialogs.Show<AreaItemDetailDialog>().Init(resourceId);
    }
}
