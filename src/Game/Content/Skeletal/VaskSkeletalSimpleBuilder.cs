using System.Numerics;

namespace Lanelight.Content;

/// <summary>Builds a model from assets that its template has chosen, in the map's scale.</summary>
public sealed class VaskSkeletalSimpleBuilder : Component
{
    /// <summary>Holds "NAME_skeleton" and "NAME_atlas" of each thing of the town that moves.</summary>
    public const string ThingsBundle = "sdchara/things";

    public VaskSkeletalModel? model { get; init; }

    public SkeletonDataAsset? SkeletonData { get; init; }

    public SkeletonAtlas? Atlas { get; init; }

    /// <summary>Loops from the start; may be empty.</summary>
    public string defaultAnimation { get; init; } = "";

    public bool BuildsOnWake { get; init; } = true;

    public bool BuildsOnEnable { get; init; }

    /// <summary>A thing of the town that plays "Idle" and also knows "Play". One that can't be loaded is reported.</summary>
    public static VaskSkeletalModel Thing(string name)
    {
        var loader = VaskSkeletalUtil.Instance.GetLoaderWithLoadStreage(ThingsBundle);
        var builder = new VaskSkeletalSimpleBuilder
        {
            model = new VaskSkeletalModel(),
            SkeletonData = loader?.LoadResource<SkeletonDataAsset>($"{name}_skeleton"),
            Atlas = loader?.LoadResource<SkeletonAtlas>($"{name}_atlas"),
            defaultAnimation = "Idle",
        };
        if (builder.SkeletonData == null || builder.Atlas == null)
            Log.Error($"{ThingsBundle} has no thing '{name}'");
        return new SceneObject(name, new SkeletonRenderer(), builder.model, builder).Get<VaskSkeletalModel>()!;
    }

    public void buildModel()
    {
        if (model == null || SkeletonData == null || Atlas == null)
            return;
        model.SkeletonDataAsset = SkeletonData;
        model.AttachTexture(0, Atlas);
        model.BuildFinalize();
        model.PixcelSize = (SkeletonData.File?.Size ?? Vector2.Zero) * VaskSkeletalModel.SCALE_RATIO;
        if (defaultAnimation.Length > 0)
            model.ChangeAnimation(defaultAnimation, loop: true);
    }

    protected override void OnWake()
    {
        if (BuildsOnWake)
            buildModel();
    }

    protected override void OnEnable()
    {
        if (BuildsOnEnable)
            buildModel();
    }
}
