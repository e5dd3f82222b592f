using System.Collections;
using System.Numerics;

namespace Lanelight.Frame;

/// <summary>
/// Base of every screen and overlay. On each showing the manager boots it, sets up its parts, starts it, and lets it
/// exit; the object stays for the next showing. While it boots and moves, taps are held off unless its record allows them.
/// </summary>
public abstract class ScreenLayer : Component
{
    public enum State { None, Booting, InitComponent, Playing, Exiting, Exit }

    const float AnimationTime = 0.2f;

    bool isBootDone;
    bool isExitDone;
    bool isManualExit;
    ScreenLayerData? screenData;
    Tween? screenAnim;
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

    public virtual void DisableAllUIButtons()
    {
        foreach (var button in Object.GetAllBelow<VaskUIButton>())
            button.Enabled = false;
    }

    protected void screenBootDone() => isBootDone = true;

    protected void screenExitDone() => isExitDone = true;

    /// <summary>The exit lasts until <see cref="screenExitDone"/>, however long its animation is. Call it in <see cref="OnExiting"/>.</summary>
    protected void exitModeManual() => isManualExit = true;

    protected void exitModeAuto() => isManualExit = false;

    /// <summary>For this showing only, like the next.</summary>
    protected void ChangeStartAnimationType(ScreenInAnimType type) => inAnimType = type;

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
        PlayStartAnimation();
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
        PlayExitAnimation();
        while (!isExitDone)
            yield return null;
        ReleaseTaps();
    }

    internal void OnScreenLayerExit()
    {
        ScreenLayerState = State.Exit;
        Call(OnExit);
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

    void PlayStartAnimation()
    {
        switch (inAnimType)
        {
            case ScreenInAnimType.SlideIn_Left:
                Slide(new Vector3(-1200, 0, 0), default, EndStart);
                break;
            case ScreenInAnimType.SlideIn_Right:
                Slide(new Vector3(1200, 0, 0), default, EndStart);
                break;
            case ScreenInAnimType.SlideIn_Top:
                Slide(new Vector3(0, 800, 0), default, EndStart);
                break;
            case ScreenInAnimType.SlideIn_Bottom:
                Slide(new Vector3(0, -800, 0), default, EndStart);
                break;
            case ScreenInAnimType.AlphaIn:
                Fade(0, 1, EndStart);
                break;
            case ScreenInAnimType.ScaleIn:
                Grow(Vector2.Zero, Vector2.One, EndStart);
                break;
            default:
                ReleaseTaps();
                break;
        }
    }

    void EndStart()
    {
        Call(OnFinishStartAnimation);
        ReleaseTaps();
    }

    void PlayExitAnimation()
    {
        switch (outAnimType)
        {
            case ScreenOutAnimType.None:
                EndExit();
                break;
            case ScreenOutAnimType.SlideOut_Left:
                Slide(Object.Position, new Vector3(-1200, 0, 0), EndExit);
                break;
            case ScreenOutAnimType.SlideOut_Right:
                Slide(Object.Position, new Vector3(1200, 0, 0), EndExit);
                break;
            case ScreenOutAnimType.SlideOut_Top:
                Slide(Object.Position, new Vector3(0, 800, 0), EndExit);
                break;
            case ScreenOutAnimType.SlideOut_Bottom:
                Slide(Object.Position, new Vector3(0, -800, 0), EndExit);
                break;
            case ScreenOutAnimType.AlphaOut:
                Fade(1, 0, EndExit);
                break;
            case ScreenOutAnimType.ScaleOut:
                Grow(Object.Scale, Vector2.Zero, EndExit);
                break;
        }
    }

    void EndExit()
    {
        if (!isManualExit)
            screenExitDone();
    }

    void Slide(Vector3 from, Vector3 to, Action end)
    {
        Object.Position = from;
        Object.Jump();
        Play(Object.MoveTo(to, AnimationTime, Ease.CubicOut).Unscaled(), end);
    }

    void Grow(Vector2 from, Vector2 to, Action end)
    {
        Object.Scale = from;
        Object.Jump();
        Play(Object.ScaleTo(to, AnimationTime, Ease.QuadIn).Unscaled(), end);
    }

    void Fade(float from, float to, Action end)
    {
        var panel = Get<Panel>() ?? Object.Put(new Panel { Depth = Panel.Of(Object)?.Depth ?? 0 });
        panel.Alpha = from;
        Play(Object.FadeTo(to, AnimationTime, Ease.Linear), end);
    }

    /// <summary>Only the animation that was begun last reports its end.</summary>
    void Play(Tween animation, Action end)
    {
        screenAnim?.Stop();
        screenAnim = animation;
        animation.Then(() =>
        {
            if (screenAnim == animation)
                end();
        });
    }

    /// <summary>Undoes what the last exit did to the place, the size and the alpha.</summary>
    void StandStill()
    {
        screenAnim?.Stop();
        screenAnim = null;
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
            ScreenManager.Instance?.EnableTapScreen(this);
    }
}
