/*
 * Runs the corner menu of a story scene: a round button slides a row of five keys in and out, and
 * the keys switch auto, skip and hidden interface or ask for the log or the end. Init must follow
 * Template, since it stores the owner's callbacks, resets the modes and makes the menu visible. A
 * key first changes the mode, whose setter updates the look, and then calls the owner, who reads
 * the new value from the property. SetVisible and HideAtOnce fade or cut the whole corner through
 * SetAlpha.
 */
using System.Numerics;

namespace Lanelight.Story;

/// <summary>The menu that slides out at a scene's upper right. It keeps the three modes, and tells its owner when one changes.</summary>
public sealed class ScenarioMenu : Component
{
    const string FadeTween = "moveVisible", SlideTween = "slide", OnSign = "icon_font_triangle_pink", OffSign = "icon_font_triangle_black";
    const float SlideTime = 0.2f, FadeTime = 0.15f, KeyPitch = 86;

    static readonly Vector3 closePos = new(560, 0, 0);

    readonly Label autoLabel = Caption("scenarioMenu_auto"), skipLabel = Caption("scenarioMenu_skip");
    readonly Sprite autoSprite = Picture("Sign", OffSign).At(3, 10);
    readonly Sprite skipSprite1 = Picture("Sign", OffSign).At(-4, 10), skipSprite2 = Picture("Sign", OffSign).At(10, 10);
    readonly Sprite menuSign;
    readonly SceneObject menuContentObj, fillCollider;

    /// <summary>Holds all that shows. Unseen, it is switched off, so that nothing of it can be pressed.</summary>
    readonly Panel bgWidget;

    Action? OnChangeAutoMode, OnChangeSkipMode, OnChangeHideUI, OnClickShowLog, OnClickAllSkip;

    ScenarioMenu()
    {
        VaskUIButton[] keys =
        [
            Key("Log", Caption("scenarioMenu_log"), Sign("thin_log")).Calls(OnClickLog),
            Key("Hide", Caption("scenarioMenu_hide"), Sign("thin_eye")).Calls(OnClickHideUI),
            Key("Auto", autoLabel, autoSprite).Calls(OnClickAutoMode),
            Key("Skip", skipLabel, skipSprite1, skipSprite2).Calls(OnClickSkipMode),
            Key("End", Caption("scenarioMenu_end"), Sign("thin_door")).Calls(OnClickAllSkipButton),
        ];
        var plate = Picture("Plate", "leaning", 600, 68).Tinted(Palette.Night.WithAlpha(0.78f)).At(-232, 0);
        menuContentObj = Group("Content", plate.Object.Add(new BoxCollider()));
        // The row is laid out from its right end: of five keys the last stands at -128 and the
        // first at -128 - 4 * 86 = -472. A further key extends the row to the left, beyond the
        // plate unless that is widened.
        foreach (var (index, key) in keys.Index())
            menuContentObj.AddChild(key.At(-128 - (keys.Length - 1 - index) * KeyPitch, 0));

        var opener = RoundButton("MenuButton", "thin_menu").Calls(OnClickMenuButton).At(-46, 0);
        menuSign = opener.Sign!;
        bgWidget = Group("Corner", menuContentObj, opener).Add(new CameraAnchor
        {
            Horizonal = CameraAnchor.SideHorizonal.Right,
            Vertical = CameraAnchor.SideVertical.Top,
            PixelOffset = new(0, -53),
        }).Put(new Panel());
        fillCollider = Group("ShowAgain").Add(new Panel()).Add(new BoxCollider { Size = new(1500, 1100) });
        // The button over the whole screen shares its handler with the Hide key, so the same
        // toggle hides the interface and brings it back.
        fillCollider.Put(new VaskUIButton()).Calls(OnClickHideUI);
    }

    public enum WindowState { Close, Open }

    public WindowState state { get; private set; }

    public bool IsAutoMode
    {
        get;
        // Setting the mode only recolours the key; the owner is told by the click handler, so Init
        // can reset modes without calling back.
        set => Mark(field = value, autoLabel, autoSprite);
    }

    public bool IsSkipMode
    {
        get;
        set => Mark(field = value, skipLabel, skipSprite1, skipSprite2);
    }

    /// <summary>While it is set, a tap anywhere brings the interface back.</summary>
    public bool IsHideUI
    {
        get;
        // The initial true is written straight to the field, because fillCollider does not exist
        // yet when initializers run.
        set => fillCollider.Active = field = value;
    } = true;

    public static ScenarioMenu Template()
    {
        var menu = new ScenarioMenu();
        return Group("ScenarioMenu", menu.bgWidget.Hidden(), menu.fillCollider.Hidden()).Put(menu);
    }

    /// <summary>Closed, visible, and with all modes off.</summary>
    public void Init(Action onChangeAutoMode, Action onChangeSkipMode, Action onChangeHideUI, Action onClickShowLog, Action onClickAllSkip)
    {
        (OnChangeAutoMode, OnChangeSkipMode, OnChangeHideUI) = (onChangeAutoMode, onChangeSkipMode, onChangeHideUI);
        (OnClickShowLog, OnClickAllSkip) = (onClickShowLog, onClickAllSkip);
        (IsHideUI, IsSkipMode, IsAutoMode) = (false, false, false);
        // A slide or fade still running would otherwise go on changing the position or alpha that
        // is reset below.
        menuContentObj.StopTweens();
        Object.StopTweens();
        (state, menuContentObj.Position, menuSign.Image) = (WindowState.Close, closePos, Art.Image("thin_menu"));
        // This also switches on the corner, which Template leaves hidden.
        SetAlpha(1);
    }

    public void OnClickMenuButton()
    {
        // The state flips at the press and not at the end of the slide, so a second press halfway
        // turns the menu back.
        var opens = state == WindowState.Close;
        (state, menuSign.Image) = (opens ? WindowState.Open : WindowState.Close, Art.Image(opens ? "thin_right" : "thin_menu"));
        menuContentObj.MoveTo(opens ? default : closePos, SlideTime, Ease.CubicOut).Named(SlideTween);
    }

    public void OnClickAutoMode()
    {
        (IsAutoMode, IsHideUI) = (!IsAutoMode, false);
        OnChangeAutoMode?.Invoke();
    }

    public void OnClickSkipMode()
    {
        (IsSkipMode, IsHideUI) = (!IsSkipMode, false);
        OnChangeSkipMode?.Invoke();
    }

    /// <summary>
    /// Hiding and showing both end skip and auto, but only OnChangeHideUI is called; its handler
    /// has to allow for all three modes having changed.
    /// </summary>
    public void OnClickHideUI()
    {
        (IsHideUI, IsSkipMode, IsAutoMode) = (!IsHideUI, false, false);
        OnChangeHideUI?.Invoke();
    }

    public void OnClickLog() => OnClickShowLog?.Invoke();

    public void OnClickAllSkipButton() => OnClickAllSkip?.Invoke();

    public void SetVisible(bool isVisible)
    {
        var target = isVisible ? 1 : 0;
        // The old fade is stopped before the alpha is compared. If a fade-out has just begun and
        // the alpha is still 1, a call to show starts no new fade, and the old one would go on to
        // hide the menu.
        Object.StopTween(FadeTween);
        if (bgWidget.Alpha != target)
            Object.Animate(bgWidget.Alpha, target, FadeTime, SetAlpha, Ease.Linear).Named(FadeTween);
    }

    public void HideAtOnce()
    {
        // A fade still under way would raise the alpha again after the cut.
        Object.StopTween(FadeTween);
        SetAlpha(0);
    }

    /// <summary>
    /// The corner is active at any alpha above 0. Fades run on Object instead, which this leaves
    /// active, so a fade from 0 can switch the corner on again.
    /// </summary>
    void SetAlpha(float alpha) => (bgWidget.Alpha, bgWidget.Object.Active) = (alpha, alpha > 0);

    static void Mark(bool isOn, Label label, params ReadOnlySpan<Sprite> signs)
    {
        label.Color = isOn ? ColorUtility.GetVaskPinkColor() : ColorUtility.GetVaskBlack();
        foreach (var sign in signs)
            sign.Image = Art.Image(isOn ? OnSign : OffSign);
    }

    static Label Caption(string key) =>
        Label("Label", Type.Strong.Sized(14).In(ColorUtility.GetVaskBlack()), Word(key)).Within(60).At(-3, -15);

    static Sprite Sign(string image) => Picture("Sign", image).Tinted(ColorUtility.GetVaskBlack()).At(2, 10);

    static VaskUIButton Key(string name, Label label, params SceneObject[] signs)
    {
        var pressed = Picture("Pressed", "leaning", 88, 56).Tinted(Palette.Pink.WithAlpha(0.25f));
        var face = Picture(name, "leaning", 88, 56).Object.AddChildren([pressed, label, .. signs]).Add(new BoxCollider());
        return face.Put(new VaskUIButton { EnableWidget = pressed, ClickSE = VaskUIButton.ClickSEType.Decide1 });
    }
}
