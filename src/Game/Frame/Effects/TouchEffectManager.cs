/*
 * Answers touches with effects that are made once and used again: five rings and five trails, all
 * below the manager's object. Each update turns the current touches into places local to that
 * object and acts by phase: Began plays the next ring and ties a trail to the finger's id, Moved
 * drags that trail along, and any other phase lets it go. Rings end by their own clock; a trail
 * can be taken again while its last stars fade.
 */
using System.Numerics;

namespace Lanelight.Frame;

/// <summary>
/// Leaves a mark of light wherever a finger comes down, and a trail behind each that moves, above everything else.
/// Five of each, taken in turn.
/// </summary>
public sealed class TouchEffectManager : Component
{
    const int TOUCH_EFFECT_DISPLAY_COUNT_MAX = 5;

    readonly TapEffectController[] tapEffectArray = new TapEffectController[TOUCH_EFFECT_DISPLAY_COUNT_MAX];
    readonly DragEffectController[] dragEffectArray = new DragEffectController[TOUCH_EFFECT_DISPLAY_COUNT_MAX];
    int tapEffectUserIndex;
    Camera? uiRootCamera;

    /// <summary>
    /// Makes it on the topmost layer of the scene's menus. The camera tells where a finger is; none: the one that shows the layer.
    /// </summary>
    public static void InstantiateTouchEffectManager(Camera? uiRootCamera = null)
    {
        // Without that layer nothing is made.
        if (ScreenManager.Instance.GetLayerObject(DisplayLayerType.Layer_TopMost) is { } layer)
            WidgetUtil.InstantiateTemplate(Template, layer, "TouchEffectManager").Get<TouchEffectManager>()!.Initialize(uiRootCamera);
    }

    public void Initialize(Camera? uiRootCamera) => this.uiRootCamera = uiRootCamera;

    protected override void OnWake()
    {
        for (var i = 0; i < TOUCH_EFFECT_DISPLAY_COUNT_MAX; i++)
        {
            dragEffectArray[i] = WidgetUtil.InstantiateTemplate(DragEffectController.Template, Object, "DragEffectParticle")
                .Get<DragEffectController>()!;
            tapEffectArray[i] = WidgetUtil.InstantiateTemplate(TapEffectController.Template, Object, "TouchEffectParticle")
                .Get<TapEffectController>()!;
        }
    }

    protected override void OnUpdate()
    {
        foreach (var touch in Touches.Now)
        {
            // Without a given camera the layer's own is asked; if there is none either, the touch
            // counts as at the world's origin.
            var place = Object.ToLocal((uiRootCamera ?? Camera.Of(Object.Layer))?.ToWorld(touch.Position) ?? default);
            // Looked up before the phase is known, so that a finger that begins again under an id
            // still bound keeps its trail instead of taking a second.
            var trail = TrailOf(touch.FingerId);
            if (touch.Phase == TouchPhase.Began)
            {
                tapEffectArray[tapEffectUserIndex].Play(place);
                // The index runs from 0 to 4 and back to 0, so a sixth tap restarts the ring of
                // the first, even if that is still open.
                tapEffectUserIndex = (tapEffectUserIndex + 1) % tapEffectArray.Length;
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

    /// <summary>
    /// Free trails hold -1, so this works only for finger ids of 0 or more.
    /// </summary>
    DragEffectController? TrailOf(int fingerId)
    {
        foreach (var trail in dragEffectArray)
            if (trail.FingerId == fingerId)
                return trail;
        return null;
    }

    /// <summary>Rather one that has vanished than one that still fades.</summary>
    DragEffectController? FreeTrail()
    {
        DragEffectController? fading = null;
        foreach (var trail in dragEffectArray)
        {
            if (trail.State == DragEffectController.EffectStateType.Wait)
                return trail;
            if (trail.State == DragEffectController.EffectStateType.WaitEffectVanish)
                fading ??= trail;
        }
        // Null when all five follow fingers; a sixth finger then gets its ring but no trail.
        return fading;
    }
}

/// <summary>A ring with stars that opens where a finger came down.</summary>
sealed class TapEffectController : Component
{
    const float Duration = 0.4f;

    static readonly Lazy<SpriteImage?[]> Pictures = new(() => [.. Enumerable.Range(0, 8).Select(i => Art.Image($"tap_{i}"))]);

    float passed;

    public static SceneObject Template()
    {
        var picture = Picture("Tap", "tap_0");
        picture.Object.Active = false;
        return picture.Object.Add(new TapEffectController());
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
        // Ending here keeps passed below Duration, without which Show would read past the last
        // picture.
        if (passed >= Duration)
            Object.Active = false;
        else
            Show();
    }

    /// <summary>
    /// The share of time passed picks the picture: 8 over 0.4 seconds last 0.05 each, so 0.13 gives
    /// 2.6 and thus picture 2.
    /// </summary>
    void Show() => Get<Sprite>()!.Image = Pictures.Value[(int)(passed / Duration * Pictures.Value.Length)];
}

/// <summary>Small stars that a moving finger leaves behind.</summary>
sealed class DragEffectController : Component
{
    public enum EffectStateType { Wait, Dragging, WaitEffectVanish }

    /// <summary>-1 while it belongs to none.</summary>
    public int FingerId { get; private set; } = -1;

    /// <summary>
    /// Worked out afresh at each reading: a hidden trail turns from WaitEffectVanish to Wait by
    /// itself once its last star is gone.
    /// </summary>
    public EffectStateType State => FingerId >= 0 ? EffectStateType.Dragging
        : Stars.IsAlive ? EffectStateType.WaitEffectVanish : EffectStateType.Wait;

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
    }).Add(new DragEffectController());

    public void Show(int fingerId, Vector3 place)
    {
        // A trail taken while it fades would otherwise still show the earlier finger's stars.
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
