using Lanelight.Content;

namespace Lanelight.Map;

/// <summary>Where in its cell an area item has its origin: at the lower corner, or where a character would stand.</summary>
public enum MapObjectOriginPosition { StaticObject, Character }

/// <summary>The root of what an area item shows. It animates, sorts and fades the parts, whichever kinds they are.</summary>
public sealed class MapAreaItemViewController : Component
{
    const float Blend = 0.2f;

    List<SpriteRendererOrder> renderOrders = [];
    string currentAnimationName = "";
    float currentAnimationTime;

    public VaskSpriteRenderer[] bodySprites { get; init; } = [];

    public VaskSkeletalModel[] bodyModels { get; init; } = [];

    public Animator? animator { get; init; }

    public MapObjectOriginPosition OriginPosition { get; init; }

    /// <summary>None before <see cref="Initialize"/>.</summary>
    public ColorFader? ColorFader { get; private set; }

    /// <summary>A thing on bones, in the skin of its level if it has one.</summary>
    public static SceneObject Template(VaskSkeletalModel model, uint level)
    {
        model.SortingLayerName = MapLayers.Object.Name;
        if (model.Get<VaskSkeletalSimpleBuilder>()?.SkeletonData?.File?.Skins.Any(skin => skin.Name == $"level{level}") == true)
            model.InitialSkinName = $"level{level}";
        return new SceneObject("AreaItem").AddChild(model)
            .Add(new MapAreaItemViewController { bodyModels = [model], OriginPosition = MapObjectOriginPosition.Character });
    }

    public void Initialize()
    {
        ColorFader = Get<ColorFader>() ?? Object.Put(new ColorFader { ContainChildren = true });
        ColorFader.Initialize();
    }

    /// <summary>A loop that is playing isn't restarted, and a model that lacks the animation keeps its own.</summary>
    public void PlayAnimation(string animationName, float normalizedStartTime, bool isLoop)
    {
        currentAnimationName = animationName;
        if (animator != null && !(animator.CurrentClip() is { Loops: true } clip && clip.Name == animationName))
            animator.Play(animationName, normalizedStartTime);
        foreach (var model in bodyModels)
        {
            if (model.FindAnimation(animationName) is not { } animation
                || (model.State!.GetCurrent(0) is { Loop: true } current && current.Animation == animation))
                continue;
            model.ChangeAnimation(animationName, isLoop, blendDuration: Blend)?.TrackTime = animation.Duration * normalizedStartTime;
        }
    }

    public void PauseAnimation() => ResumuAnimation(0);

    public void ResumuAnimation(float timeScale)
    {
        animator?.Speed = timeScale;
        foreach (var model in bodyModels)
            model.AnimationTimeScale = timeScale;
    }

    public void SetDrawOrder(int orderInLayer)
    {
        foreach (var sprite in bodySprites)
            sprite.SetOrderInLayerOfGroup(orderInLayer);
        foreach (var model in bodyModels)
            model.SortingOrder = orderInLayer;
        foreach (var order in renderOrders)
            order.OrderInLayer = orderInLayer;
    }

    protected override void OnWake() => renderOrders = Object.GetAllBelow<SpriteRendererOrder>();

    protected override void OnDisable() => currentAnimationTime = animator?.NormalizedTime() ?? 0;

    protected override void OnEnable()
    {
        if (currentAnimationName.Length > 0)
            animator?.Play(currentAnimationName, currentAnimationTime);
    }
}
