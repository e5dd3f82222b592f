using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Frame;

/// <summary>Coins, stars, tickets and all else that has no kind of thumbnail of its own.</summary>
public sealed class CommonItemThumbnail : CountedThumbnail<CommonItemThumbnail>, ITemplate
{
    /// <summary>A jacket is a plain square, and this small its corners stay under the round frame.</summary>
    const float JacketSide = 130;

    uint itemId;

    public ResourceType ResourceType { get; private set; }

    public string ItemName => PlayerResourceUtility.GetResourceName(ResourceType, itemId);

    public string Description => PlayerResourceUtility.InfoOf(ResourceType, itemId)?.Description ?? "";

    public static SceneObject Template()
    {
        var thumbnail = new CommonItemThumbnail();
        return Thumbnail(thumbnail, Picture("Frame", "frame_jacket").Hidden(), thumbnail.QuantityLabel);
    }

    public void Setup(ResourceType resourceType, uint itemId = 0,
        Action<CommonItemThumbnail>? onClick = null, Action<CommonItemThumbnail>? onLongTap = null)
    {
        (ResourceType, this.itemId) = (resourceType, itemId);
        RegisterClickCallback(onClick, onLongTap);
        var isSong = resourceType == ResourceType.music;
        Texture.Size = new(isSong ? JacketSide : Side);
        Object.Child("Frame")!.Active = isSong;
    }

    public override void LoadThumbnail(Action<ItemElement>? onFinish = null)
    {
        if (ResourceType is ResourceType.degree or ResourceType.stamp)
            IsShowQuantity = false;
        var (bundle, file) = PlayerResourceUtility.PictureOf(ResourceType, itemId);
        LoadPicture(bundle, file, onFinish);
    }
}

/// <summary>Any picture of a bundle, with the mark of a thumbnail while it loads. Taps on it do nothing.</summary>
public sealed class ThumbnailCommon : ThumbnailBase<ThumbnailCommon>, ITemplate
{
    public static SceneObject Template() => Thumbnail(new ThumbnailCommon());

    public void LoadThumbnail(string bundleName, string fileName) => LoadPicture(bundleName, fileName, null);

    /// <summary>It has no picture of its own.</summary>
    public override void LoadThumbnail(Action<ItemElement>? onFinish = null) { }
}
