using Lanelight.Content;
using Lanelight.Protocol;

namespace Lanelight.Events;

/// <summary>A shine that tells of an event's bonus. Several that are played from the same time pulse in step.</summary>
public abstract class StoryEventEffectBase : Component
{
    /// <summary>Seconds of one pulse.</summary>
    protected const float Pulse = 1.6f;

    protected Animator Animator => Get<Animator>()!;

    /// <param name="normalizedTime">From 0 to 1, within one pulse.</param>
    public void Play(float normalizedTime) => Animator.Play(GetAnimationName(), normalizedTime);

    public virtual void Stop() => Animator.Play(GetAnimationName() + "_none");

    protected abstract string GetAnimationName();

    protected override void OnWake() => Stop();

    /// <summary>Puts a pulsing picture below a parent.</summary>
    protected static T Glow<T>(T effect, SceneObject parent, Sprite shine, float swell) where T : StoryEventEffectBase
    {
        var (name, path) = (effect.GetAnimationName(), shine.Object.Name);
        var motion = new AnimatorController(
            new Clip(name + "_none", 0.1f).Fade(path, (0, 0)),
            new Clip(name, Pulse, loops: true)
                .Fade(path, (0, 0.25f), (Pulse / 2, 1, Ease.QuadInOut), (Pulse, 0.25f, Ease.QuadInOut))
                .Scale(path, (0, 1), (Pulse / 2, swell, Ease.QuadInOut), (Pulse, 1, Ease.QuadInOut)));
        WidgetUtil.InstantiateTemplate(() => Group("", shine).Add(new Animator { Controller = motion }).Add(effect),
            parent, typeof(T).Name);
        return effect;
    }
}

/// <summary>A ring of light around the thumbnail of a card whose member earns more points.</summary>
public sealed class StoryEventCharaThumbEffect : StoryEventEffectBase
{
    public static StoryEventCharaThumbEffect InstantiateObject(SceneObject parent) =>
        Glow(new StoryEventCharaThumbEffect(), parent, Picture("Shine", "frame_glow"), 1.02f);

    protected override string GetAnimationName() => "story_event_chara_thumb_effect";
}

/// <summary>A halo around the attribute of a card that earns more points by it.</summary>
public sealed class StoryEventAttributeThumbEffect : StoryEventEffectBase
{
    public static StoryEventAttributeThumbEffect InstantiateObject(SceneObject parent) =>
        Glow(new StoryEventAttributeThumbEffect(), parent, Picture("Shine", "mark_glow").At(55, 55), 1.2f);

    protected override string GetAnimationName() => "story_event_attribute_thumb_effect";
}

/// <summary>An event's logo over the words that some cards earn more points, with a pulsing light behind them.</summary>
public sealed class EventPointBanner : StoryEventEffectBase
{
    /// <summary>How far its pulse is, from 0 to 1; 0 while it rests.</summary>
    public float AnimationNormalizedTime => Animator.CurrentClip()?.Name == GetAnimationName() ? Animator.NormalizedTime() % 1 : 0;

    /// <summary>The logo is downloaded where needed, and light and words show with it.</summary>
    public static EventPointBanner InstantiateObject(SceneObject parent, MasterEvent shown)
    {
        var bundle = AssetBundleNames.GetEventImageBundleName(shown.assetBundleName ?? "");
        var logo = Group("Logo").Add(new Image()).Put(new UITextureLoader { onStartLoadAsset = new(bundle, "logo"), ShowIndicator = false })
            .At(0, 76);
        var shine = Picture("Shine", "glow", 300, 130).Tinted(Palette.Sun).Hidden();
        var about = Label("About", Type.Strong, Word("event_pointBanner_about")).Within(220, 2).Hidden();
        logo.OnPreFinish = _ => shine.Object.Active = about.Object.Active = true;
        var banner = Glow(new EventPointBanner(), parent, shine, 1.12f);
        banner.Object.AddChildren(logo.Object.Sized(0.36f), about).SetLayerBelow(parent.Layer);
        return banner;
    }

    protected override string GetAnimationName() => "event_point_banner_shine";
}
