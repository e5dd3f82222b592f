using System.Numerics;

namespace Lanelight.Frame;

/// <summary>
/// Leaves a mark of light wherever a finger comes down, and a trail behind each that moves, above everything else.
/// Five of each, taken in turn.
/// </summary>
public sealed class TouchEffectManager : Component
{
    const int TOUCH_EFFECT_DISPLAY_COUNT_MAX = 5;

    readonly TapEffect[] taps = new TapEffect[TOUCH_EFFECT_DISPLAY_COUNT_MAX];
    readonly DragEffect[] trails = new DragEffect[TOUCH_EFFECT_DISPLAY_COUNT_MAX];
    int nextTap;

    /// <summary>Makes it on the topmost layer of the scene's menus.</summary>
    public static void InstantiateTouchEffectManager()
    {
        if (ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_TopMost) is { } layer)
            WidgetUtil.InstantiateTemplate(Template, layer, "TouchEffectManager");
    }

    protected override void OnWake()
    {
        for (var i = 0; i < TOUCH_EFFECT_DISPLAY_COUNT_MAX; i++)
        {
            trails[i] = WidgetUtil.InstantiateTemplate(DragEffect.Template, Object, "DragEffectParticle").Get<DragEffect>()!;
            taps[i] = WidgetUtil.InstantiateTemplate(TapEffect.Template, Object, "TouchEffectParticle").Get<TapEffect>()!;
        }
    }

    protected override void OnUpdate()
    {
        foreach (var touch in Touches.Now)
        {
            var place = Object.ToLocal(Camera.Of(Object.Layer)?.ToWorld(touch.Position) ?? default);
            var trail = TrailOf(touch.FingerId);
            if (touch.Phase == TouchPhase.Began)
            {
                taps[nextTap].Play(place);
                nextTap = (nextTap + 1) % taps.Length;
                (trail ?? FreeTrail())?.Show(touch.FingerId, place);
            }
            else if (touch.Phase == TouchPhase.Moved)
            {
                trail?.Move(place);
            }
            else
            {
                trail?.Hide();
            }
        }
    }

    static SceneObject Template() => Group("TouchEffectManager").Add(new Panel { Depth = 2000000 }).Add(new TouchEffectManager());

    DragEffect? TrailOf(int fingerId)
    {
        foreach (var trail in trails)
            if (trail.FingerId == fingerId)
                return trail;
        return null;
    }

    /// <summary>Rather one that has vanished than one that still fades.</summary>
    DragEffect? FreeTrail()
    {
        DragEffect? fading = null;
        foreach (var trail in trails)
        {
            if (trail.FingerId >= 0)
                continue;
            if (!trail.IsAlive)
                return trail;
            fading ??= trail;
        }
        return fading;
    }
}

/// <summary>A ring with stars that opens where a finger came down.</summary>
sealed class TapEffect : Component
{
    const float Duration = 0.4f;

    static readonly Lazy<SpriteImage?[]> Pictures = new(() => [.. Enumerable.Range(0, 8).Select(i => Art.Image($"tap_{i}"))]);

    float passed;

    public static SceneObject Template()
    {
        var picture = Picture("Tap", "tap_0");
        picture.Object.Active = false;
        return picture.Object.Add(new TapEffect());
    }

    public void Play(Vector3 place)
    {
        passed = 0;
        Object.Position = place;
        Object.Active = true;
        Object.Jump();
        Show();
    }

    protected override void OnUpdate()
    {
        passed += Time.UnscaledDelta;
        if (passed >= Duration)
            Object.Active = false;
        else
            Show();
    }

    void Show() => Get<Sprite>()!.Image = Pictures.Value[(int)(passed / Duration * Pictures.Value.Length)];
}

/// <summary>Small stars that a moving finger leaves behind.</summary>
sealed class DragEffect : Component
{
    /// <summary>-1 while it belongs to none.</summary>
    public int FingerId { get; private set; } = -1;

    public bool IsAlive => Stars.IsAlive;

    ParticleSystem Stars => Get<ParticleSystem>()!;

    public static SceneObject Template() => Group("Trail").Add(new ParticleSystem
    {
        Image = Art.Image("spark"),
        PlaysByItself = false,
        Loops = true,
        RateByWay = 0.06f,
        StaysBehind = true,
        Lifetime = (0.25f, 0.5f),
        Size = (10, 26),
        Speed = (5, 40),
        Angle = (0, 90),
        StartColor = Palette.Pink,
        Blend = Blend.Additive,
        ColorOverLife = [(0, Color.White), (1, Color.Clear)],
    }).Add(new DragEffect());

    public void Show(int fingerId, Vector3 place)
    {
        Stars.Clear();
        FingerId = fingerId;
        Object.Position = place;
        Object.Jump();
        Stars.Play();
    }

    public void Move(Vector3 place) => Object.Position = place;

    public void Hide()
    {
        FingerId = -1;
        Stars.Stop();
    }
}
