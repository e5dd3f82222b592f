using System.Collections;

namespace Lanelight.Frame;

/// <summary>
/// Changes the colour of whatever its target shows: to one colour, or through a table of them. A fade that ends with
/// nothing to see switches the target off, and every play switches it on.
/// </summary>
public sealed partial class ColorFader : Component
{
    public enum State { None, Fading }

    public enum Style { Once, Loop, PingPong }

    /// <summary>Which colour of an <see cref="ITwoColored"/> the fader changes.</summary>
    public enum BlendType { Direct, Mul }

    ITargetColorObj? targetSprite;
    Routine? fadeRoutine;
    Style style;
    bool isShowingTarget;

    /// <summary>The table with which the running loop is to begin again.</summary>
    IReadOnlyList<Color>? nextTable;

    /// <summary>
    /// The object whose colour changes; without one, the fader's own. Call <see cref="Initialize"/> after changing it or what it holds.
    /// </summary>
    public SceneObject? TargetObject { get; set; }

    public BlendType Blend { get; init; }

    /// <summary>The target's colour at first.</summary>
    public Color DefaultColor { get; init; } = Color.White;
    public IReadOnlyList<Color> DefaultColorTable { get; set; } = [];
    public Style DefaultStyle { get; init; }
    public float DefaultDelay { get; init; }

    /// <summary>Seconds from one colour of the table to the next.</summary>
    public float DefaultDuration { get; set; }
    public bool PlayOnAwake { get; init; }
    public bool PlayOnEnable { get; init; }

    /// <summary>Whether the fader changes everything below the target, too.</summary>
    public bool ContainChildren { get; init; }

    public bool IsAlphaZeroDeactive { get; set; } = true;

    /// <summary>The colour at which the fade that began last ends.</summary>
    public Color FadeTargetColor { get; private set; }

    public bool IsPlayFading => fadeRoutine is { HasEnded: false };

    public State CurrentState { get; private set; }

    public Color CurrentColor
    {
        get => targetSprite?.TargetColor ?? Color.White;
        set => targetSprite?.TargetColor = value;
    }

    SceneObject Target => TargetObject ?? Object;

    public void Initialize()
    {
        Target.Active = true;
        CurrentState = State.None;
        if (!FindFadeTarget())
            return;
        if (PlayOnAwake && DefaultColorTable.Count > 1)
            PlayColorTable(null);
        else
            HideIfClear();
    }

    /// <summary>Looks for what can change its colour on the target; false when there is nothing.</summary>
    public bool FindFadeTarget()
    {
        targetSprite = ColorOn(Target) ?? (ContainChildren ? ColorBelow(Target) : null);
        targetSprite?.Init(Target, ContainChildren);
        CurrentColor = DefaultColor;
        return targetSprite != null;
    }

    public void Set(Color targetColor)
    {
        ShowTarget();
        Stop();
        CurrentColor = targetColor;
    }

    public void Play(Color targetColor, float delay, float duration, Action? onFinish = null) =>
        Play(this, targetColor, delay, duration, onFinish);

    /// <summary>The fade lives as long as the executor, whatever becomes of the fader's own object.</summary>
    public void Play(Component executor, Color targetColor, float delay, float duration, Action? onFinish = null)
    {
        style = Style.Once;
        Start(executor, [targetColor], delay, duration, onFinish);
    }

    /// <summary>A loop ends only by <see cref="Stop"/>, <see cref="Set"/> or another play.</summary>
    public void PlayColorTable(IReadOnlyList<Color> targetColors, float delay, float oneFadeDuration, Style style, Action? onFinish = null)
    {
        ArgumentOutOfRangeException.ThrowIfZero(targetColors.Count);
        this.style = style;
        Start(this, targetColors, delay, oneFadeDuration, onFinish);
    }

    public void PlayColorTable(Action? onFinish) =>
        PlayColorTable(DefaultColorTable, DefaultDelay, DefaultDuration, DefaultStyle, onFinish);

    /// <summary>Plays another table in the default way. A loop that runs goes on with its first colour, without allocating.</summary>
    public void ChangeColorTable(IReadOnlyList<Color> colors)
    {
        DefaultColorTable = colors;
        if (IsPlayFading && style == Style.Loop)
            nextTable = colors;
        else
            PlayColorTable(null);
    }

    /// <summary>Stops the fade. The colour stays where it is, and nobody hears of an end.</summary>
    public void Stop()
    {
        fadeRoutine?.Stop();
        CurrentState = State.None;
    }

    protected override void OnWake() => Initialize();

    protected override void OnEnable()
    {
        if (PlayOnEnable && DefaultColorTable.Count > 1)
            PlayColorTable(null);
    }

    void Start(Component executor, IReadOnlyList<Color> colors, float delay, float duration, Action? onFinish)
    {
        ShowTarget();
        fadeRoutine?.Stop();
        CurrentState = State.Fading;
        (FadeTargetColor, nextTable) = (colors[^1], null);
        if (delay <= 0 && duration <= 0 && style == Style.Once)
            CurrentColor = FadeTargetColor;
        fadeRoutine = executor.StartRoutine(Fade(colors, delay, duration, onFinish));
    }

    IEnumerator Fade(IReadOnlyList<Color> colors, float delay, float duration, Action? onFinish)
    {
        yield return Wait.Seconds(delay);
        var direction = 1;
        for (var i = 0; ; i += direction)
        {
            if (i < 0 || i == colors.Count)
            {
                if (style == Style.Once)
                    break;
                // There and back again, each end only once.
                if (style == Style.PingPong && colors.Count > 1)
                    i += 2 * (direction = -direction);
                else
                    i = 0;
            }
            if (nextTable != null)
                (colors, nextTable, i) = (nextTable, null, 0);
            var from = CurrentColor;
            for (var passed = 0f; passed < duration; passed += Time.Delta)
            {
                CurrentColor = Color.Blend(from, colors[i], passed / duration);
                yield return null;
            }
            CurrentColor = colors[i];
            if (style != Style.Once && duration <= 0)
                yield return null;
        }
        CurrentState = State.None;
        fadeRoutine = null;
        HideIfClear();
        onFinish?.Invoke();
    }

    /// <summary>A fader that wakes by this must not hide its target again for a clear default colour.</summary>
    void ShowTarget()
    {
        isShowingTarget = true;
        Target.Active = true;
        isShowingTarget = false;
    }

    void HideIfClear()
    {
        if (!isShowingTarget && IsAlphaZeroDeactive && CurrentColor.A <= 0)
            Target.Active = false;
    }

    /// <summary>What the target itself shows decides before anything below it.</summary>
    ITargetColorObj? ColorOn(SceneObject item)
    {
        if (item.Get<Widget>() != null)
            return new UIWidgetColor();
        if (item.Get<ITwoColored>() != null)
            return FigureColor();
        return item.Get<SpriteRenderer>() != null ? new SpriteRendererColor() : null;
    }

    ITargetColorObj? ColorBelow(SceneObject item)
    {
        if (item.GetBelow<ITwoColored>() != null)
            return FigureColor();
        if (item.GetBelow<SpriteRenderer>() != null)
            return new SpriteRendererColor();
        return item.GetBelow<Widget>() != null ? new UIWidgetColor() : null;
    }

    ITargetColorObj FigureColor() => Blend == BlendType.Mul ? new VaskSpriteRendererColorMul() : new VaskSpriteRendererColorDirect();
}
