using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>The layout and the pictures of one area.</summary>
public sealed class AreaCacheData : BundleCacheData
{
    (SpriteAtlas Ground, SpriteAtlas Pieces)? pictures;
    SceneObject? builtAhead;

    public uint areaId { get; private set; }

    public Func<SceneObject>? areaTemplate => Template == null ? null : Build;

    protected override string MissingMessage => $"[Location]AreaPrefab is null:{bundleName} - {areaId}";

    public override void Init(uint id) => (areaId, bundleName) = (id, AreaData.BundleOf(id));

    /// <summary>Builds the objects that the template gives next, so that entering the area takes two short steps.</summary>
    public void BuildAhead() => builtAhead = Template?.Invoke();

    protected override Func<SceneObject>? Read(AssetBundle bundle)
    {
        if (bundle.Load<byte[]>(AreaData.AssetOf(areaId)) is not { } layout
            || bundle.Load<SpriteAtlas>(AreaData.GroundAsset) is not { } ground
            || bundle.Load<SpriteAtlas>(AreaData.PiecesAsset) is not { } pieces)
            return null;
        var area = new AreaTemplate(new QovSerializer().Deserialize<AreaData>(layout), ground, pieces);
        pictures = (ground, pieces);
        return area.Build;
    }

    /// <summary>Sends the next part of the pictures to the graphics card, and tells whether all of them are there.</summary>
    public bool ReadyInParts(int bytes) =>
        pictures is not var (ground, pieces) || (ground.ReadyInParts(bytes) && pieces.ReadyInParts(bytes));

    SceneObject Build() => Interlocked.Exchange(ref builtAhead, null) ?? Template!();
}
