using System.Collections;
using System.Numerics;
using Lanelight.Content;

namespace Lanelight.Frame;

public enum ButtonState { Normal, Pressed, Disabled }

/// <summary>
/// The button that everything pressable uses. All buttons share one guard against double taps; a press of half a
/// second is a long press where somebody waits for one, and then no click.
/// </summary>
public sealed class VaskUIButton : Component, ITouchable
{
    public enum ClickSEType { None, Decide1, Decide2, Cancel, MusicDifficultyChange }

    public const float InhibitDoubleTapDuration = 0.2f;
    const float LongPressJudgementTime = 0.5f;

    /// <summary>How strongly what lies over a pressed button shows while the mouse is only over it.</summary>
    const float HoverShare = 0.5f;

    static readonly Color HoverTint = Color.FromHex("E4DEF6");

    static readonly Dictionary<ClickSEType, string> clickSENames = new()
    {
        [ClickSEType.Decide1] = "decide_1",
        [ClickSEType.Decide2] = "decide_2",
        [ClickSEType.Cancel] = "cancel",
        [ClickSEType.MusicDifficultyChange] = "SE_UI_DIF_CHANGE",
    };

    static VaskUIButton? current;

    double clickedTime = double.NegativeInfinity;
    float pressDuration;
    bool isPressed;
    bool isLongPressed;
    Routine? longPressCheck;

    /// <summary>What the face and the overlay look like while no mouse is over the button; known only while one is.</summary>
    (Color Face, float Overlay)? unhovered;

    /// <summary>Known only while it bounces.</summary>
    Vector2? restingScale;

    /// <summary>When anything was clicked last. What isn't a button but shares the guard against double taps sets it, too.</summary>
    public static double globalClickedTime { get; set; } = double.NegativeInfinity;

    /// <summary>
    /// The button's face: a picture whose name ends in the state, "…_normal", "…_pressed" or "…_disabled". Without one the overlays tell
    /// the state.
    /// </summary>
    public Look? Look
    {
        get;
        set
        {
            field = value;
            ShowState();
        }
    }

    public Label? Label { get; set; }

    /// <summary>A small picture on the button in place of words.</summary>
    public Sprite? Sign { get; set; }

    /// <summary>An overlay that shows while the button is pressed.</summary>
    public Widget? EnableWidget { get; set; }

    /// <summary>An overlay that shows while the button is switched off.</summary>
    public Widget? DisableWidget { get; set; }

    /// <summary>The atlas of both overlays' pictures, for buttons in long lists; see <see cref="SetupScrollViewMode"/>.</summary>
    public SpriteAtlas? Atlas { get; set; }

    public ClickSEType ClickSE { get; set; }

    public bool EnableDoubleTap { get; set; }

    /// <summary>Called at a click. A failure in one listener is logged and ends only that one.</summary>
    public Action? OnClickEvent { get; set; }

    /// <summary>Whether the mouse lies on it.</summary>
    public bool IsHovered { get; private set; }

    /// <summary>Called at the start of every press.</summary>
    public Action? OnStartLongPressEventList { get; set; }

    /// <summary>Called when the button has been held for half a second. Without a listener no press is a long one.</summary>
    public Action? OnLongPressEventList { get; set; }

    public Action? OnReleaseLongPressEventList { get; set; }

    /// <summary>Adds a listener for clicks and returns the button. This is the way to wire one.</summary>
    public VaskUIButton Calls(Action click)
    {
        OnClickEvent += click;
        return this;
    }

    public VaskUIButton Sounds(ClickSEType sound)
    {
        ClickSE = sound;
        return this;
    }

    public void OnPress(bool pressed)
    {
        if (!Enabled)
            return;
        if (pressed)
            Press();
        else if (isPressed)
            Release();
    }

    public void OnClick()
    {
        var now = Time.RealTime;
        if (!EnableDoubleTap && now - Math.Max(clickedTime, globalClickedTime) is >= 0 and < InhibitDoubleTapDuration)
            return;
        if (pressDuration >= LongPressJudgementTime || current.Exists() || !Enabled)
            return;

        if (clickSENames.TryGetValue(ClickSE, out var cue))
            SoundManager.Instance?.PlaySEOneShot(cue);
        current = this;
        Tell(OnClickEvent);
        current = null;
        clickedTime = globalClickedTime = now;
    }

    /// <summary>A finger that scrolls a list holds no button.</summary>
    void ITouchable.OnDragStart() => EndLongPressCheck();

    /// <summary>Lifting beside the button won't click, so it comes up; it goes down again when the finger returns.</summary>
    void ITouchable.OnDragOut()
    {
        EndLongPressCheck();
        if (isPressed)
            SetState(ButtonState.Normal);
    }

    void ITouchable.OnDragOver()
    {
        if (isPressed)
            SetState(ButtonState.Pressed);
    }

    /// <summary>Under the mouse the face is a little darker, or what lies over it while it is pressed shows faintly.</summary>
    void ITouchable.OnHover(bool isOver)
    {
        IsHovered = isOver && Enabled;
        ShowState();
    }

    /// <summary>Takes the overlays' pictures from <see cref="Atlas"/>.</summary>
    public void SetupScrollViewMode()
    {
        if (Atlas == null)
            return;
        (EnableWidget as Sprite)?.Atlas = Atlas;
        (DisableWidget as Sprite)?.Atlas = Atlas;
    }

    /// <summary>Keeps a press that has begun from becoming a long one.</summary>
    public void EndLongPressCheck() => longPressCheck?.Stop();

    public void SetState(ButtonState state)
    {
        ShowHover(IsHovered && state == ButtonState.Normal);
        Show(EnableWidget, state == ButtonState.Pressed || unhovered != null);
        if (Look == null)
            return;
        if (Get<Sprite>() is { } face)
            face.Image = Look.In(state);
        Sign?.Color = state switch { ButtonState.Pressed => Palette.Pink, ButtonState.Disabled => Palette.OffInk, _ => Look.Ink };
        if (Label == null)
            return;
        Label.Color = state == ButtonState.Disabled ? Palette.OffInk : Look.Ink;
        if (Look.Sink == 0)
            return;
        Label.Object.Y = state == ButtonState.Pressed ? -Look.Sink : 0;
        Label.Object.Jump();
    }

    protected override void OnWake()
    {
        // Clicks of a game that ran before in this process don't count.
        if (globalClickedTime > Time.RealTime)
            globalClickedTime = double.NegativeInfinity;
        if (!Enabled)
            OnDisable();
    }

    protected override void OnEnable()
    {
        Show(DisableWidget, false);
        SetState(ButtonState.Normal);
    }

    protected override void OnDisable()
    {
        (isPressed, isLongPressed, IsHovered) = (false, false, false);
        ShowHover(false);
        if (Enabled)
            return;
        SetState(ButtonState.Disabled);
        Show(DisableWidget, true);
    }

    void ShowState() => SetState(isPressed ? ButtonState.Pressed : Enabled ? ButtonState.Normal : ButtonState.Disabled);

    void ShowHover(bool isShown)
    {
        if (isShown == (unhovered != null))
            return;
        var (face, overlay) = (Look == null ? null : Get<Sprite>(), EnableWidget.Exists() ? EnableWidget : null);
        if (isShown)
        {
            unhovered = (face?.Color ?? Color.White, overlay?.Alpha ?? 1);
            face?.Color = unhovered.Value.Face * HoverTint;
            overlay?.Alpha = unhovered.Value.Overlay * HoverShare;
            return;
        }
        face?.Color = unhovered!.Value.Face;
        overlay?.Alpha = unhovered!.Value.Overlay;
        unhovered = null;
    }

    void Press()
    {
        (isPressed, isLongPressed, pressDuration) = (true, false, 0);
        Tell(OnStartLongPressEventList);
        if (OnLongPressEventList != null)
        {
            longPressCheck?.Stop();
            longPressCheck = StartRoutine(CheckLongPress());
        }
        SetState(ButtonState.Pressed);
    }

    void Release()
    {
        SetState(ButtonState.Normal);
        Bounce();
        if (isLongPressed)
            Tell(OnReleaseLongPressEventList);
        longPressCheck?.Stop();
        (isPressed, isLongPressed) = (false, false);
    }

    /// <summary>A raised face comes up with a little swing.</summary>
    void Bounce()
    {
        if (Look is not { Sink: > 0 })
            return;
        restingScale ??= Object.Scale;
        Object.Scale = restingScale.Value * 0.97f;
        var bounce = Object.ScaleTo(restingScale.Value, 0.18f, Ease.BackOut).Unscaled().Named("Bounce");
        bounce.Then(() => restingScale = bounce.HasArrived ? null : restingScale);
    }

    /// <summary>A press comes to nothing when another finger has clicked meanwhile, or when its screen has begun to leave.</summary>
    IEnumerator CheckLongPress()
    {
        var lastClick = globalClickedTime;
        while (pressDuration < LongPressJudgementTime)
        {
            if (!isPressed)
                yield break;
            pressDuration += Time.Delta;
            yield return null;
        }
        if (globalClickedTime > lastClick || Object.GetAbove<ScreenLayer>()?.ScreenLayerState == ScreenLayer.State.Exiting)
            yield break;
        isLongPressed = true;
        Tell(OnLongPressEventList);
    }

    void Tell(Action? calls)
    {
        foreach (var call in Delegate.EnumerateInvocationList(calls))
        {
            try
            {
                call();
            }
            catch (Exception e)
            {
                Log.Error($"{this} failed in what it calls", e);
            }
        }
    }

    static void Show(Widget? overlay, bool isShown)
    {
        if (overlay.Exists())
            overlay.Object.Active = isShown;
    }
}
