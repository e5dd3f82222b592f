using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Lanelight.Frame;

/// <summary>
/// Base of every screen and overlay. On each showing the manager boots it, sets up its parts, starts it, and lets it
/// exit; the object stays for the next showing. While it boots and moves, taps are held off unless its record allows them.
/// </summary>
public abstract class ScreenLayer : Component
{
    public enum State { None, Booting, InitComponent, Playing, Exiting, Exit }

    bool isBootDone;
    bool isExitDone;
    bool isManualExit;
    ScreenLayerData? screenData;
    IScreenInOutAnim? screenAnim;
    ScreenInAnimType inAnimType;
    ScreenOutAnimType outAnimType;

    public State ScreenLayerState { get; private set; }

    /// <summary>Gets the screen ready while nothing of it shows. Who overrides it calls <see cref="screenBootDone"/> when it is.</summary>
    protected virtual void OnBoot() => screenBootDone();

    /// <summary>Its parts show from now on; the start animation is about to begin.</summary>
    protected virtual void OnInitComponent() { }

    protected virtual void OnFinishStartAnimation() { }

    /// <summary>Comes right after the start animation has begun.</summary>
    protected virtual void OnScreenStart() { }

    protected virtual void OnExiting() { }

    protected virtual void OnExit() { }

    /// <summary>
    /// Stores or sends what the player has chosen here, for a screen that does so when it is left. Its exit calls this, and so does
    /// whatever ends the menus while it is open.
    /// </summary>
    protected internal virtual void KeepChoice() { }

    public virtual void DisableAllUIButtons()
    {
        foreach (var button in Object.GetAllBelow<VaskUIButton>())
            button.Enabled = false;
    }

    /// <summary>
    /// Reads <see cref="ScreenManager.BootArgObject"/>, in <see cref="OnBoot"/>. False when the caller gave none, as on the
    /// way back; one of another type is reported as an error.
    /// </summary>
    protected bool HasBootArg<T>([MaybeNullWhen(false)] out T argument)
    {
        var given = ScreenManager.Instance.BootArgObject;
        if (given is not (null or T))
            Log.Error($"{GetType().Name} boots with a {typeof(T).Name}, but was given a {given.GetType().Name}");
        argument = given is T fitting ? fitting : default;
        return given is T;
    }

    protected void screenBootDone() => isBootDone = true;

    protected void screenExitDone()
    {
        isExitDone = true;
        if (ScreenLayerState == State.Exiting)
            HoldTaps(screenData);
    }

    /// <summary>
    /// The exit lasts until <see cref="screenExitDone"/>, however long its animation is. Call it in <see cref="OnExiting"/>.
    /// </summary>
    protected void exitModeManual() => isManualExit = true;

    protected void exitModeAuto() => isManualExit = false;

    /// <summary>Changes how the screen comes in this time; the next time it comes as always.</summary>
    protected void ChangeStartAnimationType(ScreenInAnimType type) => inAnimType = type;

    /// <summary>Changes how the screen goes out this time; the next time it goes as always.</summary>
    protected void ChangeExitAnimationType(ScreenOutAnimType type) => outAnimType = type;

    protected override void OnWake()
    {
        if (Object.Children.Count == 0)
            Log.Error($"The screen '{Object.Path}' has no parts");
    }

    internal IEnumerator OnScreenLayerBoot(ScreenLayerData data)
    {
        HoldTaps(data);
        ScreenLayerState = State.Booting;
        screenData = data;
        (inAnimType, outAnimType) = (data.StartAnimationType, data.ExitAnimationType);
        isBootDone = false;
        ShowParts(false);
        OnBoot();
        // An exit may overtake the boot.
        while (!isBootDone && ScreenLayerState == State.Booting)
            yield return null;
    }

    internal void OnScreenLayerInitComponent()
    {
        ScreenLayerState = State.InitComponent;
        StandStill();
        ShowParts(true);
        Call(OnInitComponent);
        playStartAnimation();
    }

    internal void OnScreenLayerStart()
    {
        ScreenLayerState = State.Playing;
        Call(OnScreenStart);
    }

    internal IEnumerator OnScreenLayerExitStart()
    {
        HoldTaps(screenData);
        ScreenLayerState = State.Exiting;
        (isExitDone, isManualExit) = (false, false);
        Call(OnExiting);
        playExitAnimation();
        while (!isExitDone)
            yield return null;
    }

    internal void OnScreenLayerExit()
    {
        ScreenLayerState = State.Exit;
        Call(OnExit);
        ReleaseTaps();
    }

    internal void ReverseStartAnimationType() => inAnimType = inAnimType switch
    {
        ScreenInAnimType.SlideIn_Left => ScreenInAnimType.SlideIn_Right,
        ScreenInAnimType.SlideIn_Right => ScreenInAnimType.SlideIn_Left,
        ScreenInAnimType.SlideIn_Top => ScreenInAnimType.SlideIn_Bottom,
        ScreenInAnimType.SlideIn_Bottom => ScreenInAnimType.SlideIn_Top,
        _ => inAnimType,
    };

    internal void ReverseExitAnimationType() => outAnimType = outAnimType switch
    {
        ScreenOutAnimType.SlideOut_Left => ScreenOutAnimType.SlideOut_Right,
        ScreenOutAnimType.SlideOut_Right => ScreenOutAnimType.SlideOut_Left,
        ScreenOutAnimType.SlideOut_Top => ScreenOutAnimType.SlideOut_Bottom,
        ScreenOutAnimType.SlideOut_Bottom => ScreenOutAnimType.SlideOut_Top,
        _ => outAnimType,
    };

    void playStartAnimation()
    {
        destroyScreenAnim();
        screenAnim = inAnimType switch
        {
            ScreenInAnimType.SlideIn_Left => createSlideAnimation(new Vector3(-1200, 0, 0), default),
            ScreenInAnimType.SlideIn_Right => createSlideAnimation(new Vector3(1200, 0, 0), default),
            ScreenInAnimType.SlideIn_Top => createSlideAnimation(new Vector3(0, 800, 0), default),
            ScreenInAnimType.SlideIn_Bottom => createSlideAnimation(new Vector3(0, -800, 0), default),
            ScreenInAnimType.AlphaIn => createAlphaAnimation(0, 1),
            ScreenInAnimType.ScaleIn => createScaleAnimation(default, Vector3.One),
            _ => null,
        };
        if (screenAnim == null)
            ReleaseTaps();
        else
            screenAnim.Play(onFinishStartAnim);
    }

    void onFinishStartAnim()
    {
        Call(OnFinishStartAnimation);
        ReleaseTaps();
    }

    void playExitAnimation()
    {
        destroyScreenAnim();
        screenAnim = outAnimType switch
        {
            ScreenOutAnimType.SlideOut_Left => createSlideAnimation(Object.Position, new Vector3(-1200, 0, 0)),
            ScreenOutAnimType.SlideOut_Right => createSlideAnimation(Object.Position, new Vector3(1200, 0, 0)),
            ScreenOutAnimType.SlideOut_Top => createSlideAnimation(Object.Position, new Vector3(0, 800, 0)),
            ScreenOutAnimType.SlideOut_Bottom => createSlideAnimation(Object.Position, new Vector3(0, -800, 0)),
            ScreenOutAnimType.AlphaOut => createAlphaAnimation(1, 0),
            ScreenOutAnimType.ScaleOut => createScaleAnimation(new Vector3(Object.Scale, 1), default),
            _ => null,
        };
        if (screenAnim == null)
            onFinishExitAnim();
        else
            screenAnim.Play(onFinishExitAnim);
    }

    /// <summary>A screen that ends its exit itself gets taps meanwhile: it may be waiting for one.</summary>
    void onFinishExitAnim()
    {
        if (!isManualExit && outAnimType != ScreenOutAnimType.Original)
            screenExitDone();
        else if (!isExitDone)
            ReleaseTaps();
    }

    IScreenInOutAnim createSlideAnimation(Vector3 start, Vector3 target) =>
        SetUp(new ScreenSlideInOut(), anim => anim.SetVector(start, target));

    IScreenInOutAnim createScaleAnimation(Vector3 start, Vector3 target) =>
        SetUp(new ScreenScaleInOut(), anim => anim.SetVector(start, target));

    IScreenInOutAnim createAlphaAnimation(float start, float target) => SetUp(new ScreenAlphaInOut(), anim => anim.SetValue(start, target));

    IScreenInOutAnim SetUp(IScreenInOutAnim anim, Action<IScreenInOutAnim> setEnds)
    {
        anim.Setup(Object);
        setEnds(anim);
        return anim;
    }

    void destroyScreenAnim()
    {
        screenAnim?.Destory();
        screenAnim = null;
    }

    /// <summary>Undoes what the last exit did to the place, the size and the alpha.</summary>
    void StandStill()
    {
        destroyScreenAnim();
        (Object.Position, Object.Scale) = (default, Vector2.One);
        Object.Jump();
        if (Get<Panel>() is { } panel)
            panel.Alpha = 1;
    }

    /// <summary>A screen that fails in one of its steps still takes the others, so that the player can leave it.</summary>
    void Call(Action step)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            Log.Error($"The screen '{Object.Name}' failed in {step.Method.Name}", e);
        }
    }

    void ShowParts(bool areShown)
    {
        foreach (var part in Object.Children)
            part.Active = areShown;
    }

    void HoldTaps(ScreenLayerData? data)
    {
        if (data is { EnableTapScreenAnimation: false })
            ScreenManager.Instance?.DisableTapScreen(this);
    }

    void ReleaseTaps()
    {
        if (screenData is { EnableTapScreenAnimation: false })
            ScreenManager.Instance?.ReleaseTapClaim(this);
    }
}

/// <summary>A screen that only shows what its template holds.</summary>
public sealed class ScreenLayerTemplate : ScreenLayer;
