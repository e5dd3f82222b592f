using System.Numerics;

namespace Lanelight.Content;

/// <summary>Builds a model from assets that its template has chosen, in the map's scale.</summary>
public sealed class VaskSkeletalSimpleBuilder : Component
{
    public VaskSkeletalModel? model { get; init; }

    public SkeletonDataAsset? SkeletonData { get; init; }

    public SkeletonAtlas? Atlas { get; init; }

    /// <summary>Loops from the start; may be empty.</summary>
    public string defaultAnimation { get; init; } = "";

    public bool BuildsOnWake { get; init; } = true;

    public bool BuildsOnEnable { get; init; }

    /// <summary>The bundle that holds "NAME_skeleton" and "NAME_atlas" of a thing of the town, such as "AreaItem00007".</summary>
    public static string BundleOfThing(string name) => $"map/areaitem/{name["AreaItem".Length..]}";

    /// <summary>A thing of the town that plays "Idle" and also knows "Play". One that can't be loaded is reported.</summary>
    public static VaskSkeletalModel Thing(string name, SkeletonDataAsset? skeleton, SkeletonAtlas? atlas)
    {
        if (skeleton == null || atlas == null)
            Log.Error($"{BundleOfThing(name)} has no thing '{name}'");
        var builder = new VaskSkeletalSimpleBuilder { model = new(), SkeletonData = skeleton, Atlas = atlas, defaultAnimation = "Idle" };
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
