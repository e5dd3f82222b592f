using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>The assets of one area item. All levels of a thing have the same resource id, and so the same bundle.</summary>
public sealed class AreaItemCacheData : BundleCacheData
{
    public uint areaItemId { get; private set; }

    /// <summary>None for an id that the master table doesn't have.</summary>
    public MasterAreaItem? master { get; private set; }

    public Func<SceneObject>? itemTemplate => Template;

    protected override string MissingMessage => $"[AreaItem]AreaITemPrefab is null:{bundleName} - {master?.resourceId}";

    string ThingName => $"AreaItem{master?.resourceId:D5}";

    public override void Init(uint id)
    {
        (areaItemId, master) = (id, MasterDataManager.Instance.GetMasterAreaItem(id));
        bundleName = VaskSkeletalSimpleBuilder.BundleOfThing(ThingName);
    }

    protected override Func<SceneObject>? Read(AssetBundle bundle)
    {
        var skeleton = bundle.Load<SkeletonDataAsset>($"{ThingName}_skeleton");
        var atlas = bundle.Load<SkeletonAtlas>($"{ThingName}_atlas");
        return skeleton == null || atlas == null
            ? null
            : () => MapAreaItemViewController.Template(VaskSkeletalSimpleBuilder.Thing(ThingName, skeleton, atlas), master!.level);
    }
}
